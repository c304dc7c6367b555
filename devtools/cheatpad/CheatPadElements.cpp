/*
 * Loads a control's setting from the preferences when it is created and writes it back when `Save`
 * is called. A second component rounds a slider to tenths and shows the result as a label.
 */
#include "devtools/cheatpad/CheatPadElements.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/scene/Node.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "foundation/Prefs.h"

namespace quillow {

static const Registered<CheatPadElement> element("CheatPadElement");
static const Registered<CheatPadSliderField> sliderField("CheatPadSliderField");

void CheatPadElement::Created()
{
    // With nothing saved yet, the control keeps the setting it came with.
    if (key.empty() || !Preferences::Has(key)) return;
    if (auto* field = GetNode().Find<InputField>()) field->SetText(StringPref(key).Get());
    if (auto* toggle = GetNode().Find<Toggle>()) toggle->SetOn(IntPref(key).Get() != 0);
    if (auto* slider = GetNode().Find<Slider>()) slider->SetValue(FloatPref(key).Get());
}

void CheatPadElement::Save() const
{
    if (key.empty()) return;
    // The kind of control decides the type that is stored, so this must match what `Created`
    // reads.
    if (const auto* field = GetNode().Find<InputField>()) StringPref(key).Set(field->Text());
    if (const auto* toggle = GetNode().Find<Toggle>()) IntPref(key).Set(toggle->IsOn());
    if (const auto* slider = GetNode().Find<Slider>()) FloatPref(key).Set(slider->Value());
}

void CheatPadSliderField::Created()
{
    Slider& slider = *GetNode().Find<Slider>();
    changing = slider.changed.Subscribe([this](float value) { OnChangeSlider(value); });
    // Fills in the label before the slider is first moved.
    OnChangeSlider(slider.Value());
}

void CheatPadSliderField::OnChangeSlider(float value)
{
    Slider& slider = *GetNode().Find<Slider>();
    // 1.26 becomes 12.6, then 13, then 1.3. A rounded value rounds to itself, so setting it on the
    // slider from its own change settles at once.
    const float rounded = std::nearbyint(value * 10) / 10;
    slider.SetValue(rounded);
    sliderText->text = slider.IsWhole() ? fmt::format("x{:.0f}", rounded) : fmt::format("x{:.1f}", rounded);
}

}  // namespace quillow
