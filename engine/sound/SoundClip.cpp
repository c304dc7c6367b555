#include "engine/sound/SoundClip.h"

#include <SDL.h>
#define STB_VORBIS_HEADER_ONLY
#include <stb_vorbis.h>

#include <algorithm>

#include "engine/data/Log.h"

namespace quillow {
namespace {

using Vorbis = std::unique_ptr<stb_vorbis, decltype(&stb_vorbis_close)>;

Vorbis OpenVorbis(const std::string& file)
{
    return {
        stb_vorbis_open_memory(reinterpret_cast<const unsigned char*>(file.data()), int(file.size()), nullptr, nullptr),
        stb_vorbis_close};
}

// Waves hold their samples as they are, so there is nothing to put off.
bool ReadWave(SoundClip& clip)
{
    SDL_AudioSpec format;
    Uint8* bytes = nullptr;
    Uint32 length = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(clip.file.data(), int(clip.file.size())), 1, &format, &bytes, &length))
        return false;
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> owner(bytes, SDL_FreeWAV);
    clip.channels = format.channels > 1 ? 2 : 1;
    clip.rate = std::max(1, format.freq);
    SDL_AudioCVT conversion;
    if (SDL_BuildAudioCVT(&conversion, format.format, format.channels, format.freq, AUDIO_S16SYS, Uint8(clip.channels),
                          format.freq) < 0)
        return false;
    std::vector<Uint8> buffer(bytes, bytes + length);
    buffer.resize(size_t(length) * size_t(conversion.len_mult));
    conversion.buf = buffer.data();
    conversion.len = int(length);
    if (conversion.needed && SDL_ConvertAudio(&conversion) != 0) return false;
    const size_t size = size_t(conversion.needed ? conversion.len_cvt : conversion.len);
    const auto* samples = reinterpret_cast<const int16_t*>(buffer.data());
    clip.samples.assign(samples, samples + size / sizeof(int16_t));
    clip.frameCount = clip.samples.size() / size_t(clip.channels);
    clip.isDecoded = true;
    return clip.frameCount > 0;
}

bool ReadVorbisLength(SoundClip& clip)
{
    const Vorbis vorbis = OpenVorbis(clip.file);
    if (!vorbis) return false;
    const stb_vorbis_info info = stb_vorbis_get_info(vorbis.get());
    clip.channels = info.channels > 1 ? 2 : 1;
    clip.rate = int(info.sample_rate);
    clip.frameCount = stb_vorbis_stream_length_in_samples(vorbis.get());
    return clip.frameCount > 0;
}

}  // namespace

std::shared_ptr<SoundClip> OpenClip(std::string name, std::string file)
{
    auto clip = std::make_shared<SoundClip>();
    clip->name = std::move(name);
    clip->file = std::move(file);
    if (clip->file.starts_with("RIFF") ? ReadWave(*clip) : ReadVorbisLength(*clip)) return clip;
    LogError("The sound is damaged: " + clip->name);
    clip->frameCount = 0;
    return clip;
}

void Decode(SoundClip& clip)
{
    if (clip.isDecoded || clip.frameCount == 0) return;
    // The length that the file tells may be wrong, so the samples grow as they come.
    const Vorbis vorbis = OpenVorbis(clip.file);
    std::vector<int16_t> part(4096 * size_t(clip.channels));
    int frames = 0;
    while (vorbis && (frames = stb_vorbis_get_samples_short_interleaved(vorbis.get(), clip.channels, part.data(),
                                                                        int(part.size()))) > 0)
        clip.samples.insert(clip.samples.end(), part.begin(), part.begin() + frames * clip.channels);
    const size_t decoded = clip.samples.size() / size_t(clip.channels);
    if (decoded < clip.frameCount)
        LogError("The sound is damaged: " + clip.name + " after " + std::to_string(double(decoded) / clip.rate) + " s");
    clip.file = {};
    clip.isDecoded = true;
}

}  // namespace quillow
