#pragma once
#include <vector>

#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

namespace quillow {

class Label;

// Opens the page that a tapped link in a text below it stands for: "TOS", "PrivacyPolicy", "Ads", "TOS_KR" or
// "PrivacyPolicy_KR".
class RichTextLinker : public Component, public TapHandler {
public:
    void OnTap(PointerEvent& event) override;

private:
    void Created() override;

    std::vector<Label*> texts;
};

}  // namespace quillow
