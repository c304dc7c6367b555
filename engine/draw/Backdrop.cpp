#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

// A picture of the world that covers the camera's whole view on any screen, and keeps its proportions.
class Backdrop final : public SpriteRenderer {
    void Enabled() override { Cover(); }
    void LateUpdate() override { Cover(); }

    void Cover()
    {
        if (!GetSprite()) return;
        const Vector2 picture = GetSprite()->size, view = Camera::ViewSize();
        const float scale = std::max(view.x / picture.x, view.y / picture.y);
        SetSize(picture * scale);
        GetNode().SetPosition({Camera::View().Center(), GetNode().Position().z});
    }
};
const Registered<Backdrop> backdrop("Backdrop");

}  // namespace
}  // namespace quillow
