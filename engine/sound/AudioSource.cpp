/*
 * Plays a clip through Sound and holds on to the number of the last voice it started. That number
 * is 0 before the first Play and after Stop, which matches no voice, so the setters may call Sound
 * without asking first. A clip is given by name or by pointer, and setting one drops the other.
 */
#include "engine/sound/AudioSource.h"

#include "engine/sound/Sound.h"

namespace quillow {

static const Registered<AudioSource> audioSource("AudioSource");

void AudioSource::Describe(Fields& fields)
{
    fields("clip", clipName);
    fields("volume", volume);
    fields("pitch", pitch);
    fields("isLooping", isLooping);
    fields("playsWhenEnabled", playsWhenEnabled);
}

void AudioSource::SetClip(std::string name)
{
    clipName = std::move(name);
    clip.reset();
}

void AudioSource::SetClip(std::shared_ptr<SoundClip> loaded)
{
    clipName.clear();
    clip = std::move(loaded);
}

void AudioSource::SetVolume(float value)
{
    volume = value;
    Sound::Change(playing, volume, pitch);
}

void AudioSource::SetPitch(float value)
{
    pitch = value;
    Sound::Change(playing, volume, pitch);
}

void AudioSource::Play(float delay)
{
    Stop();
    // Once found, the clip is kept, so later plays don't search again.
    if (!clip && !clipName.empty()) clip = Sound::GetClip(clipName);
    playing = Sound::Play(clip, {volume, pitch, isLooping, delay});
}

void AudioSource::Stop()
{
    Sound::Stop(playing);
    playing = 0;
}

bool AudioSource::IsPlaying() const
{
    return Sound::IsPlaying(playing);
}

void AudioSource::Enabled()
{
    if (playsWhenEnabled) Play();
}

}  // namespace quillow
