#include "engine/draw/Backdrop.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<Backdrop> backdrop("Backdrop");

void Backdrop::Cover()
{
    if (!GetSprite()) return;
    const Vector2 picture = GetSprite()->size, view = Camera::ViewSize();
    const float scale = std::max(view.x / picture.x, view.y / picture.y);
    SetSize(picture * scale);
    GetNode().SetPosition({Camera::View().Center(), GetNode().Position().z});
}

}  // namespace quillow
