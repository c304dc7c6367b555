/*
 * Checks how sets of level data are kept as files: which set is being edited, where its folder
 * lies, how its texts are written, moved and copied, and how the sets are built into binary files.
 * A path comes from the set's name, given by GetPostfix, and the project root path, which
 * GetBasePath joins. Both are static state, so the tests set what they need before they use it.
 */
#include <doctest/doctest.h>

#include "engine/data/Preferences.h"
#include "foundation/DataSetDistribution.h"
#include "foundation/MobileStorage.h"
#include "foundation/Root.h"
#include "level_data/DataBuild.h"
#include "tests/AssetFolder.h"
#include "tests/level_data/LevelSet.h"

using namespace quillow;

namespace {

using Project = LevelSet;

}  // namespace

TEST_CASE_FIXTURE(AssetFolder, "a list of sets that could not be read is never replaced, and the log says why")
{
    MobileStorage::SetProjectRootPath(folder);
    // The first text has 14 characters, so its fault is told at column 15, just after the end. The
    // second is sound JSON with a number where a text belongs. The third has no fault, so it may
    // be replaced.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"probList": [)", "Line:1  Col:15"},
        {R"({"probList": [{"dataSet": 7, "prob": 9}]})", "probList/0/dataSet must be a text"},
        {R"({"probList":[{"dataSet":"MASTER","prob":40}]})", nullptr},
    };
    for (const auto& [text, fault] : cases) {
        Write("assets/DataSetDistribution.json", text);
        const HeardLog log;
        DataSetDistribution sets;
        sets.probList = {{"MASTER", 100}};
        CHECK(sets.Save() == !fault);
        CHECK((log.lines.empty() ? !fault : log.lines.front().find(fault) != std::string::npos));
        CHECK(ReadWholeFile(DataSetDistribution::ExternalPath()) ==
              (fault ? text : R"({"probList":[{"dataSet":"MASTER","prob":100}]})"));
    }
}

TEST_CASE_FIXTURE(Project, "the set being edited is the chosen one, else the one in use")
{
    Root::SetPostfix("");
    CHECK(MobileStorage::GetPostfix() == "MASTER");
    Root::SetPostfix("B");
    CHECK(MobileStorage::GetPostfix() == "B");
    // The chosen set wins although Root still has B in use.
    Preferences::SetText("RoriduRodedezuz.Postfix", "TEST");
    MobileStorage::SetProjectRootPath("/w/game");
    CHECK(LevelFiles(MobileStorage::GetBasePath()).PathOf(0) == "/w/game/levels/TEST/000_NORMAL/000_NORMAL/0.txt");
    // Without a project the sets lie in the preferences' folder under Data, not under levels.
    MobileStorage::SetProjectRootPath("");
    CHECK(MobileStorage::GetBasePath() == Preferences::DefaultFolder() / "Data/TEST");
}

TEST_CASE_FIXTURE(Project, "a set that can't be built keeps no other from it")
{
    MobileStorage::SetProjectRootPath(folder);
    DataSetDistribution::Instance().probList = {{"C", 0}, {"A", 50}, {"B", 50}};
    // MASTER comes first though probList lacks it, the others are sorted, and C counts even with a
    // chance of 0.
    CHECK(DataBuild::GetAllDataSetList() == std::vector<std::string>{"MASTER", "A", "B", "C"});
    // B is left without files. C comes after it in the list, so C's output shows that the build
    // went on after the failure.
    for (const char* name : {"MASTER", "A", "C"}) CHECK(LevelFiles(MobileStorage::GetBasePath(name)).MakeSet());
    CHECK_FALSE(DataBuild::JsonToJsonAndBinary(folder / "out"));
    CHECK(std::filesystem::exists(folder / "out/Data.Root.A.bin.bytes"));
    CHECK(std::filesystem::exists(folder / "out/Data.Root.C.bin.bytes"));
    CHECK(LevelFiles(MobileStorage::GetBasePath("B")).MakeSet());
    CHECK(DataBuild::JsonToJsonAndBinary(folder / "out"));
}

TEST_CASE_FIXTURE(LevelSet,
                  "texts of the set being edited are written, moved and copied, and names stay in their folder")
{
    MobileStorage::SetProjectRootPath(folder);
    const std::string base = "levels/MASTER/";
    CHECK(MobileStorage::WriteText(0, "zero"));
    CHECK(Get(base + levels + "0.txt") == "zero");
    CHECK(MobileStorage::WriteText({"itemUnlockLevel", "", ""}, "unlock"));
    CHECK(Get(base + "itemUnlockLevel.txt") == "unlock");
    CHECK(MobileStorage::MoveFile(0, 7));
    CHECK_FALSE(MobileStorage::IsExistFile(0));
    CHECK(MobileStorage::ReadText(7) == "zero");
    // An existing target is not overwritten: the move fails with one error, and 7 stays where it
    // is for the copy below.
    CHECK_FALSE(MobileStorage::MoveFile(7, {"itemUnlockLevel", "", ""}));
    CHECK(errors.size() == 1);
    CHECK(MobileStorage::WriteTextToAbsPath("notes/today", "rain"));
    Put(base + "notes/x.csv", "");
    CHECK(MobileStorage::CopyFolder(folder / base, folder / "copy", ".txt"));
    CHECK(Get("copy/" + levels + "7.txt") + Get("copy/notes/today.txt") == "zerorain");
    CHECK_FALSE(std::filesystem::exists(folder / "copy/notes/x.csv"));
    CHECK(MobileStorage::DeleteFile(7));
    // Deleting what is already gone counts as success.
    CHECK(MobileStorage::DeleteFile(7));
    CHECK_FALSE(MobileStorage::ReadText(7));

    // Each of the three parts of a LevelPath is tried as a way out of the folder; the answer is an
    // empty path.
    for (const LevelPath& outside : {LevelPath("../x"), LevelPath("x", ".."), LevelPath("x", "", "/tmp")}) {
        CHECK(MobileStorage::MakeFilePath(outside).empty());
        CHECK_FALSE(MobileStorage::WriteText(outside, ""));
    }
    for (const char* outside : {"../x", "/tmp/x", "a/../../x"})
        CHECK_FALSE(MobileStorage::WriteTextToAbsPath(outside, ""));
    // Three digits at least, the sign not counted and longer numbers uncut: 007, -007 and 1234
    // joined.
    CHECK(MobileStorage::MakeZeroPadded(7) + MobileStorage::MakeZeroPadded(-7) + MobileStorage::MakeZeroPadded(1234) ==
          "007-0071234");
}

TEST_CASE_FIXTURE(Project, "folders are made beside the player's own files, with those above them")
{
    const std::filesystem::path made = folder / "a/b";
    CHECK(MobileDirectory::CreateDirectory(made));
    CHECK(MobileDirectory::Exists(made));
    CHECK_FALSE(MobileFile::Exists(made));
    Put("file", "");
    // A plain file stands where a parent folder is needed.
    CHECK_FALSE(MobileDirectory::CreateDirectory(folder / "file/below"));
    CHECK(errors.size() == 1);
}
