/*
 * Plays fingers and a wheel against the running game through Input and judges how it reacts. Tap
 * adds a witness to the node that should be tapped and compares what it heard with the state
 * before and during the touch. Swipe may end in a Tap, while Wait lifts the resting finger, lets
 * the lists run out and then measures where lists and pages stand. An empty text means that no
 * fault was found. The time of the last touch is kept between calls, because a tap soon after
 * another touch is judged less strictly.
 */
#include "scripting/Hand.h"

#include <fmt/format.h>

#include "engine/data/Random.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"
#include "engine/ui/ScrollView.h"
#include "scripting/SceneView.h"
#include "scripting/Script.h"
#include "ui/lists/TabSwiper.h"

namespace quillow {
namespace {

constexpr double pause = 0.5;        // Seconds after which a tap has nothing to do with the last one.
constexpr float leastMotion = 1;     // What is slower stands.
constexpr int longestGliding = 900;  // Frames.
constexpr float tolerance = 1;       // Pixels.

// Hears of taps beside those who answer them.
struct TapWitness : Component, TapHandler {
    void OnTap(PointerEvent&) override { isTapped = true; }
    bool isTapped = false;
};

bool TakesTaps(const Node& node)
{
    return std::ranges::any_of(node.Components(),
                               [](const auto& part) { return part->IsRunning() && As<TapHandler>(*part); });
}

// Climbs from what lies under the finger to the nearest node that answers taps; null if there is
// none.
Node* TapTarget(Vector2 place)
{
    Node* touched = TouchArea::FindNode(place);
    while (touched && !TakesTaps(*touched)) touched = touched->Parent();
    return touched;
}

// Those of other tabs stand still until they are seen.
std::vector<ScrollView*> FindLists()
{
    auto lists = Node::Root().FindAllInChildren<ScrollView>();
    std::erase_if(lists, [](const ScrollView* list) { return !list->IsRunning(); });
    return lists;
}

const ScrollView* FindGliding()
{
    for (const ScrollView* list : FindLists())
        if (Length(list->velocity) > leastMotion) return list;
    return nullptr;
}

}  // namespace

std::string Hand::Tap(Vector2 place)
{
    if (chance.Below(4) == 0) Lift();
    const bool isFirst = realTime.Now() > lastTouch + pause;
    // While another finger is down there is no target: the tap is played but not judged.
    Node* const target = Input::TouchCount() == 0 ? TapTarget(place) : nullptr;
    const auto* list = target ? target->FindInParents<ScrollView>() : nullptr;
    // Read before the press, because the touch itself may stop the list.
    const bool isStill = !list || list->velocity == Vector2(), isRolling = list && list->IsRolling();
    // Held by a handle, since the game may destroy the target during the steps; then there is
    // nothing to judge.
    const auto witness = target ? Handle<TapWitness>(target->Add<TapWitness>()) : Handle<TapWitness>();
    Input::Press(place);
    // Nine times in ten a short touch, otherwise a long one.
    script.Step(chance.Below(10) ? chance.Between(1, 6) : chance.Between(20, 90));
    // Something else may have come to lie under the finger meanwhile; then a missing tap is no
    // fault.
    const bool isFree = witness && TapTarget(place) == target;
    // If a drag begins at 10 pixels, the finger strays up to 6.5 along each axis, at most about
    // 9.2 in all.
    const float way = float(Input::DragPixels()) * 0.65f;  // Along each axis, so that it is less than a drag in both.
    Input::Release(place + Vector2{chance.Between(-way, way), chance.Between(-way, way)});
    script.Step();
    lastTouch = realTime.Now();
    if (!witness) return "";
    const bool isTapped = witness->isTapped;
    const bool isLost = !isTapped && witness->IsRunning();  // Who heard of it first may have switched it off.
    const std::string name = witness->GetNode().PathFrom(Node::Root());
    // The witness answers taps itself, so if it stayed, the next TapTarget would take this node
    // for one that does.
    witness->GetNode().Remove(*witness.Get());
    if (isRolling && isTapped) return "the touch that stops a list taps " + name;
    if (isFirst && isStill && isFree && isLost) return "a tap is lost on " + name;
    return "";
}

void Hand::TapTwice(Vector2 place)
{
    // No step lies between the touches, so both reach the game within one frame.
    for (int i = 0; i < 2; ++i) {
        Input::Press(place);
        Input::Release(place);
    }
    lastTouch = realTime.Now();
}

std::string Hand::Swipe(Vector2 from)
{
    if (chance.Below(4) == 0) Lift();
    const Vector2 to{chance.Between(0.0f, Screen::size.x), chance.Between(0.0f, Screen::size.y)};
    const int frames = chance.Below(3) ? chance.Between(2, 12) : chance.Between(12, 60);
    Input::Press(from);
    for (int i = 1; i <= frames; ++i) {
        script.Step();
        Input::Move(Lerp(from, to, float(i) / float(frames)));
    }
    // Sometimes the finger stops before it lets go.
    if (chance.Below(4) == 0) script.Step(chance.Between(5, 30));
    // Once in six times it lets go where it began instead of where it arrived.
    Input::Release(chance.Below(6) ? to : from);
    script.Step(chance.Between(1, 20));
    lastTouch = realTime.Now();
    // lastTouch has just been set, so this tap cannot be reported as lost, only as tapping through
    // a rolling list.
    return chance.Below(2) ? Tap(from) : "";  // Which catches what glides.
}

void Hand::TurnWheel(Vector2 place)
{
    Input::Wheel(place, {0, float(chance.Between(-3, 3))});
    script.Step();
}

void Hand::Rest(Vector2 place)
{
    // At most one finger rests, so the former one goes first.
    Lift();
    Input::Press(place, 1);
    resting = place;
}

void Hand::Lift()
{
    if (!resting) return;
    // Empties resting while handing over its place, so a second Lift does nothing.
    Input::Release(*std::exchange(resting, {}), 1);
    Input::Leave(1);
    script.Step();
    lastTouch = realTime.Now();
}

std::string Hand::Wait()
{
    Lift();
    const ScrollView* gliding = FindGliding();
    for (int i = 0; gliding; ++i, gliding = FindGliding()) {
        if (i == longestGliding) return gliding->GetNode().PathFrom(Node::Root()) + " never comes to rest";
        script.Step();
    }
    // Lists below leastMotion may still creep, so they get another 60 frames before their places
    // are measured.
    script.Step(60);
    for (const ScrollView* list : FindLists())
        for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
            // From 0 to 1 between the ends, with a hundredth to spare: 1.005 passes, 1.02 is
            // reported.
            const float place = list->NormalizedPosition(axis);
            const bool isScrolled = axis == Axis::Horizontal ? list->horizontal : list->vertical;
            if (isScrolled && list->movementType != MovementType::Unrestricted && (place < -0.01f || place > 1.01f))
                return fmt::format("{} rests at {}", list->GetNode().PathFrom(Node::Root()), place);
        }
    for (const TabSwiper* pages : Node::Root().FindAllInChildren<TabSwiper>()) {
        const Tab* page = pages->CurrentTab();
        const auto bounds = page ? SceneView::Bounds(page->GetNode()) : std::nullopt;
        // Only across: on a screen 1080 wide the middle of the page must lie within a pixel of
        // 540.
        if (bounds && std::abs(bounds->Center().x - Screen::size.x / 2) > tolerance)
            return fmt::format("{} rests at {}", page->GetNode().name, bounds->Center().x);
    }
    return "";
}

}  // namespace quillow
