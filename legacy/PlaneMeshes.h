// Plain areas of the world whose corners have colours of their own.
#pragma once
#include "engine/draw/MeshRenderer.h"

namespace quillow::legacy {

class PlaneObject : public MeshRenderer {
public:
    virtual Color GetColor() const = 0;
    virtual void SetColor(Color value) = 0;  // All of it.
    virtual void BuildMesh() = 0;            // After a change.

private:
    void Started() override { BuildMesh(); }
};

class PlaneMeshObject : public PlaneObject {
public:
    Rectangle region{{-1, -1}, {1, 1}};
    Rectangle uv{{0, 0}, {1, 1}};
    Vector2 scale{1, 1};
    std::vector<Color> colors;  // Lower left, upper left, lower right, upper right; or none to change.

    Color GetColor() const override { return colors.empty() ? Color{} : colors[0]; }
    void SetColor(Color value) override;
    void BuildMesh() override;
    void Describe(Fields& fields) override;
};

// A disc, or a ring when it has an inner radius, that goes from one colour inside to another at its edge.
class PlaneRoundSpotObject : public PlaneObject {
public:
    int divideCount = 36;  // Corners of its edge.
    float innerRadius = 0, outerRadius = 1;
    Color innerColor, outerColor{0, 0, 0, 1};

    Color GetColor() const override { return innerColor; }
    void SetColor(Color value) override;
    void SetOuterBlur(Color value);  // Clear at the edge.
    void BuildMesh() override;
    void Describe(Fields& fields) override;

private:
    void SetColors(Color inner, Color outer);
};

}  // namespace quillow::legacy
