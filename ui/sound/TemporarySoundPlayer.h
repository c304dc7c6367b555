// Plays sound files from the folder "Sound" among the player's data, at full volume whatever the settings say.
#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

class AudioSource;
struct SoundAdjustment;

class TemporarySoundPlayer : public Component {
public:
    static constexpr int MAX_AUDIO_SOURCE_COUNT = 20;

    static TemporarySoundPlayer& Instance();
    void Play(const SoundAdjustment& adjustment);

private:
    AudioSource* FindIdleSource();

    std::vector<AudioSource*> audioSourceList;
};

}  // namespace quillow
