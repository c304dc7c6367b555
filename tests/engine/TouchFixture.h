// A scene for tests that touch it. Points are given in the world, of which the screen shows a pixel for each unit.
#pragma once
#include <doctest/doctest.h>

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/UiCanvas.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"

namespace quillow {

// Sets up a camera and a canvas, and plays the part of the fingers. Each press, move or release is
// followed by one step, so the game has dealt with it before the next one or a check. Points go
// through the camera, so these helpers need the fixture to exist.
struct TouchFixture {
    TouchFixture()
    {
        // A view as large as the screen makes one unit one pixel.
        Node::Root().AddChild("Camera").Add<Camera>().minimumView = Screen::size;
        canvas = &Node::Root().AddChild("Canvas");
        canvas->Add<UiCanvas>();
    }

    static Node& AddPanel(Node& parent, const char* name, Vector2 position, Vector2 size)
    {
        Node& node = parent.AddChild(name);
        // The rectangle has to be added before it can be placed.
        node.AddRect().SetSize(size);
        node.Rect()->SetAnchoredPosition(position);
        return node;
    }

    // Fingers are told apart by number; a press, its moves and its release must use the same one.
    static void Press(Vector2 world, int pointer = 0)
    {
        Input::Press(Camera::WorldToPixel(world), pointer);
        GameLoop::Step();
    }
    static void Move(Vector2 world, int pointer = 0)
    {
        Input::Move(Camera::WorldToPixel(world), pointer);
        GameLoop::Step();
    }
    static void Release(Vector2 world, int pointer = 0)
    {
        Input::Release(Camera::WorldToPixel(world), pointer);
        GameLoop::Step();
    }
    // Finger down and up fall into two steps, and the point doesn't move between them.
    static void Tap(Vector2 world)
    {
        Press(world);
        Release(world);
    }

    Node* canvas;
};

}  // namespace quillow
