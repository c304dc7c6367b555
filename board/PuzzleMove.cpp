// The cascade: blocks fall, new ones follow, and what has reached its end leaves.
#include <algorithm>

#include "board/BlockGrid.h"
#include "board/BoardView.h"
#include "board/Puzzle.h"
#include "board/Work.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

constexpr double sinkerSeconds = 0.2;
constexpr double spawnSeconds = 20;       // Then no more: spawned items could set each other off for ever.
constexpr float chocoballSeconds = 1.1f;  // From the hit of its box to its landing.

}  // namespace

Task<> Puzzle::CoMove()
{
    const Work work(workCount);
    SetAfterProcessing();
    co_await CoMoveBlock();
}

// Each round waits for running pops, lets blocks fall and refills the board, then waits until all
// is still. Sinkers that have arrived by then are taken out, which leaves gaps, so another round
// follows.
Task<> Puzzle::CoMoveBlock()
{
    do {
        while (grid->runningPopCount > 0) co_await NextFrame();
        grid->SetMoveBlockPoint();
        // After a move at 100 seconds, a refill at 119 still uses the spawn rules, while one at
        // 120 gets an empty list.
        const bool spawns = gameTime.Now() < lastAct + spawnSeconds;
        grid->SetRemainMoveBlockPoint(spawnIntervals, spawns ? std::span(spawnRules) : std::span<SpawnInfo>(),
                                      Missions());
        while (grid->IsMovingBlock()) co_await NextFrame();
        if (!isClearBlocker) grid->SetBlockState();
    } while (CheckArrivedSinker());
}

bool Puzzle::IsSettled() const
{
    // The work count covers the pauses in which nothing moves, such as the delay of an ice pop or
    // a chocoball in flight.
    return workCount == 0 && grid->runningPopCount == 0 && !grid->IsMovingBlock() && !grid->IsDoingActionLayer();
}

// Marshmallows leave when their mission is done, doughnut boards when all that touch each other are.
void Puzzle::SetAfterProcessing()
{
    constexpr BlockKind marshmallow = BlockBlocker::FIX_NOLIFE_POLYGON_AROUND_COLLECT;
    const auto isFor = [&](const Mission& mission) { return mission.IsOf(marshmallow); };
    const auto isOpen = [&](const Mission& mission) { return isFor(mission) && !mission.IsSuccess(); };
    // Both checks are needed: without a marshmallow mission none is open either, and the
    // marshmallows would leave at the first move.
    if (std::ranges::any_of(Missions(), isFor) && std::ranges::none_of(Missions(), isOpen))
        for (BlockHandler* block : grid->GetBlockTypes(marshmallow)) {
            block->isFinished = true;
            DestroyBlock(*block);
        }
    for (const Blocks& boards : grid->GetBillboards()) {
        // One board with life left keeps its whole group standing.
        if (std::ranges::any_of(boards, [](auto* block) { return block->info.blockLife > 0; })) continue;
        for (const BlockHandler* block : boards) {
            grid->view->Play({.name = "BillboardCrash", .position = block->GetNode().Position()});
            // Missions have counted these boards hit by hit in their rule, so here they are only
            // removed.
            RemoveBlock(block->point);
        }
    }
}

bool Puzzle::CheckArrivedSinker()
{
    const auto isSinkerMission = [](const Mission& mission) { return mission.Info().type == int(BlockType::SINKER); };
    // Without a mission for them, sinkers stay where they arrive.
    if (std::ranges::none_of(Missions(), isSinkerMission)) return false;
    bool hasArrived = false;
    for (BlockHandler* sinker : grid->GetArrivedSinkers()) {
        StartRoutine(CoCollectSinker(*sinker));
        hasArrived = true;
    }
    return hasArrived;
}

Task<> Puzzle::CoCollectSinker(Handle<BlockHandler> sinker)
{
    const Work work(workCount);
    DestroyBlock(*sinker.Get());
    co_await Seconds(sinkerSeconds);
    // The gap it left is filled by a cascade of its own.
    MoveBlock();
}

// Its cell waits for it: nothing else happens there until it has landed.
Task<> Puzzle::CoThrowChocoball(Point from, Point to)
{
    const Work work(workCount);
    const BlockInfo chocoball = MakeBlock(BlockBlocker::AROUND);
    LayerHandler& layer = *grid->Layer(to);
    // While this is set, DestroyBlock stops before the block's rule, so a hit can't remove what
    // holds the cell.
    layer.isReserved = true;
    if (BlockHandler* block = grid->Block(to)) {
        block->info = chocoball;  // It looks as before.
        block->SetStatus(BlockStatus::DESTROY);
    } else {
        // An empty cell gets a block shrunk to nothing, which keeps the place taken until the
        // landing.
        BlockHandler& waiting = *grid->CreateBlock(to, chocoball);
        waiting.SetStatus(BlockStatus::DESTROY);
        waiting.GetNode().SetLocalScale({});
    }
    grid->view->Play({.name = "MoveChocoball",
                      .position = grid->Layer(from)->GetNode().Position(),
                      .target = layer.GetNode().Position(),
                      .seconds = chocoballSeconds});
    co_await Seconds(chocoballSeconds);
    // The landed chocoball is created before the reservation ends and blocks move again, so the
    // cell is not open to hits or falling blocks in between.
    BlockHandler& landed = *grid->CreateBlock(to, chocoball);
    landed.SetStatus(BlockStatus::NONE);
    landed.Look().Play(BlockMotion::Appear);
    layer.isReserved = false;
    MoveBlock();
}

}  // namespace quillow
