#pragma once
#include "board/BlockTypes.h"
#include "engine/Component.h"
#include "engine/Vector.h"
#include "foundation/Point.h"

namespace quillow {

class LayerLook;

// A cell of the board and what covers it. A place without one is a hole.
class LayerHandler : public Component {
public:
    LayerInfo info;  // Its own copy.
    Point point;
    LayerType Type() const { return LayerType(info.layerType); }
    bool IsCage() const { return Type() == LayerType::FIX_AROUND_COVER; }
    bool IsBubble() const { return Type() == LayerType::FIX_MATCH_COVER; }
    bool IsFixed() const { return IsCage() || Type() == LayerType::FOODCOVER; }  // Blocks neither leave nor pass.

    LayerStatus status = LayerStatus::NONE;
    LayerAction action = LayerAction::NONE;
    bool isReserved = false;        // For a chocoball on its way.
    bool isHitByRocketIce = false;  // Then a hit reaches the caged block, too.
    bool isRootCover = false;       // Counts for its whole food cover.

    // A crushed block flies into the food cover.
    void CollectNormalBlock(Vector3 from);
    bool IsStable() const;

    // A bubble flies here and covers the cell when it lands.
    void PlayBath(Vector3 from);
    void PlayBubblePosition(Vector3 from);

    LayerLook* Look() const { return look; }

    // --- For the grid
    void Initialize();
    void SetData(Point cell, const LayerInfo& record);

private:
    void Created() override;
    Task<> CoLandBubble(float seconds);

    LayerLook* look = nullptr;
    double lastDeparture = 0, stableAt = 0;  // Of collected blocks, in game time.
};

}  // namespace quillow
