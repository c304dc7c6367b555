// Makes its object's rectangle as large as what is in it.
#pragma once
#include "engine/ui/Layout.h"

namespace quillow {

enum class Fit { None, Minimum, Preferred };
std::span<const ChoiceName> NamesOf(Fit);

class ContentFitter final : public LayoutController {
public:
    Fit width = Fit::None;
    Fit height = Fit::None;
    Vector2 maximum{-1, -1};  // Beyond it, what is inside has to fit itself. Below 0: none.

    void Describe(Fields& fields) override;
    void Arrange(Axis axis) override;
    bool SizesItself() const override { return true; }
    float FittedLength(Axis axis) const;  // -1: the axis is left alone.
};

}  // namespace quillow
