/*
 * Loads and shows one interstitial or rewarded video at a time. The network's events move it on: a
 * failed load is tried again after a pause, while Closed and FailedToShow lead to End, which
 * restores the sound, drops the item, tells the caller and loads the next. isEarned gathers during
 * a show whether it counts as full.
 */
#include "ads/AdMobFullScreenAd.h"

#include "ads/AdReports.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/EnumName.h"
#include "engine/sound/Sound.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "platform/Platform.h"

namespace quillow {

static constexpr double retryInterval = 30;  // Seconds of game time.

AdMobFullScreenAd::AdMobFullScreenAd(const AdMobMediationHelper& helper, const AdConfiguration::Order& order)
    : helper(helper),
      type(order.adType),
      key(order.primaryKey),
      networkInConfig(IsVideo() ? order.adNetwork : "admob")
{
}

void AdMobFullScreenAd::Load(std::function<void(bool isLoaded)> callback)
{
    Log("Load()");
    if (!IsLoadable()) {
        Debugger::Warning("An ad is there or on its way already");
        if (callback) callback(false);
        return;
    }
    // Kept over retries and over the loads that End starts, so it may be called many times.
    if (callback) onLoaded = std::move(callback);
    status = Status::Loading;
    loading = TaskManager::StartRoutine(CoLoad(0));
}

Task<> AdMobFullScreenAd::CoLoad(double delay)
{
    if (delay > 0) co_await Seconds(delay);
    while (!helper.IsStarted()) co_await NextFrame();
    isEarned = false;
    admob = AdMobMediationHelper::Load({type, key}, [this](const AdEvent& event) { OnEvent(event); });
}

void AdMobFullScreenAd::Destroy()
{
    Log("Destroy()");
    loading.Stop();
    admob.reset();
    status = Status::None;
}

void AdMobFullScreenAd::Show(const std::string& zone, std::function<void()> shown, std::function<void(AdEnd)> end)
{
    Log("Show");
    targetZone = zone;
    onShown = std::move(shown);
    onEnd = std::move(end);
    // Noted before this ad pauses anything, so that End leaves a game silent that was silent
    // before.
    wasSilent = Sound::IsPaused();
    Report("chance");
    status = Status::Show;
    // Told in the next frame and not within this call: AdManager::ShowVideo sets videoAdShown
    // after Show returns, and NotLoaded has to clear it after that.
    if (!admob || !admob->IsLoaded())
        return TaskManager::DoNextFrame([ad = Handle(*this)] {
            if (ad) ad->End(AdEnd::NotLoaded);
        });
    showInvokeTime = realTime.Now();
    if (IsVideo()) Sound::SetPaused(true);
    admob->Show();
}

void AdMobFullScreenAd::OnEvent(const AdEvent& event)
{
    switch (event.kind) {
        case AdEvent::Loaded:
            status = Status::Loaded;
            adapterName = AdMobMediationHelper::NetworkName(networkInConfig, *admob);
            Log("OnAdLoaded, adapterName : " + adapterName);
            if (onLoaded) onLoaded(true);
            return;
        case AdEvent::FailedToLoad:
            Log("OnAdFailedToLoad Reason : " + event.reason);
            admob.reset();
            // The wait of 30 seconds is part of the new routine, so Destroy, which stops
            // `loading`, also calls off the retry.
            loading = TaskManager::StartRoutine(CoLoad(retryInterval));
            if (onLoaded) onLoaded(false);
            return;
        case AdEvent::Opening:
            return OnOpening();
        case AdEvent::Impression:
            Log("OnAdDidRecordImpression");
            // An impression is enough for an interstitial. A video stays unearned until Rewarded,
            // so closing it sooner gives Early, which the game receives as USER_CANCELED.
            isEarned |= !IsVideo();
            return;
        case AdEvent::Rewarded:
            Log("OnAdRewarded");
            isEarned = true;
            return;
        case AdEvent::Closed:
            Log("OnAdClosed");
            Report(isEarned ? "success" : "fail");
            if (isEarned && !IsVideo()) AdReports::Clicked("interstitial", adapterName, targetZone);
            return End(isEarned ? AdEnd::Full : AdEnd::Early);
        case AdEvent::FailedToShow:
            Log("OnAdFailedToShow Reason : " + event.reason);
            Report("fail");
            return End(AdEnd::ShowFailed);
        case AdEvent::Paid:
            return AdReports::OnPaid(event, type, *admob);
    }
}

void AdMobFullScreenAd::OnOpening()
{
    Log("OnAdOpening");
    AnalyticsHelper::LogEvent(
        "impression", {"delay", targetZone, adapterName, EnumName(type), float(realTime.Now() - showInvokeTime)});
    // A video was silenced in Show already; an interstitial pauses the sound only once it opens.
    if (IsVideo())
        Platform::SetRecoverPoint("rewardvideoads");
    else
        Sound::SetPaused(true);
    if (onShown) onShown();
}

void AdMobFullScreenAd::End(AdEnd end)
{
    Sound::SetPaused(wasSilent);
    // Comes before the answer and sets the status to None, so that the caller may load again from
    // within onEnd; the check of IsLoadable below then avoids a second load.
    Destroy();
    onShown = nullptr;
    if (const auto tell = std::exchange(onEnd, nullptr)) tell(end);
    if (IsLoadable()) Load();
}

void AdMobFullScreenAd::Log(const std::string& text) const
{
    Debugger::Verbose((IsVideo() ? "AdMobVideoImpl] " : "AdMobInterstitialImpl] ") + text);
}

void AdMobFullScreenAd::Report(const std::string& step) const
{
    AdReports::Impression(step, targetZone, adapterName, type);
}

}  // namespace quillow
