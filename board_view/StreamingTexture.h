#pragma once
#include "engine/draw/MeshRenderer.h"

namespace quillow {

// A rectangle filled with a texture that repeats and can be moved over it, such as a streak of light. Below a `Mask` it
// runs over that picture only.
class StreamingTexture : public MeshRenderer {
public:
    void Describe(Fields& fields) override;
    void SetRotation(float radians);  // Of the texture, around its middle.

private:
    Vector2 size{1, 1};
};

}  // namespace quillow
