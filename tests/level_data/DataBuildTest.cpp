/*
 * Checks how a folder of level texts is built into one binary, how the table of levels is written,
 * and which names and lists of sets are accepted. The build cases start from a fixture with two
 * small levels, the other texts of a set and a binary that holds only "old". They build, then look
 * at the returned flag, the logged errors and what the files hold now. A failed build must not
 * touch the binary, so the cases with slips and write failures look for "old" again.
 */
#include <doctest/doctest.h>

#include "board/LevelCheck.h"
#include "engine/data/WireReader.h"
#include "engine/scene/Resources.h"
#include "foundation/DataSetDistribution.h"
#include "foundation/MobileStorage.h"
#include "foundation/Root.h"
#include "level_data/DataBuild.h"
#include "level_data/LevelTable.h"
#include "tests/QuietLog.h"
#include "tests/level_data/LevelSet.h"

using namespace quillow;

namespace {

// Both levels claim stage 17, which fits neither of them, so a 0 or 1 in the output can only come
// from the number of the file.
struct BuiltSet : LevelSet {
    BuiltSet()
    {
        for (const char* name : {"0", "1"}) Put(levels + name + ".txt", "{\"stage\": 17}");
        files.MakeSet();
        Put("out.bytes", "old");
    }
    bool Build() { return DataBuild::Build(folder, folder / "out.bytes"); }
};

}  // namespace

TEST_CASE_FIXTURE(BuiltSet, "a folder of level texts becomes a set with save keys")
{
    Put("Data.Root.txt", R"({"levelData":"levelData","itemUnlockLevel":"itemUnlockLevel"})");
    REQUIRE(Build());
    DataRoot root;
    // ReadWire answers with the text of an error, and empty means that the binary was read. The
    // checks below would say nothing about a root that was read only in part.
    REQUIRE(ReadWire(Get("out.bytes"), root) == "");
    REQUIRE(root.levelData.size() == 2);
    CHECK(root.levelData[1].stage == 1);
    CHECK(root.levelData[1].key == "levelData.1");
    CHECK(root.tutorialdata.key == "tutorialdata");
    CHECK(root.itemUnlockLevel->row == 13);
    // The build also writes texts back: the single levels are gathered into one list, where the
    // key and the stage of the first are both 0 in place of the 17 it claimed.
    CHECK(Get("levelData.txt").starts_with("[\n\t{\n\t\t\"key\": \"0\",\n\t\t\"stage\": 0,"));
    // The test put this text on a single line, so the tabs show that the build laid it out anew.
    CHECK(Get("Data.Root.txt").starts_with("{\n\t\"levelData\": \"levelData\",\n\t\"itemUnlockLevel\": \"itemUnl"));
    CHECK(errors.empty());
}

TEST_CASE("a slip in the texts is named with its place, and the old binary stays")
{
    struct Case {
        const char* file;
        const char* text;
        std::string error;
    };
    // Columns count from 1 and a tab is one column. In the first text the tab is column 1, the
    // quoted width fills 2 to 8, the colon is 9 and the space 10, so the wrong value starts at 11.
    // The broken text is placed at the brace that stands where a colon was due.
    const Case cases[] = {
        {"000_NORMAL/000_NORMAL/1.txt", "{\n\t\"width\": \"9\"\n}",
         "width must be a whole number  on 000_NORMAL/000_NORMAL/1.txt Line:2  Col:11"},
        {"Data.Root.txt", "{\n\t\"levelData\": \"levelData\",\n\t\"options\" }",
         "The text is broken  on Data.Root.txt Line:3  Col:12"},
        {"Data.Root.txt", "{ \"levelData\": \"000_NORMAL/x\" }",
         "levelData names no file of the set: 000_NORMAL/x  on Data.Root.txt Line:1  Col:16"},
        {"itemUnlockLevel.txt", "{ \"drill\": 5000000000 }",
         "drill is too large  on itemUnlockLevel.txt Line:1  Col:12"},
    };
    for (const Case& test : cases) {
        CAPTURE(test.error);
        BuiltSet set;
        set.Put("000_NORMAL/x.txt", "[]");  // Outside the folder that names may lead to.
        set.Put(test.file, test.text);
        CHECK_FALSE(set.Build());
        CHECK(set.errors == std::vector<std::string>{"JsonDeserializationException : " + test.error});
        CHECK(set.Get("out.bytes") == "old");
        // The faulty text must stay as its writer left it, for the line and column in the error to
        // lead to the right spot.
        CHECK(set.Get(test.file) == test.text);
    }
}

TEST_CASE("a build that cannot write all leaves the old binary")
{
    for (const char* file : {"out.bytes", "level.csv", "Data.Root.txt"}) {
        CAPTURE(file);
        BuiltSet set;
        // Only a missing file is made here. Putting out.bytes again would wipe the "old" that is
        // looked for below.
        if (!std::filesystem::exists(set.folder / file)) set.Put(file, "");
        std::filesystem::permissions(set.folder / file, std::filesystem::perms(0444));
        CHECK_FALSE(set.Build());
        CHECK(set.Get("out.bytes") == "old");
        CHECK(set.errors.size() == 1);
    }
}

TEST_CASE_FIXTURE(BuiltSet, "what the rules of play say against a level is told once, with its file")
{
    const HeardLog log;
    const std::string place = "  on " + folder.filename().string() + "/000_NORMAL/000_NORMAL/";
    Put(levels + "0.txt", "{}");
    Put(levels + "1.txt", "{");
    CHECK_FALSE(Build());
    // The empty level 0 parses, so the rules of play are held against it, while level 1 fails as
    // JSON. Messages about rules count levels from 1, but the file keeps its number from 0: "level
    // 1" is 0.txt.
    CHECK(log.lines ==
          Problems{"level 1: touchLimit is 0, not 1 to 9999" + place + "0.txt",
                   "level 1: layerInfo has fewer entries than the board has cells" + place + "0.txt",
                   "level 1: blockInfo has fewer entries than the board has cells" + place + "0.txt",
                   "level 1: no colour has a rate" + place + "0.txt", "level 1: no mission" + place + "0.txt",
                   "JsonDeserializationException : The text is broken  on 000_NORMAL/000_NORMAL/1.txt Line:1  Col:2"});

    LevelData small;
    // The smallest board that gets past the five complaints above: one cell with its layer and
    // block, a move, rates and a mission. What is left to complain about is that nobody can move
    // on it.
    small.width = small.height = small.touchLimit = 1;
    small.rate = {1, 1, 1, 1, 1, 1};
    small.layerInfo = {LayerInfo()};
    small.blockInfo = {BlockInfo()};
    small.missionInfo = {{.missionType = MissionType::PIECE, .type = int(BlockType::NORMAL), .missionCount = 1}};
    files.Write(0, small);
    Build();
    // The first build logged six lines, 0 to 5, so index 6 is the first line of the second build.
    // Its result is not checked, as 1.txt is still broken.
    CHECK(log.lines.at(6) == "level 1: no first move without a tool" + place + "0.txt");
    CHECK_FALSE(DataBuild::Build(folder / "nowhere", folder / "out.bytes"));
    CHECK_FALSE(std::filesystem::exists(folder / "nowhere"));
}

TEST_CASE("the level table names missions by the words of the board")
{
    std::vector<LevelData> levels;
    const std::string header = WriteLevelTable(levels);
    // The last of these 180 characters is the newline that closes the table. Rows go in before it,
    // so cutting at 179 below leaves the rows and that newline.
    CHECK(header.size() == 180);
    LevelData& level = levels.emplace_back();
    level.stage = 12;
    level.touchLimit = 25;
    level.rate = {10, 10, 10, 10, 0, -1};
    level.layerInfo = {{LayerType(7), 1}, {LayerType(7), 1}, {LayerType(3), 0}, {LayerType(7), 1}};
    // Growing may move the elements and leave the reference dangling, so the lines below go
    // through the index instead.
    levels.resize(3, level);
    const auto mission = [](int missionType, int type, int color, int detail, int count) {
        return MissionInfo{MissionType(missionType), type, BlockColor(color), detail, count};
    };
    levels[0].missionInfo = {mission(1, 1, 2, 0, 30), mission(2, 7, 0, 0, 12)};
    // One mission more than a row has room for: the fifth, with count 5, does not show up in the
    // table.
    levels[1].missionInfo = {mission(1, 2, 0, 3, 1), mission(1, 4, 0, 0, 2), mission(1, 5, 0, 0, 3),
                             mission(2, 2, 0, 0, 4), mission(1, 1, 0, 0, 5)};
    levels[1].isHardLevel = true;
    levels[2].missionInfo = {mission(9, 1, 0, 0, 1), mission(1, 3, 0, 0, 6), mission(0, 3, 0, 0, 6)};
    // Unused places are filled with NONE,NONE, and mission type 0 reads the same. Type 9 has no
    // word and leaves its name and count empty, while layer type 2 is shown by its number, as
    // 2_LAYER.
    CHECK(WriteLevelTable(levels).substr(header.size() - 1) ==
          "12,25,4,9,9,False,3,NORMAL_PIECE,30,FIX_AROUND_COVER_LAYER,12,NONE,NONE,NONE,NONE\n"
          "12,25,4,9,9,True,3,BOMB_ITEM_PIECE,1,AROUND_BLOCKER_PIECE,2,NONE_WATER_PIECE,3,2_LAYER,4\n"
          "12,25,4,9,9,False,3,,,ARRIVE_SINKER_PIECE,6,NONE,NONE,NONE,NONE\n\n");
}

TEST_CASE("names of sets stay in their folder")
{
    for (const char* name : {"", ".", "..", "../x", "/x", "a/b", "a\\b", "a;b", "K\"1"}) CHECK_FALSE(IsPlainName(name));
    CHECK(IsPlainName("MASTER"));
    // Only the exact names "." and ".." are refused for their dots, since a longer name that
    // starts with them leads nowhere else.
    CHECK(IsPlainName("..x"));
}

TEST_CASE_FIXTURE(LevelSet, "a list of sets is sound when each has its binary")
{
    DataSetDistribution list;
    list.probList = {{"MASTER", 60}, {"B", 40}};
    // C is not in the list and falls back to index 0, the same answer that MASTER would get.
    for (const auto& [current, index] : {std::pair("B", 1), {"C", 0}}) {
        Root::SetPostfix(current);
        CHECK(list.DataSetIndex() == index);
    }
    CHECK_FALSE(list.Validate(folder));
    CHECK(errors ==
          std::vector{"Must make dataset(B) folder in " + (folder / "B").string() + "\n and make binary after."});
}

TEST_CASE("the sets that ship are complete")
{
    // Dropped first, so that the list checked here is not one that was in use before.
    DataSetDistribution::ClearInstance();
    CHECK(DataSetDistribution::Instance().Validate(MobileStorage::GetBasePath("")));
    for (const std::string& name : DataBuild::GetAllDataSetList()) {
        CAPTURE(name);
        DataRoot root;
        CHECK(ReadWire(Resources::Read(Root::FileName(name)), root) == "");
        REQUIRE(root.levelData.size() > 0);
        CHECK(root.levelData[0].key == "levelData.0");
        for (const LevelData& level : root.levelData) CHECK(LevelCheck(level).problems == Problems{});
    }
}
