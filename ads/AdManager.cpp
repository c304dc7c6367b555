/*
 * Decides when banners, interstitials and videos are loaded and shown, and tells the game how a
 * show ended. The helper must be set before Initialize, which reads the configuration, makes the
 * ads and starts loading the video; Run then brings in the banner and the interstitial. The static
 * calls go through one instance, check whether an ad is possible and pass it to Show, whose
 * closing step unlocks the screen, answers the caller and notes the time. That time, with the
 * zone's interval, holds back the next interstitial.
 */
#include "ads/AdManager.h"

#include <fmt/format.h>

#include "ads/AdWatchdogs.h"
#include "ads/IMediationHelper.h"
#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/EnumName.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "foundation/Debugger.h"
#include "foundation/ScreenLock.h"
#include "foundation/TaskManager.h"
#include "foundation/TextExtension.h"
#include "platform/ApplicationUtil.h"
#include "platform/Platform.h"
#include "platform/Profile.h"

namespace quillow {
namespace {

AdManager* instance = nullptr;

Interstitial::Result ToInterstitialResult(AdEnd end)
{
    using Result = Interstitial::Result;
    // Indexed by AdEnd, so the order must follow that enum and not Result: AdEnd::NotLoaded is 3
    // and gives NOT_LOADED, which is 4 in Result.
    static constexpr Result results[] = {Result::CLICKED, Result::CLOSED, Result::SHOW_FAILED, Result::NOT_LOADED};
    return results[int(end)];
}

Video::Result ToVideoResult(AdEnd end)
{
    using Result = Video::Result;
    static constexpr Result results[] = {Result::COMPLETE_SHOW, Result::USER_CANCELED, Result::SHOW_FAILED,
                                         Result::SHOW_FAILED};
    return results[int(end)];
}

// Answers a refused show a frame later, not within the call. Function and result are captured by
// value, because the caller's own may be gone by then.
template <class Result>
void AnswerNextFrame(const std::function<void(Result)>& onClose, Result result)
{
    if (onClose) TaskManager::DoNextFrame([=] { onClose(result); });
}

}  // namespace

AdManager::AdManager()
    : resuming(Platform::onEnterFromApplicationPause.Subscribe([this] { OnEnterFromApplicationPause(); }))
{
}

AdManager::~AdManager()
{
    if (instance == this) instance = nullptr;
}

AdManager* AdManager::Instance()
{
    return instance;
}

void AdManager::SetMediationHelper(std::unique_ptr<IMediationHelper> helper, MediationInitTiming timing)
{
    Debugger::Assert(!mediationHelper, "Mediation Helper is already setted. Check Multi Mediation is included");
    mediationHelper = std::move(helper);
    mediationInitTiming = timing;
}

void AdManager::Initialize()
{
    Debugger::Verbose("AdManager.Initialize");
    // Set before the configuration is checked, so Instance() gives a manager even when Initialize
    // stops below; without ads, the checks before a show then refuse.
    instance = this;
    config = AdConfiguration::GetConfig();
    if (!config || !mediationHelper) return Debugger::Assert(false, "AdManager.Initialize configuration is null");
    stopping = Profile::onSetEduUserCode.Subscribe([this] { Stop(); });
    if (mediationInitTiming == MediationInitTiming::AtOnce) mediationHelper->Initialize();
    CreateAdsInstance();
    if (video) {
        Debugger::Verbose("AdManager.RunVideoAds");
        video->Load();
    }
    ApplicationEventHelper::AddListener(*this);
    ApplicationEventHelper::AddGuiListener(*this);
    // By now the ads are made and the video was told to load, so an ad has to wait for the helper
    // itself, as the AdMob ones do in CoLoad. The handle covers a manager that is destroyed within
    // the frame.
    if (mediationInitTiming == MediationInitTiming::NextFrame)
        TaskManager::DoNextFrame([manager = Handle(*this)] {
            if (manager) manager->mediationHelper->Initialize();
        });
}

// A used order replaces an earlier one of its type. A flag is set just where an ad was made; Run
// may narrow the flags later.
void AdManager::CreateAdsInstance()
{
    for (const AdConfiguration::Order& order : config->order) {
        if (!order.IsUsed()) continue;
        if (order.adType == AdType::BANNER)
            banner = mediationHelper->MakeBanner(order, config->bannerSize, BannerEdge::Bottom);
        if (order.adType == AdType::INTERSTITIAL) interstitial = mediationHelper->MakeFullScreenAd(order);
        if (order.adType == AdType::VIDEO) video = mediationHelper->MakeFullScreenAd(order);
    }
    usesBanner = banner != nullptr;
    usesInterstitial = interstitial != nullptr;
    usesVideo = video != nullptr;
}

void AdManager::Run(int mode)
{
    Debugger::Verbose("AdManager.Run");
    if (Profile::IsEduUser()) return Debugger::Verbose("AdManager.Run - Stop because user is EduUser.");
    if (Profile::IsBigMouth()) return Debugger::Verbose("AdManager.Run - Stop because user is BigMouth.");
    if (isRunning) return Debugger::Verbose("AdManager.Run Already Running!!");
    isRunning = true;
    Debugger::Assert(config.has_value(), "AdManager.Run configuration is null");
    Debugger::Verbose(fmt::format("AdManager.Run - Mode : {} Ads Type", mode));
    // The modes are single bits: 257 is 1 + 256, so banner and video are in use, and 257 & 16
    // turns interstitials off. With 273, the sum of all three, the flags stay as they are.
    if (mode != useAllConfigured) {
        usesBanner = mode & useBanners;
        usesInterstitial = mode & useInterstitials;
        usesVideo = mode & useVideos;
    }
    Debugger::Verbose(fmt::format("AdManager.Run use Video : {}, Interstiial : {}, Banner : {}", BoolText(usesVideo),
                                  BoolText(usesInterstitial), BoolText(usesBanner)));
    // Initialize has started to load the video already, so it is dropped here when the mode leaves
    // it out.
    if (!usesVideo && video) video->Destroy();
    if (usesBanner && banner) RunBannerAds();
    if (usesInterstitial && interstitial) {
        Debugger::Verbose("AdManager.RunInterstitialAds");
        if (interstitial->IsLoadable()) interstitial->Load();
    }
}

void AdManager::RunBannerAds()
{
    Debugger::Verbose("AdManager.RunBannerAds");
    if (!banner->IsLoadable()) return;
    banner->Load([this](bool isLoaded) {
        // The callback comes again when the network renews the banner; one that the game has
        // hidden must not return by that.
        if (isLoaded && banner->IsLoaded() && !banner->IsHidden()) banner->Show();
    });
}

// Takes away the banner only. Interstitials are refused while isRunning is false, but a loaded
// video can still be shown.
void AdManager::Stop()
{
    Debugger::Verbose("AdManager.Stop");
    if (!isRunning) return Debugger::Warning("AdManager.Stop AdManager is not running..");
    if (usesBanner && banner) banner->Destroy();
    isRunning = false;
}

void AdManager::OnAppQuit()
{
    if (banner) banner->Destroy();
    if (interstitial) interstitial->Destroy();
    if (video) video->Destroy();
}

// ---- Whether one may be shown ----

bool AdManager::IsPossibleToShowVideo()
{
    return instance && instance->video && instance->video->IsLoaded();
}

bool AdManager::IsPossibleToShowInterstitial(const std::string& zone, WHEN when)
{
    const auto refuse = [](const std::string& why) {
        Debugger::Verbose(why);
        return false;
    };
    const std::string name = "AdManager.IsPossibleToShowInterstitial";
    if (!instance || !instance->isRunning) {
        Debugger::Warning(name + " Running is false");
        return false;
    }
    // Asking uses the flag up: this question is refused, whatever the zone, and the next one goes
    // on to the other checks.
    if (std::exchange(instance->skipInterstitial, false)) return refuse("Flag skipInterstitial is true.");
    if (!instance->interstitial) return refuse(name + " interstitial instance is null");
    const std::string question = fmt::format("{}({}, {})", name, zone, BoolText(when == WHEN::IN));
    if (!instance->IsTimeToShow(zone, when)) return refuse(question + " not time to show");
    return instance->interstitial->IsLoaded() || refuse(question + " not loaded");
}

// Gives the matching zone when its time has come, else null. Needs `config`, which is there
// whenever an interstitial has been made.
const InterstitialZone* AdManager::IsTimeToShow(const std::string& zoneName, WHEN when) const
{
    const double now = realTime.Now();
    if (timeOfEndSkip > now) return nullptr;
    const InterstitialZone* zone = config->GetZoneByCondition(zoneName, when);
    if (!zone)
        Debugger::Verbose(
            fmt::format("AdManager.IsTimeToShow no zone({},{}) matched. ", zoneName, BoolText(when == WHEN::IN)));
    // The interval must be exceeded: with 60 seconds and the last ad at 100, a `now` of 160 is
    // still refused. lastDisplayTime starts at -1000, so that the first ad need not wait out an
    // ordinary interval.
    if (!zone || now - lastDisplayTime > zone->Interval) return zone;
    Debugger::Verbose(fmt::format("AdManager.IsIntervalPassed fail. {} Wait for more {} seconds", zoneName,
                                  lastDisplayTime + zone->Interval - now));
    return nullptr;
}

void AdManager::SkipInterstitial(float seconds)
{
    Debugger::Verbose(fmt::format("AdManager.SkipInterstitialForSeconds : {}", seconds));
    timeOfEndSkip = realTime.Now() + seconds;
}

// ---- Showing ----

void AdManager::ShowVideo(const std::string& zone, std::function<void(Video::Result)> onClose)
{
    if (!IsPossibleToShowVideo()) return AnswerNextFrame(onClose, Video::Result::NOT_POSSIBLE_TO_SHOW);
    instance->onPrevShow.Raise(AdType::VIDEO);
    instance->Show(*instance->video, AdType::VIDEO, zone, [onClose](AdEnd end) {
        if (end == AdEnd::NotLoaded) instance->videoAdShown = false;
        if (onClose) onClose(ToVideoResult(end));
    });
    // Set after Show, so a NotLoaded that came within Show would be overwritten here;
    // AdMobFullScreenAd reports it a frame later.
    instance->videoAdShown = true;
}

void AdManager::ShowInterstitial(const std::string& zone, WHEN when, std::function<void(Interstitial::Result)> onClose)
{
    if (!IsPossibleToShowInterstitial(zone, when))
        return AnswerNextFrame(onClose, Interstitial::Result::NOT_POSSIBLE_TO_SHOW);
    instance->onPrevShow.Raise(AdType::INTERSTITIAL);
    instance->videoAdShown = false;
    instance->Show(*instance->interstitial, AdType::INTERSTITIAL, zone, [onClose](AdEnd end) {
        if (onClose) onClose(ToInterstitialResult(end));
    });
}

void AdManager::Show(FullScreenAd& ad, AdType type, const std::string& zone, std::function<void(AdEnd)> onEnd)
{
    ScreenLock::Lock(Device::Get().facts.appName);
    if (useAdsChecker) ArmChecker(ad, type, zone);
    // The killer and the network may both end a show: the first one counts.
    const auto close = [this, type, onEnd, isClosed = std::make_shared<bool>(false)](AdEnd end) {
        if (std::exchange(*isClosed, true)) return;
        if (type == AdType::VIDEO && end == AdEnd::Full) ActionEventManager::AddValue("AEO_RVADS", 1);
        if (type == AdType::INTERSTITIAL && end <= AdEnd::Early) ActionEventManager::AddValue("AEO_INADS", 1);
        ScreenLock::Unlock();
        // The screen is unlocked before the caller hears of the end. Count and time change only
        // afterwards, so within onEnd they are still those of the show before.
        RunSafely([&] { onEnd(end); });
        ++impressionCount;
        lastDisplayTime = realTime.Now();
        Debugger::Verbose(fmt::format("AdManager.ImpressionCount : {}", impressionCount));
        Debugger::Verbose(fmt::format("AdManager.LastDisplayTime : {}", lastDisplayTime));
        onClosed.Raise(type);
    };
    if (useAdsKiller)
        AdsKiller::ReserveKillAds(adsKillerWaitSeconds, [this, type, close] {
            // Once the killer has struck, later shows go without it until the flag is set again. A
            // video ends as Full here, so the player gets the reward.
            useAdsKiller = false;
            close(type == AdType::VIDEO ? AdEnd::Full : AdEnd::Early);
        });
    const auto open = [this, type] {
        onShown.Raise(type);
        interstitialAdShown |= type == AdType::INTERSTITIAL;
    };
    ad.Show(zone, open, close);
}

void AdManager::ArmChecker(const FullScreenAd& ad, AdType type, const std::string& zone) const
{
    // The network's name is taken now, since the ad may have another by the time of the answer. A
    // null button is logged like one other than "Ok".
    AdWatchdogs::Get().Watch(type == AdType::VIDEO ? 60000 : 30000,
                             [type, zone, network = ad.GetNetworkAdapterName()](const std::string* button) {
                                 const char* isOk = BoolText(button && *button == "Ok");
                                 AnalyticsHelper::LogEvent("AdsChecker", {isOk, EnumName(type), zone, network});
                             });
}

void AdManager::OnEnterFromApplicationPause()
{
    Debugger::Verbose("Admanager.OnEnterFromApplicationPauseEvent");
    if (!ApplicationUtil::IsRuntimeGoogleStore() && !ApplicationUtil::IsRuntimeAppleStore() &&
        !ApplicationUtil::IsRuntimeAmazonStore())
        return Debugger::Verbose("Admanager.OnEnterFromApplicationPauseEvent resume interstitial not available");
    // videoAdShown is read before it is cleared: the return from a video brings no interstitial,
    // the return after that may. The configuration must have a zone "resume" with IN for it.
    if (instance == this && !videoAdShown) TaskManager::DoNextFrame([] { ShowInterstitial("resume", WHEN::IN); });
    videoAdShown = false;
}

// ---- Banner ----

int AdManager::GetBannerHeightInPixel()
{
    if (!instance || !instance->mediationHelper) return 0;
    return instance->mediationHelper->GetBannerHeightInPixel(instance->config ? instance->config->bannerSize
                                                                              : AdSize::None);
}

// A dark strip behind the banner, which may be narrower than the screen.
void AdManager::OnGuiPass()
{
    const bool isVisible = isRunning && banner && banner->IsVisible();
    if (isVisible && !bannerBackground) {
        bannerBackground = Resources::Instantiate("BannerBackground", Node::Root());
        Node* strip = bannerBackground.Get()->FindNode("Strip");
        // Anchors are shares of the screen: a banner of 100 pixels on a height of 2000 gives 0.05.
        // The height is taken once, when the strip is made; later passes just switch it on and
        // off.
        if (strip) strip->Rect()->SetAnchors({0, 0}, {1, float(GetBannerHeightInPixel()) / Screen::size.y});
    }
    if (bannerBackground) bannerBackground.Get()->SetActive(isVisible);
}

}  // namespace quillow
