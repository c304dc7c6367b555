/*
 * Drives the environment panel as a person would, by labels, typed text and popups, inside a
 * throwaway project folder. The fixture writes a few levels there, opens the panel and lets it
 * settle; each test then unfolds a section, changes something and compares three things: the text
 * in the fields, the live singletons and the files on disk. Much turns on the difference between
 * edited, saved and changed by others, which the panel sums up in IsSaved(). Frames are stepped
 * after each action, because the panel notices files and clicks only as the game loop runs.
 */
#include <fmt/format.h>

#include "board/DudeDadovConstant.h"
#include "editor/inspector/Elements.h"
#include "editor/inspector/RoriduRodedezuzConfig.h"
#include "editor/release/DudeDadovEnvironmentInspector.h"
#include "engine/data/SafeFile.h"
#include "engine/ui/Toggle.h"
#include "foundation/DataSetDistribution.h"
#include "foundation/MobileStorage.h"
#include "level_data/LevelFiles.h"
#include "scripting/TemporaryFolder.h"
#include "tests/AssetFolder.h"
#include "tests/editor/PanelScene.h"
#include "ui/sound/SoundSelector.h"

using namespace quillow;
namespace fs = std::filesystem;

namespace {

// A project with two levels in one set and one in another.
struct Project : PanelScene {
    // The order matters: the root path has to be set before Set() is first used, so that the
    // levels land in the temporary folder, and the levels have to be there before the panel opens.
    Project()
    {
        RoriduRodedezuzConfig::Instance() = {};
        RoriduRodedezuzConfig::Instance().preferredElementHeight = 20;  // All rows are in sight, where a test clicks.
        fs::create_directories(folder / "assets");
        MobileStorage::SetProjectRootPath(folder);
        LevelData level;
        level.tutorial.resize(1);
        level.tutorial[0].message = "Tap!";
        // Both levels of MASTER carry the tutorial. The same object is then emptied and given 77
        // touches for B, so the one level of B differs in both respects and a transfer can be told
        // from a plain copy of the level.
        for (int i : {0, 1}) Set("MASTER").Write(i, level);
        level.tutorial.clear();
        level.touchLimit = 77;
        Set("B").Write(0, level);
        DudeDadovEnvironmentInspector::Activate(conditions);
        DudeDadovEnvironmentInspector::Instance().Open();
        GameLoop::Steps(20);
    }

    LevelFiles Set(const char* name) const { return LevelFiles(MobileStorage::GetBasePath(name)); }
    static void Put(const fs::path& file, const std::string& text)  // As others do.
    {
        fs::create_directories(file.parent_path());
        // The stream is a temporary that closes at the end of this statement, so the whole text is
        // on disk before the frames in which the panel may notice it.
        std::ofstream(file) << text;
        GameLoop::Steps(2);
    }
    void Push(const char* label) const
    {
        Click(Row(label));
        GameLoop::Steps(20);  // Else the next is the second of a double tap.
    }
    std::string SaveInVain(const char* button) const  // Why, as the log says it.
    {
        // Listens only from here on, so the first line heard belongs to this save and not to an
        // earlier one.
        const HeardLog log;
        Push(button);
        // Called for its effect: a popup left open would stand in front of the next click. Where
        // none is showing it does nothing.
        Message();
        return log.lines.empty() ? "saved" : log.lines.front();
    }
    // What the message says, which goes.
    std::string Message() const
    {
        if (!MobileConfirmPopup::IsShowing()) return "none";
        // A copy, since the label goes together with the popup once OK is pushed.
        const std::string text = Node::Root().FindNode("ConfirmPopup/Box/Text")->Find<Label>()->text;
        Push("확인 OK");
        return text;
    }

    QuietLog quiet;
    const TemporaryFolder folder;
    // Members are made in this order and before the constructor's body, which needs both the
    // folder and the conditions. The canvas comes from the base, which is made earlier still.
    EditLevelConditions& conditions = canvas->AddChild("Conditions").Add<EditLevelConditions>();
};

}  // namespace

TEST_CASE_FIXTURE(Project, "tutorials go to another set, and nothing else of its levels changes")
{
    Write("Transfer to", "B");
    // Kept as raw text, so that after the No even a rewrite of the same level in another layout
    // would be noticed.
    const std::string before = *ReadWholeFile(Set("B").PathOf(0));
    Push("Transfer");
    Push("싫어 No");
    CHECK(ReadWholeFile(Set("B").PathOf(0)) == before);
    Push("Transfer");
    Push("응 Yes");
    LevelData level;
    CHECK(Set("B").Read(0, level));
    CHECK(level.tutorial.size() == 1);
    CHECK(level.touchLimit == 77);
    // MASTER has two levels and B one. The count must stay 1, so the second tutorial finds no
    // level to go to and none is made for it.
    CHECK(Set("B").Count() == 1);
}

TEST_CASE_FIXTURE(Project, "a section looks as it did first, whatever was folded and unfolded since")
{
    DataSetDistribution::Instance().probList = {{"MASTER", 100}, {"B", 0}, {"C", 0}};
    // Writes down each label with its rounded place, in the order of the tree. A row that is
    // missing, doubled, moved or reused with an old text makes the string differ.
    const auto look = [] {
        std::string all;
        for (const Label* label : Node::Root().FindAllInChildren<Label>())
            all += fmt::format("{} {:.0f} {:.0f}, ", label->text, label->GetNode().Position().x,
                               label->GetNode().Position().y);
        return all;
    };
    Push("Expand DataSet Configuration");
    const std::string first = look();
    // The empty name folds and unfolds the section alone; the others have a second section opened
    // and closed in between.
    for (const char* other : {"", "UnlockLevel", "Version", "Const"}) {
        CAPTURE(other);
        Push("Fold DataSet Configuration");
        if (*other) Push((std::string("Expand ") + other).c_str());
        if (*other) Push((std::string("Fold ") + other).c_str());
        Push("Expand DataSet Configuration");
        CHECK(look() == first);
    }
}

TEST_CASE_FIXTURE(Project, "unlock levels are saved to the set from which they came")
{
    Push("Expand UnlockLevel");
    Write("drill", "9");
    Push("Save UnlockLevel");
    CHECK(Message() == "저장되었습니다.\nSaved.");
    CHECK(Set("MASTER").ReadOrMakeUnlockLevel()->drill == 9);
    DudeDadovEnvironmentInspector::Instance().SetPostfix("B");
    GameLoop::Steps(2);
    // Nothing was saved for B yet, so it starts from 7. A 9 here would mean that the numbers of
    // MASTER were carried over.
    CHECK(In<InputField>("drill").Text() == "7");
    Write("drill", "8");
    for (const auto& [set, shown] : {std::pair("MASTER", "9"), {"B", "8"}}) {  // What is not saved stays, too.
        DudeDadovEnvironmentInspector::Instance().SetPostfix(set);
        GameLoop::Steps(2);
        CHECK(In<InputField>("drill").Text() == shown);
    }
    // MASTER was saved with 9, but the 8 of B was not, and that is enough for the panel to count
    // as unsaved.
    CHECK(!DudeDadovEnvironmentInspector::Instance().IsSaved());
}

TEST_CASE_FIXTURE(Project, "the panel shows what others write, and never replaces it")
{
    struct Case {
        const char* section;
        fs::path file;
        const char* text;  // Without the number in the panel.
        const char* field;
        const char* button;
        const char* saved;  // How the message begins.
    };
    // The texts are format strings, so braces meant for the file are doubled and the single pair
    // takes the number: the one for drill becomes {"drill": 2}.
    const Case cases[] = {
        {"Const", DudeDadovConstant::ExternalPath(), R"({{"score": {{"water": {}}}}})", "water", "Save Const",
         "저장 완료"},
        {"DataSet Configuration", DataSetDistribution::ExternalPath(),
         R"({{"probList":[{{"dataSet":"MASTER","prob":{}}}]}})", "Prob", "Save DataSets", "저장 완료"},
        {"UnlockLevel", MobileStorage::MakeFilePath({"itemUnlockLevel", "", ""}), "{{\"drill\": {}}}", "drill",
         "Save UnlockLevel", "저장되었습니다."},
        {"Version", VersioningByCSharp::SettingsFile(),
         "bundleVersion: 1.0.0\nAndroidBundleVersionCode: {}\nbuildNumber:\n  iOS: 1.0.0\n", "versionCode",
         "Set Version", "버전 변경 성공 - 1.0.0,5\n"},
    };
    const auto& panel = DudeDadovEnvironmentInspector::Instance();
    for (const Case& test : cases) {
        CAPTURE(test.section);
        // The text is known only at run time, which fmt accepts only when told so.
        const auto textOf = [&](const char* number) { return fmt::format(fmt::runtime(test.text), number); };
        const auto shown = [&] { return In<InputField>(test.field).Text(); };
        // As long as nothing is typed the field follows the file, first to 2 and then to 3.
        Put(test.file, textOf("2"));
        Push(("Expand " + std::string(test.section)).c_str());
        CHECK(shown() == "2");
        Put(test.file, textOf("3"));
        CHECK(shown() == "3");
        // From here the field holds an edit. The file goes on to 4, yet the 5 stays in sight, and
        // saving is refused because it would overwrite a 4 that was never read.
        Write(test.field, "5");
        CHECK(!panel.IsSaved());
        Put(test.file, textOf("4"));
        CHECK(shown() == "5");
        CHECK(SaveInVain(test.button).find("has changed since it was read here") != std::string::npos);
        CHECK(ReadWholeFile(test.file) == textOf("4"));
        // Giving up the edit lets the field read the 4. A 5 typed after that rests on what the
        // file now holds, so this time it can be saved.
        DudeDadovEnvironmentInspector::Instance().Discard();
        GameLoop::Steps(2);
        CHECK(shown() == "4");
        Write(test.field, "5");
        Push(test.button);
        // For the version this beginning contains the 5, so it also tells that the typed number
        // was the one taken.
        CHECK(Message().starts_with(test.saved));
        CHECK(panel.IsSaved());
        // A file that cannot be read, as after a merge conflict, neither clears the field nor gets
        // overwritten.
        Put(test.file, "<<<<<<< HEAD\n");
        CHECK(shown() == "5");
        CHECK(SaveInVain(test.button).find("has changed since it was read here") != std::string::npos);
        Push(("Fold " + std::string(test.section)).c_str());
    }
    // The loop left the conflict mark in every file, so Make stops at the list of data sets and
    // its first line.
    CHECK(SaveInVain("Make").find("DataSetDistribution.json Line:1") != std::string::npos);
}

TEST_CASE_FIXTURE(Project, "an empty list of data sets gets its first one, which is saved at once")
{
    const fs::path file = DataSetDistribution::ExternalPath();
    Put(file, R"({"probList":[]})");
    Push("Expand DataSet Configuration");
    CHECK(ReadWholeFile(file) == R"({"probList":[{"dataSet":"MASTER","prob":100}]})");
    // The list grows to three: MASTER and two new ones. Prob then writes to the first row, MASTER,
    // and one of the new ones is deleted, so two remain.
    Push("Add DataSet");
    Push("Add DataSet");
    Write("Prob", "5");
    GameLoop::Steps(20);  // Else the next is the second of a double tap.
    Push("Delete");       // MASTER has no such button.
    CHECK(!DudeDadovEnvironmentInspector::Instance().IsSaved());
    Push("Save DataSets");
    CHECK(DudeDadovEnvironmentInspector::Instance().IsSaved());
    // The sum is 5 + 0. The message warns of it, but the file is written all the same.
    CHECK(Message().ends_with("sum of prob != 100"));
    CHECK(ReadWholeFile(file) == R"({"probList":[{"dataSet":"MASTER","prob":5},{"dataSet":"DataSetName","prob":0}]})");
}

TEST_CASE_FIXTURE(Project, "numbers that are not saved can be taken back")
{
    Put(DudeDadovConstant::ExternalPath(), R"({"score": {"water": 60}})");
    auto& panel = DudeDadovEnvironmentInspector::Instance();
    // A reference to the live number, so the checks see what the game would use. Typing changes it
    // at once, before any saving, and Discard() puts back the 60 without waiting for a frame.
    const int& water = DudeDadovConstant::Instance().score.water;
    Push("Expand Const");
    Write("water", "3");
    CHECK(water == 3);
    CHECK(!panel.IsSaved());
    panel.Discard();
    CHECK(water == 60);
    CHECK(panel.IsSaved());
}

TEST_CASE_FIXTURE(Project, "an alias stands for the one sound that is checked")
{
    Push("Expand Sound");
    CHECK(fs::exists(SoundSelector::ExternalPath()));  // With an example.
    CHECK(DudeDadovEnvironmentInspector::Instance().IsSaved());
    std::vector<Toggle*> checks;
    // Toggles have no names of their own, so each is judged by the label of the row around it. The
    // label ends with a closing colour tag, which is therefore part of the comparison.
    for (Toggle* toggle : Node::Root().FindAllInChildren<Toggle>())
        if (toggle->GetNode().FindInParents<RoriduRodedezuzElementBase>()->lblText->text.ends_with("check</color>"))
            checks.push_back(toggle);
    REQUIRE(checks.size() == 2);
    // Points into the list itself, so it holds only as long as the list is not filled anew.
    const int& selected = SoundSelector::Instance().soundPairList.at(0).selected;
    // The second 1 and the second 0 click what is already on: the choice must stay and exactly one
    // of the two be checked.
    for (const int wanted : {1, 1, 0, 0}) {  // What is on cannot be turned off.
        Click(checks[size_t(wanted)]->GetNode());
        GameLoop::Steps(2);
        CHECK(selected == wanted);
        CHECK(checks[size_t(wanted)]->IsOn());
        CHECK(!checks[size_t(1 - wanted)]->IsOn());
    }
}
