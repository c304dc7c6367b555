/*
 * Lays out the active children of the content as a row and brings one of them to the middle.
 * `Refresh` collects the items and sets the margins, the end of a drag or a call of `Move` picks a
 * target, and `LateUpdate` brings the content to it over the next frames. The items are kept as
 * plain pointers, so `Refresh` has to run whenever children come or go.
 */
#include "ui/lists/HorizontalScrollRectSnap.h"

#include "engine/data/EnumName.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"
#include "engine/ui/ContentFitter.h"
#include "engine/ui/LineLayout.h"

namespace quillow {

static const Registered<HorizontalScrollRectSnap> snap("HorizontalScrollRectSnap");

std::span<const ChoiceName> NamesOf(ItemIndicatorAlign)
{
    return ChoicesOf<ItemIndicatorAlign>();
}

void HorizontalScrollRectSnap::Describe(Fields& fields)
{
    fields.Beside<ScrollView>("ScrollView", GetNode());
    fields("itemIndicatorAlign", itemIndicatorAlign);
    DescribeSprite(fields, "activeIcon", icons.active);
    DescribeSprite(fields, "deactiveIcon", icons.inactive);
    fields("indicatorInterval", indicatorInterval);
    fields("indicatorOffset", indicatorOffset);
    fields("useScreenSpacing", useScreenSpacing);
    fields("snapSpeed", snapSpeed);
    fields("useSwipeBySpeed", useSwipeBySpeed);
    fields("swipeThresholdTime", swipeThresholdTime);
    fields("swipeSensitivity", swipeSensitivity);
}

Node* HorizontalScrollRectSnap::Content() const
{
    return GetNode().Find<ScrollView>()->content;
}

float HorizontalScrollRectSnap::ViewWidth() const
{
    const Node* viewport = GetNode().Find<ScrollView>()->viewport;
    return (viewport ? *viewport : GetNode()).Rect()->Size().x;
}

void HorizontalScrollRectSnap::Refresh()
{
    Node* content = Content();
    if (!content) return;
    auto& view = *GetNode().Find<ScrollView>();
    // `LateUpdate` places the content, so the view itself must neither hold it back nor let it
    // glide on.
    view.movementType = MovementType::Unrestricted;
    view.inertia = false;
    RectTransform& rect = *content->Rect();
    rect.SetPivot({0, 0.5f});
    rect.SetAnchors({0, 0}, {0, 1});
    rect.SetSizeDelta({});
    if (!content->Find<LineLayout>()) content->Add<LineLayout>();
    if (!content->Find<ContentFitter>()) content->Add<ContentFitter>();
    content->Find<ContentFitter>()->width = Fit::Minimum;
    auto& line = *content->Find<LineLayout>();
    line.alignment = {0, 0.5f};
    line.setsWidth = line.setsHeight = false;

    items.clear();
    for (const auto& child : content->Children()) {
        if (!child->IsActiveSelf()) continue;
        if (onUpdateItem) onUpdateItem(int(items.size()), *child);
        items.push_back(child.get());
    }
    if (!items.empty()) {
        // A window of 800 and an item of 600 give a margin of 100, which puts the first item in
        // the middle when the content stands at 0.
        const auto paddingOf = [&](const Node& item) { return std::trunc((ViewWidth() - item.Rect()->Size().x) / 2); };
        line.padding.left = paddingOf(*items.front());
        line.padding.right = paddingOf(*items.back());
        // With the same numbers the second item begins at 100 + 600 + 100 = 800, just outside the
        // window.
        if (useScreenSpacing) line.spacing = line.padding.left;
    }
    // The snap points are read from the items' positions, so these must be up to date before
    // `Move`.
    Layout::Resolve(*content);
    if (items.empty()) lastIndex = 0;
    if (lastIndex > 0 && lastIndex >= int(items.size()))
        Move(int(items.size()) - 1, true);  // The one in front is gone.
    RefreshIndicator();
}

float HorizontalScrollRectSnap::SnapPointOf(const Node& item) const
{
    // The first item gives 0. An item 1600 further right gives -1600, as the content has to go
    // left. There must be at least one item.
    return items.front()->LocalPosition().x - item.LocalPosition().x;
}

void HorizontalScrollRectSnap::LateUpdate()
{
    const Node* target = targetItem.Get();
    if (!target || items.empty()) return;
    RectTransform& content = *Content()->Rect();
    const float x = content.AnchoredPosition().x, goal = SnapPointOf(*target);
    const float last = std::min(0.0f, ViewWidth() - content.Size().x);
    // Less than one unit away, the content is set exactly and the target dropped, so later frames
    // leave it alone.
    if (std::abs(goal - x) < 1) {
        content.SetAnchoredPosition({goal, 0});
        targetItem = {};
        return;
    }
    const float allowed = x > 0 ? 0 : x < last - 1 ? last : goal;
    content.SetAnchoredPosition({Lerp(x, allowed, snapSpeed), 0});
}

void HorizontalScrollRectSnap::OnBeginDrag(PointerEvent&)
{
    // Has to be read before the target is cleared: during a running move, the item it leads to
    // counts as the one in front. Without a target, `LateUpdate` does not pull against the finger.
    draggedItem = FrontItem();
    targetItem = {};
    beginTime = gameTime.Now();
}

void HorizontalScrollRectSnap::OnEndDrag(PointerEvent& event)
{
    const auto seconds = float(gameTime.Now() - beginTime);
    if (useSwipeBySpeed && seconds <= swipeThresholdTime) {
        const auto x = [this](Vector2 pixel) { return GetNode().ToLocal(Camera::PixelToWorld(pixel)).x; };
        // Positive when the finger went left, which leads to the next item. The lower limit for
        // the time prevents a division by zero.
        const float speed = (x(event.pressPosition) - x(event.position)) / std::max(seconds, 1e-3f);
        // At a width of 800 and a sensitivity of 0.3 the limit is 240 a second: 60 units in 0.1
        // seconds pass, 40 in 0.2 do not.
        if (std::abs(speed) >= GetNode().Rect()->Size().x * swipeSensitivity) {
            // `Step` counts from the target, so the swipe goes one on from where it began, even if
            // the drag has already brought a neighbour closer.
            targetItem = draggedItem;
            return Step(speed < 0 ? -1 : 1, false);
        }
    }
    SetTargetItem(GetClosestItem());
}

Node* HorizontalScrollRectSnap::GetClosestItem() const
{
    const auto distance = [&](const Node* item) {
        return std::abs(SnapPointOf(*item) - Content()->Rect()->AnchoredPosition().x);
    };
    return items.empty() ? nullptr : *std::ranges::min_element(items, {}, distance);
}

void HorizontalScrollRectSnap::Step(int way, bool immediately)
{
    if (items.empty()) return;
    const auto place = std::ranges::find(items, FrontItem()) - items.begin();
    // At either end the place stays the same, so the row goes back to its first or last item.
    Move(int(std::clamp<ptrdiff_t>(place + way, 0, ptrdiff_t(items.size()) - 1)), immediately);
}

void HorizontalScrollRectSnap::Move(int index, bool immediately)
{
    if (index < 0 || index >= int(items.size())) return;
    Node& item = *items[size_t(index)];
    if (immediately) Content()->Rect()->SetAnchoredPosition({SnapPointOf(item), 0});
    // Needed after a jump, too, since this raises the event and updates the dots.
    SetTargetItem(&item);
}

void HorizontalScrollRectSnap::SetTargetItem(Node* item)
{
    targetItem = item;
    const int index = int(std::ranges::find(items, item) - items.begin());
    // The target is already set here, so a return to the same item still moves the content but
    // raises no event.
    if (!item || index == lastIndex || index == int(items.size())) return;
    lastIndex = index;
    onChangeItem.Raise(index, *item);
    icons.Show(lastIndex);
}

void HorizontalScrollRectSnap::RefreshIndicator()
{
    if (!indicatorParent) {
        indicatorParent = &GetNode().AddChild("Indicator");
        indicatorParent->AddRect().SetSizeDelta({});
    }
    indicatorParent->SetActive(itemIndicatorAlign != ItemIndicatorAlign::Disable);
    if (itemIndicatorAlign == ItemIndicatorAlign::Disable) return;
    const Vector2 size = icons.inactive ? icons.inactive->size : Vector2();
    const bool isTop = itemIndicatorAlign == ItemIndicatorAlign::Top;
    const Vector2 edge{0.5f, isTop ? 1.0f : 0.0f};
    indicatorParent->Rect()->SetAnchors(edge, edge);
    // Half an icon inwards puts the icons flush with the edge; the offset then moves them
    // outwards. A height of 20 and an offset of 5 give 5 above the bottom edge, or 5 below the top
    // one.
    indicatorParent->Rect()->SetAnchoredPosition({0, (size.y / 2 - indicatorOffset) * (isTop ? -1 : 1)});
    const int count = int(items.size());
    icons.Arrange(*indicatorParent, count, -size.x * float(count - 1) / 2, size.x + indicatorInterval);
    icons.Show(lastIndex);
}

}  // namespace quillow
