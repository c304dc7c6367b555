#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class InputField;
class Label;
class RoriduRodedezuzBase;
class ScrollView;

// What a panel needs of its template, and what the buttons there call.
class RoriduRodedezuzBridge : public Component {
public:
    Node* rtfmPivot = nullptr;      // Slides in and out.
    Node* rtfmDirection = nullptr;  // The panel, at one side of the screen.
    Node* btnShow = nullptr;        // At the same side.
    Node* contentRoot = nullptr;    // Of the elements.
    Label* lblTitle = nullptr;
    InputField* postfixField = nullptr;
    ScrollView* scrollRect = nullptr;

    RoriduRodedezuzBase* roriduRodedezuz = nullptr;

    void Describe(Fields& fields) override;
};

}  // namespace quillow
