#pragma once
#include "engine/motion/Tween.h"
#include "legacy/Handlers.h"

namespace quillow::legacy {

enum class DIRECTION { NONE, UP, DOWN, LEFT, RIGHT, RANDOM };
std::span<const ChoiceName> NamesOf(DIRECTION);

// Moves a popup's content in from one view away, and out again. UP rises from below when it is shown and leaves
// upwards.
class PopupAnimation : public Component, public IAnimationHandler {
public:
    Node* target = nullptr;  // What moves.
    Node* bg = nullptr;      // Seen while the popup is shown; may be none.
    DIRECTION showDirection{}, closeDirection{};
    float showDuration = 0.7f, closeDuration = 0.3f;  // Seconds
    Ease showEase = Ease::OutElastic, closeEase = Ease::InElastic;

    Task<> CoShowAnimation() override;
    Task<> CoHideAnimation() override;
    void Describe(Fields& fields) override;

private:
    void Created() override;
    Vector3 OffsetTo(DIRECTION direction) const;

    Vector3 originalPos;
    Vector2 screenSize;
};

}  // namespace quillow::legacy
