#pragma once
#include "engine/scene/Component.h"

namespace quillow {

// What one tab of the cheat pad shows.
class CheatPadView : public Component {
public:
    virtual bool IsOffered() const { return true; }  // Whether its tab is there, as things stand on the screen.
};

}  // namespace quillow
