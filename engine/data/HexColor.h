#pragma once
#include <optional>
#include <string_view>

#include "engine/data/Vector.h"

namespace quillow {

// Of "#rrggbb" or "#rrggbbaa", as data files and tags write colours. None for any other text.
std::optional<Color> ReadHexColor(std::string_view text);

}  // namespace quillow
