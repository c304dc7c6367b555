/*
 * Hides the popups below its object and enters them with the popup manager, then takes their names
 * out again when it is destroyed.
 */
#include "ui/PopupParent.h"

#include "engine/scene/Node.h"
#include "ui/PopupHandler.h"
#include "ui/PopupManager.h"

namespace quillow {

static const Registered<PopupParent> popupParent("PopupParent");

void PopupParent::Created()
{
    for (PopupHandler* popup : GetNode().FindAllInChildren<PopupHandler>(Inactive::Include)) {
        popup->Hide();
        // Refused names are not noted, or `Destroyed` would remove a popup that someone else had
        // added.
        if (PopupManager::Add(popup->GetNode().name, *popup)) popups.push_back(popup->GetNode().name);
    }
}

void PopupParent::Destroyed()
{
    for (const std::string& name : popups) PopupManager::Remove(name);
}

}  // namespace quillow
