#pragma once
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
    static std::vector<Cheat> FindAll();  // In the order of the scene.

    const std::string& Label() const { return label; }  // May have the tags of RichText.
    void Run() const;                                   // Unless its component has left the screen.

private:
    std::string label;
    Handle<Component> owner;
    std::function<void()> act;
};

}  // namespace quillow
