#pragma once
#include "engine/data/Vector.h"
#include "engine/input/TouchArea.h"

namespace quillow {

struct Mesh;

// A rectangle that lies in front of an object of the world and takes its touches. It fills the mesh beside it.
class UIMaskWidgetHandler : public TouchArea {
public:
    // Which point of the rectangle lies on the object.
    enum class Anchor {
        LowerLeft,
        LowerCenter,
        LowerRight,
        MiddleLeft,
        MiddleCenter,
        MiddleRight,
        UpperLeft,
        UpperCenter,
        UpperRight,
    };

    void Build();                                    // After a change of its fields.
    void ReshapeBounds(Vector2 dMin, Vector2 dMax);  // Moves the lower left and the upper right corner.
    Mesh& FillMesh(Mesh& mesh) const;
    Rectangle Bounds() const;

    Anchor anchor = Anchor::MiddleCenter;
    Vector2 size{1, 1};
    float depth = 1;  // Nearer to the viewer than the object by that.
    bool useBoxCollider = true;

    void Describe(Fields& fields) override;

private:
    void Created() override { Build(); }
    bool Contains(Vector2 own) const override { return useBoxCollider && Bounds().Contains(own); }
    float Depth() const override;
    Vector2 AnchorPart() const;  // 0 to 1 of the size.
};

}  // namespace quillow
