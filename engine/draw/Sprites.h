// The pictures of the game by name.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/data/Vector.h"
#include "engine/draw/Texture.h"

namespace quillow {

class Fields;

// What keeps its size when a picture is stretched.
struct Border {
    float left = 0, top = 0, right = 0, bottom = 0;
    bool operator==(const Border&) const = default;
};

// A picture: a part of a texture, with the size and the point at which it is placed.
// All lengths are units of the picture, of which a cell of the board has 128, however finely it was drawn.
struct Sprite {
    static constexpr float unitsPerCell = 128;

    // The whole of a texture made in code.
    static std::shared_ptr<const Sprite> Of(std::shared_ptr<Texture> texture, float unitsPerWorldUnit = 100);

    std::string name;
    std::shared_ptr<Texture> texture;
    Vector2 uvMin{0, 0}, uvMax{1, 1};  // Upper left and lower right corner.
    Vector2 size;                      // The native size in a UI canvas.
    Border border;
    Vector2 pivot{0.5f, 0.5f};
    float unitsPerWorldUnit = unitsPerCell;  // In the world a tile measures 1.
};
using SpriteRef = std::shared_ptr<const Sprite>;

class Sprites {
public:
    // A missing picture is logged once and shown as a loud square of magenta. The empty name is no picture.
    static SpriteRef Get(std::string_view name);
    static bool Has(std::string_view name);

    static void ReadForPlay();  // Asks the `PictureReader` for what play needs, so that nothing is read in its middle.
};

// A sprite as a field: data files give its name.
void DescribeSprite(Fields& fields, const char* name, SpriteRef& sprite);

}  // namespace quillow
