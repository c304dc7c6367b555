// A window on something larger: the player moves the content with a finger, the wheel or a bar. It glides on when let
// go, stretches at its ends and comes back. Lists, pages and tables stand on it.
#pragma once
#include <array>
#include <optional>

#include "engine/data/Event.h"
#include "engine/input/PointerEvent.h"
#include "engine/input/TouchArea.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Scrollbar.h"

namespace quillow {

enum class MovementType {
    Unrestricted,
    Elastic,  // Goes past its ends and comes back.
    Clamped,
};
enum class ScrollbarVisibility {
    Permanent,
    AutoHide,                  // Seen only when there is something to scroll.
    AutoHideAndExpandViewport  // The window also takes the bar's place.
};
std::span<const ChoiceName> NamesOf(MovementType);
std::span<const ChoiceName> NamesOf(ScrollbarVisibility);

class ScrollView : public TouchArea, public DragHandler, public WheelHandler {
public:
    Node* content = nullptr;
    Node* viewport = nullptr;  // What cuts the content off; the view's own rectangle without one.
    bool horizontal = true, vertical = true;
    MovementType movementType = MovementType::Elastic;
    float elasticity = 0.1f;  // Seconds, roughly, in which stretched content comes back.
    bool inertia = true;
    float decelerationRate = 0.135f;  // What is left of the speed after a second.
    float scrollSensitivity = 1;      // Of the wheel.
    float rubberScale = 1;            // How far it stretches under the finger; 0 not at all.
    struct Bar {
        Scrollbar* bar = nullptr;
        ScrollbarVisibility visibility = ScrollbarVisibility::Permanent;
        float spacing = 0;  // Between it and the window.
        void Describe(Fields& fields);
    } horizontalScrollbar, verticalScrollbar;

    // With the normalized position, once a frame in which the content or the window moved or changed its size.
    Event<Vector2> valueChanged;

    Vector2 velocity;  // Units a second.
    void StopMovement() { velocity = {}; }
    bool IsDragging() const { return finger.has_value(); }

    Vector2 Position() const;                   // The content's anchored position.
    void SetContentPosition(Vector2 position);  // Along the axes that scroll. Cells follow.

    void Show(const Node& part);  // Brings it into the middle, unless it is seen already.

    float Passed(Axis axis) const;  // How much of the content lies left of the window, or above it.
    // 0 at the left and at the top, 1 at the other end; 0.5 when there is nothing.
    float NormalizedPosition(Axis axis) const;
    void SetNormalizedPosition(float value, Axis axis);

    void Describe(Fields& fields) override;
    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnWheel(PointerEvent& event) override;

protected:
    void Enabled() override;
    void Disabled() override;
    void LateUpdate() override;

    // Adds and takes away what comes into view and leaves it. True when it changed something.
    virtual bool FollowContent() { return false; }
    // The place of all that could be scrolled to, in the window's coordinates, also of what does not exist yet.
    virtual std::optional<Rectangle> WholeContent() const { return ContentBounds(); }

    Node& View() const;
    Rectangle ViewBounds() const;
    Rectangle BoundsOf(const Node& node) const;    // In the window's coordinates, as the next one.
    Rectangle ContentBounds() const;               // At least as large as the window.
    Vector2 CalculateOffset(Vector2 delta) const;  // What would bring the moved content back to the window.
    void Shift(Vector2 distance);                  // Moves the content without a sign of it: a running drag goes on.

private:
    bool MoveContent(Vector2 position);  // Whether cells came or went.
    void MoveBy(Vector2 distance);
    Vector2 PointOf(const PointerEvent& event) const;
    void Glide(Vector2 offset, float seconds);
    void ReportChange(Vector2 offset);
    void ShowBars();
    const Bar& BarOf(Axis axis) const { return axis == Axis::Horizontal ? horizontalScrollbar : verticalScrollbar; }
    void FollowBars(Vector2 offset);
    void ShowPlace(Axis axis, Vector2 offset) const;  // On its bar.
    bool IsScrollingNeeded(Axis axis) const;

    struct State {
        Vector2 position;
        Rectangle content, view;
    };
    State Now() const { return {Position(), ContentBounds(), ViewBounds()}; }

    State previous;
    Vector2 pointerStart, contentStart;
    std::optional<int> finger;  // The one that drags it; others do nothing meanwhile.
    std::array<Scrollbar*, 2> followedBars{};
    std::array<Subscription, 2> barChanges;
};

}  // namespace quillow
