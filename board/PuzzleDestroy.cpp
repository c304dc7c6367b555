// What one hit does: to the cage, the block and the layer below it.
#include "board/BlockGrid.h"
#include "board/BlockScore.h"
#include "board/BoardView.h"
#include "board/Puzzle.h"
#include "board/Work.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

constexpr double icePopDelay = 0.12;  // Seconds from one ice pop to the next.

void PlayCrush(const BlockHandler& block)
{
    const KindRow& kind = BlockKinds::Get(block.info);  // Items that were joined have just become another one.
    // DestroyBlock calls this before the block's own rule, so the life is that from before the
    // hit. At 0 both effects may play.
    const int life = block.info.blockLife;
    if (kind.crush)
        block.Grid().view->Play(
            {.name = kind.crush, .position = block.PartPosition(life), .info = block.info, .block = &block});
    if (kind.lastCrush && life < 1)
        block.Grid().view->Play(
            {.name = kind.lastCrush, .position = block.Center(), .info = block.info, .block = &block});
}

}  // namespace

// A hit goes from the cage to the block's rule and then to the layer below. Point and info are
// copied first, because the rule may change or remove the block, and DestroyLayer asks what lay
// above before the hit.
void Puzzle::DestroyBlock(BlockHandler& block, Crush crush, BlockColor rootColor)
{
    if (!grid->IsOnBoard(block)) return;
    const BlockInfo before = block.info;
    const Point p = block.point;
    if (grid->IsInCage(block) && HitCage(block)) return;
    if (grid->Layer(p)->isReserved) return;  // For a chocoball, and this only waits for it.
    Node& node = block.GetNode();
    const Vector3 place = node.LocalPosition();
    if (!grid->IsInSight(block)) node.SetLocalPosition(grid->PositionByOrder(p));  // All that is seen starts there.
    if (crush == Crush::Shown) PlayCrush(block);

    const KindRow& kind = block.Kind();
    if (kind.shape == PieceShape::Square && kind.isPart) {
        // A part hands the hit to its root, which takes all these steps for its own cell. The
        // layer under the part is still hit below.
        if (BlockHandler* root = grid->GetRoot(block)) DestroyBlock(*root, Crush::Shown, rootColor);
    } else {
        block.Ctrl().OnDestroy(block, rootColor);
    }
    // A block that outlives the hit gets its true place back; it was moved for the effects and
    // icons only.
    node.SetLocalPosition(place);
    if (grid->IsOnBoard(block) && block.Status() == BlockStatus::DESTROY) block.SetStatus(BlockStatus::NONE);
    if (block.Type() != BlockType::SINKER) DestroyLayer(p, before);
}

// The cage takes the hit, and the block with it only when a bottle shot them.
bool Puzzle::HitCage(BlockHandler& block)
{
    // Read before DestroyLayer, which creates the layer anew.
    const bool isShot = grid->Layer(block.point)->isHitByRocketIce;
    // On a reserved cell DESTROY is the mark CoThrowChocoball has set, and it has to last until
    // the landing.
    if (!grid->Layer(block.point)->isReserved) block.SetStatus(BlockStatus::NONE);
    block.isBreaking = false;
    DestroyLayer(block.point, block.info);
    if (!isShot) return true;
    if (block.Type() == BlockType::ITEM) FireItem(block);
    // If the block is still there after a bottle's shot, DestroyBlock goes on and hits it as well.
    return !grid->IsOnBoard(block);
}

void Puzzle::DestroyLayer(Point p, const BlockInfo& blockAbove)
{
    LayerHandler& layer = *grid->Layer(p);
    const LayerType type = layer.Type();
    // Bubbles break with what they cover, but not under blockers.
    const bool isHit =
        layer.IsFixed() || (layer.IsBubble() && (blockAbove.blockType != BlockType::BLOCKER || layer.isHitByRocketIce));
    if (!isHit) return;
    const Vector3 position = layer.GetNode().Position();
    // Life counts the hits a layer survives: with 1, the first hit leaves 0 and the layer stays,
    // the second ends it. Only that last one brings points and counts for missions, and it does so
    // while the info still has its type.
    if (--layer.info.layerLife < 0) {
        layer.info.layerLife = 0;
        AddScore(BlockScore::GetLayerScore(layer.info));
        CountMissions(layer.info, {.position = position});
        layer.info.layerType = LayerType::NONE;
    }
    layer.status = LayerStatus::NONE;
    if (const char* effect = LayerKinds::Get(type).crush) grid->view->Play({.name = effect, .position = position});
    grid->CreateLayer(p, layer.info);
}

void Puzzle::RemoveBlock(Point p)
{
    grid->BlockDestroy(p);
    LayerHandler* layer = grid->Layer(p);
    if (!layer || !layer->IsCage()) return;
    // With no life left, a single call takes the cage away, however many hits it could still have
    // stood.
    layer->info.layerLife = 0;
    DestroyLayer(p, {});
}

void Puzzle::DestroyItemBox(BlockHandler& box)
{
    PlayCrush(box);
    grid->BlockDestroy(box.point);
}

void Puzzle::DestroyIcePop(BlockHandler& block)
{
    for (const Point p : NeighborsOf(block.point)) {
        BlockHandler* next = grid->ExtantBlock(p);
        if (!next || *next != BlockBlocker::ICEPOP || next->isBreaking) continue;
        // Marked at once, so that a second ice pop beside it doesn't start another routine for it
        // during the delay.
        next->isBreaking = true;
        StartRoutine(CoBreakIcePop(*next));
    }
    CountMissions(block.info, {.position = block.GetNode().Position()});
    RemoveBlock(block.point);
    MoveBlock();
}

Task<> Puzzle::CoBreakIcePop(Handle<BlockHandler> icePop)
{
    const Work work(workCount);
    co_await Seconds(icePopDelay);
    // Something else may have removed it during the delay.
    if (!icePop || !grid->IsOnBoard(*icePop.Get())) co_return;
    // Without life, IcePopCtrl breaks it at once and passes the chain on. In a cage it keeps its
    // life, since the cage takes this hit.
    if (!grid->IsInCage(*icePop.Get())) icePop->info.blockLife = 0;
    DestroyBlock(*icePop.Get());
}

}  // namespace quillow
