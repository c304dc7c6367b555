// What blockers do after a turn.
#include <algorithm>

#include "board/BlockGrid.h"
#include "board/DudeDadovConstant.h"
#include "engine/data/Random.h"
#include "engine/scene/Node.h"
#include "foundation/Sequences.h"
#include "puzzle/Firing.h"
#include "puzzle/PuzzleCtrl.h"

namespace quillow {
namespace {

constexpr double foodCoverSeconds = 1;  // Between its last piece and its burst.
constexpr double strawberrySeconds = 0.333;

template <class T>
std::vector<Handle<T>> Remember(const std::vector<T*>& objects)
{
    return {objects.begin(), objects.end()};
}

}  // namespace

// After every turn: what is full goes off.
Task<> PuzzleCtrl::CoProcessOnTouch()
{
    const Routine bottles = StartRoutine(CoSodaBottle()), covers = StartRoutine(CoFoodCover());
    co_await Finished(bottles);
    co_await Finished(covers);
}

Task<> PuzzleCtrl::CoSodaBottle()
{
    for (auto full = Remember(Grid().GetFullLifeSodaBottle()); !full.empty();
         full = Remember(Grid().GetFullLifeSodaBottle()))
        for (const auto& bottle : full) {
            while (bottle && !bottle->IsStable()) co_await NextFrame();
            if (!bottle || !Grid().IsOnBoard(*bottle.Get())) continue;  // Another one has hit it.
            Firing firing(*this, *bottle.Get());
            co_await firing.CoRun();
            co_await CoMove();
            co_await CoSettled();  // Bombs that it has set off may still wait.
        }
}

Task<> PuzzleCtrl::CoFoodCover()
{
    for (auto full = Remember(Grid().GetFullLifeFoodCover()); !full.empty();
         full = Remember(Grid().GetFullLifeFoodCover()))
        for (const auto& cover : full) {
            while (!cover->IsStable()) co_await NextFrame();
            co_await Seconds(foodCoverSeconds);
            Grid().view->Shake(BoardShake::Bomb);
            for (LayerHandler* layer : Grid().FindNeighborLayers(*cover.Get())) {
                layer->info.layerLife = 0;
                DestroyLayer(layer->point, {});
                if (BlockHandler* block = Grid().Block(layer->point)) block->SetStatus(BlockStatus::NONE);
            }
            co_await CoMove();
        }
}

// After a tap on a group or an item. Tools don't count as a move.
Task<> PuzzleCtrl::CoProcessOnMove()
{
    const Routine clouds = StartRoutine(CoSetCloud());
    for (BlockHandler* jar : Grid().GetActing(BlockBlocker::LEMONADE)) Grid().Recreate(*jar);  // In its next colour.
    const Routine strawberries = StartRoutine(CoChangeMirror());
    Heal(BlockBlocker::LIFE2_AROUND_DUALATTACK);
    Heal(BlockBlocker::FIX_LIFE2_AROUND_DUALATTACK);
    LiftBalloons();
    co_await Finished(clouds);
    co_await Finished(strawberries);
    if (!Grid().IsMovingBlock()) Grid().SetBlockState();
}

// In a turn in which no cloud went, one spreads.
Task<> PuzzleCtrl::CoSetCloud()
{
    const Points cells = cloudCount < 1 ? Grid().GetCloudNeighbor() : Points();
    if (cells.empty()) co_return;
    const Point p = PickRandom(cells, gameRandom);
    Grid().view->Play({.name = "CloudCreate",
                       .position = Grid().Layer(p)->GetNode().Position(),
                       .direction = Grid().GetCloudDirection(p)});
    co_await Seconds(GetTiming().cloudSetDuration);
    if (std::ranges::count(Grid().GetCloudNeighbor(), p) == 0) co_return;  // Something else has fallen there.
    Grid().CreateBlock(p, MakeBlock(BlockBlocker::FIX_AROUND_VIRUS));
    for (Mission& mission : Missions()) mission.IncreaseCloudMission();
}

Task<> PuzzleCtrl::CoChangeMirror()
{
    if (!Grid().ChangeMirror().empty()) co_await Seconds(strawberrySeconds);
}

void PuzzleCtrl::LiftBalloons()
{
    for (BlockHandler* balloon : Grid().GetSinkerBlock(BlockSinker::BALLOON_SINKER)) Grid().SwapWithTop(*balloon);
}

// Those that were not hit in this turn get back the life that they have lost.
void PuzzleCtrl::Heal(BlockKind kind)
{
    for (BlockHandler* block : Grid().GetUnhit(kind)) {
        block->info.blockLife = 1;
        Grid().Recreate(*block);
    }
}

}  // namespace quillow
