#pragma once
#include <functional>
#include <memory>
#include <string>

namespace quillow {

class ChanceInfoLogger;

// The one place where popups offer a video for a reward.
//
//  videoButton->SetActive(RewardAd::IsAdInterstitialReward("HeartStorePopup"));
//  RewardAd::ShowVideoAds("HeartStorePopup", chance, "heart_store", [popup = Handle(*this)](bool isWatched) { ... });
class RewardAd {
public:
    // One can be played now, and the popup has not shown too many today. The first question opens the day.
    static bool IsAdInterstitialReward(const std::string& popupName);

    // Whoever was told true gives the reward; else a popup says that there is none yet. `chance` is told how it
    // went; `where` is the place in its record.
    static void ShowVideoAds(const std::string& popupName, std::shared_ptr<ChanceInfoLogger> chance,
                             const std::string& where, std::function<void(bool isWatched)> callback = {});

    static int GetRewardCount(const std::string& popupName);   // Videos watched to the end today.
    static void SetRewardCount(const std::string& popupName);  // One more.
};

}  // namespace quillow
