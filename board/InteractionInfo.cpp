/*
 * Writes the eight flags clockwise from the upper left as true or false.
 */
#include "board/InteractionInfo.h"

#include <fmt/format.h>

namespace quillow {

std::string InteractionInfo::ToString() const
{
    return fmt::format("lu: {}, u: {}, ru: {}, r: {}, rd: {}, d: {}, ld: {}, l: {}", lu, u, ru, r, rd, d, ld, l);
}

}  // namespace quillow
