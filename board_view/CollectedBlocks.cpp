/*
 * Sends an icon from the pool along a curve to its target, shrinking it on the way, and then calls
 * back. The icons under way are listed, so that Return can take them all back early.
 */
#include "board_view/CollectedBlocks.h"

#include "board/BlockGrid.h"
#include "board_view/BlockSprites.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Path.h"
#include "engine/motion/Tween.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

constexpr double flightSeconds = 0.7;
constexpr float startDepth = -5, endDepth = -3;  // In front of the board.

}  // namespace

void CollectedBlocks::Fly(BlockColor color, Vector3 from, const Node& to, float size, float delay,
                          std::function<void()> arrive)
{
    auto* icon = ObjectPoolManager::Instance().GetObject<SpriteRenderer>("BlockIcon");
    // Without an icon there is no flight, and `arrive` is not called.
    if (!icon) return;
    icon->SetSprite(BlockSprites::Get(MakeBlock(BlockType::NORMAL, 0, color), to.FindInParents<BlockGrid>()->stage));
    Node& node = icon->GetNode();
    flying.push_back(node);
    const Vector3 end = to.Position() + Vector3(0, 0, endDepth);
    node.SetPosition(from + Vector3(0, 0, startDepth));
    node.SetLocalScale({size, size, 1});
    // The middle point has the target's x and the start's y: from (1, 2) to (4, 6) it is (4, 2),
    // so the icon leaves sideways and comes in upright.
    MoveTo(node, Path::Bezier({from.XY(), end.z}, {end.x, from.y, end.z}, end), flightSeconds)
        .SetEase(Ease::Linear)
        .SetDelay(double(delay))
        .OnComplete([this, &node, arrive = std::move(arrive)] {
            // Off the list before it goes back to the pool, or a later Return would hand it back
            // twice.
            std::erase(flying, Handle<Node>(node));
            ObjectPoolManager::Instance().ReturnObject(&node);
            arrive();
        });
    ScaleTo(node, shrinking * size, flightSeconds).SetEase(Ease::InSine).SetDelay(double(delay));
}

void CollectedBlocks::Return()
{
    // The list is emptied first, so the loop runs over a copy that nothing else changes.
    for (const Handle<Node>& icon : std::exchange(flying, {}))
        if (icon) ObjectPoolManager::Instance().ReturnObject(icon.Get());
}

}  // namespace quillow
