#pragma once
#include "engine/scene/Component.h"

namespace quillow {

// Leads through the levels of the heuristic settings, one after another, for whoever tries out an agent on them.
class HeuristicAcademy : public Component {
public:
    void Reset();  // Opens the next level. Behind the last one it begins anew.

private:
    void LoadLevel() const;

    int level = 1;
    bool isFirst = true;
};

}  // namespace quillow
