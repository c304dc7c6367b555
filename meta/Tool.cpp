/*
 * One constant table ties each tool and booster to its wallet id, text name, price and conditions
 * for use. The lookups return references and pointers into it, which stay valid for the whole run.
 */
#include "meta/Tool.h"

#include <algorithm>

#include "foundation/Item.h"

namespace quillow {

// The last two columns are member pointers, read from the player's data when asked. Boosters leave
// out the last, so it is null.
static constexpr Tool tools[] = {
    {UseItem::DRILL, ITEMNAME::DRILL, "Drill", 1200, &TutorialRecord::isUnlockHammer, &ItemUnlockLevel::drill},
    {UseItem::COL, ITEMNAME::TOOLBOX, "Column", 2600, &TutorialRecord::isUnlockFirerocketCol, &ItemUnlockLevel::col},
    {UseItem::ROW, ITEMNAME::ROLLER, "Row", 2600, &TutorialRecord::isUnlockFirerocketRow, &ItemUnlockLevel::row},
    {UseItem::SHUFFLE, ITEMNAME::PAINT, "Shuffle", 700, &TutorialRecord::isUnlockShuffle, &ItemUnlockLevel::shuffle},
    {UseItem::BOOSTER_COLROW, ITEMNAME::COLROW, "Rocket", 700, &TutorialRecord::isShowedTutorial},
    {UseItem::BOOSTER_BOMB, ITEMNAME::BOMB, "Bomb", 1000, &TutorialRecord::isShowedTutorial},
    {UseItem::BOOSTER_POP, ITEMNAME::POP, "Windmill", 1200, &TutorialRecord::isShowedTutorial},
};

const Tool& Tool::Of(UseItem item)
{
    const auto* found = std::ranges::find(tools, item, &Tool::item);
    return found == std::end(tools) ? tools[0] : *found;
}

const Tool* Tool::Find(std::string_view id)
{
    // Compares the text of the ids, not their addresses.
    const auto* found = std::ranges::find(tools, id, &Tool::id);
    return found == std::end(tools) ? nullptr : found;
}

std::span<const Tool> Tool::All()
{
    return tools;
}

int Tool::UnlockLevel(const DataRoot* data) const
{
    if (!level) return boosterLevel;
    // Levels in the data win. Without data, or if it has none, the defaults of `ItemUnlockLevel`
    // hold.
    return (data ? data->itemUnlockLevel.value_or(ItemUnlockLevel()) : ItemUnlockLevel()).*level;
}

}  // namespace quillow
