/*
 * Shows a reward that the wallet holds already and lets the counter catch up with it. Params
 * settles the kind of reward from the counter or the item; the popup then holds the counter back,
 * picks one of three RewardAnimHandlers and awaits its animation. At the end it refreshes the
 * counters and closes itself. The counter is tested before each use, as a popup can also come
 * without one.
 */
#include "meta/rewards/RewardAnimPopup.h"

#include "board_view/BlockSpriteName.h"
#include "foundation/Item.h"
#include "meta/Wallet.h"
#include "meta/counters/OverlayStatusInfo.h"
#include "meta/rewards/RewardAnimHandler.h"
#include "ui/BasePopup.h"
#include "ui/widgets/TouchBlockers.h"

namespace quillow {
namespace {

using AnimType = RewardAnimPopup::RewardAnimType;

constexpr double lastBeat = 0.3;  // Seconds. Of the counter, with the last coin.

// Nobody taps anything before the reward is there.
struct TouchBlock {
    // Bound to a scope in the routine, so the blocker goes down again even when the animation
    // throws.
    TouchBlock() { UIBlocker::Instance().SetActive(true); }
    ~TouchBlock() { UIBlocker::Instance().SetActive(false); }
};

class RewardAnimPopupHandler : public BasePopup<RewardAnimPopup::Params> {
    void Describe(Fields& fields) override
    {
        fields("heartAnimHandler", heartAnimHandler);
        fields("coinAnimHandler", coinAnimHandler);
        fields("gameItemAnimHandler", gameItemAnimHandler);
    }
    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        // Comes before the routine, as hearts count up from the number set here.
        if (param.statusInfo) KeepOldNumber(*param.statusInfo.Get());
        StartRoutine(PlayAnimAsync());
    }
    // Neither the close button nor the curtain ends the popup; PlayAnimAsync does.
    void OnClickClose() override {}
    void OnClickCurtain() override {}

    // The wallet has the reward already; the counter gets it with the icons.
    void KeepOldNumber(OverlayStatusInfo& counter) const
    {
        counter.IsDelayCountOnEnable = true;
        counter.SetIsLinkedOnWalletCallbackFromNow(false);
        // With 350 coins in the wallet and 100 of them new, the counter reads 250 until the icons
        // land.
        if (param.type != AnimType::ONEITEM)
            counter.UpdateTextUI(Wallet::GetItemCount(counter.StatusStoreKey()) - param.itemCount);
    }

    Task<> PlayAnimAsync()
    {
        RewardAnimHandler& handler = param.type == AnimType::HEART  ? *heartAnimHandler
                                     : param.type == AnimType::COIN ? *coinAnimHandler
                                                                    : *gameItemAnimHandler;
        // Set before the animation, which tells by the sprite whether the count means minutes.
        if (param.type == AnimType::ONEITEM) handler.InitItemSprite(param.itemSpriteName);
        handler.GetNode().SetActive(true);
        {
            const TouchBlock block;
            co_await handler.ShowRewardAnim(param.type, param.statusInfo, param.itemCount);
            // Still inside the scope, so taps stay blocked during this beat too.
            if (param.type == AnimType::COIN) co_await Seconds(lastBeat);
        }
        handler.GetNode().SetActive(false);
        // Tested again, since the counter may have gone while the animation ran.
        if (param.statusInfo) param.statusInfo->IsDelayCountOnEnable = false;
        OverlayStatusInfo::GetWalletItemCountAndUpdateAllStatusTextUI();
        Close();
    }

    RewardAnimHandler* heartAnimHandler = nullptr;
    RewardAnimHandler* coinAnimHandler = nullptr;
    RewardAnimHandler* gameItemAnimHandler = nullptr;
};

// PopupManager::Queue is given this name.
const Registered<RewardAnimPopupHandler> registered("RewardAnimPopup");

}  // namespace

// A given type wins, and NONE asks the counter. The parameter hides the member of the same name,
// so the test reads what the caller passed.
RewardAnimPopup::Params::Params(OverlayStatusInfo* status, int count, std::string spriteName, AnimType type)
    : type(type == AnimType::NONE ? GetAnimType(status) : type),
      statusInfo(status),
      itemCount(count),
      itemSpriteName(std::move(spriteName))
{
}

// Does not yield HEART: plain hearts are shown as a single item here.
RewardAnimPopup::Params::Params(OverlayStatusInfo* status, const Item& reward)
    : Params(status, reward.itemCount, BlockSpriteName::GetItemName(reward.itemName),
             reward.itemName == ITEMNAME::COIN ? AnimType::COIN : AnimType::ONEITEM)
{
}

// No counter means ONEITEM, the one kind for which MakeFlight sets a target of its own.
AnimType RewardAnimPopup::Params::GetAnimType(const OverlayStatusInfo* status)
{
    const std::string_view item = status ? status->StatusStoreKey() : "";
    return item == ITEMNAME::HEART ? AnimType::HEART : item == ITEMNAME::COIN ? AnimType::COIN : AnimType::ONEITEM;
}

}  // namespace quillow
