// What gives a scene object its behaviour: a class with hooks that the game loop calls.
#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>

#include "engine/data/Fields.h"
#include "engine/data/Handle.h"
#include "engine/scene/Routine.h"

namespace quillow {

class Node;

class Component : public Tracked {
public:
    // The fields that data files may set and the operations that they may call.
    virtual void Describe(Fields&) {}

    Node& GetNode() const { return *node; }

    // A switched-off component gets no hooks and its routines end.
    void SetEnabled(bool on);
    bool IsEnabled() const { return isEnabled; }
    bool IsRunning() const { return isRunning; }  // Switched on, on an object that is active.

    // Runs the first step at once. The routine ends at the latest when the component is switched off or destroyed.
    // Refused, with a log line, while the component is not running.
    Routine StartRoutine(Task<> work);
    void StopAllRoutines() { routines.StopAll(); }

protected:
    // In this order. `Created` runs inside the creation of the object, or when it first becomes active;
    // `Started` before the first `Update`, when layout is resolved.
    virtual void Created() {}
    virtual void Enabled() {}
    virtual void Started() {}
    virtual void Disabled() {}
    virtual void Destroyed() {}

    virtual void OnFocus(bool /*hasFocus*/) {}
    virtual void OnPause(bool /*isPaused*/) {}
    virtual void OnQuit() {}

private:
    friend class Node;
    friend class GameLoop;
    void Run(bool on);

    // To be overridden, but never called: whoever gets here is called no more.
    virtual void FixedUpdate();
    virtual void Update();
    virtual void LateUpdate();

    Node* node = nullptr;
    Routines routines;
    bool isEnabled = true;
    bool isRunning = false;
    bool wasCreated = false;
    bool wasStarted = false;
    uint8_t idleHooks = 0;   // The frame hooks that this class does not have, known once they were called.
    size_t loopIndex = ~0u;  // Its place among those that the game loop calls.
};

// What `dynamic_cast` answers, but looked up once for each class: where in it the part of type T lies, if it has one.
// For the main thread.
template <class T>
T* As(Component& component)
{
    if constexpr (std::derived_from<Component, T>) {
        return &component;
    } else {
        struct Class {
            const std::type_info* type = nullptr;
            std::optional<ptrdiff_t> part;
        };
        static std::array<Class, 128> known;  // A later class takes the place of an earlier one.
        const std::type_info* const type = &typeid(component);
        Class& found = known[reinterpret_cast<uintptr_t>(type) / alignof(std::type_info) % known.size()];
        char* const start = reinterpret_cast<char*>(&component);
        if (found.type != type) {
            T* const part = dynamic_cast<T*>(&component);
            found = {type, part ? std::optional(reinterpret_cast<char*>(part) - start) : std::nullopt};
        }
        return found.part ? reinterpret_cast<T*>(start + *found.part) : nullptr;
    }
}

// Component classes by the name that data files use.
using ComponentMaker = std::unique_ptr<Component> (*)();
std::map<std::string, ComponentMaker, std::less<>>& ComponentClasses();
void RegisterComponent(const char* name, const std::type_info& type, ComponentMaker maker);
std::string_view ClassName(const Component& component);  // Empty for a class that data files don't know.

// `static const Registered<Image> image("Image");` beside the class makes it known to data files.
template <class T>
struct Registered {
    explicit Registered(const char* name)
    {
        RegisterComponent(name, typeid(T), []() -> std::unique_ptr<Component> { return std::make_unique<T>(); });
    }
};

}  // namespace quillow
