#pragma once
#include <vector>

#include "engine/draw/Sprites.h"

namespace quillow {

class Image;
class Node;

// A row of small pictures, one a page, of which the current one looks different.
class PageDots {
public:
    SpriteRef active, inactive;

    // They stand `step` apart, the first one at `start`.
    void Arrange(Node& row, int count, float start, float step);
    void Show(int current);

private:
    std::vector<Image*> dots;  // Those that are too many are switched off.
};

}  // namespace quillow
