/*
 * Starts the network and puts banners and full-screen ads on top of it. Load makes an item, gives
 * it a listener that moves events to the main thread, and hands back shared ownership that also
 * decides whether events still arrive. The flag set after the start is shared with the network's
 * callback, so neither has to outlive the other.
 */
#include "ads/AdMobMediationHelper.h"

#include <fmt/format.h>

#include "ads/AdMobBannerImpl.h"
#include "ads/AdMobFullScreenAd.h"
#include "engine/data/EnumName.h"
#include "engine/device/Screen.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "platform/ApplicationUtil.h"
#include "platform/Platform.h"

namespace quillow {
namespace {

AdSize Chosen(AdSize size)
{
    if (size != AdSize::None) return size;
    return ApplicationUtil::IsRuntimeAppleStore() ? AdSize::SmartBanner : AdSize::AdaptiveBanner;
}

// Made anew for each advertisement: a later agreement counts from the next one on.
AdNetwork::Extras RequestExtras()
{
    // Where the player has no choice to make, the answer is "0", even without an agreement.
    const bool isImpersonal = Platform::CanChooseTargetingAds() && !Platform::IsTargetingAdsAgreed();
    return {{"npa", isImpersonal ? "1" : "0"}};
}

}  // namespace

void AdMobMediationHelper::Initialize()
{
    AdNetwork::Get().Start([isStarted = isStarted](const std::vector<AdNetwork::Adapter>& adapters) {
        Debugger::Verbose("finished initialize admob : ");
        for (const auto& [name, isReady] : adapters)
            Debugger::Verbose("Adapter: " + name + (isReady ? " is initialized." : " not ready."));
        // The network answers on another thread, so the flag is written on the main one.
        TaskManager::ExecuteOnMainThread([isStarted] { *isStarted = true; });
    });
}

int AdMobMediationHelper::GetBannerHeightInPixel(AdSize size)
{
    const int notch = ApplicationUtil::IsRuntimeAppleStore() ? int(Screen::safeArea.min.y) : 0;
    // Three units at 160 dots per inch: a screen of 320 gives 6 pixels.
    const int margin = int(Screen::dotsPerInch / 160 * 3);
    const int height = AdNetwork::Get().GetBannerHeight(Chosen(size)) + notch + margin;
    Debugger::Verbose(fmt::format("NativeInterface.GetBannerHeightInPixel : {} => {}", EnumName(size), height));
    return height;
}

std::unique_ptr<Banner> AdMobMediationHelper::MakeBanner(const AdConfiguration::Order& order, AdSize size,
                                                         BannerEdge edge)
{
    return std::make_unique<AdMobBannerImpl>(*this, order, Chosen(size), edge);
}

std::unique_ptr<FullScreenAd> AdMobMediationHelper::MakeFullScreenAd(const AdConfiguration::Order& order)
{
    return std::make_unique<AdMobFullScreenAd>(*this, order);
}

AdMobMediationHelper::Item AdMobMediationHelper::Load(const AdNetwork::Unit& unit,
                                                      std::function<void(const AdEvent&)> listener)
{
    const auto holder = std::make_shared<std::unique_ptr<AdNetwork::Item>>();
    // The reference is weak, as an item that keeps its listener would otherwise keep itself alive.
    const auto onEvent = [listener, item = std::weak_ptr(holder)](const AdEvent& event) {
        TaskManager::ExecuteOnMainThread([=] {
            // Asked on the main thread, so an item given back while the event was queued is
            // noticed too.
            if (!item.expired()) listener(event);
        });
    };
    *holder = AdNetwork::Get().Make(unit, onEvent);
    (*holder)->Load(RequestExtras());
    // Points at the item but shares the holder: the last copy to go destroys both, and the weak
    // reference expires.
    return {holder, holder->get()};
}

std::string AdMobMediationHelper::NetworkName(const std::string& configured, const AdNetwork::Item& item)
{
    const std::string name = configured == "admob" ? item.AdapterName() : configured;
    return name.empty() ? "unknown" : name;
}

}  // namespace quillow
