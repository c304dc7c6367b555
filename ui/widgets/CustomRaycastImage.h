#pragma once
#include <vector>

#include "engine/input/TouchArea.h"

namespace quillow {

// Takes touches only inside the outlines of the picture beside it; without a picture, in its whole rectangle.
class CustomRaycastImage : public TouchArea {
public:
    struct Outline {
        std::vector<Vector2> points;  // In parts of the rectangle, from the lower left.
        void Describe(Fields& fields) { fields("points", points); }
        bool Contains(Vector2 point) const;
    };
    std::vector<Outline> outlines;

    void Describe(Fields& fields) override { fields("outlines", outlines); }

protected:
    bool Contains(Vector2 own) const override;
};

}  // namespace quillow
