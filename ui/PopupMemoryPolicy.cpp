/*
 * Supplies popups by name, either as copies of templates or as items borrowed from the pool. Both
 * policies remember what they handed out, so loading a name again gives the same instance while it
 * lives. Destroying takes the entry out first and then destroys the node or returns it to the
 * pool.
 */
#include "ui/PopupMemoryPolicy.h"

#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Template.h"
#include "ui/PopupHandler.h"
#include "ui/pools/ItemPool.h"

namespace quillow {
namespace {

// Null both for a name that was never loaded and for a node that has since been destroyed; the
// entry is gone either way.
Node* TakeOut(std::map<std::string, Handle<Node>>& instances, const std::string& popupName)
{
    const auto found = instances.extract(popupName);
    return found ? found.mapped().Get() : nullptr;
}

}  // namespace

PopupHandler* PopupInstantiatePolicy::LoadPopup(const std::string& popupName)
{
    // A new name gets an empty handle here, which looks the same as one whose node has died: both
    // lead to a fresh copy.
    Handle<Node>& instance = popupInstances[popupName];
    if (!instance) {
        if (!popupParent) popupParent = Node::Root().AddChild("Popup Parent");
        std::unique_ptr<Node> popup = Resources::GetTemplate(popupName).Copy();
        // Hidden before it joins the tree, so it isn't active there before it is opened.
        popup->SetActive(false);
        instance = popupParent->AddChild(std::move(popup));
    }
    return instance->Find<PopupHandler>();
}

bool PopupInstantiatePolicy::DestroyPopup(const std::string& popupName)
{
    Node* popup = TakeOut(popupInstances, popupName);
    if (popup) popup->Destroy();
    return popup;
}

PopupHandler* PopupPoolPolicy::LoadPopup(const std::string& popupName)
{
    Handle<Node>& instance = popupInstances[popupName];
    if (!instance) {
        instance = ItemPool::GetItem(popupName);
        // The pool may have nothing under that name. The handle then stays empty, and the next
        // call asks again.
        if (instance) instance->SetActive(false);
    }
    return instance ? instance->Find<PopupHandler>() : nullptr;
}

bool PopupPoolPolicy::DestroyPopup(const std::string& popupName)
{
    Node* popup = TakeOut(popupInstances, popupName);
    if (popup) ItemPool::AbandonImmediate(*popup);
    return popup;
}

}  // namespace quillow
