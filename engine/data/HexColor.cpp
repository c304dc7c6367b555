/*
 * Turns a hex colour text into four floats from 0 to 1; a wrong length or a letter that is no hex
 * digit gives none.
 */
#include "engine/data/HexColor.h"

#include <charconv>

namespace quillow {

std::optional<Color> ReadHexColor(std::string_view text)
{
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
    uint32_t bits = 0;
    const char* end = text.data() + text.size();
    if (std::from_chars(text.data() + 1, end, bits, 16).ptr != end) return {};
    // Without alpha digits the colour is opaque: "#ff8000" becomes 0xff8000ff.
    if (text.size() == 7) bits = bits << 8 | 0xff;
    const auto part = [bits](int shift) { return float(bits >> shift & 0xff) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

}  // namespace quillow
