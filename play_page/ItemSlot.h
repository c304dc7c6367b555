#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class Image;
class Label;

// One button of the item bar: locked, with its stock, or free without end where the level teaches it.
class ItemSlot : public Component {
public:
    void SetLocked(bool isLocked);
    void AnimateUnlock();
    void SetCount(int count, bool isEndless);
    void SetInfinityAnimation(bool isOn);

    void Describe(Fields& fields) override;

private:
    Node* itemObj = nullptr;
    Node* lockObj = nullptr;
    Image* imageCountBg = nullptr;
    Node* infinityIcon = nullptr;
    Node* infinityAnimation = nullptr;
    Label* countText = nullptr;
};

}  // namespace quillow
