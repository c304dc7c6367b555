#include "play_page/BottomUIHandler.h"

#include "engine/scene/Node.h"

namespace quillow {

static const Registered<BottomUIHandler> registered("BottomUIHandler");

void BottomUIHandler::Describe(Fields& fields)
{
    fields("trBottomEndPoint", trBottomEndPoint);
    fields("itemsRectTransform", itemsRectTransform);
    fields("inUse", inUse);
}

void BottomUIHandler::Created()
{
    shown = *this;
}

std::span<Node* const> BottomUIHandler::ItemsRectTr()
{
    return shown ? std::span<Node* const>(shown->itemsRectTransform) : std::span<Node* const>();
}

void BottomUIHandler::SetSelectedItemInUseActivate(UseItem item)
{
    for (size_t i = 0; i < inUse.size(); ++i) inUse[i]->SetActive(items[i] == item);
}

}  // namespace quillow
