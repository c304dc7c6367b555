// The one entry of the game to advertising.
//
//  if (AdManager::IsPossibleToShowVideo())
//      AdManager::ShowVideo("HeartStorePopup", [popup = Handle(*this)](Video::Result result) { ... });
//
// Popups that offer a video for a reward ask `RewardAd`, which also knows how many the player has seen today.
#pragma once
#include <optional>

#include "ads/AdConfiguration.h"
#include "engine/data/Event.h"
#include "engine/data/Handle.h"
#include "platform/ApplicationEventHelper.h"
#include "platform/Module.h"

namespace quillow {

class IMediationHelper;
class Node;

struct Interstitial {
    enum class Result { CLICKED, CLOSED, SHOW_FAILED, NOT_POSSIBLE_TO_SHOW, NOT_LOADED };
};
struct Video {
    enum class Result { COMPLETE_SHOW, USER_CANCELED, SHOW_FAILED, NOT_POSSIBLE_TO_SHOW };
};

class AdManager : public IModuleContext, public IApplicationEventListener, public IGuiPassListener {
public:
    AdManager();
    ~AdManager() override;

    static AdManager* Instance();  // None until the platform has started it.

    // Before `Initialize`. The helper starts with it, or a frame later.
    enum class MediationInitTiming { AtOnce, NextFrame };
    void SetMediationHelper(std::unique_ptr<IMediationHelper> helper,
                            MediationInitTiming timing = MediationInitTiming::AtOnce);
    void Initialize() override;  // Videos begin to load.

    // ---- Which kinds are in use; the modes may be added up ----
    static constexpr int useBanners = 1, useInterstitials = 16, useVideos = 256;
    static constexpr int useAllConfigured = useBanners + useInterstitials + useVideos;
    void Run(int mode);
    void Stop();
    bool IsRunning() const { return isRunning; }

    // ---- Rewarded videos ----
    static bool IsPossibleToShowVideo();
    // The screen is locked until `onClose` has its result, which comes in any case.
    static void ShowVideo(const std::string& zone, std::function<void(Video::Result)> onClose = {});

    // ---- Interstitials: for a zone of the configuration, and not too often ----
    using WHEN = InterstitialZone::WHEN;
    static bool IsPossibleToShowInterstitial(const std::string& zone, WHEN when);
    static void ShowInterstitial(const std::string& zone, WHEN when,
                                 std::function<void(Interstitial::Result)> onClose = {});
    void SkipInterstitial(float seconds);
    bool skipInterstitial = false;  // The next one.

    static int GetBannerHeightInPixel();

    Event<AdType> onPrevShow, onShown, onClosed;
    int ImpressionCount() const { return impressionCount; }  // Of closed shows, since the start.
    bool videoAdShown = false;                               // Since the last return to the game.
    bool interstitialAdShown = false;                        // Since the start.

    // ---- Watchdogs over an ad that does not end ----
    bool useAdsChecker = false, useAdsKiller = false;
    int adsKillerWaitSeconds = 60;

private:
    void OnAppQuit() override;
    void OnGuiPass() override;
    void CreateAdsInstance();
    void RunBannerAds();
    const InterstitialZone* IsTimeToShow(const std::string& zone, WHEN when) const;
    void Show(FullScreenAd& ad, AdType type, const std::string& zone, std::function<void(AdEnd)> onEnd);
    void ArmChecker(const FullScreenAd& ad, AdType type, const std::string& zone) const;
    void OnEnterFromApplicationPause();

    std::unique_ptr<IMediationHelper> mediationHelper;
    MediationInitTiming mediationInitTiming = MediationInitTiming::AtOnce;
    std::optional<AdConfiguration> config;
    std::unique_ptr<Banner> banner;
    std::unique_ptr<FullScreenAd> interstitial, video;
    Handle<Node> bannerBackground;

    bool usesBanner = false, usesInterstitial = false, usesVideo = false;
    bool isRunning = false;
    int impressionCount = 0;
    double lastDisplayTime = -1000, timeOfEndSkip = 0;  // Seconds of real time.
    Subscription stopping, resuming;
};

}  // namespace quillow
