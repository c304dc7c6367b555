/*
 * Offers one action for each listed sound, named "Play " and the sound; each action keeps its own
 * copy of that name.
 */
#include "ui/sound/AnimationSound.h"

#include "ui/sound/SoundHelper.h"

namespace quillow {

static const Registered<AnimationSound> animationSound("AnimationSound");

void AnimationSound::Describe(Fields& fields)
{
    fields("sounds", sounds);
    for (const std::string& sound : sounds)
        fields.Action(("Play " + sound).c_str(), [sound] { SoundHelper::Play(sound); });
}

}  // namespace quillow
