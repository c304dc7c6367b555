#include "ads/consent/ConsentWindow.h"
#include "engine/device/Device.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/Define.h"
#include "foundation/Share.h"
#include "meta/MessageSystem.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "shell/SettingCheatPanel.h"
#include "ui/BasePopup.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// The player's options, and the ways to the people behind the game.
class SettingPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields("privacyNotice", privacyNotice);
        fields("cheatPanel", cheatPanel);
        fields("vid", vid);
        fields.Action("OnClickSupport", [] { Click(Share::WriteMail); });
        fields.Action("OnClickRate", [] { Click(Share::OpenStorePage); });
        fields.Action("OnClickPrivacyNotice", [] { ConsentWindow::ShowOptOutAdsSetting(); });
        fields.Action("OnCopyVidToClipboard", [this] { Click([this] { CopyVid(); }); });
    }
    void OnWillEnter(const ScreenValue&) override
    {
        privacyNotice->SetActive(Platform::CanChooseTargetingAds());
        cheatPanel->GetNode().SetActive(Define::IsEnableCheat());
    }
    void OnClickClose() override
    {
        CloseByClick();
        if (Define::IsEnableCheat()) SettingCheatPanel::ShowSummary();
    }
    void OnEscape() override { Close(); }
    void OnWillLeave() override { PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Keep); }

    static void Click(const std::function<void()>& act)
    {
        SoundHelper::Play("button_click");
        act();
    }
    void CopyVid()
    {
        vid->text = Profile::VID();
        Device::Get().SetClipboard(vid->text);
        MessageSystem::ShowMessage(LocalizationHelper::GetString("SettingPopup.Copied"));
    }

    Node* privacyNotice = nullptr;
    SettingCheatPanel* cheatPanel = nullptr;
    Label* vid = nullptr;  // Once it is copied.
};

const Registered<SettingPopup> registered("SettingPopup");

}  // namespace
}  // namespace quillow
