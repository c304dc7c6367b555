#include "engine/input/Pointer.h"

#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/scene/Routine.h"

namespace quillow {
namespace {

constexpr double doubleTapSeconds = 0.3;  // From the end of the first to the start of the second.
constexpr float doubleTapReach = 2;       // In drag thresholds.
constexpr double longestTap = 0.6;        // While others tap. Two thumbs that play in turns are quicker.
constexpr double coverSeconds = 1;        // As long a tap waits for a cover to go.
constexpr float stillReach = 0.01f;       // What moves further was rolling: the tap was meant to stop it.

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

// As seen from the list that it stands in: a rolling one moves it, a popup that grows doesn't.
Vector2 PlaceInList(Node* node)
{
    const Node* list = FindHandler<DragHandler>(node);
    return list ? list->ToLocal(node->Position()).XY() : Vector2();
}

bool WantsDrag(const Node& node, const PointerEvent& event)
{
    bool isWanted = false;
    for (const auto& component : node.Components())
        if (const auto* handler = component->IsRunning() ? dynamic_cast<DragHandler*>(component.get()) : nullptr)
            isWanted = handler->WantsDrag(event);
    return isWanted;
}

// A handler may remove others, so they are held by handles.
template <class Handler>
void Tell(const Handle<Node>& node, void (Handler::*method)(PointerEvent&), PointerEvent& event)
{
    if (!node) return;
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
    if (isDown) EndPress();
    Node* touched = TouchArea::FindNode(pixel);
    isDown = true;
    downSince = realTime.Now();
    hasDirection = false;
    event.position = event.pressPosition = pixel;
    event.delta = {};
    event.hasDragThreshold = true;
    Hover(touched);
    pressed = FindHandler<PressHandler>(touched);
    tapped = event.IsPrimary() ? FindHandler<TapHandler>(touched) : nullptr;
    dragged = FindHandler<DragHandler>(touched);
    // It is meant for what the first one hit, not for what has come in its place.
    event.isSecond = IsSecondOfDouble();
    if (event.isSecond && tapped != lastTap.node) pressed = tapped = {};
    early.node = FindCovered();
    if (early.node) early.place = PlaceInList(early.node.Get());
    if (Catch()) return BeginDrag();
    Tell(pressed, &PressHandler::OnPress, event);
}

Node* Pointer::FindCovered() const
{
    Node* seen = TouchArea::FindNode(event.position, true);
    if (!seen || seen == TouchArea::FindNode(event.position)) return nullptr;
    return event.isSecond && FindHandler<TapHandler>(seen) != lastTap.node.Get() ? nullptr : seen;
}

// All that moves below the finger stops; the innermost of them is held, unless the finger is on a handle.
bool Pointer::Catch()
{
    bool hasCaught = false;
    for (const auto& node : std::vector(entered)) {
        Tell(node, &DragHandler::OnPotentialDrag, event);
        const bool isCaught = std::exchange(event.isCatch, false) && event.hasDragThreshold;
        if (isCaught && !std::exchange(hasCaught, true)) dragged = node;
    }
    if (hasCaught) pressed = {};
    return hasCaught;
}

void Pointer::Drag()
{
    if (!dragged) return;
    if (!hasDirection && (!event.hasDragThreshold || IsPastThreshold())) GiveDrag();
    if (isDragging) Tell(dragged, &DragHandler::OnDrag, event);
}

// Also from a list that was held, when the drag goes across it. Nobody may want it yet.
void Pointer::GiveDrag()
{
    Node* taker = dragged.Get();
    while (taker && !WantsDrag(*taker, event)) taker = FindHandler<DragHandler>(taker->Parent());
    if (!taker) return;
    hasDirection = true;
    if (isDragging && taker == dragged.Get()) return;
    if (isDragging) Tell(dragged, &DragHandler::OnEndDrag, event);
    dragged = *taker;
    BeginDrag();
}

void Pointer::BeginDrag()
{
    isDragging = true;
    tapped = {};
    if (pressed != dragged) Tell(std::exchange(pressed, {}), &PressHandler::OnRelease, event);
    Tell(dragged, &DragHandler::OnBeginDrag, event);
}

bool Pointer::IsPastThreshold() const
{
    return Length(event.Way()) >= float(Input::DragPixels());
}

bool Pointer::IsSecondOfDouble() const
{
    return lastTap.time >= 0 && realTime.Now() - lastTap.time < doubleTapSeconds &&
           Length(event.position - lastTap.position) < float(Input::DragPixels()) * doubleTapReach;
}

void Pointer::Release(Vector2 pixel)
{
    if (!isDown) return;
    if (pixel != event.position) Move(pixel);
    if (IsPastThreshold()) early.node = {};
    early.position = event.pressPosition;
    early.time = realTime.Now();
    const Handle<Node> wanted = std::exchange(tapped, {});
    PointerEvent tap = event;
    if (!IsPastThreshold()) tap.position = event.pressPosition;  // A finger rolls, and means what it came down on.
    const bool isTap = wanted && FindHandler<TapHandler>(TouchArea::FindNode(tap.position)) == wanted.Get();
    EndPress();
    if (!isTap) return;
    lastTap = {wanted, tap.position, realTime.Now()};
    Tell(wanted, &TapHandler::OnTap, tap);
}

void Pointer::MakeWay()
{
    if (!isDown || isDragging || realTime.Now() - downSince < longestTap) return;
    tapped = early.node = {};
    Tell(std::exchange(pressed, {}), &PressHandler::OnRelease, event);
}

void Pointer::Step()
{
    if (!early.node || isDown) return;
    const Node* touched = TouchArea::FindNode(early.position);
    const bool isCovered = touched != TouchArea::FindNode(early.position, true);
    if (isCovered && realTime.Now() - early.time < coverSeconds) return;
    const Handle<Node> wanted = std::exchange(early.node, {});
    if (touched != wanted.Get() || Length(PlaceInList(wanted.Get()) - early.place) > stillReach) return;
    const Vector2 position = event.position;
    const bool isOnScreen = !entered.empty();
    const double made = early.time;
    Press(early.position);
    Release(early.position);
    lastTap.time = std::min(lastTap.time, made);  // The next tap is no double with it.
    isOnScreen ? Move(position) : Leave();
}

void Pointer::EndPress()
{
    isDown = false;
    tapped = {};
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
    event.wheel = {};
}

void Pointer::Hover(Node* touched)
{
    std::vector<Handle<Node>> now;
    for (Node* node = touched; node; node = node->Parent()) now.emplace_back(*node);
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
