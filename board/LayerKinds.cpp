/*
 * Looks up the fixed traits of a layer kind in one constant table, of which Get and All hand out
 * references and views rather than copies, so what they return stays valid for the whole run.
 */
#include "board/LayerKinds.h"

#include <algorithm>

namespace quillow {
namespace {

const LayerRow layerTable[] = {
    {.type = LayerType::NONE},
    {.type = LayerType::EMPTY},
    {.type = LayerType::FIX_MATCH_COVER,
     .name = "bubble",
     .points = 500,
     .sprite = "FIX_MATCH_COVER",
     .missionSprite = "FIX_MATCH_COVER_m",
     .crush = "BubbleCrash",
     .sound = "bubble"},
    {.type = LayerType::FIX_AROUND_COVER,
     .name = "cagearound",
     .points = 10,
     .sprite = "FIX_AROUND_COVER",
     .missionSprite = "FIX_AROUND_COVER_m",
     .crush = "CageCrash",
     .sound = "cage"},
    {.type = LayerType::FOODCOVER, .sprite = "foodcover05", .crush = "FoodCoverCrash"},
};

const LayerRow* Find(LayerType type)
{
    // Compares by type, so the order of rows is free but for the first.
    const auto found = std::ranges::find(layerTable, type, &LayerRow::type);
    return found == std::end(layerTable) ? nullptr : found;
}

}  // namespace

const LayerRow& LayerKinds::Get(LayerType type)
{
    const LayerRow* row = Find(type);
    // The NONE row must stay first in the table, for it answers for a type without a row.
    return row ? *row : layerTable[0];
}

bool LayerKinds::IsKnown(LayerType type)
{
    return Find(type);
}

std::span<const LayerRow> LayerKinds::All()
{
    return layerTable;
}

}  // namespace quillow
