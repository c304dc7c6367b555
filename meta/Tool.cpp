#include "meta/Tool.h"

#include <algorithm>

namespace quillow {

static constexpr Tool tools[] = {
    {UseItem::DRILL, "item_drill", "Drill", 1200, &TutorialRecord::isUnlockHammer, &ItemUnlockLevel::drill},
    {UseItem::COL, "item_col", "Column", 2600, &TutorialRecord::isUnlockFirerocketCol, &ItemUnlockLevel::col},
    {UseItem::ROW, "item_row", "Row", 2600, &TutorialRecord::isUnlockFirerocketRow, &ItemUnlockLevel::row},
    {UseItem::SHUFFLE, "item_shuffle", "Shuffle", 700, &TutorialRecord::isUnlockShuffle, &ItemUnlockLevel::shuffle},
    {UseItem::BOOSTER_COLROW, "booster_colrow", "Rocket", 700, &TutorialRecord::isShowedTutorial},
    {UseItem::BOOSTER_BOMB, "booster_bomb", "Bomb", 1000, &TutorialRecord::isShowedTutorial},
    {UseItem::BOOSTER_POP, "booster_pop", "Windmill", 1200, &TutorialRecord::isShowedTutorial},
};

const Tool& Tool::Of(UseItem item)
{
    const auto* found = std::ranges::find(tools, item, &Tool::item);
    return found == std::end(tools) ? tools[0] : *found;
}

const Tool* Tool::Find(std::string_view id)
{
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
    return (data ? data->itemUnlockLevel.value_or(ItemUnlockLevel()) : ItemUnlockLevel()).*level;
}

}  // namespace quillow
