/*
 * Reads and changes sizes and places of a node's rectangle. The functions that place it work
 * through the pivot, since the local position is where the pivot lies: the way between pivot and
 * wanted corner, times the size, gives the shift. The last ones turn canvas units into units of
 * the reference size.
 */
#include "ui/widgets/RectTransformExtension.h"

#include "engine/data/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/UiCanvas.h"

namespace quillow {

Rectangle GetBounds(const Node& node)
{
    const Rectangle own = node.Rect()->Rect();
    return {node.ToWorld(own.min).XY(), node.ToWorld(own.max).XY()};
}

Rectangle RectTransformToScreenSpace(const Node& node)
{
    const Rectangle world = GetBounds(node);
    // Pixels count downwards, so the world's upper left corner becomes min and its lower right one
    // max.
    return {Camera::WorldToPixel({world.min.x, world.max.y}), Camera::WorldToPixel({world.max.x, world.min.y})};
}

void SetWidth(Node& node, float width)
{
    node.Rect()->SetSize({width, node.Rect()->Size().y});
}

void SetHeight(Node& node, float height)
{
    node.Rect()->SetSize({node.Rect()->Size().x, height});
}

void SetPivotAndAnchors(Node& node, Vector2 part)
{
    node.Rect()->SetPivot(part);
    node.Rect()->SetAnchors(part, part);
}

void SetPivotWithoutChangingPosition(Node& node, Vector2 pivot)
{
    const Vector3 place = node.LocalPosition();
    // From pivot (0.5, 0.5) to (0, 1) at a size of 100 by 40 the shift is (-50, 20).
    const Vector2 way = (pivot - node.Rect()->Pivot()) * node.Rect()->Size();
    node.Rect()->SetPivot(pivot);
    node.SetLocalPosition(place + Vector3(way));
}

static void SetCornerPosition(Node& node, Vector2 corner, Vector2 point)
{
    // To bring the left bottom corner to (10, 10) with a pivot in the middle and a size of 100 by
    // 40, the pivot goes to (60, 30).
    const Vector2 place = point + (node.Rect()->Pivot() - corner) * node.Rect()->Size();
    node.SetLocalPosition({place, node.LocalPosition().z});
}

void SetLeftBottomPosition(Node& node, Vector2 point)
{
    SetCornerPosition(node, {0, 0}, point);
}

void SetLeftTopPosition(Node& node, Vector2 point)
{
    SetCornerPosition(node, {0, 1}, point);
}

void SetRightBottomPosition(Node& node, Vector2 point)
{
    SetCornerPosition(node, {1, 0}, point);
}

void SetRightTopPosition(Node& node, Vector2 point)
{
    SetCornerPosition(node, {1, 1}, point);
}

Vector2 GetCanvasRealSizeRatio(const Node& node)
{
    const auto* canvas = node.FindInParents<UiCanvas>();
    const Vector2 real = canvas->GetNode().Rect()->Size(), reference = canvas->referenceSize;
    return {real.x / reference.x, real.y / reference.y};
}

Vector3 AdjustUiPositionToRealCanvasSize(const Node& node, Vector3 position)
{
    // The height alone decides, for x and y alike: on a canvas twice as high as its reference,
    // (100, 50) becomes (50, 25).
    return position * (1 / GetCanvasRealSizeRatio(node).y);
}

Vector3 ConvertToUiPosition(Vector3 world, const Node* canvas)
{
    if (!canvas) {
        LogError("ConvertToUiPosition: there is no canvas");
        return world;
    }
    return AdjustUiPositionToRealCanvasSize(*canvas, canvas->ToLocal(world).XY());
}

}  // namespace quillow
