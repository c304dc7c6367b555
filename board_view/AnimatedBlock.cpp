/*
 * Turns what happens to a block into named states of its animator: the record picks a state from
 * `lives`, while hits, closing, wrong touches and landings each ask for one of their own. SetData
 * comes first, as it sets the block that pictures and sounds are looked up by. Clips call back
 * through the registered actions to count blows and play sounds in time.
 */
#include "board_view/AnimatedBlock.h"

#include <algorithm>

#include "board/BlockHandler.h"
#include "board_view/BlockSound.h"
#include "board_view/BlockSprites.h"
#include "engine/data/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<AnimatedBlock> registered("AnimatedBlock");

void AnimatedBlock::Describe(Fields& fields)
{
    fields.Optional("animator", animator);
    fields("pictures", pictures);
    fields("lives", lives);
    fields("hit", hit);
    fields("endsHit", endsHit);
    fields("close", close);
    fields("wrongTouch", wrongTouch);
    fields.Action("Impact", [this] { ++impacts; });
    fields.Action("PlayFirstSound", [this] { PlaySound(0); });
    fields.Action("PlaySecondSound", [this] { PlaySound(1); });
    fields.Action("PlayThirdSound", [this] { PlaySound(2); });
}

void AnimatedBlock::SetData(BlockHandler& shown, Moment moment)
{
    block = &shown;
    ShowPicture();
    if (!animator) return;
    if (lives.empty()) {
        if (moment == Moment::Attached) ShowAtRest(animator->StateName());
        return;
    }
    // Clamped to the list: with three states, life 5 shows state 2 and life -1 shows state 0. Only
    // a change of the clamped number is animated, so going from 5 to 4 plays nothing.
    const int before = std::exchange(life, std::clamp(StateNumber(shown), 0, int(lives.size()) - 1));
    if (moment == Moment::Attached)
        ShowAtRest(lives[size_t(life)]);
    else if (life != before)
        Animate(lives[size_t(life)]);
}

int AnimatedBlock::StateNumber(const BlockHandler& shown) const
{
    return shown.info.blockLife;
}

void AnimatedBlock::ShowPicture()
{
    if (pictures.empty()) return;
    const SpriteRef& picture = BlockSprites::Get(block->info);
    for (SpriteRenderer* renderer : pictures) renderer->SetSprite(picture);
}

// As it stands when the state and those that follow it are over. Those that move for ever are not in step.
void AnimatedBlock::ShowAtRest(std::string_view name)
{
    const Animation& animation = *animator->GetAnimation();
    const AnimationState* state = animation.Find(name);
    while (state && !state->next.empty()) state = animation.Find(state->next);
    // The chain has been followed to its end by now, so a state that only leads to another is
    // never the one shown at rest.
    if (!state) return animator->Play(name);  // It says what is missing.
    // A looping state starts at a random point; one that ends is shown at 1, its last picture.
    animator->Play(state->name, state->loops ? looksRandom.Between(0.0f, 1.0f) : 1);
}

void AnimatedBlock::Animate(std::string_view state)
{
    if (!state.empty()) animator->Play(state);
}

void AnimatedBlock::Play()
{
    // A running hit is left to go on instead of being started again.
    if (endsHit && animator->StateName() == hit) return;
    Animate(hit);
}

void AnimatedBlock::Stop()
{
    if (!close.empty()) StartRoutine(CoClose());
}

// Waits for the hit to play through once, or for another state to replace it, so that closing
// doesn't cut it short.
Task<> AnimatedBlock::CoClose()
{
    while (animator->StateName() == hit && animator->NormalisedTime() < 1) co_await NextFrame();
    Animate(close);
}

bool AnimatedBlock::PlayWrongTouch()
{
    Animate(wrongTouch);
    return !wrongTouch.empty();
}

void AnimatedBlock::Land(Landing landing)
{
    Animate(landing == Landing::OnFloor ? "bounceFloor" : "bounceBlock");
}

void AnimatedBlock::PlaySound(size_t number) const
{
    // Without a block there is no kind to look a sound up by.
    if (block) BlockSound::Play(block->info, number);
}

}  // namespace quillow
