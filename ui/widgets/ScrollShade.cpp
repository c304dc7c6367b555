#include <algorithm>

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

namespace quillow {
namespace {

// The shade at the top of a list, under which its rows vanish. It is there only when some have.
class ScrollShade : public Component {
    void Describe(Fields& fields) override { fields("list", list); }
    void Enabled() override
    {
        Show();
        scrolled = list->valueChanged.Subscribe([this](Vector2) { Show(); });
    }
    void Disabled() override { scrolled.reset(); }

    void Show() { GetNode().Find<Image>()->color.a = std::clamp(list->Passed(Axis::Vertical) / fullAt, 0.0f, 1.0f); }

    static constexpr float fullAt = 60;  // Units above the window.
    ScrollView* list = nullptr;
    Subscription scrolled;
};
const Registered<ScrollShade> scrollShade("ScrollShade");

}  // namespace
}  // namespace quillow
