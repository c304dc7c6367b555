/*
 * Checks the loading of level data sets and the progress stored beside them. SetPostfix names a
 * set and Reload reads its file; Data() hands out what is loaded and tries again when there is
 * nothing. Levels, gamedata and options each have a Record, which is read from its key at first
 * use and written back by SaveContext. Records are kept in Preferences unless jsonFileSystem is
 * replaced.
 */
#include <doctest/doctest.h>

#include <map>

#include "engine/data/Preferences.h"
#include "engine/data/WireWriter.h"
#include "foundation/CommonFunc.h"
#include "foundation/Root.h"
#include "tests/AssetFolder.h"

using namespace quillow;

namespace {

// Resources with two sets of level data, and what is logged meanwhile.
struct DataSets : AssetFolder {
    // The hook is in place before the first load, and the log is cleared last, so a test starts
    // with an empty one.
    DataSets()
    {
        hearing = EngineLog::AddHook([this](LogKind kind, const std::string& text, const std::string&) {
            log.push_back((kind == LogKind::Info ? "" : "! ") + text);
        });
        WriteSet("MASTER", 2);
        WriteSet("TEST", 1);
        Root::SetPostfix("MASTER");
        Root::Reload();
        log.clear();
    }
    void WriteSet(const std::string& name, size_t levels)
    {
        DataRoot root;
        root.levelData.resize(levels);
        WriteData(root);
        Write(Root::FileName(name), WriteWire(root));
    }

    std::vector<std::string> log;
    // Declared after log and so destroyed before it: the hook writes to log, which must outlive
    // it.
    Subscription hearing;
};

}  // namespace

TEST_CASE_FIXTURE(DataSets, "a set stays in use until another one is loaded")
{
    std::string heard;
    const Subscription subscription = Root::onSetPostfix.Subscribe([&](const std::string& name) { heard = name; });
    Root::SetPostfix("TEST");
    CHECK(heard == "TEST");
    // The name has changed but the data has not: MASTER's 2 levels stay until Reload brings the 1
    // of TEST.
    CHECK(Root::Data()->levelData.size() == 2);
    Root::Reload();
    CHECK(Root::Data()->levelData.size() == 1);
    REQUIRE(log.size() == 2);
    CHECK(log[0] == "DataContainer.SetPostfix : TEST");
    CHECK(log[1].starts_with("Data.Root.TEST Binary Loading done - "));
}

TEST_CASE_FIXTURE(DataSets, "a set that cannot be read is none, and is tried again")
{
    SUBCASE("damaged")
    {
        // A tutorial step with a choice that does not exist.
        Write(Root::FileName("MASTER"), std::string("\x0a\x04\x7a\x02\x20\x02"));
    }
    SUBCASE("missing")
    {
        Root::SetPostfix("../MASTER");
        log.clear();
    }
    Root::Reload();
    CHECK(Root::Data() == nullptr);
    CHECK(Root::Data() == nullptr);
    // Reload and the two calls of Data() each try to load and log two lines, an error and the end
    // of loading: 3 x 2 = 6.
    REQUIRE(log.size() == 6);
    for (size_t i = 0; i < log.size(); i += 2) {
        CHECK(log[i].starts_with("! Data.Root."));
        CHECK(log[i + 1].find("MASTER Binary Loading done - ") != std::string::npos);
    }
    // No Reload is needed after this, since Data() holds nothing and loads by itself.
    Root::SetPostfix("MASTER");
    WriteSet("MASTER", 3);
    CHECK(Root::Data()->levelData.size() == 3);
}

TEST_CASE_FIXTURE(DataSets, "progress is kept under the keys of the data")
{
    LevelData& level = Root::Data()->levelData[1];
    // No record has been asked for yet, so there is nothing to save.
    level.SaveContext();
    CHECK_FALSE(Preferences::Has("levelData.1"));
    CHECK(Root::Data()->LastLevel() == 0);
    CHECK(level.Record().locked);
    level.Record().isClear = true;
    level.Record().starCount = 2;
    level.SaveContext();
    CHECK(Preferences::GetText("levelData.1") ==
          R"({"bestScore":0,"starCount":2,"isClear":true,"locked":true,"isShowTutorial":true})");

    std::string saved;
    const auto hearing = Root::Data()->gamedata.onSaveContext.Subscribe([&](const std::string& text) { saved = text; });
    CHECK_FALSE(Root::Data()->gamedata.LoadContextFromJson(""));
    CHECK(Root::Data()->gamedata.LoadContextFromJson(R"({"easyStep": 4, "fromLater": 1})"));
    Root::Data()->gamedata.SaveContext();
    // The exchange empties saved, so the check below can tell that no event came.
    CHECK(std::exchange(saved, "") == Preferences::GetText("gamedata"));
    Root::Data()->gamedata.SaveContext(IgnoreOnSaveContext::Yes);
    CHECK(saved == "");
    // The 5 is not saved, so LoadContext brings back the stored 4.
    Root::Data()->gamedata.Record().easyStep = 5;
    CHECK(Root::Data()->gamedata.LoadContext());
    CHECK(Root::Data()->gamedata.Record().easyStep == 4);
    CHECK(Preferences::GetText("gamedata") ==
          R"({"isPlaying":false,"postSystem":null,"carrotLevel":0,"isLastLevelPlay":true,"isCarrotUnlock":false,)"
          R"("easyStep":4,"hardStep":0})");

    // An update brings more levels.
    WriteSet("MASTER", 3);
    Root::Reload();
    // The reloaded data has not read this record yet, so the text still takes effect. Levels 0 and
    // 1 are then clear and 2 is the last; clearing 2 as well changes nothing, as there is no level
    // 3.
    Preferences::SetText("levelData.0", R"({ "isClear": true, "fromLater": [1] })");
    CHECK(Root::Data()->levelData[1].Record().starCount == 2);
    CHECK(Root::Data()->LastLevel() == 2);
    Root::Data()->levelData[2].Record().isClear = true;
    CHECK(Root::Data()->LastLevel() == 2);
}

TEST_CASE_FIXTURE(DataSets, "a tool can keep the progress elsewhere")
{
    std::map<std::string, std::string> kept{{"options", R"({"sfx":false})"}};
    // This must come before the first use of options, when its record is read. Fields missing from
    // the text, such as bgm, take their defaults.
    jsonFileSystem = {[&](auto& key) { return kept[key]; }, [&](auto& key, auto& text) { kept[key] = text; }};
    CHECK_FALSE(Root::Data()->options.Record().sfx);
    Root::Data()->options.SaveContext();
    CHECK(kept["options"] == R"({"currentVersion":"1.0.0","bgm":true,"sfx":false,"notice":true})");
    CHECK_FALSE(Preferences::Has("options"));
}

TEST_CASE_FIXTURE(DataSets, "a damaged record starts afresh, and is overwritten by saving only")
{
    // A text cut short, an array for an object, a byte that is not UTF-8, and a number for a yes
    // or no. The first gives sfx as false, yet true is read: nothing of it is kept.
    for (const char* damaged : {"{\"sfx\":false", "[]", "\xff", "{\"sfx\":3}"}) {
        CAPTURE(damaged);
        log.clear();
        Preferences::SetText("options", damaged);
        Root::Reload();
        CHECK(Root::Data()->options.Record().sfx);
        CHECK(log.size() == 2);
        CHECK(log.back().starts_with("! JsonDeserializationException : "));
        CHECK(Preferences::GetText("options") == damaged);
    }
    Root::Data()->options.SaveContext();
    CHECK(Preferences::GetText("options") == R"({"currentVersion":"1.0.0","bgm":true,"sfx":true,"notice":true})");
}

TEST_CASE_FIXTURE(DataSets, "a record without a key lives in memory only")
{
    LevelData level;
    level.Record().isClear = true;
    level.SaveContext();
    CHECK_FALSE(Preferences::Has(""));
    CHECK(log == std::vector<std::string>{"! ContextHolder key is null for Type : Data.LevelData.Record",
                                          "! Not saved without a key : Data.LevelData.Record"});
}

TEST_CASE_FIXTURE(DataSets, "the last level is reached when all of the plan are cleared")
{
    CHECK(CommonFunc::IsLastLevel(0));
    Root::Data()->levelData[0].Record().isClear = true;
    // One level cleared completes a plan of 1 but not of 2. With both cleared, a plan of 3 is
    // still open.
    CHECK(CommonFunc::IsLastLevel(1));
    CHECK_FALSE(CommonFunc::IsLastLevel(2));
    Root::Data()->levelData[1].Record().isClear = true;
    CHECK(CommonFunc::IsLastLevel(2));
    CHECK_FALSE(CommonFunc::IsLastLevel(3));
    // No file was written for GONE, so IsLastLevel must answer without data.
    Root::SetPostfix("GONE");
    Root::Reload();
    CHECK(CommonFunc::IsLastLevel(0));  // There is none to play.
}
