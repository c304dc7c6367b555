// Lets the audio source beside it follow one volume and two switches, for sounds that `SoundHelper` doesn't play.
#pragma once
#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

class AudioObserver : public Component {
public:
    static void SetVolume(float rate);  // Of the volume that each source has of its own.
    static void SetSFX(bool on);
    static void SetBGM(bool on);

    void Describe(Fields& fields) override { fields("sfx", sfx); }

    bool sfx = true;  // It plays effects; otherwise music.

private:
    void Created() override;
    void Apply();

    float volume = 1;
    Subscription change;
};

}  // namespace quillow
