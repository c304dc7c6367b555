#include <doctest/doctest.h>

#include "engine/BoxCollider.h"
#include "engine/Button.h"
#include "engine/GameLoop.h"
#include "engine/Input.h"
#include "engine/Node.h"

using namespace quillow;

namespace {

std::string story;

// Writes what it hears into the story.
class Ear : public Component, public TapHandler, public PressHandler, public HoverHandler {
    void Tell(const char* what) { story += GetNode().name + what + " "; }
    void OnTap(PointerEvent&) override { Tell("Tap"); }
    void OnPress(PointerEvent&) override { Tell("Press"); }
    void OnRelease(PointerEvent&) override { Tell("Release"); }
    void OnEnter(PointerEvent&) override { Tell("Enter"); }
    void OnLeave(PointerEvent&) override { Tell("Leave"); }
};

class DragEar : public Component, public DragHandler {
    void Tell(const char* what) { story += GetNode().name + what + " "; }
    void OnPotentialDrag(PointerEvent&) override { Tell("Ready"); }
    void OnBeginDrag(PointerEvent&) override { Tell("Begin"); }
    void OnDrag(PointerEvent&) override { Tell("Drag"); }
    void OnEndDrag(PointerEvent&) override { Tell("End"); }
};

struct Scene {
    Scene()
    {
        GameLoop::Reset();
        story.clear();
    }
    ~Scene() { GameLoop::Reset(); }

    // A panel that takes touches, around a point of its parent.
    Node& AddPanel(Node& parent, const char* name, Vector2 position, Vector2 size)
    {
        Node& node = parent.AddChild(name);
        node.AddRect().SetSize(size);
        node.Rect()->SetAnchoredPosition(position);
        node.Add<TouchArea>();
        return node;
    }
    Node& AddBlock(const char* name, Vector3 position)
    {
        Node& node = Node::Root().AddChild(name);
        node.SetLocalPosition(position);
        node.Add<BoxCollider>().size = {100, 100, 0};
        node.Add<Ear>();
        return node;
    }
    static Vector2 ToPixel(Vector3 world) { return {world.x, -world.y}; }

    std::string Told() { return std::exchange(story, {}); }
    // What happens on a tap there.
    std::string Tap(Vector3 world)
    {
        Input::Press(ToPixel(world));
        Input::Release(ToPixel(world));
        GameLoop::Step();
        return Told();
    }
};

}  // namespace

TEST_CASE_FIXTURE(Scene, "the front-most thing gets the tap, the interface before the world")
{
    AddBlock("Far", {0, 0, 5});
    AddBlock("Near", {0, 0, -5});
    CHECK(Tap({0, 0}) == "NearEnter NearPress NearRelease NearTap ");
    Node& low = AddPanel(Node::Root(), "Low", {}, {50, 50});
    Node& high = AddPanel(Node::Root(), "High", {}, {50, 50});
    low.Add<Ear>();
    high.Add<Ear>();
    CHECK(Tap({0, 0}) == "NearLeave HighEnter HighPress HighRelease HighTap ");
    low.sortingOrder = 1;
    CHECK(Tap({0, 0}) == "HighLeave LowEnter LowPress LowRelease LowTap ");
    low.Find<Ear>()->SetEnabled(false);  // Still a curtain.
    CHECK(Tap({0, 0}) == "");
}
