/*
 * Keeps a list of all layout controllers and lets the running ones below a given object arrange
 * their rectangles. Resolve sorts them from the outside in and goes through them twice, first for
 * widths, then for heights. The controllers in turn use WishOf to ask what a child needs and
 * SetLength to apply the result.
 */
#include "engine/ui/Layout.h"

#include <algorithm>
#include <tuple>
#include <vector>

#include "engine/data/EnumName.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/ui/LayoutElement.h"

namespace quillow {
namespace {

std::vector<LayoutController*>& Controllers()
{
    // Inside the function, so that it exists as soon as the first controller registers.
    static std::vector<LayoutController*> controllers;
    return controllers;
}

// The top itself has depth 0, its children 1.
int DepthBelow(const Node* node, const Node& top)  // -1: somewhere else.
{
    int depth = 0;
    for (; node && node != &top; node = node->Parent()) ++depth;
    return node ? depth : -1;
}

struct Due {
    std::tuple<int, bool, size_t> order;
    LayoutController* controller;
};

// The running controllers, the outermost first.
const std::vector<Due>& FindBelow(const Node& top)
{
    static std::vector<Due> found;  // Kept between frames for its memory.
    found.clear();
    for (LayoutController* controller : Controllers()) {
        const int depth = controller->IsRunning() ? DepthBelow(&controller->GetNode(), top) : -1;
        // False sorts before true, so at equal depth those that size themselves come first. The
        // running number keeps the order of registration among the rest, as the sort is not
        // stable.
        if (depth >= 0) found.push_back({{depth, !controller->SizesItself(), found.size()}, controller});
    }
    std::ranges::sort(found, {}, &Due::order);
    return found;
}

}  // namespace

static const StepPart layoutPart(StepPart::Turn::Layout, Layout::Resolve);

std::span<const ChoiceName> NamesOf(Axis)
{
    return ChoicesOf<Axis>();
}

LayoutController::LayoutController()
{
    Controllers().push_back(this);
}

LayoutController::~LayoutController()
{
    std::erase(Controllers(), this);
}

void Layout::Resolve()
{
    Resolve(Node::Root());
}

void Layout::Resolve(const Node& top)
{
    // This list is shared: resolving again from within Arrange would refill it under the loop.
    const auto& controllers = FindBelow(top);
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
        for (const auto& [order, controller] : controllers) controller->Arrange(axis);
}

// The largest wish of the other components counts for each value that the LayoutElement leaves
// below 0. An element with minimum 100 beside a text that prefers 60 gives minimum 100 and
// preferred 100, since preferred never falls below minimum.
LengthWish Layout::WishOf(const Node& node, Axis axis)
{
    LengthWish own, widest;
    for (const auto& component : node.Components()) {
        const auto* source = As<LayoutSource>(*component);
        if (!source || !component->IsEnabled()) continue;
        const LengthWish wish = source->Wish(axis);
        if (As<LayoutElement>(*component)) {
            own = wish;
            continue;
        }
        widest.minimum = std::max(widest.minimum, wish.minimum);
        widest.preferred = std::max(widest.preferred, wish.preferred);
        widest.flexible = std::max(widest.flexible, wish.flexible);
    }
    const auto choose = [](float first, float second) { return std::max(0.0f, first >= 0 ? first : second); };
    const float minimum = choose(own.minimum, widest.minimum);
    return {minimum, std::max(minimum, choose(own.preferred, widest.preferred)), choose(own.flexible, widest.flexible)};
}

void Layout::SetLength(Node& node, Axis axis, float length)
{
    Vector2 size = node.Rect()->Size();
    Along(size, axis) = length;
    node.Rect()->SetSize(size);
}

}  // namespace quillow
