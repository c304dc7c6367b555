/*
 * Draws the contents of a chest, gives them to the player and runs the popup in which it is
 * opened. The tap on open chooses the rewards, gives them at once and only then shows the cards;
 * the tap on claim merely flies the cards away and closes. ChooseRewardItems has to run before
 * Give, which marks the first chest as opened and so changes what is drawn. A second, smaller
 * popup tells at which level a chest can be opened.
 */
#include "meta/rewards/RewardChestPopup.h"

#include <algorithm>
#include <span>

#include "engine/data/Random.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Tween.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "meta/HeartSystem.h"
#include "meta/ItemLog.h"
#include "meta/PlannerBuild.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/gifts/PostSystem.h"
#include "meta/rewards/GiveRewards.h"
#include "meta/rewards/PrizeChest.h"
#include "meta/rewards/RewardFlight.h"
#include "ui/BasePopup.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// One entry of a draw: an item, its weight, and the flag in the player's record that must be set
// before it can come up.
struct ChestRate {
    const char* item;
    int rate;
    bool TutorialRecord::*isUnlocked = nullptr;  // None: it is there from the start.
};
constexpr ChestRate firstRates[] = {{ITEMNAME::COLROW, 45}, {ITEMNAME::BOMB, 35}, {ITEMNAME::POP, 20}};
// These are weights: all seven add up to 100, but locked or chosen ones drop out and the rest
// share what is left. With the last four locked the sum is 46.
constexpr ChestRate laterRates[] = {
    {ITEMNAME::COLROW, 17},
    {ITEMNAME::BOMB, 15},
    {ITEMNAME::POP, 14},
    {ITEMNAME::DRILL, 14, &TutorialRecord::isUnlockHammer},
    {ITEMNAME::ROLLER, 12, &TutorialRecord::isUnlockFirerocketRow},
    {ITEMNAME::TOOLBOX, 12, &TutorialRecord::isUnlockFirerocketCol},
    {ITEMNAME::PAINT, 16, &TutorialRecord::isUnlockShuffle},
};
constexpr int coinsOfPackage[] = {200, 250, 300, 350, 400, 500};  // The last one counts for all that follow.
constexpr int firstHearts = 5, unlimitedMinutes = 30;
constexpr int fewHearts = 4;                    // Who has less, those in the inbox included, gets unlimited ones.
const StringPref firstChest("FirstStarchest");  // There once it was opened.

constexpr double claimGrowSeconds = 0.3;

// One that the player can use, and that isn't chosen yet.
Item GetRandomItem(std::span<const ChestRate> rates, const std::vector<Item>& chosen)
{
    const TutorialRecord known = Root::Data()->tutorialdata.Record();
    // A weight of 0 can't win: the draw starts at 1, and an entry wins only by bringing it down to
    // 0 or less.
    const auto rateOf = [&](const ChestRate& entry) {
        const bool isChosen = std::ranges::find(chosen, entry.item, &Item::itemName) != chosen.end();
        return isChosen || (entry.isUnlocked && !(known.*entry.isUnlocked)) ? 0 : entry.rate;
    };
    // Must end above 0, or find_if hits nothing and there is no entry to return. The first three
    // items need no unlocking and at most one item is chosen before, so at least 29 is left.
    int sum = 0;
    for (const ChestRate& entry : rates) sum += rateOf(entry);
    // Each entry takes its weight off the number drawn until nothing is left. With COLROW chosen
    // and the last four locked the sum is 29; a 20 falls to 5 at BOMB and to -9 at POP, so POP is
    // picked.
    int drawn = gameRandom.Between(1, sum);
    const auto* picked =
        std::ranges::find_if(rates, [&](const ChestRate& entry) { return (drawn -= rateOf(entry)) <= 0; }).base();
    return {picked->item, 1};
}

}  // namespace

std::vector<Item> RewardChestPopup::ChooseRewardItems(int levelIndex)
{
    // Later episodes keep the last amount: index 7 is cut to 5, which gives 500.
    const size_t package = std::min(size_t(PlannerBuild::GetPackageIndex(levelIndex)), std::size(coinsOfPackage) - 1);
    const Item coins{ITEMNAME::COIN, coinsOfPackage[package]};
    // The first chest draws from the short list, and its plain hearts go to the inbox in Give.
    if (!firstChest.IsSet()) return {GetRandomItem(firstRates, {}), coins, {ITEMNAME::HEART, firstHearts}};
    const Item item = GetRandomItem(laterRates, {});
    // Each post counts as one, whatever it holds. Two hearts and one post make 3 and bring
    // unlimited hearts; with two posts it is 4, and a second item comes instead.
    if (HeartSystem::HeartCount() + int(PostSystem::Posts().size()) < fewHearts)
        return {item, coins, {ITEMNAME::INFINITY_HEART, unlimitedMinutes}};
    // The first item is passed as chosen, so the two differ.
    return {item, GetRandomItem(laterRates, {item}), coins};
}

int RewardChestPopup::GetCoinAmount()
{
    // The index runs from 0 to 4. Index 2, at 20 percent, gives 20 * 3 = 60.
    return 20 * (1 + CommonFunc::GetChanceIndex({24, 22, 20, 18, 16}));  // Percent.
}

// Splits off plain hearts, which become posts in the inbox. All else, unlimited hearts included,
// goes through GiveRewards.
void RewardChestPopup::Give(const std::vector<Item>& rewards, int levelIndex)
{
    std::vector<Item> hearts, others;
    std::ranges::partition_copy(rewards, std::back_inserter(hearts), std::back_inserter(others),
                                [](const Item& reward) { return reward.itemName == ITEMNAME::HEART; });
    GiveRewards(others,
                {.where = WHERE::PACKAGE_REWARD,
                 .inWallet = "level_reward",
                 .placement = WHERE::PACKAGE_REWARD,
                 .isChest = true},
                [&] {
                    // The callback holds hearts and levelIndex by reference, so it has to run
                    // before GiveRewards returns. CoReward relies on that as well when it counts
                    // the posts right after Give.
                    for (const auto& [id, count] : hearts) PostSystem::AddPost(id, count, "Package Reward");
                    // Only its presence matters to ChooseRewardItems, not the text.
                    firstChest.Set("false");
                    PlannerBuild::SetPackageRewardState(levelIndex, 1);
                });
}

namespace {

class RewardChestPopupHandler : public BasePopup<RewardChestPopup::Param> {
    void Describe(Fields& fields) override
    {
        fields("blocker", blocker);
        fields("root", root);
        fields("title", title);
        fields("inboxNote", inboxNote);
        fields("btnOpen", btnOpen);
        fields("btnClaim", btnClaim);
        fields("gainEffect", gainEffect);
        fields("chestHandler", chestHandler);
        fields.Action("OnClickOpen", [this] { OnClickOpen(); });
        fields.Action("OnClickClaim", [this] { OnClickClaim(); });
    }
    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        SoundHelper::Play("clear_level_arrive");
        RewardFlight::HideCounters();
        // Stays at nothing until CoReward lets it grow, after the chest has opened.
        btnClaim->SetLocalScale({0, 0, 1});
        root->SetActive(false);
    }
    void OnDidEnter(const ScreenValue&) override { root->SetActive(true); }
    void OnDidLeave() override { PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Ignore); }
    void OnClickClose() override {}  // The way out leads through the chest.
    void OnClickCurtain() override {}

    void OnClickOpen()
    {
        // The first opening fills the list. Without this test a further tap would draw and give a
        // second set.
        if (!rewards.empty()) return;
        SoundHelper::Play("button_click");
        StartRoutine(CoReward());
    }
    Task<> CoReward()
    {
        btnOpen->SetActive(false);
        title->SetActive(false);
        rewards = RewardChestPopup::ChooseRewardItems(param.LevelIndex);
        // Compared with the number after Give to learn whether hearts went to the inbox, which
        // decides about the note.
        const size_t posts = PostSystem::Posts().size();
        RewardChestPopup::Give(rewards, param.LevelIndex);
        const bool isAnyPosted = PostSystem::Posts().size() > posts;
        // From here on all is show, as the rewards were given above.
        co_await chestHandler->Open(rewards);
        inboxNote->SetActive(isAnyPosted);
        RewardFlight::ShowCounters();
        ScaleTo(*btnClaim, 1, claimGrowSeconds).SetEase(Ease::OutBack);
    }
    void OnClickClaim()
    {
        SoundHelper::Play("button_click");
        // Goes up before the cards fly and is not taken down here, since the popup closes
        // afterwards.
        blocker->SetActive(true);
        StartRoutine(CoGainAnimation());
    }
    Task<> CoGainAnimation()
    {
        // The button and the particles serve the rewards that have no counter to fly to.
        co_await chestHandler->Claim(rewards, {btnClaim, gainEffect});
        Close(true);
    }

    Node *blocker = nullptr, *root = nullptr, *title = nullptr, *inboxNote = nullptr, *btnOpen = nullptr,
         *btnClaim = nullptr;
    Particles* gainEffect = nullptr;
    PrizeChest* chestHandler = nullptr;
    std::vector<Item> rewards;  // None until it is open.
};
const Registered<RewardChestPopupHandler> chest("RewardChestPopup");

// Tells when a chest can be opened.
class PackageRewardPopupHandler : public BasePopup<PackageRewardPopup::Param> {
    void Describe(Fields& fields) override
    {
        fields("textContent", textContent);
        fields.Action("OnClickContinue", [this] { CloseByClick(false); });
    }
    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        // Levels are indexed from 0 but told from 1: index 9 reads as 10.
        textContent->SetText("PackageRewardPopup.Text", {std::to_string(param.endLevelIndex + 1)});
    }
    void OnClickClose() override { CloseByClick(true); }
    void OnClickCurtain() override { Close(true); }

    LocalizationText* textContent = nullptr;
};
const Registered<PackageRewardPopupHandler> notYet("PackageRewardPopup");

}  // namespace
}  // namespace quillow
