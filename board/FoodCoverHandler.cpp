/*
 * Shows a food cover and the number of blocks it still needs. SetData must come first, as it
 * stores the record that the other steps read, and it hides the badge until SetTimer fills and
 * places it. Collect then sends an icon to the badge, and the shown number falls when it lands.
 * Icons on their way are kept in a list, so that ReturnIcons can give them back early.
 */
#include "board/FoodCoverHandler.h"

#include <algorithm>
#include <array>

#include "board/BlockSpriteName.h"
#include "board/CommonWidget.h"
#include "board/Coordinate.h"
#include "engine/Label.h"
#include "engine/Node.h"
#include "engine/Path.h"
#include "engine/SpriteRenderer.h"
#include "engine/Tween.h"
#include "ui/ObjectPoolManager.h"

namespace quillow {
namespace {

const Registered<FoodCoverHandler> registered("FoodCoverHandler");

constexpr std::array badges{"foodcover_blue",   "foodcover_red",   "foodcover_purple",
                            "foodcover_yellow", "foodcover_green", "foodcover_orange"};
constexpr double flightSeconds = 0.7;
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
    // Colours count from 1 and the badges from 0, so colour 1 takes the first, blue. A colour of 0
    // or less is shown as 1.
    timerSprite->SetSprite(badges[size_t(std::clamp(info.layerColor, 1, colorCount) - 1)]);
    timerRoot->SetActive(true);
    timerRoot->SetPosition({worldPosition.XY(), GetNode().Position().z - badgeDepth});
}

void FoodCoverHandler::Collect(Vector3 from, float delay)
{
    auto* icon = ObjectPoolManager::Instance().GetObject<SpriteRenderer>("BlockIcon");
    if (!icon) return;
    icon->SetSprite(BlockSpriteName::GetBlockName(MakeBlock(BlockType::NORMAL, 0, BlockColor(info.layerColor))));
    Node& node = icon->GetNode();
    flying.push_back(&node);
    const Vector3 end = timerSprite->GetNode().Position();
    const float depth = end.z - 3;  // In front of the board.
    node.SetPosition({from.XY(), from.z - 5});
    node.SetLocalScale({Coordinate::sizeX, Coordinate::sizeX, 1});
    // The middle point has the x of the end and the y of the start, so the icon sets off sideways
    // and turns towards the badge.
    MoveTo(node, Path::Bezier({from.XY(), depth}, {end.x, from.y, depth}, {end.XY(), depth}), flightSeconds)
        .SetEase(Ease::Linear)
        .SetDelay(double(delay))
        .OnComplete([this, &node] {
            // Must leave the list before it goes back to the pool, or ReturnIcons would return it
            // a second time.
            std::erase(flying, &node);
            ObjectPoolManager::Instance().ReturnObject(&node);
            timerLife->text = std::to_string(--life);
        });
    ScaleTo(node, 0.9f * Coordinate::sizeX, flightSeconds).SetEase(Ease::InSine).SetDelay(double(delay));
}

void FoodCoverHandler::ReturnIcons()
{
    // The list is emptied before the first icon is returned, so nothing changes it during the
    // walk.
    for (Node* icon : std::exchange(flying, {})) ObjectPoolManager::Instance().ReturnObject(icon);
}

}  // namespace quillow
