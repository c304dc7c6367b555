/*
 * Limits the touch area of an image to a set of outlines, any one of which is enough. Without an
 * image or sprite the plain touch area decides; with a sprite but no outlines nothing is hit.
 */
#include "ui/widgets/CustomRaycastImage.h"

#include <algorithm>

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

namespace quillow {

static const Registered<CustomRaycastImage> customRaycastImage("CustomRaycastImage");

static bool IsOnEdge(Vector2 point, Vector2 a, Vector2 b)
{
    const Vector2 edge = b - a, way = point - a;
    const float along = edge.x * way.x + edge.y * way.y;
    // On the line when the cross product is 0, between the ends when `along` is from 0 to the
    // squared length. For (0,0) to (2,0), the point (1,0) gives 2 of 4.
    return edge.x * way.y == edge.y * way.x && along >= 0 && along <= edge.x * edge.x + edge.y * edge.y;
}

// Inside are the points from which a line to the right crosses an odd number of edges, and those on an edge.
bool CustomRaycastImage::Outline::Contains(Vector2 point) const
{
    bool isInside = false;
    for (size_t i = 0; points.size() >= 3 && i < points.size(); ++i) {
        const Vector2 a = points[i], b = points[(i + 1) % points.size()];
        if (IsOnEdge(point, a, b)) return true;
        // Also skips level edges, so the division below is never by 0, and a corner shared by two
        // edges isn't counted twice as a line passes through.
        if ((a.y > point.y) == (b.y > point.y)) continue;
        if (point.x < Lerp(a.x, b.x, (point.y - a.y) / (b.y - a.y))) isInside = !isInside;
    }
    return isInside;
}

bool CustomRaycastImage::Contains(Vector2 own) const
{
    const auto* image = GetNode().Find<Image>();
    if (!image || !image->GetSprite()) return TouchArea::Contains(own);
    const Rectangle area = GetNode().Rect()->Rect();
    // Outlines are in parts of the rectangle: with a minimum of -50 and a size of 100, 0 becomes
    // 0.5.
    const Vector2 part = (own - area.min) * Vector2{1 / area.Size().x, 1 / area.Size().y};
    return std::ranges::any_of(outlines, [&](const Outline& outline) { return outline.Contains(part); });
}

}  // namespace quillow
