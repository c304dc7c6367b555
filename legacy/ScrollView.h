#pragma once
#include <functional>

#include "engine/input/PointerEvent.h"
#include "engine/scene/Node.h"

namespace quillow::legacy {

// Pages through objects of the world that lie on a line, one by one. Needs a BoxCollider beside it; `itemRoot` is a
// child of it, and the items are children of that.
class ScrollView : public Component, public PressHandler, public DragHandler {
public:
    Node* itemRoot = nullptr;
    std::vector<Node*> items;
    float margin = 0;  // World units before a drag moves anything.
    float scrollSensitivity = 1;
    float bounceBackSpeed = 1;       // 0 or less: it is there at once.
    float bounceBackRate = 0.25f;    // Of the way to the next item, from which on a drag leads there.
    Vector2 defaultDirection{1, 0};  // While there is no other item.
    bool haveExpendSlot = false;     // Lower by two units.

    // `Scroll` tells of a drag that begins to move the items, and of each that becomes the current one.
    using Listener = std::function<void(ScrollView&)>;
    Listener onScrollBegin, onScroll, onScrollEnd;
    Node* targetObject = nullptr;  // Has the operations that are called before.
    ActionName messageScrollBegin, messageScroll, messageScrollEnd;

    int GetScrollIndex() const { return currentIndex; }
    void SetScrollIndex(int index, float seconds);

    void OnPress(PointerEvent& event) override;
    void OnRelease(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void Describe(Fields& fields) override;

private:
    void Created() override;
    void Started() override { SetScrollIndex(currentIndex, 0); }
    void Notify(const ActionName& message, const Listener& listener);
    bool IsTouchedBy(const PointerEvent& event) const;
    Vector2 ItemPlace(int index) const { return items[size_t(index)]->LocalPosition().XY(); }
    Vector2 Dragged() const { return (currentPosition - downPosition) * scrollSensitivity; }
    void KeepIndices();
    int ChooseTarget(Vector2 dragged) const;

    int currentIndex = 0, targetIndex = 0;  // The item that is shown, and the one to which the drag leads.
    Vector3 initPosition, rootPosition;
    Vector2 downPosition, currentPosition;
    bool buttonDown = false;
    bool marginLock = true;  // The drag has not passed `margin` yet.
};

}  // namespace quillow::legacy
