/*
 * Converts between UTF-8 and whole code points. Decoding goes letter by letter through ReadLetter,
 * which checks each sequence strictly, and puts a replacement character where it refuses one;
 * encoding does no such checks.
 */
#include "engine/data/Utf8.h"

#include <bit>
#include <cstdint>

namespace quillow {

// The letter at the start of the text and how many bytes it takes; 0 bytes: not UTF-8.
static std::pair<char32_t, size_t> ReadLetter(std::string_view text)
{
    // The text must not be empty.
    const uint8_t first = text[0];
    if (first < 0x80) return {first, 1};
    const size_t length = std::countl_one(first);
    if (length < 2 || length > 4 || length > text.size()) return {0, 0};
    // Keeps the payload bits of the first byte. For C3 A9 the length is 2 and the mask 0x1f, which
    // leaves 3; the next byte adds 0x29, giving 0xE9.
    char32_t letter = first & (0x7f >> length);
    for (size_t i = 1; i < length; ++i) {
        const uint8_t next = text[i];
        if (next >> 6 != 0b10) return {0, 0};
        letter = letter << 6 | (next & 0x3f);
    }
    // The smallest letter that needs each length. C0 80 would give 0 in two bytes, and is refused
    // as too long a form.
    constexpr char32_t least[]{0, 0, 0x80, 0x800, 0x10000};
    const bool isSurrogate = letter >= 0xd800 && letter < 0xe000;
    if (letter < least[length] || letter > 0x10ffff || isSurrogate) return {0, 0};
    return {letter, length};
}

std::u32string DecodeUtf8(std::string_view text)
{
    std::u32string letters;
    letters.reserve(text.size());
    while (!text.empty()) {
        const auto [letter, length] = ReadLetter(text);
        letters += length ? letter : U'\uFFFD';
        // Skips just one byte after a fault, so a good letter right behind it is kept: C3 28
        // becomes U+FFFD and "(".
        text.remove_prefix(length ? length : 1);
    }
    return letters;
}

std::string EncodeUtf8(std::u32string_view letters)
{
    std::string text;
    for (const char32_t letter : letters) {
        if (letter < 0x80) {
            text += char(letter);
            continue;
        }
        const int following = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
        // The cast keeps the low byte: for one following byte 0xff00 >> 2 ends in C0, the mark of
        // a pair, so 0xE9 gives C3 and then A9.
        text += char(0xff00 >> (following + 1) | letter >> (6 * following));
        for (int i = following - 1; i >= 0; --i) text += char(0x80 | (letter >> (6 * i) & 0x3f));
    }
    return text;
}

}  // namespace quillow
