// Plain areas of the world in colours of their own.
#pragma once
#include "engine/draw/MeshRenderer.h"

namespace quillow::legacy {

class PlaneMeshObject : public MeshRenderer {
public:
    Rectangle region{{-1, -1}, {1, 1}};
    Rectangle uv{{0, 0}, {1, 1}};
    Vector2 scale{1, 1};

    void BuildMesh();  // After a change.
    void Describe(Fields& fields) override;

private:
    void Started() override { BuildMesh(); }
};

// A disc, or a ring when it has an inner radius, that goes from one colour inside to another at its edge.
class PlaneRoundSpotObject : public MeshRenderer {
public:
    int divideCount = 36;  // Corners of its edge.
    float innerRadius = 0, outerRadius = 1;
    Color innerColor, outerColor{0, 0, 0, 1};

    void SetColor(Color value);      // All of it.
    void SetOuterBlur(Color value);  // Clear at the edge.
    void BuildMesh();                // After a change.
    void Describe(Fields& fields) override;

private:
    void Started() override { BuildMesh(); }
    void SetColors(Color inner, Color outer);
};

}  // namespace quillow::legacy
