// Looks that differ from an `AnimatedBlock` in one thing.
#include <utility>

#include "board/BlockHandler.h"
#include "board/Coordinate.h"
#include "board_view/AnimatedBlock.h"
#include "board_view/BlockSound.h"
#include "board_view/BlockSprites.h"
#include "board_view/EffectHandler.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"
#include "foundation/NodeExtension.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

// A strawberry in its leaves: two kinds with one look, the second of them open. It is also heard and seen as it comes.
class AroundSwitchingBlocker : public AnimatedBlock {
    void SetData(BlockHandler& shown, Moment moment) override
    {
        AnimatedBlock::SetData(shown, moment);
        if (moment == Moment::Attached) Animate(animator->StateName());
    }
    int StateNumber(const BlockHandler& shown) const override
    {
        return shown == BlockBlocker::AROUND_SWITCHING_OPEN ? 1 : 0;
    }
};
const Registered<AroundSwitchingBlocker> aroundSwitching("AroundSwitchingBlocker");

// A rocket that moves along its line while it waits.
class FireRocketIdleHandler : public AnimatedBlock {
    void SetData(BlockHandler& shown, Moment moment) override
    {
        AnimatedBlock::SetData(shown, moment);
        Animate(shown == BlockItem::COL ? "Vertical" : "Horizontal");
    }
};
const Registered<FireRocketIdleHandler> fireRocketIdle("FireRocketIdleHandler");

// A toaster. Its toast jumps over the cell above. Unlike other blocks, the lower ones stand in front, so that none
// hides the toast of the one below it.
class FixAroundCollectBlocker : public AnimatedBlock {
    void SetData(BlockHandler& shown, Moment moment) override
    {
        AnimatedBlock::SetData(shown, moment);
        const float depth = Coordinate::DepthOfRow(shown.point.y) - Coordinate::DepthOfRow(0);
        GetNode().SetLocalPosition({0, 0, -2 * depth});
    }
};
const Registered<FixAroundCollectBlocker> fixAroundCollect("FixAroundCollectBlocker");

// A jar whose syrup turns into that of another colour.
class Lemonade : public AnimatedBlock {
    void SetData(BlockHandler& shown, Moment moment) override
    {
        if (moment == Moment::Attached) {
            fromAToB = true;
            return AnimatedBlock::SetData(shown, moment);
        }
        const bool goesToB = std::exchange(fromAToB, !fromAToB);
        pictures[goesToB ? 1 : 0]->SetSprite(BlockSprites::Get(shown.info));
        Animate(goesToB ? "bodyATobodyB" : "bodyBTobodyA");
    }

    bool fromAToB = false;  // The next change; the first of the two pictures is seen.
};
const Registered<Lemonade> lemonade("Lemonade");

// The ball that clears a colour. One more from its pool shows how it goes off.
class PopItem : public AnimatedBlock, public EffectHandler {
    static constexpr float effectDepth = -9;  // Before its own beams.
    static constexpr double activeSeconds = 1.25, pangSeconds = 0.55;

    void PlayEffect(const BlockEffect& effect) override
    {
        const BlockInfo item = MakeBlock(BlockItem::POP, 0, effect.info.blockColor);
        SetLocalPositionZ(GetNode(), effectDepth);
        for (SpriteRenderer* picture : pictures) picture->SetSprite(BlockSprites::Get(item));
        BlockSound::Play(item);
        StartRoutine(CoFire());
    }
    Task<> CoFire()
    {
        Animate("active");
        co_await Seconds(activeSeconds);
        Animate("pang");
        co_await Seconds(pangSeconds);
        ObjectPoolManager::Instance().ReturnObject(&GetNode());
    }
};
const Registered<PopItem> popItem("PopItem");

}  // namespace
}  // namespace quillow
