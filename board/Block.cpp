/*
 * Gives every part of the block the position of its node.
 */
#include "board/Block.h"

#include "engine/Node.h"

namespace quillow {

Vector3 Block::PartPosition(int) const
{
    return GetNode().Position();
}

}  // namespace quillow
