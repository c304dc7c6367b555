// One line of music: a new piece follows the old one, with fades in between.
#pragma once
#include "engine/motion/Tween.h"
#include "ui/sound/ClipInfo.h"

namespace quillow {

class MusicChannel {
public:
    MusicChannel() = default;
    MusicChannel(const MusicChannel&) = delete;
    ~MusicChannel() { fade.Kill(); }

    // Both first bring a fade that is under way to its end: what was fading out stops, what was to follow doesn't come.
    void Play(ClipInfo& clip, float volume, bool isLooping);
    void FadeTo(ClipInfo& clip, float volume, bool isLooping);
    void Stop(double fadeSeconds);

    void SetVolume(float value);
    float Volume() const { return volume; }
    bool IsPlaying() const { return source && source->IsPlaying(); }

private:
    void Start(ClipInfo& clip, bool isLooping, float atLevel);
    void SetLevel(float value);

    AudioSource* source = nullptr;  // None once it is told to stop.
    float volume = 1;
    float level = 1;  // Of the volume, while it fades in.
    Tween fade;
};

}  // namespace quillow
