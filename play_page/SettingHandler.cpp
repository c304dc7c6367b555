#include "play_page/SettingHandler.h"

#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "foundation/Root.h"
#include "ui/GameSound.h"
#include "ui/SoundHelper.h"

namespace quillow {
namespace {

const Registered<SettingHandler> registered("SettingHandler");

constexpr float iconDistance = 150;

}  // namespace

void SettingHandler::Describe(Fields& fields)
{
    fields("root", root);
    fields("curtain", curtain);
    fields("bgm", bgm);
    fields("sfx", sfx);
    fields("trSettingIcons", trSettingIcons);
    fields.Action("OnClickBGM", [this] { Toggle(&OptionsRecord::bgm); });
    fields.Action("OnClickSFX", [this] { Toggle(&OptionsRecord::sfx); });
}

void SettingHandler::Toggle(bool OptionsRecord::*choice)
{
    SoundHelper::Play("button_click");
    auto& options = Root::Data()->options;
    options.Record().*choice = !(options.Record().*choice);
    options.SaveContext();
    GameSound::BGMSetting();
    GameSound::SFXSetting();
    SetIcons();
}

void SettingHandler::SetIcons()
{
    const OptionsRecord& options = Root::Data()->options.Record();
    bgm->SetSprite(options.bgm ? "icon_bgm" : "icon_bgm_off");
    sfx->SetSprite(options.sfx ? "icon_sfx" : "icon_sfx_off");
}

void SettingHandler::Show()
{
    isShowing = true;
    Tweens::Complete(*this);
    root->SetActive(true);
    SetIcons();
    curtain->color.a = 0;
    Sequence unfold;
    unfold.Append(FadeTo(*curtain, 0.75f, 0.15));
    for (size_t i = 0; i < trSettingIcons.size(); ++i) {
        Node& icon = *trSettingIcons[i];
        icon.Rect()->SetAnchoredPosition({});
        icon.SetLocalScale({0, 0, 1});
        unfold.Insert(0.03 * double(i), AnchoredMoveTo(icon, Axes::Y, iconDistance * float(i + 1), 0.2))
            .Insert(0.03 * double(i), ScaleTo(icon, Vector2{1, 1}, 0.2));
    }
    unfold.SetTarget(*this);
}

void SettingHandler::Hide()
{
    isShowing = false;
    Tweens::Complete(*this);
    Sequence fold;
    fold.Append(FadeTo(*curtain, 0, 0.15));
    for (size_t i = 0; i < trSettingIcons.size(); ++i)
        fold.Insert(0.01 * double(i), AnchoredMoveTo(*trSettingIcons[i], Axes::Y, 0, 0.2))
            .Insert(0.01 * double(i), ScaleTo(*trSettingIcons[i], Vector2{0, 0}, 0.2));
    fold.SetTarget(*this).OnComplete([this] { root->SetActive(false); });
}

}  // namespace quillow
