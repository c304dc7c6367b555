// Decodes an OGG file from memory, a few frames at a time. What is damaged ends the sound, with a line in the log.
#pragma once
#include <vorbis/vorbisfile.h>

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#undef OPENED  // That header's macros take names from everybody.

namespace quillow {

class OggReader {
public:
    // The name is for the log. The file has to stay. None when it isn't a sound.
    static std::unique_ptr<OggReader> Open(std::string name, const std::string& file);
    OggReader(const OggReader&) = delete;
    ~OggReader() { ov_clear(&vorbis); }

    int Channels() const { return channels; }  // 1 or 2; further ones aren't heard.
    int Rate() const { return rate; }
    size_t FrameCount() const { return frameCount; }  // As the file tells it.

    bool ReadOn(std::vector<int16_t>& samples);  // Adds some frames. False at the end.
    void Rewind() { ov_raw_seek(&vorbis, 0); }

private:
    OggReader(std::string name, const std::string& file) : name(std::move(name)), file(file) {}

    static size_t ReadBytes(void* to, size_t size, size_t count, void* reader);
    static int Seek(void* reader, ogg_int64_t offset, int from);
    static long Tell(void* reader) { return long(static_cast<OggReader*>(reader)->position); }

    std::string name;  // Empty once its damage was told.
    const std::string& file;
    size_t position = 0;  // In the file.
    OggVorbis_File vorbis{};
    int channels = 1, rate = 0, fileChannels = 1;
    size_t frameCount = 0;
};

}  // namespace quillow
