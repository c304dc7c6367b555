/*
 * Shows and fades the panel at the bottom, and marks the item in use. The last one created is also
 * reachable without an instance, through ItemsRectTr.
 */
#include "play_page/BottomUIHandler.h"

#include "engine/draw/CanvasGroup.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<BottomUIHandler> registered("BottomUIHandler");

void BottomUIHandler::Describe(Fields& fields)
{
    fields("trBottomEndPoint", trBottomEndPoint);
    fields("itemsRectTransform", itemsRectTransform);
    fields("inUse", inUse);
    fields("panel", panel);
}

void BottomUIHandler::Created()
{
    shown = *this;
}

std::span<Node* const> BottomUIHandler::ItemsRectTr()
{
    // Empty before one is created. The span looks into the component's own list, so don't keep it.
    return shown ? std::span<Node* const>(shown->itemsRectTransform) : std::span<Node* const>();
}

void BottomUIHandler::Show()
{
    // A fade still running would pull alpha back to 0.
    Tweens::Kill(*panel);
    panel->alpha = 1;
}

void BottomUIHandler::FadeOut()
{
    constexpr double seconds = 0.3;
    FadeTo(*panel, 0, seconds);
}

void BottomUIHandler::SetSelectedItemInUseActivate(UseItem item)
{
    // inUse must follow the order of `items`. An item not among them switches every mark off.
    for (size_t i = 0; i < inUse.size(); ++i) inUse[i]->SetActive(items[i] == item);
}

}  // namespace quillow
