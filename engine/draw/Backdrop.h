// A picture of the world that covers the camera's whole view on any screen, and keeps its proportions.
#pragma once
#include "engine/draw/SpriteRenderer.h"

namespace quillow {

class Backdrop final : public SpriteRenderer {
private:
    void Enabled() override { Cover(); }
    void LateUpdate() override { Cover(); }
    void Cover();
};

}  // namespace quillow
