#pragma once
#include <span>
#include <vector>

#include "board/BlockKinds.h"
#include "board/BoardView.h"
#include "board/CollectQueue.h"
#include "engine/data/Vector.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"
#include "foundation/Point.h"

namespace quillow {

class BlockGrid;
class Puzzle;

// What the rules remember of a block as long as it is on the board.
struct BlockMemory {
    BlockAction action = BlockAction::ACTION;
    bool isHeld = false;             // Stays where it is until its item goes off.
    bool isMoveOnThisTouch = false;  // It has fallen since the last tap.
    bool wasHitThisTurn = false;     // Of a blocker that heals when it wasn't.
    bool isFinished = false;         // Of an endless source whose mission is done: the next hit removes it.
    bool isBreaking = false;         // Of an ice pop: its break is on the way.
    float moveDelay = 0;             // Seconds that the next fall waits.
    int waitingSwaps = 0;            // With the block above.

    // Like the look, these begin anew with each change of the record.
    int usedParts = 0;     // One bit for each cookie or bottle taken.
    bool isOpened = true;  // Of a spawner: it still has something to make.
};

// A block on the board: its record, what the rules remember of it, and its fall. It comes from a pool and is another
// object each time, so whoever waits keeps a Handle to it.
class BlockHandler : public Component, public BlockMemory, public TapHandler {
public:
    // --- What it is
    BlockInfo info;  // Its own copy. After a change: BlockGrid::Recreate.
    Point point;     // Its cell; on the screen it may still be on the way there.
    bool operator==(BlockKind kind) const { return BlockKind(info) == kind; }
    BlockType Type() const { return info.blockType; }
    BlockColor Color() const { return info.blockColor; }
    std::string ToString() const;  // For logs: "[3,4], life: 2".
    bool IsRocketIceRoot() const { return Type() == BlockType::ROCKET && *this != BlockRocket::NEIGHBOR; }

    const KindRow& Kind() const { return *kind; }
    const BlockCtrl& Ctrl() const { return kind->rule(); }
    bool IsFixedBlock() const { return Ctrl().IsFixedBlock(info); }
    BlockGrid& Grid() const { return *grid; }
    Puzzle& Level() const;  // That is played on its board.

    BlockStatus Status() const { return status; }
    void SetStatus(BlockStatus value);
    bool IsExtant() const { return status == BlockStatus::NONE; }  // In play: not on its way out, not hidden.

    void SetRandomColor();  // By the level's rates.

    // A bottle takes in a crushed block. It is stable when all of them have arrived.
    void CollectNormalBlock(Vector3 from);
    bool IsStable() const { return collected.IsDone(); }

    // --- Falling
    MoveDirectionType MoveType() const { return moveType; }
    bool IsMoving() const { return moveType != MoveDirectionType::NONE; }
    void Fall(std::span<const Point> way);  // Starts a fall, or makes the running one longer.

    // --- What is seen
    BlockItem Hint() const { return hint; }  // The item that its group would make; COLROW: it would combine.
    void SetHint(BlockItem item);
    BlockLook& Look() const { return *look; }
    Vector2 Middle() const;  // Of its whole piece, in cells from its own,
    Vector3 Center() const;  // and in the world.
    Vector3 PartPosition(int part) const { return look->PartPosition(*this, part); }
    void WrongTouch();  // A tap did nothing.
    void OnTap(PointerEvent& event) override;

private:
    friend class BlockGrid;

    void Created() override;
    void Initialize(BlockGrid& board);  // Makes a block from the pool a new one.
    void SetData(Point cell, const BlockInfo& record);
    void StepFall();
    void StartSwap(double delay, double seconds);
    void EndSwap();
    void Arrive();

    const KindRow* kind = nullptr;
    BlockGrid* grid = nullptr;
    BlockLook* look = &BlockLook::unseen;
    BlockStatus status = BlockStatus::NONE;
    BlockItem hint = BlockItem::NONE;
    bool isHintSet = false;  // By the renewal that runs.
    MoveDirectionType moveType = MoveDirectionType::NONE;
    std::vector<Point> path;  // Of the fall.
    size_t nextStep = 0;
    float fallTime = 0;  // Seconds.
    CollectQueue collected;
};

}  // namespace quillow
