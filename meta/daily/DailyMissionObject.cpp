/*
 * Takes a marker from the pool, puts it on the block and lets it grow, rise and fade, then gives
 * it back. Since markers are reused, `Show` sets picture, colour and position anew before `Rise`
 * builds the motion from them.
 */
#include "meta/daily/DailyMissionObject.h"

#include "board/BlockGrid.h"
#include "board/BlockHandler.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Label.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

const Registered<DailyMissionObject> registered("DailyMissionObject");

// Seconds.
constexpr double delay = 0.3;  // Until the item itself is seen.
constexpr double growing = 0.1, rising = 1;
constexpr double fadingFrom = 0.7, fading = 0.3;
constexpr float height = 3;   // World units.
constexpr float size = 1.3f;  // Of a cell.

}  // namespace

void DailyMissionObject::Describe(Fields& fields)
{
    fields("icon", icon);
    fields("text", text);
}

void DailyMissionObject::Show(const BlockHandler& block, const std::string& sprite, bool isDelayed)
{
    auto* marker = ObjectPoolManager::Instance().GetObject<DailyMissionObject>("DailyMissionObject");
    // Without a marker the item still counts; just the show is skipped.
    if (!marker) return;
    const Vector3 start = block.Center();
    // Keeps the marker's own z, so its depth does not depend on the block.
    marker->GetNode().SetPosition({start.x, start.y, marker->GetNode().Position().z});
    marker->icon->SetSprite(sprite);
    // Undoes the fade of the marker's last use.
    marker->icon->color = marker->text->color = {};
    marker->Rise(block.Grid().sizeX, isDelayed);
}

void DailyMissionObject::Rise(float cellSize, bool isDelayed)
{
    Node& node = GetNode();
    node.SetLocalScale({0, 0, 1});
    Sequence rise;
    if (isDelayed) rise.AppendInterval(delay);
    // Undelayed, it grows until 0.1 s and rises until 1.1 s, fading from 0.7 to 1 s. The height is
    // added to the position at this moment, so the marker must be in place already.
    rise.Append(ScaleTo(node, size * cellSize, growing))
        .Append(MoveTo(node, Axes::Y, node.Position().y + height, rising))
        .Insert(fadingFrom, FadeTo(*icon, 0, fading))
        .Insert(fadingFrom, FadeTo(*text, 0, fading))
        .SetTarget(*this)
        .OnComplete([&node] { ObjectPoolManager::Instance().ReturnObject(&node); });
}

}  // namespace quillow
