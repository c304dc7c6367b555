/*
 * Lets libvorbis read from a string in memory through callbacks shaped like those for a file. Open
 * hands the reader itself to them as their data, checks the headers and notes the format; each
 * ReadOn then appends one decoded piece. The reader refers to the string without owning it, so no
 * callback closes anything.
 */
#include "engine/sound/OggReader.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "engine/data/Log.h"
#include "engine/sound/OggHeaders.h"

namespace quillow {

std::unique_ptr<OggReader> OggReader::Open(std::string name, const std::string& file)
{
    // Has to come before libvorbis sees any of the file.
    if (!HasSoundHeaders(file)) return nullptr;
    std::unique_ptr<OggReader> reader(new OggReader(std::move(name), file));
    if (ov_open_callbacks(reader.get(), &reader->vorbis, nullptr, 0, {ReadBytes, Seek, nullptr, Tell}) != 0)
        return nullptr;
    const vorbis_info* info = ov_info(&reader->vorbis, -1);
    const ogg_int64_t length = ov_pcm_total(&reader->vorbis, -1);
    if (!info || info->channels < 1 || info->rate < 1 || length < 1) return nullptr;
    reader->fileChannels = info->channels;
    reader->channels = std::min(info->channels, 2);
    reader->rate = int(info->rate);
    reader->frameCount = size_t(length);
    return reader;
}

bool OggReader::ReadOn(std::vector<int16_t>& samples)
{
    std::array<int16_t, 2048> part;
    int section = 0;
    // Asks for signed 16-bit samples in little-endian order, at most 4096 bytes at a time.
    const long size = ov_read(&vorbis, reinterpret_cast<char*>(part.data()), sizeof part, 0, 2, 1, &section);
    if (size == 0) return false;
    const vorbis_info* info = size > 0 ? ov_info(&vorbis, -1) : nullptr;
    if (!info || info->channels != fileChannels || info->rate != rate) {  // It may go on with a sound of another kind.
        // Taking the name out leaves it empty, so the same reader logs this only once.
        if (!name.empty()) LogError("The sound is damaged: " + std::exchange(name, {}));
        return false;
    }
    const size_t count = size_t(size) / sizeof(int16_t);
    // Samples lie frame by frame: of six channels, the first two of every six are kept.
    for (size_t frame = 0; frame < count; frame += size_t(fileChannels))
        samples.insert(samples.end(), &part[frame], &part[frame] + channels);
    return true;
}

size_t OggReader::ReadBytes(void* to, size_t size, size_t count, void* reader)
{
    auto& self = *static_cast<OggReader*>(reader);
    // Whole items only, as with fread, and never past the end of the string.
    count = std::min(count, (self.file.size() - self.position) / size);
    std::memcpy(to, self.file.data() + self.position, count * size);
    self.position += count * size;
    return count;
}

int OggReader::Seek(void* reader, ogg_int64_t offset, int from)
{
    auto& self = *static_cast<OggReader*>(reader);
    if (from == SEEK_CUR) offset += ogg_int64_t(self.position);
    if (from == SEEK_END) offset += ogg_int64_t(self.file.size());
    // The end itself is a valid place; a refused seek leaves the position as it was.
    if (offset < 0 || offset > ogg_int64_t(self.file.size())) return -1;
    self.position = size_t(offset);
    return 0;
}

}  // namespace quillow
