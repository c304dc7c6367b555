#pragma once
#include "ui/PopupHandler.h"

namespace quillow {

class UiCanvas;

// A popup whose components go on working while it is hidden: only its canvases are switched off.
class CanvasPopupHandler : public PopupHandler {
public:
    void Show() override;
    void Hide() override;
    bool IsActivePopup() const override;

private:
    void Created() override;

    std::vector<UiCanvas*> canvases;
};

}  // namespace quillow
