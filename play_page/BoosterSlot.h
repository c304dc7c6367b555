#pragma once
#include "board/BlockTypes.h"
#include "engine/scene/Component.h"

namespace quillow {

class Image;
class Label;

// The button of one start booster: how many the player has, or that it is chosen.
class BoosterSlot : public Component {
public:
    void ShowLock();
    void Show(BoosterType choice, int count);

    void Describe(Fields& fields) override;

private:
    Image* card = nullptr;
    Image* icon = nullptr;
    Image* badge = nullptr;  // The number, a tick, or a plus that leads to the store.
    Label* count = nullptr;
    Node* free = nullptr;
    Node* lock = nullptr;
};

}  // namespace quillow
