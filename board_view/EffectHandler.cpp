/*
 * Turns a block's color into a tint, through a table in the order of the enum's values.
 */
#include "board_view/EffectHandler.h"

#include <array>

#include "board/BlockTypes.h"

namespace quillow {

Color TintOf(BlockColor color)
{
    constexpr auto rgb = [](int value) {
        return Color{float(value >> 16) / 255, float(value >> 8 & 255) / 255, float(value & 255) / 255};
    };
    constexpr std::array tints{rgb(0xffffff), rgb(0x4cc0ff), rgb(0xff5468), rgb(0xb060f0),
                               rgb(0xffdd44), rgb(0x84e45c), rgb(0xff8a38)};
    // Throws for a value beyond the seven tints.
    return tints.at(size_t(color));
}

}  // namespace quillow
