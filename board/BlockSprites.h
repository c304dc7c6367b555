#pragma once
#include "board/BlockTypes.h"
#include "engine/draw/Sprites.h"

namespace quillow {

// The pictures of blocks. Each is looked up by name once, so that a turn finds them without.
class BlockSprites {
public:
    // With a hint, a normal block shows the item that its group would make.
    static const SpriteRef& Get(const BlockInfo& block, BlockItem hint = BlockItem::NONE);
};

}  // namespace quillow
