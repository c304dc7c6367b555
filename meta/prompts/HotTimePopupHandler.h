#pragma once
#include "engine/scene/Component.h"
#include "legacy/Handlers.h"

namespace quillow {

// A notice that the older scene director can show. Its way out closes the popup in front.
class HotTimePopupHandler : public Component, public legacy::IPopupWnd {
public:
    void OnEscape() override;
    void OnEnterPopup(const ScreenValue&) override {}
    void Describe(Fields& fields) override;
};

}  // namespace quillow
