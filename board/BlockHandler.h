#pragma once
#include <span>
#include <vector>

#include "board/BlockKinds.h"
#include "engine/Component.h"
#include "engine/PointerEvent.h"
#include "engine/Vector.h"
#include "foundation/Point.h"

namespace quillow {

class Block;
class BlockLook;

enum class BlockMotion { Appear, Hop, Wobble, PlacedByBooster, TurnedIntoItem };

// A block on the board: its record, what the rules remember of it, and its fall. It comes from a pool and is another
// object each time, so whoever waits keeps a Handle to it.
class BlockHandler : public Component, public TapHandler {
public:
    // --- What it is
    BlockInfo info;  // Its own copy. After a change: BlockGrid::Recreate.
    Point point;     // Its cell; on the screen it may still be on the way there.
    bool operator==(BlockKind kind) const { return BlockKind(info) == kind; }
    BlockType Type() const { return BlockType(info.blockType); }
    BlockColor Color() const { return BlockColor(info.blockColor); }
    bool IsRocketIceRoot() const { return Type() == BlockType::ROCKET && *this != BlockRocket::NEIGHBOR; }

    const KindRow& Kind() const { return *kind; }
    const BlockCtrl& Ctrl() const { return kind->rule(); }
    bool IsFixedBlock() const { return Ctrl().IsFixedBlock(*this); }

    // --- Its part in play
    BlockStatus Status() const { return status; }
    void SetStatus(BlockStatus value);
    bool IsExtant() const { return status == BlockStatus::NONE; }
    BlockAction action = BlockAction::ACTION;
    bool isHeld = false;             // Stays where it is until its item goes off.
    bool wasHitThisTurn = false;     // Of a blocker that heals when it wasn't.
    bool isMoveOnThisTouch = false;  // It has fallen since the last tap.

    // --- What rules remember of it
    int emptyParts = 0;       // One bit for each cookie taken or potion filled.
    bool isBreaking = false;  // An ice pop whose break is on the way.
    bool isOpened = true;     // A spawner that still has something to make.

    // Crushed blocks that fly into it keep it busy until they have arrived.
    void CollectNormalBlock(Vector3 from);
    bool IsStable() const;

    const std::vector<int>* rate = nullptr;  // The weights of the colours it draws from.
    enum class Colors { All, Others };
    void SetRandomColor(Colors colors = Colors::All);

    // --- Falling
    MoveDirectionType MoveType() const { return moveType; }
    bool IsMoving() const { return moveType != MoveDirectionType::NONE; }
    float moveDelay = 0;                     // Seconds that the next fall waits.
    void Fall(std::span<const Point> path);  // Starts a fall, or makes the running one longer.
    void StepFall(float seconds);            // Called by the grid in steps of the same length.
    void SwapWithTop();                      // Trades places with the block above, once it may.

    // --- The item that its group would make; COLROW on an item that would combine.
    BlockItem Hint() const { return hint; }
    void SetHint(BlockItem item);

    // --- Look. Without pictures there is none.
    Block* View() const;
    BlockLook* Look() const { return look; }
    void Show(BlockMotion motion) const;
    void WrongTouch();  // A tap did nothing.

    // --- For the grid
    void Initialize();  // Makes a block from the pool a new one.
    void SetData(Point cell, const BlockInfo& record, const std::vector<int>& rates);
    void OnTap(PointerEvent& event) override;

private:
    void Created() override;
    void Arrive();
    Task<> CoSwapWithTop();

    const KindRow* kind = nullptr;
    BlockLook* look = nullptr;
    BlockStatus status = BlockStatus::NONE;
    BlockItem hint = BlockItem::NONE;
    MoveDirectionType moveType = MoveDirectionType::NONE;
    std::vector<Point> path;  // Of the fall.
    size_t nextStep = 0;
    float fallTime = 0;  // Seconds.
    int waitingSwaps = 0;
    double lastDeparture = 0, stableAt = 0;  // Of collected blocks, in game time.
};

}  // namespace quillow
