// A named look of letters: the same letters drawn in layers, from the back to the front.
#pragma once
#include <string>
#include <vector>

#include "engine/data/Vector.h"

namespace quillow {

class Fields;

// Lengths are parts of the letter size.
struct LetterLayer {
    bool operator==(const LetterLayer&) const = default;
    void Describe(Fields& fields);

    Color color;
    float grow = 0;      // Beyond the letter's edge: an outline shows half of its stroke. At most 0.2.
    float softness = 0;  // Of the edge, for shadows and halos.
    Vector2 offset;
    float glow = 0;  // 1 adds the light to what is below.
};

// The front layer is tinted with the label's colour, the others only fade with it.
struct FontMaterial {
    bool operator==(const FontMaterial&) const = default;
    void Describe(Fields& fields);

    std::string name;
    std::vector<LetterLayer> layers;
};

}  // namespace quillow
