#pragma once
#include <string>

#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

class Label;

// Beside an InputField, a Toggle or a Slider: keeps what it is set to from one session to the next.
class CheatPadElement : public Component {
public:
    void Describe(Fields& fields) override { fields("key", key); }
    void Save() const;  // Without a key, nothing.

private:
    void Created() override;  // Takes what was saved.

    std::string key;
};

// Beside a Slider: says how many times something is taken, in whole numbers or in tenths as the slider does.
class CheatPadSliderField : public Component {
public:
    void Describe(Fields& fields) override { fields("sliderText", sliderText); }

private:
    void Created() override;
    void OnChangeSlider(float value);

    Label* sliderText = nullptr;
    Subscription changing;
};

}  // namespace quillow
