#pragma once
#include "board_view/AnimatedBlock.h"

namespace quillow {

// A jar whose syrup turns into that of another colour.
class Lemonade : public AnimatedBlock {
public:
    void SetData(BlockHandler& shown, Moment moment) override;

private:
    bool fromAToB = false;  // The next change; the first of the two pictures is seen.
};

}  // namespace quillow
