#pragma once
#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace quillow {

// Makes the screens of one kind that a scene has below this object known to their manager, each by the name of its
// object. They begin hidden.
template <class Handler, class Manager>
class ScreenParent : public Component {
protected:
    void Created() override
    {
        for (Handler* screen : GetNode().template FindAllInChildren<Handler>(Inactive::Include)) {
            const std::string& name = screen->GetNode().name;
            screen->Hide();
            if (Manager::Add(name, *screen)) names.push_back(name);
        }
    }

private:
    void Destroyed() override
    {
        for (const std::string& name : names) Manager::Remove(name);
    }

    std::vector<std::string> names;
};

}  // namespace quillow
