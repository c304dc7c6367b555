#pragma once
#include "board/BlockTypes.h"
#include "board/InteractionInfo.h"
#include "board_view/CollectedBlocks.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Component.h"

namespace quillow {

class Label;
class SpriteRenderer;

// One cell's piece of a food cover. That of the first cell carries the badge with the number of blocks still to
// collect.
class FoodCoverHandler : public Component {
public:
    void Describe(Fields& fields) override;

    void SetData(const LayerInfo& layer, const InteractionInfo& sides);
    void SetTimer(Vector3 worldPosition);     // Shows the badge there.
    void Collect(Vector3 from, float delay);  // A crushed block flies into the badge.
    void ReturnIcons() { collected.Return(); }

private:
    SpriteRenderer* coverSprite = nullptr;
    Node* timerRoot = nullptr;
    Label* timerLife = nullptr;
    SpriteRenderer* timerSprite = nullptr;
    CollectedBlocks collected;
    LayerInfo info;
    int life = 0;  // The number shown. It follows the icons in flight.
};

}  // namespace quillow
