/*
 * Shows one block on the board, either as a plain picture or through a Block view borrowed from
 * the pool, and plays its small motions. SetData fits the look to the record: it changes the view
 * if needed, then sets size, picture and glow. The motions share one `motion`, and the running one
 * is completed before the next reads a position. View and glow belong to the pool and go back
 * through ReturnChildObjects.
 */
#include "board/BlockLook.h"

#include "board/Block.h"
#include "board/BlockGrid.h"
#include "board/BlockSprites.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/BoxCollider.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Node.h"
#include "foundation/NodeExtension.h"
#include "ui/ObjectPoolManager.h"
#include "ui/SoundHelper.h"

namespace quillow {
namespace {

const Registered<BlockLook> registered("BlockLook");

// Scales of the node are in cells: 1 stands for Coordinate::sizeX, the same size that SetHidden
// restores. The pivot inside it has plain scales around 1.
Vector2 CellScale(float x, float y)
{
    return Vector2{x, y} * Coordinate::sizeX;
}

}  // namespace

void BlockLook::Describe(Fields& fields)
{
    fields("pivot", pivot);
    fields("root", root);
    fields("icon", icon);
    fields("touchArea", touchArea);
}

void BlockLook::Initialize()
{
    pivot->SetLocalScale({1, 1, 1});
}

void BlockLook::ReturnChildObjects()
{
    // First of all, so that the end of a motion, such as the way back in PlacedByBooster, is not
    // left open when the look is given up.
    motion.Complete();
    ReturnView();
    ReturnGlow();
}

void BlockLook::SetData(BlockHandler& block)
{
    touchArea->SetEnabled(!block.Grid().IsEdit());
    const char* wanted = block.Kind().view;
    if (viewName != wanted) ReturnView();
    const bool isNew = wanted && !view;
    if (isNew) view = ObjectPoolManager::Instance().GetObject<Block>(wanted, pivot);
    if (isNew && view) SetDefault(view->GetNode());  // Some were an effect before, at another place.
    // If the pool had no such view, the name stays null, and the next SetData tries again.
    viewName = view ? wanted : nullptr;
    if (view) view->SetData(block, isNew ? Block::Moment::Attached : Block::Moment::Changed);
    icon->SetEnabled(!view && !block.Kind().isNeighbor);
    SetSize(block);
    // After the icon was switched on or off, because ShowHint sets a picture only on an icon that
    // is enabled.
    ShowHint(block);
}

void BlockLook::SetSize(const BlockHandler& block)
{
    const SizePresetInfo* preset = DudeDadovConstant::Instance().FindSizePreset(block.info);
    const float scale = preset ? preset->scale : 1;
    root->SetLocalScale({scale, scale, 1});
    // A positionY of -1 or less counts as not set and gives 0; -0.2 is used as it is.
    root->SetLocalPosition({0, preset && preset->positionY > -1 ? preset->positionY : 0});
}

void BlockLook::ShowHint(const BlockHandler& block)
{
    const bool hasHint = block.Type() == BlockType::NORMAL && block.Hint() != BlockItem::NONE;
    if (icon->IsEnabled()) icon->SetSprite(BlockSprites::Get(block.info, hasHint ? block.Hint() : BlockItem::NONE));
    // Only COLROW glows. A glow that is already there is kept, so repeated calls don't borrow a
    // second one.
    if (block.Hint() != BlockItem::COLROW) return ReturnGlow();
    if (!glow) glow = ObjectPoolManager::Instance().GetObject("SpecialGlow", &GetNode());
}

void BlockLook::ReturnView()
{
    if (view) ObjectPoolManager::Instance().ReturnObject(&view->GetNode());
    view = nullptr;
    viewName = nullptr;
}

void BlockLook::ReturnGlow()
{
    ObjectPoolManager::Instance().ReturnObject(std::exchange(glow, nullptr));
}

void BlockLook::SetHidden(bool isHidden)
{
    const float scale = isHidden ? 0 : Coordinate::sizeX;
    GetNode().SetLocalScale({scale, scale, 1});
}

void BlockLook::StartFall()
{
    motion.Complete();
    // Slightly narrower while it falls. Bounce brings the pivot back to 1.
    pivot->SetLocalScale({0.99f, 1, 1});
}

// Most blocks bounce higher the farther they fell: after three cells by 0.05 + 3 * 0.014 = 0.092.
// A sinker leaves its landing to its view.
void BlockLook::Land(const BlockHandler& block, size_t fallenCells)
{
    if (block.Type() != BlockType::SINKER || block.Kind().isNeighbor)
        return Bounce(0.05f + 0.014f * float(fallenCells));
    const bool isOnFloor = block.Grid().GetBottomPoint(block.point.x) == block.point && !block.Grid().IsInCage(block);
    if (view) view->Land(isOnFloor ? Block::Landing::OnFloor : Block::Landing::OnBlock);
}

void BlockLook::Play(BlockMotion kind)
{
    motion.Complete();
    switch (kind) {
        case BlockMotion::Appear:
            return Appear();
        case BlockMotion::Hop:
            return Hop();
        case BlockMotion::Wobble:
            return Wobble();
        case BlockMotion::PlacedByBooster:
            return PlacedByBooster();
        case BlockMotion::TurnedIntoItem:
            return TurnedIntoItem();
    }
}

void BlockLook::Bounce(float height)
{
    motion.Complete();
    // Read after Complete. In the middle of a hop, y would be too high, and the block would come
    // to rest there.
    const float y = GetNode().LocalPosition().y;
    Sequence bounce;
    bounce.Insert(0, ScaleTo(*pivot, Vector2{1.02f, 0.98f}, 0.03).SetEase(Ease::OutSine))
        .Insert(0.03, ScaleTo(*pivot, Vector2{1, 1}, 0.03).SetEase(Ease::OutQuart))
        .Insert(0.02, LocalMoveTo(GetNode(), Axes::Y, y + height, 0.1).SetEase(Ease::OutCubic))
        .Insert(0.12, LocalMoveTo(GetNode(), Axes::Y, y, 0.08).SetEase(Ease::InCubic));
    motion = bounce;
}

void BlockLook::Hop()
{
    const float y = GetNode().LocalPosition().y;
    Sequence hop;
    hop.Append(LocalMoveTo(GetNode(), Axes::Y, y + 0.2f, 0.1).SetEase(Ease::OutQuad))
        .Append(LocalMoveTo(GetNode(), Axes::Y, y, 0.5).SetEase(Ease::OutBounce));
    motion = hop;
}

void BlockLook::Appear()
{
    GetNode().SetLocalScale({CellScale(0.9f, 0.9f), 1});
    Sequence appear;
    appear.Append(ScaleTo(GetNode(), CellScale(1.05f, 1.05f), 0.1).SetEase(Ease::OutQuad));
    // Swings out around the full size in smaller and smaller steps and ends at exactly 1, 0.4
    // seconds after the start.
    for (const float scale : {0.95f, 1.02f, 1.0f})
        appear.Append(ScaleTo(GetNode(), CellScale(scale, scale), 0.1).SetEase(Ease::Linear));
    motion = appear;
}

void BlockLook::Wobble()
{
    Sequence wobble;
    for (const auto& [degrees, seconds] :
         {std::pair{12.0f, 0.05}, {-12.0f, 0.08}, {12.0f, 0.08}, {-12.0f, 0.08}, {0.0f, 0.05}})
        wobble.Append(RotateTo(GetNode(), degrees, seconds).SetEase(Ease::Linear));
    // Runs beside the turning, which takes 0.34 seconds: the block shrinks at once and is back at
    // full size after 0.32.
    wobble.Insert(0, ScaleTo(GetNode(), CellScale(0.93f, 0.93f), 0.04).SetEase(Ease::Linear))
        .Insert(0.28, ScaleTo(GetNode(), CellScale(1, 1), 0.04).SetEase(Ease::Linear));
    motion = wobble;
}

void BlockLook::PlacedByBooster()
{
    SoundHelper::Play("create_booster");
    const Vector3 place = GetNode().LocalPosition();
    // Moved by 1 in z for the length of the motion only; OnComplete puts it back. The Handle is
    // needed because the node may be gone by then.
    GetNode().SetLocalPosition({place.x, place.y, place.z - 1});
    GetNode().SetLocalScale({CellScale(2.5f, 2.5f), 1});
    Sequence placed;
    placed.Append(ScaleTo(GetNode(), CellScale(0.6f, 0.6f), 0.3).SetEase(Ease::Linear))
        .Append(ScaleTo(GetNode(), CellScale(1, 1), 0.1).SetEase(Ease::OutBack))
        .SetDelay(0.05)
        .OnComplete([node = Handle<Node>(GetNode()), place] {
            if (node) node->SetLocalPosition(place);
        });
    motion = placed;
}

void BlockLook::TurnedIntoItem()
{
    Sequence turned;
    // The sound comes at the smallest size, after 0.2 seconds, before the block grows again.
    turned.Append(ScaleTo(GetNode(), CellScale(0.1f, 0.1f), 0.2).SetEase(Ease::InSine))
        .AppendCallback([] { SoundHelper::Play("specialshow"); })
        .Append(ScaleTo(GetNode(), CellScale(1, 1), 0.4).SetEase(Ease::OutBack));
    motion = turned;
}

}  // namespace quillow
