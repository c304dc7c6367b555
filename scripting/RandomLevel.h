#pragma once
#include "foundation/LevelData.h"

namespace quillow {

class Random;

// A level of any shape in which all kinds of blocks and layers may meet. It keeps to the rules of level data and to
// nothing else: many of these no designer would make.
LevelData MakeRandomLevel(Random& chance);

}  // namespace quillow
