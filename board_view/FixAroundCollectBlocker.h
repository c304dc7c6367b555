#pragma once
#include "board_view/AnimatedBlock.h"

namespace quillow {

// A toaster. Its toast jumps over the cell above.
class FixAroundCollectBlocker : public AnimatedBlock {
public:
    void SetData(BlockHandler& shown, Moment moment) override;
};

}  // namespace quillow
