// Fades everything on its object and below it together.
#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class CanvasGroup final : public Component {
public:
    void Describe(Fields& fields) override;

    float alpha = 1;
};

}  // namespace quillow
