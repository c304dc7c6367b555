#pragma once
#include "engine/scene/Component.h"

namespace quillow {

// Scales an object of the world so that its pictures cover the whole view.
class SpriteStretch : public Component {
private:
    void Started() override { StartRoutine(CoFit()); }
    Task<> CoFit();
    void Fit();

    float sizeX = 0;  // The view's width for which it was fitted.
};

}  // namespace quillow
