// The lower part of a frame as one picture, as long as it stays the same: then only what lies above is drawn anew.
// Parts are told by the number of corners of triangles that are drawn until there.
#pragma once
#include <cstddef>

#include "engine/Vector.h"

namespace quillow {

class StillPicture {
public:
    StillPicture() = default;
    StillPicture(const StillPicture&) = delete;
    ~StillPicture();

    // Both are told how far the frame is the same as the last one, and answer how far to go.
    size_t Show(size_t same);       // Fills the window with the picture; 0 when there is none or no longer.
    size_t ChooseEnd(size_t same);  // Where the picture should end from now on.
    void Take(size_t newEnd, Vector2 windowSize);  // Of the window, once that much has been drawn.

private:
    void MakeRoom(Vector2 windowSize);

    size_t end = 0;
    size_t steady = 0;   // How far all of the last frames were the same,
    int frameCount = 0;  // and how many these are.
    unsigned texture = 0, framebuffer = 0;
    Vector2 size;
};

}  // namespace quillow
