// Turns a drawn letter into a distance field, from which a shader draws it sharp at any size, with outline and shadow.
#pragma once
#include <cstdint>
#include <vector>

namespace quillow {

// From 8-bit coverage to distances: 128 on the outline, 255 and 0 at `spread` pixels inside and outside.
// The result is `spread` pixels larger on each side.
std::vector<uint8_t> DistanceField(const uint8_t* coverage, int width, int height, int pitch, int spread);

}  // namespace quillow
