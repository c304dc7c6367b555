/*
 * Touches laid on a canvas drive toggles and a slider, and the changes that these report are
 * gathered in a string. The comparisons therefore check order and repetition as well as the final
 * state. Both cases keep their subscriptions in locals for as long as reports are wanted.
 */
#include <fmt/format.h>

#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/TouchFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(TouchFixture, "of the toggles in a group one is on")
{
    Node& row = AddPanel(*canvas, "Row", {}, {300, 100});
    auto& group = row.Add<ToggleGroup>();
    std::string story;
    std::vector<Subscription> subscriptions;
    std::vector<Toggle*> toggles;
    for (const char* name : {"a", "b"}) {
        Node& node = AddPanel(row, name, {toggles.empty() ? -100.0f : 100.0f, 0}, {80, 80});
        toggles.push_back(&node.Add<Toggle>());
        toggles.back()->mark = &node.AddChild("Mark");
        subscriptions.push_back(toggles.back()->changed.Subscribe(
            [&story, name](bool on) { story += name + std::string(on ? "+" : "-"); }));
    }
    toggles[0]->SetOn(true);
    CHECK(story == "a+");  // At once, also from code.
    // The tap on b switches a off first and then b on. A second tap on b changes nothing until the
    // group allows none.
    Tap({100, 0});
    CHECK(story == "a+a-b+");
    CHECK_FALSE(toggles[0]->mark->IsActive());
    CHECK(toggles[1]->mark->IsActive());
    Tap({100, 0});
    CHECK(toggles[1]->IsOn());
    group.allowsNone = true;
    Tap({100, 0});
    CHECK(story == "a+a-b+b-");
    toggles[0]->isInteractable = false;
    Tap({-100, 0});
    CHECK_FALSE(toggles[0]->IsOn());
}

TEST_CASE_FIXTURE(TouchFixture, "a slider follows the finger and stays within its ends")
{
    Node& bar = AddPanel(*canvas, "Bar", {}, {200, 20});
    auto& slider = bar.Add<Slider>();
    slider.fill = &AddPanel(bar, "Fill", {}, {0, 0});
    slider.SetEnds(0, 10);
    std::string story;
    const Subscription subscription =
        slider.changed.Subscribe([&](float value) { story += fmt::format("{:g} ", value); });
    Tap({0, 0});
    Press({0, 0});
    Move({1, 300});  // Not along it.
    Move({500, 300});
    Move({600, 300});
    // The bar reaches from -100 to 100, so -50 is a quarter of the way and gives 2.5 of 10. The
    // later move comes after the release and reports nothing.
    Release({-50, 0});
    Move({0, 0});
    slider.SetValue(-3);
    // Both -3 and -4 end at 0, so the second sets no new value and is not reported.
    slider.SetValue(-4);
    CHECK(story == "5 10 2.5 0 ");
    slider.SetValue(4);
    CHECK(slider.fill->Rect()->Size().x == doctest::Approx(80));
    slider.SetEnds(0, 8);
    CHECK(slider.fill->Rect()->Size().x == doctest::Approx(100));
    slider.isInteractable = false;  // It only shows something, and what lies behind gets the touch.
    CHECK(TouchArea::FindNode(Camera::WorldToPixel({0, 0})) == nullptr);
}
