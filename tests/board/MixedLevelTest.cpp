#include <doctest/doctest.h>

#include "tests/QuietLog.h"
#include "tests/board/BoardFixture.h"

using namespace quillow;

namespace {

// A full board with all kinds of blocks and layers wherever chance puts them.
LevelData MixedLevel()
{
    constexpr int side = 9;
    LevelData level;
    level.stage = 9;
    level.touchLimit = 1000;
    level.rate = {1, 1, 1, 1, 0, 0};
    level.layerInfo.resize(side * side);
    level.blockInfo.resize(side * side, MakeBlock(BlockType::NORMAL));
    const auto blockAt = [&](Point p) -> BlockInfo& { return level.blockInfo[size_t(p.y + p.x * side)]; };
    for (int i = 0; i < 30; ++i) {
        const KindRow& kind = BlockKinds::All()[size_t(gameRandom.Below(int(BlockKinds::All().size())))];
        if (kind.isNeighbor || kind.kind.type == BlockType::NONE) continue;
        const Point p{gameRandom.Between(1, side - 2), gameRandom.Between(1, side - 2)};
        const int life = gameRandom.Between(kind.leastLife, std::min(kind.greatestLife, kind.leastLife + 2));
        const BlockInfo block = MakeBlock(kind.kind, life, BlockColor(gameRandom.Below(5)));
        blockAt(p) = block;
        for (const Point other : BlockKinds::OtherCells(block))
            blockAt({p.x + other.x, p.y + other.y}) = MakeBlock(kind.neighbor, 0, BlockColor(block.blockColor));
        MissionInfo mission;
        mission.missionType = int(MissionType::PIECE);
        mission.type = int(kind.kind.type);
        mission.detailType = kind.kind.detail;
        mission.missionCount = gameRandom.Between(1, 5);
        if (level.missionInfo.size() < 3) level.missionInfo.push_back(mission);
    }
    MissionInfo bubbles;
    bubbles.missionType = int(MissionType::LAYER);
    bubbles.type = int(LayerType::FIX_MATCH_COVER);
    bubbles.missionCount = 5;
    level.missionInfo.push_back(bubbles);
    for (int i = 0; i < 12; ++i) {
        constexpr std::array types{LayerType::FIX_MATCH_COVER, LayerType::EMPTY, LayerType::FIX_AROUND_COVER};
        level.layerInfo[size_t(gameRandom.Below(side * side))].layerType = int(types[size_t(i % 3)]);
    }
    return level;
}

std::string FaultOf(const BlockGrid& grid)
{
    for (const Point p : AllCells()) {
        const BlockHandler* block = grid.Block(p);
        if (!block) continue;
        if (block->point != p) return p.ToString() + " holds a block of another cell";
        if (block->GetNode().LocalPosition() != Coordinate::PositionByOrder(p)) return p.ToString() + " shows none";
    }
    return "";
}

}  // namespace

TEST_CASE_FIXTURE(BoardFixture, "boards with all kinds of blocks always come to rest")
{
    const QuietLog quiet;  // Chance makes half pieces, too.
    for (int seed = 1; seed <= 60; ++seed) {
        CAPTURE(seed);
        gameRandom.Seed(uint64_t(seed));
        level = MixedLevel();
        puzzle->LoadLevel(level);
        for (int hit = 0; hit < 30; ++hit) {
            CAPTURE(hit);
            const Point p{gameRandom.Below(9), gameRandom.Below(9)};
            BlockHandler* block = Grid().ExtantBlock(p);
            if (!block) continue;
            if (block->Type() == BlockType::NORMAL)
                Crush(p);
            else if (Grid().CanDestroyWithSpecialBlock(p))
                puzzle->DestroyBlock(*block);
            puzzle->MoveBlock();
            Settle();
            REQUIRE(puzzle->IsSettled());
            REQUIRE(FaultOf(Grid()) == "");
        }
    }
}
