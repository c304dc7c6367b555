#include "engine/sound/OggHeaders.h"

#include <ogg/ogg.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <memory>

namespace quillow {
namespace {

constexpr int headerCount = 3;  // The last one holds the code books.
constexpr size_t partBytes = 1 << 16;

// Reads past the end as -1, like libvorbis, which then refuses the header itself.
class CodeBooks {
public:
    explicit CodeBooks(const ogg_packet& packet) { oggpack_readinit(&bits, packet.packet, int(packet.bytes)); }

    // Of all books, as far as they are told.
    bool AreSound()
    {
        for (int i = 0; i < 7; ++i) Read(8);  // The packet's kind and name.
        for (long left = Read(8) + 1; left > 0 && Read(24) == bookMark; --left) {
            const long dimensions = Read(16), entries = Read(24);
            if (dimensions < 1) return false;
            if (entries < 0) return true;
            SkipLengths(entries);
            const long lookup = Read(4);
            if (lookup != 1 && lookup != 2) continue;
            Read(32);
            Read(32);
            const int valueBits = int(Read(4)) + 1;
            Read(1);
            const long values = lookup == 1 ? LargestSide(entries, dimensions) : entries * dimensions;
            for (long i = 0; i < values && !IsOver(); ++i) Read(valueBits);
        }
        return true;
    }

private:
    static constexpr long bookMark = 0x564342;

    long Read(int count) { return count > 0 ? oggpack_read(&bits, count) : 0; }
    bool IsOver() { return oggpack_look(&bits, 1) < 0; }

    void SkipLengths(long entries)
    {
        if (Read(1) == 1) {  // Ordered: how many have each length.
            Read(5);
            for (long i = 0; i < entries && !IsOver();) i += Read(std::bit_width(size_t(entries - i)));
            return;
        }
        const bool isSparse = Read(1) == 1;
        for (long i = 0; i < entries && !IsOver(); ++i)
            if (!isSparse || Read(1) == 1) Read(5);
    }

    // Of a cube of so many dimensions that has no more cells than there are entries.
    static long LargestSide(long entries, long dimensions)
    {
        const auto fits = [&](long side) {
            long cells = 1;
            for (long i = 0; i < dimensions && cells <= entries; ++i) cells *= side;
            return cells <= entries;
        };
        long side = long(std::pow(double(entries), 1.0 / double(dimensions)));  // Perhaps one off.
        while (side > 0 && !fits(side)) --side;
        while (fits(side + 1)) ++side;
        return side;
    }

    oggpack_buffer bits{};
};

}  // namespace

bool HasSoundHeaders(const std::string& file)
{
    ogg_sync_state pages{};
    ogg_stream_state stream{};
    const std::unique_ptr<ogg_sync_state, decltype(&ogg_sync_clear)> pagesOwner(&pages, ogg_sync_clear);
    const std::unique_ptr<ogg_stream_state, decltype(&ogg_stream_clear)> streamOwner(&stream, ogg_stream_clear);
    ogg_page page;
    ogg_packet packet;
    int packetCount = headerCount;
    for (size_t position = 0;;) {
        const int found = ogg_sync_pageout(&pages, &page);
        if (found < 0) continue;  // Damage; the next page may be whole.
        if (found == 0) {
            const size_t size = std::min(partBytes, file.size() - position);
            char* buffer = size > 0 ? ogg_sync_buffer(&pages, long(size)) : nullptr;
            if (!buffer) return true;
            std::copy_n(&file[position], size, buffer);
            ogg_sync_wrote(&pages, long(size));
            position += size;
            continue;
        }
        if (ogg_page_bos(&page)) {
            if (packetCount < headerCount) return false;  // Several sounds at once.
            ogg_stream_clear(&stream);
            ogg_stream_init(&stream, ogg_page_serialno(&page));
            packetCount = 0;
        }
        if (packetCount == headerCount) continue;
        ogg_stream_pagein(&stream, &page);
        while (packetCount < headerCount && ogg_stream_packetout(&stream, &packet) == 1)
            if (++packetCount == headerCount && !CodeBooks(packet).AreSound()) return false;
    }
}

}  // namespace quillow
