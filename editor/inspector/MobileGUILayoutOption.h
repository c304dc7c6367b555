#pragma once

namespace quillow {

// Lengths of its own for an element of a panel: `MobileGUILayout::Button("Save", {.width = 200})`. Below 0 it has none:
// then it shares the width with those beside it, and is as high as all others.
struct MobileGUILayoutOption {
    float width = -1, height = -1;

    auto operator<=>(const MobileGUILayoutOption&) const = default;
};

}  // namespace quillow
