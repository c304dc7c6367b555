// On a phone, buttons on the screen stand for keys and for the buttons of a mouse.
#pragma once
#include "engine/data/Event.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Node.h"

namespace quillow {

// Holds its keys down, as a keyboard would. Needs a Button beside it.
class MobileInputButton : public Component {
public:
    enum class ActionType {
        GET_KEY,  // Until the next tap.
        CONSUME,  // For two frames.
    };

    std::vector<Key> keyCodeList;
    ActionType actionType = ActionType::GET_KEY;
    Node* objPressedCover = nullptr;  // Seen while it is pressed.

    bool IsPressed() const { return isPressed; }
    void Describe(Fields& fields) override;

private:
    void Enabled() override;
    void Update() override;
    void Disabled() override;
    void Press(bool isOn);

    bool isPressed = false;
    int lifeFrame = 0;
    Subscription tapping;
};
std::span<const ChoiceName> NamesOf(MobileInputButton::ActionType);
std::span<const ChoiceName> NamesOf(Key);  // Those that the editor listens to.

// Chooses which button of a mouse a touch counts as. It is there on phones only, with all that hangs below it, and in
// the place of what is told of keyboards.
class MobileVirtualMouseSwitcher : public Component {
public:
    enum class MouseButton { LEFT, RIGHT, WHEEL };

    static int PointerOf(const PointerEvent& event);  // What that event comes from, as PointerEvent numbers it.
    static void SwitchMouseButton(MouseButton button) { active = button; }

    void Describe(Fields& fields) override;

private:
    void Created() override;
    void Choose(MouseButton button);

    std::vector<Node*> covers;  // By MouseButton: that of the chosen one is seen.
    Node* keyboardHelp = nullptr;
    static inline MouseButton active = MouseButton::LEFT;
};

}  // namespace quillow
