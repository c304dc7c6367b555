#pragma once
#include "engine/scene/Component.h"

namespace quillow {

// Makes the popups that a scene has below this object known to the popup manager. They are hidden and used again.
class PopupParent : public Component {
    void Created() override;
    void Destroyed() override;

    std::vector<std::string> popups;  // Their names.
};

}  // namespace quillow
