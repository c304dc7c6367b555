#pragma once
#include <string>

#include "engine/scene/Routine.h"

namespace quillow {

// How a popup comes and goes: implemented by a component on the popup's first object. The popup manager waits for it,
// while the screen takes no touches. It begins with the popup as it was left, so it sets its own first pose.
class IPopupAnimation {
public:
    virtual ~IPopupAnimation() = default;
    virtual Task<> AnimationIn() = 0;
    virtual Task<> AnimationOut() = 0;
};

// Plays in place of the popups' own animations, for those that it names.
class IGlobalPopupAnimation : public IPopupAnimation {
public:
    virtual bool CanAnimateIn(const std::string& popupName) const = 0;
    virtual bool CanAnimateOut(const std::string& popupName) const = 0;
};

}  // namespace quillow
