#pragma once
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/scene/Node.h"

namespace quillow {

// Takes all that can be seen off the screen, for as long as a gallery needs it.
class OthersHidden {
public:
    OthersHidden()
    {
        for (const auto& scene : Node::Root().Children())
            if (scene->FindInChildren<Drawable>()) hidden.emplace_back(*scene);
        for (const auto& scene : hidden) scene->SetActive(false);
    }
    OthersHidden(const OthersHidden&) = delete;
    ~OthersHidden()
    {
        for (const auto& scene : hidden)
            if (scene) scene->SetActive(true);
    }

private:
    std::vector<Handle<Node>> hidden;
};

}  // namespace quillow
