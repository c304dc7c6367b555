/*
 * Unpacks as many levels of a picture as are wanted from its zstd resource, into one buffer of
 * exactly that size.
 */
#include "engine/draw/PictureFile.h"

#include <zstd.h>

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

namespace quillow {

// The rest of the file need not be unpacked.
static bool Unpack(const std::string& file, ZSTD_outBuffer& pixels)
{
    const std::unique_ptr<ZSTD_DCtx, decltype(&ZSTD_freeDCtx)> unpacking(ZSTD_createDCtx(), ZSTD_freeDCtx);
    ZSTD_inBuffer packed{file.data(), file.size(), 0};
    while (pixels.pos < pixels.size) {
        const size_t before = pixels.pos, read = packed.pos;
        if (ZSTD_isError(ZSTD_decompressStream(unpacking.get(), &pixels, &packed))) return false;
        // Neither side moved on: the file ends too early, and the loop would never end.
        if (pixels.pos == before && packed.pos == read) return false;
    }
    return true;
}

PictureFile::Pixels PictureFile::Read(int largestLevel) const
{
    // The smaller levels lie in front, so of a 4 by 4 picture with two levels, level 1 needs 16
    // bytes and level 0 needs 16 + 64.
    const size_t size = StartOf(largestLevel) + ByteCount(largestLevel);
    auto pixels = std::make_unique_for_overwrite<uint8_t[]>(size);
    ZSTD_outBuffer unpacked{pixels.get(), size, 0};
    if (Unpack(Resources::Read(resource), unpacked)) return pixels;
    LogError("The picture is damaged: " + resource);
    for (size_t i = 0; i < size; ++i) pixels[i] = i % 4 == 1 ? 0 : 255;
    return pixels;
}

}  // namespace quillow
