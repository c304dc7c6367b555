// Lets an animation play sounds: the event that calls "Play coin" plays "coin", when `sounds` lists it.
#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

class AnimationSound : public Component {
public:
    void Describe(Fields& fields) override;

    std::vector<std::string> sounds;
};

}  // namespace quillow
