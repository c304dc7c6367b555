/*
 * Builds two motions as sequences for the caller, each with its id and target, and gives both the
 * same ending.
 */
#include "ui/widgets/TweenFactory.h"

#include "engine/scene/Node.h"

namespace quillow {
namespace {

// Holds the target by reference, so it must live until the motion completes. The callback may be
// empty; it comes last and finds the target already shrunk and at its parent's origin.
std::function<void()> Vanish(Node& target, std::function<void()> endCallback)
{
    return [&target, endCallback = std::move(endCallback)] {
        target.SetLocalScale({0, 0, 0});
        target.SetLocalPosition({});
        if (endCallback) endCallback();
    };
}

}  // namespace

Sequence TweenFactory::GetOneItemGainMove(Node& target, Vector3 endPos, int tweenId, std::function<void()> endCallback)
{
    // The second scaling runs from 0.5 to 0.8 seconds and so ends together with the move.
    Sequence gain;
    gain.Insert(0, ScaleTo(target, 1.2f, 0.3).SetEase(Ease::Linear))
        .Insert(0, MoveTo(target, endPos, 0.8).SetEase(Ease::InQuart))
        .Insert(0.5, ScaleTo(target, 0.4f, 0.3).SetEase(Ease::InQuad))
        .SetId(tweenId)
        .SetTarget(target)
        .OnComplete(Vanish(target, std::move(endCallback)));
    return gain;
}

Sequence TweenFactory::GetOneSmallItemGettingBigger(Node& target, Vector3 endPos, Vector3 endScale, int tweenId,
                                                    std::function<void()> endCallback)
{
    // The second scaling and the move start when the first 0.3 seconds are over and end together
    // at 1.3.
    Sequence gain;
    gain.Insert(0, ScaleTo(target, 1, 0.3).SetEase(Ease::InBack))
        .Insert(0.3, ScaleTo(target, endScale, 1).SetEase(Ease::InBack))
        .Insert(0.3, MoveTo(target, endPos, 1).SetEase(Ease::InBack))
        .SetId(tweenId)
        .SetTarget(target)
        .OnComplete(Vanish(target, std::move(endCallback)));
    return gain;
}

}  // namespace quillow
