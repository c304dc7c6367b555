#pragma once
#include <functional>
#include <memory>

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"

namespace quillow::legacy {

// Takes pictures of the scene as the main camera sees it.
class RenderTextureCamera : public Component {
public:
    // Draws the scene and gives the picture. Set by whoever has the window; without one the picture is clear.
    static inline std::function<std::shared_ptr<Texture>()> drawScene;

    bool useFullScreen = false;
    int width = 256, height = 256;  // Pixels

    std::shared_ptr<Texture> BuildTexture2D() const
    {
        const Vector2 size = useFullScreen ? Screen::size : Vector2{float(width), float(height)};
        auto picture = std::make_shared<Texture>(int(size.x), int(size.y));
        BuildTexture2D(*picture);
        return picture;
    }
    void BuildTexture2D(Texture& picture) const  // Fills one that is there.
    {
        const std::shared_ptr<Texture> scene = drawScene ? drawScene() : nullptr;
        if (!scene) return picture.Fill({0, 0, 0, 0});
        const int columns = picture.Width(), rows = picture.Height();
        for (int x = 0; x < columns; ++x)
            for (int y = 0; y < rows; ++y)
                picture.SetPixel(x, y, scene->GetPixel(x * scene->Width() / columns, y * scene->Height() / rows));
    }
    void Clear(Texture& picture) const  // As a scene without objects looks.
    {
        picture.Fill(Camera::Main() ? Camera::Main()->background : Color{0, 0, 0, 1});
    }
    void Describe(Fields& fields) override
    {
        fields("useFullScreen", useFullScreen);
        fields("width", width);
        fields("height", height);
    }
};

}  // namespace quillow::legacy
