#include "engine/scene/Node.h"
#include "engine/ui/Layout.h"

namespace quillow {
namespace {

// Scales its object, with all below it, so that `width` of its units fill the width of what it hangs in.
class FillWidth : public LayoutController {
    void Describe(Fields& fields) override { fields("width", width); }
    bool SizesItself() const override { return true; }
    void Arrange(Axis axis) override
    {
        const Node* parent = GetNode().Parent();
        if (axis == Axis::Vertical || !parent || !parent->Rect()) return;
        const float scale = parent->Rect()->Size().x / width;
        if (scale > 0) GetNode().SetLocalScale({scale, scale, 1});
    }

    float width = 1080;
};
const Registered<FillWidth> fillWidth("FillWidth");

}  // namespace
}  // namespace quillow
