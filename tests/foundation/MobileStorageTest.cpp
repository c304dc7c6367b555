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

TEST_CASE_FIXTURE(AssetFolder, "a list of sets that could not be read is never replaced")
{
    for (const char* damaged : {"{\"probList\": [", "{\"probList\": [{\"dataSet\": 7, \"prob\": 9}]}"}) {
        Write("DataSetDistribution.json", damaged);
        DataSetDistribution::ClearInstance();
        CHECK_FALSE(DataSetDistribution::Instance().Save(folder));
        CHECK(Resources::Read("DataSetDistribution.json") == damaged);
    }
}

TEST_CASE_FIXTURE(Project, "the set being edited is the chosen one, else the one in use")
{
    Root::SetPostfix("");
    CHECK(MobileStorage::GetPostfix() == "MASTER");
    Root::SetPostfix("B");
    CHECK(MobileStorage::GetPostfix() == "B");
    Preferences::SetText("RoriduRodedezuz.Postfix", "TEST");
    MobileStorage::SetProjectRootPath("/w/game");
    CHECK(LevelFiles(MobileStorage::GetBasePath()).PathOf(0) == "/w/game/levels/TEST/000_NORMAL/000_NORMAL/0.txt");
    MobileStorage::SetProjectRootPath("");
    CHECK(MobileStorage::GetBasePath() == Preferences::DefaultFolder() / "Data/TEST");
}

TEST_CASE_FIXTURE(Project, "all sets are built, up to the first that is damaged")
{
    MobileStorage::SetProjectRootPath(folder);
    DataSetDistribution::Instance().probList = {{"C", 0}, {"A", 50}, {"B", 50}};
    CHECK(DataBuild::GetAllDataSetList() == std::vector<std::string>{"MASTER", "A", "B", "C"});
    for (const char* name : {"MASTER", "A", "C"}) CHECK(LevelFiles(MobileStorage::GetBasePath(name)).MakeSet());
    CHECK_FALSE(DataBuild::JsonToJsonAndBinary(folder / "out"));
    CHECK(std::filesystem::exists(folder / "out/Data.Root.A.bin.bytes"));
    CHECK_FALSE(std::filesystem::exists(folder / "out/Data.Root.C.bin.bytes"));
    CHECK(LevelFiles(MobileStorage::GetBasePath("B")).MakeSet());
    CHECK(DataBuild::JsonToJsonAndBinary(folder / "out"));
}
