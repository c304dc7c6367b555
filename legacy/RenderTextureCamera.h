#pragma once
#include <functional>
#include <memory>

#include "engine/device/Screen.h"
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
        const std::shared_ptr<Texture> scene = drawScene ? drawScene() : nullptr;
        if (!scene) return picture;
        for (int x = 0; x < picture->Width(); ++x)
            for (int y = 0; y < picture->Height(); ++y)
                picture->SetPixel(
                    x, y,
                    scene->GetPixel(x * scene->Width() / picture->Width(), y * scene->Height() / picture->Height()));
        return picture;
    }
    void Describe(Fields& fields) override
    {
        fields("useFullScreen", useFullScreen);
        fields("width", width);
        fields("height", height);
    }
};

}  // namespace quillow::legacy
