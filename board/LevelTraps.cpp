// What could keep a level from ever being won: something that stays for ever, or a mission for more than can come.
// Also missions for nothing, and a board on which only tools help.
#include <algorithm>
#include <array>

#include "board/BlockKinds.h"
#include "board/LevelCheck.h"

namespace quillow {
namespace {

// Far above the 9999 to which a mission's count is limited, so an endless supply is never too
// small.
constexpr int endless = 1'000'000;

}  // namespace

// Works on the lists that the constructor has limited, and returns its lines without adding them
// to problems. It needs a Play check, as missions and spawn rules are empty after an Edit one.
std::vector<std::string> LevelCheck::FindTraps() const
{
    std::vector<std::string> traps;
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y)
            if (const char* trap = TrapAt({x, y})) traps.push_back(Line(trap, Point{x, y}));
    FindSpawnTraps(traps);
    if (!HasFirstMove()) traps.push_back(Line("no first move without a tool"));
    // The projection takes each count as a bool, so this holds when all are 0. A level without
    // missions is left to ReadMissions.
    if (!missions.empty() && std::ranges::none_of(missions, &MissionInfo::missionCount))
        traps.push_back(Line("nothing is left to do"));
    for (const MissionInfo& mission : missions) {
        const int supply = SupplyFor(mission);
        const std::string text = "a mission for " + std::to_string(mission.missionCount) + " of " + NameOf(mission);
        // Five asked for and a supply of three is a trap. A count of 0 always has enough, and is a
        // trap only if nothing can raise it later.
        if (supply < mission.missionCount)
            traps.push_back(Line(text + ", of which there are only " + std::to_string(supply)));
        else if (mission.missionCount == 0 && !IsStillToCome(mission))
            traps.push_back(Line(text + ", which is done from the start"));
    }
    return traps;
}

// Gives the first trap that fits, or null. Point p must be on the board.
const char* LevelCheck::TrapAt(Point p) const
{
    const LayerType layer = Layer(p)->layerType;
    const BlockInfo& block = *Block(p);
    const KindRow& kind = BlockKinds::Get(block);
    const auto isCloth = [this](Point cell) { return Layer(cell) && Layer(cell)->layerType == LayerType::FOODCOVER; };
    // In a rectangular cloth only the cell at its lowest left has no cloth to the left or below,
    // and its colour stands for the whole.
    const bool isCorner = isCloth(p) && !isCloth({p.x - 1, p.y}) && !isCloth({p.x, p.y - 1});  // Once for a cloth.
    if (isCorner && !Comes(Layer(p)->layerColor)) return "a cloth for a colour that never comes";
    // Looks from the bubble's own cell up to the top row, since blocks come from above.
    if (layer == LayerType::FIX_MATCH_COVER && IsAsked(MissionType::LAYER, int(layer)) &&
        IsClosed(p.x, p.y, height - 1))
        return "a bubble that no block may reach";
    // Parts are passed over, so that a bottle gives one line and not one for each cell.
    if (kind.shape == PieceShape::Bottle && !kind.isPart && !Comes(block.blockColor))
        return "a bottle for a colour that never comes";
    if (block.blockType != BlockType::SINKER) return nullptr;
    if (!IsAsked(MissionType::PIECE, int(BlockType::SINKER))) return "a sinker that no mission asks for";
    // Row 0 is the ground, so all rows from there to the sinker must be open.
    return IsClosed(p.x, 0, p.y) ? "a sinker that cannot reach the ground" : nullptr;
}

// Neither the detail nor the count of the mission matters here.
bool LevelCheck::IsAsked(MissionType missionType, int type) const
{
    return std::ranges::any_of(missions, [&](const MissionInfo& mission) {
        return mission.missionType == missionType && mission.type == type;
    });
}

// An item or two tiles of one colour that touch; or any two that do once all have fallen, for these can change theirs.
bool LevelCheck::HasFirstMove() const
{
    // By colour as they stand, and under RANDOM all of them once they have fallen.
    std::array<std::vector<Point>, size_t(BlockColor::COUNT)> tiles;
    // The list under RANDOM holds places where a tile will lie, whatever its colour. A tile that
    // is RANDOM itself is found only there.
    std::vector<Point>& fallen = tiles[size_t(BlockColor::RANDOM)];
    // Plays the fall column by column from the bottom. With a tile in row 1 between empty rows 0
    // and 2, free is {0, 1} at the tile, which falls to 0. Then free is {1}, later {1, 2}, and
    // both are filled from above.
    for (int x = 0; x < width; ++x) {
        std::vector<Point> free;  // Cells into which what comes from above falls, the lowest first.
        for (int y = 0; y < height; ++y) {
            const Point p{x, y};
            if (!IsCell(p)) continue;
            const BlockInfo& block = *Block(p);
            const KindRow& kind = BlockKinds::Get(block);
            const LayerType layer = Layer(p)->layerType;
            if (layer == LayerType::FIX_AROUND_COVER || layer == LayerType::FOODCOVER ||
                kind.rule().IsFixedBlock(block) || kind.shape != PieceShape::Single) {
                // Nothing from above gets past this cell, so the free cells below it stay empty
                // and must not count as filled.
                free.clear();
                continue;
            }
            // An item is a move by itself. The test above comes first, because one in a cage or
            // under a cloth doesn't count.
            if (block.blockType == BlockType::ITEM) return true;
            free.push_back(p);
            // The cell stays in free, for the next block above it to fall into.
            if (block.blockType == BlockType::NONE) continue;
            if (block.blockType == BlockType::NORMAL) {
                fallen.push_back(free.front());
                if (block.blockColor != BlockColor::RANDOM) tiles[size_t(block.blockColor)].push_back(p);
            }
            // Blocks other than tiles take up the lowest free cell too, though they are not noted
            // as tiles.
            free.erase(free.begin());
        }
        // What is still free at the top is reckoned as filled with new tiles.
        fallen.insert(fallen.end(), free.begin(), free.end());
    }
    // Looking right and up is enough, as in each touching pair one is the left or the lower. Lists
    // are searched one by one, so tiles of different colours don't pair as they stand.
    return std::ranges::any_of(tiles, [](const std::vector<Point>& some) {
        return std::ranges::any_of(some, [&](Point p) {
            return std::ranges::count(some, Point{p.x + 1, p.y}) + std::ranges::count(some, Point{p.x, p.y + 1}) > 0;
        });
    });
}

// Bubbles that gum will make are asked for by a mission for none.
bool LevelCheck::IsStillToCome(const MissionInfo& mission) const
{
    // Mission::IncreaseBubbleMission can set such a count above 0 later. Only gum on the board
    // counts here, not gum from a spawn rule.
    return mission.missionType == MissionType::LAYER && LayerType(mission.type) == LayerType::FIX_MATCH_COVER &&
           Holds(BlockBlocker::AROUND_SPAWNMULTILAYER);
}

// The cells to which new blocks come, whatever the player does.
int LevelCheck::CountOpenCells() const
{
    int count = 0;
    for (int x = 0; x < width; ++x)
        for (int y = height - 1; y >= 0; --y) {
            // A hole is passed and doesn't end the column, as blocks fall through it.
            if (!IsCell({x, y})) continue;
            // The first cloth, staying block or bottle from the top ends the column. With a
            // bottle's top in row 4 of 9, at most rows 5 to 8 count.
            const KindRow& kind = BlockKinds::Get(*Block({x, y}));
            if (Layer({x, y})->layerType == LayerType::FOODCOVER || kind.isSpawner || kind.shape == PieceShape::Bottle)
                break;
            count += kind.takesItems;  // Else the player may have nothing to make room with.
        }
    return count;
}

void LevelCheck::FindSpawnTraps(std::vector<std::string>& traps) const
{
    const int openCells = CountOpenCells();
    if (openCells == 0) traps.push_back(Line("no column lets new blocks in"));
    int taken = 0;
    for (const SpawnInfo& rule : spawnRules) {
        const BlockKind block(rule.blockType, rule.detailType);
        const KindRow& kind = BlockKinds::Get(block);
        if (!*kind.sprite && !kind.view)
            traps.push_back(Line("a spawn rule for " + NameOf(block) + ", which has no picture"));
        if (kind.isSpawner) traps.push_back(Line("a spawn rule for " + NameOf(block) + ", which stays for ever"));
        // Such a block needs a hit of its own colour. Those with a drawn or changing colour are
        // passed over, as they may still get one that comes.
        if (kind.around == AroundHit::SameColor && !kind.changesColor && rule.spawnColor == SpawnColor::DEFAULT &&
            rule.blockColor != BlockColor::RANDOM && !Comes(rule.blockColor))
            traps.push_back(Line("a spawn rule for " + NameOf(block) + " of a colour that never comes"));
        if (block.type == BlockType::SINKER && !IsAsked(MissionType::PIECE, int(BlockType::SINKER)))
            traps.push_back(Line("a spawn rule for " + NameOf(block) + ", for which no mission asks"));
        if (block == BlockBlocker::AROUND_SPAWNMULTILAYER &&
            IsAsked(MissionType::LAYER, int(LayerType::FIX_MATCH_COVER)))
            traps.push_back(Line("a spawn rule for " + NameOf(block) + ", which brings ever more bubbles"));
        taken += CellsTakenBy(rule);
    }
    // Without taken > 0, a board with no open cells and no limited rules would be reported here as
    // well as above.
    if ((taken > 0 && taken >= openCells) || std::ranges::any_of(spawnRules, [&](auto& rule) { return Fills(rule); }))
        traps.push_back(Line("the spawn rules leave no room for tiles"));
}

int LevelCheck::CellsTakenBy(const SpawnInfo& rule) const
{
    const bool isFixed = BlockKinds::Get({rule.blockType, rule.detailType}).isFixed;
    // With a max of 3 and a height of 9, a fixed block is reckoned at 27 cells and another at 3. A
    // rule with a spawnCount of 0 takes none.
    return rule.spawnCount > 0 ? rule.max * (isFixed ? height : 1) : 0;  // A fixed one closes its column.
}

// Whether the rule's columns may hold nothing else some day, with what other rules bring to these alone.
bool LevelCheck::Fills(const SpawnInfo& rule) const
{
    const auto isIn = [&](int column) { return std::ranges::count(rule.cols, column) > 0; };
    int cells = 0, taken = 0;
    // Counts each of the rule's columns from the top down to the first block that stays. Holes are
    // passed without being counted.
    for (int x = 0; x < width; ++x)
        for (int y = height - 1; y >= 0 && isIn(x) && !StaysForEver(*Block({x, y})); --y) cells += IsCell({x, y});
    // The rule itself is among these. One that has further columns is left out, as its blocks may
    // go there: with A in columns 0 and 1 and B in 1, B counts for A but not A for B.
    for (const SpawnInfo& other : spawnRules)
        if (std::ranges::all_of(other.cols, isIn)) taken += CellsTakenBy(other);
    return taken > 0 && taken >= cells;
}

bool LevelCheck::Comes(BlockColor color) const
{
    // RANDOM must be ruled out first, as it has no rate of its own and the index is the colour
    // minus one.
    return color != BlockColor::RANDOM && rates[size_t(color) - 1] > 0;
}

bool LevelCheck::CanSpawn(const MissionInfo& mission) const
{
    return std::ranges::any_of(spawnRules, [&](const SpawnInfo& rule) {
        BlockInfo block(rule.blockType, rule.detailType, rule.blockLife, rule.blockColor);
        const KindRow& kind = BlockKinds::Get(block);
        const bool isDrawn =
            rule.spawnColor == SpawnColor::BY_RATE || (kind.drawsColor && rule.blockColor == BlockColor::RANDOM);
        // If the colour is left to chance, the mission's own is assumed as long as it has a rate,
        // because one fitting block is enough.
        if (isDrawn && Comes(mission.blockColor)) block.blockColor = mission.blockColor;  // Some time.
        return block.blockType == BlockType(mission.type) && block.detailType == mission.detailType && rule.max > 0 &&
               rule.spawnCount > 0 && kind.rule().CountsFor(block, mission.blockColor) > 0;
    });
}

bool LevelCheck::Holds(BlockKind kind) const
{
    // Looks at the board alone, not at what spawn rules bring.
    return std::ranges::any_of(blocks, [&](const BlockInfo& block) { return BlockKind(block) == kind; });
}

// An upper bound: endless as soon as something can make more, else what the board holds.
int LevelCheck::SupplyFor(const MissionInfo& mission) const
{
    using enum BlockBlocker;
    if (mission.missionType == MissionType::LAYER) {
        const auto type = LayerType(mission.type);
        const bool isMade = Holds(FIX_NOLIFE_AROUND_SPAWNLAYER) || Holds(AROUND_SPAWNMULTILAYER);
        if (type == LayerType::FIX_MATCH_COVER && isMade) return endless;
        // Bare cells are NONE as well, and counting them would make a mission for no layer look
        // possible.
        return type == LayerType::NONE ? 0 : int(std::ranges::count(layers, type, &LayerInfo::layerType));
    }
    const BlockKind kind(BlockType(mission.type), mission.detailType);
    const KindRow& row = BlockKinds::Get(kind);
    const BlockColor color = mission.blockColor;
    const bool isOfAnyColor = color == BlockColor::RANDOM;
    if (row.counts == OnHit::Never) return 0;
    // Tiles of a colour without a rate go on to the count below, as only those on the board can
    // serve.
    if (kind == BlockType::NORMAL && (isOfAnyColor || Comes(color))) return endless;
    if (CanSpawn(mission) || (kind == AROUND && isOfAnyColor && Holds(FIX_NOLIFE_AROUND_SPAWNPIECE))) return endless;
    if (kind.type == BlockType::ITEM) return 0;  // Those on the board may go in other ways.
    int count = 0;
    for (BlockInfo block : blocks) {
        const bool isClosed = BlockKind(block) == AROUND_SWITCHING_CLOSE;
        // A closed one counts as if it were open, since it can switch. The loop works on copies,
        // so the board keeps its own detail.
        if (isClosed && kind == AROUND_SWITCHING_OPEN) block.detailType = kind.detail;
        if (BlockKind(block) == kind) count += row.rule().CountsFor(block, color);
    }
    // A staying spawner can be counted again and again, so one that fits is enough.
    return row.isSpawner && count > 0 ? endless : count;
}

}  // namespace quillow
