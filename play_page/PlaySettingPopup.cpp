/*
 * Shows the level number and two sound switches in a popup over the level, and closes with a text
 * that tells the caller where to go. Both switches share one handler, which flips a flag in the
 * saved options, has the sound system take it up and redraws the marks. The marks are drawn from
 * the stored options, so they can't drift from what was saved.
 */
#include "engine/scene/Node.h"
#include "foundation/Root.h"
#include "ui/BasePopup.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/GameSound.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// Music, effects, and two ways out of the level. Answers "level", "main", or an empty text.
class PlaySettingPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields("title", title);
        fields("bgm", bgm);
        fields("sfx", sfx);
        fields.Action("OnClickSettingBgm", [this] { OnClickSetting(&OptionsRecord::bgm); });
        fields.Action("OnClickSettingSfx", [this] { OnClickSetting(&OptionsRecord::sfx); });
        fields.Action("OnClickLevel", [this] { CloseByClick("level"); });
        fields.Action("OnClickBack", [this] { CloseByClick("main"); });
    }
    void OnWillEnter(const ScreenValue&) override
    {
        // Stages count from 0 and players from 1: stage 4 reads as level 5. Without a current
        // level the title stays as it was.
        const DataRoot* data = Root::Data();
        if (data && data->currentLevel) title->SetText("Common.Level", {std::to_string(data->currentLevel->stage + 1)});
        SetBtn();
    }
    // The member pointer picks which flag to flip, so both buttons run the same steps.
    void OnClickSetting(bool OptionsRecord::* choice)
    {
        if (DataRoot* data = Root::Data()) {
            bool& isOn = data->options.Record().*choice;
            isOn = !isOn;
            data->options.SaveContext();
        }
        GameSound::BGMSetting();
        GameSound::SFXSetting();
        SoundHelper::Play("button_click");
        SetBtn();
    }
    void SetBtn()
    {
        DataRoot* data = Root::Data();
        // Without data the marks follow the defaults of OptionsRecord.
        const OptionsRecord options = data ? data->options.Record() : OptionsRecord();
        bgm->SetActive(!options.bgm);
        sfx->SetActive(!options.sfx);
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
