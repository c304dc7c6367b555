// Short ways to sizes and places of rectangles.
#pragma once
#include "engine/scene/Node.h"

namespace quillow {

Rectangle GetBounds(const Node& node);                   // In the world, around the object's rectangle.
Rectangle RectTransformToScreenSpace(const Node& node);  // The same in pixels, from the screen's upper left corner.

void SetWidth(Node& node, float width);  // Both grow around the pivot.
void SetHeight(Node& node, float height);
void SetPivotAndAnchors(Node& node, Vector2 part);
void SetPivotWithoutChangingPosition(Node& node, Vector2 pivot);

// Moves the object so that a corner of its rectangle comes to that point of its parent.
void SetLeftBottomPosition(Node& node, Vector2 point);
void SetLeftTopPosition(Node& node, Vector2 point);
void SetRightBottomPosition(Node& node, Vector2 point);
void SetRightTopPosition(Node& node, Vector2 point);

// How much larger the canvas around an object is than its reference size.
Vector2 GetCanvasRealSizeRatio(const Node& node);
Vector3 AdjustUiPositionToRealCanvasSize(const Node& node, Vector3 position);
// Where a point of the world is on a canvas, in units of its reference size.
Vector3 ConvertToUiPosition(Vector3 world, const Node* canvas);

}  // namespace quillow
