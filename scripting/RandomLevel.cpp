/*
 * Fills a LevelData from random draws, all within the constructor of a short-lived builder. The
 * order of its steps matters: size and colour rates come first, layers next, then blocks, which
 * look at the layers, then missions, which pick from the filled cells. Spawn rules follow, and
 * last of all LevelCheck trims missions and rules, for which it needs the finished level. The
 * draws come from the Random that is passed in, so adding, dropping or moving one changes the
 * level that a given seed leads to.
 */
#include "scripting/RandomLevel.h"

#include <algorithm>

#include "board/BlockKinds.h"
#include "board/LevelCheck.h"
#include "engine/data/Random.h"

namespace quillow {
namespace {

// An exclusive bound: DrawBlock draws 0 to 3 and then clamps to what the kind allows.
constexpr int mostLives = 4;

class RandomLevel {
public:
    explicit RandomLevel(Random& chance) : chance(chance)
    {
        level.stage = chance.Below(30);
        level.touchLimit = chance.Between(1, 25);
        level.width = chance.Between(3, 9);
        level.height = chance.Between(3, 9);
        level.cascade = chance.Below(3) * 20;
        level.isNotRunFirstShuffle = Happens(20);
        level.starCondition = {1000, 5000, 20000};
        // A colour comes to the board with a chance of 60 percent; a rate of 0 keeps it away.
        for (int i = 0; i < colorCount; ++i) level.rate.push_back(Happens(60) ? chance.Between(5, 50) : 0);
        // At least one rate must be above zero, or DrawColor would never leave its loop.
        level.rate[size_t(chance.Below(colorCount))] = 10;
        PlaceLayers();
        PlaceBlocks();
        AddMissions();
        while (Happens(30)) AddSpawnRule();
        LimitMissions();
    }

    LevelData level;

private:
    bool Happens(int percent) { return chance.Below(100) < percent; }
    // Cells are stored column after column. With a height of 9, the cell at x 2 and y 3 has the
    // index 3 + 2 * 9 = 21. Blocks use the same index, so one number finds both in AddMissions.
    LayerInfo& Layer(int x, int y) { return level.layerInfo[size_t(y + x * level.height)]; }
    BlockInfo& Block(int x, int y) { return level.blockInfo[size_t(y + x * level.height)]; }

    void PlaceLayers()
    {
        level.layerInfo.resize(size_t(level.width * level.height));
        // Each share is 0, 10 or 20 percent, so together they take 60 at most and the other draws
        // leave a cell without a layer. With holes at 10, cages at 20 and no bubbles, a draw of 9
        // makes a hole, 10 to 29 a cage, and 30 or more nothing.
        const int holes = chance.Below(3) * 10, cages = chance.Below(3) * 10, bubbles = chance.Below(3) * 10;
        for (LayerInfo& layer : level.layerInfo) {
            const int drawn = chance.Below(100);
            if (drawn < holes)
                layer.layerType = LayerType::EMPTY;
            else if (drawn < holes + cages)
                layer.layerType = LayerType::FIX_AROUND_COVER;
            else if (drawn < holes + cages + bubbles)
                layer.layerType = LayerType::FIX_MATCH_COVER;
            if (layer.layerType != LayerType::NONE) layer.layerLife = chance.Below(3);
        }
        if (Happens(20)) PlaceFoodCover();
    }

    void PlaceFoodCover()
    {
        // Left and bottom stop one short of the edge, so that right and top still have a cell to
        // go to: the cover spans at least two by two cells. In a width of 3, left is 0 or 1 and
        // right at most 2. It replaces the layers drawn before, holes included.
        const int left = chance.Below(level.width - 1), bottom = chance.Below(level.height - 1);
        LayerInfo cover;
        cover.layerType = LayerType::FOODCOVER;
        cover.layerLife = chance.Between(1, 20);
        cover.layerColor = DrawColor();
        const int right = chance.Between(left + 1, level.width - 1), top = chance.Between(bottom + 1, level.height - 1);
        for (int x = left; x <= right; ++x)
            for (int y = bottom; y <= top; ++y) Layer(x, y) = cover;
    }

    void PlaceBlocks()
    {
        level.blockInfo.resize(level.layerInfo.size());
        const int share = chance.Below(5) * 15;  // Of other blocks than normal ones.
        for (int x = 0; x < level.width; ++x)
            for (int y = 0; y < level.height; ++y) {
                // A free cell is asked for twice, since Place may fill this one or refuse, and a
                // larger piece set from an earlier cell may already reach into it.
                if (IsFree({x, y}) && Happens(share)) Place({x, y}, DrawBlock());
                const bool isCage = Layer(x, y).layerType == LayerType::FIX_AROUND_COVER;
                // A cage is given a block whenever its cell is still free; other free cells stay
                // open in 5 of 100 cases.
                if (IsFree({x, y}) && (isCage || Happens(95))) Block(x, y) = MakeBlock(BlockType::NORMAL);
            }
    }

    BlockColor DrawColor()  // One that comes to the board.
    {
        int color = 0;
        // Rates count from 0 and colours from 1: index 2 gives BlockColor 3.
        do color = chance.Below(colorCount);
        while (level.rate[size_t(color)] == 0);
        return BlockColor(color + 1);
    }

    BlockInfo DrawBlock()
    {
        const auto kinds = BlockKinds::All();
        const KindRow* kind = nullptr;
        // Parts are drawn again, because they stand on the board only beside their main cell,
        // where Place puts them.
        do kind = &kinds[size_t(chance.Below(int(kinds.size())))];
        while (kind->isPart);
        // For a kind that allows 1 to 2 lives, a draw of 0 becomes 1 and a draw of 3 becomes 2.
        const int life = std::clamp(chance.Below(mostLives), kind->leastLife, kind->greatestLife);
        // A Rect carries 0 or 1 in its colour field, drawn without a look at the rates.
        if (kind->shape == PieceShape::Rect) return MakeBlock(kind->kind, life, BlockColor(chance.Below(2)));
        const bool hasColor = kind->shape == PieceShape::Bottle || Happens(80);
        return MakeBlock(kind->kind, life, hasColor ? DrawColor() : BlockColor::RANDOM);
    }

    // Only where the whole piece finds room.
    void Place(Point p, const BlockInfo& block)
    {
        const std::vector<Point> others = BlockKinds::OtherCells(block);
        const auto at = [&](Point offset) { return Point{p.x + offset.x, p.y + offset.y}; };
        const auto isCovered = [&](Point cell) { return Layer(cell.x, cell.y).layerType == LayerType::FOODCOVER; };
        // IsFree comes first because it checks the bounds; the layer lookup after it would
        // otherwise read outside the list. A piece must lie wholly under the food cover or wholly
        // outside it.
        const auto hasRoom = [&](Point offset) { return IsFree(at(offset)) && isCovered(at(offset)) == isCovered(p); };
        // Nothing is written before all cells have passed, so a refused piece leaves the board as
        // it was. A piece of one cell has no others and passes at once.
        if (!std::ranges::all_of(others, hasRoom)) return;
        Block(p.x, p.y) = block;
        for (const Point offset : others)
            Block(at(offset).x, at(offset).y) = MakeBlock(BlockKinds::Get(block).neighbor, 0, block.blockColor);
    }

    bool IsFree(Point p)
    {
        return p.x >= 0 && p.x < level.width && p.y >= 0 && p.y < level.height &&
               Layer(p.x, p.y).layerType != LayerType::EMPTY && Block(p.x, p.y).blockType == BlockType::NONE;
    }

    // For what stands on the board, and for colours.
    void AddMissions()
    {
        for (int i = chance.Between(1, 4); i > 0; --i) {
            MissionInfo mission;
            mission.missionCount = chance.Between(1, 30);
            const size_t cell = size_t(chance.Below(int(level.blockInfo.size())));
            const BlockInfo& block = level.blockInfo[cell];
            const LayerType layer = level.layerInfo[cell].layerType;
            if (Happens(30) && layer != LayerType::NONE && layer != LayerType::EMPTY) {
                mission.missionType = MissionType::LAYER;
                mission.type = int(layer);
            } else {
                mission.missionType = MissionType::PIECE;
                // An open cell or a mere part cannot be a goal of its own, so it turns into a
                // mission for normal blocks.
                const bool isCounted = block.blockType != BlockType::NONE && !BlockKinds::Get(block).isPart;
                mission.type = int(isCounted ? block.blockType : BlockType::NORMAL);
                mission.detailType = isCounted ? block.detailType : 0;
                if (mission.type == int(BlockType::NORMAL))
                    mission.blockColor = BlockColor(chance.Between(0, colorCount));
                else if (Happens(30))
                    mission.blockColor = Happens(50) ? block.blockColor : DrawColor();
            }
            level.missionInfo.push_back(mission);
        }
    }

    // To what the level gives.
    void LimitMissions()
    {
        const LevelCheck check(level);
        for (MissionInfo& mission : level.missionInfo) {
            // A wish for 25 where the level supplies 12 becomes 12. Where it supplies nothing, ten
            // normal blocks take the mission's place.
            mission.missionCount = std::min(mission.missionCount, check.SupplyFor(mission));
            if (mission.missionCount > 0) continue;
            mission = {.missionType = MissionType::PIECE, .type = int(BlockType::NORMAL), .missionCount = 10};
        }
        // Copied out first, since the LevelCheck is gone after this statement and the list it was
        // made from is overwritten in the next.
        const std::vector<SpawnInfo> rules = LevelCheck(level).spawnRules;
        level.spawnInfo.assign(rules.begin(), rules.end());  // Without columns into which none can fall.
    }

    void AddSpawnRule()
    {
        const BlockInfo block = DrawBlock();
        // Only pieces of one cell can be spawned. Another draw adds no rule, and the constructor's
        // loop simply rolls on.
        if (BlockKinds::Get(block).shape != PieceShape::Single) return;
        SpawnInfo rule;
        rule.blockType = block.blockType;
        rule.detailType = block.detailType;
        rule.blockColor = block.blockColor;
        rule.blockLife = block.blockLife;
        rule.min = chance.Below(3);
        // The range is never upside down: min is 0 to 2, and max lies 0 to 3 above it.
        rule.max = rule.min + chance.Below(4);
        rule.spawnCount = chance.Between(1, 3);
        rule.interval = chance.Below(4);
        while (Happens(30)) rule.cols.push_back(chance.Below(level.width));
        level.spawnInfo.push_back(rule);
    }

    Random& chance;
};

}  // namespace

LevelData MakeRandomLevel(Random& chance)
{
    return std::move(RandomLevel(chance).level);
}

}  // namespace quillow
