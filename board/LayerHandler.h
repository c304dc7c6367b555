#pragma once
#include "board/BoardView.h"
#include "board/CollectQueue.h"
#include "engine/data/Vector.h"
#include "engine/scene/Component.h"
#include "foundation/Point.h"

namespace quillow {

class BlockGrid;

// A cell of the board and what covers it. A place without one is a hole.
class LayerHandler : public Component {
public:
    LayerInfo info;  // Its own copy.
    Point point;
    LayerType Type() const { return info.layerType; }
    bool IsCage() const { return Type() == LayerType::FIX_AROUND_COVER; }
    bool IsBubble() const { return Type() == LayerType::FIX_MATCH_COVER; }
    bool IsFoodCover() const { return Type() == LayerType::FOODCOVER && isRootCover; }  // With its count.
    bool IsFixed() const { return IsCage() || Type() == LayerType::FOODCOVER; }  // Blocks neither leave nor pass.

    LayerStatus status = LayerStatus::NONE;
    LayerAction action = LayerAction::NONE;
    bool isReserved = false;        // For a chocoball on its way.
    bool isHitByRocketIce = false;  // Then a hit reaches the caged block, too.
    bool isRootCover = false;       // Counts for its whole food cover.

    // A crushed block flies into the food cover.
    void CollectNormalBlock(Vector3 from);
    bool IsStable() const { return collected.IsDone(); }

    // A bubble flies here from another cell, and covers this one when it lands.
    static constexpr float makerHeight = 0.7f;  // Where it leaves its maker, in cells above the middle.
    void PlayBath(Point bath);
    void PlayBubblePosition(Point maker);

    BlockGrid& Grid() const { return *grid; }
    LayerLook& Look() const { return *look; }

private:
    friend class BlockGrid;

    void Created() override;
    void Initialize(BlockGrid& board);  // Makes a layer from the pool a new one.
    void SetData(Point cell, const LayerInfo& record);
    Task<> CoFlyBubble(Point from, float seconds);

    BlockGrid* grid = nullptr;
    LayerLook* look = &LayerLook::unseen;
    CollectQueue collected;
};

}  // namespace quillow
