/*
 * Turns taps on screen buttons into keys held down, and touches into the buttons of a mouse. A tap
 * reaches MobileInputButton::Press, which passes the keys to Input; Update keeps them down or lets
 * them go, and Disabled releases what is left. The choice of mouse button is one static value, set
 * by the switcher or from outside, which PointerOf reads for each event it is asked about.
 */
#include "editor/inspector/MobileInput.h"

#include "engine/data/AtReset.h"
#include "engine/data/EnumName.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"

namespace quillow {
namespace {

constexpr int consumedFrames = 2;

const Registered<MobileInputButton> keyButton("MobileInputButton");
const Registered<MobileVirtualMouseSwitcher> switcher("MobileVirtualMouseSwitcher");

// The choice is static and outlives the switchers: without this, RIGHT would still hold after a
// reset.
const AtReset atReset([] {
    MobileVirtualMouseSwitcher::SwitchMouseButton(MobileVirtualMouseSwitcher::MouseButton::LEFT);
});

}  // namespace

std::span<const ChoiceName> NamesOf(MobileInputButton::ActionType)
{
    return ChoicesOf<MobileInputButton::ActionType>();
}

std::span<const ChoiceName> NamesOf(Key)
{
    // Static, because the span that is returned only points at it.
    static constexpr ChoiceName names[] = {
        {"A", int(Key::A)},       {"H", int(Key::H)},         {"P", int(Key::P)},
        {"S", int(Key::S)},       {"X", int(Key::X)},         {"Z", int(Key::Z)},
        {"Left", int(Key::Left)}, {"Right", int(Key::Right)}, {"LeftShift", int(Key::LeftShift)},
        {"Up", int(Key::Up)},     {"Down", int(Key::Down)},   {"RightShift", int(Key::RightShift)}};
    return names;
}

void MobileInputButton::Describe(Fields& fields)
{
    fields("keyCodeList", keyCodeList);
    fields("actionType", actionType);
    fields.Optional("objPressedCover", objPressedCover);
}

void MobileInputButton::Enabled()
{
    if (objPressedCover) objPressedCover->SetActive(false);
    // Each tap turns the state around. Without a Button nothing is subscribed, and the keys are
    // never pressed.
    if (auto* own = GetNode().Find<Button>()) tapping = own->clicked.Subscribe([this] { Press(!isPressed); });
}

void MobileInputButton::Update()
{
    if (!isPressed) return;
    // Press sets the count to 2. Two updates bring it to 1 and 0 with the keys down; the third
    // reaches -1 and lets go.
    if (actionType == ActionType::CONSUME && --lifeFrame < 0) return Press(false);
    for (const Key key : keyCodeList)  // All keys are let go while the player looks at another program.
        if (!Input::StateOf(key).isHeld) Input::Press(key);
}

void MobileInputButton::Disabled()
{
    // The subscription calls into this object, so it ends here. Keys still down must be released
    // too, as no Update will do it later.
    tapping = {};
    if (isPressed) Press(false);
}

void MobileInputButton::Press(bool isOn)
{
    isPressed = isOn;
    lifeFrame = consumedFrames;
    if (objPressedCover) objPressedCover->SetActive(isOn);
    for (const Key key : keyCodeList) isOn ? Input::Press(key) : Input::Release(key);
}

int MobileVirtualMouseSwitcher::PointerOf(const PointerEvent& event)
{
    // Only pointer 0 is changed, so further fingers keep their numbers. With RIGHT chosen, 0
    // becomes rightButton.
    if (event.pointer != 0 || active == MouseButton::LEFT) return event.pointer;
    return active == MouseButton::RIGHT ? PointerEvent::rightButton : PointerEvent::middleButton;
}

void MobileVirtualMouseSwitcher::Describe(Fields& fields)
{
    fields("covers", covers);
    fields.Optional("keyboardHelp", keyboardHelp);
    fields.Action("ActiveLeft", [this] { Choose(MouseButton::LEFT); });
    fields.Action("ActiveRight", [this] { Choose(MouseButton::RIGHT); });
    fields.Action("ActiveWheel", [this] { Choose(MouseButton::WHEEL); });
}

void MobileVirtualMouseSwitcher::Created()
{
    const std::string& platform = Device::Get().facts.platform;
    if (platform != "Android" && platform != "iOS") return GetNode().SetActive(false);
    if (keyboardHelp) keyboardHelp->SetActive(false);
    // Takes over a choice made earlier through SwitchMouseButton, which leaves the covers alone.
    Choose(active);
}

void MobileVirtualMouseSwitcher::Choose(MouseButton button)
{
    active = button;
    // Covers stand in the order of the enum: RIGHT shows covers[1] and hides the others. Missing
    // ones are skipped.
    for (size_t i = 0; i < covers.size(); ++i)
        if (covers[i]) covers[i]->SetActive(i == size_t(button));
}

}  // namespace quillow
