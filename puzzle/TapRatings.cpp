/*
 * Rates each cell by what a tap on it would bring, for automatic play and for hints. RateOf asks
 * GainOf for the blocks crushed, the item made and the mission pieces collected, then weighs them
 * with the factors of the HeuristicChoice. A group of tiles and an item are looked at in different
 * ways, but both end in CountFor, which judges one block at a time. The object keeps references to
 * the puzzle and the choice, so both must outlive it, and it lists the bottle colors once when it
 * is made.
 */
#include "puzzle/TapRatings.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "foundation/Sequences.h"
#include "puzzle/PuzzleCtrl.h"

namespace quillow {
namespace {

constexpr int itemBonus = 50;    // For each item that goes off.
constexpr int lastTap = 100000;  // Finishes all missions.

// Pieces that have counted already, and wait for the rest of their shape.
bool HasCounted(const BlockHandler& block)
{
    return (block == BlockBlocker::FIX_NOLIFE_POLYGON_AROUND || block == BlockBlocker::ICEPOP) &&
           block.info.blockLife < 1;
}

bool MakesMissionPieces(const BlockHandler& block)
{
    const bool isMaker =
        block == BlockBlocker::FIX_NOLIFE_AROUND_SPAWNLAYER || block == BlockBlocker::FIX_NOLIFE_AROUND_SPAWNPIECE;
    return block == BlockBlocker::AROUND_SPAWNMULTILAYER || (isMaker && block.isOpened);
}

}  // namespace

TapRatings::TapRatings(PuzzleCtrl& puzzle, const HeuristicChoice& choice)
    : puzzle(puzzle),
      grid(puzzle.Cells()),
      choice(choice)
{
    // Steps through the colors by number, which needs them to run without gaps up to COUNT.
    for (BlockColor color{}; color != BlockColor::COUNT; color = BlockColor(int(color) + 1))
        if (grid.ExistRocketIce(color)) bottleColors.push_back(color);
}

void TapRatings::TapBest(PuzzleCtrl& puzzle, const HeuristicChoice& choice)
{
    const TapRatings ratings(puzzle, choice);
    std::vector<Point> cells;
    int best = 0;
    for (int i = 0; i < side * side; ++i) {
        const Point cell{i % side, i / side};
        const auto rate = ratings.RateOf(cell);
        // Lower rates are passed over and equal ones join the list; a higher one empties it first.
        // Rates of 40, 52, 52 leave the last two cells to draw from.
        if (!rate || (!cells.empty() && *rate < best)) continue;
        if (*rate != best) cells.clear();
        best = *rate;
        cells.push_back(cell);
    }
    if (!cells.empty()) puzzle.MLTouch(PickRandom(cells, gameRandom));
}

std::vector<int> TapRatings::GetRecommendRates() const
{
    std::vector<int> rates;
    // Cell (x, y) stands at index y * side + x. A dead cell in row 2 gets side - 2.
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) rates.push_back(RateOf({x, y}).value_or(side - y));
    return rates;
}

std::optional<int> TapRatings::RateOf(Point p) const
{
    const auto gain = GainOf(p);
    if (!gain) return {};
    const int sum =
        gain->crushed * choice.crushItemMul + gain->made * choice.createItemMul + gain->collected * choice.missionMul;
    // In row 3 a sum of 4 gives side - 3 + 50. Counts are capped at what remains, so reaching it
    // makes the comparison fail and gives `lastTap`; so does any valid tap when nothing remains.
    return side - p.y + (gain->collected < puzzle.GetRemainMissionCount() ? 10 * (1 + sum) : lastTap);
}

bool TapRatings::IsValidTouch(Point p) const
{
    const BlockHandler* block = grid.ExtantBlock(p);
    return block && (block->Type() == BlockType::ITEM || block->Type() == BlockType::NORMAL);
}

std::optional<TapRatings::Gain> TapRatings::GainOf(Point p) const
{
    if (!IsValidTouch(p) || !grid.IsValidTouchLayer(p, puzzle.CurrentUseItem())) return {};
    BlockHandler& block = *grid.Block(p);
    if (block.Type() == BlockType::ITEM) return GainOf(block);
    const Blocks group = grid.GetNormalMatchBlock(block);
    return group.size() > 1 ? std::optional(GainOf(group)) : std::nullopt;
}

TapRatings::Gain TapRatings::GainOf(const Blocks& group) const
{
    // `crushed` stays 0 for a group: its size counts through the item it makes, and its neighbours
    // through missions.
    return {.made = choice.RateOf(GetItemType(group, group.front()->point)),
            .collected = GetMissionCount(group) + GetMissionCount(grid.GetAroundMatch(group))};
}

TapRatings::Gain TapRatings::GainOf(BlockHandler& item) const
{
    const BlockItem combined = grid.GetItemComposeType(item);
    const Blocks reach = ReachOf(item, combined);
    const auto isItem = [](const BlockHandler* block) { return block->Type() == BlockType::ITEM; };
    // Nine blocks in reach with two items among them give 50 * 2 + 9 = 109. An extension gets no
    // bonus for items.
    const int items = IsExtension(combined) ? 0 : int(std::ranges::count_if(reach, isItem));
    return {.crushed = itemBonus * items + int(reach.size()), .collected = GetMissionCount(reach)};
}

// The blocks that a POP extends into items are followed by all that these would reach.
Blocks TapRatings::ReachOf(BlockHandler& item, BlockItem combined) const
{
    if (!IsExtension(combined)) return grid.GetItemMatchBlock(item, combined);
    const Blocks extended = grid.GetItemMatchBlock(item, BlockItem::POP);
    // A copy, because the loop below walks `extended` while `reach` grows. A block reached from
    // several sides is in the list, and counted, several times.
    Blocks reach = extended;
    // The seed is the number of moves made, so rating the same board twice in a turn guesses the
    // same rockets.
    Random chance(uint64_t(puzzle.Score().touchCount));  // Its own: looking changes nothing in the game.
    for (BlockHandler* block : extended) {
        const BlockItem rocket = chance.Below(2) == 0 ? BlockItem::COL : BlockItem::ROW;
        const Blocks own = grid.GetItemMatchBlock(*block, combined == BlockItem::EXTENDBOMB ? BlockItem::BOMB : rocket);
        reach.insert(reach.end(), own.begin(), own.end());
    }
    return reach;
}

BlockItem TapRatings::GetItemType(const Blocks& group, Point tapped) const
{
    BlockItem item = grid.ItemOfGroup(group.size());
    if (item == BlockItem::NONE) return item;
    if (item == BlockItem::ROW) item = BlockItem::COL;  // All rockets are rated alike.
    const Blocks beside = grid.GetNeighborSpecial(tapped);
    if (beside.empty()) return item;
    const BlockItem combined = grid.GetItemComposeType(*grid.Block(tapped), item);
    const auto doesBetter = [&](const BlockHandler* other) {
        // A tie goes to the item beside: if both rate 5, the result is NONE, as tapping that one
        // is as good.
        return choice.RateOf(grid.GetItemComposeType(*other)) >= choice.RateOf(combined);
    };
    return std::ranges::any_of(beside, doesBetter) ? BlockItem::NONE : combined;
}

int TapRatings::GetMissionCount(const Blocks& crushed) const
{
    int count = 0;
    for (const BlockHandler* block : crushed) count += CountFor(*block);
    return std::min(count, puzzle.GetRemainMissionCount());
}

// What comes closer to a mission counts like what is collected.
int TapRatings::CountFor(const BlockHandler& crushed) const
{
    // A part of a large block is judged by its root, but the layer is that of the crushed cell
    // itself.
    const BlockHandler* root = grid.GetRoot(crushed);
    const BlockHandler& block = root ? *root : crushed;
    const LayerHandler& layer = *grid.Layer(crushed.point);
    // The reasons add up: a mission block in a cage gives 2, or 3 if its color also has a bottle.
    return int(!HasCounted(block) && puzzle.IsMissionBlock(block.info)) + int(puzzle.IsMissionLayer(layer.info)) +
           int(layer.IsCage()) + int(MakesMissionPieces(block)) + int(block == BlockBlocker::COOKIE_HOUSE) +
           int(grid.HasSinkerOnTop(crushed)) + int(std::ranges::count(bottleColors, block.Color()));
}

}  // namespace quillow
