/*
 * Both overloads hand on the list that ChoicesOf makes for their enum.
 */
#include "ads/Ad.h"

#include "engine/data/EnumName.h"

namespace quillow {

std::span<const ChoiceName> NamesOf(AdType)
{
    return ChoicesOf<AdType>();
}

std::span<const ChoiceName> NamesOf(AdSize)
{
    return ChoicesOf<AdSize>();
}

}  // namespace quillow
