/*
 * Keeps a list of the existing cameras and turns the chosen one into conversions between pixels
 * and world units. The list's order decides which camera Main finds. The conversions take null for
 * the main camera and build on WorldPerPixel and View, so they agree with each other.
 */
#include "engine/draw/Camera.h"

#include "engine/device/Screen.h"
#include "engine/draw/UiCanvas.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<Camera> registered("Camera");

std::vector<Camera*>& Cameras()  // The one that was switched on last comes last.
{
    static std::vector<Camera*> cameras;
    return cameras;
}

const Camera* Shown(const Camera* camera)
{
    return camera ? camera : Camera::Main();
}

}  // namespace

Camera::Camera()
{
    Cameras().push_back(this);
}

Camera::~Camera()
{
    std::erase(Cameras(), this);
}

void Camera::Enabled()
{
    std::erase(Cameras(), this);
    // Moved rather than added again, so that it stands in the list once and Main, which searches
    // from the back, meets it first.
    Cameras().push_back(this);
}

Camera* Camera::Main()
{
    const auto& all = Cameras();
    const auto found = std::find_if(all.rbegin(), all.rend(),
                                    [](const Camera* camera) { return camera->IsRunning() && !camera->isOfParent; });
    return found == all.rend() ? nullptr : *found;
}

Camera* Camera::OwnOf(const Node& node)
{
    for (Camera* camera : Cameras())
        if (camera->isOfParent && camera->GetNode().Parent() == &node) return camera;
    return nullptr;
}

Camera* Camera::Of(const Node& node)
{
    const bool isOnlyMain = std::ranges::none_of(Cameras(), &Camera::isOfParent);
    // The walk up ends at the first object with a canvas, the node itself included; then the main
    // camera applies.
    for (const Node* at = isOnlyMain ? nullptr : &node; at && !at->Find<UiCanvas>(); at = at->Parent())
        if (Camera* own = OwnOf(*at)) return own;
    return Main();
}

float Camera::WorldPerPixel(const Camera* camera)
{
    camera = Shown(camera);
    const Vector2 shown = camera ? camera->minimumView : standardView;
    // The larger ratio wins, so neither side shows less than asked. For 10.8 by 19.2 on 1080 by
    // 2400 pixels that is max(0.01, 0.008) = 0.01, a view of 10.8 by 24.
    return std::max(shown.x / Screen::size.x, shown.y / Screen::size.y);
}

Rectangle Camera::View(const Camera* camera)
{
    camera = Shown(camera);
    const Vector2 center = camera ? camera->GetNode().Position().XY() : Vector2{};
    const Vector2 half = Screen::size * (WorldPerPixel(camera) / 2);
    return {center - half, center + half};
}

Vector2 Camera::PixelToWorld(Vector2 pixel, const Camera* camera)
{
    // Pixels count downwards and the world upwards, hence the flip of y.
    return View(camera).min + Vector2{pixel.x, Screen::size.y - pixel.y} * WorldPerPixel(camera);
}

Vector2 Camera::WorldToPixel(Vector2 world, const Camera* camera)
{
    const Vector2 pixel = (world - View(camera).min) * (1 / WorldPerPixel(camera));
    return {pixel.x, Screen::size.y - pixel.y};
}

Rectangle Camera::SafeArea()
{
    const Vector2 corner = View().min;
    // No flip here: the safe area is taken as pixels from the lower left corner.
    return {corner + Screen::safeArea.min * WorldPerPixel(), corner + Screen::safeArea.max * WorldPerPixel()};
}

void Camera::Describe(Fields& fields)
{
    fields("minimumView", minimumView);
    fields("background", background);
    fields("isOfParent", isOfParent);
}

}  // namespace quillow
