#pragma once

namespace quillow {

// When what is written in a line counts.
enum class Taken {
    WithEachKey,
    WhenLeft,  // Also with Enter. For what a half-written number would do harm: a list of 1 on the way to 12.
};

// What an element of a panel has of its own: `MobileGUILayout::Button("Save", {.width = 200})`. A length below 0 is
// none: then it shares the width with those beside it, and is as high as all others.
struct MobileGUILayoutOption {
    float width = -1, height = -1;
    Taken taken = Taken::WithEachKey;

    auto operator<=>(const MobileGUILayoutOption&) const = default;
};

}  // namespace quillow
