/*
 * Turns the bytes of a file into a clip in two stages. OpenClip finds the format and length at
 * once, and for a wave the samples too; Decode later fills in those of an OGG file. The flag
 * isDecoded links the stages: it is set after the samples are complete, and readers on other
 * threads wait for it.
 */
#include "engine/sound/SoundClip.h"

#include <SDL.h>

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/sound/OggReader.h"

namespace quillow {
namespace {

// Waves hold their samples as they are, so there is nothing to put off.
bool ReadWave(SoundClip& clip)
{
    SDL_AudioSpec format;
    Uint8* bytes = nullptr;
    Uint32 length = 0;
    // The 1 has SDL free the stream, also when loading fails.
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(clip.file.data(), int(clip.file.size())), 1, &format, &bytes, &length))
        return false;
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> owner(bytes, SDL_FreeWAV);
    clip.channels = format.channels > 1 ? 2 : 1;
    clip.rate = std::max(1, format.freq);
    SDL_AudioCVT conversion;
    // The rate is the same on both sides, so only the sample format and the channels change.
    if (SDL_BuildAudioCVT(&conversion, format.format, format.channels, format.freq, AUDIO_S16SYS, Uint8(clip.channels),
                          format.freq) < 0)
        return false;
    std::vector<Uint8> buffer(bytes, bytes + length);
    // SDL converts in place, so the buffer needs room for the largest stage: 1000 bytes of 8-bit
    // mono end as 2000 of 16-bit.
    buffer.resize(size_t(length) * size_t(conversion.len_mult));
    conversion.buf = buffer.data();
    conversion.len = int(length);
    if (conversion.needed && SDL_ConvertAudio(&conversion) != 0) return false;
    const size_t size = size_t(conversion.needed ? conversion.len_cvt : conversion.len);
    const auto* samples = reinterpret_cast<const int16_t*>(buffer.data());
    clip.samples.assign(samples, samples + size / sizeof(int16_t));
    clip.frameCount = clip.samples.size() / size_t(clip.channels);
    // This also keeps a long wave from counting as music, so it isn't streamed.
    clip.isDecoded = true;
    return clip.frameCount > 0;
}

bool ReadOggLength(SoundClip& clip)
{
    const auto reader = OggReader::Open(clip.name, clip.file);
    if (!reader) return false;
    clip.channels = reader->Channels();
    clip.rate = reader->Rate();
    clip.frameCount = reader->FrameCount();
    return true;
}

}  // namespace

std::shared_ptr<SoundClip> OpenClip(std::string name, std::string file)
{
    auto clip = std::make_shared<SoundClip>();
    clip->name = std::move(name);
    clip->file = std::move(file);
    if (clip->file.starts_with("RIFF") ? ReadWave(*clip) : ReadOggLength(*clip)) return clip;
    LogError("The sound is damaged: " + clip->name);
    clip->frameCount = 0;
    return clip;
}

void Decode(SoundClip& clip)
{
    // A second run would append all the samples again.
    if (clip.isDecoded || clip.frameCount == 0) return;
    // The length that the file tells may be wrong, so the samples grow as they come.
    const auto reader = OggReader::Open(clip.name, clip.file);
    while (reader && reader->ReadOn(clip.samples)) {}
    clip.file = {};
    // Has to stay last: from here on the mixer may read the samples, so they must not change any
    // more.
    clip.isDecoded = true;
}

}  // namespace quillow
