#pragma once

namespace quillow {

// What an element of a panel has of its own: `MobileGUILayout::Button("Save", {.width = 200})`. A length below 0 is
// none: then it shares the width with those beside it, and is as high as all others.
struct MobileGUILayoutOption {
    float width = -1, height = -1;

    auto operator<=>(const MobileGUILayoutOption&) const = default;
};

}  // namespace quillow
