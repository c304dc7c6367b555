/*
 * Leads one channel from piece to piece. What a source is given is `volume` times `level`: the
 * first is the wanted loudness, the second only moves during a fade-in, so both can change at
 * once. At volume 0.7 and level 0.5 the source gets 0.35.
 */
#include "ui/sound/MusicChannel.h"

#include "engine/motion/Sequence.h"
#include "engine/ui/ValueTweens.h"

namespace quillow {
namespace {

constexpr double fadeSeconds = 0.5;
constexpr double pauseSeconds = 0.3;  // Between two pieces.

// The source stops however the fade ends.
Tween FadeOut(AudioSource& source, double seconds)
{
    return VolumeTo(source, 0, seconds).OnComplete([&source] { source.Stop(); });
}

}  // namespace

void MusicChannel::Play(ClipInfo& clip, float newVolume, bool isLooping)
{
    Stop(0);
    volume = newVolume;
    Start(clip, isLooping, 1);
}

void MusicChannel::FadeTo(ClipInfo& clip, float newVolume, bool isLooping)
{
    fade.Complete();
    volume = newVolume;
    Sequence change;
    // With music playing, the new piece starts after 0.5 + 0.3 = 0.8 seconds and is at full level
    // after 1.3; otherwise it starts without the wait.
    if (IsPlaying()) change.Append(FadeOut(*source, fadeSeconds)).AppendInterval(pauseSeconds);
    // From here on the old source belongs to its fade alone: SetVolume() no longer reaches it, and
    // IsPlaying() is false until the new piece starts.
    source = nullptr;
    change.AppendCallback([this, &clip, isLooping] { Start(clip, isLooping, 0); });
    change.Append(TweenValue([this] { return level; }, [this](float value) { SetLevel(value); }, 1, fadeSeconds));
    fade = change;
}

void MusicChannel::Stop(double seconds)
{
    fade.Complete();
    // Picked before `source` is cleared, since the fade still needs it.
    AudioSource* ending = IsPlaying() ? source : nullptr;
    source = nullptr;
    if (ending && seconds > 0)
        fade = FadeOut(*ending, seconds);
    else if (ending)
        ending->Stop();
}

void MusicChannel::SetVolume(float value)
{
    volume = value;
    if (source) source->SetVolume(volume * level);
}

void MusicChannel::SetLevel(float value)
{
    level = value;
    SetVolume(volume);
}

void MusicChannel::Start(ClipInfo& clip, bool isLooping, float atLevel)
{
    level = atLevel;
    // May be null when the clip has reached its limit, which is why SetVolume() and IsPlaying()
    // test it.
    source = clip.Play({.volume = volume * level, .isLooping = isLooping});
}

}  // namespace quillow
