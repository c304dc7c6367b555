/*
 * Moves a content rectangle behind a window by changing its anchored position, for drags, wheel
 * notches, bars and direct calls. CalculateOffset measures how far an end has come into the
 * window, and drags, glides and clamped steps are corrected by it. During a drag OnDrag places the
 * content and LateUpdate learns its speed; afterwards Glide carries it on or pulls it back. Moves
 * through MoveContent or SetNormalizedPosition end in FollowContent, where a derived class can add
 * or drop cells. LateUpdate closes with ReportChange, whose stored state also serves to measure
 * the finger's speed.
 */
#include "engine/ui/ScrollView.h"

#include "engine/data/EnumName.h"
#include "engine/draw/Camera.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<ScrollView> registered("ScrollView");

constexpr float unitsPerNotch = 120;
constexpr float rubberStiffness = 0.55f;
constexpr float leastSpeed = 1;          // Units a second; what is slower stands,
constexpr float leastSeenSpeed = 100;    // or seems to: a touch doesn't have to stop it.
constexpr float velocityFollowing = 10;  // How quickly the speed follows the finger, a second.
constexpr float leastMove = 0.01f;       // Units; less is no change.

bool IsSame(Vector2 a, Vector2 b)
{
    // Compares squares, so it needs no root: points less than 0.00001 apart are the same.
    const Vector2 d = a - b;
    return d.x * d.x + d.y * d.y < 1e-10f;
}

bool IsSame(const Rectangle& a, const Rectangle& b)
{
    return IsSame(a.min, b.min) && IsSame(a.max, b.max);
}

// How far a stretch is seen: ever less, and never as far as the window is long.
float RubberDelta(float overStretching, float viewSize)
{
    // With a window of 200, a stretch of 100 gives 1 - 1 / 1.275 = 0.216 of the window, so about
    // 43 units are seen.
    const float part = 1 - 1 / (std::abs(overStretching) * rubberStiffness / viewSize + 1);
    return std::copysign(part * viewSize, overStretching);
}

// Comes to rest on the target as a door with a closer does, never beyond it.
float Damp(float current, float target, float& velocity, float smoothTime, float seconds)
{
    // A critically damped spring, with a polynomial in place of exp(-x). The lower limit keeps a
    // smoothTime of 0 from dividing by zero. From 0 to 10 with no speed, 0.1 smoothTime and 0.02
    // seconds, decay is 0.67 and the result about 0.62.
    const float omega = 2 / std::max(0.0001f, smoothTime), x = omega * seconds;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float change = current - target, pull = (velocity + omega * change) * seconds;
    velocity = (velocity - omega * pull) * decay;
    const float result = target + (change + pull) * decay;
    // Holds while the result is still on the side it came from. Otherwise it has reached or passed
    // the target, and both place and speed are settled there.
    if ((target - current > 0) != (result > target)) return result;
    velocity = 0;
    return target;
}

}  // namespace

std::span<const ChoiceName> NamesOf(MovementType)
{
    return ChoicesOf<MovementType>();
}

std::span<const ChoiceName> NamesOf(ScrollbarVisibility)
{
    return ChoicesOf<ScrollbarVisibility>();
}

void ScrollView::Bar::Describe(Fields& fields)
{
    fields("bar", bar);
    fields("visibility", visibility);
    fields("spacing", spacing);
}

void ScrollView::Describe(Fields& fields)
{
    fields("content", content);
    fields.Optional("viewport", viewport);
    fields("horizontal", horizontal);
    fields("vertical", vertical);
    fields("movementType", movementType);
    fields("elasticity", elasticity);
    fields("inertia", inertia);
    fields("decelerationRate", decelerationRate);
    fields("scrollSensitivity", scrollSensitivity);
    fields("rubberScale", rubberScale);
    fields("horizontalScrollbar", horizontalScrollbar);
    fields("verticalScrollbar", verticalScrollbar);
}

// A screen may give it another bar at any time.
void ScrollView::FollowBars(Vector2 offset)
{
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        Scrollbar* bar = BarOf(axis).bar;
        // Stores the present bar and goes on only if it differs from the one followed so far.
        if (std::exchange(followedBars[size_t(axis)], bar) == bar) continue;
        Subscription& changes = barChanges[size_t(axis)];
        // Comes before the null check, so that a bar that was taken away no longer scrolls the
        // content.
        changes.reset();
        if (!bar) continue;
        changes = bar->changed.Subscribe([this, axis](float value) { SetNormalizedPosition(value, axis); });
        // ReportChange updates the bars only after a change, so a new bar has to be set here once.
        ShowPlace(axis, offset);
    }
}

void ScrollView::Enabled()
{
    if (content && !content->Rect()) content = nullptr;  // Its template is missing.
}

void ScrollView::Disabled()
{
    // Both are cleared together: if followedBars kept its entries, FollowBars would take the bars
    // for known after the next enabling and not subscribe again.
    barChanges = {};
    followedBars = {};
    finger.reset();
    StopMovement();
}

Node& ScrollView::View() const
{
    return viewport ? *viewport : GetNode();
}

Rectangle ScrollView::ViewBounds() const
{
    return View().Rect()->Rect();
}

Vector2 ScrollView::Position() const
{
    return content ? content->Rect()->AnchoredPosition() : Vector2();
}

void ScrollView::SetContentPosition(Vector2 position)
{
    MoveContent(position);
}

bool ScrollView::MoveContent(Vector2 position)
{
    const Vector2 now = Position();
    if (!horizontal) position.x = now.x;
    if (!vertical) position.y = now.y;
    if (!IsSame(position, now)) content->Rect()->SetAnchoredPosition(position);
    // Asked even when the position stayed the same, as the cells may still have to change.
    return FollowContent();
}

// Cells that come with the move make room for the rest of it.
void ScrollView::MoveBy(Vector2 distance)
{
    for (bool hasNewCells = true; hasNewCells && !IsSame(distance, {});) {
        // Clamped content goes only as far as its present end. With 300 wanted and 100 left, the
        // offset is -200, the step 100, and the other 200 are tried again if new cells came. The
        // other movement types take the whole distance in one pass.
        const Vector2 step = movementType == MovementType::Clamped ? distance + CalculateOffset(distance) : distance;
        distance = distance - step;
        hasNewCells = MoveContent(Position() + step);
    }
}

void ScrollView::Shift(Vector2 distance)
{
    content->Rect()->SetAnchoredPosition(Position() + distance);
    // Both marks move along: otherwise LateUpdate would take the shift for finger speed, and the
    // next OnDrag would put the content back where it was.
    previous.position = previous.position + distance;
    contentStart = contentStart + distance;
}

Rectangle ScrollView::BoundsOf(const Node& node) const
{
    auto corners = node.Rect()->Rect().Corners();
    // All four corners go through world space, because the node may be turned or scaled against
    // the window. The result is the upright rectangle around them.
    for (Vector2& corner : corners) corner = View().ToLocal(node.ToWorld(corner)).XY();
    Rectangle bounds{corners[0], corners[0]};
    for (const Vector2 corner : corners) bounds.Include(corner);
    return bounds;
}

// What is smaller than the window counts as large as it, grown away from its pivot.
Rectangle ScrollView::ContentBounds() const
{
    if (!content) return {};
    Rectangle bounds = BoundsOf(*content);
    const Vector2 room = ViewBounds().Size() - bounds.Size(), pivot = content->Rect()->Pivot();
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        // Content 120 high in a window of 200 lacks 80. With its pivot at the top, all 80 are
        // added below, so short content rests at the top edge.
        const float missing = std::max(0.0f, Along(room, axis));
        Along(bounds.min, axis) -= missing * Along(pivot, axis);
        Along(bounds.max, axis) += missing * (1 - Along(pivot, axis));
    }
    return bounds;
}

Vector2 ScrollView::CalculateOffset(Vector2 delta) const
{
    if (movementType == MovementType::Unrestricted) return {};
    const Rectangle view = ViewBounds(), whole = ContentBounds();
    const Rectangle moved{whole.min + delta, whole.max + delta};
    Vector2 offset;
    // The content counts as at least as large as the window, so it can't leave a gap at both ends
    // of an axis, and one correction is enough. Content from -300 to 100 in a window from 0 to 200
    // gets an offset of 100.
    if (horizontal && moved.min.x > view.min.x)
        offset.x = view.min.x - moved.min.x;
    else if (horizontal && moved.max.x < view.max.x)
        offset.x = view.max.x - moved.max.x;
    if (vertical && moved.max.y < view.max.y)
        offset.y = view.max.y - moved.max.y;
    else if (vertical && moved.min.y > view.min.y)
        offset.y = view.min.y - moved.min.y;
    return offset;
}

Vector2 ScrollView::PointOf(const PointerEvent& event) const
{
    // In the window's coordinates, not the content's, so that the point doesn't change when the
    // content moves under the finger.
    return View().ToLocal(Camera::PixelToWorld(event.position)).XY();
}

void ScrollView::OnPotentialDrag(PointerEvent& event)
{
    if (!event.IsPrimary()) return;
    // The speed must be read before StopMovement clears it. A flag that is already set stays set.
    event.stopsList |= Length(velocity) > leastSeenSpeed;
    StopMovement();
}

void ScrollView::OnBeginDrag(PointerEvent& event)
{
    // Without a dragging finger value_or yields the event's own pointer, so the first one is
    // accepted and a second one refused.
    if (!event.IsPrimary() || !content || finger.value_or(event.pointer) != event.pointer) return;
    finger = event.pointer;
    pointerStart = PointOf(event);
    contentStart = Position();
}

void ScrollView::OnDrag(PointerEvent& event)
{
    if (finger != event.pointer) return;
    const Vector2 way = PointOf(event) - pointerStart, viewSize = ViewBounds().Size();
    bool isShort = true;  // A quick finger asks for cells that come with the move itself: then it is tried again.
    for (bool hasNewCells = true; hasNewCells && isShort;) {
        // Reckoned from the start of the drag, not from the last place, so the rubber's shortening
        // doesn't add up from event to event. contentStart is read in each pass, as Shift may have
        // changed it.
        Vector2 position = contentStart + way;
        const Vector2 offset = CalculateOffset(position - Position());
        isShort = offset != Vector2();
        // Goes back to the end first; elastic content then gets its shortened stretch again. A
        // finger 100 beyond the end of a window of 200 leaves the content about 43 beyond it.
        position = position + offset;
        for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
            if (movementType == MovementType::Elastic && Along(offset, axis) != 0)
                Along(position, axis) -= rubberScale * RubberDelta(Along(offset, axis), Along(viewSize, axis));
        hasNewCells = MoveContent(position);
    }
}

void ScrollView::OnEndDrag(PointerEvent& event)
{
    // The speed is kept, and LateUpdate glides on with it.
    if (finger == event.pointer) finger.reset();
}

void ScrollView::OnWheel(PointerEvent& event)
{
    if (!content) return;
    Vector2 notches{event.wheel.x, -event.wheel.y};
    // When one axis scrolls, the stronger direction of the wheel drives it. In a horizontal view a
    // wheel.y of 1 becomes -1 along x, which moves the content 120 units to the left at a
    // sensitivity of 1.
    if (vertical && !horizontal) notches = {0, std::abs(notches.x) > std::abs(notches.y) ? notches.x : notches.y};
    if (horizontal && !vertical) notches = {std::abs(notches.y) > std::abs(notches.x) ? notches.y : notches.x, 0};
    MoveBy(notches * (scrollSensitivity * unitsPerNotch));
}

void ScrollView::LateUpdate()
{
    if (!content) return;
    const auto seconds = float(GameLoop::stepSeconds);
    // Comes before the offset is calculated, since it may resize the window that the offset is
    // measured against.
    ShowBars();
    const Vector2 offset = CalculateOffset({});
    FollowBars(offset);
    if (!finger && (!IsSame(offset, {}) || !IsSame(velocity, {}))) Glide(offset, seconds);
    if (finger && inertia) {
        // Needs the position from before this step, so it must run before ReportChange stores the
        // new one.
        const Vector2 fingerVelocity = (Position() - previous.position) * (1 / seconds);
        // A step of 0.02 seconds takes over a fifth of the difference; the limit of 1 keeps a long
        // step from overshooting. A finger that rests before it lets go makes the speed fade, and
        // little glide is left.
        velocity = Lerp(velocity, fingerVelocity, std::min(1.0f, seconds * velocityFollowing));
    }
    ReportChange(offset);
}

void ScrollView::Glide(Vector2 offset, float seconds)
{
    const Vector2 start = Position();
    Vector2 position = start;
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        // References, so that Damp and the lines below change the velocity member itself.
        float &speed = Along(velocity, axis), &place = Along(position, axis);
        if (movementType == MovementType::Elastic && Along(offset, axis) != 0) {
            place = Damp(place, place + Along(offset, axis), speed, elasticity, seconds);
        } else if (inertia) {
            // The power makes the slowing independent of the step's length: at 0.135, a speed of
            // 1000 falls to about 367 after half a second and to 135 after a whole one.
            speed *= std::pow(decelerationRate, seconds);
            // Slowing by a factor alone would hardly ever reach zero, and the glide would go on
            // unseen.
            if (std::abs(speed) < leastSpeed) speed = 0;
            place += speed * seconds;
        } else {
            speed = 0;
        }
        if (movementType == MovementType::Clamped) place += Along(offset, axis);  // The content may have shrunk.
    }
    MoveBy(position - start);
}

void ScrollView::ShowPlace(Axis axis, Vector2 offset) const
{
    Scrollbar* bar = BarOf(axis).bar;
    const auto whole = WholeContent();
    if (!bar || !whole) return;
    const float length = std::max(Along(whole->Size(), axis), 1e-6f);
    // The handle shrinks while the content is overstretched: a window of 200 on 1000 gives 0.2,
    // and 0.15 with a stretch of 50. The least length avoids a division by zero.
    bar->Show(NormalizedPosition(axis), (Along(ViewBounds().Size(), axis) - std::abs(Along(offset, axis))) / length);
}

void ScrollView::ReportChange(Vector2 offset)
{
    const State now = Now();
    if (IsSame(now.position, previous.position) && IsSame(now.content, previous.content) &&
        IsSame(now.view, previous.view))
        return;
    // Stored before the event is raised, so a move made by a listener differs from it and is
    // reported the next time.
    previous = now;
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) ShowPlace(axis, offset);
    valueChanged.Raise({NormalizedPosition(Axis::Horizontal), NormalizedPosition(Axis::Vertical)});
}

bool ScrollView::IsScrollingNeeded(Axis axis) const
{
    // Content that fits counts as exactly as large as the window; the small margin keeps rounding
    // from showing a bar.
    return Along(ContentBounds().Size(), axis) > Along(ViewBounds().Size(), axis) + leastMove;
}

void ScrollView::ShowBars()
{
    Vector2 taken;
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        const Bar& bar = BarOf(axis);
        if (!bar.bar || bar.visibility == ScrollbarVisibility::Permanent) continue;
        Node& node = bar.bar->GetNode();
        const bool isNeeded = IsScrollingNeeded(axis);
        if (node.IsActiveSelf() != isNeeded) node.SetActive(isNeeded);
        const Axis across = axis == Axis::Horizontal ? Axis::Vertical : Axis::Horizontal;
        // A vertical bar takes width and a horizontal one height, hence the other axis. A hidden
        // bar takes nothing, and the window gets its room back.
        if (isNeeded && bar.visibility == ScrollbarVisibility::AutoHideAndExpandViewport)
            Along(taken, across) = Along(node.Rect()->Size(), across) + bar.spacing;
    }
    const auto expands = [](const Bar& bar) {
        return bar.bar && bar.visibility == ScrollbarVisibility::AutoHideAndExpandViewport;
    };
    if (!viewport || (!expands(horizontalScrollbar) && !expands(verticalScrollbar))) return;
    RectTransform& rect = *viewport->Rect();  // Beside the vertical bar and above the horizontal one.
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetSizeDelta(taken * -1);
    // Shifts the shrunken window so that its left and top edges stay put. For 25 taken at the
    // right and a pivot of 0.5 it moves by -12.5: the left edge is back at 0, the right one 25
    // further in.
    rect.SetAnchoredPosition({-taken.x * (1 - rect.Pivot().x), taken.y * rect.Pivot().y});
}

void ScrollView::Show(const Node& part)
{
    const Rectangle view = ViewBounds(), place = BoundsOf(part);
    if (view.Contains(place.min) && view.Contains(place.max)) return;
    // Or the glide would carry the part away again.
    StopMovement();
    MoveBy(view.Center() - place.Center());
}

float ScrollView::Passed(Axis axis) const
{
    const auto whole = WholeContent();
    if (!whole) return 0;
    const Rectangle view = ViewBounds();
    // The y axis points up, so what has been passed vertically is measured from the top edges.
    return axis == Axis::Vertical ? whole->max.y - view.max.y : view.min.x - whole->min.x;
}

float ScrollView::NormalizedPosition(Axis axis) const
{
    const auto whole = WholeContent();
    if (!whole) return 0.5f;
    const float room = Along(whole->Size() - ViewBounds().Size(), axis), passed = Passed(axis);
    // 200 passed of 1000 in a window of 200 gives 200 / 800 = 0.25. Without room to scroll there
    // is nothing to divide by, and it is one end or the other.
    return room > 0 ? passed / room : passed > 0 ? 1 : 0;
}

void ScrollView::SetNormalizedPosition(float value, Axis axis)
{
    const auto whole = WholeContent();
    if (!whole) return;
    const float room = Along(whole->Size() - ViewBounds().Size(), axis);
    const float distance = (value - NormalizedPosition(axis)) * std::max(room, 0.0f);
    if (std::abs(distance) <= leastMove) return;
    Vector2 position = Position();
    // Going on means moving the content up, or to the left. From 0.25 to 0.5 with a room of 800,
    // that is 200 units.
    Along(position, axis) += axis == Axis::Vertical ? distance : -distance;
    Along(velocity, axis) = 0;
    content->Rect()->SetAnchoredPosition(position);
    FollowContent();
}

}  // namespace quillow
