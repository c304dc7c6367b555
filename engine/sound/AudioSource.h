// A place in the scene that plays one sound at a time; it falls silent when it is switched off.
#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace quillow {

struct SoundClip;

class AudioSource : public Component {
public:
    void Describe(Fields& fields) override;

    void SetClip(std::string name);
    void SetClip(std::shared_ptr<SoundClip> loaded);
    void SetLooping(bool value) { isLooping = value; }  // From the next Play on.
    void SetVolume(float value);
    void SetPitch(float value);
    float Volume() const { return volume; }
    float Pitch() const { return pitch; }

    void Play(float delay = 0);  // From the start, also when it is playing.
    void Stop();
    bool IsPlaying() const;

private:
    void Enabled() override;
    void Disabled() override { Stop(); }

    std::string clipName;
    std::shared_ptr<SoundClip> clip;
    float volume = 1;
    float pitch = 1;
    bool isLooping = false;
    bool playsWhenEnabled = false;
    int playing = 0;
};

}  // namespace quillow
