// How everything on its object and below it is drawn together.
#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class CanvasGroup final : public Component {
public:
    void Describe(Fields& fields) override;

    float alpha = 1;
    // The objects just below never overlap, such as cards in a row. They are drawn side by side, all grounds before all
    // pictures before all texts, which takes few draw calls.
    bool isSideBySide = false;
};

}  // namespace quillow
