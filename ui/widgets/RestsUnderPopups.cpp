#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

// The idle motion of the animator beside it stands still while a popup lies above.
class RestsUnderPopups : public Component {
    void Update() override
    {
        if (auto* animator = GetNode().Find<Animator>()) animator->speed = PopupManager::CurrentPopup() ? 0 : 1;
    }
};
const Registered<RestsUnderPopups> restsUnderPopups("RestsUnderPopups");

}  // namespace
}  // namespace quillow
