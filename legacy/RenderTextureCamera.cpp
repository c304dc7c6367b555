/*
 * Renders what one Camera sees into a texture by switching that camera on, capturing the whole
 * window and sampling the capture once for each pixel of the texture. BuildTexture2D without an
 * argument makes the texture and hands it to the other overload. The camera is changed only for
 * the picture, then it is switched off and gets its old minimumView back.
 */
#include "legacy/RenderTextureCamera.h"

#include <bit>

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"
#include "engine/window/Window.h"

namespace quillow::legacy {

static const Registered<RenderTextureCamera> registered("RenderTextureCamera");

void RenderTextureCamera::Created()
{
    lens = GetNode().Find<Camera>();
    lens->SetEnabled(false);
}

std::shared_ptr<Texture> RenderTextureCamera::BuildTexture2D() const
{
    const Vector2 size = useFullScreen ? Screen::size : Vector2{float(width), float(height)};
    // Halving goes down to one pixel: a longer side of 256 gives 9 levels, 256 to 1.
    const int levels = useMipMap ? int(std::bit_width(unsigned(std::max(size.x, size.y)))) : 1;
    auto picture = std::make_shared<Texture>(int(size.x), int(size.y), Texture::Format::Color, levels);
    BuildTexture2D(*picture);
    return picture;
}

// The whole screen is drawn so that it holds what a picture of these proportions shows.
void RenderTextureCamera::BuildTexture2D(Texture& picture) const
{
    const Vector2 size{float(picture.Width()), float(picture.Height())}, view = lens->minimumView;
    // The larger ratio keeps the whole view inside: a view of 4 by 4 in 256 by 128 pixels gives
    // 1/32, so minimumView becomes 8 by 4.
    const float worldPerPixel = std::max(view.x / size.x, view.y / size.y);
    lens->minimumView = size * worldPerPixel;
    lens->SetEnabled(true);
    const std::shared_ptr<Texture> scene = Window::TakePicture();
    const Vector2 corner = Camera::View(lens).Center() - lens->minimumView * 0.5f;
    const auto pixelAt = [&](int x, int y) {
        const Vector2 pixel = Camera::WorldToPixel(corner + Vector2{x + 0.5f, y + 0.5f} * worldPerPixel, lens);
        // The two count y from opposite ends.
        return scene->GetPixel(int(pixel.x), int(Screen::size.y - pixel.y));
    };
    for (int x = 0; x < picture.Width(); ++x)
        for (int y = 0; y < picture.Height(); ++y) picture.SetPixel(x, y, scene ? pixelAt(x, y) : Color{0, 0, 0, 0});
    lens->SetEnabled(false);
    lens->minimumView = view;
}

void RenderTextureCamera::Clear(Texture& picture) const
{
    picture.Fill(lens->background);
}

void RenderTextureCamera::Describe(Fields& fields)
{
    fields("useFullScreen", useFullScreen);
    fields("width", width);
    fields("height", height);
    fields("useMipMap", useMipMap);
}

}  // namespace quillow::legacy
