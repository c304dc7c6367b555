#include "engine/scene/Node.h"
#include "foundation/Root.h"
#include "ui/BasePopup.h"
#include "ui/SoundHelper.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

// Music, effects, and two ways out of the level. Answers "level", "main", or an empty text.
class PlaySettingPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields("title", title);
        fields("bgm", bgm);
        fields("sfx", sfx);
        fields.Action("OnClickSettingBgm", [this] {
            SoundHelper::SetEnableBGM(!SoundHelper::EnableBGM());
            OnClickSetting();
        });
        fields.Action("OnClickSettingSfx", [this] {
            SoundHelper::SetEnableSFX(!SoundHelper::EnableSFX());
            OnClickSetting();
        });
        fields.Action("OnClickLevel", [this] { CloseByClick("level"); });
        fields.Action("OnClickBack", [this] { CloseByClick("main"); });
    }
    void OnWillEnter(const ScreenValue&) override
    {
        const DataRoot* data = Root::Data();
        if (data && data->currentLevel) title->SetText("Common.Level", {std::to_string(data->currentLevel->stage + 1)});
        SetBtn();
    }
    void OnClickSetting()
    {
        SoundHelper::Play("button_click");
        SetBtn();
    }
    void SetBtn()
    {
        bgm->SetActive(!SoundHelper::EnableBGM());
        sfx->SetActive(!SoundHelper::EnableSFX());
    }
    void OnClickClose() override { CloseByClick(""); }
    void OnEscape() override { Close(""); }

    LocalizationText* title = nullptr;
    Node* bgm = nullptr;  // What says that they are off.
    Node* sfx = nullptr;
};

const Registered<PlaySettingPopup> registered("PlaySettingPopup");

}  // namespace
}  // namespace quillow
