#pragma once
#include <memory>

#include "engine/scene/Component.h"

namespace quillow {
class Camera;
class Texture;
}  // namespace quillow

namespace quillow::legacy {

// Takes pictures of the scene with the `Camera` on its object, which shows nothing otherwise. Without a window they are
// clear.
class RenderTextureCamera : public Component {
public:
    bool useFullScreen = false;
    int width = 256, height = 256;  // Pixels
    bool useMipMap = false;         // The picture will be seen smaller than it is.

    std::shared_ptr<Texture> BuildTexture2D() const;
    void BuildTexture2D(Texture& picture) const;  // Fills one that is there.
    void Clear(Texture& picture) const;           // As a scene without objects looks.
    void Describe(Fields& fields) override;

private:
    void Created() override;

    Camera* lens = nullptr;
};

}  // namespace quillow::legacy
