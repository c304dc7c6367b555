/*
 * Gives the looks and the view that stand in while nothing draws the board: callers need no null
 * check, and nodes are still made and destroyed.
 */
#include "board/BoardView.h"

#include "board/BlockHandler.h"
#include "board/LayerHandler.h"
#include "engine/scene/Node.h"

namespace quillow {

BlockLook BlockLook::unseen;
LayerLook LayerLook::unseen;
BoardView BoardView::unseen;

void BlockLook::Leave(BlockHandler& block)
{
    block.GetNode().DestroyNow();
}

Vector3 BlockLook::PartPosition(const BlockHandler& block, int) const
{
    return block.Center();
}

void LayerLook::Leave(LayerHandler& layer)
{
    layer.GetNode().DestroyNow();
}

Node& BoardView::AddObject(const char* kind, Node& board)
{
    return board.AddChild(kind);
}

}  // namespace quillow
