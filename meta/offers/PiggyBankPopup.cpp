/*
 * Holds the piggy bank's popup and the one that explains it. On entering, the popup picks its
 * texts and pictures by how full the pig is; once it has entered, `Fill` moves the bar, the number
 * and the coins together to the saved count. Opened with `isOpened`, it also records that the
 * player was told of the pig. Its help button shows the explanation on top.
 */
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/ValueTweens.h"
#include "meta/ItemLog.h"
#include "meta/offers/BundlePopupBase.h"
#include "meta/offers/PiggyBank.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr double barSeconds = 0.8;

// Shows how full the pig is, or tells that there is one now.
class PiggyBankPopupHandler : public BundlePopupBase<PiggyBankPopup::Param> {
    void Describe(Fields& fields) override
    {
        fields("progress", progress);
        fields("title", title);
        fields("desc", desc);
        fields("count", count);
        fields("countQuate", countQuate);
        fields("fullQuate", fullQuate);
        fields("goShine", goShine);
        fields("imageIcon", imageIcon);
        fields("coins", coins);
        fields.Action("OnClickHelp", [this] { OnClickHelp(); });
    }
    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        BeginOffer(WHERE::IAP_PIGGYBANK, param.from);
        // From here on `State` gives UNLOCK, so the automatic popup isn't due again, and the icon
        // may play its coin animation.
        if (param.isOpened) {
            SoundHelper::Play("unlock_popup");
            PiggyBank::SetUnLock();
        }
        SetPopup();
    }
    void OnDidEnter(const ScreenValue&) override { Fill(); }

    void SetPopup()
    {
        // Three stages: 1 below 2000 coins, 2 from 2000 to 3999, 3 at 4000. The number picks the
        // text, one place lower in the array, and ends the sprite's name.
        const int fill = PiggyBank::IsFull() ? 3 : PiggyBank::CanPurchased() ? 2 : 1;
        constexpr const char* texts[] = {"PiggyBankPopup.Fill", "PiggyBankPopup.HalfFull", "PiggyBankPopup.Full"};
        desc->SetText(texts[fill - 1]);
        title->SetText(param.isOpened ? "PiggyBankPopup.Opened" : "PiggyBankPopup.Title");
        imageIcon->SetSprite("piggybank0" + std::to_string(fill));
        goShine->SetActive(fill == 3);
        countQuate->SetActive(fill < 3);
        fullQuate->SetActive(fill == 3);
        // Taken before `Fill` moves the coins, which need their empty position as the starting
        // point.
        emptyY = coins->Rect()->AnchoredPosition().y;
        count->text = "0";
    }

    // The coins rise behind the window in its belly as the bar fills.
    void Fill()
    {
        // 3000 saved coins make a part of 0.75: the bar goes to three quarters, the number counts
        // up to 3000, and the coins rise by 0.75 * 172 = 129. OutBack carries them a little past
        // that before they settle.
        const int saved = PiggyBank::PiggyBankCount();
        const float part = float(saved) / PiggyBank::piggyFull;
        SlideTo(*progress, part, barSeconds).SetEase(Ease::OutCubic);
        CountTo(*count, 0, saved, barSeconds).SetEase(Ease::OutCubic);
        AnchoredMoveTo(*coins, Axes::Y, emptyY + part * windowHeight, barSeconds).SetEase(Ease::OutBack);
    }

    void OnClickHelp()
    {
        SoundHelper::Play("button_click");
        PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Ignore);
        // The info popup may outlast this one, so its answer goes through a handle, which is
        // tested before the coins are shown again.
        PopupManager::Show("PiggyBankInfoPopup", {}, [popup = Handle(this)](const ScreenValue&) {
            if (popup) ShowCoins();
        });
    }

    static constexpr float windowHeight = 172;
    Slider* progress = nullptr;
    LocalizationText *title = nullptr, *desc = nullptr;
    Label* count = nullptr;
    Node *goShine = nullptr, *coins = nullptr;
    Node *countQuate = nullptr, *fullQuate = nullptr;  // The bubbles beside the pig.
    Image* imageIcon = nullptr;
    float emptyY = 0;  // Of the coins, below the window.
};
const Registered<PiggyBankPopupHandler> registered("PiggyBankPopup");

// Explains how it fills.
class PiggyBankInfoPopup : public NonParamPopup {
    void Describe(Fields& fields) override { fields("lines", lines); }
    void OnWillEnter(const ScreenValue&) override
    {
        // Matched to `lines` by position: coins of a clear, coins of a move, then the full pig.
        // The layout may therefore bind three lines at most, in this order.
        const int numbers[] = {PiggyBank::coinsOfClear, PiggyBank::coinsOfMove, PiggyBank::piggyFull};
        for (size_t i = 0; i < lines.size(); ++i) lines[i]->SetText(lines[i]->textKey, {std::to_string(numbers[i])});
    }

    std::vector<LocalizationText*> lines;
};
const Registered<PiggyBankInfoPopup> info("PiggyBankInfoPopup");

}  // namespace
}  // namespace quillow
