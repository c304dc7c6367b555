/*
 * Keeps which start boosters are chosen before a level, and draws them in their slots. Open clears
 * the choices and brings back a booster won by video; clicks then toggle a choice or lead to the
 * store. CoPlay checks for a life, may offer a free booster, and hands the choices over. The won
 * booster lives in FreeBoosterPopup::waitingBooster, outside this object, which is why it outlasts
 * the popup.
 */
#include "play_page/BoosterRootPartsHandler.h"

#include "analytics/logs/CoinwickLogger.h"
#include "engine/scene/Node.h"
#include "foundation/Root.h"
#include "meta/HeartSystem.h"
#include "meta/MessageSystem.h"
#include "meta/PlayerState.h"
#include "meta/Tool.h"
#include "meta/Wallet.h"
#include "meta/prompts/FreeBoosterPopup.h"
#include "play_page/BoosterSlot.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<BoosterRootPartsHandler> registered("BoosterRootPartsHandler");

constexpr UseItem inStore[] = {UseItem::BOOSTER_COLROW, UseItem::BOOSTER_BOMB, UseItem::BOOSTER_POP};

}  // namespace

void BoosterRootPartsHandler::Describe(Fields& fields)
{
    fields("selectBoosterDesc", selectBoosterDesc);
    fields("items", items);
    fields.Action("OnClickRowCol", [this] { OnClickBooster(0); });
    fields.Action("OnClickBomb", [this] { OnClickBooster(1); });
    fields.Action("OnClickPop", [this] { OnClickBooster(2); });
}

bool BoosterRootPartsHandler::IsUnlocked()
{
    // Counts as locked while there is no data.
    DataRoot* data = Root::Data();
    return data && data->tutorialdata.Record().isShowedTutorial;
}

bool BoosterRootPartsHandler::IsRewardBoosterLeft()
{
    return FreeBoosterPopup::waitingBooster.Get(-1) != -1;
}

void BoosterRootPartsHandler::Open(const ReadyParams& opened)
{
    param = opened;
    // Choices of the last opening must go before the waiting booster is selected.
    boosters = {};
    SelectWaitingBooster();
    selectBoosterDesc->SetActive(!param.level->isHardLevel);
    ShowBoosters();
    // Something granted while the popup is open can change the counts. Assigning also ends the
    // subscription of an earlier Open.
    changing = PlayerState::onGranted.Subscribe([this] { ShowBoosters(); });
}

void BoosterRootPartsHandler::SelectWaitingBooster()
{
    // -1, for none, turns into the largest size_t, so the one comparison below rejects it along
    // with any slot that is too high.
    const auto won = size_t(FreeBoosterPopup::waitingBooster.Get(-1));
    if (won < boosters.chosen.size()) boosters.chosen[won] = BoosterType::VIDEO;
}

void BoosterRootPartsHandler::ShowBoosters()
{
    for (size_t i = 0; i < items.size(); ++i) {
        if (IsUnlocked())
            items[i]->Show(boosters.chosen[i], Wallet::GetItemCount(StartBoosters::ids[i]));
        else
            items[i]->ShowLock();
    }
}

void BoosterRootPartsHandler::EarnVideoBoosterItem(int slot, const std::string& where)
{
    // Replaces a choice of an owned item in this slot.
    boosters.chosen[size_t(slot)] = BoosterType::VIDEO;
    FreeBoosterPopup::waitingBooster.Set(slot);
    // Written out at once, so the reward isn't left waiting for a later save.
    Preferences::Flush();
    CoinwickTransactionLogger().SendInventoryLog(CoinwickStatus::EARN_AD, where, StartBoosters::ids[size_t(slot)], 1);
    ShowBoosters();
}

void BoosterRootPartsHandler::OnClickBooster(size_t slot)
{
    if (!IsUnlocked())
        return MessageSystem::ShowMessage(MessageSystem::MessageType::MustOpenLevel,
                                          std::to_string(Tool::boosterLevel));
    BoosterType& choice = boosters.chosen[slot];
    // A booster won by video can't be deselected.
    if (choice == BoosterType::VIDEO) return;
    SoundHelper::Play("button_click");
    // With none in stock there is nothing to toggle, so the click opens the store instead.
    if (!Wallet::Has(StartBoosters::ids[slot])) {
        StartRoutine(CoBuy(slot));
        return;
    }
    choice = choice == BoosterType::NONE ? BoosterType::ITEM : BoosterType::NONE;
    ShowBoosters();
}

Task<> BoosterRootPartsHandler::CoBuy(size_t slot)
{
    const ScreenValue answer = co_await PopupManager::ShowAsync("ItemStorePopup", inStore[slot]);
    // A popup closed without an answer counts as no purchase and leaves the choice alone.
    if (answer.Or(false)) boosters.chosen[slot] = BoosterType::ITEM;
    ShowBoosters();
}

Task<std::optional<ReadyResult>> BoosterRootPartsHandler::CoPlay(std::string where)
{
    SoundHelper::Play("button_click");
    if (!HeartSystem::HasHeart()) {
        PopupManager::Show("HeartStorePopup");
        co_return std::nullopt;
    }
    // Copied before the offer. A booster won there is put into `free` of this copy, not among the
    // chosen ones.
    ReadyResult result = GetResult(true);
    // Stages count from 0 here: with a boosterLevel of 10, stage 9 is the first to get the offer.
    const bool isOffered =
        param.level->stage + 1 >= Tool::boosterLevel && !param.isNext && FreeBoosterPopup::IsShowTime();
    if (isOffered && (co_await PopupManager::ShowAsync("FreeBoosterPopup")).Or(false)) {
        // Relies on the popup having set waitingBooster before it answers true, since the value is
        // used as an index.
        const int won = FreeBoosterPopup::waitingBooster.Get(-1);
        CoinwickTransactionLogger().SendInventoryLog(CoinwickStatus::EARN_AD, where, StartBoosters::ids[size_t(won)],
                                                     1);
        result.boosters.free = won;
    }
    // The offer may have been open for a while, so the check at the top no longer holds.
    if (HeartSystem::HasHeart()) co_return result;
    // Unlimited time has ended meanwhile.
    SelectWaitingBooster();
    // The booster just won now shows as chosen, and goes along at the next try.
    ShowBoosters();
    co_await PopupManager::ShowWhenFree("HeartStorePopup");
    co_return std::nullopt;
}

}  // namespace quillow
