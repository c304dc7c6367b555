#include "engine/scene/Component.h"

#include <typeindex>

#include "engine/data/Log.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

std::map<std::type_index, std::string>& ClassNames()
{
    static std::map<std::type_index, std::string> names;
    return names;
}

}  // namespace

std::map<std::string, ComponentMaker, std::less<>>& ComponentClasses()
{
    static std::map<std::string, ComponentMaker, std::less<>> classes;
    return classes;
}

void RegisterComponent(const char* name, const std::type_info& type, ComponentMaker maker)
{
    if (!ComponentClasses().emplace(name, maker).second) {
        std::fprintf(stderr, "Two component classes are registered as %s\n", name);
        std::abort();  // Screens would get the one or the other, as the linker likes.
    }
    const auto [known, isNew] = ClassNames().emplace(type, name);
    if (!isNew) {
        std::fprintf(stderr, "The component classes %s and %s have the same name in the code\n", name,
                     known->second.c_str());
        std::abort();  // Casts would take the one for the other, also when each is hidden in its own file.
    }
}

std::string_view ClassName(const Component& component)
{
    const auto found = ClassNames().find(typeid(component));
    return found != ClassNames().end() ? found->second : std::string_view();
}

void Component::SetEnabled(bool on)
{
    if (isEnabled == on) return;
    isEnabled = on;
    Run(on && wasCreated && node->IsActive());
}

Routine Component::StartRoutine(Task<> work)
{
    if (isRunning) return routines.Start(std::move(work));
    LogWarning("A routine was not started: its owner is not active (" + (node ? node->name : std::string()) + ")");
    return Routine();
}

void Component::Run(bool on)
{
    if (isRunning == on) return;
    isRunning = on;
    if (on) {
        GameLoop::Join(*this);
        Enabled();
    } else {
        GameLoop::Leave(*this);
        routines.StopAll();
        Disabled();
    }
}

// These run once for a class that does not override them, and take it off the list of those to call.
void Component::FixedUpdate()
{
    idleHooks |= GameLoop::Fixed;
}
void Component::Update()
{
    idleHooks |= GameLoop::PerFrame;
}
void Component::LateUpdate()
{
    idleHooks |= GameLoop::Late;
}

}  // namespace quillow
