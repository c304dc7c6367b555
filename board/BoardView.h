// What a board tells those who show it. As they stand here they show nothing, and the board plays the same; board_view/
// has the pictures.
#pragma once
#include <vector>

#include "board/BlockTypes.h"
#include "board/InteractionInfo.h"
#include "engine/data/Vector.h"

namespace quillow {

class BlockHandler;
class LayerHandler;
class Node;

enum class BlockMotion { Appear, Hop, PlacedByBooster, TurnedIntoItem };

class BlockLook {
public:
    static BlockLook unseen;

    virtual void SetData(BlockHandler&) {}    // After each change of its record.
    virtual void Leave(BlockHandler& block);  // It is off the board, and its object not needed any more.
    virtual void ShowHint(const BlockHandler&) {}
    virtual void SetHidden(bool) {}
    virtual void StartFall() {}
    virtual void Land(const BlockHandler&, size_t /*fallenCells*/) {}
    virtual void Play(BlockMotion) {}
    virtual void FlyTo(const BlockHandler& /*target*/, double /*seconds*/, float /*overshoot*/) {}

    virtual void PlayHit() {}                          // It was hit, or makes something.
    virtual void Close() {}                            // A spawner has nothing left to make.
    virtual void WrongTouch() {}                       // A tap did nothing.
    virtual void SetJoined(const InteractionInfo&) {}  // Which neighbours belong to the same shape.
    // A crushed block leaves `from` after that many seconds, and flies in.
    virtual void Collect(Vector3 /*from*/, float /*delay*/) {}

    // Of a part that a hit takes: a cookie or bottle by its number, else the part that goes at that life.
    virtual Vector3 PartPosition(const BlockHandler& block, int part) const;

protected:
    ~BlockLook() = default;
};

class LayerLook {
public:
    static LayerLook unseen;

    virtual void SetData(const LayerHandler&) {}
    virtual void Leave(LayerHandler& layer);
    virtual void ShowCover(const std::vector<LayerHandler*>& /*area*/) {}  // This cell is the first of a food cover.
    virtual void SetInFront(bool) {}                                       // Of the blocks that a shuffle moves.
    virtual void Emboss() {}                                               // A bubble has just come.
    virtual void WrongTouch() {}                                           // A tap did nothing.
    virtual void Collect(Vector3 /*from*/, float /*delay*/) {}             // A crushed block flies into the food cover.

protected:
    ~LayerLook() = default;
};

// Something to be seen where the board changes.
struct BlockEffect {
    const char* name = "";  // See board_view/EffectKinds.h.
    Vector3 position{};     // In the world.
    BlockInfo info{};       // The block as it was before the hit. Others may set the colour only.
    const BlockHandler* block = nullptr;
    Vector3 target{};  // Where a beam ends.
    CloudDirectionType direction = CloudDirectionType::NONE;
    float delay = 0;    // Seconds before it begins.
    float seconds = 0;  // Of a flight.
};

enum class BoardShake { RocketIce, Bomb, Tool };

class BoardView {
public:
    static BoardView unseen;

    virtual Node& AddObject(const char* kind, Node& board);  // A "Block" or "Layer", with what it looks like.
    virtual void Play(const BlockEffect&) {}
    virtual void Shake(BoardShake, float /*delay*/ = 0) {}
    virtual void Clear() {}  // Another board comes: whatever still plays belongs to the last one.

protected:
    ~BoardView() = default;
};

}  // namespace quillow
