/*
 * Turns the movements and presses of one pointer into calls on the handlers of the nodes it
 * touches. Press looks upwards from the touched node for those who get the press, the tap and the
 * drag; Move updates the hovered chain and, while the pointer is down, the drag. Release decides
 * whether there was a tap, ends the press and only then tells of the tap. A drag that begins takes
 * the tap away.
 */
#include "engine/input/Pointer.h"

#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/scene/Routine.h"

namespace quillow {
namespace {

constexpr double doubleTapSeconds = 0.3;  // From the end of the first to the start of the second.
constexpr float doubleTapReach = 2;       // In drag thresholds.

template <class Handler>
bool Handles(const Node& node)
{
    return std::ranges::any_of(node.Components(), [](const auto& component) {
        return component->IsRunning() && dynamic_cast<Handler*>(component.get());
    });
}

template <class Handler>
Node* FindHandler(Node* from)
{
    while (from && !Handles<Handler>(*from)) from = from->Parent();
    return from;
}

// One running handler that refuses is enough. A node without drag handlers would agree, so this is
// asked of nodes that FindHandler has picked.
bool WantsDrag(const Node& node, const PointerEvent& event)
{
    return std::ranges::all_of(node.Components(), [&](const auto& component) {
        const auto* handler = component->IsRunning() ? dynamic_cast<DragHandler*>(component.get()) : nullptr;
        return !handler || handler->WantsDrag(event);
    });
}

// A handler may remove others, so they are held by handles.
template <class Handler>
void Tell(const Handle<Node>& node, void (Handler::*method)(PointerEvent&), PointerEvent& event)
{
    if (!node) return;
    // The whole list is copied before the first call, since a handler may add components to the
    // node or remove them.
    std::vector<Handle<Component>> components;
    for (const auto& component : node->Components()) components.emplace_back(*component);
    for (const auto& component : components)
        if (component && component->IsRunning())
            if (auto* handler = dynamic_cast<Handler*>(component.Get())) (handler->*method)(event);
}

}  // namespace

void Pointer::Move(Vector2 pixel)
{
    event.delta = pixel - event.position;
    event.position = pixel;
    Hover(TouchArea::FindNode(pixel));
    if (isDown) Drag();
}

void Pointer::Press(Vector2 pixel)
{
    // A press that follows without a release first closes the old one, so that whoever heard
    // OnPress also hears OnRelease.
    if (isDown) EndPress();
    Node* touched = TouchArea::FindNode(pixel);
    isDown = true;
    event.position = event.pressPosition = pixel;
    event.delta = {};
    // Handlers may have changed both flags during the last press, so each press starts with them
    // set back.
    event.hasDragThreshold = true;
    event.stopsList = false;
    Hover(touched);
    pressed = FindHandler<PressHandler>(touched);
    tapped = event.IsPrimary() ? FindHandler<TapHandler>(touched) : nullptr;
    dragged = FindHandler<DragHandler>(touched);
    // It is meant for what the first one hit, not for what has come in its place.
    if (IsSecondOfDouble() && tapped != lastTap.node) pressed = tapped = {};
    Tell(pressed, &PressHandler::OnPress, event);
    // Comes before any drag, as handlers may clear hasDragThreshold or set stopsList here; the
    // latter is read right after.
    for (const auto& node : std::vector(entered)) Tell(node, &DragHandler::OnPotentialDrag, event);
    if (event.stopsList) tapped = {};
}

void Pointer::Drag()
{
    if (!isDragging) {
        if (event.hasDragThreshold && !IsPastThreshold()) return;
        // Goes outwards until a node wants the drag. If none does, isDragging stays false and the
        // next movement asks again from the same node.
        Node* taker = dragged.Get();
        while (taker && !WantsDrag(*taker, event)) taker = FindHandler<DragHandler>(taker->Parent());
        if (!taker) return;
        dragged = *taker;
        isDragging = true;
        tapped = {};
        // A node that is both pressed and dragged keeps its press until the end. Any other is
        // released now, and emptying the handle keeps EndPress from releasing it twice.
        if (pressed != dragged) Tell(std::exchange(pressed, {}), &PressHandler::OnRelease, event);
        Tell(dragged, &DragHandler::OnBeginDrag, event);
    }
    Tell(dragged, &DragHandler::OnDrag, event);
}

bool Pointer::IsPastThreshold() const
{
    return Length(event.Way()) >= float(Input::DragPixels());
}

bool Pointer::IsSecondOfDouble() const
{
    // The time runs from the release of the first tap. With DragPixels at 10, a press 0.2 seconds
    // later and 15 pixels away counts as the second; one 20 pixels away doesn't.
    return lastTap.time >= 0 && realTime.Now() - lastTap.time < doubleTapSeconds &&
           Length(event.position - lastTap.position) < float(Input::DragPixels()) * doubleTapReach;
}

void Pointer::Release(Vector2 pixel)
{
    if (!isDown) return;
    // The last stretch counts as movement: it may still begin a drag, which clears tapped before
    // it is read below.
    if (pixel != event.position) Move(pixel);
    const Handle<Node> wanted = std::exchange(tapped, {});
    PointerEvent tap = event;
    if (!IsPastThreshold()) tap.position = event.pressPosition;  // A finger rolls, and means what it came down on.
    // Decided before EndPress, whose handlers may move or remove what lies there. The search must
    // lead to the same node again, so a press on one button and a release on another make no tap.
    const bool isTap = wanted && FindHandler<TapHandler>(TouchArea::FindNode(tap.position)) == wanted.Get();
    EndPress();
    if (!isTap) return;
    lastTap = {wanted, tap.position, realTime.Now()};
    Tell(wanted, &TapHandler::OnTap, tap);
}

void Pointer::EndPress()
{
    isDown = false;
    tapped = {};
    // Who was both pressed and dragged hears OnRelease before OnEndDrag.
    Tell(std::exchange(pressed, {}), &PressHandler::OnRelease, event);
    const Handle<Node> wasDragged = std::exchange(dragged, {});
    if (std::exchange(isDragging, false)) Tell(wasDragged, &DragHandler::OnEndDrag, event);
}

void Pointer::Leave()
{
    if (isDown) EndPress();
    Hover(nullptr);
}

void Pointer::Turn(Vector2 pixel, Vector2 wheel)
{
    event.position = pixel;
    event.wheel = wheel;
    Tell(Handle<Node>(FindHandler<WheelHandler>(TouchArea::FindNode(event.position))), &WheelHandler::OnWheel, event);
    // Later events of this pointer must not carry the old notches.
    event.wheel = {};
}

void Pointer::Hover(Node* touched)
{
    std::vector<Handle<Node>> now;
    for (Node* node = touched; node; node = node->Parent()) now.emplace_back(*node);
    // Only the difference between the two chains is told: going from one button to another on the
    // same panel leaves the first and enters the second, and the panel hears nothing.
    const auto before = std::exchange(entered, now);
    const auto isIn = [](const auto& list, const Handle<Node>& node) {
        return std::ranges::find(list, node) != list.end();
    };
    for (const auto& node : before)
        if (!isIn(now, node)) Tell(node, &HoverHandler::OnLeave, event);
    for (const auto& node : now)
        if (!isIn(before, node)) Tell(node, &HoverHandler::OnEnter, event);
}

}  // namespace quillow
