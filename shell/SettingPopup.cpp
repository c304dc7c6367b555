/*
 * Shows the settings and leads their buttons to support, the store page, the ad choices and the
 * clipboard. Describe binds the buttons once, while OnWillEnter decides at each opening which
 * optional parts are visible. Most buttons go through Click, so that they sound alike.
 */
#include "ads/consent/ConsentHelper.h"
#include "engine/device/Device.h"
#include "engine/scene/Node.h"
#include "foundation/Define.h"
#include "foundation/Share.h"
#include "meta/MessageSystem.h"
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
        fields.Action("OnClickSupport", [] { Click(Share::WriteMail); });
        fields.Action("OnClickRate", [] { Click(Share::OpenStorePage); });
        fields.Action("OnClickPrivacyNotice", [] { ConsentHelper::ShowOptOutAdsSetting(); });
        fields.Action("OnCopyVidToClipboard", [] { Click(CopyVid); });
    }
    void OnWillEnter(const ScreenValue&) override
    {
        privacyNotice->SetActive(Platform::CanChooseTargetingAds());
        cheatPanel->GetNode().SetActive(Define::IsEnableCheat());
    }
    void OnClickClose() override
    {
        CloseByClick();
        // Comes after the closing, and only on the close button: OnEscape closes without the
        // summary.
        if (Define::IsEnableCheat()) SettingCheatPanel::ShowSummary();
    }
    void OnEscape() override { Close(); }

    // Takes a plain function pointer, so it fits static functions without captures, such as
    // CopyVid. An action that needs the popup itself would need another signature.
    static void Click(void (*act)())
    {
        SoundHelper::Play("button_click");
        act();
    }
    static void CopyVid()
    {
        Device::Get().SetClipboard(Profile::VID());
        MessageSystem::ShowMessage(LocalizationHelper::GetString("SettingPopup.Copied"));
    }

    Node* privacyNotice = nullptr;
    SettingCheatPanel* cheatPanel = nullptr;
};

const Registered<SettingPopup> registered("SettingPopup");

}  // namespace
}  // namespace quillow
