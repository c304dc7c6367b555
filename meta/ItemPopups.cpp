// The popups about one tool of the item bar, or one booster. Both are opened with it, as a UseItem.
#include <algorithm>

#include "board_view/BlockSpriteName.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "meta/ItemLog.h"
#include "meta/Wallet.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "ui/BasePopup.h"
#include "ui/SoundHelper.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

constexpr int soldAtOnce = 3;

struct Tool {
    UseItem item;
    const char *id, *name;  // In the wallet, and in the tables of texts.
    int price;              // Of three.
};
constexpr Tool tools[] = {
    {UseItem::DRILL, "item_drill", "Drill", 1200},
    {UseItem::COL, "item_col", "Column", 2600},
    {UseItem::ROW, "item_row", "Row", 2600},
    {UseItem::SHUFFLE, "item_shuffle", "Shuffle", 700},
    {UseItem::BOOSTER_COLROW, "booster_colrow", "Rocket", 700},
    {UseItem::BOOSTER_BOMB, "booster_bomb", "Bomb", 1000},
    {UseItem::BOOSTER_POP, "booster_pop", "Windmill", 1200},
};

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
        const auto* found = std::ranges::find(tools, param, &Tool::item);
        tool = found == std::end(tools) ? tools : found;
        title->SetText(std::string("Item.") + tool->name);
        desc->SetText(GetNode().name + "." + tool->name);
        icon->SetSprite(BlockSpriteName::GetItemName(tool->id));
    }
    void OnEscape() override { Close(); }

    const Tool* tool = tools;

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

// Sells three of it. Answers true when they were bought.
class ItemStorePopup : public ToolPopup {
    void Describe(Fields& fields) override
    {
        ToolPopup::Describe(fields);
        fields("price", price);
        fields.Action("OnClickBuy", [this] { OnClickBuy(); });
    }
    void OnWillEnter(const ScreenValue& given) override
    {
        ToolPopup::OnWillEnter(given);
        price->text = std::to_string(tool->price);
        isSold = false;
        OverlayManager::Show("PlayPopupOverlay",
                             PlayPopupOverlay::Param{.IsHeartInfoActive = false, .IsCoinInfoActive = true});
        if (auto* counters = PlayPopupOverlay::Instance()) counters->coinStatus->SetWillBlockStoreButton(true);
    }
    void OnWillLeave() override { PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Ignore); }
    void OnClickBuy()
    {
        SoundHelper::Play("button_click");
        if (isSold || Wallet::GetItemCount("coin") < tool->price) return;
        isSold = true;  // It takes a moment to close.
        Wallet::Grant([&] {
            Wallet::Gain(tool->id, soldAtOnce, "item_store.buy");
            Wallet::Use("coin", tool->price, "item_store.buy");
        });
        FirebaseEvent::EventEarn(tool->id, soldAtOnce, "store", "coin");
        FirebaseEvent::EventSpend("coin", tool->price, tool->id);
        CoinwickLogger::ExchangeLog(WHERE::ITEMSHOP, "coin", tool->price, tool->id, soldAtOnce);
        LogBoughtItem(tool->id);
        OverlayStatusInfo::GetWalletItemCountAndUpdateAllStatusTextUI();
        SoundHelper::Play("useCoin");
        Close(true);
    }

    Label* price = nullptr;
    bool isSold = false;
};
const Registered<ItemStorePopup> store("ItemStorePopup");

}  // namespace
}  // namespace quillow
