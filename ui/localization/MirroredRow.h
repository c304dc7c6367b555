#pragma once
#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

// Turns what is in it around in languages that are read from the right: places of the children, sides of their texts.
// For rows such as a picture with a text beside it; what stands in the middle needs none.
class MirroredRow : public Component {
private:
    void Enabled() override;
    void Disabled() override { language.reset(); }
    void Follow();
    void TurnAround();

    bool isMirrored = false;
    Subscription language;
};

}  // namespace quillow
