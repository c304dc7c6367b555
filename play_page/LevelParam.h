#pragma once
#include "foundation/Root.h"

namespace quillow {

// The level that a popup is about. When its opener names none, it is the data's current one.
class LevelParam {
public:
    LevelParam(const LevelData* level = nullptr) : level(level) {}
    const LevelData& operator*() const { return level ? *level : *Root::Data()->currentLevel; }
    const LevelData* operator->() const { return &**this; }

private:
    const LevelData* level;
};

}  // namespace quillow
