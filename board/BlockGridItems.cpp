// Items that are made, and that combine.
#include <algorithm>

#include "board/BlockGrid.h"
#include "board/Composition.h"
#include "board/Puzzle.h"
#include "engine/data/Random.h"
#include "engine/scene/Node.h"

namespace quillow {

static constexpr size_t longestStreak = 3;  // Of rockets in one direction.

// Missions are counted first, while the record still describes the old block. CreateBlock then
// puts the item in its cell, in the same colour. Whatever isn't EXTENDBOMB becomes a rocket.
BlockItem BlockGrid::Extend(BlockHandler& block, BlockItem extension)
{
    level->CountMissions(block.info, {.position = block.GetNode().Position()});
    const BlockItem item = extension == BlockItem::EXTENDBOMB ? BlockItem::BOMB : GetRocketValue();
    CreateBlock(block.point, MakeBlock(item, 0, block.Color()));
    return item;
}

BlockItem BlockGrid::GetRocketValue()
{
    BlockItem drawn = gameRandom.Below(2) == 0 ? BlockItem::COL : BlockItem::ROW;
    // The list holds just the current run, so a rocket in the other direction starts it anew.
    if (!prevRocketList.empty() && prevRocketList.back() != drawn) prevRocketList.clear();
    // After COL three times, a fourth COL is turned into ROW, and the list then holds that ROW
    // alone.
    if (prevRocketList.size() == longestStreak) {
        prevRocketList.clear();
        drawn = drawn == BlockItem::COL ? BlockItem::ROW : BlockItem::COL;
    }
    prevRocketList.push_back(drawn);
    return drawn;
}

void BlockGrid::Compose(BlockHandler& item, const Blocks& joined)
{
    if (joined.size() < 2) return;
    Composition composition;
    for (const BlockHandler* part : joined) composition.Add(BlockItem(part->info.detailType));
    const auto pop = std::ranges::find_if(joined, [](auto* part) { return *part == BlockItem::POP; });
    // The item takes over the colour of the first POP among the joined ones.
    if (pop != joined.end()) item.info.blockColor = (*pop)->info.blockColor;
    // Written only after all parts were added, since the item's own type may be one of them.
    item.info.detailType = int(composition.Result(BlockItem(item.info.detailType)));
    if (level) level->events->onComposesItemMatch.Raise();
}

}  // namespace quillow
