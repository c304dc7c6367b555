// The display as the game sees it. The window sets it; without one it is a phone of the design's size.
#pragma once
#include <string>

#include "engine/data/AtReset.h"
#include "engine/data/Vector.h"

namespace quillow {

struct Screen {
    static constexpr Vector2 designSize{1080, 1920};
    static constexpr float designDots = 400;
    static inline Vector2 size = designSize;               // Pixels.
    static inline Rectangle safeArea{{0, 0}, designSize};  // Clear of notches; pixels from the lower left corner.
    static inline float dotsPerInch = designDots;
    static inline int contextNumber = 0;       // Tells the windows of a run apart: textures belong to one.
    static inline std::string graphicsDevice;  // What draws, by its own name.
    static inline bool isWatched = true;       // Else what changes nothing in play may stay away.

    static void SetSize(Vector2 pixels)  // All of it safe.
    {
        size = pixels;
        safeArea = {{0, 0}, pixels};
    }
    static inline const AtReset reset{[] {
        SetSize(designSize);
        dotsPerInch = designDots;
        isWatched = true;
    }};
};

}  // namespace quillow
