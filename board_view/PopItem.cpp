/*
 * Gives the ball the colour of the effect, plays its sound, then runs two animations in turn and
 * returns the object to its pool. The constants set the time, 1.25 + 0.55 = 1.8 seconds, whatever
 * the length of the animations.
 */
#include "board_view/PopItem.h"

#include "board/BoardView.h"
#include "board_view/BlockSound.h"
#include "board_view/BlockSprites.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Node.h"
#include "foundation/NodeExtension.h"
#include "ui/ObjectPoolManager.h"

namespace quillow {
namespace {

const Registered<PopItem> registered("PopItem");

constexpr float effectDepth = -9;  // Before its own beams.
constexpr double activeSeconds = 1.25, pangSeconds = 0.55;

}  // namespace

void PopItem::PlayEffect(const BlockEffect& effect)
{
    // One description picks both the sprite and the sound, so they match.
    const BlockInfo item = MakeBlock(BlockItem::POP, 0, effect.info.blockColor);
    SetLocalPositionZ(GetNode(), effectDepth);
    for (SpriteRenderer* picture : pictures) picture->SetSprite(BlockSprites::Get(item));
    BlockSound::Play(item);
    StartRoutine(CoFire());
}

Task<> PopItem::CoFire()
{
    Animate("active");
    co_await Seconds(activeSeconds);
    Animate("pang");
    co_await Seconds(pangSeconds);
    // Comes last, since the pool may hand the object out again from here on.
    ObjectPoolManager::Instance().ReturnObject(&GetNode());
}

}  // namespace quillow
