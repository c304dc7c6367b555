/*
 * Unfolds and folds a column of setting buttons over a darkened level, and passes the exit button
 * on to the page. The animations all have this component as target, so each change first completes
 * the one before it. The item bar's animation is switched off while the column is open and on
 * again when it closes.
 */
#include "play_page/SettingHandler.h"

#include "engine/motion/Sequence.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "play_page/ItemBar.h"
#include "ui/CurtainManager.h"
#include "ui/PageHandler.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<SettingHandler> registered("SettingHandler");

constexpr float iconDistance = 100;

}  // namespace

void SettingHandler::Describe(Fields& fields)
{
    fields("playPage", playPage);
    fields("itemBar", itemBar);
    fields("settingButton", settingButton);
    fields("root", root);
    fields("curtain", curtain);
    fields("trSettingIcons", trSettingIcons);
    fields.Action("OnClickClose", [this] { Hide(); });
    fields.Action("OnClickExit", [this] { OnClickExit(); });
}

void SettingHandler::ToggleSettingButtonInteractive(bool isOn)
{
    settingButton->isInteractable = isOn;
}

// The question stands before the dark that is there already.
void SettingHandler::OnClickExit()
{
    SoundHelper::Play("button_click");
    CurtainManager::SetEnabledFade(false);
    // Closes at once instead of folding, and before the page is told, so that IsShowing is already
    // false when OnEscape runs.
    Tweens::Complete(*this);
    root->SetActive(false);
    isShowing = false;
    itemBar->ItemInfinityAnimation(true);
    playPage->OnEscape();
}

void SettingHandler::Show()
{
    isShowing = true;
    // Has to precede switching the root on: completing a fold runs its callback, which switches
    // the root off.
    Tweens::Complete(*this);
    root->SetActive(true);
    curtain->color.a = 0;
    Sequence unfold;
    unfold.Append(FadeTo(*curtain, 0.75f, 0.15));
    for (size_t i = 0; i < trSettingIcons.size(); ++i) {
        Node& icon = *trSettingIcons[i];
        icon.Rect()->SetAnchoredPosition({});
        icon.SetLocalScale({0, 0, 1});
        // Each icon starts 0.03 seconds after the one below it. The first rises to 100, the second
        // to 200, and so on.
        unfold.Insert(0.03 * double(i), AnchoredMoveTo(icon, Axes::Y, iconDistance * float(i + 1), 0.2))
            .Insert(0.03 * double(i), ScaleTo(icon, Vector2{1, 1}, 0.2));
    }
    unfold.SetTarget(*this);
    itemBar->ItemInfinityAnimation(false);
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
    // The root stays on until the fold is over, or the icons would vanish at once.
    fold.SetTarget(*this).OnComplete([this] { root->SetActive(false); });
    itemBar->ItemInfinityAnimation(true);
}

}  // namespace quillow
