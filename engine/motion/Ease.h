// Eases: how a motion gathers speed and loses it.
#pragma once
#include <memory>
#include <span>

#include "engine/motion/Curve.h"

namespace quillow {

struct ChoiceName;

// Each family in its three forms, in this order.
enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
};
inline constexpr Ease defaultEase = Ease::OutQuad;  // Wherever none is named.

std::span<const ChoiceName> NamesOf(Ease);

// An ease with its settings, or a curve of one's own from (0, 0) to (1, 1).
struct Easing {
    Ease ease = defaultEase;
    float strength = 0;  // Overshoot of the back eases, amplitude of the elastic ones. 0: the usual one.
    float period = 0;    // Of the elastic eases, in seconds. 0: the usual part of the duration.
    std::shared_ptr<const Curve> curve = nullptr;

    float At(float part, float duration = 1) const;  // Part of the time (0 to 1) to part of the way.
};

}  // namespace quillow
