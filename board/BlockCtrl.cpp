/*
 * Carries out what a hit does to a block, mostly by reading its row in BlockKinds. OnAroundMatch
 * picks who takes the hit, and OnDestroy puts it through the shared steps: score, missions, then a
 * renewed block or its removal. The level and the grid make the changes to the board.
 */
#include "board/BlockCtrl.h"

#include "board/BlockGrid.h"
#include "board/BlockScore.h"
#include "board/BoardView.h"
#include "board/Puzzle.h"
#include "engine/scene/Node.h"

namespace quillow {

bool BlockCtrl::CanDestroyWithSpecialBlock(const BlockHandler& block) const
{
    return block.Kind().takesItems;
}

bool BlockCtrl::IsFixedBlock(const BlockInfo& block) const
{
    return BlockKinds::Get(block).isFixed;
}

BlockHandler* BlockCtrl::OnAroundMatch(BlockHandler& crushed, BlockHandler& block) const
{
    const KindRow& kind = block.Kind();
    if (kind.around == AroundHit::None) return nullptr;
    if (kind.around == AroundHit::SameColor && crushed.Color() != block.Color()) return nullptr;
    // A piece that is hit once for each of its cells is named by the cell: the hit itself leads on to the root.
    const bool isNamedByRoot = kind.shape == PieceShape::Square && kind.isPart && !kind.isMultiHit;
    return isNamedByRoot ? block.Grid().GetRoot(block) : &block;
}

int BlockCtrl::CountsFor(const BlockInfo& block, BlockColor color) const
{
    const KindRow& kind = BlockKinds::Get(block);
    if (color != BlockColor::RANDOM && (color != block.blockColor || kind.changesColor)) return 0;
    // Agrees with the hits in DefaultCtrl::OnDestroy: life 2 takes three hits, at 2, 1 and 0, so
    // Every gives 3.
    return kind.counts == OnHit::Every ? block.blockLife + 1 : 1;
}

void BlockCtrl::AddScore(const BlockHandler& block)
{
    if (block.Kind().scores != OnHit::Never) block.Level().AddScore(BlockScore::GetScore(block.info));
}

void BlockCtrl::CountMissions(const BlockHandler& block, int part)
{
    // A copy, as the row is shared by all blocks of the kind.
    IconStart icon = block.Kind().icon;
    icon.position = icon.position + block.PartPosition(part);
    block.Level().CountMissions(block.info, icon);
}

void BlockCtrl::PlayEffect(const char* name, const BlockHandler& block)
{
    block.Grid().view->Play({.name = name, .position = block.Center(), .info = block.info, .block = &block});
}

void BlockCtrl::Recreate(BlockHandler& block)
{
    block.Grid().Recreate(block);
}

void BlockCtrl::Remove(BlockHandler& block)
{
    // The other cells are offsets from this one: from {3, 4}, {1, 0} means {4, 4}.
    const Point p = block.point;
    block.Level().RemoveBlock(p);
    for (const Point other : BlockKinds::OtherCells(block.info))
        block.Level().RemoveBlock({p.x + other.x, p.y + other.y});
    if (!block.Level().isClearBlocker) block.Grid().SetBlockState(block);
}

void DefaultCtrl::OnDestroy(BlockHandler& block, BlockColor) const
{
    const KindRow& kind = block.Kind();
    const bool isLast = block.info.blockLife < 1;
    // Score and missions come before the life is taken, since both are given the record as it was
    // when hit. The last hit is the one at life 0 and leaves -1.
    if (isLast || kind.scores == OnHit::Every) AddScore(block);
    if (isLast || kind.counts == OnHit::Every) CountMissions(block, block.info.blockLife);
    --block.info.blockLife;
    isLast ? Remove(block) : Recreate(block);
}

}  // namespace quillow
