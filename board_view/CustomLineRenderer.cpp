/*
 * Draws a line through points as a strip of mesh with a repeating picture. The setters only change
 * the points and mark them as dirty; the mesh is made anew at the next Draw, so many changes in a
 * frame cost one rebuild.
 */
#include "board_view/CustomLineRenderer.h"

namespace quillow {
namespace {

const Registered<CustomLineRenderer> registered("CustomLineRenderer");

constexpr int mostPoints = 32767;

}  // namespace

void CustomLineRenderer::Describe(Fields& fields)
{
    DescribeRepeating(fields);
    fields("scale", scale);
}

void CustomLineRenderer::SetVertexCount(int count)
{
    // Points below the new count keep their place and width.
    points.resize(size_t(std::clamp(count, 0, mostPoints)));
    isDirty = true;
}

void CustomLineRenderer::SetPosition(int index, Vector2 position)
{
    if (!Has(index)) return;
    points[size_t(index)].position = position;
    isDirty = true;
}

void CustomLineRenderer::SetWidth(int index, float width)
{
    if (!Has(index)) return;
    points[size_t(index)].width = width;
    isDirty = true;
}

void CustomLineRenderer::SetWidths(float start, float end)
{
    // At least 1, so that a single point does not divide by zero. Three points from 2 to 4 get the
    // widths 2, 3 and 4.
    const float last = std::max(float(points.size()) - 1, 1.0f);
    for (size_t i = 0; i < points.size(); ++i) points[i].width = Lerp(start, end, float(i) / last);
    isDirty = true;
}

void CustomLineRenderer::SetScale(float repeatsPerUnit)
{
    scale = repeatsPerUnit;
    isDirty = true;
}

void CustomLineRenderer::Draw(Canvas& canvas)
{
    UpdateMesh();
    MeshRenderer::Draw(canvas);
}

void CustomLineRenderer::UpdateMesh()
{
    if (!std::exchange(isDirty, false)) return;
    mesh.vertices.assign(points.size() * 2, {});
    mesh.uv.assign(points.size() * 2, {});
    mesh.triangles.clear();
    // Also stores the distance of each point, which PlaceEdges needs below.
    const float length = MeasureLength();
    // Stretches the picture so that a whole number of units fits: a length of 2.6 counts as 3, and
    // with a scale of 1 the picture repeats exactly three times. A length below 0.5 counts as 0,
    // so the picture does not advance.
    const float repeats = length > 0 ? scale * std::floor(length + 0.5f) / length : 0;
    Vector2 before;
    for (size_t i = 0; i + 1 < points.size(); ++i) {
        const Vector2 way = points[i + 1].position - points[i].position;
        const Vector2 across = Normalised({-way.y, way.x});
        PlaceEdges(i, Normalised(before + across), repeats);  // At a bend halfway between the two directions.
        // Holds for the last point only; at others the next segment places the same two vertices
        // again, for the bend.
        PlaceEdges(i + 1, across, repeats);
        const int first = int(i) * 2;
        mesh.triangles.insert(mesh.triangles.end(), {first, first + 1, first + 2, first + 1, first + 2, first + 3});
        before = across;
    }
}

float CustomLineRenderer::MeasureLength()
{
    float length = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        if (i > 0) length += Length(points[i].position - points[i - 1].position);
        points[i].distance = length;
    }
    return length;
}

void CustomLineRenderer::PlaceEdges(size_t index, Vector2 across, float repeats)
{
    const LinePoint& point = points[index];
    // The reach is not lengthened at a bend, so the strip narrows there, at a right angle to about
    // 0.7 of its width.
    const Vector2 reach = across * (point.width / 2);
    mesh.vertices[index * 2] = point.position - reach;
    mesh.vertices[index * 2 + 1] = point.position + reach;
    mesh.uv[index * 2] = {point.distance * repeats, 0};
    mesh.uv[index * 2 + 1] = {point.distance * repeats, 1};
}

}  // namespace quillow
