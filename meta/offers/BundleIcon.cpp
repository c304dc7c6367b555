/*
 * Shows the icons of the two offers and opens their popups. A tap checks once more that the offer
 * is open, queues its popup, and passes the answer to the offer's SetResult. After that
 * CheckOffers has the banner handler check both icons, since the end of the lucky bundle can bring
 * the beginners' one back.
 */
#include "meta/offers/BundleIcon.h"

#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "meta/banners/MainPageBannerHandler.h"
#include "meta/offers/BeginnersBundle.h"
#include "meta/offers/LuckyBundle.h"
#include "meta/offers/OfferPopups.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<BeginnersBundleIcon> beginner("BeginnersBundleIcon");
const Registered<LuckyBundleIcon> lucky("LuckyBundleIcon");

template <class Offer>
void OpenOffer(const char* popupName)
{
    PopupManager::Queue(popupName, BundlePopup::From::ByClick, [](const ScreenValue& answer) {
        // An empty answer is no decision, so the offer keeps its state. Closing by the button
        // answers false, which does reach SetResult.
        if (answer.IsEmpty()) return;
        Offer::SetResult(answer.Or(false));
        LuckyBundleIcon::CheckOffers();
    });
}

}  // namespace

void LuckyBundleIcon::CheckOffers()
{
    MainPageBannerHandler::CheckToSetActive<LuckyBundleIcon>();
    MainPageBannerHandler::CheckToSetActive<BeginnersBundleIcon>();
}

bool BeginnersBundleIcon::IsShowTime()
{
    return BeginnersBundle::IsBeginnersBundle();
}

void BeginnersBundleIcon::Describe(Fields& fields)
{
    fields.Action("OnClick", [this] {
        SoundHelper::Play("button_click");
        // The offer may have ended while its icon was still in sight.
        if (IsShowTime()) OpenOffer<BeginnersBundle>("BeginnersBundlePopup");
    });
    fields.Action("OnExpiredEvent", LuckyBundleIcon::CheckOffers);  // For a layout that knows its end.
}

bool LuckyBundleIcon::IsShowTime()
{
    // This call can itself open the bundle and start its day.
    return LuckyBundle::IsLuckyBundle();
}

void LuckyBundleIcon::Describe(Fields& fields)
{
    fields("textTime", textTime);
    fields.Action("OnClick", [this] {
        SoundHelper::Play("button_click");
        if (IsShowTime()) OpenOffer<LuckyBundle>("LuckyBundlePopup");
    });
    fields.Action("OnExpiredEvent", CheckOffers);
}

void LuckyBundleIcon::Enabled()
{
    // The timer gets the function and not a value, so that it can ask for the time left again as
    // it runs down.
    StartRoutine(CommonFunc::CoTimer(LuckyBundle::GetLeftTime, textTime, CheckOffers));
}

}  // namespace quillow
