/*
 * Draws shadows and lets them sink under a press. Created notes the distance of each shadow at
 * rest, the pointer's events set two flags, and LateUpdate moves depth towards the goal they give
 * and derives the distances from it. It starts from the noted distances, not the current ones, so
 * no error adds up over many presses.
 */
#include "ui/widgets/SelectableEffectShadow.h"

#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

namespace quillow {

static const Registered<Shadow> shadow("Shadow");
static const Registered<SelectableEffectShadow> selectableEffectShadow("SelectableEffectShadow");

void Shadow::Describe(Fields& fields)
{
    Drawable::Describe(fields);
    fields("distance", distance);
}

void Shadow::Draw(Canvas& canvas)
{
    const auto* image = GetNode().Find<Image>();
    if (!image) return;
    const Rectangle area = GetNode().Rect()->Rect();
    image->shape.Draw(canvas, image->GetSprite().get(), GetNode().World(), {area.min + distance, area.max + distance},
                      {.color = color});
}

void SelectableEffectShadow::Created()
{
    // Inactive shadows are noted too, so that one switched on later also follows.
    for (Shadow* found : GetNode().FindAllInChildren<Shadow>(Inactive::Include))
        baseDistances.push_back({found, found->distance});
}

void SelectableEffectShadow::Enabled()
{
    hovered = pressed = false;
    ResetDistance();
}

void SelectableEffectShadow::ResetDistance()
{
    depth = 0;
    for (const auto& [sunk, distance] : baseDistances) sunk->distance = distance;
}

void SelectableEffectShadow::LateUpdate()
{
    const float goal = hovered && pressed ? 1 : 0;
    if (depth == goal) return;
    const float step = fadeDuration > 0 ? float(GameLoop::stepSeconds) / fadeDuration : 1;
    // With 0.1 seconds for the whole way and steps of 0.02, depth changes by 0.2 a step. The clamp
    // makes it land exactly on 0 or 1, where the comparison above ends the motion.
    depth = std::clamp(depth + (goal > depth ? step : -step), 0.0f, 1.0f);
    for (const auto& [sinking, distance] : baseDistances)
        if (distance.x > 0 || distance.y > 0) sinking->distance = distance * (1 - depth);
}

}  // namespace quillow
