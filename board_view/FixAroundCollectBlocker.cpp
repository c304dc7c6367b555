#include "board_view/FixAroundCollectBlocker.h"

#include "board/BlockHandler.h"
#include "board/Coordinate.h"
#include "engine/Node.h"

namespace quillow {
namespace {

const Registered<FixAroundCollectBlocker> registered("FixAroundCollectBlocker");

}  // namespace

// Unlike other blocks, the lower ones stand in front, so that no toaster hides the toast of the one below it.
void FixAroundCollectBlocker::SetData(BlockHandler& shown, Moment moment)
{
    AnimatedBlock::SetData(shown, moment);
    const float depth = Coordinate::DepthOfRow(shown.point.y) - Coordinate::DepthOfRow(0);
    GetNode().SetLocalPosition({0, 0, -2 * depth});
}

}  // namespace quillow
