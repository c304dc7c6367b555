// A scene for tests that touch it; points are given in the world.
#pragma once
#include <doctest/doctest.h>

#include "engine/GameLoop.h"
#include "engine/Input.h"
#include "engine/Node.h"

namespace quillow {

struct TouchFixture {
    TouchFixture() { GameLoop::Reset(); }
    ~TouchFixture() { GameLoop::Reset(); }

    static Node& AddPanel(Node& parent, const char* name, Vector2 position, Vector2 size)
    {
        Node& node = parent.AddChild(name);
        node.AddRect().SetSize(size);
        node.Rect()->SetAnchoredPosition(position);
        return node;
    }

    static Vector2 ToPixel(Vector2 world) { return {world.x, -world.y}; }
    static void Press(Vector2 world, int pointer = 0)
    {
        Input::Press(ToPixel(world), pointer);
        GameLoop::Step();
    }
    static void Move(Vector2 world, int pointer = 0)
    {
        Input::Move(ToPixel(world), pointer);
        GameLoop::Step();
    }
    static void Release(Vector2 world, int pointer = 0)
    {
        Input::Release(ToPixel(world), pointer);
        GameLoop::Step();
    }
    static void Tap(Vector2 world)
    {
        Press(world);
        Release(world);
    }
};

}  // namespace quillow
