#pragma once
#include "engine/scene/Component.h"

namespace quillow {

// Lays its rectangle over another, wherever that hangs in the scene.
class SizeFitter : public Component {
public:
    void FitTo(const Node& target);
};

}  // namespace quillow
