/*
 * Builds a tween that swings a node 12 degrees to either side and back to 0 in 0.34 seconds, a
 * little smaller meanwhile.
 */
#pragma once
#include "engine/motion/Sequence.h"
#include "engine/scene/Node.h"

namespace quillow {

// The wobble of what refuses a tap.
struct ShakeRotation {
    static Tween Play(Node& target)
    {
        // The size at the time of the call is what the node returns to, at 0.28 + 0.04 = 0.32
        // seconds.
        const Vector2 scale = target.LocalScale().XY();
        Sequence wobble;
        for (const auto& [degrees, seconds] :
             {std::pair{12.0f, 0.05}, {-12.0f, 0.08}, {12.0f, 0.08}, {-12.0f, 0.08}, {0.0f, 0.05}})
            wobble.Append(RotateTo(target, degrees, seconds).SetEase(Ease::Linear));
        wobble.Insert(0, ScaleTo(target, scale * 0.93f, 0.04).SetEase(Ease::Linear))
            .Insert(0.28, ScaleTo(target, scale, 0.04).SetEase(Ease::Linear));
        return wobble;
    }
};

}  // namespace quillow
