#pragma once
#include <memory>

#include "analytics/logs/ChanceInfoLogger.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/offers/OfferPopups.h"
#include "ui/BasePopup.h"

namespace quillow {

// The base of the offers' popups: shows the coins above, and tells analytics of the chance. Closed, they answer false.
template <class Param>
class BundlePopupBase : public BasePopup<Param> {
public:
    void OnDidLeave() override
    {
        PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Ignore);
        if (chanceInfoLogger) chanceInfoLogger->EndProcessWith("");
        chanceInfoLogger = nullptr;
    }
    void OnClickClose() override { this->CloseByClick(false); }
    void OnClickCurtain() override {}

protected:
    // To be called when it enters. `where` is the place in the record.
    void BeginOffer(const char* where, BundlePopup::From from)
    {
        ShowCoins();
        const How how = from == BundlePopup::From::ByClear ? How::EVENT_EXPOSURE : How::ICON_TOUCH;
        chanceInfoLogger = std::make_shared<ChanceInfoLogger>(where, how);
    }
    static void ShowCoins()
    {
        OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param{.IsHeartInfoActive = false});
        if (auto* counters = PlayPopupOverlay::Instance()) counters->coinStatus->SetWillBlockStoreButton(true);
    }

private:
    std::shared_ptr<ChanceInfoLogger> chanceInfoLogger;
};

}  // namespace quillow
