/*
 * Moves `itemRoot` so that one item after another comes to the view's place. A press ends a
 * running movement and records where finger and root are; each drag picks a neighbour and moves
 * the root from that recorded place; a release settles on the neighbour or goes back. All ways of
 * choosing an item end in SetScrollIndex, which sets both indices and tells the listeners. Created
 * has to run before it, since places are counted from initPosition.
 */
#include "legacy/ScrollView.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/draw/Camera.h"
#include "engine/input/TouchArea.h"
#include "engine/motion/Tween.h"
#include "engine/scene/GameLoop.h"

namespace quillow::legacy {
namespace {

constexpr float leastAlong = 0.5f;  // A drag more than 60 degrees off the line moves nothing.
constexpr float awayFactor = 0.5f;  // Away from the target it moves at half speed.
constexpr float slotDrop = 2;       // World units

const Registered<ScrollView> registered("LegacyScrollView");

float Dot(Vector2 a, Vector2 b)
{
    return a.x * b.x + a.y * b.y;
}

}  // namespace

void ScrollView::Created()
{
    if (itemRoot->Parent() != &GetNode()) LogWarning("Item Root's Parent must be ScrollView!!!");
    // SetScrollIndex uses a distance in the world as a local one, and OnDrag compares local places
    // with world lengths. With a scaled root the two would differ. The layout is only reported
    // here, not corrected.
    if (!(itemRoot->LocalScale() == Vector3{1, 1, 1})) LogWarning("Item Root's LocalScale must be Vector3.one!!!");
    for (const Node* item : items)
        if (item->Parent() != itemRoot) LogWarning("Scroll Items Root's Parent must be ItemRoot!!!");
    initPosition = itemRoot->LocalPosition();
}

void ScrollView::Notify(const ActionName& message, const Listener& listener)
{
    if (targetObject && !message.name.empty()) targetObject->CallInParents(message);
    if (listener) listener(*this);
}

// Beyond its edges, and while time stands still, the view doesn't follow the finger.
bool ScrollView::IsTouchedBy(const PointerEvent& event) const
{
    const Node* touched = TouchArea::FindNode(event.position);
    return event.pointer == 0 && GameLoop::TimeScale() > 0 && touched && touched->FindInParents<ScrollView>() == this;
}

void ScrollView::OnPress(PointerEvent& event)
{
    if (!IsTouchedBy(event)) return;
    buttonDown = true;
    // Ends a running movement first, so that rootPosition below is the place it was heading for
    // and not one on the way. Its end is not announced, because the callbacks are skipped.
    Tweens::Complete(*itemRoot, Callbacks::Skip);
    marginLock = true;
    downPosition = currentPosition = Camera::PixelToWorld(event.position, Camera::Of(GetNode()));
    rootPosition = itemRoot->LocalPosition();
    Notify(messageScrollBegin, onScrollBegin);
}

void ScrollView::OnDrag(PointerEvent& event)
{
    if (!buttonDown || !IsTouchedBy(event)) return;
    currentPosition = Camera::PixelToWorld(event.position, Camera::Of(GetNode()));
    const Vector2 dragged = Dragged();
    const float length = Length(dragged);
    if (length == 0 || (length <= margin && marginLock)) return;
    if (std::exchange(marginLock, false)) Notify(messageScroll, onScroll);
    if (items.empty()) return;
    KeepIndices();
    targetIndex = ChooseTarget(dragged);
    // With no other item the axis is turned against the drag, so `along` comes out negative and
    // the root gives way at half speed.
    Vector2 axis = Dot(defaultDirection, dragged) > 0 ? defaultDirection * -1 : defaultDirection;
    // The root moves opposite to the items' order: with items at 0 and 5, going from the first to
    // the second takes it by -5.
    if (targetIndex != currentIndex) axis = ItemPlace(currentIndex) - ItemPlace(targetIndex);
    float along = Dot(Normalised(axis), Normalised(dragged));
    if (std::abs(along) < leastAlong) return;
    if (along < 0) along *= awayFactor;
    const Vector2 way = Normalised(axis) * (length * along);
    itemRoot->SetLocalPosition(rootPosition + Vector3{way.x, way.y});
    if (along <= 0 || Length(axis) >= length) return;
    SetScrollIndex(targetIndex, 0);  // It has gone all the way: the drag goes on from there.
    // What the finger went beyond the item is dropped: with items 5 apart, a drag of 6 selects the
    // next one and counts from 0 again. marginLock stays open, so the next step needs no margin.
    downPosition = currentPosition;
    rootPosition = itemRoot->LocalPosition();
}

// There may be more or fewer items than before.
void ScrollView::KeepIndices()
{
    const int last = std::max(int(items.size()) - 1, 0);
    currentIndex = std::clamp(currentIndex, 0, last);
    targetIndex = std::clamp(targetIndex, 0, last);
}

// Dragging towards where the next item lies pulls the previous one in.
int ScrollView::ChooseTarget(Vector2 dragged) const
{
    const int last = int(items.size()) - 1, i = currentIndex;
    if (last == 0) return targetIndex;
    if (i == 0) return 1;
    if (i == last) return last - 1;
    const auto pull = [&](int index) {
        // The sum of two unit vectors is longest when they agree. With items at 0, 5 and 10, the
        // middle one current and a drag to the right, the next item gets 2 and the previous one 0,
        // so the previous one is chosen.
        return Length(Normalised(ItemPlace(index) - ItemPlace(i)) + Normalised(dragged));
    };
    return pull(i + 1) > pull(i - 1) ? i - 1 : i + 1;
}

void ScrollView::OnRelease(PointerEvent& event)
{
    // The pointer is tested first, so another finger's release leaves buttonDown alone. Where the
    // finger is lifted doesn't matter, so a drag that left the view is settled too.
    if (event.pointer != 0 || !std::exchange(buttonDown, false) || items.empty()) return;
    KeepIndices();
    const Vector2 way = ItemPlace(currentIndex) - ItemPlace(targetIndex), dragged = Dragged();
    // With items 5 apart and a rate of 0.25, a drag of more than 1.25 goes on to the target. If
    // target and current are the same, `way` is zero and the current one stays.
    const bool isFar = Dot(way, dragged) > 0 && Length(dragged) > Length(way) * bounceBackRate;
    const int index = isFar ? targetIndex : currentIndex;
    const Vector3 left = itemRoot->LocalPosition() - initPosition + items[size_t(index)]->LocalPosition();
    // The time grows with the root of the distance: at speed 1, 4 units take 2 seconds and 16 take
    // 4.
    SetScrollIndex(index, bounceBackSpeed > 0 ? std::sqrt(Length(left)) / bounceBackSpeed : 0);
}

void ScrollView::SetScrollIndex(int index, float seconds)
{
    Tweens::Complete(*itemRoot, Callbacks::Skip);
    // An empty list gives -1, which KeepIndices lifts to 0 once there are items again.
    const int reached = std::min(int(items.size()) - 1, std::max(index, 0));
    // This comes before the index is set, so a listener that asks GetScrollIndex still gets the
    // former item.
    if (reached != currentIndex) Notify(messageScroll, onScroll);
    currentIndex = targetIndex = reached;
    if (items.empty()) return;
    Vector3 place = itemRoot->Position() - items[size_t(reached)]->Position() + initPosition;
    if (haveExpendSlot) place.y -= slotDrop;
    if (place.x >= 0 && (reached >= 1 || place.y > 10)) place.y += 1;
    if (seconds <= 0) {
        itemRoot->SetLocalPosition(place);
        return Notify(messageScrollEnd, onScrollEnd);
    }
    LocalMoveTo(*itemRoot, place, seconds).SetEase(Ease::InOutCubic).SetOwner(*this).OnComplete([this] {
        Notify(messageScrollEnd, onScrollEnd);
    });
}

void ScrollView::Describe(Fields& fields)
{
    fields("itemRoot", itemRoot);
    fields("items", items);
    fields("margin", margin);
    fields("scrollSensitivity", scrollSensitivity);
    fields("bounceBackSpeed", bounceBackSpeed);
    fields("bounceBackRate", bounceBackRate);
    fields("defaultDirection", defaultDirection);
    fields("haveExpendSlot", haveExpendSlot);
    fields.Optional("targetObject", targetObject);
    fields("messageScrollBegin", messageScrollBegin);
    fields("messageScroll", messageScroll);
    fields("messageScrollEnd", messageScrollEnd);
}

}  // namespace quillow::legacy
