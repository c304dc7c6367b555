// The motion of rewards that fly to their counter.
#pragma once
#include <functional>

#include "engine/motion/Sequence.h"

namespace quillow {

// Both end with the object shrunk to nothing.
class TweenFactory {
public:
    static Sequence GetOneItemGainMove(Node& target, Vector3 endPos, int tweenId,
                                       std::function<void()> endCallback = {});
    static Sequence GetOneSmallItemGettingBigger(Node& target, Vector3 endPos, Vector3 endScale, int tweenId,
                                                 std::function<void()> endCallback = {});
};

struct TweenCurve {
    // The ease with which icons fly to missions and counters.
    static inline const Curve normalMission{
        {{0, 0, 0, 0}, {0.2f, 0.15f, 0.95f, 0.95f}, {0.7f, 0.85f, 1.1f, 1.1f}, {1, 1, 0, 0}}};
};

}  // namespace quillow
