#pragma once
#include "ui/ScreenHandler.h"

namespace quillow {

// The base of all pages. A page is known by the name of its object.
class PageHandler : public ScreenHandler {
public:
    void Show();
    void Hide();
};

// Makes the pages below this object known to the page manager, all hidden.
class PageParent : public Component {
    void Created() override;
    void Destroyed() override;

    std::vector<std::string> pages;  // Their names.
};

}  // namespace quillow
