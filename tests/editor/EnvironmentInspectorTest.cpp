#include <fmt/format.h>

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
    Project()
    {
        RoriduRodedezuzConfig::Instance() = {};  // Else rows may be out of sight, where a test clicks.
        fs::create_directories(folder / "assets");
        MobileStorage::SetProjectRootPath(folder);
        LevelData level;
        level.tutorial.resize(1);
        level.tutorial[0].message = "Tap!";
        for (int i : {0, 1}) Set("MASTER").Write(i, level);
        level.tutorial.clear();
        level.touchLimit = 77;
        Set("B").Write(0, level);
        DudeDadovEnvironmentInspector::Activate();
        DudeDadovEnvironmentInspector::Instance().Open();
        GameLoop::Steps(20);
    }

    LevelFiles Set(const char* name) const { return LevelFiles(MobileStorage::GetBasePath(name)); }
    static void Put(const fs::path& file, const std::string& text)  // As others do.
    {
        fs::create_directories(file.parent_path());
        std::ofstream(file) << text;
        GameLoop::Steps(2);
    }
    void Push(const char* label) const
    {
        Click(Row(label));
        GameLoop::Steps(20);  // Else the next is the second of a double tap.
    }
    // What the message says, which goes.
    std::string Message() const
    {
        if (!MobileConfirmPopup::IsShowing()) return "none";
        const std::string text = Node::Root().FindNode("ConfirmPopup/Box/Text")->Find<Label>()->text;
        Push("확인 OK");
        return text;
    }

    QuietLog quiet;
    const TemporaryFolder folder;
};

}  // namespace

TEST_CASE_FIXTURE(Project, "tutorials go to another set, and nothing else of its levels changes")
{
    Push("Transfer");
    CHECK(Message().starts_with("A data set has the name of one folder"));
    Write("Transfer to", "../B");
    Push("Transfer");
    CHECK(Message().find("\"../B\"") != std::string::npos);
    In<InputField>("Transfer to").SetText("NOPE");
    GameLoop::Steps(2);
    Push("Transfer");
    CHECK(Message() == "There are no levels in NOPE.");
    In<InputField>("Transfer to").SetText("B");
    GameLoop::Steps(2);
    Push("Transfer");
    Push("싫어 No");
    CHECK(Message() == "none");
    Push("Transfer");
    Push("응 Yes");
    CHECK(Message().starts_with("1 levels of B"));
    LevelData level;
    CHECK(Set("B").Read(0, level));
    CHECK(level.tutorial.size() == 1);
    CHECK(level.touchLimit == 77);
    CHECK(Set("B").Count() == 1);
    Push("Transfer");
    level.tutorial[0].message = "By others";
    Set("B").Write(0, level);
    Push("응 Yes");
    CHECK(Message().find("Nothing was done") != std::string::npos);
    CHECK(Set("B").Read(0, level));
    CHECK(level.tutorial[0].message == "By others");
}

TEST_CASE_FIXTURE(Project, "a section looks as it did first, whatever was folded and unfolded since")
{
    DataSetDistribution::Instance().probList = {{"MASTER", 100}, {"B", 0}, {"C", 0}};
    const auto look = [] {
        std::string all;
        for (const Label* label : Node::Root().FindAllInChildren<Label>())
            all += fmt::format("{} {:.0f} {:.0f}, ", label->text, label->GetNode().Position().x,
                               label->GetNode().Position().y);
        return all;
    };
    Push("Expand DataSet Configuration");
    const std::string first = look();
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
    CHECK(In<InputField>("drill").Text() == "7");
    const HeardLog log;
    DudeDadovEnvironmentInspector::Instance().SetPostfix("C");
    GameLoop::Steps(2);
    CHECK(log.lines.empty());  // The editor asks whether to make it.
    Row("The set has no itemUnlockLevel.txt that can be read.");
    CHECK(Set("C").WriteUnlockLevel({.drill = 3}));
    GameLoop::Steps(2);
    CHECK(In<InputField>("drill").Text() == "3");
}

TEST_CASE_FIXTURE(Project, "unlock levels outlive the panel's closing, and replace only what was written over")
{
    auto& panel = DudeDadovEnvironmentInspector::Instance();
    const auto showAgain = [&panel] {
        panel.Close();
        GameLoop::Steps(20);
        panel.Open();
        GameLoop::Steps(20);
    };
    Push("Expand UnlockLevel");
    Write("drill", "9");
    showAgain();
    CHECK(In<InputField>("drill").Text() == "9");
    CHECK(!panel.IsSaved());
    CHECK(Set("MASTER").WriteUnlockLevel({.drill = 8, .row = 14}));  // By others.
    Push("Save UnlockLevel");
    Push("응 Yes");  // Both have changed the first.
    CHECK(Message() == "저장되었습니다.\nSaved.");
    CHECK(panel.IsSaved());
    CHECK(*Set("MASTER").ReadOrMakeUnlockLevel() == ItemUnlockLevel{.drill = 9, .row = 14});
    CHECK(Set("MASTER").WriteUnlockLevel({.drill = 6}));
    showAgain();
    CHECK(In<InputField>("drill").Text() == "6");
}

TEST_CASE_FIXTURE(Project, "a version is only set where the project has one")
{
    Push("Expand Version");
    Push("Set Version");
    CHECK(Message().starts_with("버전 변경 실패"));
    const fs::path file = VersioningByCSharp::SettingsFile();
    const std::string sound = "bundleVersion: 1\nAndroidBundleVersionCode: 1\nbuildNumber:\niOS: 1\n";
    for (const auto& [broken, fault] :
         {std::pair("<<<<<<< HEAD\n" + sound + "=======\n" + sound + ">>>>>>> theirs\n", "holds a conflict"),
          {"bundleVersion: 1\nbuildNumber:\niOS: 1\n", "lacks a line"}}) {
        Put(file, broken);
        Row("No version can be read in ProjectSettings.asset. An example:");
        const HeardLog log;
        Push("Set Version");
        CHECK(Message().starts_with("버전 변경 실패"));
        REQUIRE(!log.lines.empty());
        CHECK(log.lines.front().find(fault) != std::string::npos);
        CHECK(ReadWholeFile(file) == broken);
    }
    Put(file, sound);
    Write("bundleVersion", "1.2.0");
    Write("versionCode", "3");
    CHECK(!DudeDadovEnvironmentInspector::Instance().IsSaved());
    Push("Set Version");
    CHECK(DudeDadovEnvironmentInspector::Instance().IsSaved());
    CHECK(Message().starts_with("버전 변경 성공 - 1.2.0,3\n"));
    CHECK(VersioningByCSharp::Read(*ReadWholeFile(file))->versionCode == 3);
}

TEST_CASE_FIXTURE(Project, "the panel follows what others write, and replaces it only when told to")
{
    struct Case {
        const char* section;
        fs::path file;
        std::string before;
        const char* field;
        const char* written;  // In the panel,
        std::string theirs;   // while others write this.
        const char* button;
        const char* asked;  // Null: nothing.
        std::string after;
    };
    const std::string asset = "bundleVersion: {}\nAndroidBundleVersionCode: {}\nbuildNumber:\n  iOS: {}\n";
    const auto version = [&](const char* name, int code) { return fmt::format(fmt::runtime(asset), name, code, name); };
    const std::string longSet = R"({"dataSet":"A","prob":0,"note":")" + std::string(200, '.') + R"("})";
    const Case cases[] = {
        {"Const", DudeDadovConstant::ExternalPath(), R"({"lastLevelNumber": 60, "newer": {"a": 1}})", "lastLevelNumber",
         "70", R"({"lastLevelNumber": 60, "size": {"layerSize": 1}, "newer": {"a": 2}})", "Save Const", nullptr,
         "{\n\t\"lastLevelNumber\": 70,\n\t\"size\": {\n\t\t\"layerSize\": 1\n\t},\n\t\"newer\": "
         "{\n\t\t\"a\": 2\n\t}\n}"},
        {"Const", DudeDadovConstant::ExternalPath(), R"({"lastLevelNumber": 60})", "lastLevelNumber", "70",
         R"({"lastLevelNumber": 80})", "Save Const", "lastLevelNumber: 80, here 70", "{\n\t\"lastLevelNumber\": 70\n}"},
        {"DataSet Configuration", DataSetDistribution::ExternalPath(),
         R"({"probList":[{"dataSet":"MASTER","prob":100},{"dataSet":"A","prob":0}]})", "Prob", "70",
         R"({"probList":[{"dataSet":"MASTER","prob":70},{"dataSet":"A","prob":0},{"dataSet":"B","prob":30}]})",
         "Save DataSets", R"({"dataSet":"B","prob":30}], here [{)",
         R"({"probList":[{"dataSet":"MASTER","prob":70},{"dataSet":"A","prob":0}]})"},
        {"DataSet Configuration", DataSetDistribution::ExternalPath(),
         R"({"probList":[{"dataSet":"MASTER","prob":100},)" + longSet + "]}", "Prob", "70",
         R"({"probList":[{"dataSet":"MASTER","prob":70},)" + longSet + R"(,{"dataSet":"B","prob":30}]})",
         "Save DataSets", R"(,{"dataSet":"B","prob":30}], here ...)",
         R"({"probList":[{"dataSet":"MASTER","prob":70},)" + longSet + "]}"},
        {"DataSet Configuration", DataSetDistribution::ExternalPath(),
         R"({"probList":[{"dataSet":"MASTER","prob":99,"note":1}]})", "Prob", "100",
         R"({"probList":[{"dataSet":"MASTER","prob":99,"note":1}],"by":7})", "Save DataSets", nullptr,
         R"({"probList":[{"dataSet":"MASTER","prob":100,"note":1}],"by":7})"},
        {"Version", VersioningByCSharp::SettingsFile(), version("1.0.0", 35), "versionCode", "36", version("1.1.0", 35),
         "Set Version", nullptr, version("1.1.0", 36)},
    };
    for (const Case& test : cases) {
        CAPTURE(test.theirs);
        Put(test.file, test.before);
        Push(("Expand " + std::string(test.section)).c_str());
        Write(test.field, test.written);
        Put(test.file, test.theirs);
        Push(test.button);
        if (test.asked) {
            CHECK(Node::Root().FindNode("ConfirmPopup/Box/Text")->Find<Label>()->text.find(test.asked) !=
                  std::string::npos);
            Push("싫어 No");
            CHECK(ReadWholeFile(test.file) == test.theirs);
            CHECK(!DudeDadovEnvironmentInspector::Instance().IsSaved());
            Push(test.button);
            Push("응 Yes");
        }
        CHECK(Message() != "none");
        CHECK(ReadWholeFile(test.file) == test.after);
        CHECK(DudeDadovEnvironmentInspector::Instance().IsSaved());
        Put(test.file, test.before);
        Push(("Fold " + std::string(test.section)).c_str());
    }
    CHECK(DudeDadovConstant::Instance().lastLevelNumber == 60);
}

TEST_CASE_FIXTURE(Project, "what others write shows beside what is edited, and what they write alike is saved")
{
    const auto& panel = DudeDadovEnvironmentInspector::Instance();
    const DudeDadovConstant& shown = DudeDadovConstant::Instance();
    const fs::path file = DudeDadovConstant::ExternalPath();
    Put(file, R"({"lastLevelNumber": 60})");
    Push("Expand Const");
    Write("lastLevelNumber", "70");
    Put(file, R"({"lastLevelNumber": 60, "size": {"layerSize": 3}})");
    CHECK(shown.lastLevelNumber == 70);
    CHECK(shown.size.layerSize == 3);
    CHECK(!panel.IsSaved());
    Put(file, R"({"lastLevelNumber": 70, "size": {"layerSize": 2}})");
    CHECK(shown.size.layerSize == 2);
    CHECK(panel.IsSaved());
}

TEST_CASE_FIXTURE(Project, "the list of data sets changes on the disk only when it is saved")
{
    const fs::path file = folder / "assets/DataSetDistribution.json";
    auto& sets = DataSetDistribution::Instance().probList;
    const std::string none = R"({"probList":[]})";
    Put(file, none);
    Push("Expand DataSet Configuration");
    CHECK(ReadWholeFile(file) == none);
    CHECK(sets.size() == 1);
    CHECK(DudeDadovEnvironmentInspector::Instance().IsSaved());
    Push("Save DataSets");
    CHECK(Message() == "저장 완료\nSaved.");
    CHECK(ReadWholeFile(file) == R"({"probList":[{"dataSet":"MASTER","prob":100}]})");
    Push("Add DataSet");
    Push("Add DataSet");
    Write("Prob", "5");
    Push("Delete");  // MASTER has no such button.
    CHECK(!DudeDadovEnvironmentInspector::Instance().IsSaved());
    Push("Save DataSets");
    CHECK(DudeDadovEnvironmentInspector::Instance().IsSaved());
    CHECK(Message().ends_with("sum of prob != 100"));
    CHECK(ReadWholeFile(file) == R"({"probList":[{"dataSet":"MASTER","prob":5},{"dataSet":"DataSetName","prob":0}]})");
    for (const auto& [damaged, fault] : {std::pair("<<<<<<< HEAD\n{}", "holds a conflict"),
                                         {"{", "Line:1  Col:2"},
                                         {R"({"probList": [{"dataSet": 7}]})", "probList/0/dataSet must be a text"}}) {
        Put(file, damaged);
        const HeardLog log;
        Push("Save DataSets");
        CHECK(Message().starts_with("제대로 저장되지 않았습니다."));
        REQUIRE(!log.lines.empty());
        CHECK(log.lines.front().find(fault) != std::string::npos);
        CHECK(ReadWholeFile(file) == damaged);
    }
}

TEST_CASE_FIXTURE(Project, "numbers that are not saved can be taken back")
{
    auto& panel = DudeDadovEnvironmentInspector::Instance();
    const int& last = DudeDadovConstant::Instance().lastLevelNumber;
    const int before = last;
    Push("Expand Const");
    Write("lastLevelNumber", "3");
    CHECK(last == 3);
    CHECK(!panel.IsSaved());
    panel.Discard();
    CHECK(last == before);
    CHECK(panel.IsSaved());
}

TEST_CASE_FIXTURE(Project, "numbers saved in another session stay, though the game still has older ones")
{
    Put(DudeDadovConstant::ExternalPath(), R"({"lastLevelNumber": 60})");
    DudeDadovEnvironmentInspector::Instance().GetNode().DestroyNow();
    DudeDadovEnvironmentInspector::Activate();
    DudeDadovEnvironmentInspector::Instance().Open();
    GameLoop::Steps(20);
    CHECK(DudeDadovConstant::Instance().lastLevelNumber == 60);
    CHECK(DudeDadovEnvironmentInspector::Instance().IsSaved());
}

TEST_CASE_FIXTURE(Project, "an alias stands for the one sound that is checked")
{
    Push("Expand Sound");
    CHECK(!fs::exists(SoundSelector::ExternalPath()));  // To look at the example writes nothing.
    CHECK(DudeDadovEnvironmentInspector::Instance().IsSaved());
    std::vector<Toggle*> checks;
    for (Toggle* toggle : Node::Root().FindAllInChildren<Toggle>())
        if (toggle->GetNode().FindInParents<RoriduRodedezuzElementBase>()->lblText->text.ends_with("check</color>"))
            checks.push_back(toggle);
    REQUIRE(checks.size() == 2);
    const int& selected = SoundSelector::Instance().soundPairList.at(0).selected;
    for (const int wanted : {1, 1, 0, 0}) {  // What is on cannot be turned off.
        Click(checks[size_t(wanted)]->GetNode());
        GameLoop::Steps(2);
        CHECK(selected == wanted);
        CHECK(checks[size_t(wanted)]->IsOn());
        CHECK(!checks[size_t(1 - wanted)]->IsOn());
    }
}
