/*
 * Reduces an object's place in the tree to a few numbers that compare in order, and falls back on
 * the tree itself when they are equal.
 */
#include "engine/draw/DrawOrder.h"

#include "engine/draw/UiCanvas.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

std::vector<const Node*> PathFromRoot(const Node& node)
{
    std::vector<const Node*> path;
    for (const Node* at = &node; at; at = at->Parent()) path.push_back(at);
    std::reverse(path.begin(), path.end());
    return path;
}

bool ComesLater(const Node& a, const Node& b)
{
    const auto pathA = PathFromRoot(a), pathB = PathFromRoot(b);
    const auto [forkA, forkB] = std::mismatch(pathA.begin(), pathA.end(), pathB.begin(), pathB.end());
    // The path of `a` ended first, so `a` is `b` or stands above it. If only that of `b` ended,
    // `a` hangs below it and comes later.
    if (forkA == pathA.end()) return false;
    return forkB == pathB.end() || (*forkA)->SiblingIndex() > (*forkB)->SiblingIndex();
}

}  // namespace

void DrawOrder::SetDepth(float z)
{
    // Whole steps make near depths truly equal. A z of -0.5 gives 50000, so a smaller z is drawn
    // above a larger one.
    nearness = isUi ? 0 : -std::llround(z / depthStep);
}

DrawOrder DrawOrder::Of(const Node& node)
{
    DrawOrder order;
    for (const Node* at = &node; at; at = at->Parent()) {
        if (order.sortingOrder == 0) order.sortingOrder = at->sortingOrder;
        if (at->Find<UiCanvas>()) order.isUi = true;
    }
    // Must follow the loop, because SetDepth reads isUi.
    order.SetDepth(node.Position().z);
    return order;
}

bool IsInFront(const Node& a, const Node& b)
{
    const auto order = DrawOrder::Of(a) <=> DrawOrder::Of(b);
    return order == 0 ? ComesLater(a, b) : order > 0;
}

}  // namespace quillow
