/*
 * Checks the rules that judge a level: which missions and star scores follow from a board, and
 * which faults are reported for it. The tests build a LevelData, through BoardOf or by hand for
 * the stars, and pass it to the static methods of LevelRules. Whole lists of results are compared,
 * so an extra message or another order fails too. Missions become short texts through TextOf,
 * while faults are compared as full sentences.
 */
#include <doctest/doctest.h>

#include "board/BlockTypes.h"
#include "editor/level/LevelRules.h"

using namespace quillow;

namespace {

// Fills the cells from index 0 along the rows, then resize pads both lists to the 81 cells of a 9
// by 9 board; a longer list would be cut there. The second rate is 0, which the colour test below
// needs for its red tile.
LevelData BoardOf(std::vector<BlockInfo> blocks, std::vector<LayerInfo> layers = {})
{
    LevelData level;
    for (size_t i = 0; i < blocks.size(); ++i) level.blockInfo.push_back(blocks[i]);
    for (size_t i = 0; i < layers.size(); ++i) level.layerInfo.push_back(layers[i]);
    level.blockInfo.resize(81);
    level.layerInfo.resize(81);
    level.rate = {10, 0, 10, 10, 10, 10};
    return level;
}

// Writes a mission as missionType.type.detailType, an x and the count, so three hits on blocker 9
// read "1.4.9x3 ". The space behind the last mission belongs to the expected texts too; no
// missions give an empty text.
std::string TextOf(const std::vector<MissionInfo>& missions)
{
    std::string text;
    for (const MissionInfo& mission : missions)
        text += std::to_string(int(mission.missionType)) + "." + std::to_string(mission.type) + "." +
                std::to_string(mission.detailType) + "x" + std::to_string(mission.missionCount) + " ";
    return text;
}

MissionInfo Piece(BlockKind kind, int count)
{
    return {
        .missionType = MissionType::PIECE, .type = int(kind.type), .detailType = kind.detail, .missionCount = count};
}

MissionInfo Cover(LayerType type, int count)
{
    return {.missionType = MissionType::LAYER, .type = int(type), .missionCount = count};
}

}  // namespace

TEST_CASE("missions follow from what stands on the board")
{
    using Blocker = BlockBlocker;
    const LayerInfo bubble{.layerType = LayerType::FIX_MATCH_COVER};
    struct Case {
        const char* what;
        LevelData level;
        const char* missions;
    };
    // In the first row the equal blockers at cells 0 and 3 are joined into 1.4.1x2, at the place
    // of the first. The large piece carries a 2 and is asked for 3 times, while the 99 in its
    // neighbour cell adds nothing.
    const Case cases[] = {
        {"each hit of a large piece counts, its other cells don't",
         BoardOf({MakeBlock(Blocker::FIX_LIFE3_AROUND), MakeBlock(Blocker::FIX_LIFE8_SQUARE_AROUND, 2),
                  MakeBlock(Blocker::FIX_LIFE8_SQUARE_AROUND_NEIGHBOR, 99), MakeBlock(Blocker::FIX_LIFE3_AROUND)},
                 {bubble, bubble}),
         "2.1.0x2 1.4.1x2 1.4.9x3 "},
        {"strawberries are one kind, open or not",
         BoardOf({MakeBlock(Blocker::AROUND_SWITCHING_CLOSE), MakeBlock(Blocker::AROUND_SWITCHING_OPEN)}), "1.4.17x2 "},
        {"a bubble machine asks for bubbles", BoardOf({MakeBlock(Blocker::FIX_NOLIFE_AROUND_SPAWNLAYER)}), "2.1.0x1 "},
        {"bubble gum asks for both", BoardOf({MakeBlock(Blocker::AROUND_SPAWNMULTILAYER)}), "2.1.0x0 1.4.38x1 "},
        {"a box asks for its chocoballs", BoardOf({MakeBlock(Blocker::FIX_NOLIFE_AROUND_SPAWNPIECE)}), "1.4.0x1 "},
        {"bubbles come first, then blocks as they stand there",
         BoardOf({MakeBlock(Blocker::FIX_LIFE3_AROUND), MakeBlock(BlockSinker::ARRIVE)}, {{}, bubble}),
         "2.1.0x1 1.4.1x1 1.3.0x1 "},
        {"tiles, items and houses are no targets",
         BoardOf({MakeBlock(BlockType::NORMAL), MakeBlock(BlockItem::BOMB), MakeBlock(Blocker::COOKIE_HOUSE, 2)}), ""},
    };
    for (const Case& row : cases) {
        INFO(row.what);
        CHECK(TextOf(LevelRules::AutoMission(row.level)) == row.missions);
    }
}

TEST_CASE("a mission must be within reach")
{
    using Blocker = BlockBlocker;
    const LayerInfo cage{.layerType = LayerType::FIX_AROUND_COVER};
    struct Case {
        const char* what;
        LevelData level;
        MissionInfo mission;
        // Empty when the mission can be fulfilled.
        std::string fault;  // Behind "Mission Error: ".
    };
    const Case cases[] = {
        {"three cages are three", BoardOf({}, {cage, cage, cage}), Cover(LayerType::FIX_AROUND_COVER, 3), ""},
        {"and not four", BoardOf({}, {cage, cage, cage}), Cover(LayerType::FIX_AROUND_COVER, 4),
         "4 Cage, but the board gives 3"},
        {"a toaster gives without end", BoardOf({MakeBlock(Blocker::FIX_NOLIFE_AROUND_COLLECT)}),
         Piece(Blocker::FIX_NOLIFE_AROUND_COLLECT, 50), ""},
        {"tiles fall in", BoardOf({}), Piece(BlockType::NORMAL, 99), ""},
        {"one muffin is not two", BoardOf({MakeBlock(Blocker::LIFE2_AROUND)}), Piece(Blocker::LIFE2_AROUND, 2),
         "2 Muffin, but the board gives 1"},
        {"items on the board don't count", BoardOf({MakeBlock(BlockItem::BOMB)}), Piece(BlockItem::BOMB, 1),
         "1 Bomb, but the board gives 0"},
        {"what is unknown never comes", BoardOf({}), Piece({BlockType::BLOCKER, 999}, 1),
         "1 block 4.999, but the board gives 0"},
    };
    // Each row is copied, because the mission is still to be put into its level and the table is
    // const.
    for (Case row : cases) {
        INFO(row.what);
        row.level.missionInfo = {row.mission};
        std::vector<std::string> faults;
        if (!row.fault.empty()) faults.push_back("Mission Error: " + row.fault);
        CHECK(LevelRules::LevelCheckMission(row.level) == faults);
    }
    LevelData level = BoardOf({});
    level.missionInfo = {Piece(BlockItem::BOMB, 1)};
    SpawnInfo rule;
    rule.blockType = BlockType::ITEM;
    rule.detailType = int(BlockItem::BOMB);
    // The board holds no bomb and the mission wants one, so it has to come from the spawn rule.
    // With a count of 0 the rule supplies none and the fault stays; with 1 the fault is gone.
    for (const int count : {0, 1}) {
        rule.spawnCount = count;
        level.spawnInfo = {rule};
        CHECK(LevelRules::LevelCheckMission(level).empty() == (count > 0));
    }
}

TEST_CASE("stars ask for more points the more moves there are")
{
    // The third score adds about 700 points a move, and the table pins the exact whole number: 20
    // moves give 14000, but 9 give 6299 rather than 6300. For 9 moves the three scores are thus
    // 1000, 4600 and 7299.
    const std::pair<int, int> cases[] = {{1, 700}, {9, 6299}, {13, 9099}, {20, 14000}, {25, 17500}, {99, 69299}};
    for (const auto& [moves, points] : cases) {
        LevelData level;
        level.touchLimit = moves;
        level.missionInfo = {Piece(BlockType::NORMAL, 100)};
        CHECK(LevelRules::AutoStarCount(level) == std::vector{1000, 1000 + 400 * moves, 1000 + points});
    }
}

TEST_CASE("colours need a rate, and stars points")
{
    // The tile at index 1 stands in row 0, column 1, and its red meets the rate of 0 from BoardOf.
    // The first tile is made without naming a colour and must pass.
    LevelData level = BoardOf({MakeBlock(BlockType::NORMAL), MakeBlock(BlockType::NORMAL, 0, BlockColor::RED)});
    level.starCondition = {0, 5, 9};
    CHECK(LevelRules::CheckVaild(level) ==
          std::vector<std::string>{"Color Not Vaild: [0,1] is Red, whose rate is 0", "Star Not Vaild: star1 is 0"});
}

TEST_CASE("half a large sinker at the edge is found, and too many moves")
{
    LevelData level = BoardOf({});
    // The root is the upper left cell of a 2 by 2 square; the cells to the right, below and
    // diagonal are 1, 9 and 10 further on. Cells past 80 are skipped, so root 72, in row 8 and
    // column 0, gets a right neighbour but no lower half.
    const auto put = [&](size_t root) {
        level.blockInfo[root] = MakeBlock(BlockSinker::SQUARE_ARRIVE);
        for (const size_t cell : {root + 1, root + 9, root + 10})
            if (cell < 81) level.blockInfo[cell] = MakeBlock(BlockSinker::BIGSINKER_NEIGHBOR);
    };
    put(0);
    level.touchLimit = 99;
    CHECK(LevelRules::CheckFinished(level).empty());
    // The whole sinker at 0 stays on the board, so the expected list also shows that it is not
    // reported.
    put(72);
    level.touchLimit = 100;
    CHECK(LevelRules::CheckFinished(level) ==
          std::vector<std::string>{"Move Error: 100, 99 at most", "Big Bunny Error: [8,0]"});
}
