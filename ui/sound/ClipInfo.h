// One sound and the sources that play it, as many as overlap.
#pragma once
#include <string>
#include <vector>

#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"

namespace quillow {

class ClipInfo {
public:
    // The sources become children of the holder.
    ClipInfo(Node& holder, std::string clipName) : holder(holder), clipName(std::move(clipName)) {}

    AudioSource* Play(const Playing& how);  // None when all that are allowed are playing.
    void Stop();
    bool IsPlaying() const;  // So that it can be heard.

    void SetMaxChannel(int max);  // Makes that many sources. 0: no limit.
    void SetVolume(float volume);
    void SetPitch(float pitch);
    AudioSource& GetPlayer(int index = 0);  // Makes as many as are missing.
    float Pitch() const { return sources.empty() ? 1 : sources.front()->Pitch(); }

    bool isMusic = false;  // It doesn't follow the volume of the effects.

private:
    AudioSource& AddSource();

    Node& holder;
    std::string clipName;
    int maxCnt = 0;
    std::vector<AudioSource*> sources;
};

}  // namespace quillow
