// The rectangle of a UI object, placed by anchors in its parent's rectangle.
#pragma once
#include "engine/data/Vector.h"

namespace quillow {

class Fields;
class Node;

class RectTransform {
public:
    explicit RectTransform(Node& node) : node(node) {}

    // Anchors are parts (0 to 1) of the parent's rectangle. Where they differ, the object stretches with its parent.
    Vector2 AnchorMin() const { return anchorMin; }
    Vector2 AnchorMax() const { return anchorMax; }
    Vector2 Pivot() const { return pivot; }                        // Part of the own rectangle; its point (0, 0).
    Vector2 AnchoredPosition() const { return anchoredPosition; }  // Of the pivot, seen from the anchors.
    Vector2 SizeDelta() const { return sizeDelta; }                // The size beyond the stretch between the anchors.

    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 value);
    void SetAnchoredPosition(Vector2 value);
    void SetSizeDelta(Vector2 value);
    void SetSize(Vector2 value);  // Whatever the anchors are.

    Vector2 Size() const;
    Rectangle Rect() const;       // In the object's own coordinates: around the pivot.
    Vector2 AnchorPoint() const;  // Where AnchoredPosition counts from, in the parent's coordinates.
    void Describe(Fields& fields);

private:
    Rectangle ParentRect() const;

    Node& node;
    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vector2 anchoredPosition, sizeDelta{100, 100};
};

}  // namespace quillow
