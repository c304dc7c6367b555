// What buttons, toggles and sliders share: they take touches, also while they are switched off for the player.
#pragma once
#include "engine/input/TouchArea.h"

namespace quillow {

class Control : public TouchArea {
public:
    bool isInteractable = true;

    void Describe(Fields& fields) override;

protected:
    void Call(const ActionName& action);  // When data names one.
};

}  // namespace quillow
