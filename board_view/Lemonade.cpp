/*
 * Shows each change of colour by putting the new picture on the hidden one of two bodies and
 * playing the animation that turns to it.
 */
#include "board_view/Lemonade.h"

#include <utility>

#include "board/BlockHandler.h"
#include "board/BlockSprites.h"
#include "engine/SpriteRenderer.h"

namespace quillow {
namespace {

const Registered<Lemonade> registered("Lemonade");

}  // namespace

void Lemonade::SetData(BlockHandler& shown, Moment moment)
{
    if (moment == Moment::Attached) {
        fromAToB = true;
        return AnimatedBlock::SetData(shown, moment);
    }
    // The first change after attaching writes pictures[1], the next pictures[0], and so on in
    // turn.
    const bool goesToB = std::exchange(fromAToB, !fromAToB);
    pictures[goesToB ? 1 : 0]->SetSprite(BlockSprites::Get(shown.info));
    Animate(goesToB ? "bodyATobodyB" : "bodyBTobodyA");
}

}  // namespace quillow
