#pragma once
#include "board/BlockTypes.h"
#include "engine/draw/Sprites.h"

namespace quillow {

// The pictures of blocks. Each is looked up by name once, so that a turn finds them without.
class BlockSprites {
public:
    // A normal block looks different in each stage; with a hint it shows the item that its group would make.
    static const SpriteRef& Get(const BlockInfo& block, int stage = 0, BlockItem hint = BlockItem::NONE);
};

}  // namespace quillow
