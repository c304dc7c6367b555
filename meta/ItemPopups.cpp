// The popups about one tool of the item bar. Both are opened with it, as a UseItem.
#include <algorithm>

#include "board_view/BlockSpriteName.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "meta/Wallet.h"
#include "ui/BasePopup.h"
#include "ui/SoundHelper.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

constexpr int soldAtOnce = 3;

struct Tool {
    UseItem item;
    const char *id, *name, *description;
    int price;  // Of three.
};
constexpr Tool tools[] = {
    {UseItem::DRILL, "item_drill", "Item.Drill", "PlayPage.Drill", 1200},
    {UseItem::COL, "item_col", "Item.Column", "PlayPage.Column", 2600},
    {UseItem::ROW, "item_row", "Item.Row", "PlayPage.Row", 2600},
    {UseItem::SHUFFLE, "item_shuffle", "Item.Shuffle", "PlayPage.Shuffle", 700},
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
        tool = std::ranges::find(tools, param, &Tool::item);
        title->SetText(tool->name);
        desc->SetText(tool->description);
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
    }
    void OnClickBuy()
    {
        SoundHelper::Play("button_click");
        if (Wallet::GetItemCount("coin") < tool->price) return;
        Wallet::Gain(tool->id, soldAtOnce, "item_store.buy");
        Wallet::Use("coin", tool->price, "item_store.buy");
        Wallet::Save();
        SoundHelper::Play("useCoin");
        Close(true);
    }

    Label* price = nullptr;
};
const Registered<ItemStorePopup> store("ItemStorePopup");

}  // namespace
}  // namespace quillow
