#pragma once
#include "ui/ScreenHandler.h"

namespace quillow {

// The base of all pages. A page is known by the name of its object.
class PageHandler : public ScreenHandler {};

}  // namespace quillow
