/*
 * Plays animations on a small chest with a lid and checks the fields they move, the operations
 * they call and the moment at which states change. Room builds the nodes and Load turns JSON into
 * an Animation, which starts its first state at once. From there the tests step the game loop, 60
 * frames to a second, and read the results from the chest, the lid and the animator. Problems with
 * the data are gathered in the log of the Room. The last test leaves the chest aside and goes
 * through the game's own animations and templates.
 */
#include <doctest/doctest.h>

#include <cmath>

#include "engine/data/JsonFields.h"
#include "engine/draw/Attention.h"
#include "engine/motion/Animator.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Template.h"
#include "foundation/Root.h"
#include "tests/QuietLog.h"

using namespace quillow;

namespace {

// A picture of the test: fields that clips move and an operation that they call.
class Chest : public Component {
public:
    // Makes the members reachable by name: a track writes to TestChest.coins, the registered name
    // and the field, and an event finds Jingle.
    void Describe(Fields& fields) override
    {
        fields("sprite", sprite);
        fields("coins", coins);
        fields("color", color);
        fields.Action("Jingle", [this] { ++jingles; });
    }
    std::string sprite;
    int coins = 0, jingles = 0;
    Color color;
};
const Registered<Chest> registered("TestChest");

// idle gives no length, so its round of 1 second comes from its last key. The events of open are
// not listed in order of time: the one at 0 stands behind the one at 0.5, yet has to be called
// first.
constexpr const char* chestAnimation = R"({
    "states": [
        { "name": "idle", "loops": true,
          "tracks": [ { "path": "Lid", "field": "rotation.z", "times": [0, 0.5, 1], "values": [0, 10, 0] } ],
          "events": [ { "time": 0.5, "call": "Jingle" } ] },
        { "name": "open", "length": 0.5, "next": "idle",
          "tracks": [
            { "field": "TestChest.sprite", "times": [0, 0.2], "texts": ["shut", "open"] },
            { "field": "TestChest.color.a", "times": [0, 0.4], "values": [1, 0] },
            { "field": "TestChest.coins", "times": [0, 0.4], "values": [0, 100], "between": "Smooth" },
            { "field": "scale", "times": [0, 0.4], "values": [1, 2], "ease": "OutQuad" },
            { "path": "Lid", "field": "active", "times": [0, 0.3], "values": [1, 0] } ],
          "events": [ { "time": 0.5, "call": "Jingle" }, { "time": 0, "call": "Jingle" } ] },
        { "name": "rest", "length": 0.3 } ],
    "triggers": [ { "name": "on", "from": "idle", "to": "open" } ] })";

struct Room {
    Room()
    {
        node = &Node::Root().AddChild("Chest");
        chest = &node->Add<Chest>();
        lid = &node->AddChild("Lid");
        animator = &node->Add<Animator>();
    }
    // Faults of reading land in the log, not in an exception. Settle comes before SetAnimation,
    // because that call already plays the first state.
    void Load(const std::string& text)
    {
        auto animation = std::make_shared<Animation>();
        ReadJson(text, "Chest.json", [&](Fields& fields) { animation->Describe(fields); }, log.lines);
        animation->Settle("Chest.json");
        animator->SetAnimation(animation);
    }

    HeardLog log;
    Node *node, *lid;
    Chest* chest;
    Animator* animator;
};

}  // namespace

TEST_CASE_FIXTURE(Room, "a state moves described fields and calls operations in time")
{
    Load(chestAnimation);
    CHECK(animator->StateName() == "idle");
    animator->Play("open");
    CHECK(animator->Length() == 0.5f);
    // Play shows the first pose at once, while the event at time 0 waits for the next frame.
    CHECK(chest->sprite == "shut");
    CHECK(chest->jingles == 0);

    // 12 frames are 0.2 seconds, halfway through the keys at 0 and 0.4: alpha is 0.5, the smooth
    // curve gives 50 coins, and OutQuad gives 1 - 0.5 * 0.5 = 0.75, so the scale is 1.75. The
    // lid's value has fallen to a third, which still counts as active.
    GameLoop::Steps(12);
    CHECK(chest->jingles == 1);
    CHECK(chest->sprite == "open");
    CHECK(chest->color.a == doctest::Approx(0.5f));
    CHECK(chest->coins == 50);
    CHECK(node->LocalScale().x == doctest::Approx(1.75f));
    CHECK(lid->IsActiveSelf());
    CHECK(animator->NormalisedTime() == doctest::Approx(0.4f));

    // Now 0.5 seconds have passed. The end is shown and its event called while open is still the
    // state; idle follows with the next frame.
    GameLoop::Steps(18);
    CHECK(animator->NormalisedTime() >= 1);
    CHECK(chest->jingles == 2);
    CHECK(chest->color.a == 0);
    CHECK_FALSE(lid->IsActiveSelf());
    GameLoop::Step();
    CHECK(animator->StateName() == "idle");
    CHECK(log.lines.empty());
}

TEST_CASE_FIXTURE(Room, "loops go on, an end lets go of the fields")
{
    Load(chestAnimation);
    GameLoop::Steps(30);
    CHECK(lid->LocalRotation().z == doctest::Approx(10));
    // 105 frames are 1.75 seconds. The time counts whole rounds as well, the lid is halfway back
    // from 10 to 0, and Jingle was called at 0.5 and at 1.5.
    GameLoop::Steps(75);
    CHECK(lid->LocalRotation().z == doctest::Approx(5));
    CHECK(chest->jingles == 2);
    CHECK(animator->NormalisedTime() == doctest::Approx(1.75f));

    // Starts halfway through 0.3 seconds, which leaves 0.15 seconds or 9 frames. Without a next
    // state, rest stays where it ends.
    animator->Play("rest", 0.5f);
    GameLoop::Steps(8);
    CHECK(animator->NormalisedTime() < 1);
    GameLoop::Steps(1);
    CHECK(animator->NormalisedTime() >= 1);
    animator->Trigger("on");  // Not from here.
    CHECK(animator->StateName() == "rest");
    animator->Play("idle");
    animator->Trigger("on");
    CHECK(animator->StateName() == "open");
}

TEST_CASE_FIXTURE(Room, "a loop ends its round and stands still while nobody looks, then goes on")
{
    Load(chestAnimation);
    GameLoop::Steps(30);
    Node& popup = Node::Root().AddChild("Popup");
    popup.sortingOrder = 1;
    // The popup takes the front, so the chest no longer counts as looked at. Its loop still runs
    // from 0.5 to the end of the round and waits there at exactly 1.
    Attention::front = popup;
    GameLoop::Steps(15);
    CHECK(lid->LocalRotation().z == doctest::Approx(5));
    GameLoop::Steps(60);
    CHECK(animator->NormalisedTime() == 1);
    CHECK(lid->LocalRotation().z == 0);
    Attention::front = {};
    GameLoop::Steps(15);
    CHECK(animator->NormalisedTime() == doctest::Approx(1.25));
    // After 13 seconds without a touch the loop rests although no popup is in front. It stops at a
    // whole number, that is, at the end of a round.
    GameLoop::Steps(13 * 60);
    const float resting = animator->NormalisedTime();
    CHECK(resting == std::floor(resting));
    GameLoop::Steps(60);
    CHECK(animator->NormalisedTime() == resting);
    // A state that does not loop plays on even then: 20 frames of its 30 make 0.67.
    animator->Play("open");
    GameLoop::Steps(20);
    CHECK(animator->NormalisedTime() > 0.6f);
}

TEST_CASE_FIXTURE(Room, "a long drift stops where it is while nobody looks")
{
    // A round lasts 60 seconds here, so after 13 the loop cannot have ended one; it has to stop in
    // the middle.
    Load(R"({ "states": [ { "name": "idle", "loops": true, "length": 60 } ] })");
    GameLoop::Steps(13 * 60);
    const float resting = animator->NormalisedTime();
    CHECK(resting > 0);
    GameLoop::Steps(60);
    CHECK(animator->NormalisedTime() == resting);
}

TEST_CASE_FIXTURE(Room, "with few poses a second, most frames look like the last one, and the end is exact")
{
    Load(chestAnimation);
    animator->posesPerSecond = 14;
    int poseCount = 0;
    for (int frame = 0; frame < 60; ++frame) {
        const float before = lid->LocalRotation().z;
        GameLoop::Step();
        // Counts the frames in which the lid has moved at all; the comparison is exact, so a
        // repeated pose adds nothing.
        poseCount += lid->LocalRotation().z != before;
    }
    CHECK(poseCount == 14);
    animator->Play("open");
    GameLoop::Steps(30);
    CHECK(chest->coins == 100);
    CHECK(node->LocalScale().x == 2);
}

TEST_CASE_FIXTURE(Room, "switched off it stands still; the object that appears again starts anew")
{
    Load(chestAnimation);
    // At double speed, 15 frames cover 0.5 seconds of the animation.
    animator->speed = 2;
    GameLoop::Steps(15);
    CHECK(lid->LocalRotation().z == doctest::Approx(10));
    animator->SetEnabled(false);
    lid->SetLocalRotation({0, 0, 50});
    GameLoop::Steps(5);
    CHECK(lid->LocalRotation().z == 50);
    // Play works while switched off, and switching on goes on with that state. Hiding, renewing
    // and showing the node starts over with the first state, whose pose also replaces the 50 set
    // by hand.
    animator->Play("open");
    animator->SetEnabled(true);
    CHECK(animator->StateName() == "open");
    node->SetActive(false);
    node->Renew();
    node->SetActive(true);
    CHECK(animator->StateName() == "idle");
    CHECK(lid->LocalRotation().z == 0);
}

TEST_CASE_FIXTURE(Room, "an animation may hide its own object, with its first pose or a later one")
{
    // The first variant hides the node as soon as go begins, the second 0.1 seconds later. 15
    // frames are enough for 6 of idle and 6 of go.
    for (const char* visible : {R"("times": [0], "values": [0])", R"("times": [0, 0.1], "values": [1, 0])"}) {
        Load(R"({ "states": [ { "name": "idle", "length": 0.1, "next": "go" },
                              { "name": "go", "tracks": [ { "field": "active", )" +
             std::string(visible) + " } ] } ] }");
        GameLoop::Steps(15);
        CHECK_FALSE(node->IsActive());
        node->SetActive(true);
        CHECK(animator->StateName() == "idle");
    }
}

TEST_CASE_FIXTURE(Room, "faults in the data are named, the rest plays")
{
    // A position has three values for each time, so two times would need six. The misspelt field
    // and path are kept in the messages, and the two spaces before positoin enclose an empty path.
    Load(R"({ "states": [ { "name": "a", "next": "b", "tracks": [
        { "field": "position", "times": [0, 1], "values": [1, 2, 3] },
        { "field": "positoin", "times": [0], "values": [1] },
        { "field": "TestChest.color.x.y", "times": [0], "values": [1] },
        { "path": "Lod", "field": "scale", "times": [0], "values": [1] },
        { "field": "TestChest.coins", "times": [0], "values": [7] } ] } ] })");
    // An unknown state is reported and leaves the current one in place; the 7 coins come from the
    // last track, which is sound.
    animator->Play("c");
    CHECK(chest->coins == 7);
    CHECK(log.lines == Problems{"Chest.json: a leads to an unknown state: b",
                                "Chest.json: a: position needs as many values for each time",
                                "Chest: the animation state a cannot move  positoin",
                                "Chest: the animation state a cannot move  TestChest.color.x.y",
                                "Chest: the animation state a cannot move Lod scale",
                                "Chest: there is no animation state c"});
    GameLoop::Steps(3);
}

TEST_CASE_FIXTURE(Room, "every animation of the game finds its fields and operations")
{
    Root::SetPostfix("MASTER");  // Some screens show what the player has.
    Root::Data();
    // What the loading of player data logged is dropped, so that the log holds just the problems
    // of animations and templates.
    log.lines.clear();
    for (const std::string& file : Resources::List("animations")) {
        Animation animation;
        Resources::Load(file, animation);
        animation.Settle(file);
    }
    for (const std::string& file : Resources::List("templates")) {
        // The name of "templates/Shop.json" has 19 letters; without the first 10 and the last 5,
        // "Shop" remains.
        const std::string name = file.substr(10, file.size() - 15);  // Without "templates/" and ".json".
        Node& copy = Node::Root().AddChild(Resources::GetTemplate(name).Copy());
        for (Animator* animator : copy.FindAllInChildren<Animator>(Inactive::Include)) {
            const Animation* played = animator->GetAnimation();
            // An animator may have no animation, and then the loop runs over an empty list. Both
            // branches yield a copy, which lives as long as the loop.
            for (const AnimationState& state : played ? played->states : std::vector<AnimationState>()) {
                animator->Play(state.name);
                for (const AnimationEvent& event : state.events) {
                    // An event may be answered by the animator's node or by any node above it, so
                    // the search climbs until one has the action or the root is passed.
                    const Node* user = &animator->GetNode();
                    while (user && !user->FindAction(event.call.name)) user = user->Parent();
                    CHECK_MESSAGE(user, name, ": ", state.name, " calls an unknown operation: ", event.call.name);
                }
            }
        }
        copy.DestroyNow();
    }
    // FAIL_CHECK goes on after a failure, so all problems are listed in one run.
    for (const std::string& problem : log.lines) FAIL_CHECK(problem);
}
