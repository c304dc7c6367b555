#include "board/BlockCtrl.h"

#include "board/BlockAnimation.h"
#include "board/Puzzle.h"
#include "engine/Node.h"

namespace quillow {

bool BlockCtrl::CanDestroyWithSpecialBlock(const BlockHandler& block) const
{
    return block.Kind().takesItems;
}

bool BlockCtrl::IsFixedBlock(const BlockHandler& block) const
{
    return block.Kind().isFixed;
}

BlockHandler* BlockCtrl::OnAroundMatch(BlockHandler& crushed, BlockHandler& block) const
{
    const AroundHit around = block.Kind().around;
    const bool isHit = around == AroundHit::Any || (around == AroundHit::SameColor && crushed.Color() == block.Color());
    return isHit ? &block : nullptr;
}

void BlockCtrl::PlayCrush(BlockHandler& block) const
{
    const KindRow& kind = block.Kind();
    if (kind.crush && (kind.crushTime == CrushTime::EveryHit || block.info.blockLife < 1))
        BlockAnimation::Play(
            {.name = kind.crush, .position = block.GetNode().Position(), .info = block.info, .block = &block});
}

Puzzle& BlockCtrl::Level()
{
    return Puzzle::Current();
}

BlockGrid& BlockCtrl::Grid()
{
    return Level().Grid();
}

void BlockCtrl::AddScore(const BlockHandler& block)
{
    if (const auto points = block.Kind().score) Level().AddScore(DudeDadovConstant::Instance().score.*points);
}

void BlockCtrl::CountMissions(const BlockHandler& block)
{
    CountMissions(block, {.position = block.GetNode().Position()});
}

void BlockCtrl::CountMissions(const BlockHandler& block, const IconStart& icon)
{
    Level().CountMissions(block.info, icon);
}

void BlockCtrl::Recreate(BlockHandler& block)
{
    Grid().Recreate(block);
}

void BlockCtrl::Remove(BlockHandler& block)
{
    Grid().BlockDestroy(block.point);
}

void BlockCtrl::Destroy2X2Block(Point root)
{
    for (const Point p : {root, Point{root.x + 1, root.y}, Point{root.x + 1, root.y + 1}, Point{root.x, root.y + 1}})
        Grid().BlockDestroy(p);
}

void BlockCtrl::RefreshHints(BlockHandler& removed)
{
    if (!Level().isClearBlocker) Grid().SetBlockState(removed);
}

void DefaultCtrl::OnDestroy(BlockHandler& block, BlockColor) const
{
    if (--block.info.blockLife >= 0) return Recreate(block);
    AddScore(block);
    CountMissions(block);
    Remove(block);
    RefreshHints(block);
}

}  // namespace quillow
