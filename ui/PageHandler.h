#pragma once
#include "ui/ScreenHandler.h"

namespace quillow {

// The base of all pages. A page is known by the name of its object.
class PageHandler : public ScreenHandler {
public:
    // Whether queued popups that have not opened when it leaves wait for its return. Else they end with it.
    virtual bool KeepsWaitingPopups() const { return false; }
};

}  // namespace quillow
