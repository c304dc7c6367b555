#pragma once
#include <concepts>
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

// An operation for developers, told among the fields of a component. While that component is on the screen, the cheat
// pad has a button for it. For players it does nothing.
//
//  void MainPage::Describe(Fields& fields)
//  {
//      Cheat::Describe(fields, "Skip the day", [this] { SkipDay(); });
//  }
class Cheat {
public:
    static void Describe(Fields& fields, const std::string& label, std::function<void()> act);
    static std::vector<Cheat> FindAll();  // In the order of the scene, then those that were added.

    // For what describes cheats and is no component: they have buttons until they are removed, which must be before the
    // object ends. Added again, it changes nothing.
    template <class T>
        requires(!std::derived_from<T, Component>)
    static void AddCheatButtons(T& caller)
    {
        Add(&caller, [&caller](Fields& fields) { caller.Describe(fields); });
    }
    static void RemoveCheatButtons(const void* caller);

    const std::string& Label() const { return label; }  // May have the tags of RichText.
    void Run() const;                                   // Unless its owner has left.

private:
    static void Add(const void* caller, std::function<void(Fields&)> describe);

    std::string label;
    std::function<bool()> isOffered;
    std::function<void()> act;
};

}  // namespace quillow
