#include "engine/draw/Camera.h"

#include "engine/device/Screen.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<Camera> registered("Camera");
std::vector<Camera*> cameras;  // Those that are on.

}  // namespace

Camera* Camera::Main()
{
    return cameras.empty() ? nullptr : cameras.back();
}

void Camera::Enabled()
{
    cameras.push_back(this);
}

void Camera::Disabled()
{
    std::erase(cameras, this);
}

float Camera::WorldPerPixel()
{
    static const Camera standard;
    const Vector2 shown = (Main() ? *Main() : standard).minimumView;
    return std::max(shown.x / Screen::size.x, shown.y / Screen::size.y);
}

Rectangle Camera::View()
{
    const Vector2 center = Main() ? Main()->GetNode().Position().XY() : Vector2{};
    const Vector2 half = Screen::size * (WorldPerPixel() / 2);
    return {center - half, center + half};
}

Vector2 Camera::PixelToWorld(Vector2 pixel)
{
    return View().min + Vector2{pixel.x, Screen::size.y - pixel.y} * WorldPerPixel();
}

Vector2 Camera::WorldToPixel(Vector2 world)
{
    const Vector2 pixel = (world - View().min) * (1 / WorldPerPixel());
    return {pixel.x, Screen::size.y - pixel.y};
}

Rectangle Camera::SafeArea()
{
    const Vector2 corner = View().min;
    return {corner + Screen::safeArea.min * WorldPerPixel(), corner + Screen::safeArea.max * WorldPerPixel()};
}

void Camera::Describe(Fields& fields)
{
    fields("minimumView", minimumView);
    fields("background", background);
}

}  // namespace quillow
