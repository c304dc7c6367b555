// Sums any number of voices into the stereo stream of the sound device.
#pragma once
#include <memory>
#include <mutex>
#include <vector>

#include "engine/sound/OggReader.h"
#include "engine/sound/SoundClip.h"

namespace quillow {

// How a clip is played.
struct Playing {
    float volume = 1;
    float pitch = 1;  // Speed: 2 is an octave up and half as long.
    bool isLooping = false;
    float delay = 0;  // Seconds before it starts.
};

class Mixer {
public:
    explicit Mixer(int rate) : rate(rate) {}

    // A clip that is still being decoded starts when it is ready.
    void Play(int id, std::shared_ptr<const SoundClip> clip, const Playing& how);
    void Change(int id, float volume, float pitch);
    void Stop(int id);
    void SetVolume(float value);
    void SetPaused(bool value);

    // Fills stereo frames. The device calls it on a thread of its own, tests may too.
    void Mix(float* out, int frames);

private:
    struct Voice {
        int id;
        std::shared_ptr<const SoundClip> clip;
        Playing how;
        double position = 0;  // In frames of the clip.
        float heard;          // The volume that the last frame had; it glides to the wanted one, so nothing clicks.
        bool isStopping = false;

        // For music: what comes next of it, with the position counted from there.
        std::unique_ptr<OggReader> reader = nullptr;
        std::vector<int16_t> next = {};
    };
    static void ReadOn(Voice& music, size_t frames);

    bool Add(Voice& voice, float* out, int frames) const;  // False when the voice has ended.
    Voice* Find(int id);

    const int rate;
    std::mutex mutex;  // Held for moments only: nothing under it reads files, and of music a hundredth of a second.
    std::vector<Voice> voices;
    float volume = 1;
    float heardVolume = 1;
    bool isPaused = false;
};

}  // namespace quillow
