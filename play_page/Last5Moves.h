#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class Animator;

// Warns that five moves are left.
class Last5Moves : public Component {
public:
    void Play();
    void Describe(Fields& fields) override;

private:
    Animator* animator = nullptr;
};

}  // namespace quillow
