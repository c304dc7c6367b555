/*
 * Shows one cell's piece of a food cover and, on the piece told to, a badge that counts down as
 * crushed blocks arrive. SetData comes first: it keeps the layer's info, from which SetTimer and
 * Collect later read the life and colour, and hides the badge until SetTimer shows it.
 */
#include "board_view/FoodCoverHandler.h"

#include <algorithm>
#include <array>

#include "board_view/CommonWidget.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"

namespace quillow {
namespace {

const Registered<FoodCoverHandler> registered("FoodCoverHandler");

constexpr std::array badges{"foodcover_blue",   "foodcover_red",   "foodcover_purple",
                            "foodcover_yellow", "foodcover_green", "foodcover_orange"};
constexpr float badgeDepth = 0.01f;  // In front of the covers of all rows.

}  // namespace

void FoodCoverHandler::Describe(Fields& fields)
{
    fields("coverSprite", coverSprite);
    fields("timerRoot", timerRoot);
    fields("timerLife", timerLife);
    fields("timerSprite", timerSprite);
}

void FoodCoverHandler::SetData(const LayerInfo& layer, const InteractionInfo& sides)
{
    info = layer;
    coverSprite->SetSprite(CommonWidget::PieceName(sides, "foodcover"));
    timerRoot->SetActive(false);
}

void FoodCoverHandler::SetTimer(Vector3 worldPosition)
{
    life = info.layerLife;
    timerLife->text = std::to_string(life);
    // Colours count from 1 and the pictures from 0, so colour 3 takes badges[2]; the clamp lets a
    // colour of 0 take the first.
    timerSprite->SetSprite(badges[size_t(std::clamp(int(info.layerColor), 1, colorCount) - 1)]);
    timerRoot->SetActive(true);
    timerRoot->SetPosition({worldPosition.XY(), GetNode().Position().z - badgeDepth});
}

void FoodCoverHandler::Collect(Vector3 from, float delay)
{
    collected.Fly(info.layerColor, from, timerSprite->GetNode(), GetNode().World().right.x, delay,
                  [this] { timerLife->text = std::to_string(--life); });
}

}  // namespace quillow
