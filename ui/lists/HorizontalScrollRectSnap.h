// Makes a row of items of what is in the ScrollView beside it: one is always in the middle when the finger has let go,
// and a quick swipe goes exactly one on.
#pragma once
#include <functional>
#include <vector>

#include "engine/data/Event.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/ScrollView.h"
#include "ui/lists/PageDots.h"

namespace quillow {

enum class ItemIndicatorAlign { Disable, Top, Bottom };
std::span<const ChoiceName> NamesOf(ItemIndicatorAlign);

class HorizontalScrollRectSnap : public Component, public DragHandler {
public:
    ItemIndicatorAlign itemIndicatorAlign = ItemIndicatorAlign::Disable;
    PageDots icons;
    float indicatorInterval = 0;    // Between them.
    float indicatorOffset = 0;      // Outwards, from the edge.
    bool useScreenSpacing = false;  // Neighbours are out of sight.
    float snapSpeed = 0.5f;         // The part of the way that is left, done in a frame.
    bool useSwipeBySpeed = true;
    float swipeThresholdTime = 0.2f;  // Seconds that a swipe takes at most.
    float swipeSensitivity = 0.3f;    // The part of the width that it would go in a second, at least.

    std::function<void(int index, Node& item)> onUpdateItem;  // Called for each item by `Refresh`.
    Event<int, Node&> onChangeItem;                           // When the move to another item begins.

    void Refresh();  // After items came or went.
    void Prev(bool immediately = false) { Step(-1, immediately); }
    void Next(bool immediately = false) { Step(1, immediately); }
    void Move(int index, bool immediately = false);
    int LastIndex() const { return lastIndex; }
    Node* TargetItem() const { return targetItem.Get(); }
    void SetTargetItem(Node* item);
    Node* GetClosestItem() const;  // To the middle. None without items.

    void RefreshIndicator();  // After a change of its settings.

    void Describe(Fields& fields) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent& event) override;

private:
    void Started() override { Refresh(); }
    void LateUpdate() override;
    void Step(int way, bool immediately);
    // To which the last move leads, or else what is in front.
    Node* FrontItem() const { return targetItem ? targetItem.Get() : GetClosestItem(); }
    float SnapPointOf(const Node& item) const;  // Where the content stands when the item is in front.
    float ViewWidth() const;
    Node* Content() const;

    std::vector<Node*> items;
    Handle<Node> targetItem, draggedItem;  // The second was in front when the finger came.
    Node* indicatorParent = nullptr;
    int lastIndex = 0;
    double beginTime = 0;
};

}  // namespace quillow
