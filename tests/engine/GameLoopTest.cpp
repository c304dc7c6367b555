/*
 * Components write their hooks into one shared string, and the tests compare it after each stretch
 * of frames. This pins down the order of hooks and routines, what happens when objects are hidden,
 * moved or destroyed in the middle of one, and how errors are contained. The later cases check
 * searching the tree, handles and places in the world. A node is built, the loop stepped and the
 * story taken, in that order, since taking it also empties it.
 */
#include <doctest/doctest.h>

#include "engine/motion/Tween.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "tests/QuietLog.h"

using namespace quillow;

namespace {

std::string story;

// Writes every hook into the story.
class Teller : public Component {
public:
    std::string letter = "a";

private:
    void Tell(const char* hook) { story += letter + hook + " "; }
    void Created() override { Tell("Created"); }
    void Enabled() override { Tell("Enabled"); }
    void Started() override
    {
        Tell("Started");
        // Both routines wait for the next frame, but go on within the very step that started them:
        // one between Update and LateUpdate, the other after LateUpdate.
        StartRoutine(TellWaits());
        StartRoutine(TellEnd());
    }
    void FixedUpdate() override { Tell("Fixed"); }
    void Update() override { Tell("Update"); }
    void LateUpdate() override { Tell("Late"); }
    void Disabled() override { Tell("Disabled"); }
    void Destroyed() override { Tell("Destroyed"); }

    Task<> TellWaits()
    {
        co_await NextFrame();
        Tell("Routine");
    }
    Task<> TellEnd()
    {
        co_await NextFrame(endOfFrame);
        Tell("End");
    }
};

struct Scene {
    Scene() { story.clear(); }
    // Taking the story empties it, so each comparison covers what happened since the one before.
    std::string Told() { return std::exchange(story, {}); }
};

}  // namespace

TEST_CASE_FIXTURE(Scene, "the hooks of a frame come in their order")
{
    Node& node = Node::Root().AddChild("Teller");
    node.Add<Teller>();
    // Creating and enabling happen while the component is added, whereas Started waits for the
    // first step.
    CHECK(Told() == "aCreated aEnabled ");
    GameLoop::Step();
    CHECK(Told() == "aStarted aFixed aUpdate aRoutine aLate aEnd ");
    node.SetActive(false);
    GameLoop::Step();
    CHECK(Told() == "aDisabled ");
    node.SetActive(true);
    // Destroy lets the object live through one more frame before it is disabled and destroyed.
    // Started is missing from the story because it does not come a second time.
    node.Destroy();
    GameLoop::Step();
    CHECK(Told() == "aEnabled aFixed aUpdate aLate aDisabled aDestroyed ");
}

TEST_CASE_FIXTURE(Scene, "an object that was never active was never created")
{
    auto hidden = std::make_unique<Node>("Hidden");
    hidden->SetActive(false);
    hidden->Add<Teller>();
    hidden->AddChild("Child").Add<Teller>().letter = "b";
    Node& node = Node::Root().AddChild(std::move(hidden));
    CHECK(Told() == "");
    node.SetActive(true);
    // The whole tree is created, parent before child, before any part of it is enabled.
    CHECK(Told() == "aCreated bCreated aEnabled bEnabled ");
    node.SetActive(false);
    Told();
    // The node is already inactive, so destroying it does not disable it again.
    node.DestroyNow();
    CHECK(Told() == "aDestroyed bDestroyed ");
}

TEST_CASE_FIXTURE(Scene, "what another component switches on is created first")
{
    class Switch : public Component {
        // This runs while the node enters the tree, when the Teller has not been created yet.
        // Enabling it must therefore create it first, and the tree must not do either again
        // afterwards.
        void Created() override { GetNode().Find<Teller>()->SetEnabled(true); }
    };
    auto node = std::make_unique<Node>("Lamp");
    node->Add<Switch>();
    node->Add<Teller>().SetEnabled(false);
    Node::Root().AddChild(std::move(node));
    CHECK(Told() == "aCreated aEnabled ");
}

TEST_CASE_FIXTURE(Scene, "a component may destroy its own object in the middle of a hook")
{
    class Suicidal : public Component {
        void Update() override
        {
            GetNode().DestroyNow();
            // DestroyNow ends the object's life at once but not its memory, otherwise this line
            // and the return from Update would touch freed memory.
            story += GetNode().name;  // Still there until the frame ends.
        }
    };
    Node& node = Node::Root().AddChild("Lemming");
    const Handle<Node> handle = node;
    node.Add<Suicidal>();
    GameLoop::Step();
    CHECK(story == "Lemming");
    // The handle still knows that it was given something, but counts as false since the object is
    // gone.
    CHECK(handle.IsSet());
    CHECK_FALSE(handle);
}

TEST_CASE_FIXTURE(Scene, "what a hook takes out of a tree that is being switched off is switched off, too")
{
    class Lender : public Component {
        void Disabled() override
        {
            // The child leaves the tree before the switching off has reached it. It must still be
            // disabled, and just once, although it is no longer found below its parent.
            returned = GetNode().FindNode("Lent")->Detach();
            returned->Renew();
        }

    public:
        std::unique_ptr<Node> returned;
    };
    Node& owner = Node::Root().AddChild("Owner");
    auto& lender = owner.Add<Lender>();
    owner.AddChild("Lent").Add<Teller>();
    Told();
    owner.SetActive(false);
    CHECK(Told() == "aDisabled ");
    lender.returned.reset();
    GameLoop::Step();
    CHECK(Told() == "");
}

TEST_CASE_FIXTURE(Scene, "when the scene is emptied, routines end while all that they use is there")
{
    struct Loan {
        // The destructor runs when the routine is ended and its frame torn down. The handle is
        // still set at that point only if routines end before the nodes are destroyed.
        ~Loan() { story += lender ? "returned" : "lost"; }
        Handle<Component> lender;
    };
    auto& borrower = Node::Root().AddChild("Borrower").Add<Teller>();
    // The lender is a parameter and not a capture, because parameters are copied into the
    // routine's frame. The lambda itself is gone at the end of this statement, long before the
    // routine goes on.
    borrower.StartRoutine([](Handle<Component> lender) -> Task<> {
        const Loan loan{lender};
        co_await NextFrame();
    }(Node::Root().AddChild("Lender").Add<Component>()));
    Told();
    GameLoop::Reset();
    CHECK(Told().starts_with("returned"));
}

TEST_CASE_FIXTURE(Scene, "a component may refuse to live")
{
    class Surplus : public Component {
        // Having removed itself while being created, the component must hear of neither enabling
        // nor updates.
        void Created() override { GetNode().Remove(*this); }
        void Enabled() override { story += "enabled"; }
        void Update() override { story += "updated"; }
    };
    Node& node = Node::Root().AddChild("Owner");
    node.Add<Surplus>();
    GameLoop::Steps(2);
    CHECK(story == "");
    CHECK(node.Components().empty());
}

TEST_CASE_FIXTURE(Scene, "all that is switched on hears of the application, also what has no hook in the frame")
{
    class Listener : public Component {
        void OnFocus(bool hasFocus) override { story += hasFocus ? "focus " : "blur "; }
        void OnPause(bool isPaused) override { story += isPaused ? "pause " : "resume "; }
        void OnQuit() override { story += "quit "; }
    };
    Node& node = Node::Root().AddChild("Listener");
    node.Add<Listener>();
    Node& hidden = Node::Root().AddChild("Hidden");
    hidden.Add<Listener>();
    hidden.SetActive(false);
    GameLoop::Steps(2);
    GameLoop::RaiseFocus(false);
    // Pauses are counted: the first true pauses, the second is silent, and the game resumes with
    // the last false.
    for (const bool isPaused : {true, true, false, false}) GameLoop::RaisePause(isPaused);  // For two reasons.
    GameLoop::RaiseFocus(true);
    GameLoop::RaiseQuit();
    CHECK(Told() == "blur pause resume focus quit ");
}

TEST_CASE_FIXTURE(Scene, "whatever fails is told once, and everything else goes on")
{
    class Broken : public Component {
        static void Fail() { throw std::runtime_error("broken"); }
        void Enabled() override { Fail(); }
        void Started() override { Fail(); }
        void FixedUpdate() override { Fail(); }
        void Update() override { Fail(); }
        void LateUpdate() override { Fail(); }
        void Disabled() override { Fail(); }
        void Destroyed() override { Fail(); }
        void OnQuit() override { Fail(); }
    };
    const HeardLog log;
    const ProvokedErrors provoked;
    Node& parent = Node::Root().AddChild("Parent");
    parent.SetActive(false);
    // The failing component stands before the Teller on the same node, so an error that broke off
    // a hook for the whole node would leave gaps in the Teller's story.
    parent.Add<Broken>();
    parent.Add<Teller>();
    parent.SetActive(true);
    const auto fail = [](auto&&...) { throw std::runtime_error("broken"); };
    // Setting the value fails as well as both callbacks, yet the tween must come to its end and
    // not play on forever.
    const Tween tween = TweenValue([] { return 0.f; }, fail, 1.f, 0.05).OnUpdate(fail).OnComplete(fail);
    GameLoop::Step();
    CHECK(Told() == "aCreated aEnabled aStarted aFixed aUpdate aRoutine aLate aEnd ");
    GameLoop::Steps(100);
    CHECK_FALSE(tween.IsPlaying());
    GameLoop::RaiseQuit();
    parent.Destroy();
    GameLoop::Step();
    CHECK(Told().ends_with("aFixed aUpdate aLate aDisabled aDestroyed "));
    CHECK(log.lines.size() == 1);
    GameLoop::Steps(100);
    // A hundred steps without an error lie between, and the same message then makes a second line.
    RunSafely(fail);
    CHECK(log.lines.size() == 2);
    RunSafely([] { Node::Root().AddChild("Icon").Rect()->Size(); });
    CHECK(log.lines.back().ends_with("Icon has no \"rect\""));
}

TEST_CASE_FIXTURE(Scene, "objects and components are found in the order of the tree, hidden ones when asked for")
{
    Node& page = Node::Root().AddChild("Page");
    page.Add<Teller>().letter = "p";
    for (const char* name : {"a", "b", "c"}) page.AddChild(name).AddChild("Icon").Add<Teller>().letter = name;
    page.FindNode("a")->SetActive(false);
    const auto letters = [&](Inactive inactive) {
        std::string all;
        for (const Teller* teller : page.FindAllInChildren<Teller>(inactive)) all += teller->letter;
        return all;
    };
    // The search begins with the node itself, hence the "p" in front, and leaves out all that
    // hangs below an inactive node.
    CHECK(letters(Inactive::Skip) == "pbc");
    CHECK(letters(Inactive::Include) == "pabc");
    page.FindNode("c")->SetSiblingIndex(0);
    // An index beyond the end means the last place: c, a, b becomes c, b, a.
    page.FindNode("a")->SetSiblingIndex(100);
    CHECK(letters(Inactive::Include) == "pcba");
    CHECK(page.FindNode("b")->SiblingIndex() == 1);

    const Node& icon = *page.FindNode("a/Icon");
    CHECK(icon.PathFrom(page) == "a/Icon");
    // Searching upwards also starts at the node itself. The icon finds its own Teller, while its
    // parent has none and finds that of the page.
    CHECK(icon.FindInParents<Teller>()->letter == "a");
    CHECK(icon.Parent()->FindInParents<Teller>()->letter == "p");
    CHECK(page.FindNode("b")->FindInChildren<Teller>()->letter == "b");
    CHECK_FALSE(page.FindNode("a")->FindInChildren<Teller>());
    CHECK_FALSE(page.FindNode("a/Button"));
}

TEST_CASE_FIXTURE(Scene, "a new life ends the handles to an object and to all below it")
{
    Node& node = Node::Root().AddChild("Pooled");
    Teller& teller = node.AddChild("Icon").Add<Teller>();
    const Handle<Component> old = teller;
    node.Renew();
    CHECK_FALSE(old);
    // The object is the same and still alive; a handle made after the renewal is valid.
    CHECK(Handle<Component>(teller));
}

TEST_CASE_FIXTURE(Scene, "an object keeps its place in the world on its way through mirrored and turned parents")
{
    const auto addParent = [](Vector3 position, float turn, Vector3 scale) -> Node& {
        Node& parent = Node::Root().AddChild("Parent");
        parent.SetLocalPosition(position);
        parent.SetLocalRotation({0, 0, turn});
        parent.SetLocalScale(scale);
        return parent;
    };
    // The scale is uneven, but the child is turned by a right angle, so its axes stay at right
    // angles to each other. The place can thus be kept exactly under the next parents, whose
    // scales differ in sign alone.
    Node& node = addParent({1, 2}, 30, {-1, 3, 1}).AddChild("Child");
    node.SetLocalRotation({0, 0, 90});
    node.SetLocalPosition({2, 3, 4});
    const Placement before = node.World();
    for (Node* parent : {&addParent({5, 0}, 90, {-2, -2, 1}), &addParent({}, -45, {0.5f, -0.5f, 1}), &Node::Root()}) {
        node.SetParent(*parent, Keep::WorldPlace);
        // Origin and axes are compared, not angles and scales, since a mirrored place can be
        // written with more than one pair of those.
        CHECK(Length(node.World().origin - before.origin) < 1e-4f);
        CHECK(Length(node.World().right - before.right) < 1e-4f);
        CHECK(Length(node.World().up - before.up) < 1e-4f);
    }
}

TEST_CASE_FIXTURE(Scene, "places follow parents, turns and anchors")
{
    Node& board = Node::Root().AddChild("Board");
    board.SetLocalPosition({10, 5});
    board.SetLocalRotation({0, 0, 90});
    board.SetLocalScale({2, 2, 1});
    Node& cell = board.AddChild("Cell");
    cell.SetLocalPosition({3, 0, 1});
    const auto near = [](Vector3 a, Vector3 b) { return Length(a - b) < 1e-4f; };
    // The scale comes first, then the turn, then the move: (3, 0) becomes (6, 0), then (0, 6),
    // then (10, 11).
    CHECK(near(cell.Position(), {10, 11, 1}));
    CHECK(near(cell.ToLocal(cell.ToWorld({1, 2, 3})), {1, 2, 3}));

    Node& other = Node::Root().AddChild("Other");
    other.SetLocalPosition({-4, 0});
    cell.SetParent(other, Keep::WorldPlace);
    CHECK(near(cell.Position(), {10, 11, 1}));
    CHECK(near(cell.LocalRotation(), {0, 0, 90}));
    CHECK(near(cell.LocalScale(), {2, 2, 1}));

    Node& panel = Node::Root().AddChild("Panel");
    panel.AddRect().SetSize({200, 100});
    Node& corner = panel.AddChild("Corner");
    corner.AddRect().SetAnchors({1, 1}, {1, 1});
    corner.Rect()->SetAnchoredPosition({-10, -20});
    // The panel's upper right corner is at (100, 50), and (-10, -20) from there is (90, 30). When
    // the panel grows to a width of 400, the corner moves to 200 and its child follows to 190
    // without being touched.
    CHECK(near(corner.Position(), {90, 30}));
    panel.Rect()->SetSize({400, 100});
    CHECK(near(corner.Position(), {190, 30}));
}
