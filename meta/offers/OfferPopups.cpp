/*
 * Binds the offers to their popups. As it enters, each handler reports where the offer began and
 * fills its places with the rewards that the catalogue lists under its key. `ItemsPopup` does this
 * filling for the three bundle popups, with one `BundleItem` for each place. `BundlePopup::Start`
 * adds the two bundles and the piggy bank to the automatic popups; `isDue` asks the offer whether
 * to open, and the bundles get their popup's answer back on closing.
 */
#include "meta/offers/OfferPopups.h"

#include "board_view/BlockSpriteName.h"
#include "engine/data/Log.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "meta/AutomaticPopups.h"
#include "meta/CoinwickInstance.h"
#include "meta/ItemLog.h"
#include "meta/offers/BeginnersBundle.h"
#include "meta/offers/BundleIcon.h"
#include "meta/offers/BundlePopupBase.h"
#include "meta/offers/LuckyBundle.h"
#include "meta/offers/PiggyBank.h"
#include "ui/CurtainManager.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// One reward of a bundle: a picture, and how many.
class BundleItem : public Component {
public:
    void Show(const ShopItem::Package& reward) const
    {
        // Coins have a picture of their own here; the other items take theirs from the block
        // sprites.
        picture->SetSprite(reward.itemId == ITEMNAME::COIN ? "reward_coin"
                                                           : BlockSpriteName::GetItemName(reward.itemId));
        count->text =
            reward.IsInfinite() ? CountText(reward.count) : CommonFunc::GetItemText({reward.itemId, reward.count});
    }
    void Describe(Fields& fields) override
    {
        fields("picture", picture);
        fields("count", count);
    }

private:
    Image* picture = nullptr;
    Label* count = nullptr;
};
const Registered<BundleItem> bundleItem("BundleItem");

// `Param` is what the popup is opened with. A subclass that describes fields of its own must call
// `ItemsPopup::Describe` as well, or `items` stays empty and no reward is shown.
template <class Param>
class ItemsPopup : public BundlePopupBase<Param> {
protected:
    void Describe(Fields& fields) override { fields("items", items); }

    // The catalogue knows what is in it.
    void ShowItems(const char* bundleKey) const
    {
        const ShopItem* bundle = CoinwickInstance::GetShopItemByID(bundleKey);
        if (bundle && bundle->rewards.size() > items.size())
            LogError(std::string("The popup has no place for all rewards of ") + bundleKey);
        // Goes over the places, not the rewards. With four places, three rewards switch the last
        // one off, and five show the first four after the error above. An unknown key switches all
        // of them off.
        for (size_t i = 0; i < items.size(); ++i) {
            const bool isUsed = bundle && i < bundle->rewards.size();
            items[i]->GetNode().SetActive(isUsed);
            if (isUsed) items[i]->Show(bundle->rewards[i]);
        }
    }

private:
    std::vector<BundleItem*> items;
};

class BeginnersBundlePopup : public ItemsPopup<BundlePopup::From> {
    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        BeginnersBundle::ShowPopup();
        BeginOffer(WHERE::IAP_BEGINNER, param);
        ShowItems("beginnersbundle");
    }
};
const Registered<BeginnersBundlePopup> beginnerPopup("BeginnersBundlePopup");

class LuckyBundlePopup : public ItemsPopup<BundlePopup::From> {
    void Describe(Fields& fields) override
    {
        ItemsPopup::Describe(fields);
        fields("textTime", textTime);
    }
    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        LuckyBundle::ShowPopup();
        BeginOffer(WHERE::IAP_LUCKYBUNDLE, param);
        ShowItems("luckybundle");
        // Hands over the function, not its result, so that the timer can ask again how much time
        // is left.
        StartRoutine(CommonFunc::CoTimer(LuckyBundle::GetLeftTime, textTime));
    }

    Label* textTime = nullptr;
};
const Registered<LuckyBundlePopup> luckyPopup("LuckyBundlePopup");

// Its OK leads back to the popup below. Closed otherwise, it leads out of all: the player has given up.
class DontGiveUpPopupHandler : public ItemsPopup<DontGiveUpPopup::Param> {
    void Describe(Fields& fields) override
    {
        ItemsPopup::Describe(fields);
        fields("goIcons", goIcons);
        fields.Action("OnClickOk", [this] { CloseByClick(false); });
    }
    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        const bool isFirst = param.currType == DontGiveUpPopup::Type::DontGiveUp1;
        BeginOffer(isFirst ? WHERE::IAP_DONTGIVEUP1 : WHERE::IAP_DONTGIVEUP2, param.from);
        ShowItems(isFirst ? "dontgiveup1" : "dontgiveup2");
        // The type is also the index of its picture: DontGiveUp1 lights the first, DontGiveUp2 the
        // second.
        for (size_t i = 0; i < goIcons.size(); ++i) goIcons[i]->SetActive(i == size_t(param.currType));
    }
    void OnClickClose() override
    {
        SoundHelper::Play("button_click");
        CurtainManager::SetEnabledFade(false);  // What follows stands before the same dark.
        PopupManager::CloseAllImmediate();
    }

    std::vector<Node*> goIcons;  // A picture of each type.
};
const Registered<DontGiveUpPopupHandler> dontGiveUp("DontGiveUpPopup");

// Fits an offer class with a static `IsShowPopup` and a static `SetResult` that takes a bool.
template <class Offer>
AutomaticPopup Automatic()
{
    return {.isDue = Offer::IsShowPopup,
            .onQueue = [] { return ScreenValue(BundlePopup::From::ByClear); },
            .onClose =
                [](const ScreenValue& answer) {
                    // An answer without a bool counts as not taken. The result is written first,
                    // so that the check of the icons already works with it.
                    Offer::SetResult(answer.Or(false));
                    LuckyBundleIcon::CheckOffers();
                }};
}

}  // namespace

void BundlePopup::Start()
{
    AutomaticPopups::Add("LuckyBundlePopup", Automatic<LuckyBundle>());
    AutomaticPopups::Add("BeginnersBundlePopup", Automatic<BeginnersBundle>());
    // Needs no `onClose`: entering with `isOpened` set, the popup calls `SetUnLock`, which turns
    // OPENED into UNLOCK, and so it is no longer due.
    AutomaticPopups::Add("PiggyBankPopup", {.isDue = [] { return PiggyBank::State() == PiggyBank::STATE::OPENED; },
                                            .onQueue =
                                                [] {
                                                    return PiggyBankPopup::Param{From::ByClear, /*isOpened=*/true};
                                                }});
}

}  // namespace quillow
