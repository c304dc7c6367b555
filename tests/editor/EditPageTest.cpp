#include <doctest/doctest.h>
#include <fmt/format.h>
#include <openssl/sha.h>

#include "board/LevelCheck.h"
#include "editor/inspector/LogConsole.h"
#include "editor/inspector/RoriduRodedezuzBridge.h"
#include "editor/inspector/RoriduRodedezuzConfig.h"
#include "editor/level/DudeDadovRoriduRodedezuz.h"
#include "editor/level/EditPage.h"
#include "editor/level/EditPalette.h"
#include "editor/level/LevelMerge.h"
#include "editor/level/LevelRules.h"
#include "editor/release/DudeDadovEnvironmentInspector.h"
#include "engine/data/FieldVisitor.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/data/SafeFile.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/window/Window.h"
#include "foundation/MobileStorage.h"
#include "foundation/Root.h"
#include "meta/HeartSystem.h"
#include "meta/prompts/FreeBoosterPopup.h"
#include "scripting/SceneView.h"
#include "scripting/TemporaryFolder.h"
#include "tests/PlayedGame.h"
#include "tests/QuietLog.h"

using namespace quillow;
namespace fs = std::filesystem;

namespace {

// The editor with a project of its own, whose set of levels is empty.
struct EditorFixture : PlayedGame {
    EditorFixture() { fs::create_directories(levels); }

    void Open(int number) { Do("size 1920 1080\nedit " + std::to_string(number) + " " + project.string()); }
    EditPage& Page() const { return *Node::Root().FindInChildren<EditPage>(Inactive::Include); }
    EditCtrl& Board() const { return *Node::Root().FindInChildren<EditCtrl>(Inactive::Include); }
    std::string File(int index) const { return ReadWholeFile(PathOf(index)).value_or(""); }
    fs::path PathOf(int index) const { return levels / (std::to_string(index) + ".txt"); }
    static Node& RowOf(const std::string& label, int number = 0)  // Of those with the same label.
    {
        for (const Label* text : Node::Root().FindAllInChildren<Label>())
            if (text->text == label && number-- == 0) return *text->GetNode().Parent();
        FAIL("no row " << label);
        return Node::Root();
    }
    // Another program writes the level that is shown, with so many moves.
    void Put(int index, int moves) const
    {
        LevelData level = Page().GetLevel();
        level.touchLimit = moves;
        std::ranges::copy(LevelRules::AutoStarCount(level), level.starCondition.begin());
        CHECK(others.Write(index, level));
    }
    int MovesOf(int index) const
    {
        LevelData level;
        others.Read(index, level);
        return level.touchLimit;
    }
    // Answers all questions in a row, and says which were asked.
    std::string Answer(const std::vector<bool>& answers)
    {
        std::string titles;
        for (const bool isYes : answers) {
            Do("until QuestionBox");
            titles += (titles.empty() ? "" : ", ") + Device::Get().PendingQuestion()->title;
            Do(isYes ? "tap QuestionBox/Body/Content/Buttons/Yes" : "tap QuestionBox/Body/Content/Buttons/No");
            Do("until gone QuestionBox");
        }
        Do("until edited");
        return titles;
    }
    // What every level needs to be saved without a question.
    void MakeSound() const
    {
        LevelData& level = Page().Conditions().level;
        level.author = "Mina";
        level.touchLimit = 20;
        level.missionInfo[0] = {.missionType = MissionType::PIECE, .type = int(BlockType::NORMAL), .missionCount = 10};
        std::ranges::copy(LevelRules::AutoStarCount(level), level.starCondition.begin());
    }

    const TemporaryFolder project;
    const fs::path levels = project / "levels/MASTER/000_NORMAL/000_NORMAL";
    const LevelFiles others{project / "levels/MASTER"};
};

// Changes one of the described values.
class ChangeOne : public FieldVisitor {
public:
    explicit ChangeOne(int number) : left(number) {}
    std::string name;  // Of that one.

private:
    void Value(const char* field, bool& value) override
    {
        if (IsMeant(field)) value = !value;
    }
    void Value(const char* field, int& value) override
    {
        if (IsMeant(field)) ++value;
    }
    void Value(const char* field, std::string& value) override
    {
        if (IsMeant(field)) value += "x";
    }
    bool BeginList(const char* field, size_t& count, bool) override
    {
        const bool isMeant = IsMeant(field);
        if (isMeant) ++count;
        return isMeant;
    }
    bool IsMeant(const char* field)
    {
        if (left-- == 0) name = field;
        return name == field;
    }

    int left;
};

// As a tool writes it that has a word of its own for each record.
std::string WithNotes(const std::string& text)
{
    std::string noted;
    int notes = 0;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        const size_t tabs = line.find_first_not_of('\t');
        if (line[tabs] == '}') noted += fmt::format(",\n{}\t\"note\": {}", std::string(tabs, '\t'), ++notes);
        noted += (noted.empty() ? "" : "\n") + line;
    }
    return noted;
}

std::string Sha256(const std::string& text)
{
    std::array<unsigned char, SHA256_DIGEST_LENGTH> digest;
    SHA256(reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest.data());
    std::string digits;
    for (const unsigned char byte : digest) digits += fmt::format("{:02x}", byte);
    return digits;
}

}  // namespace

TEST_CASE_FIXTURE(EditorFixture, "an empty set gets its first level, which is full of blocks once it is seen")
{
    Open(1);
    std::string text = File(0);
    text.erase(text.find(",\n\t\"id\": "), std::string_view(",\n\t\"id\": \"01234567\"").size());
    CHECK(text.size() == 12650);
    CHECK(Sha256(text) == "629969afd61be8e459fd721cfb6d983b35e808fb185cb21ac5b35f4185c6a666");
    CHECK(!Board().IsNewLevel());
    CHECK(Page().IsSaved());
    Page().Conditions().onDeleteLevel.Raise(1);
    CHECK(Answer({true}) == "레벨 삭제");
    Page().Conditions().onDeleteLevel.Raise(1);
    Do("until edited");
    CHECK(SceneView::TextOf("Messages/Message/Text") == "There is no level to delete.");
}

TEST_CASE_FIXTURE(EditorFixture, "a set that lacks its first level says so before it gets a new one")
{
    const QuietLog quiet;
    std::ofstream(PathOf(1)) << "{}";
    Open(1);
    Do("until QuestionBox");
    CHECK(Device::Get().PendingQuestion()->text == "1.txt is left out: there is no 0.txt");
    CHECK(!fs::exists(PathOf(0)));
    Answer({true});
    CHECK(File(1) == "{}");
    CHECK(Page().Conditions().levelIndex == 1);
}

TEST_CASE_FIXTURE(EditorFixture, "a designer paints a level, plays it, and is back with the level saved")
{
    Open(1);
    MakeSound();
    Page().Conditions().playTutorialInEditor = true;
    Do("paint BlockRed 0 0 8 0\npaint BlockerLemonade 4 4\ntap Bar/Play\nuntil PlayPage\nuntil settled\nstate");
    CHECK(!Root::Data()->currentLevel->Record().isClear);  // Who has cleared a level is not taught.
    CHECK(out.str().find("1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0\n") !=
          std::string::npos);
    const std::string saved = File(0);
    Do("fulfil\nuntil EditPage\nuntil edited");
    CHECK(Page().IsSaved());
    CHECK(File(0) == saved);
    CHECK(Board().Grid().Block({4, 4})->info == MakeBlock(BlockBlocker::LEMONADE, 0, BlockColor::RED));
}

TEST_CASE_FIXTURE(EditorFixture, "a level that is tried costs nothing, whatever its end")
{
    Open(1);
    MakeSound();
    const int lives = HeartSystem::HeartCount();
    const int lastLevel = Root::Data()->LastLevel();
    FreeBoosterPopup::waitingBooster.Set(1);
    Do("paint BlockRed 0 0 2 0\nkey a\nuntil PlayPage\nuntil settled\nkey back\nuntil QuitPopup\ntap "
       "Quit\nuntil EditPage\nuntil edited");
    Do("key a\nuntil PlayPage\nuntil settled\nmoves 1\ncell 0 0\nuntil EditPage\nuntil edited");
    CHECK(SceneView::TextOf("Messages/Message") == "Lost.");
    CHECK(HeartSystem::HeartCount() == lives);
    CHECK(FreeBoosterPopup::waitingBooster.Get() == 1);
    CHECK(Root::Data()->LastLevel() == lastLevel);
    CHECK(Root::Data()->currentLevel == &Root::Data()->levelData[size_t(lastLevel)]);
}

TEST_CASE_FIXTURE(EditorFixture, "what a play leaves out is told before")
{
    const QuietLog quiet;
    Open(1);
    MakeSound();
    Page().Conditions().level.spawnInfo.resize(1);  // It brings nothing yet.
    Do("key a\nuntil QuestionBox");
    CHECK(Device::Get().PendingQuestion()->text.find("spawn rule") != std::string::npos);
    Do("tap QuestionBox/Body/Content/Buttons/Yes\nuntil PlayPage\nuntil settled");
}

TEST_CASE_FIXTURE(EditorFixture, "the log opens over a level that is tried only for what nobody was told")
{
    const QuietLog quiet;
    Open(1);
    MakeSound();
    EditLevelConditions& asked = Page().Conditions();
    asked.playTutorialInEditor = true;
    asked.level.spawnInfo.resize(1);
    TutorialModel& step = asked.level.tutorial.emplace_back();
    step.message = "Look at this!";
    step.tutorialType = TutorialModel::TutorialDetailType::MISSION;
    LogConsole::showsErrors = true;
    Do("tutorials\nkey a\nuntil QuestionBox\ntap QuestionBox/Body/Content/Buttons/Yes\nuntil "
       "TutorialPopup\nframes 30");
    CHECK(SceneView::TextOf("TutorialPopup/Form/Bubble/Text") == "Look at this!");
    CHECK_FALSE(LogConsole::IsShowing());
    LogError("Something else");
    Do("frames 3");
    CHECK(LogConsole::IsShowing());
}

TEST_CASE_FIXTURE(EditorFixture, "faults are told, and the file stays as it was")
{
    Open(1);
    MakeSound();
    const std::string before = File(0);
    LevelData& level = Page().Conditions().level;

    level.rate[1] = 0;
    Do("paint BlockRed 3 4\ntap Bar/Save");
    CHECK(Answer({true}) == "레벨 오류");
    level.rate = {10, 10, -5, 0, 0, 0};
    Do("tap Bar/Save");
    CHECK(Answer({true}) == "레벨 오류");
    level.rate[2] = 0;
    level.missionInfo[0] = {
        .missionType = MissionType::LAYER, .type = int(LayerType::FIX_AROUND_COVER), .missionCount = 3};
    Do("tap Bar/Save");
    CHECK(Answer({true, true}) == "미션버그, 미션 오류");
    level.author = "";
    Do("tap Bar/Save");
    CHECK(Answer({false}) == "저자 오류");
    CHECK(File(0) == before);
    CHECK(!Page().IsSaved());

    level.author = "Mina";
    level.missionInfo[0] = {};
    Do("tap Bar/Save\nuntil edited");
    CHECK(File(0) != before);
    CHECK(Page().IsSaved());
    level.missionInfo[1] = {.missionType = MissionType::PIECE, .type = int(BlockType::NORMAL), .missionCount = 10};
    Do("key a");  // What stands behind the end of the list is no mission.
    CHECK(Answer({true}) == "미션버그");
}

TEST_CASE_FIXTURE(EditorFixture, "unsaved work goes only when the designer says so")
{
    Open(1);
    Page().Conditions().onNew.Raise();
    Do("until edited");
    CHECK(Page().Conditions().levelLength == 2);
    Do("paint BlockRed 3 4");
    Page().Conditions().onLevelLoad.Raise(1);
    CHECK(Answer({false}) == "저장되지 않은 레벨");
    CHECK(Page().Conditions().levelIndex == 2);
    CHECK(Board().Grid().Block({3, 4})->Color() == BlockColor::RED);
    CHECK(!Window::mayClose());
    CHECK(Answer({false}) == "저장되지 않은 레벨");
    CHECK(!GameLoop::IsQuitRequested());
    Page().Conditions().onSplit.Raise();
    CHECK(Answer({true, false}) == "레벨 Split, 저장되지 않은 레벨");
    Page().Conditions().onLevelLoad.Raise(1);
    Answer({true});
    CHECK(Page().Conditions().levelIndex == 1);
    CHECK(Window::mayClose());
}

TEST_CASE_FIXTURE(EditorFixture, "to close the window while a level is tried asks for the settings that are not saved")
{
    Open(1);
    MakeSound();
    DudeDadovEnvironmentInspector::Instance().Open();
    int& lastLevel = DudeDadovConstant::Instance().lastLevelNumber;
    const int saved = std::exchange(lastLevel, 77);
    Do("key a\nuntil PlayPage\nuntil settled");
    CHECK(!Window::mayClose());
    Do("until QuestionBox");
    CHECK(Device::Get().PendingQuestion()->title == "저장되지 않은 설정");
    Do("tap QuestionBox/Body/Content/Buttons/No\nuntil gone QuestionBox");
    CHECK(!GameLoop::IsQuitRequested());
    lastLevel = saved;
    CHECK(Window::mayClose());
}

TEST_CASE_FIXTURE(EditorFixture, "a level that a gap hides is told of once, and a save or a new level closes the gap")
{
    const QuietLog quiet;
    Open(1);
    MakeSound();
    for (int i = 0; i < 4; ++i) Put(i, 5 + i);
    Open(4);
    fs::remove(PathOf(1));
    Do("until QuestionBox");
    CHECK(Device::Get().PendingQuestion()->text == "2.txt and 1 more are left out: there is no 1.txt");
    Answer({true});
    Do("frames 30");
    CHECK(!Page().IsBusy());
    SUBCASE("saved")
    {
        Page().Conditions().level.touchLimit = 9;
        Do("tap Bar/Save\nuntil edited");
        CHECK(others.Count() == 3);
        CHECK(std::vector{MovesOf(0), MovesOf(1), MovesOf(2)} == std::vector{5, 7, 9});
        CHECK(Page().Conditions().levelIndex == 3);
    }
    SUBCASE("new")
    {
        Page().Conditions().onNew.Raise();
        Do("until edited");
        CHECK(others.Count() == 4);
        CHECK(Page().Conditions().levelIndex == 2);
    }
    CHECK(Page().IsSaved());
}

TEST_CASE_FIXTURE(EditorFixture,
                  "while git writes the levels nothing is told, and what was told of them goes with its cause")
{
    const QuietLog quiet;
    Open(1);
    for (int i = 0; i < 4; ++i) Put(i, 5 + i);
    Open(4);
    for (const int missing : {1, 3}) {
        CAPTURE(missing);
        fs::rename(PathOf(missing), project / "aside");
        Do("frames 180");
        CHECK(!Device::Get().PendingQuestion());
        CHECK(Page().Conditions().levelIndex == 4);
        fs::rename(project / "aside", PathOf(missing));
        Do("frames 30");
    }
    fs::rename(PathOf(1), project / "aside");
    Do("until QuestionBox\nframes 60");
    fs::rename(project / "aside", PathOf(1));
    Do("until gone QuestionBox\nuntil edited");
    CHECK(Page().Conditions().levelIndex == 4);
}

TEST_CASE_FIXTURE(EditorFixture, "a level comes before the one that was open, or not at all")
{
    Open(1);
    for (int i = 0; i < 3; ++i) Put(i, 5 + i);
    Open(2);
    Page().Conditions().level.touchLimit = 33;
    Page().Conditions().onAdd.Raise(2);
    Do("until QuestionBox");
    others.Insert(0, {});
    CHECK(Answer({true, true, false}) == "저장되지 않은 레벨, 레벨 변경됨, 저장되지 않은 레벨");
    CHECK(others.Count() == 4);
    CHECK(Page().Conditions().level.touchLimit == 33);
}

TEST_CASE_FIXTURE(EditorFixture, "git stashes a new level with all that it has moved")
{
    const auto git = [this](const std::string& command) {
        CHECK(std::system(("git -C '" + project.string() + "' -c user.name=a -c user.email=a@b " + command).c_str()) ==
              0);
    };
    Open(1);
    for (int i = 0; i < 2; ++i) Put(i, 5 + i);
    git("init -q");
    git("add .");
    git("commit -qm levels");
    Open(1);
    Page().Conditions().onAdd.Raise(1);
    Do("until edited");
    CHECK(others.Count() == 3);
    git("stash -q");
    CHECK(others.Count() == 2);
    git("stash pop -q");
    CHECK(others.Count() == 3);
    CHECK(MovesOf(2) == 6);
    Do("frames 90\nuntil edited");
    Page().Conditions().onDeleteLevel.Raise(1);
    CHECK(Answer({true}) == "레벨 삭제");
    git("diff --cached --quiet");
    Page().Conditions().onNew.Raise();  // What a commit takes of it is what was saved last.
    Do("until edited");
    MakeSound();
    Do("tap Bar/Save\nuntil edited");
    CHECK(MovesOf(2) == 20);
    git("diff --quiet -- '" + PathOf(2).string() + "'");
}

TEST_CASE_FIXTURE(EditorFixture, "what others changed while a question was open is shown, and nothing else is done")
{
    struct Case {
        const char* what;
        std::function<void(const EditLevelConditions&)> ask;
        int changed;  // By others.
        bool isDone;
        const char* after;  // The moves of each level. Before: "5 6 7 "
    };
    const Case cases[] = {
        {"delete", [](auto& asked) { asked.onDeleteLevel.Raise(2); }, 1, false, "5 9 7 "},
        {"swap", [](auto& asked) { asked.onChangeLevel.Raise(2, 1); }, 0, false, "9 6 7 "},
        {"split", [](auto& asked) { asked.onSplit.Raise(); }, 3, false, "5 6 7 9 "},
        {"delete beside it", [](auto& asked) { asked.onDeleteLevel.Raise(2); }, 2, true, "5 9 "},
    };
    std::ofstream(levels / "levelData.txt") << "[{}, {}, {}, {}]";
    Open(1);
    for (const Case& test : cases) {
        CAPTURE(test.what);
        for (int i = 0; i < 3; ++i) Put(i, 5 + i);
        Open(2);
        test.ask(Page().Conditions());
        Do("until QuestionBox");
        Put(test.changed, 9);
        CHECK(Answer(test.isDone ? std::vector{true} : std::vector{true, true}).ends_with("레벨 변경됨") !=
              test.isDone);
        std::string after;
        for (int i = 0; i < others.Count(); ++i) after += std::to_string(MovesOf(i)) + " ";
        CHECK(after == test.after);
        CHECK(Page().Conditions().level.touchLimit == MovesOf(1));
        fs::remove(PathOf(3));
    }
}

TEST_CASE_FIXTURE(EditorFixture, "a check of all levels names those with a fault")
{
    const QuietLog quiet;
    Open(1);
    MakeSound();
    for (int i = 0; i < 3; ++i) Put(i, i == 1 ? 99 : 100);
    Do("frames 20");
    Page().Conditions().onAllLevelCheckMission.Raise(1, 9999);
    Do("until QuestionBox");
    CHECK(Device::Get().PendingQuestion()->text.starts_with(", 1, 3\n"));
    Answer({true});
}

TEST_CASE_FIXTURE(EditorFixture, "levels that others bring are played as they are, and no new one takes their place")
{
    Open(1);
    MakeSound();
    Do("tap Bar/Save\nuntil edited");
    Put(0, 9);
    Put(1, 8);
    Do("frames 20");
    CHECK(Page().Conditions().levelLength == 2);
    Do("key a\nuntil PlayPage\nuntil settled\nfulfil\nuntil EditPage\nuntil edited");
    CHECK(MovesOf(0) == 9);
    Do("paint BlockRed 3 4");
    Page().Conditions().onNew.Raise();
    Do("until QuestionBox");
    Put(2, 7);
    Answer({true});
    CHECK(MovesOf(2) == 7);
    CHECK(Page().Conditions().levelIndex == 4);
}

TEST_CASE_FIXTURE(EditorFixture, "to close the window ends a line, and asks when that was not saved")
{
    Open(1);
    Do("frames 40");
    RowOf("author").FindInChildren<InputField>()->Focus();
    Input::Type("Mina");
    Do("frames 2");
    CHECK(!Window::mayClose());
    CHECK(Answer({false}) == "저장되지 않은 레벨");
    CHECK(Page().Conditions().level.author == "Mina");
}

TEST_CASE_FIXTURE(EditorFixture, "with Ctrl, the editor's letters do nothing")
{
    Open(1);
    Page().Conditions().onNew.Raise();
    Do("until edited");
    Do("paint BlockRed 3 4");
    for (const Key letter : {Key::A, Key::Z, Key::X, Key::H, Key::P, Key::S}) {
        CAPTURE(char(letter));
        Input::Press(Key::LeftControl);
        Input::Press(letter);
        Input::Release(letter);
        Input::Release(Key::LeftControl);
        Do("frames 5");
        CHECK(!Page().IsBusy());
    }
    CHECK(Page().Conditions().levelIndex == 2);
    CHECK(SceneView::Find("Ui/Palette"));
    Do("key z");
    CHECK(Answer({false}) == "저장되지 않은 레벨");
}

TEST_CASE_FIXTURE(EditorFixture, "a click that ends a line counts what was written there")
{
    Open(1);
    MakeSound();
    Do("frames 40");
    RowOf("Expand Spawn").Find<Button>()->clicked.Raise();
    Do("frames 2");
    RowOf("Spawn Length").FindInChildren<InputField>()->Focus();
    Input::Type("2");
    Do("frames 2");
    const Vector2 save = Camera::WorldToPixel(RowOf("Save").Position().XY());
    Input::Press(save);  // Touchpads report both at once.
    Input::Release(save);
    Do("frames 2\nuntil edited");
    CHECK(Page().IsSaved());
    CHECK(Page().Conditions().level.spawnInfo.size() == 2);
}

TEST_CASE_FIXTURE(EditorFixture, "a level number that was written counts before the next line does")
{
    RoriduRodedezuzConfig::Instance() = {};  // All rows that are clicked are in sight.
    Open(1);
    MakeSound();
    for (int i = 0; i < 2; ++i) Put(i, 5 + i);
    Open(1);
    Do("frames 40");
    const auto press = [this](const std::string& row, int number = 0) {
        const Vector2 pixel =
            Camera::WorldToPixel(RowOf(row, number).FindInChildren<InputField>()->GetNode().Position().XY());
        Input::Press(pixel);
        Do("frames 3");
        Input::Release(pixel);
        Do("frames 3");
    };
    press("Level", 1);
    Input::Type("2");
    press("<color=yellow>Move</color>");
    Input::Type("9");
    Do("tap Bar/Save\nuntil edited");
    CHECK(MovesOf(0) == 5);
    CHECK(MovesOf(1) == 9);
    press("Level", 1);
    Input::Type("1");
    press("Swap with");
    Input::Type("2");
    Do("frames 2");
    RowOf("ChangeLevel").Find<Button>()->clicked.Raise();
    CHECK(Answer({true}) == "레벨 체인지");
    CHECK(MovesOf(0) == 9);

    Do("paint BlockRed 3 4");
    press("Level", 1);
    Input::Type("2");
    press("<color=yellow>Move</color>");
    Do("until QuestionBox");
    Input::Type("7");  // What is behind a question is out of reach.
    CHECK(Answer({false}) == "저장되지 않은 레벨");
    CHECK(Page().Conditions().level.touchLimit == 9);
}

TEST_CASE_FIXTURE(EditorFixture, "what no mission asks for is told, and stars wait for a mission")
{
    const QuietLog quiet;
    Open(1);
    const EditLevelConditions& asked = Page().Conditions();
    asked.onAutoStarCount.Raise();
    CHECK(Answer({true}) == "미션버그");
    for (const char* kind : {"Apple 0 0", "Jam 0 1", "Bee 0 2", "BlockerBrick 0 3", "SinkerCrownDown 4 4"})
        Do(std::string("paint ") + kind);
    asked.onAutoMission.Raise();
    Do("until QuestionBox");
    CHECK(Device::Get().PendingQuestion()->text.ends_with("Left out: Biscuit."));
    Answer({true});
    CHECK(asked.level.missionInfo[0].type == int(BlockType::SINKER));
}

TEST_CASE_FIXTURE(EditorFixture, "a level is checked for all that is wrong with it, and told to be sound")
{
    const QuietLog quiet;
    Open(1);
    MakeSound();
    const auto check = [this] {
        Page().Conditions().onLevelCheckMission.Raise();
        Do("until QuestionBox");
        const std::string text = Device::Get().PendingQuestion()->text;
        Answer({true});
        return text;
    };
    CHECK(check().ends_with("No fault."));
    Page().Conditions().level.touchLimit = 100;
    CHECK(check().find("Move Error") != std::string::npos);
    Page().Conditions().level.touchLimit = 20;
    Page().Conditions().level.missionInfo[0].blockColor = BlockColor::PINK;  // Whose rate is 0.
    CHECK(check().find("of Purple") != std::string::npos);
}

TEST_CASE_FIXTURE(EditorFixture, "each row of the level panel changes what it names")
{
    Open(1);
    const auto click = [this](const std::string& row, int number = 0) {
        RowOf(row, number).Find<Button>()->clicked.Raise();
        Do("frames 2");
    };
    LevelData& level = Page().Conditions().level;
    level.spawnInfo.resize(1);
    level.tutorial.resize(3);
    level.tutorial[0].pointArray.resize(1);
    level.missionInfo[0] = {.missionType = MissionType::PIECE,
                            .type = int(BlockType::BLOCKER),
                            .detailType = int(BlockBlocker::LIFE2_AROUND),
                            .blockLife = 1};
    click("Expand Spawn");
    click("Expand Tutorial");
    int number = 0;
    for (const char* row : {"<color=yellow>Move</color>", "Count", "Life", "Max", "Min", "Spawn Count", "Interval",
                            "turn", "point.x", "point.y"})
        RowOf(row).FindInChildren<InputField>()->SetText(std::to_string(++number));
    auto& kinds = *RowOf("Blocker").FindInChildren<Dropdown>();
    kinds.SetValue((kinds.Value() + 1) % int(kinds.Options().size()));
    Do("frames 2");
    const MissionInfo& mission = level.missionInfo[0];
    const SpawnInfo& rule = level.spawnInfo[0];
    const TutorialModel& step = level.tutorial[0];
    CHECK(std::vector{level.touchLimit, mission.missionCount, rule.blockLife, rule.max, rule.min, rule.spawnCount,
                      rule.interval, step.turn, step.pointArray[0].x,
                      step.pointArray[0].y} == std::vector{1, 2, 3, 4, 5, 6, 7, 8, 9, 10});
    CHECK(mission.detailType != int(BlockBlocker::LIFE2_AROUND));
    CHECK(mission.blockLife == 0);  // It was that kind's.

    click("<color=#FEFF00>Delete Tutorial</color>", 1);
    CHECK(Answer({true}) == "튜토리얼 삭제");
    CHECK(level.tutorial.size() == 2);
    CHECK(level.tutorial[0].turn == 8);
    click("Auto Star Count");
    CHECK(level.starCondition[0] > 0);
    click("Auto Mission");
    CHECK(Answer({true}) == "자동 미션");
    CHECK(level.missionInfo[0].missionType == MissionType::NONE);  // There are only blocks.
}

TEST_CASE_FIXTURE(EditorFixture, "whatever the level panel shows of a level is saved in its file")
{
    Open(1);
    int rows = 0;
    for (;; ++rows) {
        EditLevelConditions& conditions = Page().Conditions();
        const std::string before = WriteData(conditions.level);
        ChangeOne change(rows);
        conditions.Describe(change);
        if (change.name.empty()) break;
        const bool isOfEditor = change.name == "fixAuthor" || change.name == "crownLevel";
        CHECK_MESSAGE((WriteData(conditions.level) == before) == isOfEditor, change.name);
    }
    CHECK(rows > 10);
}

TEST_CASE_FIXTURE(EditorFixture, "the levels of the game come out of the editor as they went in")
{
    for (LevelData level : Root::Data()->levelData) {
        for (SpawnInfo& rule : level.spawnInfo) rule.cols.isGiven = true;  // The game's data leaves out an empty list.
        std::ofstream(PathOf(level.stage), std::ios::binary) << WithNotes(WriteData(level));
    }
    Open(1);
    for (int number = 1; number <= Page().Conditions().levelLength; ++number) {
        CAPTURE(number);
        Page().Conditions().onLevelLoad.Raise(number);
        Do("until edited");
        LevelData shown = Page().GetLevel();
        REQUIRE((WriteData(shown) == File(number - 1)));
        // Designers may change the points after the stars were counted. The further stars follow the moves.
        const int first = LevelRules::AutoStarCount(shown).front(), stored = shown.starCondition.front();
        CHECK(stored > first / 2);
        CHECK(stored < first * 2);
        for (int& star : shown.starCondition) star += first - stored;
        for (const std::string& fault : LevelRules::FindFaults(shown)) FAIL_CHECK(fault);
    }
}

TEST_CASE_FIXTURE(EditorFixture, "what other tools wrote into a level stays beside what it tells of")
{
    const auto count = [this](const std::string& part) {
        const std::string text = File(0);
        int found = 0;
        for (size_t at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++found;
        return found;
    };
    Open(1);
    MakeSound();
    Do("paint BlockRed 2 3\ntap Bar/Save\nuntil edited");
    const std::string noted = WithNotes(File(0));
    std::ofstream(PathOf(0), std::ios::binary) << noted;
    const int notes = count("note");
    CHECK(notes == 9 * 9 * 2 + 2);
    Do("edit 1\nkey leftshift left\nuntil edited\npaint BlockBlue 5 5\ntap Bar/Save\nuntil edited");
    CHECK(count("note") == notes - 1);  // Of the block that went.
    LevelData saved;
    Problems problems;
    ReadData(File(0), "0.txt", saved, problems);
    std::string red;
    for (BlockInfo& block : saved.blockInfo)
        if (block.blockColor == BlockColor::RED) red = WriteJson(block, JsonForm::Compact);
    CHECK(red == R"({"blockType":1,"blockColor":2,"detailType":0,"blockLife":0,"note":103})");
}

TEST_CASE_FIXTURE(EditorFixture, "any file can be opened, and stays as it is")
{
    const QuietLog quiet;
    Random chance(3);
    constexpr std::array wrong{"-1", "7", "99", "2000000000", "null", "\"x\"", "[]", "}"};
    std::vector<std::string> texts;
    for (LevelData level : Root::Data()->levelData) {
        std::string text = WriteData(level);
        for (int slip = 0; slip < 20; ++slip) {
            const size_t colon = text.find(": ", size_t(chance.Below(int(text.size()))));
            if (colon == text.npos) continue;
            const size_t end = text.find_first_of(",\n", colon);
            text.replace(colon + 2, end - colon - 2, wrong[size_t(chance.Below(slip == 0 ? 8 : 4))]);
        }
        std::ofstream(PathOf(int(texts.size())), std::ios::binary) << text;
        texts.push_back(text);
    }
    Open(1);
    for (int number = 1; number <= int(texts.size()); ++number) {
        Page().Conditions().onLevelLoad.Raise(number);
        while (Page().IsBusy()) {
            if (Device::Get().PendingQuestion()) Device::Get().Answer(true);
            Do("frames 1");
        }
        Do("frames 2");
        REQUIRE(File(number - 1) == texts[size_t(number - 1)]);
    }
}

TEST_CASE_FIXTURE(EditorFixture, "another data set leaves the first as it was")
{
    Open(1);
    const std::string first = File(0);
    Do("paint BlockRed 3 4");
    auto& panel = DudeDadovRoriduRodedezuz::Instance();
    for (const auto& [answers, asked] : {std::pair(std::vector{false}, "저장되지 않은 레벨"),
                                         {std::vector{true, false}, "저장되지 않은 레벨, 데이터 세트"}}) {
        panel.SetPostfix("OTHER");
        CHECK(Answer(answers) == asked);
        CHECK(MobileStorage::GetPostfix() == "MASTER");
    }
    CHECK(!fs::exists(project / "levels/OTHER"));
    fs::create_directories(project / "levels/OTHER");
    std::ofstream(project / "levels/OTHER/levelData.txt") << "[]";  // What "Merge" has left is no set.
    Page().Conditions().onCheckVaild.Raise();
    panel.SetPostfix("OTHER");  // It is taken once the check has ended.
    CHECK(Answer({true, true, true}) == "레벨 오류, 저장되지 않은 레벨, 데이터 세트");
    CHECK(SceneView::TextOf("Bar/Set") == "OTHER");
    CHECK(fs::exists(project / "levels/OTHER/000_NORMAL/000_NORMAL/0.txt"));
    CHECK(File(0) == first);
}

TEST_CASE_FIXTURE(EditorFixture, "a level that cannot be written is still there to be saved")
{
    Open(1);
    MakeSound();
    Do("paint BlockRed 3 4");
    fs::remove(PathOf(0));
    fs::create_directories(PathOf(0) / "in the way");
    const QuietLog quiet;
    Do("tap Bar/Save");
    CHECK(Answer({true}) == "저장 오류");
    CHECK(!Page().IsSaved());
    CHECK(Board().Grid().Block({3, 4})->Color() == BlockColor::RED);
    fs::remove_all(PathOf(0));
    fs::remove(project / "levels/MASTER/Data.Root.txt");
    Do("tap Bar/Save\nuntil edited");
    CHECK(Page().IsSaved());
    CHECK(fs::exists(project / "levels/MASTER/Data.Root.txt"));  // The data build needs it.
}

TEST_CASE_FIXTURE(EditorFixture, "a new level that cannot be written leaves the shown one there")
{
    Open(1);
    MakeSound();
    Do("paint BlockRed 3 4");
    fs::create_directories(PathOf(1) / "in the way");
    const QuietLog quiet;
    Page().Conditions().onNew.Raise();
    CHECK(Answer({true, true}) == "저장되지 않은 레벨, 저장 오류");
    CHECK(!Page().IsSaved());
    CHECK(Board().Grid().Block({3, 4})->Color() == BlockColor::RED);
    CHECK(Page().Conditions().level.author == "Mina");
}

TEST_CASE_FIXTURE(EditorFixture, "the back key closes an open list, and then the editor")
{
    Open(1);
    Do("tap Popup/Control/Choice\nuntil Choice/List\nkey s\nkey back\nuntil gone Choice/List\nframes 40");
    CHECK(Page().GetNode().IsActive());
    CHECK(SceneView::Find("Ui/Palette"));  // The letter was not for the editor behind the list,
    LogConsole::Open();
    Do("key s\nkey back\nframes 2");
    CHECK(!LogConsole::IsShowing());
    CHECK(SceneView::Find("Ui/Palette"));  // nor behind the log.
    DudeDadovEnvironmentInspector::Instance().Open();
    int& lastLevel = DudeDadovConstant::Instance().lastLevelNumber;
    const int saved = std::exchange(lastLevel, 77);
    Do("key back");
    CHECK(Answer({false}) == "저장되지 않은 설정");
    lastLevel = saved;
    Do("key back\nuntil MainPage");
}

TEST_CASE_FIXTURE(EditorFixture, "Tab leaves the panel where it is while the next line is seen")
{
    Open(1);
    Do("frames 40");
    const ScrollView& view = *DudeDadovRoriduRodedezuz::Instance().Bridge().scrollRect;
    RowOf("rate green").FindInChildren<InputField>()->Focus();
    Do("key tab\nframes 2");
    CHECK(RowOf("rate orange").FindInChildren<InputField>()->IsFocused());
    CHECK(view.Passed(Axis::Vertical) == 0);
    Do("key tab\nkey tab\nkey tab\nframes 2");  // Below the window.
    CHECK(RowOf("crownLevel").FindInChildren<InputField>()->IsFocused());
    CHECK(view.Passed(Axis::Vertical) > 0);
}

TEST_CASE_FIXTURE(EditorFixture, "a new level has a size, whatever was written")
{
    Open(1);
    for (const int written : {-5, 0, 99'999}) {
        Page().Conditions().level.width = written;
        Page().Conditions().onNew.Raise();
        CHECK(Answer({true}) == "저장되지 않은 레벨");
        CHECK(Page().IsSaved());
    }
    CHECK(Page().Conditions().levelLength == 4);
}

TEST_CASE_FIXTURE(EditorFixture, "a damaged file is named, and nothing replaces it")
{
    const QuietLog quiet;
    const std::string damaged = "{\n\t\"stage\": 0,\n\t\"width\": nine }";
    std::ofstream(PathOf(0)) << damaged;
    Open(1);
    Do("until QuestionBox");
    CHECK(Device::Get().PendingQuestion()->text.find("0.txt Line:3") != std::string::npos);
    Answer({true});
    Do("tap Bar/Save");
    CHECK(Answer({true}) == "레벨 오류");
    CHECK(File(0) == damaged);
    Page().Conditions().onMerge.Raise();
    Do("until QuestionBox");
    CHECK(Device::Get().PendingQuestion()->text.find("0.txt Line:3") != std::string::npos);
    Answer({true});
    std::ofstream(PathOf(1)) << "{}";
    Do("edit 1\nuntil QuestionBox");
    Answer({true});
    Do("key x");
    Answer({true});  // Neither has it cells.
    CHECK(Page().Conditions().levelIndex == 2);
}

TEST_CASE_FIXTURE(EditorFixture, "what a file holds beside the shown level goes only when the designer says so")
{
    Open(1);
    MakeSound();
    Do("tap Bar/Save\nuntil edited");
    const std::string sound = File(0);
    std::string strange = sound;
    const auto kind = strange.find("\"blockType\": 1");
    REQUIRE(kind != strange.npos);
    strange.replace(kind, 14, "\"blockType\": 77");
    SUBCASE("of a kind that is unknown")
    {
        std::ofstream(PathOf(0)) << strange;
        Do("edit 1");
        CHECK(Answer({true}) == "레벨 오류");
    }
    SUBCASE("of a colour that the game has not")
    {
        strange = sound;
        strange.replace(strange.find("\"rate\": [") + 9, 1, "\n10,");
        std::ofstream(PathOf(0)) << strange;
        Do("edit 1");
        CHECK(Answer({true}) == "레벨 오류");
    }
    SUBCASE("of cells beyond its size")
    {
        strange = sound;
        strange.replace(strange.find("\"width\": 9") + 9, 1, "5");
        std::ofstream(PathOf(0)) << strange;
        Do("edit 1");
        CHECK(Answer({true}) == "레벨 오류");
    }
    Do("tap Bar/Save");
    CHECK(Answer({false}) == "레벨 저장");
    CHECK(File(0) == strange);
    Do("tap Bar/Save");
    CHECK(Answer({true}) == "레벨 저장");
    CHECK(File(0) != strange);
    Do("tap Bar/Save\nuntil edited");
}

TEST_CASE_FIXTURE(EditorFixture, "a level that was changed finds its place, whatever others did to the files")
{
    struct Case {
        const char* what;
        std::function<void(const LevelFiles& files, const LevelData& other)> change;
        std::vector<bool> answers;
        const char* asked;
        const char* after;  // The authors. Before: "A B C ", and what is open is now by X.
    };
    const auto write = [](auto& files, auto& other) {
        LevelData level;
        files.Read(1, level);
        level.author = other.author;
        files.Write(1, level);
    };
    const Case cases[] = {
        {"nothing", [](auto&, auto&) {}, {}, "", "A X C "},
        {"inserted one before", [](auto& files, auto& other) { files.Insert(0, other); }, {}, "", "D A X C "},
        {"inserted one before, and changed it there",
         [&](auto& files, auto& other) {
             write(files, other);
             files.Insert(0, other);
         },
         {true},
         "레벨 변경됨",
         "D A X C "},
        {"copied its file to the front, and changed the copy",
         [](auto& files, auto& other) {
             LevelData copy;
             files.Read(1, copy);
             copy.author = other.author;
             files.Insert(0, copy);
         },
         {},
         "",
         "D A X C "},
        {"put another one into its place",
         [](auto& files, LevelData other) {
             LevelFiles::GiveNewId(other);
             files.Write(1, other);
         },
         {},
         "",
         "A D C X "},
        {"wrote the same in other words",
         [](auto& files, auto&) { std::ofstream(files.PathOf(1), std::ios::app) << "\n"; },
         {},
         "",
         "A X C "},
        {"deleted one before", [](auto& files, auto&) { files.Delete(0); }, {}, "", "X C "},
        {"deleted it", [](auto& files, auto&) { files.Delete(1); }, {}, "", "A C X "},
        {"changed it", write, {true}, "레벨 변경됨", "A X C "},
        {"changed it, which stays", write, {false, true}, "레벨 변경됨, 새 레벨", "A D C X "},
        {"left a conflict in it",
         [](auto& files, auto&) { std::ofstream(files.PathOf(1)) << "<<<<<<< HEAD"; },
         {true, true},
         "레벨 오류, 새 레벨",
         "A  C X "},
        {"changed it, and nothing is saved", write, {false, false}, "레벨 변경됨, 새 레벨", "A D C "},
        {"took the last ones away",
         [](auto& files, auto&) {
             for (int i : {2, 1}) files.Delete(i);
         },
         {},
         "",
         "A X "},
    };
    const QuietLog quiet;
    Open(1);
    MakeSound();
    LevelData level = Page().GetLevel();
    const auto by = [&level](const char* author) {
        level.others = {};  // Each gets an id of its own.
        level.author = author;
        return level;
    };
    for (const Case& test : cases) {
        CAPTURE(test.what);
        while (others.Count() > 0) others.Delete(0);
        for (const char* author : {"A", "B", "C"}) others.Add(by(author));
        Open(2);
        Page().Conditions().level.author = "X";
        test.change(others, by("D"));
        Do("frames 30");
        CHECK(!Page().IsBusy());  // Nothing is asked until something is to be saved.
        Do("tap Bar/Save");
        CHECK(Answer(test.answers) == test.asked);
        std::string after;
        for (int i = 0; i < others.Count(); ++i) {
            others.Read(i, level);
            after += level.author + " ";
        }
        CHECK(after == test.after);
        CHECK(Page().IsSaved() == (after.find('X') != after.npos));
        CHECK(Page().Conditions().level.author == "X");
    }
}

TEST_CASE_FIXTURE(EditorFixture, "an answer counts only for what it was asked about")
{
    Open(1);
    MakeSound();
    LevelData level = Page().GetLevel();
    for (int i = 0; i < 3; ++i) {
        LevelFiles::GiveNewId(level);
        others.Write(i, level);
    }
    Open(3);
    Page().Conditions().level.touchLimit = 33;
    level.touchLimit = 34;
    others.Write(2, level);
    Do("tap Bar/Save\nuntil QuestionBox");
    LevelFiles::GiveNewId(level);
    others.Insert(0, level);
    CHECK(Answer({true, true}) == "레벨 변경됨, 레벨 변경됨");
    CHECK(MovesOf(2) != 33);
    CHECK(MovesOf(3) == 33);
}

TEST_CASE_FIXTURE(EditorFixture, "where a merge has made two versions of a level, each designer goes on with his own")
{
    CHECK(LevelFiles::IdOfVersion("{\n\t\"stage\": 12,\n\t\"touchLimit\": 7,\n\t\"id\": \"ab\"\n}") == "646a23c9");
    const QuietLog quiet;
    Open(1);
    MakeSound();
    for (const int moves : {33, 6}) {  // The second is what it had, and nothing is to be saved.
        CAPTURE(moves);
        for (int i = 0; i < 3; ++i) Put(i, 5 + i);
        Open(2);
        Page().Conditions().level.touchLimit = moves;
        LevelData mine;
        others.Read(1, mine);
        SetMember(mine.others, "id", LevelFiles::IdOfVersion(File(1)));
        Put(1, 9);
        others.Insert(2, mine);
        Do("tap Bar/Save\nuntil edited");
        CHECK(std::vector{MovesOf(1), MovesOf(2), MovesOf(3)} == std::vector{9, moves, 7});
        CHECK(others.Find(LevelFiles::IdOf(mine)) == std::vector{2});
        CHECK(Page().Conditions().levelIndex == 3);
        others.Delete(2);
    }
}

TEST_CASE_FIXTURE(EditorFixture, "a level saved as a new one leaves no gap, however late the answer comes")
{
    const QuietLog quiet;
    Open(1);
    MakeSound();
    for (int i = 0; i < 3; ++i) Put(i, 5 + i);
    Open(1);
    Page().Conditions().level.touchLimit = 33;
    Put(0, 9);
    Do("tap Bar/Save\nuntil QuestionBox\ntap QuestionBox/Body/Content/Buttons/No\nuntil gone QuestionBox");
    Do("until QuestionBox");
    others.Delete(2);
    CHECK(Answer({true}) == "새 레벨");
    CHECK(others.Count() == 3);
    CHECK(others.LeftByGit().empty());
    CHECK(SceneView::TextOf("Messages/Message/Text") == "Saved as level 3, the last one.");
}

TEST_CASE_FIXTURE(EditorFixture, "what two have made of a level comes together, and what is replaced is named")
{
    struct Case {
        const char* mine;
        const char* theirs;
        const char* asked;
        const char* after;  // Whose each part then is; "-": as it was.
    };
    // B: the board, O: its outline, M: the moves, R: the rates, T: the tutorial.
    const Case cases[] = {
        {"M", "RT", "", "-MTT"},
        {"MR", "MT", "Replace their Move by yours?", "-MMT"},
        {"M", "BM", "Replace their Move by yours?", "TM--"},
        {"M", "OT", "", "-M-T"},
        {"B", "RT", "", "M-TT"},
        {"B", "BMT", "Replace their board by yours?", "MT-T"},
    };
    Open(1);
    MakeSound();
    const LevelData before = Page().GetLevel();
    const auto change = [&](LevelData level, const std::string& parts, int by) {
        if (std::ranges::count(parts, 'B')) level.blockInfo[5] = MakeBlock(BlockBlocker::LEMONADE, 0, BlockColor(by));
        if (std::ranges::count(parts, 'O')) level.layerInfo[0].layerType = LayerType::EMPTY;
        if (std::ranges::count(parts, 'M')) level.touchLimit += by;
        if (std::ranges::count(parts, 'R')) level.rate[0] += by;
        if (std::ranges::count(parts, 'T')) level.tutorial.resize(size_t(by));
        return level;
    };
    const auto whose = [](int value, int old) { return value == old ? '-' : value == old + 1 ? 'M' : 'T'; };
    for (const Case& test : cases) {
        CAPTURE(test.mine);
        CAPTURE(test.theirs);
        others.Write(0, before);
        Open(1);
        const LevelData mine = change(before, test.mine, 1);
        Page().Conditions().Show(mine);
        Board().LevelLoad(LevelCheck(mine, LevelCheck::Purpose::Edit));
        others.Write(0, change(before, test.theirs, 2));
        Do("tap Bar/Save");
        if (*test.asked) {
            Do("until QuestionBox");
            CHECK(Device::Get().PendingQuestion()->text.find(test.asked) != std::string::npos);
            Answer({true});
        }
        Do("until edited");
        CHECK(Page().IsSaved());
        LevelData after;
        others.Read(0, after);
        const BlockInfo& block = after.blockInfo[5];
        CHECK(std::string{block.blockType == BlockType::BLOCKER ? whose(int(block.blockColor), 0) : '-',
                          whose(after.touchLimit, before.touchLimit), whose(after.rate[0], before.rate[0]),
                          whose(int(after.tutorial.size()), 0)} == test.after);
    }
}

TEST_CASE("each field of a level comes along when two have changed it")
{
    int fields = 0;
    for (;; ++fields) {
        LevelData theirs;
        ChangeOne change(fields);
        theirs.Describe(change);
        if (change.name.empty()) break;
        const LevelMerge merge({}, {}, theirs);
        const bool isMerged = !merge.kept.empty();
        const bool isOfPlace = change.name == "key" || change.name == "stage";
        CHECK_MESSAGE(isMerged != isOfPlace, change.name, " is missing in LevelMerge.cpp");
    }
    CHECK(fields > 15);
}

TEST_CASE_FIXTURE(EditorFixture, "a level that nobody changed here is shown as others leave it")
{
    const QuietLog quiet;
    Open(1);
    MakeSound();
    Do("tap Bar/Save\nuntil edited");
    for (int i = 0; i < 3; ++i) {
        Put(i, 5 + i);
        LevelData level;
        others.Read(i, level);
        LevelFiles::GiveNewId(level);
        others.Write(i, level);
    }
    Open(3);
    Put(2, 9);
    Do("frames 20");
    CHECK(Page().Conditions().level.touchLimit == 9);
    others.Delete(2);
    Do("key a\nuntil edited\nframes 20");
    CHECK(others.Count() == 2);
    CHECK(Page().Conditions().level.touchLimit == 6);
    const auto told = [] { return SceneView::TextOf("Messages/Message/Text"); };
    CHECK(told() == "The level that was open is gone. This is another one.");
    others.Insert(0, {});
    Do("key a\nuntil edited\nframes 20");
    CHECK(told() == "Level 2 is level 3 now.");
    CHECK(Page().Conditions().level.touchLimit == 6);
    others.Delete(0);
    Do("frames 20");
    const std::string sound = File(1);
    std::ofstream(PathOf(1)) << "<<<<<<< HEAD";
    CHECK(Answer({true}) == "레벨 오류");
    std::ofstream(PathOf(1)) << sound;
    Do("frames 20");
    CHECK(Page().Conditions().level.touchLimit == 6);
}

TEST_CASE_FIXTURE(EditorFixture, "a designer who needs no author says so once")
{
    Open(1);
    MakeSound();
    Page().Conditions().level.author = "";
    Do("tap Bar/Save");
    CHECK(Answer({false}) == "저자 오류");
    Do("tap Bar/Save");
    CHECK(Answer({true}) == "저자 오류");
    Do("tap Bar/Save\nuntil edited");
    CHECK(Page().IsSaved());
}

TEST_CASE_FIXTURE(EditorFixture, "a new level has the usual author, or that of the last")
{
    Open(1);
    const std::string& author = Page().Conditions().level.author;
    RoriduRodedezuzConfig::Instance().defaultAuthor = "Ann";
    for (const auto& [isFixed, expected] : {std::pair(false, "Ann"), {true, "Mina"}}) {
        Page().Conditions().fixAuthor = isFixed;
        Page().Conditions().level.author = "Mina";
        Page().Conditions().onNew.Raise();
        Answer({true});
        CHECK(author == expected);
    }
}

TEST_CASE_FIXTURE(EditorFixture, "saved values are forgotten once for each project")
{
    MobileStorage::SetProjectRootPath(project);
    for (const int left : {0, 5}) {
        Preferences::SetInt("x", 5);
        EditPage::DeleteStandalonePref();
        CHECK(Preferences::GetInt("x") == left);
    }
}

TEST_CASE_FIXTURE(EditorFixture, "board and tools stand beside the level panel")
{
    Open(1);
    const Node& panel = *DudeDadovRoriduRodedezuz::Instance().Bridge().rtfmDirection;
    for (const char* size : {"1280 720", "1280 1024", "1366 768", "1600 1000", "1920 1080"}) {
        INFO(size);
        Do(std::string("size ") + size + "\nframes 30");
        const float edge = panel.ToWorld({panel.Rect()->Rect().min.x, 0, 0}).x;
        const Node& play = *Page().GetNode().FindNode("Canvas/Middle/Ui/Bar/Play");
        CHECK(play.ToWorld({play.Rect()->Rect().max.x, 0, 0}).x < edge);
        const BlockGrid& grid = Board().Grid();
        const auto middleOf = [&](int x) { return grid.GetNode().ToWorld(grid.PuzzleToWorld({x, 0})).x; };
        CHECK((middleOf(grid.width - 1) + middleOf(grid.width)) / 2 < edge);
    }
}

TEST_CASE_FIXTURE(EditorFixture, "rows and columns come at any side, and a board of any size is saved whole")
{
    Open(1);
    MakeSound();
    Board().isDraw = false;  // Who chooses a block wants to paint it.
    Do("paint BlockRed 0 0\ntap Bar/Save\nuntil edited");
    const auto press = [&](const char* arrow) { Do(std::string("key leftshift ") + arrow); };
    press("left");
    Do("until edited");
    const BlockGrid& grid = Board().Grid();
    CHECK(grid.width == 10);
    CHECK(!grid.Layer({0, 0}));
    CHECK(grid.Block({1, 0})->Color() == BlockColor::RED);
    Page().Conditions().level.touchLimit = 33;
    press("right");
    Do("until edited");
    CHECK(Page().Conditions().level.touchLimit == 33);  // What is not saved stays.
    press("right");
    CHECK(Answer({true}) == "맵오류");
    press("right");
    press("up");
    CHECK(Answer({true}) == "맵오류");
    for (int i = 0; i < 3; ++i) press("up");
    CHECK(grid.width == 13);
    CHECK(grid.height == 13);
    Do("paint BlockBlue 0 12 12 12\npaint LayerNONE 0 12 12 12\npaint BlockBlue 0 12 12 12\ntap Bar/Save");
    CHECK(Answer({true}) == "맵버그");
    Do("edit 1");
    CHECK(grid.width == 13);
    CHECK(grid.Block({12, 12})->Color() == BlockColor::BLUE);
    Do("hold rightshift up\nuntil edited");
    CHECK(grid.height == 12);  // As long as people press a key, it takes one row.
}

TEST_CASE_FIXTURE(EditorFixture, "when the board grows or shrinks, steps and rules stay with their cells")
{
    Open(1);
    MakeSound();
    LevelData& level = Page().Conditions().level;
    level.tutorial.resize(1);
    level.tutorial[0].message = "TutorialPopup.Tap";
    level.tutorial[0].pointArray = {{2, 3}};
    level.spawnInfo.resize(1);
    level.spawnInfo[0].blockType = BlockType::NORMAL;
    level.spawnInfo[0].cols = {0, 4};
    Do("tap Bar/Save\nuntil edited");
    for (const auto& [keys, x, y, column] : {std::tuple("leftshift left", 3, 3, 1),
                                             {"rightshift left", 2, 3, 0},
                                             {"rightshift left", 1, 3, -1},
                                             {"leftshift left", 2, 3, 0},
                                             {"rightshift down", 2, 2, 0},
                                             {"leftshift down", 2, 3, 0},
                                             {"rightshift up", 2, 3, 0},
                                             {"rightshift right", 2, 3, 0}}) {
        INFO(keys);
        Do(std::string("key ") + keys + "\nuntil edited");
        const auto& cell = level.tutorial[0].pointArray[0];
        CHECK(std::vector{cell.x, cell.y, level.spawnInfo[0].cols[0]} == std::vector{x, y, column});
    }
    Do("paint BlockRed 3 4\npaint SodaBottleUp 5 0");  // What the board has lost comes back with it, pieces whole.
    const LevelData painted = Page().GetLevel();
    level.missionInfo[1] = std::exchange(level.missionInfo[0], {});
    level.width = 1;
    Do("frames 2");
    CHECK(level.missionInfo[1].missionCount == 10);
    std::swap(level.missionInfo[1], level.missionInfo[0]);
    level.width = painted.width;
    Do("frames 2\nkey rightshift down\nuntil edited\ntap Bar/Play\nuntil QuestionBox");
    CHECK(Device::Get().PendingQuestion()->text.find("nothing stands at") != std::string::npos);
    Do("key back\nuntil PlayPage\nuntil settled\nfulfil\nuntil EditPage\nuntil edited\nkey "
       "leftshift down\n"
       "until edited");
    CHECK(std::ranges::equal(Page().GetLevel().blockInfo, painted.blockInfo));
    CHECK(std::ranges::equal(Page().GetLevel().layerInfo, painted.layerInfo));
}

TEST_CASE_FIXTURE(EditorFixture, "a size that is written shows at once, and keeps what is not saved")
{
    Open(1);
    const BlockGrid& grid = Board().Grid();
    LevelData& level = Page().Conditions().level;
    Do("paint BlockRed 2 3");
    level.touchLimit = 33;
    for (const auto& [written, shown] : {std::pair(11, 11), {0, 11}, {99, 11}, {7, 7}}) {
        CAPTURE(written);
        level.width = written;
        Do("frames 2");
        CHECK(grid.width == shown);
        CHECK(level.width == shown);
    }
    CHECK(grid.Block({2, 3})->Color() == BlockColor::RED);
    CHECK(level.touchLimit == 33);
}

TEST_CASE_FIXTURE(EditorFixture, "whatever is painted and erased, pieces are whole and the file reads back the same")
{
    Open(1);
    auto& palette = *Node::Root().FindInChildren<EditPalette>();
    std::vector<std::string> names;
    for (const auto& group : EditPalette::Groups())
        for (const PaletteEntry& entry : group.entries) names.push_back(entry.name);
    EditCtrl& board = Board();
    Random chance(7);
    for (int i = 0; i < 100'000; ++i) {
        if (i % 50 == 0) palette.Choose(names[size_t(chance.Below(int(names.size())))]);
        const Point p{chance.Below(11) - 1, chance.Below(11) - 1};
        if (chance.Below(4) == 0)
            board.Erase(p);
        else
            board.Paint(p);
        if (chance.Below(8) == 0) board.ChangeLife(p, chance.Below(3) - 1);
        if (i % 1000 != 0) continue;
        Do("frames 1");
        const LevelData painted = Page().GetLevel();
        const LevelCheck check(painted, LevelCheck::Purpose::Edit);
        REQUIRE(check.problems.empty());
        board.LevelLoad(check);
        const LevelData again = Page().GetLevel();
        REQUIRE(std::ranges::equal(painted.blockInfo, again.blockInfo));
        REQUIRE(std::ranges::equal(painted.layerInfo, again.layerInfo));
    }
}

TEST_CASE_FIXTURE(EditorFixture, "a press that can paint nothing says why")
{
    Open(1);
    const auto message = [] {
        Node* shown = SceneView::Find("Messages/Message");
        return shown ? shown->FindNode("Text")->Find<Label>()->text : "";
    };
    Do("paint SodaBottleUp 4 4 6 4\npaint BlockRed 3 5 5 5");
    CHECK(message() == "");
    Do("paint BlockRed 4 5");
    CHECK(message() == "Bottle up is in the way. Erase it first.");
    Do("paint Acorn 8 0");
    CHECK(message() == "No room: it would reach beyond the board.");
    Board().SetLayer({});
    Board().Erase({0, 0});
    Do("paint BlockRed 0 0");
    CHECK(message() == "There is no cell at [0,0]. Paint \"Cell\" there first.");
}

TEST_CASE_FIXTURE(EditorFixture, "with Ctrl, the wheel changes the life of a bottle, and that of a whole cloth")
{
    Open(1);
    Do("paint LayerCOVER 2 3 4 3\npaint SodaBottleUp 0 0");
    const BlockGrid& grid = Board().Grid();
    Input::Press(Key::LeftControl);
    for (const Point p : {Point{3, 3}, Point{0, 0}})
        Input::Wheel(Camera::WorldToPixel(grid.GetNode().ToWorld(grid.PuzzleToWorld(p)).XY()), {0, 1});
    Do("frames 1");
    Input::Release(Key::LeftControl);
    for (const int x : {2, 3, 4}) CHECK(grid.Layer({x, 3})->info.layerLife == 11);
    CHECK(grid.Block({0, 0})->info.blockLife == 11);

    Do("paint BlockRed 8 8\npaint LayerCOVER 5 3");  // It joins that cloth.
    for (const int x : {2, 3, 4, 5}) {
        CHECK(grid.Layer({x, 3})->info.layerLife == 11);
        CHECK(grid.Layer({x, 3})->info.layerColor == BlockColor::RED);
    }
}

TEST_CASE_FIXTURE(EditorFixture, "a kind comes with its life, and in the colour chosen last")
{
    Open(1);
    EditCtrl& board = Board();
    auto& palette = *Node::Root().FindInChildren<EditPalette>();
    const auto painted = [&](const char* name, int lives = 0) {
        palette.Choose(name);
        for (int i = 0; i < std::abs(lives); ++i) palette.ChangeLife(lives > 0 ? 1 : -1);
        board.Erase({4, 4});
        board.Paint({4, 4});
        return board.Grid().Block({4, 4})->info;
    };
    const auto crate = [](BlockColor color) {
        return MakeBlock(BlockBlocker::COLOR_FIX_LIFE4_SQUARE_AROUND, 3, color);
    };
    painted("BlockRandom");
    CHECK(painted("ColorPotion") == crate(BlockColor::BLUE));  // It has no other look.
    painted("BlockRandom");
    CHECK(painted("SodaBottleUp").blockColor == BlockColor::BLUE);
    painted("BlockGreen");
    CHECK(painted("ColorPotion") == crate(BlockColor::GREEN));
    CHECK(painted("Mushroom", -1).blockLife == 3);
    CHECK(painted("Mushroom", 2).blockLife == 4);
    CHECK(painted("BlockerHarp", -9).blockLife == 0);

    const Node& shown = board.Grid().GetNode();
    for (int i = 0; i < 7; ++i) board.Zoom(-1);
    CHECK(shown.LocalScale().x == 0.49999991f);
    for (int i = 0; i < 7; ++i) board.Zoom(1);
    CHECK(shown.LocalScale().x == 1);
}

TEST_CASE_FIXTURE(EditorFixture, "a palette that is longer than the window is used to its end")
{
    Open(1);
    for (int i = 0; i < 30; ++i)
        Resources::Instantiate("EditPaletteItem", *SceneView::Find("BlockerIcePop")->Parent()).name = "More";
    Do("frames 2");
    Input::Wheel(SceneView::Bounds(*SceneView::Find("Palette/List"))->Center(), {0, -30});
    Do("tap SodaBottleRight/Name");
    CHECK(SceneView::TextOf("Current/Name") == "Bottle right");
}

TEST_CASE("all that a level may hold can be painted")
{
    for (const KindRow& kind : BlockKinds::All()) {
        const bool isMade = kind.kind.type == BlockType::BLOCKER || kind.kind.type == BlockType::SINKER;
        const std::string name = BlockKinds::DetailName(kind.kind);
        if (isMade && !kind.isNeighbor)
            CHECK_MESSAGE(EditPalette::LabelOf(kind.kind) != name, name, " is missing in EditPalette.cpp");
    }
}

TEST_CASE_FIXTURE(PlayedGame, "all blocks of the game's levels can be painted with their lives")
{
    const auto canPaint = [](const BlockInfo& block) {
        for (const EditPalette::Group& group : EditPalette::Groups())
            for (const PaletteEntry& entry : group.entries)
                if (entry.block == BlockKind(block) &&
                    (entry.block.blockLife == block.blockLife ||
                     (entry.leastLife <= block.blockLife && block.blockLife <= entry.greatestLife)))
                    return true;
        return false;
    };
    for (const LevelData& level : Root::Data()->levelData)
        for (const BlockInfo& block : level.blockInfo)
            if (block.blockType == BlockType::BLOCKER && !BlockKinds::Get(block).isNeighbor)
                CHECK_MESSAGE(canPaint(block), BlockKinds::DetailName(block), " of life ", block.blockLife,
                              " in level ", level.stage + 1);
}
