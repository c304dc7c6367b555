#pragma once
#include "engine/data/Event.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

namespace quillow {

class Image;
class Label;

// One button of the item bar: locked, with its stock, or free without end where the level teaches it.
class ItemSlot : public Component, public DragHandler {
public:
    Event<> pulled;
    Event<Vector2> dropped;  // At that pixel.

    void SetLocked(bool isLocked);
    void AnimateUnlock();
    void SetCount(int count, bool isEndless);
    void SetInfinityAnimation(bool isOn);

    void Describe(Fields& fields) override;
    void Created() override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    void Disabled() override { PutBack(); }
    void PutBack();

    Node* itemObj = nullptr;
    Node* icon = nullptr;  // Goes with the finger that pulls it,
    Vector3 iconPlace;     // and comes back here.
    Node* lockObj = nullptr;
    Image* imageCountBg = nullptr;
    Node* infinityIcon = nullptr;
    Node* infinityAnimation = nullptr;
    Label* countText = nullptr;
};

}  // namespace quillow
