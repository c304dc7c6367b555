#pragma once
#include "board/BlockHandler.h"
#include "board_view/AnimatedBlock.h"

namespace quillow {

// A strawberry in its leaves: two kinds with one look, the second of them open.
class AroundSwitchingBlocker : public AnimatedBlock {
    int StateNumber(const BlockHandler& shown) const override
    {
        return shown == BlockBlocker::AROUND_SWITCHING_OPEN ? 1 : 0;
    }
};

}  // namespace quillow
