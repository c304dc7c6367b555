#include "engine/device/Device.h"
#include "ui/BasePopup.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

// Says why a video has brought nothing. Opened with true when the player has left it: the gift comes at its end.
class NotConnectionPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields("title", title);
        fields("text", text);
    }
    void OnWillEnter(const ScreenValue& wasLeft) override
    {
        const bool isOnline = Device::Get().facts.hasNetwork;
        title->SetText(isOnline ? "NotConnectionPopup.Title" : "NotConnectionPopup.Offline");
        text->SetText(isOnline && wasLeft.Or(false) ? "NotConnectionPopup.Text" : "NotConnectionPopup.Later");
    }
    void OnEscape() override { Close(); }

    LocalizationText *title = nullptr, *text = nullptr;
};

const Registered<NotConnectionPopup> registered("NotConnectionPopup");

}  // namespace
}  // namespace quillow
