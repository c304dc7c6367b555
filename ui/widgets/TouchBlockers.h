#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/input/TouchArea.h"
#include "foundation/Singleton.h"

namespace quillow {

// As long as it is switched on, a canvas takes no touches.
class CanvasTouchBlocker : public Component {
public:
    TouchDetector* graphicRaycaster = nullptr;  // Of the canvas.

    void Describe(Fields& fields) override { fields("graphicRaycaster", graphicRaycaster); }

private:
    void Enabled() override { graphicRaycaster->SetEnabled(false); }
    void Disabled() override { graphicRaycaster->SetEnabled(true); }
};

// A curtain for the whole scene that keeps touches from what lies below it.
class UIBlocker : public SingletonComponent<UIBlocker> {
public:
    void SetActive(bool isActive) { raycaster->SetEnabled(isActive); }

private:
    void Init() override { raycaster = GetNode().Find<TouchArea>(); }

    TouchArea* raycaster = nullptr;  // On its own object.
};

// Stands beside a button that takes coins, starts a film or closes a popup by a tap anywhere. The button does nothing
// before the player can have seen it, nor while he goes on tapping: such taps were meant for what was there before.
// Where his own click has brought it he expects it, and only a second tap at the place of that click is one too many.
class HastyTapBlocker : public Component, public PressHandler {
public:
    void OnPress(PointerEvent& event) override;
    void OnRelease(PointerEvent&) override {}

private:
    void Enabled() override;
    void Update() override;
    void BeginWait();
    void Wait(double seconds);

    double calmAt = 0;  // When no popup moved, for the last time before the wait.
    double readyAt = 0;
    bool isExpected = false;
};

}  // namespace quillow
