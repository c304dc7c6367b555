#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class Button;
class PopupHandler;

// For authors of popups: beside one, it finds what they would otherwise look up by hand.
class EasyOrganizer : public Component {
public:
    void Describe(Fields& fields) override;
    void SerializeComponents();

    Button* closeButton = nullptr;
    PopupHandler* popupScript = nullptr;
    bool isNonParamPopup = false;
    bool isNonClosePopup = false;

    // Only the author knows these.
    Button* buyButton = nullptr;
    bool isBundlePopup = false;

private:
    Button* FindCloseButton();
};

}  // namespace quillow
