#pragma once
#include "board/BlockTypes.h"
#include "board_view/AnimatedBlock.h"

namespace quillow {

// The ball that clears a colour. One more from its pool shows how it goes off.
class PopItem : public AnimatedBlock {
public:
    void Fire(BlockColor color);  // Then it goes back to its pool by itself.

private:
    Task<> CoFire();
};

}  // namespace quillow
