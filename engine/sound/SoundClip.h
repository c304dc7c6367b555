// A recorded sound. Its length is known at once; its samples come when a worker has decoded them, or, for music, never:
// that is decoded while it plays.
#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace quillow {

struct SoundClip {
    std::string name;
    int channels = 1;
    int rate = 44100;       // Frames a second; a frame has one sample for each channel.
    size_t frameCount = 0;  // 0 for a clip that is missing or damaged.

    std::vector<int16_t> samples;
    std::atomic<bool> isDecoded = false;  // Until then nobody but the decoder touches the samples.

    std::string file;  // The encoded bytes, until they are decoded; those of music stay.

    double Seconds() const { return double(frameCount) / rate; }
    bool IsMusic() const { return !isDecoded && Seconds() > 10; }
};

// From the bytes of an OGG or WAV file. What is damaged is logged and gives an empty clip.
std::shared_ptr<SoundClip> OpenClip(std::string name, std::string file);

void Decode(SoundClip& clip);

}  // namespace quillow
