#include "puzzle/Firing.h"

#include <algorithm>
#include <cstdlib>

#include "board/BlockGrid.h"
#include "board/DudeDadovConstant.h"
#include "board/Work.h"
#include "board_view/BlockSound.h"
#include "engine/scene/Node.h"
#include "puzzle/PuzzleCtrl.h"

namespace quillow {
namespace {

// Seconds.
constexpr double rocketStep = 0.06;  // From one cell to the next, as assets/animations/Rocket.json shows it.
constexpr double bottleStep = 0.05, bigPopStep = 0.05;
constexpr double bigRocketStart = 0.95, bigBombStart = 1.45, bigPopStart = 2;
constexpr double bombSeconds = 0.3;  // Between a bomb's hit and the items that it sets off.
constexpr double drillSeconds = 1;

Task<> CoDelayBlockSound(double delay)
{
    co_await Seconds(delay);
    BlockSound::Play(BlockType::NORMAL);
}

// An item that still falls goes off in its cell: between two rows its rockets would pass by what they hit.
Vector3 PutOnCell(BlockHandler& source)
{
    Node& node = source.GetNode();
    if (source.IsMoving()) node.SetLocalPosition(source.Grid().PositionByOrder(source.point));
    return node.Position();
}

}  // namespace

Firing::Firing(PuzzleCtrl& puzzle, BlockHandler& source, UseItem tool)
    : puzzle(puzzle),
      tool(tool),
      info(source.info),
      item(tool == UseItem::NONE && source.Type() == BlockType::ITEM ? BlockItem(info.detailType) : BlockItem::NONE),
      start(source.point),
      position(PutOnCell(source))
{
    PlayTool();
    FindHits(source);
}

// What is reached is marked, so that nothing else moves or hits it until its own hit comes.
void Firing::FindHits(BlockHandler& source)
{
    BlockGrid& grid = puzzle.Grid();
    const bool isBottle = tool == UseItem::NONE && source.Type() == BlockType::ROCKET;
    const Blocks targets = tool != UseItem::NONE ? grid.GetUseItemMatchBlock(source, tool)
                           : isBottle            ? grid.GetRocketIceTargetBlocks(source)
                                                 : grid.GetItemMatchBlock(source);
    if (IsExtension(item))
        for (size_t i = 1; i < targets.size(); ++i) grid.Extend(*targets[i], item);
    for (BlockHandler* target : targets) {
        if (!grid.IsOnBoard(*target)) continue;
        if (isBottle && target == &source) {
            LayerHandler& layer = *grid.Layer(start);
            layer.isHitByRocketIce = true;  // Its own cage doesn't hold it.
            puzzle.DestroyBlock(source);
            layer.isHitByRocketIce = false;
        } else if (grid.IsInCage(*target)) {
            grid.Layer(target->point)->status = LayerStatus::DESTROY;
            hits.push_back(target);
        } else if (!target->IsExtant()) {
            continue;
        } else if (target == &source && item != BlockItem::NONE) {
            puzzle.DestroyBlock(*target);
        } else if (target->Type() == BlockType::ITEM) {
            hits.push_back(target);
        } else if (target->Kind().shape == PieceShape::Square && !target->Kind().isMultiHit) {
            AddPiece(*target, targets);
        } else {
            if (!target->Kind().isSpawner && target->info.blockLife < 1) target->SetStatus(BlockStatus::DESTROY);
            hits.push_back(target);
        }
    }
}

// A piece of 2x2 cells takes one hit, or two where one of its cells is reached twice.
void Firing::AddPiece(BlockHandler& part, const Blocks& targets)
{
    BlockHandler* root = puzzle.Grid().GetRoot(part);
    if (!root) return;
    const auto count = std::ranges::count_if(hits, [&](const auto& hit) { return hit.Get() == root; });
    if (count == 0 || (count == 1 && std::ranges::count(targets, &part) > 1)) hits.push_back(root);
}

void Firing::PlayTool() const
{
    const auto play = [this](const char* effect, float shakeDelay) {
        puzzle.Grid().view->Play({.name = effect, .position = position, .info = info});
        puzzle.Grid().view->Shake(BoardShake::Tool, shakeDelay);
    };
    if (tool == UseItem::DRILL) play("DrillCrash", GetTiming().drillShakeAnimStartDelay);
    if (tool == UseItem::ROW) play("RollerCrash", GetTiming().rollerShakeAnimStartDelay);
    if (tool == UseItem::COL) play("ToolboxCrash", GetTiming().toolboxShakeAnimStartDelay);
}

Task<> Firing::CoRun()
{
    if (item == BlockItem::POP) {
        co_await CoPop();
        co_return;
    }
    co_await CoPrepare();
    const bool isBomb = item == BlockItem::BOMB || item == BlockItem::BIGBOMB;
    const bool isBottle = tool == UseItem::NONE && info.blockType == BlockType::ROCKET;
    double end = tool == UseItem::DRILL ? drillSeconds : isBomb ? bombSeconds : 0;
    for (size_t i = 0; i < hits.size(); ++i) {
        if (!hits[i]) continue;
        const double delay = DelayOf(hits[i]->point, i);
        puzzle.StartRoutine(isBottle ? puzzle.CoDelaySodaBottleCrash(hits[i], delay)
                                     : puzzle.CoDelayItemMatchCrash(hits[i], delay, isBomb ? bombSeconds : 0));
        const bool isLineTool = tool == UseItem::ROW || tool == UseItem::COL;
        if (isLineTool && hits[i]->Type() == BlockType::NORMAL) puzzle.StartRoutine(CoDelayBlockSound(delay));
        end = std::max(end, delay);
    }
    if (item == BlockItem::BOMB) puzzle.MoveBlock();  // Around the items that it has reached: they are held.
    if (end > 0) co_await Seconds(end + 0.01);
}

Task<> Firing::CoPrepare()
{
    if (item == BlockItem::BIGBOMB) {
        co_await Seconds(bigBombStart);
        puzzle.Grid().view->Shake(BoardShake::Bomb);
    }
    if (item == BlockItem::BIGPOP) {
        puzzle.Grid().view->Play({.name = "CubeDoubleCrash", .position = position, .info = info});
        co_await Seconds(bigPopStart);
    }
}

// Seconds from the firing to the hit on a cell. Rows are counted as the tools show them: from the left or from the top.
double Firing::DelayOf(Point p, size_t number) const
{
    const int columns = std::abs(p.x - start.x), rows = std::abs(p.y - start.y);
    if (tool == UseItem::DRILL) return GetTiming().drillItemDestroyBlockDelayTime;
    if (tool == UseItem::ROW)
        return GetTiming().rollerCrashStartTimeOfFirstBlock + GetTiming().rollerCrashTimeGapBetweenEachBlock * p.x;
    if (tool == UseItem::COL) {
        const double haste = number < 3 ? 0.002 * double(3 - number) : 0;  // The tapped block and the next two.
        return GetTiming().toolboxCrashStartTimeOfFirstBlock +
               (GetTiming().toolboxCrashTimeGapBetweenEachBlock - haste) * (puzzle.Grid().height - p.y);
    }
    if (info.blockType == BlockType::ROCKET) return bottleStep * (1 + std::max(columns, rows));
    switch (item) {
        case BlockItem::COL:
        case BlockItem::ROW:
        case BlockItem::COLROW:
            return rocketStep * (1 + std::max(columns, rows));
        case BlockItem::BIGCOLROW:
            return bigRocketStart + rocketStep * std::max(columns, rows);
        case BlockItem::BIGPOP:
            return bigPopStep * (columns + rows);
        default:
            return 0;
    }
}

// The blocks of its colour burst like one group, with what is around them.
Task<> Firing::CoPop()
{
    const Work pop(puzzle.Grid().runningPopCount);
    co_await puzzle.CoShootBeams(position, info, hits);
    Blocks burst;
    for (const auto& hit : hits)
        if (hit) burst.push_back(hit.Get());
    for (BlockHandler* around : puzzle.Grid().GetAroundMatch(burst))
        if (std::ranges::count(burst, around) == 0) burst.push_back(around);
    for (BlockHandler* block : burst) puzzle.DestroyBlock(*block, Puzzle::Crush::Shown, info.blockColor);
}

}  // namespace quillow
