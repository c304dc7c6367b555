#pragma once
#include "engine/draw/MeshRenderer.h"

namespace quillow {

// A flat ribbon through a list of points, with a width at each. Its texture repeats along it a whole number of times.
class CustomLineRenderer : public MeshRenderer {
public:
    void SetVertexCount(int count);  // New points are at the origin and 1 wide.
    void SetPosition(int index, Vector2 position);
    void SetWidth(int index, float width);
    void SetWidths(float start, float end);  // Evenly from the first point to the last.
    void SetScale(float repeatsPerUnit);

    void UpdateMesh();  // After changes; drawing does it, too.
    void Draw(Canvas& canvas) override;
    void Describe(Fields& fields) override;

private:
    struct LinePoint {
        Vector2 position;
        float width = 1;
        float distance = 0;  // From the first point, along the ribbon.
    };
    bool Has(int index) const { return index >= 0 && index < int(points.size()); }
    float MeasureLength();
    void PlaceEdges(size_t index, Vector2 across, float repeats);

    std::vector<LinePoint> points;
    float scale = 0;  // Repeats of the texture for each unit of length.
    bool isDirty = false;
};

}  // namespace quillow
