#pragma once
#include "foundation/Root.h"

namespace quillow {

// The episodes, and with them how far the game goes.
class PlannerBuild {
public:
    static int LastLevelNumber()  // As players count: from 1.
    {
        const DataRoot* data = Root::Data();
        return data ? int(data->levelData.size()) : 0;
    }
};

}  // namespace quillow
