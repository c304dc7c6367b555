// The popups about one tool of the item bar, or one booster, which they are opened with, and the shop.
#include "board_view/BlockSpriteName.h"
#include "engine/data/Log.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Item.h"
#include "foundation/Root.h"
#include "meta/CoinPrice.h"
#include "meta/ItemLog.h"
#include "meta/MessageSystem.h"
#include "meta/PlayerState.h"
#include "meta/Tool.h"
#include "meta/Wallet.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/rewards/GiveRewards.h"
#include "meta/rewards/RewardAnimPopup.h"
#include "ui/BasePopup.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// Both the number put into the wallet and the number the reward animation shows. `Tool::price`
// already covers all three, so it is not multiplied by this.
constexpr int soldAtOnce = 3;

// The shared front of the popups about one tool: it finds the tool's row and fills in the texts
// and the icon. A derived class calls this `OnWillEnter` before its own work, since `tool` is null
// until then.
class ToolPopup : public BasePopup<UseItem> {
protected:
    void Describe(Fields& fields) override
    {
        fields("title", title);
        fields("desc", desc);
        fields("icon", icon);
    }
    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        // Comes after the base class has handled `given`. An item without a row gets the first row
        // of the table, so `tool` is not null from here on.
        tool = &Tool::Of(param);
        title->SetText(std::string("Item.") + tool->name);
        // The key starts with the node's name, so that each popup has its own words for the same
        // tool. A node named "ItemStorePopup" shows "ItemStorePopup.Drill" for the drill.
        desc->SetText(GetNode().name + "." + tool->name);
        icon->SetSprite(BlockSpriteName::GetItemName(tool->id));
    }
    void OnEscape() override { Close(); }

    const Tool* tool = nullptr;

private:
    LocalizationText* title = nullptr;
    LocalizationText* desc = nullptr;
    Image* icon = nullptr;
};

// Introduces a tool that can be used from now on.
class ItemUnlockPopup : public ToolPopup {
    void OnWillEnter(const ScreenValue& given) override
    {
        ToolPopup::OnWillEnter(given);
        SoundHelper::Play("unlock_popup");
    }
};
const Registered<ItemUnlockPopup> unlock("ItemUnlockPopup");

// The coins above lead to the shop, and it to the popups that sell a tool: none of them opens once more above itself.
std::shared_ptr<const void> CloseShopAbove()
{
    // Without an overlay there is nothing to close, and the caller holds null.
    const PlayPopupOverlay* counters = PlayPopupOverlay::Instance();
    return counters ? counters->coinStatus->CloseStore() : nullptr;
}

// Sells three of it. Answers true when they were bought.
class ItemStorePopupHandler : public ToolPopup {
    void Describe(Fields& fields) override
    {
        ToolPopup::Describe(fields);
        fields("price", price);
        fields.Action("OnClickBuy", [this] { OnClickBuy(); });
    }
    void OnWillEnter(const ScreenValue& given) override
    {
        ToolPopup::OnWillEnter(given);
        price->Show(tool->price);
        // Cleared on each entry, or an earlier purchase would block this one.
        isSold = false;
        // Has to be asked before the overlay is shown in the next line. Afterwards the answer
        // would no longer tell whether a popup below had the counters already.
        hadCounters = PlayPopupOverlay::Instance();
        OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param{.IsHeartInfoActive = false});
        // Goes through the instance of the overlay, so it follows the call that shows it. Earlier
        // there might be none, and nothing would be closed.
        closedShop = CloseShopAbove();
    }
    void OnWillLeave() override
    {
        // Rests on what was found on entering: if the counters were there before this popup, the
        // one below still needs them.
        PlayPopupOverlay::CloseWhenPopupDidLeave(hadCounters ? PlayPopupOverlay::OtherPopups::Keep
                                                             : PlayPopupOverlay::OtherPopups::Ignore);
    }
    // Let go only when the popup has gone, not in `OnWillLeave`, so that the hold also covers the
    // time it takes to close.
    void OnDidLeave() override { closedShop = nullptr; }
    void OnClickBuy()
    {
        SoundHelper::Play("button_click");
        // With too few coins the click ends here, after its sound. A balance equal to the price is
        // enough, and so is an unlimited one.
        if (isSold || !Wallet::Has(ITEMNAME::COIN, tool->price)) return;
        isSold = true;  // It takes a moment to close.
        // The price passed on is the number that `price` was given on entering, so the player pays
        // what he saw.
        SellItem({tool->id, soldAtOnce},
                 {.where = WHERE::ITEMSHOP, .inWallet = "item_store.buy", .price = tool->price});
        LogBoughtItem(tool->id);
        SoundHelper::Play("useCoin");
        // This answer reaches the callback in `ShopCard::OnClick`, which then plays the reward.
        // `OnEscape` closes without an answer, and that counts as no purchase.
        Close(true);
    }

    CoinPrice* price = nullptr;
    bool isSold = false;
    bool hadCounters = false;  // The popup below shows them, too.
    // Only its lifetime matters here: it is held from entering until the popup has left.
    std::shared_ptr<const void> closedShop;
};
const Registered<ItemStorePopupHandler> store("ItemStorePopup");

// Leads to the popup that sells the tool: a card in the shop.
class ShopCard : public Component {
    void Describe(Fields& fields) override
    {
        fields("item", id);
        fields("title", title);
        fields("icon", icon);
        fields("price", price);
        fields("offer", offer);
        fields("lock", lock);
        fields.Action("OnClick", [this] { OnClick(); });
    }
    void Enabled() override
    {
        // `Find` and not `Of`: an unknown id must give null here, not the first tool of the table.
        // The card then hides itself, and logs only if it has an id at all.
        tool = Tool::Find(id);
        if (!tool) {
            if (!id.empty()) LogError(std::string("The shop sells tools and boosters, and no ") + id);
            return GetNode().SetActive(false);
        }
        title->SetText(std::string("Item.") + tool->name);
        icon->SetSprite(BlockSpriteName::GetItemName(tool->id));
        price->text = std::to_string(tool->price);
        ShowLock();
        // The callback holds `this`, so the subscription ends in `Disabled`. What was unlocked
        // while the card was off is caught by the call of `ShowLock` just before.
        changing = PlayerState::onUnlocked.Subscribe([this] { ShowLock(); });
    }
    void Disabled() override { changing.reset(); }
    void ShowLock() const
    {
        offer->SetActive(IsUnlocked());
        lock->SetActive(!IsUnlocked());
    }
    bool IsUnlocked() const
    {
        DataRoot* data = Root::Data();
        // Without data the tool counts as locked. `OnClick` then takes its other branch, where
        // `UnlockLevel` copes with null.
        return data && tool->IsUnlocked(*data);
    }
    void OnClick() const
    {
        if (IsUnlocked()) {
            SoundHelper::Play("button_click");
            // The callback keeps the id and not the card, which may be gone when the answer comes.
            // The id points into the static table of tools, so it stays valid.
            return PopupManager::Show("ItemStorePopup", tool->item, [sold = tool->id](const ScreenValue& answer) {
                if (!answer.Or(false)) return;
                PopupManager::Show("RewardAnimPopup", RewardAnimPopup::Params(nullptr, {sold, soldAtOnce}));
            });
        }
        // The level takes the place of "{0}" in the message. For a booster it is `boosterLevel`,
        // 7.
        MessageSystem::ShowMessage(MessageSystem::MessageType::MustOpenLevel,
                                   std::to_string(tool->UnlockLevel(Root::Data())));
    }

    std::string id;
    LocalizationText* title = nullptr;
    Image* icon = nullptr;
    Label* price = nullptr;
    Node *offer = nullptr, *lock = nullptr;
    const Tool* tool = nullptr;
    Subscription changing;
};
const Registered<ShopCard> card("ShopCard");

// What coins are for, and where they come from. Opened where they are short.
class ShopPopup : public NonParamPopup {
    // Does not show the overlay itself. If none is there, the hold is null.
    void OnWillEnter(const ScreenValue&) override { closedShop = CloseShopAbove(); }
    void OnDidLeave() override { closedShop = nullptr; }

    std::shared_ptr<const void> closedShop;
};
const Registered<ShopPopup> shop("ShopPopup");

}  // namespace
}  // namespace quillow
