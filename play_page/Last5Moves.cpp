/*
 * Plays a sound and starts the "play" animation together; when the warning is due is up to the
 * caller.
 */
#include "play_page/Last5Moves.h"

#include "engine/motion/Animator.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

static const Registered<Last5Moves> registered("Last5Moves");

void Last5Moves::Describe(Fields& fields)
{
    fields("animator", animator);
}

void Last5Moves::Play()
{
    SoundHelper::Play("moveleft");
    animator->Play("play");
}

}  // namespace quillow
