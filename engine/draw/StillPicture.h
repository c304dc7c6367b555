// Keeps the lower part of a frame as one picture while it stays the same, so that only what lies above is drawn anew.
// How far a part reaches is counted in the canvas's indices, in the order of drawing.
#pragma once
#include <cstddef>

#include "engine/data/Vector.h"

namespace quillow {

class StillPicture {
public:
    StillPicture() = default;
    StillPicture(const StillPicture&) = delete;
    ~StillPicture();

    static constexpr int restSteps = 16;  // Until the picture takes in what came to rest.

    size_t End() const { return end; }  // How far it reaches.
    // `same` is how far this frame equals the last one.
    size_t Show(size_t same);  // Fills the window and tells how far that reaches: 0 when no picture holds any more.
    size_t ChooseEnd(size_t same);                 // How far the picture should reach from now on.
    void Take(size_t newEnd, Vector2 windowSize);  // Copies the window, in which just that much has been drawn.

private:
    void MakeRoom(Vector2 windowSize);

    static constexpr size_t all = ~size_t(0);

    size_t end = 0;
    int choiceFrame = 0;  // When it was chosen,
    size_t steady = all;  // and how far all frames since then were the same.
    unsigned texture = 0, framebuffer = 0;
    Vector2 size;
};

}  // namespace quillow
