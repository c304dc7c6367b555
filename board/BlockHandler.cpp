/*
 * Keeps the state of one block and moves its node, while its look does the drawing. Initialize has
 * to come before SetData, which needs the grid to draw a colour. The grid gives a path to Fall;
 * StepFall then moves the node a little at each call, and Arrive ticks off the cells until the
 * last one ends the motion. Meanwhile point already names the cell where the block will land, so
 * position and point agree only at rest.
 */
#include "board/BlockHandler.h"

#include <cassert>

#include "board/BlockGrid.h"
#include "board/DudeDadovConstant.h"
#include "board/Puzzle.h"
#include "engine/motion/Tween.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<BlockHandler> registered("BlockHandler");

constexpr float gravityFactor = -0.6f;
constexpr double bottleInterval = 0.08;  // Seconds between two blocks that leave for the same bottle.
constexpr double bottleSeconds = 1.7;    // A flight and the rise of the gauge.

}  // namespace

void BlockHandler::Created()
{
    if (auto* seen = GetNode().Find<BlockLook>()) look = seen;
}

void BlockHandler::Initialize(BlockGrid& board)
{
    // Resets all that BlockMemory holds in one go. Fields of BlockHandler itself have to be reset
    // one by one, so a new one needs its line below.
    static_cast<BlockMemory&>(*this) = {};
    grid = &board;
    status = BlockStatus::NONE;
    hint = BlockItem::NONE;
    moveType = MoveDirectionType::NONE;
    path.clear();
    collected = {};
}

void BlockHandler::SetData(Point cell, const BlockInfo& record)
{
    point = cell;
    info = record;
    kind = &BlockKinds::Get(info);
    usedParts = 0;
    isOpened = true;
    hint = BlockItem::NONE;
    // Point and kind must be set by now, since DrawColor looks around the block's cell. In the
    // editor RANDOM stays as it is.
    if (kind->drawsColor && Color() == BlockColor::RANDOM && !grid->IsEdit()) SetRandomColor();
    // Comes last, so that the look gets the colour just drawn.
    look->SetData(*this);
}

std::string BlockHandler::ToString() const
{
    return point.ToString() + ", life: " + std::to_string(info.blockLife);
}

Puzzle& BlockHandler::Level() const
{
    assert(grid->level);
    return *grid->level;
}

void BlockHandler::SetStatus(BlockStatus value)
{
    status = value;
    look->SetHidden(status == BlockStatus::DISABLE);
}

void BlockHandler::SetRandomColor()
{
    info.blockColor = grid->DrawColor(*this);
}

void BlockHandler::CollectNormalBlock(Vector3 from)
{
    // Taken off before the block has flown over, so that GetRocketIce doesn't offer a bottle for
    // which enough are already on their way.
    --info.blockLife;
    const float delay = collected.Add(bottleInterval, bottleSeconds);
    look->Collect(from, delay);
}

void BlockHandler::Fall(std::span<const Point> way)
{
    if (way.empty()) return;
    // A block that is falling gets the new cells behind the old ones and keeps its speed, without
    // a stop between the two.
    if (moveType == MoveDirectionType::DOWN) {
        path.insert(path.end(), way.begin(), way.end());
        return;
    }
    path.assign(way.begin(), way.end());
    nextStep = 0;
    fallTime = 0;
    isMoveOnThisTouch = true;
    moveType = MoveDirectionType::DOWN;
    look->StartFall();
}

void BlockHandler::StepFall()
{
    const GeneralValues& values = DudeDadovConstant::Instance().generalValues;
    fallTime += GameLoop::DeltaTime();
    // The delay is part of fallTime, so it is subtracted below and each block starts from zero
    // speed.
    if (fallTime < moveDelay) return;
    constexpr float leastLimitTime = 0.05f, leastGravity = 0.1f;  // With less, no turn would end.
    const float limitTime = std::max(values.blockLimitTimeNormal, leastLimitTime);
    // Beyond the limit the time no longer grows, and the speed stays the same.
    const float time = std::min(fallTime - moveDelay, limitTime) * GameLoop::TimeScale();
    const float gravity = std::max(values.blockGravityScaleNormal, leastGravity);
    const float speed = gravity * gravityFactor;  // In cells a step, growing with time.
    Vector3 position = GetNode().LocalPosition();
    // With gravity 1 the speed is -0.6, and at time 0.5 the block goes down by 0.6 * 0.5 * 1.5 =
    // 0.45 of a cell.
    position.y += speed * time * (time + 1) * grid->sizeY;
    // It doesn't pass the one below it, which may have begun later.
    const BlockHandler* lower = grid->Block({point.x, point.y - 1});
    // Keeps the two at least one cell apart while both fall.
    if (lower && lower->moveType == MoveDirectionType::DOWN)
        position.y = std::max(position.y, lower->GetNode().LocalPosition().y + grid->sizeY);
    position.z = Coordinate::DepthOfRow(path[nextStep].y);
    GetNode().SetLocalPosition(position);
    // The cell counts as reached only when the node is below it, and at most one is ticked off in
    // a call.
    if (position.y < grid->PuzzleToWorld(path[nextStep]).y) Arrive();
}

void BlockHandler::Arrive()
{
    moveDelay = 0;  // The time it waited counts for its speed from here on.
    if (++nextStep < path.size()) return;
    // Takes back the bit by which the node went too far.
    GetNode().SetLocalPosition(grid->PositionByOrder(path.back()));
    moveType = MoveDirectionType::NONE;
    look->Land(*this, path.size());
}

// The grid has exchanged the cells by now, so point is the goal. Both blocks are in one column, so
// only y has to move.
void BlockHandler::StartSwap(double delay, double seconds)
{
    moveType = MoveDirectionType::SWAP;
    Node& node = GetNode();
    node.SetLocalPosition({node.LocalPosition().XY(), Coordinate::DepthOfRow(point.y)});
    LocalMoveTo(node, Axes::Y, grid->PuzzleToWorld(point).y, seconds).SetDelay(delay);
}

void BlockHandler::EndSwap()
{
    moveType = MoveDirectionType::NONE;
    GetNode().SetLocalPosition(grid->PositionByOrder(point));
}

void BlockHandler::SetHint(BlockItem item)
{
    // SetBlockState sets hints for the whole board again and again; a look is only bothered when
    // its hint changes.
    if (hint == item) return;
    hint = item;
    look->ShowHint(*this);
}

Vector2 BlockHandler::Middle() const
{
    const auto others = BlockKinds::OtherCells(info);
    // Relies on the last of the other cells being the farthest. If it is 1, 1, the middle is 0.5,
    // 0.5; a single block gives 0, 0.
    const Point farthest = others.empty() ? Point() : others.back();
    return {float(farthest.x) / 2, float(farthest.y) / 2};
}

Vector3 BlockHandler::Center() const
{
    return GetNode().ToWorld(Middle());
}

void BlockHandler::WrongTouch()
{
    // The cage answers even if the block in it doesn't feel touches.
    if (grid->IsInCage(*this)) grid->Layer(point)->Look().WrongTouch();
    if (!kind->feelsTouch) return;
    // A touched part hands the answer on to the root of its piece.
    const BlockHandler* root = grid->GetRoot(*this);
    if (root) root->look->WrongTouch();
}

void BlockHandler::OnTap(PointerEvent&)
{
    // A block that is being destroyed no longer takes taps, and without a level there is nobody to
    // tell.
    if (status != BlockStatus::DESTROY && grid->level) grid->level->TouchDownBlock(*this);
}

}  // namespace quillow
