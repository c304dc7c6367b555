// A resource written by art/pixels.py: a picture in several levels, each half the size of the next, the smallest first.
#pragma once
#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>

namespace quillow {

struct PictureFile {
    using Pixels = std::unique_ptr<uint8_t[]>;  // Of some levels, one behind the other. Colours multiplied by alpha.

    std::string resource;
    int width = 0, height = 0, levelCount = 1;  // Level 0 is the largest.

    // All that are no larger than this one. A damaged file is logged and all magenta. Any thread may call it.
    Pixels Read(int largestLevel) const;
    size_t ByteCount(int level) const { return size_t(width >> level) * size_t(height >> level) * 4; }
    size_t StartOf(int level) const { return level + 1 < levelCount ? StartOf(level + 1) + ByteCount(level + 1) : 0; }
    size_t Size() const { return StartOf(0) + ByteCount(0); }
};

}  // namespace quillow
