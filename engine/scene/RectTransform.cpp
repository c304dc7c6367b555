/*
 * Works out a UI rectangle from anchors, pivot, anchored position and size delta. Size, Rect and
 * AnchorPoint are computed afresh from the parent's rectangle on each call, so the setters store
 * plain values and mark the node's place stale, unless nothing changed.
 */
#include "engine/scene/RectTransform.h"

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace quillow {

void RectTransform::SetAnchors(Vector2 min, Vector2 max)
{
    if (anchorMin == min && anchorMax == max) return;
    anchorMin = min;
    anchorMax = max;
    node.PlaceChanged();
}

void RectTransform::SetPivot(Vector2 value)
{
    if (pivot == value) return;
    pivot = value;
    node.PlaceChanged();
}

void RectTransform::SetAnchoredPosition(Vector2 value)
{
    if (anchoredPosition == value) return;
    anchoredPosition = value;
    node.PlaceChanged();
}

void RectTransform::SetSizeDelta(Vector2 value)
{
    if (sizeDelta == value) return;
    sizeDelta = value;
    node.PlaceChanged();
}

void RectTransform::SetSize(Vector2 value)
{
    // In a parent 400 wide with anchors 0 and 1, a wanted 300 is stored as -100, which Size turns
    // back into 400 - 100.
    SetSizeDelta(value - (anchorMax - anchorMin) * ParentRect().Size());
}

Vector2 RectTransform::Size() const
{
    const Vector2 stretch = anchorMax - anchorMin;
    return stretch == Vector2{} ? sizeDelta : stretch * ParentRect().Size() + sizeDelta;
}

Rectangle RectTransform::Rect() const
{
    const Vector2 size = Size(), min = pivot * size * -1;
    return {min, min + size};
}

Vector2 RectTransform::AnchorPoint() const
{
    const Rectangle around = ParentRect();
    // For a parent from -200 to 200, anchors 0.25 and 0.75 and pivot 0.5: -200 + 0.5 * 400 = 0.
    return around.min + (anchorMin + (anchorMax - anchorMin) * pivot) * around.Size();
}

Rectangle RectTransform::ParentRect() const
{
    const Node* parent = node.Parent();
    return parent && parent->Rect() ? parent->Rect()->Rect() : Rectangle{};
}

void RectTransform::Describe(Fields& fields)
{
    fields("anchorMin", anchorMin);
    fields("anchorMax", anchorMax);
    fields("pivot", pivot);
    fields("position", anchoredPosition);
    fields("size", sizeDelta);
    node.PlaceChanged();
}

}  // namespace quillow
