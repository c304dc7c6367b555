/*
 * Passes focus, pause, quit and GUI pass events from one component on to registered listeners.
 * Initialize hangs the component below the root node; its callbacks reach the listeners through
 * CallEach, the app events by way of Relay, which sorts and logs. The lists hold bare pointers and
 * own nothing, so the base destructors of the listeners take them out.
 */
#include "platform/ApplicationEventHelper.h"

#include <fmt/format.h>

#include "engine/data/AtReset.h"
#include "engine/scene/Node.h"
#include "foundation/Debugger.h"
#include "foundation/Singleton.h"

namespace quillow {
namespace {

// Both in the order in which they came.
std::vector<IApplicationEventListener*> listeners;
std::vector<IGuiPassListener*> guiListeners;
// Listeners that live on after this have to add themselves again.
const AtReset atReset([] {
    listeners.clear();
    guiListeners.clear();
});

template <class T>
void AddOnce(std::vector<T*>& all, T& listener)
{
    // Added twice, a listener would get each event twice.
    if (std::find(all.begin(), all.end(), &listener) == all.end()) all.push_back(&listener);
}

// The list may change meanwhile: whoever leaves before its turn is not called.
template <class T, class Call>
void CallEach(const std::vector<T*>& all, const char* event, Call call)
{
    // Runs over a copy, since a callback that adds or removes listeners would invalidate the
    // iterators of the live list. The search in the live list skips those that left, whose
    // pointers may be dead. One that is added meanwhile waits for the next event.
    for (T* listener : std::vector<T*>(all)) {
        if (std::find(all.begin(), all.end(), listener) == all.end()) continue;
        // A standard exception from one listener is logged, and the others still get the event.
        try {
            call(*listener);
        } catch (const std::exception& error) {
            Debugger::Error(
                fmt::format("ApplicationEventHelper.{} {}: {}", event, TypeName(typeid(*listener)), error.what()));
        }
    }
}

class ApplicationEventComponent : public Component {
    void OnFocus(bool isFocused) override
    {
        Relay("OnAppFocus", [&](auto& listener) { listener.OnAppFocus(isFocused); });
    }
    void OnPause(bool isPaused) override
    {
        Relay("OnAppPause", [&](auto& listener) { listener.OnAppPause(isPaused); });
    }
    void OnQuit() override
    {
        Relay("OnAppQuit", [](auto& listener) { listener.OnAppQuit(); });
    }
    void LateUpdate() override
    {
        // Goes past Relay, so CallbackOrder plays no part and nothing is logged for each pass.
        CallEach(guiListeners, "OnGuiPass", [](auto& listener) { listener.OnGuiPass(); });
    }

    template <class Call>
    static void Relay(const char* event, Call call)
    {
        Debugger::Verbose(fmt::format("ApplicationEventHelper.{}: START", event));
        // Sorted at each event, so that newcomers fall into place. Equal orders keep their
        // sequence: A with 5, B with 0 and C with 5 are called as B, A, C.
        std::stable_sort(listeners.begin(), listeners.end(),
                         [](auto* a, auto* b) { return a->CallbackOrder() < b->CallbackOrder(); });
        CallEach(listeners, event, [&](IApplicationEventListener& listener) {
            Debugger::Verbose(fmt::format("ApplicationEventHelper.{}: {}", event, TypeName(typeid(listener))));
            call(listener);
        });
        Debugger::Verbose(fmt::format("ApplicationEventHelper.{}: END", event));
    }
};

}  // namespace

IApplicationEventListener::~IApplicationEventListener()
{
    // The derived part is gone by now, but removal only compares the address.
    ApplicationEventHelper::RemoveListener(*this);
}

IGuiPassListener::~IGuiPassListener()
{
    ApplicationEventHelper::RemoveGuiListener(*this);
}

void ApplicationEventHelper::Initialize()
{
    // Each call adds a further component, and two of them would relay every event twice.
    Node& object = Node::Root().AddChild("DuzOvuzavavBaseApplicationEventHelper");
    Debugger::Verbose(fmt::format("ApplicationEventHelper.Initialize {}", object.InstanceId()));
    object.Add<ApplicationEventComponent>();
}

void ApplicationEventHelper::AddListener(IApplicationEventListener& listener)
{
    AddOnce(listeners, listener);
}

void ApplicationEventHelper::RemoveListener(IApplicationEventListener& listener)
{
    // Does nothing for a listener that isn't in the list, so one that was removed by hand can
    // still be destroyed.
    std::erase(listeners, &listener);
}

void ApplicationEventHelper::AddGuiListener(IGuiPassListener& listener)
{
    AddOnce(guiListeners, listener);
}

void ApplicationEventHelper::RemoveGuiListener(IGuiPassListener& listener)
{
    std::erase(guiListeners, &listener);
}

}  // namespace quillow
