#include <doctest/doctest.h>

#include "tests/RunAndKill.h"
#include "tests/level_data/LevelSet.h"

using namespace quillow;

namespace {

// Levels are told apart by their moves.
LevelData Level(int moves)
{
    LevelData level;
    level.touchLimit = moves;
    return level;
}

// "0:5 1:7" are two levels with five and seven moves.
std::string Show(const LevelSet& set)
{
    std::string text;
    for (const auto* name : {"0", "1", "2", "3", "4"}) {
        const std::string level = set.Get(set.levels + name + ".txt");
        const size_t moves = level.find("touchLimit");
        if (moves != level.npos) text += name + std::string(":") + level.substr(moves + 13, 1) + " ";
    }
    return text;
}

}  // namespace

TEST_CASE("levels are inserted, deleted and swapped, or all stays as it was")
{
    struct Case {
        std::string what;
        std::function<void(LevelSet&)> prepare;
        std::function<bool(const LevelFiles&)> change;
        bool isDone;
        const char* after;  // Before: "0:5 1:6 2:7 "
    };
    const auto nothing = [](LevelSet&) {};
    const auto insert = [](const LevelFiles& files) { return files.Insert(1, Level(9)); };
    const auto swap = [](const LevelFiles& files) { return files.Swap(0, 2); };
    const auto remove = [](const LevelFiles& files) { return files.Delete(0); };
    // Something that is no level stands where the last one would go.
    const auto block = [](LevelSet& set) { set.Put(set.levels + "3.txt/x", ""); };
    const Case cases[] = {
        {"insert", nothing, insert, true, "0:5 1:9 2:6 3:7 "},
        {"insert at the end", nothing, [](auto& files) { return files.Insert(3, Level(9)); }, true, "0:5 1:6 2:7 3:9 "},
        {"insert after a gap", nothing, [](auto& files) { return files.Insert(4, Level(9)); }, false, "0:5 1:6 2:7 "},
        {"insert without room", block, insert, false, "0:5 1:6 2:7 "},
        {"swap", nothing, swap, true, "0:7 1:6 2:5 "},
        {"swap with none", nothing, [](auto& files) { return files.Swap(0, 3); }, false, "0:5 1:6 2:7 "},
        {"delete", nothing, remove, true, "0:6 1:7 "},
        {"delete the last", nothing, [](auto& files) { return files.Delete(2); }, true, "0:5 1:6 "},
        {"delete none", nothing, [](auto& files) { return files.Delete(3); }, false, "0:5 1:6 2:7 "},
        {"split without room",
         [&](LevelSet& set) {
             block(set);
             set.Put(set.levels + "levelData.txt", "[{}, {}, {}, {}]");
         },
         [](auto& files) { return files.Split(); }, false, "0:5 1:6 2:7 "},
        {"delete before a gap", [](LevelSet& set) { set.files.Write(4, Level(8)); }, remove, true, "0:6 1:7 4:8 "},
    };
    for (const Case& test : cases) {
        CAPTURE(test.what);
        LevelSet set;
        for (int i = 0; i < 3; ++i) set.files.Write(i, Level(5 + i));
        test.prepare(set);
        CHECK(test.change(set.files) == test.isDone);
        CHECK(Show(set) == test.after);
    }
}

TEST_CASE("a kill at any step of a change loses no level")
{
    bool wasKilled = true, isChanged = false;
    for (int stops = 0; wasKilled; stops += 7) {
        CAPTURE(stops);
        REQUIRE(stops < 2000);
        LevelSet set;
        for (int i = 0; i < 3; ++i) set.files.Write(i, Level(5 + i));
        wasKilled = RunAndKill(stops, [&] { set.files.Insert(1, Level(9)); });
        const LevelFiles nextStart(set.folder);
        const std::string after = Show(set);
        isChanged = after == "0:5 1:9 2:6 3:7 ";
        CHECK((isChanged || after == "0:5 1:6 2:7 "));
        CHECK(std::distance(std::filesystem::directory_iterator(set.folder / "000_NORMAL"), {}) == 1);
    }
    CHECK(isChanged);
}

TEST_CASE_FIXTURE(LevelSet, "a level is read from a file of any tool")
{
    Put(levels + "0.txt", "{\"touchLimit\": 5, \"widht\": 7, \"tutorial\": [{\"touchType\": \"BUTTON\"}]}");
    LevelData level;
    CHECK(files.Read(0, level));
    CHECK(level.tutorial.at(0).touchType == TutorialModel::TutorialTouchType::BUTTON);
    CHECK_FALSE(files.Read(1, level));
    CHECK(level.touchLimit == 0);
    CHECK(errors == std::vector<std::string>{"There is no file " + files.PathOf(1).string()});
}

TEST_CASE_FIXTURE(LevelSet, "splitting writes the listed levels over those that stand there")
{
    for (int i = 0; i < 3; ++i) files.Write(i, Level(5 + i));
    CHECK_FALSE(files.Split());
    Put(levels + "levelData.txt", R"([{"key": "0", "stage": 7, "touchLimit": 1}, {"touchLimit": 2}])");
    CHECK(files.Split());
    CHECK(Show(*this) == "0:1 1:2 2:7 ");
    CHECK(Get(levels + "0.txt").starts_with("{\n\t\"stage\": 0,\n\t\"touchLimit\": 1,\n"));
}

TEST_CASE_FIXTURE(LevelSet, "the levels that unlock items are made with the first level")
{
    CHECK_FALSE(files.ReadOrMakeUnlockLevel());
    CHECK(errors == std::vector<std::string>{"You MUST have more then one 'Level Data' at least."});
    files.Write(0, Level(5));
    CHECK(files.ReadOrMakeUnlockLevel()->shuffle == 18);
    ItemUnlockLevel items;
    items.drill = 3;
    CHECK(files.WriteUnlockLevel(items));
    CHECK(files.ReadOrMakeUnlockLevel()->drill == 3);
}
