#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

// The idle motion of the animator beside it stands still while a popup lies above, and when nobody has touched the game
// for a while: each of its poses costs a new picture, and the phone its battery.
class RestsUnwatched : public Component {
    static constexpr double patience = 12;  // Seconds

    void Enabled() override { lastTouch = realTime.Now(); }
    void Update() override
    {
        if (Input::TouchCount() > 0 || Input::StateOf(0).wentUp) lastTouch = realTime.Now();
        const bool isWatched = !PopupManager::CurrentPopup() && realTime.Now() - lastTouch < patience;
        if (auto* animator = GetNode().Find<Animator>()) animator->speed = isWatched ? 1 : 0;
    }

    double lastTouch = 0;
};
const Registered<RestsUnwatched> restsUnwatched("RestsUnwatched");

}  // namespace
}  // namespace quillow
