/*
 * Chooses pictures by which neighbours belong to the same shape. PieceName gives one picture for a
 * whole cell, while SetQuarters picks one for each quarter from the three cells that touch its
 * corner.
 */
#include "board_view/CommonWidget.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Node.h"
#include "foundation/NodeExtension.h"

namespace quillow {
namespace {

enum class Half { Upper, Lower };

constexpr float behindSweets = 0.00025f, behindCorners = 0.00025f;  // More than the depth between two rows.

// The picture of a quarter, from its neighbours to the side, above or below, and between them.
int QuarterPicture(Half half, bool side, bool upright, bool diagonal)
{
    const bool isUpper = half == Half::Upper;
    // The diagonal neighbour matters only if both others are there: without it, the shape has an
    // inward corner.
    if (side && upright && diagonal) return isUpper ? 8 : 2;
    if (side && upright) return isUpper ? 1 : 0;
    if (side) return isUpper ? 7 : 6;
    if (upright) return isUpper ? 9 : 4;
    return isUpper ? 5 : 3;
}

void SetQuarter(SpriteRenderer& quarter, const std::string& name, int picture, Vector2 scale)
{
    quarter.SetSprite(name + "_" + std::to_string(picture));
    quarter.GetNode().SetLocalScale({scale.x, scale.y, 1});
    // Inward corners lie at 0.00025 and the other quarters at 0.0005, further back, so that these
    // do not cover the curve.
    const bool isInwardCorner = picture == 0 || picture == 1;  // Its curve lies over the next cells.
    SetLocalPositionZ(quarter.GetNode(), isInwardCorner ? behindSweets : behindSweets + behindCorners);
}

}  // namespace

std::string CommonWidget::PieceName(const InteractionInfo& info, const std::string& name)
{
    const bool isWhole = (info.l || info.r) && (info.u || info.d);
    // With neighbours only to the left and above, column and row are both 2, which gives 1 + 2 + 3
    // * 2 = 9, the lower right corner.
    const int column = !info.l ? 0 : info.r ? 1 : 2;
    const int row = !info.u ? 0 : info.d ? 1 : 2;
    return name + "0" + std::to_string(isWhole ? 1 + column + 3 * row : 5);
}

void CommonWidget::SetQuarters(const InteractionInfo& info, const std::array<SpriteRenderer*, 4>& quarters, float scale,
                               const std::string& name)
{
    const auto set = [&](size_t index, Half half, float x, bool side, bool upright, bool diagonal) {
        // The right quarters use the pictures of the left ones, mirrored by a negative x scale.
        SetQuarter(*quarters[index], name, QuarterPicture(half, side, upright, diagonal), {x, scale});
    };
    set(0, Half::Upper, scale, info.l, info.u, info.lu);
    set(1, Half::Upper, -scale, info.r, info.u, info.ru);
    set(2, Half::Lower, scale, info.l, info.d, info.ld);
    set(3, Half::Lower, -scale, info.r, info.d, info.rd);
}

}  // namespace quillow
