#include "legacy/ScrollView.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"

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

void ScrollView::Notify(const std::function<void(ScrollView&)>& listener)
{
    if (listener) listener(*this);
}

void ScrollView::OnPress(PointerEvent& event)
{
    Tweens::Complete(*itemRoot, Callbacks::Skip);
    marginLock = true;
    downPosition = currentPosition = Camera::PixelToWorld(event.position);
    rootPosition = itemRoot->LocalPosition();
    Notify(onScrollBegin);
}

void ScrollView::OnDrag(PointerEvent& event)
{
    currentPosition = Camera::PixelToWorld(event.position);
    const Vector2 dragged = Dragged();
    const float length = Length(dragged);
    KeepIndices();
    if (length == 0 || items.empty() || (length <= margin && marginLock)) return;
    if (length > margin && marginLock) {
        Notify(onScroll);
        marginLock = false;
    }
    targetIndex = ChooseTarget(dragged);
    Vector2 axis = Dot(defaultDirection, dragged) > 0 ? defaultDirection * -1 : defaultDirection;
    if (targetIndex != currentIndex) axis = ItemPlace(currentIndex) - ItemPlace(targetIndex);
    float along = Dot(Normalised(axis), Normalised(dragged));
    if (std::abs(along) < leastAlong) return;
    if (along < 0) along *= awayFactor;
    const Vector2 way = Normalised(axis) * (length * along);
    itemRoot->SetLocalPosition(rootPosition + Vector3{way.x, way.y});
    if (along <= 0 || Length(axis) >= length) return;
    SetScrollIndex(targetIndex, 0);  // It has gone all the way: the drag goes on from there.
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
        return Length(Normalised(ItemPlace(index) - ItemPlace(i)) + Normalised(dragged));
    };
    return pull(i + 1) > pull(i - 1) ? i - 1 : i + 1;
}

void ScrollView::OnRelease(PointerEvent&)
{
    if (items.empty()) return;
    KeepIndices();
    const Vector2 way = ItemPlace(currentIndex) - ItemPlace(targetIndex), dragged = Dragged();
    const bool isFar = Dot(way, dragged) > 0 && Length(dragged) > Length(way) * bounceBackRate;
    const int index = isFar ? targetIndex : currentIndex;
    const Vector3 left = itemRoot->LocalPosition() - initPosition + items[size_t(index)]->LocalPosition();
    SetScrollIndex(index, bounceBackSpeed > 0 ? std::sqrt(Length(left)) / bounceBackSpeed : 0);
}

void ScrollView::SetScrollIndex(int index, float seconds)
{
    Tweens::Complete(*itemRoot, Callbacks::Skip);
    const int reached = std::min(int(items.size()) - 1, index);
    if (reached != currentIndex) Notify(onScroll);
    currentIndex = targetIndex = reached;
    if (items.empty()) return;
    Vector3 place = itemRoot->Position() - items[size_t(reached)]->Position() + initPosition;
    if (haveExpendSlot) place.y -= slotDrop;
    if (place.x >= 0 && (reached >= 1 || place.y > 10)) place.y += 1;
    if (seconds <= 0) {
        itemRoot->SetLocalPosition(place);
        return Notify(onScrollEnd);
    }
    LocalMoveTo(*itemRoot, place, seconds).SetEase(Ease::InOutCubic).SetOwner(*this).OnComplete([this] {
        Notify(onScrollEnd);
    });
}

void ScrollView::Describe(Fields& fields)
{
    fields("itemRoot", itemRoot);
    fields("margin", margin);
    fields("scrollSensitivity", scrollSensitivity);
    fields("bounceBackSpeed", bounceBackSpeed);
    fields("bounceBackRate", bounceBackRate);
    fields("defaultDirection", defaultDirection);
    fields("haveExpendSlot", haveExpendSlot);
}

}  // namespace quillow::legacy
