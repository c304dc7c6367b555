// The words of the board as texts for level designers. A value without a name gives its number.
#pragma once
#include <string>

#include "board/BlockTypes.h"

namespace quillow {

std::string NameOf(BlockType value);
std::string NameOf(BlockColor value);
std::string NameOf(BlockItem value);
std::string NameOf(BlockSinker value);
std::string NameOf(BlockBlocker value);
std::string NameOf(LayerType value);

}  // namespace quillow
