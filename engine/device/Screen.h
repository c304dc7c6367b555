// The display as the game sees it. The window sets it; without one it is a phone of the design's size.
#pragma once
#include "engine/draw/Vector.h"

namespace quillow {

struct Screen {
    static inline Vector2 size{1080, 1920};                  // Pixels.
    static inline Rectangle safeArea{{0, 0}, {1080, 1920}};  // Clear of notches; pixels from the lower left corner.
    static inline float dotsPerInch = 400;

    static void SetSize(Vector2 pixels)  // All of it safe.
    {
        size = pixels;
        safeArea = {{0, 0}, pixels};
    }
};

}  // namespace quillow
