// The popups about one tool of the item bar, or one booster, which they are opened with, and the shop.
#include <algorithm>

#include "board_view/BlockSpriteName.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Root.h"
#include "meta/CoinPrice.h"
#include "meta/ItemLog.h"
#include "meta/MessageSystem.h"
#include "meta/PlannerBuild.h"
#include "meta/PlayerState.h"
#include "meta/Tool.h"
#include "meta/Wallet.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/daily/DailyMission.h"
#include "meta/daily/DailyReward.h"
#include "meta/daily/DailySpin.h"
#include "meta/rewards/RewardAnimPopup.h"
#include "meta/rewards/RewardChestPopup.h"
#include "ui/BasePopup.h"
#include "ui/PageHandler.h"
#include "ui/PageManager.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr int soldAtOnce = 3;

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
        tool = &Tool::Of(param);
        title->SetText(std::string("Item.") + tool->name);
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
OverlayStatusInfo::Hold CloseShopAbove()
{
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
        isSold = false;
        hadCounters = PlayPopupOverlay::Instance();
        OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param{.IsHeartInfoActive = false});
        closedShop = CloseShopAbove();
    }
    void OnWillLeave() override
    {
        PlayPopupOverlay::CloseWhenPopupDidLeave(hadCounters ? PlayPopupOverlay::OtherPopups::Keep
                                                             : PlayPopupOverlay::OtherPopups::Ignore);
    }
    void OnDidLeave() override { closedShop = nullptr; }
    void OnClickBuy()
    {
        SoundHelper::Play("button_click");
        if (isSold || !CoinPrice::CanPay(tool->price)) return;
        isSold = true;  // It takes a moment to close.
        SellItem({tool->id, soldAtOnce},
                 {.where = WHERE::ITEMSHOP, .inWallet = "item_store.buy", .price = tool->price});
        LogBoughtItem(tool->id);
        SoundHelper::Play("useCoin");
        Close(true);
    }

    CoinPrice* price = nullptr;
    bool isSold = false;
    bool hadCounters = false;  // The popup below shows them, too.
    OverlayStatusInfo::Hold closedShop;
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
        tool = Tool::Find(id);
        if (!tool) {
            if (!id.empty()) LogError(std::string("The shop sells tools and boosters, and no ") + id);
            return GetNode().SetActive(false);
        }
        title->SetText(std::string("Item.") + tool->name);
        icon->SetSprite(BlockSpriteName::GetItemName(tool->id));
        price->text = std::to_string(tool->price);
        ShowLock();
        changing = PlayerState::Follow(PlayerState::Part::Unlocked, [this] { ShowLock(); });
    }
    void Disabled() override { changing.reset(); }
    void ShowLock() const
    {
        offer->SetActive(IsUnlocked());
        lock->SetActive(!IsUnlocked());
    }
    bool IsUnlocked() const  // Also while the level that teaches it waits.
    {
        DataRoot* data = Root::Data();
        return data && (tool->IsUnlocked(*data) || tool->UnlockLevel(data) <= PlannerBuild::CurrentLevelNumber());
    }
    void OnClick() const
    {
        if (IsUnlocked()) {
            SoundHelper::Play("button_click");
            return PopupManager::Show("ItemStorePopup", tool->item, [sold = tool->id](const ScreenValue& answer) {
                if (!answer.Or(false)) return;
                PopupManager::Show("RewardAnimPopup", RewardAnimPopup::Params(nullptr, {sold, soldAtOnce}));
            });
        }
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

// A line in the shop: where coins come from, and from which level on while the player has not reached it. It goes once
// none will come from there.
class CoinSource : public Component {
    void Describe(Fields& fields) override
    {
        fields("source", source);
        fields("level", level);
        fields.Action("OnClickSource", [this] { OnClick(); });
    }
    void Created() override
    {
        level->SetText("ShopPopup.FromLevel", {std::to_string(Find().firstLevel)});
        ShowIfAny();
        changing = PlayerState::onChange.Subscribe([this](PlayerState::Part) { ShowIfAny(); });
    }
    void Enabled() override { level->GetNode().SetActive(PlannerBuild::CurrentLevelNumber() < Find().firstLevel); }
    void ShowIfAny() const { GetNode().SetActive(Find().hasMore); }
    // Leads there, or tells of it: the shop opens in levels, too.
    void OnClick() const
    {
        SoundHelper::Play("button_click");
        const Source from = Find();
        if (from.name == "EpisodeChest" && !from.isDue) {
            const int last = PlannerBuild::GetEndLevelIndex(PlannerBuild::CurrentLevelNumber() - 1);
            PopupManager::Show("PackageRewardPopup", PackageRewardPopup::Param{last});
        } else if (level->GetNode().IsActiveSelf()) {
            MessageSystem::ShowMessage(MessageSystem::MessageType::MustOpenLevel, std::to_string(from.firstLevel));
        } else if (from.isDue && !IsInLevel()) {
            PopupManager::Show(from.popup, from.given);
        } else if (from.hasPrize) {
            MessageSystem::ShowMessage(MessageSystem::MessageType::GoToTheHome);
        } else if (from.isDue && from.name == "DailyMission") {
            MessageSystem::ShowMessage(DailyMission::CurrMission()->Text());
        } else if (!Device::Get().facts.hasNetwork && from.name != "DailySpin") {  // Only the wheel turns without one.
            MessageSystem::ShowMessage(MessageSystem::MessageType::NetworkIsUnstable);
        } else {
            MessageSystem::ShowMessage(LocalizationHelper::GetString("Common.Tomorrow"));
        }
    }

    struct Source {
        std::string_view name;
        int firstLevel = 0;
        bool hasMore = true;
        bool isDue = false;           // There is something in it now,
        bool hasPrize = false;        // and it only wants to be taken.
        const char* popup = nullptr;  // That opens at home.
        ScreenValue given = {};
    };
    static bool IsInLevel()
    {
        const PageHandler* page = PageManager::CurrentPage();
        return page && page->GetNode().name == "PlayPage";
    }
    Source Find() const
    {
        const int chest = PlannerBuild::FindReadyChest();
        const bool hasSpin = DailySpin::IsDailySpin(), hasFreeSpin = hasSpin && DailySpin::IsFreeSpin();
        const Source sources[] = {
            {"EpisodeChest", PlannerBuild::GetLevelCount(0), HasChest(), chest >= 0, chest >= 0, "RewardChestPopup",
             RewardChestPopup::Param{chest}},
            {"DailyReward", DailyReward::OpenLevel + 1, DailyReward::Index() < DailyReward::dayCount},
            {"DailySpin", DailySpin::OpenLevel + 1, !IsInLevel() || !hasSpin || hasFreeSpin, hasSpin, hasFreeSpin,
             "DailySpinPopup"},
            {"DailyMission", DailyMission::OpenLevel + 1, true, DailyMission::IsDailyMission(), DailyMission::IsClear(),
             "DailyMissionPopup"},
        };
        const auto* found = std::ranges::find(sources, source, &Source::name);
        return found != std::end(sources) ? *found : Source();
    }
    static bool HasChest()
    {
        for (int episode = 0; episode < PlannerBuild::PackageCount(); ++episode)
            if (PlannerBuild::GetPackageRewardState(PlannerBuild::GetStartLevelIndex(episode)) == 0) return true;
        return false;
    }

    std::string source;
    LocalizationText* level = nullptr;
    Subscription changing;
};
const Registered<CoinSource> coinSource("CoinSource");

// What coins are for, and where they come from. Opened where they are short.
class ShopPopup : public NonParamPopup {
    void OnWillEnter(const ScreenValue&) override { closedShop = CloseShopAbove(); }
    void OnDidLeave() override { closedShop = nullptr; }

    OverlayStatusInfo::Hold closedShop;
};
const Registered<ShopPopup> shop("ShopPopup");

}  // namespace
}  // namespace quillow
