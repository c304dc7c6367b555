// Whether somebody looks. What only decorates and never ends asks before it moves: each of its poses costs a phone a
// new picture, and its battery.
#pragma once
#include "engine/data/Handle.h"

namespace quillow {

class Node;

class Attention {
public:
    // False below the screen in front, and when nobody has touched the game for a while.
    static bool IsOn(const Node& decoration);
    static void Attract();  // Something is to be seen although nobody touched the game.

    static inline Handle<Node> front;  // The popup that lies above all others, if there is one.
};

}  // namespace quillow
