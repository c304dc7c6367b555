/*
 * Loads one AdMob banner and follows its state through the network's events. Load starts a routine
 * that waits for the helper and then asks for the item; OnEvent records the outcome and tells
 * onLoaded. Show and Hide do nothing in a state that does not fit, and Destroy drops the item so
 * that Load may come again.
 */
#include "ads/AdMobBannerImpl.h"

#include "ads/AdReports.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"

namespace quillow {

AdMobBannerImpl::AdMobBannerImpl(const AdMobMediationHelper& helper, const AdConfiguration::Order& order, AdSize size,
                                 BannerEdge edge)
    : helper(helper),
      key(order.primaryKey),
      networkInConfig(order.adNetwork),
      size(size),
      edge(edge)
{
}

void AdMobBannerImpl::Load(std::function<void(bool isLoaded)> callback)
{
    // Without a callback the former one stays, so after a Reload the one who loaded before still
    // hears of it.
    if (callback) onLoaded = std::move(callback);
    status = Status::Loading;
    loading = TaskManager::StartRoutine(CoLoad());
}

Task<> AdMobBannerImpl::CoLoad()
{
    while (!helper.IsStarted()) co_await NextFrame();
    admob =
        AdMobMediationHelper::Load({AdType::BANNER, key, size, edge}, [this](const AdEvent& event) { OnEvent(event); });
}

void AdMobBannerImpl::Show()
{
    Debugger::Verbose("AdMobBannerImpl] Banner.Show");
    if (!IsLoaded()) return;
    admob->Show();
    status = Status::Show;
}

void AdMobBannerImpl::Hide()
{
    Debugger::Verbose("AdMobBannerImpl] OnHide");
    if (!IsVisible()) return;
    admob->Hide();
    status = Status::Hide;
}

void AdMobBannerImpl::Destroy()
{
    Debugger::Verbose("AdMobBannerImpl] Destroy");
    // Otherwise a routine still waiting for the helper would make a new item after the banner was
    // destroyed.
    loading.Stop();
    admob.reset();
    status = Status::None;
}

void AdMobBannerImpl::Reload()
{
    if (!admob) return Debugger::Verbose("AdMobBannerImpl] Reload() : admob instance is null");
    Destroy();
    Load();
}

void AdMobBannerImpl::OnEvent(const AdEvent& event)
{
    switch (event.kind) {
        case AdEvent::Loaded:
            adapterName = AdMobMediationHelper::NetworkName(networkInConfig, *admob);
            Debugger::Verbose("AdMobBannerImpl] adapterName : " + adapterName);
            // Without the check, a renewal would turn Hide into Loaded, and the callback of
            // AdManager would show the hidden banner again.
            if (!IsLoaded()) status = Status::Loaded;  // The network also renews a banner that is shown.
            if (onLoaded) onLoaded(true);
            return;
        case AdEvent::FailedToLoad:
            Debugger::Verbose("AdMobBannerImpl] OnAdFailedToLoad " + event.reason);
            // The status stays at Loading, so IsLoadable answers false until Destroy.
            if (onLoaded) onLoaded(false);
            return;
        case AdEvent::Opening:
            return Debugger::Verbose("AdMobBannerImpl] OnAdOpening");
        case AdEvent::Closed:  // What a tap on it had opened.
            Debugger::Verbose("AdMobBannerImpl] OnAdClosed");
            AdReports::Impression("success", "banner", adapterName, AdType::BANNER);
            return AdReports::Clicked("banner", adapterName, "banner");
        case AdEvent::Paid:
            return AdReports::OnPaid(event, AdType::BANNER, *admob);
        default:
            return;
    }
}

}  // namespace quillow
