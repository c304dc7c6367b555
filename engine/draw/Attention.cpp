#include "engine/draw/Attention.h"

#include "engine/data/AtReset.h"
#include "engine/draw/DrawOrder.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"

namespace quillow {

static constexpr double attentionSpan = 12;  // Seconds.
static double lastAttraction = 0;
static const AtReset atReset([] {
    Attention::Attract();
    Attention::front = {};
});

void Attention::Attract()
{
    lastAttraction = realTime.Now();
}

bool Attention::IsOn(const Node& decoration)
{
    if (realTime.Now() - lastAttraction > attentionSpan) return false;
    return !front || DrawOrder::Of(decoration) >= DrawOrder::Of(*front.Get());
}

}  // namespace quillow
