/*
 * Slides the target in to the place it had at creation, or out by the size of the view, and lets
 * the caller wait for the end of the motion. Both tweens carry this component as their id, and
 * each call first kills what runs under it, so showing and hiding never pull at the target
 * together.
 */
#include "legacy/PopupAnimation.h"

#include "engine/data/EnumName.h"
#include "engine/data/Random.h"
#include "engine/draw/Camera.h"

namespace quillow::legacy {
namespace {

constexpr float amplitude = 0.8f;         // Of the elastic eases.
constexpr float timeAdjustment = 0.625f;  // Makes their period of the duration.

const Registered<PopupAnimation> registered("PopupAnimation");

}  // namespace

std::span<const ChoiceName> NamesOf(DIRECTION)
{
    return ChoicesOf<DIRECTION>();
}

void PopupAnimation::Created()
{
    screenSize = Camera::ViewSize(Camera::Of(GetNode()));
    // This has to be read before the first slide moves the target, as every later show ends here.
    if (target) originalPos = target->LocalPosition();
}

// To the sides it moves by the view's height, too; only chance knows the width.
Vector3 PopupAnimation::OffsetTo(DIRECTION direction) const
{
    float sideways = screenSize.y;
    if (direction == DIRECTION::RANDOM) {
        // The numbers 1 to 4 are UP to RIGHT in the enum, so its order matters here.
        direction = DIRECTION(looksRandom.Between(1, 4));
        sideways = screenSize.x;
    }
    switch (direction) {
        case DIRECTION::UP:
            return {0, screenSize.y, 0};
        case DIRECTION::DOWN:
            return {0, -screenSize.y, 0};
        case DIRECTION::LEFT:
            return {-sideways, 0, 0};
        case DIRECTION::RIGHT:
            return {sideways, 0, 0};
        default:
            return {};
    }
}

Task<> PopupAnimation::CoShowAnimation()
{
    if (bg) bg->SetActive(true);
    Tweens::Kill(*this);
    // A killed tween may have left the target midway. Without a direction this line alone brings
    // it back.
    target->SetLocalPosition(originalPos);
    if (showDirection == DIRECTION::NONE) co_return;
    // The offset is taken away, so the target starts on the side opposite to its motion. With UP,
    // a view 10 high and a place at height 2, it rises from -8 to 2.
    target->SetLocalPosition(originalPos + OffsetTo(showDirection) * -1);
    // The last argument of the ease is its period: 0.7 seconds give 0.4375. Hiding uses a period
    // longer than its duration, 0.4875 for 0.3 seconds.
    co_await LocalMoveTo(*target, originalPos, showDuration)
        .SetEase(showEase, amplitude, showDuration * timeAdjustment)
        .SetId(*this);
}

Task<> PopupAnimation::CoHideAnimation()
{
    // The background goes at once, before the content starts to slide.
    if (bg) bg->SetActive(false);
    Tweens::Kill(*this);
    if (closeDirection == DIRECTION::NONE) co_return;
    co_await LocalMoveTo(*target, OffsetTo(closeDirection), closeDuration)
        .SetEase(closeEase, amplitude, closeDuration * (1 + timeAdjustment))
        .SetId(*this);
}

void PopupAnimation::Describe(Fields& fields)
{
    fields("target", target);
    fields.Optional("bg", bg);
    fields("showDirection", showDirection);
    fields("closeDirection", closeDirection);
    fields("showDuration", showDuration);
    fields("closeDuration", closeDuration);
    fields("showEase", showEase);
    fields("closeEase", closeEase);
}

}  // namespace quillow::legacy
