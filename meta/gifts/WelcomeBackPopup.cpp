/*
 * Shows the gift for a returning player and hands it out on a tap. The items are fetched once on
 * entering and kept, because claiming deletes the time from which the booster is drawn. The claim
 * gives everything at once; the animation that follows only shows it, card by card, and then
 * closes the popup.
 */
#include "board_view/BlockSpriteName.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "meta/ItemLog.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/gifts/WelcomeBack.h"
#include "meta/rewards/GiveRewards.h"
#include "meta/rewards/RewardFlight.h"
#include "ui/BasePopup.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr float besideMiddle = 190;
constexpr double glowFadeSeconds = 0.2, betweenRewards = 0.4, restAtEnd = 1;

const char* GetEffectName(const std::string& item)
{
    if (item == ITEMNAME::INFINITY_HEART) return "glow_heart";
    if (item == ITEMNAME::COLROW) return "glow_rocket";
    // Any other item gets the rainbow glow too.
    return item == ITEMNAME::BOMB ? "glow_bomb" : "glow_rainbow";
}

// Gives the gift for who has come back. It only closes with that.
class WelcomeBackPopup : public NonParamPopup {
    struct Reward {
        Node* card = nullptr;
        Image *icon = nullptr, *glow = nullptr;
        Label* count = nullptr;
        void Describe(Fields& fields)
        {
            fields("card", card);
            fields("icon", icon);
            fields("glow", glow);
            fields("count", count);
        }
    };

    void Describe(Fields& fields) override
    {
        fields("rewards", rewards);
        fields("moves", moves);
        fields("goClaimButton", goClaimButton);
        fields("gainEffect", gainEffect);
        fields.Action("OnClickClaim", [this] { OnClickClaim(); });
    }
    void OnWillEnter(const ScreenValue&) override
    {
        items = WelcomeBack::GetRewardItems();
        moves->SetText(moves->textKey, {std::to_string(WelcomeBack::extraMoves)});
        for (size_t i = 0; i < rewards.size(); ++i) {
            const Reward& reward = rewards[i];
            reward.card->SetActive(i < items.size());
            if (i >= items.size()) continue;
            // Centers the cards: two items get the places -0.5 and 0.5, thus x = -190 and 190, and
            // a single one stands at 0. The list has at least the lives, so the size minus one
            // cannot wrap around.
            const float place = float(i) - float(items.size() - 1) / 2;
            reward.card->Rect()->SetAnchoredPosition(
                {place * 2 * besideMiddle, reward.card->Rect()->AnchoredPosition().y});
            reward.icon->SetSprite(BlockSpriteName::GetItemName(items[i].itemName));
            reward.glow->SetSprite(GetEffectName(items[i].itemName));
            reward.count->text = CommonFunc::GetItemText(items[i]);
        }
    }
    void OnDidLeave() override { PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Ignore); }
    // Left empty, as is the next one, so that neither the close button nor a tap on the curtain
    // ends the popup without the gift.
    void OnClickClose() override {}
    void OnClickCurtain() override {}

    void OnClickClaim()
    {
        // The button can be tapped again while the animation runs, and a second claim would give
        // the gift twice.
        if (isClaimed) return;
        isClaimed = true;
        SoundHelper::Play("button_click");
        RewardFlight::BorrowCounter(items.front());  // The lives.
        // ShowPopup goes along as the callback, so that the gift is marked as given in the same
        // step. This comes before the animation, whose end the gift thus does not depend on.
        GiveRewards(items, {WHERE::WELCOME}, WelcomeBack::ShowPopup);
        StartRoutine(ClaimAnimation());
    }
    Task<> ClaimAnimation()
    {
        // The fade and the flight are not awaited, just the pause between cards. Two items take 2
        // * 0.4 + 1 = 1.8 seconds until the popup closes. The layout needs a card for each item,
        // as there is no check here.
        for (size_t i = 0; i < items.size(); ++i) {
            FadeTo(*rewards[i].glow, 0, glowFadeSeconds);
            RewardFlight{*goClaimButton, *gainEffect}.Fly(*rewards[i].card, items[i]);
            co_await Seconds(betweenRewards);
        }
        co_await Seconds(restAtEnd);
        Close();
    }

    std::vector<Reward> rewards;
    LocalizationText* moves = nullptr;
    Node* goClaimButton = nullptr;
    Particles* gainEffect = nullptr;
    std::vector<Item> items;
    bool isClaimed = false;
};
const Registered<WelcomeBackPopup> registered("WelcomeBackPopup");

}  // namespace
}  // namespace quillow
