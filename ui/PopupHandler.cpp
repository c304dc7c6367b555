/*
 * Gives popups their closing operations and moves their sorting orders as one block. Clicks and
 * `Close` end in `PopupManager::CloseWhenFree`, which finds the popup by its handler. The orders
 * are remembered at first use, and later shifts start from those remembered values.
 */
#include "ui/PopupHandler.h"

#include "engine/draw/UiCanvas.h"
#include "engine/scene/Node.h"
#include "ui/PopupAnimation.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

static const Registered<PopupButtons> popupButtons("PopupButtons");

void PopupButtons::Describe(Fields& fields)
{
    // The handler is looked up at the click and must stand on the same object. The call is
    // virtual, so a popup's own override runs.
    fields.Action("OnClickClose", [this] { GetNode().Find<PopupHandler>()->OnClickClose(); });
    fields.Action("OnClickCurtain", [this] { GetNode().Find<PopupHandler>()->OnClickCurtain(); });
}

void PopupHandler::Close(ScreenValue answer)
{
    PopupManager::CloseWhenFree(*this, std::move(answer));
}

void PopupHandler::CloseByClick(ScreenValue answer)
{
    SoundHelper::Play("button_click");
    Close(std::move(answer));
}

bool PopupHandler::IsActivePopup() const
{
    return IsEnabled() && GetNode().IsActive();
}

IPopupAnimation* PopupHandler::GetAnimation() const
{
    return GetNode().Find<IPopupAnimation>();
}

// Collects once, so the first call has to come before the orders are changed, and nodes added
// later are not moved. The popup's own node is taken even with order 0, so there is something to
// lift.
std::vector<PopupHandler::SortingObject>& PopupHandler::SortingObjects()
{
    if (!sortingObjects) {
        sortingObjects.emplace();
        const auto add = [this](auto& self, Node& node) -> void {
            if (node.sortingOrder != 0 || &node == &GetNode() || node.Find<UiCanvas>())
                sortingObjects->push_back({node, node.sortingOrder});
            for (const auto& child : node.Children()) self(self, *child);
        };
        add(add, GetNode());
    }
    return *sortingObjects;
}

int PopupHandler::GetSortingOrder()
{
    int highest = 0;
    for (const auto& object : SortingObjects())
        if (object.node) highest = std::max(highest, object.node->sortingOrder);
    return highest;
}

void PopupHandler::AddSortingOrder(int value)
{
    // Sets rather than adds up: template orders 0 and 5 become 20 and 25 with 20, then 40 and 45
    // with 40. Nodes destroyed since are skipped.
    for (const auto& object : SortingObjects())
        if (object.node) object.node->sortingOrder = object.initialValue + value;
}

void PopupHandler::ResetSortingOrder()
{
    AddSortingOrder(0);
}

}  // namespace quillow
