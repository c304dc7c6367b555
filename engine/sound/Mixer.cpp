/*
 * The game's calls and the device's Mix share one list of voices under a mutex. Mix clears the
 * block, lets Add sum each voice into it and drops those that have ended, then applies the overall
 * volume and Soften. Stop only marks a voice, since Add needs one more block to fade it out.
 */
#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>

namespace quillow {
namespace {

// Leaves all but the loudest moments alone and bends those, so that many sounds at once don't crackle.
float Soften(float sample)
{
    // A sample of 1 becomes 0.75 + 0.25 * tanh(1), about 0.94. As tanh stays within 1, so does the
    // result.
    constexpr float knee = 0.75f;
    const float loudness = std::abs(sample);
    if (loudness <= knee) return sample;
    return std::copysign(knee + (1 - knee) * std::tanh((loudness - knee) / (1 - knee)), sample);
}

}  // namespace

void Mixer::Play(int id, std::shared_ptr<const SoundClip> clip, const Playing& how)
{
    Voice voice{.id = id, .clip = std::move(clip), .how = how, .heard = how.volume};
    // Each voice of music has its own reader, so the same clip can play at two places at once.
    // Opening it parses the file, so that comes before the lock, for which Mix may be waiting.
    if (voice.clip->IsMusic()) voice.reader = OggReader::Open(voice.clip->name, voice.clip->file);
    std::lock_guard lock(mutex);
    voices.push_back(std::move(voice));
}

void Mixer::Change(int id, float newVolume, float pitch)
{
    std::lock_guard lock(mutex);
    Voice* voice = Find(id);
    if (!voice) return;
    voice->how.volume = newVolume;
    voice->how.pitch = pitch;
}

void Mixer::Stop(int id)
{
    std::lock_guard lock(mutex);
    if (Voice* voice = Find(id)) voice->isStopping = true;
}

void Mixer::SetVolume(float value)
{
    std::lock_guard lock(mutex);
    volume = value;
}

void Mixer::SetPaused(bool value)
{
    std::lock_guard lock(mutex);
    isPaused = value;
}

void Mixer::Mix(float* out, int frames)
{
    std::lock_guard lock(mutex);
    std::fill_n(out, frames * 2, 0.f);
    if (isPaused) return;
    // Add changes the voice as well as judging it, so it has to run exactly once for each voice in
    // a block.
    std::erase_if(voices, [&](Voice& voice) { return !Add(voice, out, frames); });
    const float step = (volume - heardVolume) / float(frames);
    // Both samples of a frame get the same volume, and the last frame reaches the wanted one
    // exactly.
    for (int i = 0; i < frames * 2; ++i) out[i] = Soften(out[i] * (heardVolume + step * float(i / 2 + 1)));
    heardVolume = volume;
}

bool Mixer::Add(Voice& voice, float* out, int frames) const
{
    const SoundClip& clip = *voice.clip;
    // Still waiting for the decoder: the voice stays, and neither its delay nor its position
    // moves.
    if (!clip.isDecoded && !voice.reader) return !voice.isStopping;
    // A delay of 0.005 s at 48000 frames a second leaves the first 240 frames of the block to the
    // others.
    const int start = std::min(frames, int(std::ceil(voice.how.delay * float(rate))));
    voice.how.delay = std::max(0.f, voice.how.delay - float(frames) / float(rate));

    const size_t right = clip.channels == 2 ? 1 : 0, channels = size_t(clip.channels);
    // Clip frames for each frame of output: 44100 / 48000 = 0.91875 at normal pitch. A negative
    // pitch counts as 0.
    const double speed = std::max(0., double(voice.how.pitch) * clip.rate / rate);
    if (voice.reader) ReadOn(voice, size_t(speed * frames) + 2);
    const std::vector<int16_t>& samples = voice.reader ? voice.next : clip.samples;
    const size_t frameCount = samples.size() / channels;
    const double length = double(frameCount);
    if (frameCount == 0) return false;
    const float wanted = voice.isStopping ? 0 : voice.how.volume;
    // The division by 32768 brings 16-bit samples into the range from -1 to 1.
    const float step = (wanted - voice.heard) / float(frames) / 32768;
    float loudness = voice.heard / 32768;
    voice.heard = wanted;
    for (int i = start; i < frames; ++i, voice.position += speed) {
        if (voice.position >= length) {
            if (!voice.how.isLooping) return false;
            voice.position = std::fmod(voice.position, length);
        }
        // The last frame blends into the first one, which makes the seam of a loop smooth.
        const size_t at = size_t(voice.position), next = at + 1 < frameCount ? at + 1 : 0;
        const float part = float(voice.position - double(at));
        const int16_t *a = &samples[at * channels], *b = &samples[next * channels];
        loudness += step;
        out[i * 2] += loudness * (float(a[0]) + part * float(b[0] - a[0]));
        out[i * 2 + 1] += loudness * (float(a[right]) + part * float(b[right] - a[right]));
    }
    return !voice.isStopping;
}

// Lets go of what was heard. Loops begin again without a gap.
void Mixer::ReadOn(Voice& music, size_t frames)
{
    const size_t channels = size_t(music.clip->channels), kept = music.next.size() / channels,
                 heard = std::min(size_t(music.position), kept);
    // Only whole frames go: at position 470.4 that is 470 of them, and 0.4 remains as the new
    // position.
    music.next.erase(music.next.begin(), music.next.begin() + ptrdiff_t(heard * channels));
    music.position -= double(heard);
    for (bool isAtStart = false; music.next.size() < frames * channels;) {
        if (music.reader->ReadOn(music.next)) {
            isAtStart = false;
        } else {
            // A reader that gives nothing right after a rewind would otherwise keep this loop
            // running forever.
            if (!music.how.isLooping || isAtStart) return;
            music.reader->Rewind();
            isAtStart = true;
        }
    }
}

Mixer::Voice* Mixer::Find(int id)
{
    const auto found = std::find_if(voices.begin(), voices.end(), [&](const Voice& voice) { return voice.id == id; });
    return found != voices.end() ? &*found : nullptr;
}

}  // namespace quillow
