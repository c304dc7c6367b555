/*
 * Fills in the fields of a popup's helper by a search from its own node, run through the action
 * that Describe offers. The handler comes first; its class settles one flag, and the search for
 * the close button settles another.
 */
#include "ui/widgets/EasyOrganizer.h"

#include "engine/data/Log.h"
#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "ui/BasePopup.h"

namespace quillow {

static const Registered<EasyOrganizer> easyOrganizer("EasyOrganizer");

void EasyOrganizer::Describe(Fields& fields)
{
    fields("closeButton", closeButton);
    fields("popupScript", popupScript);
    fields("isNonParamPopup", isNonParamPopup);
    fields("isNonClosePopup", isNonClosePopup);
    fields("buyButton", buyButton);
    fields("isBundlePopup", isBundlePopup);
    fields.Action("SerializeComponents", [this] { SerializeComponents(); });
}

void EasyOrganizer::SerializeComponents()
{
    popupScript = GetNode().Find<PopupHandler>();
    // Without a handler the other fields keep what they had.
    if (!popupScript) return;
    isNonParamPopup = dynamic_cast<NonParamPopup*>(popupScript);
    closeButton = FindCloseButton();
}

Button* EasyOrganizer::FindCloseButton()
{
    auto* button = FindIn<Button>(GetNode().FindNode("Body/Close"));
    // The flag is set here and not by the caller, so it matches the button returned.
    isNonClosePopup = !button;
    if (isNonClosePopup) LogError("close 버튼을 못 찾겠어요.");
    return button;
}

}  // namespace quillow
