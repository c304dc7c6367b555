/*
 * Sizes and scales the canvas's node so that it covers the camera's view, centred on it.
 */
#include "engine/draw/UiCanvas.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<UiCanvas> registered("UiCanvas");

void UiCanvas::Fit()
{
    const Rectangle view = Camera::View();
    const Vector2 size = view.Size();
    // The smaller ratio keeps both sides at the reference or above: a view of 10.8 by 24 gives
    // 0.01, so 1080 by 2400.
    const float unit = std::min(size.x / referenceSize.x, size.y / referenceSize.y);
    Node& node = GetNode();
    RectTransform& rect = node.AddRect();
    rect.SetPivot({0.5f, 0.5f});
    rect.SetSize(size * (1 / unit));
    node.SetLocalScale({unit, unit, 1});
    node.SetPosition({view.Center(), node.Position().z});
}

void UiCanvas::Describe(Fields& fields)
{
    fields("referenceSize", referenceSize);
}

}  // namespace quillow
