#include "board/BlockHandler.h"

#include "board/Block.h"
#include "board/BlockGrid.h"
#include "board/BlockLook.h"
#include "board/Puzzle.h"
#include "engine/motion/Tween.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "ui/SoundHelper.h"

namespace quillow {
namespace {

const Registered<BlockHandler> registered("BlockHandler");

constexpr float gravityFactor = -0.6f;
constexpr double collectInterval = 0.08;  // Seconds between two blocks that leave for the same bottle.
constexpr double collectSeconds = 1.7;    // A flight and the rise of the gauge.

}  // namespace

void BlockHandler::Created()
{
    look = GetNode().Find<BlockLook>();
}

void BlockHandler::Initialize(BlockGrid& board)
{
    static_cast<BlockMemory&>(*this) = {};
    grid = &board;
    status = BlockStatus::NONE;
    hint = BlockItem::NONE;
    moveType = MoveDirectionType::NONE;
    path.clear();
    collected = {};
    if (look) look->Initialize();
}

void BlockHandler::SetData(Point cell, const BlockInfo& record)
{
    point = cell;
    info = record;
    kind = &BlockKinds::Get(info);
    usedParts = 0;
    isOpened = true;
    hint = BlockItem::NONE;
    if (kind->drawsColor && Color() == BlockColor::RANDOM && !grid->IsEdit()) SetRandomColor();
    if (look) look->SetData(*this);
}

void BlockHandler::SetStatus(BlockStatus value)
{
    status = value;
    if (look) look->SetHidden(status == BlockStatus::DISABLE);
}

void BlockHandler::SetRandomColor()
{
    info.blockColor = int(grid->DrawColor(*this));
}

void BlockHandler::CollectNormalBlock(Vector3 from)
{
    --info.blockLife;
    const float delay = collected.Add(collectInterval, collectSeconds);
    if (Block* view = View()) view->Collect(from, delay);
}

void BlockHandler::Fall(std::span<const Point> way)
{
    if (way.empty()) return;
    if (moveType == MoveDirectionType::DOWN) {
        path.insert(path.end(), way.begin(), way.end());
        return;
    }
    path.assign(way.begin(), way.end());
    nextStep = 0;
    fallTime = 0;
    isMoveOnThisTouch = true;
    moveType = MoveDirectionType::DOWN;
    if (look) look->StartFall();
}

void BlockHandler::StepFall()
{
    const GeneralValues& values = DudeDadovConstant::Instance().generalValues;
    fallTime += GameLoop::DeltaTime();
    if (fallTime < moveDelay) return;
    const float time = std::min(fallTime - moveDelay, values.blockLimitTimeNormal) * GameLoop::TimeScale();
    const float speed = values.blockGravityScaleNormal * gravityFactor;  // In cells a step, growing with time.
    Vector3 position = GetNode().LocalPosition();
    position.y += speed * time * (time + 1) * Coordinate::sizeY;
    position.z = Coordinate::DepthOfRow(path[nextStep].y);
    GetNode().SetLocalPosition(position);
    if (position.y < Coordinate::PuzzleToWorld(path[nextStep]).y) Arrive();
}

void BlockHandler::Arrive()
{
    moveDelay = 0;  // The time it waited counts for its speed from here on.
    if (++nextStep < path.size()) return;
    GetNode().SetLocalPosition(Coordinate::PositionByOrder(path.back()));
    moveType = MoveDirectionType::NONE;
    if (look) look->Land(*this, path.size());
}

void BlockHandler::StartSwap(double delay, double seconds)
{
    moveType = MoveDirectionType::SWAP;
    Node& node = GetNode();
    node.SetLocalPosition({node.LocalPosition().XY(), Coordinate::DepthOfRow(point.y)});
    LocalMoveTo(node, Axes::Y, Coordinate::PuzzleToWorld(point).y, seconds).SetDelay(delay);
}

void BlockHandler::EndSwap()
{
    moveType = MoveDirectionType::NONE;
    GetNode().SetLocalPosition(Coordinate::PositionByOrder(point));
}

void BlockHandler::SetHint(BlockItem item)
{
    if (hint == item) return;
    hint = item;
    if (look) look->ShowHint(*this);
}

Block* BlockHandler::View() const
{
    return look ? look->View() : nullptr;
}

Vector3 BlockHandler::Center() const
{
    const auto others = BlockKinds::OtherCells(info);
    const Point farthest = others.empty() ? Point() : others.back();
    return GetNode().ToWorld({float(farthest.x) / 2, float(farthest.y) / 2});
}

Vector3 BlockHandler::PartPosition(int part) const
{
    return View() ? View()->PartPosition(part) : Center();
}

void BlockHandler::Show(BlockMotion motion) const
{
    if (look) look->Play(motion);
}

void BlockHandler::WrongTouch()
{
    if (!kind->feelsTouch || !look) return;
    SoundHelper::Play("wrong");
    BlockHandler* root = kind->isNeighbor ? grid->GetRoot(*this) : this;
    if (!root) return;
    Block* view = root->View();
    if (!view || !view->PlayWrongTouch()) root->Show(BlockMotion::Wobble);
}

void BlockHandler::OnTap(PointerEvent&)
{
    if (status != BlockStatus::DESTROY) Puzzle::Current().TouchDownBlock(*this);
}

}  // namespace quillow
