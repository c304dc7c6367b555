// Items: a tap merges those that touch, then they go off.
#include <algorithm>

#include "board/BlockGrid.h"
#include "board/BlockScore.h"
#include "board/DudeDadovConstant.h"
#include "board/Work.h"
#include "engine/scene/Node.h"
#include "puzzle/Firing.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr double mergeSeconds = 0.4;
constexpr float mergeOvershoot = 2;
constexpr double beamSeconds = 0.3;  // Until a beam has reached its block.

// The last one leaves when half of the time is over.
double BeamDelay(size_t beam, size_t count)
{
    return GetTiming().cubeStateCrashWaitingTime / double(count) * double(beam) / 2;
}

}  // namespace

Task<> PuzzleCtrl::CoItemMatch(Handle<BlockHandler> item)
{
    SpendMove();
    co_await CoSettled();
    if (!item || !Grid().IsOnBoard(*item.Get())) co_return;
    const Points merged = co_await CoComposeItems(item);
    const BlockItem kind = BlockItem(item->info.detailType);
    if (merged.size() > 1) events->onMergeBlockItem.Raise({.item = kind, .block = *item.Get()});
    if (IsExtension(kind))
        co_await CoExtend(item, merged);
    else
        co_await CoNormalItemMatch(item);
    co_await CoSettled();
}

// The items that touch the tapped one fly into it, and it becomes what they make together. Answers where they stood.
Task<Points> PuzzleCtrl::CoComposeItems(Handle<BlockHandler> item)
{
    const Blocks joined = Grid().GetItemCompose(*item.Get());
    Points cells;
    for (const BlockHandler* part : joined) cells.push_back(part->point);
    if (joined.size() < 2) co_return cells;

    int score = 0;
    for (const BlockHandler* part : joined) score += BlockScore::GetScore(part->info);
    Grid().Compose(*item.Get(), joined);
    item->isHeld = true;
    for (BlockHandler* part : joined) {
        if (part == item.Get()) continue;
        part->SetStatus(BlockStatus::DESTROY);
        part->Look().FlyTo(*item.Get(), mergeSeconds, mergeOvershoot);
    }
    AddScore(score);
    co_await Seconds(mergeSeconds);
    for (BlockHandler* part : joined)
        if (part != item.Get()) DestroyBlock(*part, Crush::Unseen);
    co_return cells;
}

// A POP with a bomb or a rocket: all blocks of its colour turn into that item, and go off row by row from the top.
Task<> PuzzleCtrl::CoExtend(Handle<BlockHandler> item, Points merged)
{
    const BlockInfo info = item->info;
    const Vector3 position = item->GetNode().Position();
    Blocks blocks = Grid().GetPopTargetBlockLists(item->Color());
    for (const Point p : merged) {
        blocks.push_back(Grid().CreateBlock(p, info));
        blocks.back()->Look().SetHidden(true);
    }
    std::ranges::stable_sort(blocks, std::greater(), [](const BlockHandler* block) { return block->point.y; });
    const std::vector<Handle<BlockHandler>> targets(blocks.begin(), blocks.end());

    for (size_t i = 0; i < targets.size(); ++i)
        StartRoutine(CoDelayExtendBlock(targets[i], BlockItem(info.detailType), BeamDelay(i, targets.size())));
    Grid().view->Play({.name = "PopGathering", .position = position});
    co_await CoShootBeams(position, info, targets);
    CountMissions(info, {.position = position});
    for (const auto& target : targets)
        if (target && target->Type() == BlockType::ITEM) co_await CoNormalItemMatch(target);
}

// A POP turns, and its beams reach the blocks of its colour one after another.
Task<> PuzzleCtrl::CoShootBeams(Vector3 from, BlockInfo pop, std::vector<Handle<BlockHandler>> targets)
{
    Grid().view->Play({.name = "PopItem", .position = from, .info = pop});
    for (size_t i = 0; i < targets.size(); ++i)
        Grid().view->Play({.name = "CubeBeam",
                           .position = from,
                           .info = targets[i]->info,
                           .target = Grid().GetNode().ToWorld(Grid().PuzzleToWorld(targets[i]->point)),
                           .delay = float(BeamDelay(i, targets.size()))});
    co_await Seconds(GetTiming().cubeStateCrashWaitingTime);
    for (const char* sound : {"block1", "block2", "block3"}) SoundHelper::Play(sound);
}

Task<> PuzzleCtrl::CoDelayExtendBlock(Handle<BlockHandler> block, BlockItem extension, double delay)
{
    co_await Seconds(delay + beamSeconds);
    if (!block) co_return;
    if (Grid().IsInCage(*block.Get())) {
        DestroyLayer(block->point, block->info);
        co_return;
    }
    const BlockItem item = Grid().Extend(*block.Get(), extension);
    block->Look().SetHidden(false);
    events->onCreateBlockItem.Raise({.item = item, .block = *block.Get()});
    ShowItem(*block.Get());
}

Task<> PuzzleCtrl::CoNormalItemMatch(Handle<BlockHandler> item, UseItem tool)
{
    if (!item || !Grid().IsOnBoard(*item.Get()) || !item->IsExtant()) co_return;
    {
        const Work work(workCount);
        Firing firing(*this, *item.Get(), tool);
        co_await firing.CoRun();
    }
    MoveBlock();
}

void PuzzleCtrl::FireItem(BlockHandler& item)
{
    StartRoutine(CoNormalItemMatch(item));
}

Task<> PuzzleCtrl::CoDelayItemMatchCrash(Handle<BlockHandler> block, double delay, double itemDelay)
{
    const Work work(workCount);
    const auto isFreeItem = [&] { return block->Type() == BlockType::ITEM && !Grid().IsInCage(*block.Get()); };
    const bool wasItem = isFreeItem();
    if (wasItem) block->isHeld = true;
    if (delay > 0) co_await Seconds(delay);
    if (!block || !Grid().IsOnBoard(*block.Get())) co_return;
    if (!isFreeItem()) {
        // Something else may have opened the cage that was to take the hit.
        if (Grid().IsInCage(*block.Get()) || block->Ctrl().CanDestroyWithSpecialBlock(*block.Get()))
            DestroyBlock(*block.Get());
        co_return;
    }
    if (!wasItem) block->SetStatus(BlockStatus::NONE);  // As a tile it counted as crushed.
    co_await Seconds(itemDelay);
    if (block) FireItem(*block.Get());
}

// A bottle takes all lives of what it hits, and opens strawberries. It goes through cages, but not to sinkers and other
// bottles: these leave in their own way.
Task<> PuzzleCtrl::CoDelaySodaBottleCrash(Handle<BlockHandler> block, double delay)
{
    const Work work(workCount);
    if (*block.Get() == BlockBlocker::AROUND_SWITCHING_CLOSE) {
        block->info.detailType = int(BlockBlocker::AROUND_SWITCHING_OPEN);
        Grid().Recreate(*block.Get());
    }
    LayerHandler& layer = *Grid().Layer(block->point);
    const bool isProtected =
        layer.IsCage() && (block->Type() == BlockType::SINKER || block->Type() == BlockType::ROCKET);
    layer.isHitByRocketIce = !isProtected;
    const int life = isProtected ? 0 : block->info.blockLife;
    co_await CoDelayItemMatchCrash(block, delay, 0);
    for (int left = life > 0 && block ? block->info.blockLife : -1; left >= 0 && block; --left)
        DestroyBlock(*block.Get());
    layer.isHitByRocketIce = false;
}

}  // namespace quillow
