// The scene as someone in front of the screen sees it: which objects are visible, where, and what they say.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Vector.h"

namespace quillow {

class Node;

class SceneView {
public:
    // Active and with a picture, a text or a touch area of its own or below it.
    static bool IsVisible(const Node& node);

    // The first visible object of that name, or at that path: "Close" or "ClearPopup/Panel/Close".
    static Node* Find(std::string_view nameOrPath);

    // The first text of that object. Empty when there is none.
    static std::string TextOf(std::string_view nameOrPath);

    // In pixels from the upper left corner of the screen; `min` is the upper left corner.
    static std::optional<Rectangle> Bounds(const Node& node);

    // All visible objects, a line each: depth, name, rectangle and text.
    static std::string Tree();
};

}  // namespace quillow
