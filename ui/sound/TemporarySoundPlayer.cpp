/*
 * Plays files by name on up to 20 sources, all on the node of one component that is made on first
 * use. Sources that have finished are taken again before a new one is added.
 */
#include "ui/sound/TemporarySoundPlayer.h"

#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/scene/Node.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Sound.h"
#include "ui/sound/SoundSelector.h"

namespace quillow {

TemporarySoundPlayer& TemporarySoundPlayer::Instance()
{
    static Handle<TemporarySoundPlayer> instance;
    if (!instance) instance = Node::Root().AddChild("TemporarySoundPlayer").Add<TemporarySoundPlayer>();
    return *instance.Get();
}

void TemporarySoundPlayer::Play(const SoundAdjustment& adjustment)
{
    const auto clip =
        Sound::LoadFile(Preferences::DefaultFolder() / "Sound" / adjustment.runtimeSoundNameWithExtension);
    // A source is only looked for once the file is loaded, so a failed load neither adds one nor
    // logs that all are busy.
    AudioSource* source = clip ? FindIdleSource() : nullptr;
    if (!source) return;
    // Clip and pitch are set for each play, because a reused source still has those of the last
    // file.
    source->SetClip(clip);
    source->SetPitch(adjustment.speed);
    source->Play(adjustment.delay);
}

AudioSource* TemporarySoundPlayer::FindIdleSource()
{
    for (AudioSource* source : audioSourceList)
        if (!source->IsPlaying()) return source;
    if (std::ssize(audioSourceList) < MAX_AUDIO_SOURCE_COUNT)
        return audioSourceList.emplace_back(&GetNode().Add<AudioSource>());
    LogError("No more than " + std::to_string(MAX_AUDIO_SOURCE_COUNT) + " sound files play at once");
    return nullptr;
}

}  // namespace quillow
