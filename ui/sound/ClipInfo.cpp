/*
 * Plays one clip on a pool of sources that grows while all of them are busy, unless a limit is
 * set. Finished sources are used again and none is removed, so pointers that were handed out go on
 * pointing to members of the pool.
 */
#include "ui/sound/ClipInfo.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/scene/Node.h"
#include "ui/sound/SoundSettings.h"

namespace quillow {

AudioSource* ClipInfo::Play(const Playing& how)
{
    const auto idle = std::ranges::find_if(sources, [](const AudioSource* source) { return !source->IsPlaying(); });
    // The count needs no comparison: SetMaxChannel() has made all the allowed sources, so none
    // idle means that the limit is reached.
    if (idle == sources.end() && maxCnt > 0) {
        if (SoundSettings::Instance().warnOnSkip)
            LogWarning("SoundHelper : ChannelCount(" + std::to_string(maxCnt) + ") for clip[" + clipName +
                       "] exceeded. skipping..");
        return nullptr;
    }
    AudioSource& source = idle == sources.end() ? AddSource() : **idle;
    // All of these are set each time, since an idle source may still have the values of its last
    // sound.
    source.SetLooping(how.isLooping);
    source.SetVolume(how.volume);
    source.SetPitch(how.pitch);
    source.Play(how.delay);
    return &source;
}

void ClipInfo::Stop()
{
    for (AudioSource* source : sources) source->Stop();
}

bool ClipInfo::IsPlaying() const
{
    return std::ranges::any_of(sources,
                               [](const AudioSource* source) { return source->IsPlaying() && source->Volume() > 0; });
}

void ClipInfo::SetMaxChannel(int max)
{
    maxCnt = max;
    // With a limit of 3, index 2 is asked for, which fills the pool up to three sources.
    if (max > 0) GetPlayer(max - 1);
}

AudioSource& ClipInfo::GetPlayer(int index)
{
    while (std::ssize(sources) <= index) AddSource();
    return *sources[size_t(index)];
}

void ClipInfo::SetVolume(float volume)
{
    for (AudioSource* source : sources) source->SetVolume(volume);
}

void ClipInfo::SetPitch(float pitch)
{
    for (AudioSource* source : sources) source->SetPitch(pitch);
}

AudioSource& ClipInfo::AddSource()
{
    auto& source = holder.AddChild(clipName + "_" + std::to_string(sources.size())).Add<AudioSource>();
    source.SetClip(clipName);
    return *sources.emplace_back(&source);
}

}  // namespace quillow
