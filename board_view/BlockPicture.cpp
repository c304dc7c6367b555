/*
 * Shows one block through several nodes, so that motions can overlap: the block's own node hops,
 * flies and scales, `pivot` carries the fall, `body` squashes and leans, and `root` holds the size
 * and offset of the kind. SetData chooses between a pooled view and the plain icon, and hits,
 * joins and the like are passed on to the view if there is one. A tween kept in `motion` is
 * completed before the next replaces it, since several take the current position as their place of
 * rest. Leave ends the motions and gives view, glow and block back to the pool.
 */
#include "board_view/BlockPicture.h"

#include <array>

#include "board/BlockGrid.h"
#include "board/DudeDadovConstant.h"
#include "board/LayerHandler.h"
#include "board_view/BlockSprites.h"
#include "board_view/EffectKinds.h"
#include "board_view/ShakeRotation.h"
#include "engine/draw/Mask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/BoxCollider.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Node.h"
#include "foundation/NodeExtension.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr float aboveScreen = 9;    // Cells from the board's upper edge, at least.
constexpr double firstDelay = 0.5;  // Until the page is seen.
constexpr double dropSeconds = 0.5, rowDelay = 0.03, columnDelay = 0.015;
constexpr size_t deepFall = 4;          // Cells after which a tile stirs up some flour.
constexpr float greatestSquash = 0.1f;  // Part of the height that a tile loses when it lands.

const Registered<BlockPicture> registered("BlockPicture");

}  // namespace

void BlockPicture::Describe(Fields& fields)
{
    fields("pivot", pivot);
    fields("body", body);
    fields("root", root);
    fields("icon", icon);
    fields("touchArea", touchArea);
}

void BlockPicture::Leave(BlockHandler& block)
{
    // Completed, not killed, so that a block caught in mid-motion goes back to the pool at its
    // place of rest.
    motion.Complete();
    Tweens::Complete(*body);
    ReturnView();
    ReturnGlow();
    pivot->SetLocalScale({1, 1, 1});
    pivot->SetLocalPosition({});
    // The drop of DropIn isn't kept in `motion`; ended here, it can't move the pivot of a block
    // that is used again.
    Tweens::Kill(*pivot);
    ObjectPoolManager::Instance().ReturnObject(&block.GetNode());
}

void BlockPicture::SetData(BlockHandler& block)
{
    touchArea->SetEnabled(!block.Grid().IsEdit());
    const char* wanted = block.Kind().view;
    // This compares the addresses of the names, not their letters. A kind with the same view keeps
    // it, and the view hears of a change instead of being attached anew.
    if (viewName != wanted) ReturnView();
    const bool isNew = wanted && !view;
    if (isNew) view = ObjectPoolManager::Instance().GetObject<Block>(wanted, pivot);
    if (isNew && view) SetDefault(view->GetNode());  // Some were an effect before, at another place.
    // Stays empty when the pool gave no view; the icon then stands in, and the next SetData tries
    // again.
    viewName = view ? wanted : nullptr;
    if (view) view->SetData(block, isNew ? Block::Moment::Attached : Block::Moment::Changed);
    icon->SetEnabled(!view && !block.Kind().isPart);
    SetSize(block);
    // Comes after the icon is switched on or off, because it only gives a sprite to an icon that
    // is on.
    ShowHint(block);
}

// A factor of 1 fills one cell: where cells are 0.8 wide, 1.05 gives a scale of 0.84. Both axes
// use the width, so the picture stays square.
Vector2 BlockPicture::CellScale(float factor) const
{
    const float size = factor * GetNode().Find<BlockHandler>()->Grid().sizeX;
    return {size, size};
}

void BlockPicture::SetSize(const BlockHandler& block)
{
    const SizePresetInfo* preset = DudeDadovConstant::Instance().FindSizePreset(block.info);
    const float scale = preset ? preset->scale : 1;
    root->SetLocalScale({scale, scale, 1});
    const Vector2 middle = block.Middle();
    // A positionY of -1 or less counts as none, and the picture stays at the block's middle.
    root->SetLocalPosition({middle.x, middle.y + (preset && preset->positionY > -1 ? preset->positionY : 0)});
}

void BlockPicture::ShowHint(const BlockHandler& block)
{
    const bool hasHint = block.Type() == BlockType::NORMAL && block.Hint() != BlockItem::NONE;
    if (icon->IsEnabled())
        icon->SetSprite(BlockSprites::Get(block.info, block.Grid().stage, hasHint ? block.Hint() : BlockItem::NONE));
    // The glow depends on this hint alone, and one glow is kept for as long as the hint lasts.
    if (block.Hint() != BlockItem::COLROW) return ReturnGlow();
    if (!glow) glow = ObjectPoolManager::Instance().GetObject("SpecialGlow", &GetNode());
}

void BlockPicture::ReturnView()
{
    if (view) ObjectPoolManager::Instance().ReturnObject(&view->GetNode());
    view = nullptr;
    viewName = nullptr;
}

void BlockPicture::ReturnGlow()
{
    ObjectPoolManager::Instance().ReturnObject(std::exchange(glow, nullptr));
}

void BlockPicture::SetHidden(bool isHidden)
{
    // Hidden means scaled to nothing; the node itself stays enabled.
    GetNode().SetLocalScale({CellScale(isHidden ? 0 : 1), 1});
}

void BlockPicture::StartFall()
{
    if (auto* rim = GetNode().FindInParents<Mask>()) rim->SetEnabled(true);  // It may come from above the board.
    motion.Complete();
    // This slight squeeze lasts until the landing: Bounce takes it back, or Land itself for a
    // sinker.
    pivot->SetLocalScale({0.99f, 1, 1});
}

void BlockPicture::Land(const BlockHandler& block, size_t fallenCells)
{
    if (block.Type() != BlockType::SINKER || block.Kind().isPart) {
        if (fallenCells >= deepFall)
            block.Grid().view->Play({.name = "LandingPuff", .position = GetNode().ToWorld({0, -0.45f})});
        // After 3 cells a tile is squashed by 0.08 and bounces 0.092 high. From 5 cells on the
        // squash stays at 0.1, while the bounce goes on growing.
        Squash(std::min(0.05f + 0.01f * float(fallenCells), greatestSquash));
        return Bounce(0.05f + 0.014f * float(fallenCells));
    }
    pivot->SetLocalScale({1, 1, 1});
    const bool isOnFloor = block.Grid().HasArrived(block);
    if (view) view->Land(isOnFloor ? Block::Landing::OnFloor : Block::Landing::OnBlock);
}

void BlockPicture::Play(BlockMotion kind)
{
    // Must come before the new motion reads the position: a hop begun in mid-hop would otherwise
    // take a raised place for its floor.
    motion.Complete();
    switch (kind) {
        case BlockMotion::Appear:
            return Appear();
        case BlockMotion::Hop:
            return Hop();
        case BlockMotion::PlacedByBooster:
            return PlacedByBooster();
        case BlockMotion::TurnedIntoItem:
            return TurnedIntoItem();
    }
}

void BlockPicture::FlyTo(const BlockHandler& target, double seconds, float overshoot)
{
    Node& node = GetNode();
    auto* block = node.Find<BlockHandler>();
    const Vector3 place = node.LocalPosition();
    // The glow gets world positions and the same time as the flight, so that both arrive together.
    block->Grid().view->Play({.name = "BlockGlow",
                              .position = node.Position(),
                              .block = block,
                              .target = target.GetNode().Position(),
                              .seconds = float(seconds)});
    node.SetLocalPosition({place.x, place.y, place.z - 2});  // Before the others.
    // The target's local position fits only if both blocks have the same parent. InBack first
    // draws the block back, further with a greater `overshoot`, and then lets it shoot forward.
    LocalMoveTo(node, target.GetNode().LocalPosition().XY(), seconds).SetEase(Ease::InBack, overshoot);
}

void BlockPicture::PlayHit()
{
    if (view) view->Play();
}

void BlockPicture::Close()
{
    if (view) view->Stop();
}

void BlockPicture::WrongTouch()
{
    SoundHelper::Play("wrong");
    if (view && view->PlayWrongTouch()) return;
    motion.Complete();
    motion = ShakeRotation::Play(GetNode());
}

void BlockPicture::SetJoined(const InteractionInfo& sides)
{
    if (view) view->SetJoined(sides);
}

void BlockPicture::Collect(Vector3 from, float delay)
{
    if (view) view->Collect(from, delay);
}

Vector3 BlockPicture::PartPosition(const BlockHandler& block, int part) const
{
    return view ? view->PartPosition(part) : block.Center();
}

void BlockPicture::DropIn(BlockGrid& board)
{
    for (auto* picture : board.GetNode().FindAllInChildren<BlockPicture>()) {
        const auto* block = picture->GetNode().Find<BlockHandler>();
        const LayerHandler* layer = board.Layer(block->point);
        if (!layer || layer->info.layerType != LayerType::NONE) continue;  // What is covered is there already.
        Node& pivot = *picture->pivot;
        // Only the pivot is moved, so the block's own node already stands in its cell. On a board
        // 9 cells high, each tile starts 18 above its place.
        pivot.SetLocalPosition({0, float(board.height) + aboveScreen, 0});
        LocalMoveTo(pivot, Axes::Y, 0, dropSeconds)
            .SetEase(Ease::OutBounce)
            .SetDelay(firstDelay + rowDelay * block->point.y + columnDelay * block->point.x);
    }
}

// Sweets of several parts or cells stand fast.
void BlockPicture::Pull(const Node& cells, Vector3 centre, const EffectPull& pull)
{
    for (const auto* picture : cells.FindAllInChildren<BlockPicture>()) {
        const Vector2 way = picture->GetNode().ToLocal(centre).XY();
        const float distance = Length(way);
        // The lower limit spares the tile at the centre and also keeps the division below away
        // from zero.
        if (picture->view || distance < 0.5f || distance > pull.reach) continue;
        // The pull fades evenly with distance: with strength 0.4 and reach 4, a tile 1 away leans
        // 0.3 towards the centre, and one at the edge not at all.
        picture->Lean(way * (pull.strength * (1 - distance / pull.reach) / distance), pull.seconds);
    }
}

// For a moment at once, for long in beats that get deeper and quicker.
void BlockPicture::Lean(Vector2 way, double seconds) const
{
    // They add up to 1, so the beats fill `seconds`. Each spends half its part going in and half
    // coming back to half its depth: over 2 seconds, the first takes 0.6 and goes a sixth of the
    // way, the last 0.12 and goes all the way.
    static constexpr std::array quickening{0.3, 0.24, 0.18, 0.13, 0.09, 0.06};  // Parts of the time.
    Tweens::Complete(*body);
    Sequence lean;
    if (seconds > 0.5)
        for (size_t i = 0; i < quickening.size(); ++i) {
            const Vector2 depth = way * (float(i + 1) / float(quickening.size()));
            lean.Append(LocalMoveTo(*body, depth, quickening[i] * seconds * 0.5).SetEase(Ease::OutSine))
                .Append(LocalMoveTo(*body, depth * 0.5f, quickening[i] * seconds * 0.5).SetEase(Ease::InSine));
        }
    else
        lean.Append(LocalMoveTo(*body, way, seconds).SetEase(Ease::OutSine));
    // The way back takes 0.25 seconds more than `seconds`. The target lets Tweens::Complete find
    // this sequence by its node, as it isn't kept in `motion`.
    lean.Append(LocalMoveTo(*body, Vector2{}, 0.25).SetEase(Ease::OutBack)).SetTarget(*body);
}

Block* BlockPicture::ViewOf(const BlockHandler& block)
{
    const auto* picture = block.GetNode().Find<BlockPicture>();
    return picture ? picture->view : nullptr;
}

// Inside the pivot, whose own small bounce goes on meanwhile.
void BlockPicture::Squash(float part)
{
    // An earlier squash or lean is brought to its end first, so that two don't pull at the same
    // node.
    Tweens::Complete(*body);
    // What the height loses the width gains, then half of it swings the other way: a part of 0.1
    // gives 1.1 by 0.9, then 0.95 by 1.05, then 1 by 1.
    Sequence()
        .Append(ScaleTo(*body, Vector2{1 + part, 1 - part}, 0.05).SetEase(Ease::OutSine))
        .Append(ScaleTo(*body, Vector2{1 - part / 2, 1 + part / 2}, 0.08).SetEase(Ease::InOutSine))
        .Append(ScaleTo(*body, Vector2{1, 1}, 0.08).SetEase(Ease::OutSine))
        .SetTarget(*body);
}

void BlockPicture::Bounce(float height)
{
    motion.Complete();
    const float y = GetNode().LocalPosition().y;
    Sequence bounce;
    // The times overlap: the squeeze lasts from 0 to 0.06, while the rise begins at 0.02, is at
    // its top at 0.12 and is back at `y` at 0.2.
    bounce.Insert(0, ScaleTo(*pivot, Vector2{1.02f, 0.98f}, 0.03).SetEase(Ease::OutSine))
        .Insert(0.03, ScaleTo(*pivot, Vector2{1, 1}, 0.03).SetEase(Ease::OutQuart))
        .Insert(0.02, LocalMoveTo(GetNode(), Axes::Y, y + height, 0.1).SetEase(Ease::OutCubic))
        .Insert(0.12, LocalMoveTo(GetNode(), Axes::Y, y, 0.08).SetEase(Ease::InCubic));
    motion = bounce;
}

void BlockPicture::Hop()
{
    const float y = GetNode().LocalPosition().y;
    Sequence hop;
    hop.Append(LocalMoveTo(GetNode(), Axes::Y, y + 0.2f, 0.1).SetEase(Ease::OutQuad))
        .Append(LocalMoveTo(GetNode(), Axes::Y, y, 0.5).SetEase(Ease::OutBounce));
    motion = hop;
}

void BlockPicture::Appear()
{
    GetNode().SetLocalScale({CellScale(0.9f), 1});
    Sequence appear;
    appear.Append(ScaleTo(GetNode(), CellScale(1.05f), 0.1).SetEase(Ease::OutQuad));
    // Swings around the full size in ever smaller steps; the last must be 1, or the block would
    // keep a wrong size.
    for (const float scale : {0.95f, 1.02f, 1.0f})
        appear.Append(ScaleTo(GetNode(), CellScale(scale), 0.1).SetEase(Ease::Linear));
    motion = appear;
}

void BlockPicture::PlacedByBooster()
{
    SoundHelper::Play("create_booster");
    const Vector3 place = GetNode().LocalPosition();
    // Brought forward while it is larger than its cell; the end of the sequence puts it back.
    GetNode().SetLocalPosition({place.x, place.y, place.z - 1});
    GetNode().SetLocalScale({CellScale(2.5f), 1});
    Sequence placed;
    placed.Append(ScaleTo(GetNode(), CellScale(0.6f), 0.3).SetEase(Ease::Linear))
        .Append(ScaleTo(GetNode(), CellScale(1), 0.1).SetEase(Ease::OutBack))
        .SetDelay(0.05)
        .OnComplete([node = Handle<Node>(GetNode()), place] {
            // The handle is empty if the node was destroyed before the sequence ended.
            if (node) node->SetLocalPosition(place);
        });
    motion = placed;
}

void BlockPicture::TurnedIntoItem()
{
    Sequence turned;
    turned.Append(ScaleTo(GetNode(), CellScale(0.1f), 0.2).SetEase(Ease::InSine))
        .AppendCallback([] { SoundHelper::Play("specialshow"); })
        .Append(ScaleTo(GetNode(), CellScale(1), 0.4).SetEase(Ease::OutBack));
    motion = turned;
}

}  // namespace quillow
