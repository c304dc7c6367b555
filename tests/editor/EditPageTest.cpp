/*
 * Drives the level editor as a designer would: text commands go in through Do, and the tests then
 * compare the level files on disk, the state of the page and the questions that were asked. Most
 * tests run on EditorFixture, which doctest builds anew for each test case, so each starts from
 * its own temporary project. Open comes first, since Page, Board and RowOf dereference what they
 * find in the node tree. Anything that makes the editor ask is followed by Answer, which returns
 * only once the page is done editing. Singletons such as DudeDadovConstant outlive a test, so
 * values changed there are put back by hand.
 */
#include <doctest/doctest.h>
#include <fmt/format.h>
#include <openssl/sha.h>

#include "board/DudeDadovConstant.h"
#include "board/LevelCheck.h"
#include "editor/inspector/LogConsole.h"
#include "editor/inspector/RoriduRodedezuzBridge.h"
#include "editor/inspector/RoriduRodedezuzConfig.h"
#include "editor/level/DudeDadovRoriduRodedezuz.h"
#include "editor/level/EditPage.h"
#include "editor/level/EditPalette.h"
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
#include "ui/PopupManager.h"

using namespace quillow;
namespace fs = std::filesystem;

namespace {

// The editor with a project of its own, whose set of levels is empty.
struct EditorFixture : PlayedGame {
    // Members are initialised before this body runs, so levels already holds its path. Only
    // folders are made here; the first file comes from the editor itself.
    EditorFixture() { fs::create_directories(levels); }

    // The number counts from 1, as the editor shows it, while File, PathOf, Put and MovesOf count
    // from 0: Open(1) shows 0.txt.
    void Open(int number) { Do("size 1920 1080\nedit " + std::to_string(number) + " " + project.string()); }
    // Inactive nodes are searched too, so the page is still found while a trial has taken its
    // place on the screen.
    EditPage& Page() const { return *Node::Root().FindInChildren<EditPage>(Inactive::Include); }
    EditCtrl& Board() const { return *Node::Root().FindInChildren<EditCtrl>(Inactive::Include); }
    // A missing file reads as empty text, so a comparison with real content fails instead of
    // crashing.
    std::string File(int index) const { return ReadWholeFile(PathOf(index)).value_or(""); }
    fs::path PathOf(int index) const { return levels / (std::to_string(index) + ".txt"); }
    static Node& RowOf(const std::string& label, int number = 0)  // Of those with the same label.
    {
        // The count goes down only when the text matches, because && stops early. RowOf("Level",
        // 1) thus passes over the first "Level" and takes the parent of the second.
        for (const Label* text : Node::Root().FindAllInChildren<Label>())
            if (text->text == label && number-- == 0) return *text->GetNode().Parent();
        FAIL("no row " << label);
        // FAIL has already left the test by an exception; this only gives the function something
        // to return.
        return Node::Root();
    }
    // Another program writes the level that is shown, with so many moves.
    void Put(int index, int moves) const
    {
        // Starts from the level on show, so a page must be open, and whatever was changed there
        // goes into the written file too.
        LevelData level = Page().GetLevel();
        level.touchLimit = moves;
        // The stars are worked out after the new limit is set, so that they fit these moves and
        // not the old ones.
        std::ranges::copy(LevelRules::AutoStarCount(level), level.starCondition.begin());
        CHECK(others.Write(index, level));
    }
    int MovesOf(int index) const
    {
        // Reads through others and not through the page, so it tells what is on disk even when the
        // editor shows something else.
        LevelData level;
        others.Read(index, level);
        return level.touchLimit;
    }
    // Answers all questions in a row, and says which were asked.
    std::string Answer(const std::vector<bool>& answers)
    {
        std::string titles;
        for (const bool isYes : answers) {
            // The title is read before the tap, because the question is gone afterwards. Waiting
            // until the box has gone keeps the next round from taking the old box for a new
            // question. Two rounds give "first, second".
            Do("until QuestionBox");
            titles += (titles.empty() ? "" : ", ") + Device::Get().PendingQuestion()->title;
            Do(isYes ? "tap QuestionBox/Body/Content/Buttons/Yes" : "tap QuestionBox/Body/Content/Buttons/No");
            Do("until gone QuestionBox");
        }
        // After the last answer the editor may still load or save; a check made before that has
        // ended would see a state in between.
        Do("until edited");
        return titles;
    }
    // What every level needs to be saved without a question.
    void MakeSound() const
    {
        // Changes only the level held by the panel, not the file, so a test that needs it on disk
        // must save afterwards. The stars come last because they are derived from the level. Other
        // tests lean on these numbers: one searches the saved text for "touchLimit": 20, and
        // another expects 20 back after a reload.
        LevelData& level = Page().Conditions().level;
        level.author = "Mina";
        level.touchLimit = 20;
        level.rate = {10, 10, 0, 10, 10, 0};
        level.missionInfo[0] = {.missionType = MissionType::PIECE, .type = int(BlockType::NORMAL), .missionCount = 10};
        std::ranges::copy(LevelRules::AutoStarCount(level), level.starCondition.begin());
    }

    // Keep this order: members are initialised as they are declared, and both levels and others
    // are built from project.
    const TemporaryFolder project;
    const fs::path levels = project / "levels/MASTER/000_NORMAL/000_NORMAL";
    const LevelFiles others{project / "levels/MASTER"};
};

// Changes one of the described values.
class ChangeOne : public FieldVisitor {
public:
    // Counts down as fields are visited: 0 means the first field, 3 the fourth. A number beyond
    // the last field changes nothing and leaves name empty, which is how the caller knows that it
    // has seen them all.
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
        // A list is changed by its length, so that lists count as values of their own beside the
        // plain fields.
        const bool isMeant = IsMeant(field);
        if (isMeant) ++count;
        return isMeant;
    }
    bool IsMeant(const char* field)
    {
        // The counter runs on below zero, so it hits just once. The name is compared afterwards,
        // which means that a later field with the same name is changed as well; before the hit
        // name is empty and matches no named field.
        if (left-- == 0) name = field;
        return name == field;
    }

    int left;
};

// Gives two lowercase hex digits for each of the 32 bytes, so 64 characters, with the leading zero
// kept for bytes below 16.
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
    // Size and digest together pin the exact bytes of a new level's file. A change to the file
    // format or to what a new level holds shows up here, and the expected values must then be
    // renewed on purpose.
    CHECK(File(0).size() == 12650);
    CHECK(Sha256(File(0)) == "629969afd61be8e459fd721cfb6d983b35e808fb185cb21ac5b35f4185c6a666");
    CHECK(!Board().IsNewLevel());
    CHECK(Page().IsSaved());
    Page().Conditions().onDeleteLevel.Raise(1);
    CHECK(Answer({true}) == "레벨 삭제");
    // No Answer follows this time: the second request is expected to end without a question and to
    // leave no file in the set.
    Page().Conditions().onDeleteLevel.Raise(1);
    Do("until edited");
    CHECK(others.Count() == 0);
    MakeSound();
    // The page still holds a level although the set is empty, and saving it brings the first file
    // back.
    Do("tap Bar/Save\nuntil edited");
    CHECK(others.Count() == 1);
}

TEST_CASE_FIXTURE(EditorFixture, "a designer paints a level, plays it, and is back with the level saved")
{
    Open(1);
    MakeSound();
    Page().Conditions().playTutorialInEditor = true;
    // Nine red blocks fill the row from x 0 to x 8, and the state printed once the game has
    // settled must show nine equal cells in a line.
    Do("paint BlockRed 0 0 8 0\npaint BlockerLemonade 4 4\ntap Bar/Play\nuntil PlayPage\nuntil settled\nstate");
    CHECK(!Root::Data()->currentLevel->Record().isClear);  // Who has cleared a level is not taught.
    CHECK(out.str().find("1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0 1.0.2.0\n") !=
          std::string::npos);
    // Read while the trial is running, after play has saved the level. The comparison below then
    // proves that coming back writes nothing different.
    const std::string saved = File(0);
    Do("fulfil\nuntil EditPage\nuntil edited");
    CHECK(Page().IsSaved());
    CHECK(File(0) == saved);
    // The blocker was painted after BlockRed and carries that colour, since the palette keeps the
    // colour chosen last.
    CHECK(Board().Grid().Block({4, 4})->info == MakeBlock(BlockBlocker::LEMONADE, 0, BlockColor::RED));
}

TEST_CASE_FIXTURE(EditorFixture, "a level that is tried costs nothing, whatever its end")
{
    Open(1);
    MakeSound();
    // What a real game could change is noted first. The booster is set to 1, so that using it up
    // or clearing it would show at the end.
    const int lives = HeartSystem::HeartCount();
    const int lastLevel = Root::Data()->LastLevel();
    FreeBoosterPopup::waitingBooster.Set(1);
    // The first trial is given up through the quit popup, the second is lost with its last move;
    // both ways out must leave the player's progress alone.
    Do("paint BlockRed 0 0 2 0\nkey a\nuntil PlayPage\nuntil settled\nkey back\nuntil QuitPopup\ntap "
       "Quit\nuntil EditPage\nuntil edited");
    Do("key a\nuntil PlayPage\nuntil settled\nmoves 1\ncell 0 0\nuntil EditPage\nuntil edited");
    CHECK(SceneView::TextOf("Messages/Message") == "Lost.");
    CHECK(HeartSystem::HeartCount() == lives);
    CHECK(FreeBoosterPopup::waitingBooster.Get() == 1);
    CHECK(Root::Data()->LastLevel() == lastLevel);
    // During a trial the current level is not one of the game's own. Afterwards the pointer must
    // lead into levelData again, at the player's last level.
    CHECK(Root::Data()->currentLevel == &Root::Data()->levelData[size_t(lastLevel)]);
}

TEST_CASE_FIXTURE(EditorFixture, "a trial announces the tool of its level, and leaves nothing open behind it")
{
    Open(1);
    MakeSound();
    // The drill is unlocked at level 1, the number of the level being tried, so the popup is due
    // as soon as play begins.
    Root::Data()->itemUnlockLevel = ItemUnlockLevel{.drill = 1};
    Do("key a\nuntil ItemUnlockPopup\nframes 60\ntap ItemUnlockPopup/Body/Content/Ok\nuntil settled");
    // The level is won while the quit popup is still open. That popup must go along with the game,
    // or it would lie over the editor.
    Do("key back\nuntil QuitPopup\nfulfil\nuntil EditPage\nuntil edited");
    CHECK_FALSE(PopupManager::CurrentPopup());
    Do("key a\nuntil PlayPage\nuntil settled\ncheats\ntap Clear\nuntil EditPage\nuntil edited");
    Do("key back\nuntil MainPage");
}

TEST_CASE_FIXTURE(EditorFixture, "what the panels hold is safe while a level is tried")
{
    Open(1);
    MakeSound();
    auto& environment = DudeDadovEnvironmentInspector::Instance();
    auto& panel = DudeDadovRoriduRodedezuz::Instance();
    environment.Open();
    // The keys are held during the trial: neither the inspector, which was open before, nor the
    // level panel may show over the game.
    Do("frames 2\nkey a\nuntil PlayPage\nuntil settled\nhold leftalt rightalt");
    CHECK(!environment.IsShowing());
    CHECK(!panel.IsShowing());

    int& lastLevel = DudeDadovConstant::Instance().lastLevelNumber;
    // Makes the constants differ from what is saved. The old value is kept because the instance is
    // shared with the tests that follow.
    const int saved = std::exchange(lastLevel, 77);
    // The call itself raises the question when something is unsaved, so it has to be answered
    // before the test can go on. With No, no quit may be requested.
    CHECK(!Window::mayClose());
    Do("until QuestionBox\ntap QuestionBox/Body/Content/Buttons/No\nuntil gone QuestionBox");
    CHECK(!GameLoop::IsQuitRequested());
    lastLevel = saved;
    CHECK(Window::mayClose());

    // The other set is asked for in the middle of a trial, but the question waits until the editor
    // is back. With No, the level is still the one that was being edited.
    panel.SetPostfix("OTHER");
    Do("fulfil\nuntil EditPage");
    CHECK(Answer({false}) == "데이터 세트");
    CHECK(Page().Conditions().level.author == "Mina");
}

TEST_CASE_FIXTURE(EditorFixture, "the log opens over a level that is tried only for what nobody was told")
{
    const QuietLog quiet;
    Open(1);
    MakeSound();
    EditLevelConditions& asked = Page().Conditions();
    asked.playTutorialInEditor = true;
    TutorialModel& step = asked.level.tutorial.emplace_back();
    step.message = "Look at this!";
    step.tutorialType = TutorialModel::TutorialDetailType::MISSION;
    LogConsole::showsErrors = true;
    // The first half shows that a tutorial step in a trial is no reason for the log to open, even
    // with showsErrors on. The error logged below must then open it within three frames.
    Do("tutorials\nkey a\nuntil TutorialPopup\nframes 30");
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
    // The negative rate is what is refused here: once it is set to 0 below, the same rates pass
    // and the next question is about the mission.
    level.rate = {10, 10, -5, 0, 0, 0};
    Do("tap Bar/Save");
    CHECK(Answer({true}) == "레벨 오류");
    level.rate[2] = 0;
    // The mission asks for three layers of a kind that was not painted on this board, and that
    // brings up two questions in a row.
    level.missionInfo[0] = {
        .missionType = MissionType::LAYER, .type = int(LayerType::FIX_AROUND_COVER), .missionCount = 3};
    Do("tap Bar/Save");
    CHECK(Answer({true, true}) == "미션버그, 미션 오류");
    level.author = "";
    Do("tap Bar/Save");
    // The mission is still wrong, yet only the author is asked about, because No ends the save at
    // that question.
    CHECK(Answer({false}) == "저자 오류");
    // Yes to a fault only confirms that it was read. None of the four attempts may have touched
    // the file, and the page still counts as unsaved.
    CHECK(File(0) == before);
    CHECK(!Page().IsSaved());

    level.author = "Mina";
    // Without any mission a level can be saved, but not played: the save passes without a
    // question, and only the key that starts a trial asks.
    level.missionInfo[0] = {};
    Do("tap Bar/Save\nuntil edited");
    CHECK(File(0) != before);
    CHECK(Page().IsSaved());
    Do("key a");
    CHECK(Answer({true}) == "미션버그");
    // The mission goes into the second slot while the first is empty. Saving closes the gap, so it
    // is found in slot 0 afterwards.
    level.missionInfo[1] = {.missionType = MissionType::PIECE, .type = int(BlockType::NORMAL), .missionCount = 10};
    Do("tap Bar/Save\nuntil edited");
    CHECK(level.missionInfo[0].missionCount == 10);
}

TEST_CASE_FIXTURE(EditorFixture, "unsaved work goes only when the designer says so")
{
    Open(1);
    Page().Conditions().onNew.Raise();
    Do("until edited");
    CHECK(Page().Conditions().levelLength == 2);
    Do("paint BlockRed 3 4");
    // The painted block has not been saved, so loading level 1 has to ask. With No, both the level
    // number and the block must stay.
    Page().Conditions().onLevelLoad.Raise(1);
    CHECK(Answer({false}) == "저장되지 않은 레벨");
    CHECK(Page().Conditions().levelIndex == 2);
    CHECK(Board().Grid().Block({3, 4})->Color() == BlockColor::RED);
    CHECK(!Window::mayClose());
    CHECK(Answer({false}) == "저장되지 않은 레벨");
    CHECK(!GameLoop::IsQuitRequested());
    Page().Conditions().onSplit.Raise();
    // Yes confirms the split itself, but the unsaved work is asked about separately, and No there
    // stops the whole action.
    CHECK(Answer({true, false}) == "레벨 Split, 저장되지 않은 레벨");
    Page().Conditions().onLevelLoad.Raise(1);
    Answer({true});
    CHECK(Page().Conditions().levelIndex == 1);
    // Yes has thrown the painted block away, so nothing is unsaved and closing needs no question.
    CHECK(Window::mayClose());
}

TEST_CASE_FIXTURE(EditorFixture, "the last level stays open when its file has gone")
{
    Open(1);
    Page().Conditions().onNew.Raise();
    Do("until edited\npaint BlockRed 3 4");
    // Index 1 is the file of level 2, the one on show. The next count finds just one level, and
    // the page must neither move to level 1 nor ask.
    fs::remove(PathOf(1));
    Page().Conditions().onMerge.Raise();  // It counts the levels.
    Do("frames 5");
    CHECK(!Device::Get().PendingQuestion());
    CHECK(Page().Conditions().levelIndex == 2);
}

TEST_CASE_FIXTURE(EditorFixture, "a check of all levels names those with a fault")
{
    const QuietLog quiet;
    Open(1);
    MakeSound();
    // Files 0 and 2 get 100 moves and file 1 gets 99. The check finds fault with 100 and lets 99
    // pass, so it names ", 1, 3", counted from 1.
    for (int i = 0; i < 3; ++i) Put(i, i == 1 ? 99 : 100);
    Open(1);
    // The range may end far beyond the last level; the check stops at those that exist.
    Page().Conditions().onAllLevelCheckMission.Raise(1, 9999);
    Do("until QuestionBox");
    CHECK(Device::Get().PendingQuestion()->text == ", 1, 3");
    Answer({true});
    LevelData wide;
    CHECK(others.Read(1, wide));
    // A board of this width is a fault of another kind, which is asked about first, before the
    // list of faulty missions.
    wide.width = 12;
    CHECK(others.Write(1, wide));
    Page().Conditions().onAllLevelCheckMission.Raise(1, 9999);
    CHECK(Answer({true, true}) == "맵버그, 미션버그");
    Page().Conditions().onCheckVaild.Raise();  // It looks at colours and stars.
    Do("until QuestionBox");
    // The box comes up even when nothing was found; the empty text is the good result.
    CHECK(Device::Get().PendingQuestion()->text == "");
    Answer({true});
}

TEST_CASE_FIXTURE(EditorFixture, "to close the window ends a line, and asks when that was not saved")
{
    Open(1);
    Do("frames 40");
    RowOf("author").FindInChildren<InputField>()->Focus();
    Input::Type("Mina");
    Do("frames 2");
    // The name was typed, but the line was not ended. Asking to close has to take the text over
    // first, otherwise the page would look saved and the name would be lost without a question.
    CHECK(!Window::mayClose());
    CHECK(Answer({false}) == "저장되지 않은 레벨");
    CHECK(Page().Conditions().level.author == "Mina");
}

TEST_CASE_FIXTURE(EditorFixture, "a click that ends a line counts what was written there")
{
    Open(1);
    MakeSound();
    Do("frames 40");
    // The field keeps the focus until the click on Save. That one click has to end the line,
    // resize the list to 2 entries and only then save.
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
    // Level 1 gets 5 moves and level 2 gets 6, so the counts tell below which file was written.
    for (int i = 0; i < 2; ++i) Put(i, 5 + i);
    Open(1);
    Do("frames 40");
    // Frames pass between press and release, as with a real mouse, so that the loss of focus is
    // handled before the click is complete.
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
    // Leaving the level field loads level 2, and that must happen before the 9 is typed. If the
    // order were turned round, the 9 would land in level 1, whose 5 is checked below.
    press("<color=yellow>Move</color>");
    Input::Type("9");
    Do("tap Bar/Save\nuntil edited");
    CHECK(MovesOf(0) == 5);
    CHECK(MovesOf(1) == 9);
    press("Level", 1);
    Input::Type("1");
    press("ChangeLevel");
    Input::Type("2");
    Do("frames 2");
    // Exchanges the levels 1 and 2, so the 9 moves that were saved in level 2 are now found in
    // file 0.
    RowOf("ChangeLevel", 1).Find<Button>()->clicked.Raise();
    CHECK(Answer({true}) == "레벨 체인지");
    CHECK(MovesOf(0) == 9);

    Do("paint BlockRed 3 4");
    press("Level", 1);
    Input::Type("2");
    // Leaving the field would load level 2 over the unsaved block, so a question comes up. The 7
    // typed meanwhile must not reach the moves, which stay at 9 as No keeps the level.
    press("<color=yellow>Move</color>");
    Do("until QuestionBox");
    Input::Type("7");  // What is behind a question is out of reach.
    CHECK(Answer({false}) == "저장되지 않은 레벨");
    CHECK(Page().Conditions().level.touchLimit == 9);
}

TEST_CASE_FIXTURE(EditorFixture, "each row of the level panel changes what it names")
{
    Open(1);
    const auto click = [this](const std::string& row, int number = 0) {
        RowOf(row, number).Find<Button>()->clicked.Raise();
        Do("frames 2");
    };
    LevelData& level = Page().Conditions().level;
    // The panel has rows only for entries that exist, so the lists get their sizes before any row
    // is looked up.
    level.spawnInfo.resize(1);
    level.tutorial.resize(3);
    level.tutorial[0].pointArray.resize(1);
    level.missionInfo[0] = {.missionType = MissionType::PIECE,
                            .type = int(BlockType::BLOCKER),
                            .detailType = int(BlockBlocker::LIFE2_AROUND),
                            .blockLife = 1};
    click("Expand Tutorial");
    // Each row gets a number of its own, 1 to 10, so a row tied to the wrong field cannot go
    // unnoticed. "Max" is the fourth row, so rule.max must be 4. The list of fields below has to
    // keep the same order as the rows.
    int number = 0;
    for (const char* row : {"<color=yellow>Move</color>", "Count", "Life", "Max", "Min", "Spawn Count", "Interval",
                            "turn", "point.x", "point.y"})
        RowOf(row).FindInChildren<InputField>()->SetText(std::to_string(++number));
    auto& kinds = *RowOf("Blocker").FindInChildren<Dropdown>();
    // Takes the next kind, and the remainder brings the last one back to the first, so the choice
    // is different as long as there are two.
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

    // Presses the second delete button. The first step, whose turn was set to 8, must stay and two
    // of three remain.
    click("<color=#FEFF00>Delete Tutorial</color>", 1);
    CHECK(level.tutorial.size() == 2);
    CHECK(level.tutorial[0].turn == 8);
    click("Auto Star Count");
    CHECK(level.starCondition[0] > 0);
    click("Auto Mission");
    CHECK(level.missionInfo[0].missionType == MissionType::NONE);  // There are only blocks.
    level.missionInfo[0] = {.missionType = MissionType::LAYER, .type = int(LayerType::FIX_AROUND_COVER)};
    Do("frames 2");
    CHECK(RowOf("LayerType").FindInChildren<Dropdown>()->Options().back() == "CAGE");
}

TEST_CASE_FIXTURE(EditorFixture, "whatever the level panel shows of a level is saved in its file")
{
    Open(1);
    int rows = 0;
    for (;; ++rows) {
        EditLevelConditions& conditions = Page().Conditions();
        const std::string before = WriteData(conditions.level);
        // One field is changed in each pass and the level is not reset, so the changes add up;
        // each comparison is only with the text from just before.
        ChangeOne change(rows);
        conditions.Describe(change);
        if (change.name.empty()) break;
        const bool isOfEditor = change.name == "fixAuthor" || change.name == "crownLevel";
        // The text has to change, except for the two values that belong to the editor. For
        // fixAuthor the texts are equal and isOfEditor is true, so the check holds.
        CHECK_MESSAGE((WriteData(conditions.level) == before) == isOfEditor, change.name);
    }
    // Without this the test would also pass if Describe showed nothing and the loop ended at once.
    CHECK(rows > 10);
}

TEST_CASE_FIXTURE(EditorFixture, "the levels of the game come out of the editor as they went in")
{
    for (LevelData level : Root::Data()->levelData) {
        for (SpawnInfo& rule : level.spawnInfo) rule.cols.isGiven = true;  // The game's data leaves out an empty list.
        // The stage counts from 0 and names the file, so the set has no gap and level number n is
        // file n - 1.
        std::ofstream(PathOf(level.stage), std::ios::binary) << WriteData(level);
    }
    Open(1);
    for (int number = 1; number <= Page().Conditions().levelLength; ++number) {
        CAPTURE(number);
        Page().Conditions().onLevelLoad.Raise(number);
        Do("until edited");
        LevelData shown = Page().GetLevel();
        // The inner parentheses make doctest see a plain bool, so a failure does not print two
        // whole level files.
        REQUIRE((WriteData(shown) == File(number - 1)));
        CHECK(LevelRules::CheckFinished(shown).empty());
        CHECK(LevelRules::CheckVaild(shown).empty());
        Do("tap Bar/Save");
        CHECK(Answer({true}) == "저자 오류");  // And nothing else.
    }
}

TEST_CASE_FIXTURE(EditorFixture, "any file can be opened, and stays as it is")
{
    const QuietLog quiet;
    // The seed is fixed, so that the same damage is done in each run and a failure can be
    // repeated.
    Random chance(3);
    constexpr std::array wrong{"-1", "7", "99", "2000000000", "null", "\"x\"", "[]", "}"};
    std::vector<std::string> texts;
    for (LevelData level : Root::Data()->levelData) {
        std::string text = WriteData(level);
        // Only the first slip picks from all eight values; the others take one of the four numbers
        // at the front. A file thus gets one value at most that is no number, and is otherwise
        // readable enough to reach the later checks.
        for (int slip = 0; slip < 20; ++slip) {
            const size_t colon = text.find(": ", size_t(chance.Below(int(text.size()))));
            if (colon == text.npos) continue;
            // The value ends at the next comma or line break, so only what stands behind the colon
            // is replaced.
            const size_t end = text.find_first_of(",\n", colon);
            text.replace(colon + 2, end - colon - 2, wrong[size_t(chance.Below(slip == 0 ? 8 : 4))]);
        }
        std::ofstream(PathOf(int(texts.size())), std::ios::binary) << text;
        texts.push_back(text);
    }
    Open(1);
    for (int number = 1; number <= int(texts.size()); ++number) {
        Page().Conditions().onLevelLoad.Raise(number);
        // How many questions a damaged file brings is not known beforehand, so Answer with its
        // fixed list does not fit. Yes is given to whatever comes until the page is idle.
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
    // Refuses once at the first question and once at the second. Either way the set stays MASTER,
    // and no folder may have been made for the other.
    for (const auto& [answers, asked] : {std::pair(std::vector{false}, "데이터 세트"),
                                         {std::vector{true, false}, "데이터 세트, 저장되지 않은 레벨"}}) {
        panel.SetPostfix("OTHER");
        CHECK(Answer(answers) == asked);
        CHECK(MobileStorage::GetPostfix() == "MASTER");
    }
    CHECK(!fs::exists(project / "levels/OTHER"));
    Page().Conditions().onCheckVaild.Raise();
    panel.SetPostfix("OTHER");  // It is taken once the check has ended.
    // The first question is the result of the running check; only then come the two for the change
    // of set. This time Yes is given to all, so the painted block is dropped and the new set gets
    // its first level.
    CHECK(Answer({true, true, true}) == "레벨 오류, 데이터 세트, 저장되지 않은 레벨");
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
    // A folder stands where the file should be, and it is not empty, so it cannot simply be
    // removed or replaced by a file.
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

TEST_CASE_FIXTURE(EditorFixture, "a new level that cannot be written leaves all levels as they are")
{
    Open(1);
    MakeSound();
    Do("paint BlockRed 3 4\ntap Bar/Save\nuntil edited");
    // Blocks the place of level 2 after level 1 was saved. When the new level fails, the page must
    // go on showing level 1 with its block and author.
    fs::create_directories(PathOf(1) / "in the way");
    const QuietLog quiet;
    Page().Conditions().onNew.Raise();
    CHECK(Answer({true}) == "저장 오류");
    CHECK(Board().Grid().Block({3, 4})->Color() == BlockColor::RED);
    CHECK(Page().Conditions().level.author == "Mina");
}

TEST_CASE_FIXTURE(EditorFixture, "the back key closes an open list, and then the editor")
{
    Open(1);
    // Scrolls the panel down, so that the choice tapped next is within the window.
    Input::Wheel(SceneView::Bounds(*DudeDadovRoriduRodedezuz::Instance().Bridge().rtfmDirection)->Center(), {0, -30});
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
    // A changed constant makes the back key ask. No keeps the editor open, and once the old value
    // is restored the same key leads to the main page.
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
    // The next line was already in sight, so the panel must not have scrolled at all. Only the
    // further steps below, which lead out of the window, may move it.
    CHECK(view.Passed(Axis::Vertical) == 0);
    for (int i = 0; i < 6; ++i) Do("key tab");
    Do("frames 2");  // Below the window.
    CHECK(RowOf("End Level").FindInChildren<InputField>()->IsFocused());
    CHECK(view.Passed(Axis::Vertical) > 0);
}

TEST_CASE_FIXTURE(EditorFixture, "a new level has a size, whatever was written")
{
    Open(1);
    for (const int written : {-5, 0, 99'999}) {
        Page().Conditions().level.width = written;
        Page().Conditions().onNew.Raise();
        // The written width counts as unsaved work, so each new level asks first.
        CHECK(Answer({true}) == "저장되지 않은 레벨");
        CHECK(Page().IsSaved());
    }
    // One level from opening the empty set and three from the loop.
    CHECK(Page().Conditions().levelLength == 4);
}

TEST_CASE_FIXTURE(EditorFixture, "a file that says other than what was shown goes only when the designer says so")
{
    const QuietLog quiet;
    Open(1);
    MakeSound();
    Do("tap Bar/Save\nuntil edited");
    const std::string sound = File(0);
    // Each case replaces the first place where before is found in a sound file. With isOpened the
    // changed file is there before the editor loads it; otherwise it is put in place after
    // loading, as another program would do.
    struct Case {
        const char* what;
        const char* before;
        const char* after;
        bool isOpened;  // So, or changed by others while it is open.
    };
    const Case cases[] = {
        {"a kind that is unknown", "\"blockType\": 1", "\"blockType\": 77", true},
        {"a colour that the game has not", "\"rate\": [", "\"rate\": [\n10,", true},
        {"cells beyond its size", "\"width\": 9", "\"width\": 5", true},
        {"a broken text", "\"width\": 9", "\"width\": nine", true},
        {"other moves, by others", "\"touchLimit\": 20", "\"touchLimit\": 21", false},
        {"git's marks", "{", "<<<<<<< HEAD\n{", false},
    };
    for (const Case& test : cases) {
        CAPTURE(test.what);
        std::string other = sound;
        REQUIRE(sound.find(test.before) != sound.npos);
        other.replace(sound.find(test.before), std::string(test.before).size(), test.after);
        std::ofstream(PathOf(0)) << (test.isOpened ? other : sound);
        Do("edit 1");
        while (Device::Get().PendingQuestion()) Answer({true});  // What is wrong with a broken one.
        if (!test.isOpened) std::ofstream(PathOf(0)) << other;
        // Comes after the file was opened, because loading replaces the level. It makes the level
        // faultless, so the only question left is whether the file may be overwritten.
        MakeSound();
        Do("tap Bar/Save");
        CHECK(Answer({false}) == "레벨 저장");
        CHECK(File(0) == other);
        Do("tap Bar/Save");
        CHECK(Answer({true}) == "레벨 저장");
        CHECK(File(0) != other);
        // A further save asks nothing, because the file is now what the editor itself wrote.
        Do("tap Bar/Save\nuntil edited");
    }
}

TEST_CASE_FIXTURE(EditorFixture, "levels behind a gap are told of once, and no level is saved there")
{
    const QuietLog quiet;
    Open(1);
    MakeSound();
    for (int i = 0; i < 4; ++i) Put(i, 5 + i);
    Open(4);
    // With 1.txt gone the set ends after its first level. The page still shows level 4, but saving
    // puts it into the gap as 1.txt: 5, 9, 7, 8, and the files behind are left alone.
    fs::remove(PathOf(1));
    Page().Conditions().level.touchLimit = 9;
    Do("tap Bar/Save\nuntil edited");
    CHECK(std::vector{MovesOf(0), MovesOf(1), MovesOf(2), MovesOf(3)} == std::vector{5, 9, 7, 8});
    CHECK(Page().Conditions().levelIndex == 2);

    fs::remove(PathOf(1));
    // The gap is made again and the whole set is renamed, so that the editor meets it in a set
    // that it has not opened yet.
    fs::rename(project / "levels/MASTER", project / "levels/OTHER");
    DudeDadovRoriduRodedezuz::Instance().SetPostfix("OTHER");
    Do("until QuestionBox");
    CHECK(Device::Get().PendingQuestion()->text.find("2.txt is left out: there is no 1.txt") != std::string::npos);
    Answer({true});
    // Coming back from a trial loads the level again, and the message about the gap must not come
    // a second time.
    Do("key a\nuntil PlayPage\nuntil settled\nfulfil\nuntil EditPage\nuntil edited");
    CHECK(!Device::Get().PendingQuestion());
}

TEST_CASE_FIXTURE(EditorFixture, "a new level has the usual author, or that of the last")
{
    Open(1);
    const std::string& author = Page().Conditions().level.author;
    RoriduRodedezuzConfig::Instance().defaultAuthor = "Ann";
    // With fixAuthor off the author from the config is used; with it on, that of the level shown
    // before is kept. The changed author is unsaved, so onNew has to be answered with Yes.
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
    // The value is written again before the second call. The first call removes it, so 0 is read;
    // the second finds this project already done and leaves the 5.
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
        // The left edge of the level panel in world units. The play button and the board must both
        // end before it at each window size.
        const float edge = panel.ToWorld({panel.Rect()->Rect().min.x, 0, 0}).x;
        const Node& play = *Page().GetNode().FindNode("Canvas/Middle/Ui/Bar/Play");
        CHECK(play.ToWorld({play.Rect()->Rect().max.x, 0, 0}).x < edge);
        const BlockGrid& grid = Board().Grid();
        const auto middleOf = [&](int x) { return grid.GetNode().ToWorld(grid.PuzzleToWorld({x, 0})).x; };
        // Halfway between the last column and the one that would follow is the right edge of the
        // board: for 9 columns, between the middles of 8 and 9.
        CHECK((middleOf(grid.width - 1) + middleOf(grid.width)) / 2 < edge);
    }
}

TEST_CASE_FIXTURE(EditorFixture, "rows and columns come at any side, and a board of any size is saved whole")
{
    Open(1);
    MakeSound();
    Do("paint BlockRed 0 0\ntap Bar/Save\nuntil edited");
    const auto press = [&](const char* arrow) { Do(std::string("frames 7\nkey leftshift ") + arrow); };
    press("left");
    Do("until edited");
    const BlockGrid& grid = Board().Grid();
    CHECK(grid.width == 10);
    // The new column comes in at the left without a floor, and what was at x 0 moves to x 1.
    CHECK(!grid.Layer({0, 0}));
    CHECK(grid.Block({1, 0})->Color() == BlockColor::RED);
    Page().Conditions().level.touchLimit = 33;
    press("right");
    CHECK(Answer({true}) == "저장되지 않은 레벨");
    CHECK(Page().Conditions().level.touchLimit == 20);  // All but the board is as it was saved.
    press("right");
    CHECK(Answer({true}) == "맵오류");
    press("right");
    press("up");
    CHECK(Answer({true}) == "맵오류");
    // From 9 by 9, one step left and three right make 13 columns, and one step up and these three
    // make 13 rows.
    for (int i = 0; i < 3; ++i) press("up");
    CHECK(grid.width == 13);
    CHECK(grid.height == 13);
    Do("paint BlockBlue 0 12 12 12\npaint LayerNONE 0 12 12 12\npaint BlockBlue 0 12 12 12\ntap Bar/Save");
    CHECK(Answer({true}) == "맵버그");
    Do("edit 1");
    // Loaded from the file again, so the far corner at 12, 12 proves that the board was saved in
    // full size.
    CHECK(grid.width == 13);
    CHECK(grid.Block({12, 12})->Color() == BlockColor::BLUE);
    Do("hold rightshift up\nuntil edited");
    CHECK(grid.height < 12);  // A held key goes on.
    const int height = grid.height;
    press("up");
    Do("until edited");
    CHECK(grid.height == height + 1);
    CHECK(!grid.Layer({0, height}));  // What a smaller board has lost stays away.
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
        // Gives -1 to 9 on both axes, so on a board of 9 by 9 one cell beyond each side is tried
        // as well.
        const Point p{chance.Below(11) - 1, chance.Below(11) - 1};
        if (chance.Below(4) == 0)
            board.Erase(p);
        else
            board.Paint(p);
        if (chance.Below(8) == 0) board.ChangeLife(p, chance.Below(3) - 1);
        // Only each thousandth step is checked, since reading and loading the whole board is slow
        // next to a single stroke.
        if (i % 1000 != 0) continue;
        Do("frames 1");
        const LevelData painted = Page().GetLevel();
        const LevelCheck check(painted, LevelCheck::Purpose::Edit);
        REQUIRE(check.problems.empty());
        // The board goes on with the level just loaded, so anything lost in loading would also
        // upset the steps that follow.
        board.LevelLoad(check);
        const LevelData again = Page().GetLevel();
        REQUIRE(std::ranges::equal(painted.blockInfo, again.blockInfo));
        REQUIRE(std::ranges::equal(painted.layerInfo, again.layerInfo));
    }
}

TEST_CASE_FIXTURE(EditorFixture, "with Ctrl, the wheel changes the life of a bottle, and that of a whole cloth")
{
    Open(1);
    Do("paint LayerCOVER 2 3 4 3\npaint SodaBottleUp 0 0");
    const BlockGrid& grid = Board().Grid();
    Input::Press(Key::LeftControl);
    // One step of the wheel over the middle cell of the cloth and one over the bottle. The three
    // cells of the cloth must change together, although only one of them was pointed at.
    for (const Point p : {Point{3, 3}, Point{0, 0}})
        Input::Wheel(Camera::WorldToPixel(grid.GetNode().ToWorld(grid.PuzzleToWorld(p)).XY()), {0, 1});
    Do("frames 1");
    Input::Release(Key::LeftControl);
    for (const int x : {2, 3, 4}) CHECK(grid.Layer({x, 3})->info.layerLife == 11);
    CHECK(grid.Block({0, 0})->info.blockLife == 11);

    // Red is painted far away just to choose the colour. The new cell is next to the cloth and
    // must share its life of 11, and all four cells must be red.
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
    // The sign of lives gives the direction: -9 means nine steps down. The cell is erased before
    // painting, so nothing of the last piece can colour the result.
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
    // BlockRandom brings no colour that a crate could take over, so the crate falls back to blue;
    // after BlockGreen it turns green.
    painted("BlockRandom");
    CHECK(painted("ColorPotion") == crate(BlockColor::BLUE));  // It has no other look.
    painted("BlockRandom");
    CHECK(painted("SodaBottleUp").blockColor == BlockColor::BLUE);
    painted("BlockGreen");
    CHECK(painted("ColorPotion") == crate(BlockColor::GREEN));
    CHECK(painted("Mushroom", -1).blockLife == 3);
    // One step down gives 3, two steps up give only 4, and nine down end at 0: the steps stop at
    // the limits of the kind.
    CHECK(painted("Mushroom", 2).blockLife == 4);
    CHECK(painted("BlockerHarp", -9).blockLife == 0);

    const Node& shown = board.Grid().GetNode();
    for (int i = 0; i < 7; ++i) board.Zoom(-1);
    // Compared exactly, with the rounding that repeated steps leave behind. A different step or
    // order of the arithmetic changes the last digits.
    CHECK(shown.LocalScale().x == 0.49999991f);
    for (int i = 0; i < 7; ++i) board.Zoom(1);
    CHECK(shown.LocalScale().x == 1);
}

TEST_CASE_FIXTURE(EditorFixture, "a palette that is longer than the window is used to its end")
{
    Open(1);
    // Adds 30 more entries, so the list is surely longer than the window and its end can be
    // reached only by scrolling.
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
        // LabelOf giving back the plain detail name is taken as a sign that the palette has no
        // entry. Parts are left out, as they are not painted by themselves.
        if (isMade && !kind.isPart)
            CHECK_MESSAGE(EditPalette::LabelOf(kind.kind) != name, name, " is missing in EditPalette.cpp");
    }
}

TEST_CASE_FIXTURE(PlayedGame, "all blocks of the game's levels can be painted with their lives")
{
    // The kind must match, and the life must be either the entry's own or within its range: with 1
    // as least and 4 as greatest, a life of 3 can be painted and 5 cannot.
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
            if (block.blockType == BlockType::BLOCKER && !BlockKinds::Get(block).isPart)
                CHECK_MESSAGE(canPaint(block), BlockKinds::DetailName(block), " of life ", block.blockLife,
                              " in level ", level.stage + 1);
}
