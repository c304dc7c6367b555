#pragma once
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

// Stands beside a button that takes coins or a life. It does nothing until its popup has been at rest for a moment and
// nobody has tapped for half a second: who taps on and on means what was there before.
class HastyTapBlocker : public Component {
public:
    void Describe(Fields& fields) override;

private:
    void Enabled() override;
    void Update() override;
    void Wait(double seconds);

    double readyAt = 0;  // By `realTime`.
};

}  // namespace quillow
