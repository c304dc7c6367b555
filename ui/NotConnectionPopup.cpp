#include "engine/device/Device.h"
#include "ui/BasePopup.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

// Says that the gift comes at the end of a video, however this one ended; without a network, that none can play.
class NotConnectionPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields("title", title);
        fields("text", text);
    }
    void OnWillEnter(const ScreenValue&) override
    {
        const bool isOnline = Device::Get().facts.hasNetwork;
        title->SetText(isOnline ? "NotConnectionPopup.Title" : "NotConnectionPopup.Offline");
        text->SetText(isOnline ? "NotConnectionPopup.Text" : "NotConnectionPopup.Later");
    }
    void OnEscape() override { Close(); }

    LocalizationText *title = nullptr, *text = nullptr;
};

const Registered<NotConnectionPopup> registered("NotConnectionPopup");

}  // namespace
}  // namespace quillow
