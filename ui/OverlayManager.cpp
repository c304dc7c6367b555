/*
 * Finds overlays by name in a map on one shared component and switches them on and off. Show
 * activates the overlay before its enter hooks, and Close hides it after its leave hooks, so the
 * hooks run while it is shown.
 */
#include "ui/OverlayManager.h"

#include "foundation/Singleton.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

const Registered<OverlayParent> overlayParent("OverlayParent");

class OverlayList : public Component {
public:
    std::map<std::string, Handle<OverlayHandler>> overlays;
};

auto& Overlays()
{
    return OnlyOne<OverlayList>().overlays;
}

Handle<OverlayHandler> Find(const std::string& name)
{
    const auto found = Overlays().find(name);
    // An entry whose overlay has been destroyed counts as unknown.
    if (found != Overlays().end() && found->second) return found->second;
    LogError("There is no overlay of that name: " + name);
    return {};
}

bool IsOn(const Handle<OverlayHandler>& overlay)
{
    return overlay && overlay->GetNode().IsActiveSelf();
}

}  // namespace

void OverlayManager::Show(const std::string& name, const ScreenValue& param)
{
    const auto overlay = Find(name);
    if (!overlay || IsOn(overlay)) return;
    overlay->Show();
    RunSafely([&] { overlay->OnWillEnter(param); });
    RunSafely([&] { overlay->OnDidEnter(param); });
}

void OverlayManager::Close(const std::string& name)
{
    const auto overlay = Find(name);
    // Covers unknown names too: their handle is empty, and Find has logged them.
    if (!IsOn(overlay)) return;
    RunSafely([&] { overlay->OnWillLeave(); });
    RunSafely([&] { overlay->OnDidLeave(); });
    overlay->Hide();
}

bool OverlayManager::IsActive(const std::string& name)
{
    return IsOn(Find(name));
}

bool OverlayManager::Add(const std::string& name, OverlayHandler& overlay)
{
    // The first owner keeps the name until Remove, and the newcomer is not stored.
    if (Overlays().try_emplace(name, overlay).second) return true;
    LogError("An overlay of that name is there already: " + name);
    return false;
}

void OverlayManager::Remove(const std::string& name)
{
    Overlays().erase(name);
}

void OverlayParent::Created()
{
    // Popups go before the base class does its own part.
    PopupManager::Clear();
    ScreenParent::Created();
}

}  // namespace quillow
