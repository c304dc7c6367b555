/*
 * By default, places every part at the centre of the block above it.
 */
#include "board_view/Block.h"

#include "board/BlockHandler.h"
#include "engine/scene/Node.h"

namespace quillow {

Vector3 Block::PartPosition(int) const
{
    return GetNode().FindInParents<BlockHandler>()->Center();
}

}  // namespace quillow
