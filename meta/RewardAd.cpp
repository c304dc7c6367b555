/*
 * Decides whether a popup may offer a video, plays it, and reports the outcome. For each popup
 * name the preferences keep the start of its day and the number of videos watched in it. The offer
 * looks at both, and only a video watched to its end raises the count.
 */
#include "meta/RewardAd.h"

#include "ads/AdManager.h"
#include "analytics/logs/ChanceInfoLogger.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/CommonFunc.h"
#include "foundation/Prefs.h"
#include "foundation/TaskManager.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

int CapOf(const std::string& popupName)
{
    return popupName == "FreeBoosterPopup" ? 5 : 999;
}

IntPref CountOf(const std::string& popupName)
{
    return IntPref(popupName + "_ADREWARD_COUNT");
}

Task<> CoTellFailure()
{
    co_await PopupManager::ShowWhenFree("NotConnectionPopup");
}

}  // namespace

bool RewardAd::IsAdInterstitialReward(const std::string& popupName)
{
    // Comes before the day is touched, so a question that no video could answer does not start a
    // new one.
    if (!Device::Get().facts.hasNetwork || !AdManager::IsPossibleToShowVideo()) return false;
    const TimePref start(popupName + "_ADREWARD_TIME");
    const bool isFirst = !start.IsSet();
    // What is left falls below zero as time passes: at -5 hours the day still runs and the cap
    // decides, at -25 hours a new one begins.
    if (!isFirst && start.Left() > -std::chrono::days(1)) return GetRewardCount(popupName) < CapOf(popupName);
    start.Set();
    if (!isFirst) CountOf(popupName).Set(0);
    return true;
}

void RewardAd::ShowVideoAds(const std::string& popupName, std::shared_ptr<ChanceInfoLogger> chance,
                            const std::string& where, std::function<void(bool isWatched)> callback)
{
    // Each outcome leaves through here. A cancelled video also brings up the popup about the
    // failure.
    const auto end = [chance, callback](const char* userCondition, bool isWatched) {
        if (chance) chance->EndProcessWith(userCondition);
        if (callback) callback(isWatched);
        if (!isWatched) TaskManager::StartRoutine(CoTellFailure());
    };
    if (chance) chance->ChanceClassfication(Classification::REWARD, where);
    if (!Device::Get().facts.hasNetwork) return end("connection error", false);
    // Copies what it needs, as the video ends after this call has returned.
    AdManager::ShowVideo(popupName, [=](Video::Result result) {
        if (result == Video::Result::USER_CANCELED) return end("cancel", false);
        if (result != Video::Result::COMPLETE_SHOW) return end("failed to ads load", false);
        // Counted before the callback, which may ask for the next offer.
        SetRewardCount(popupName);
        end("success", true);
    });
}

int RewardAd::GetRewardCount(const std::string& popupName)
{
    return CountOf(popupName).Get();
}

void RewardAd::SetRewardCount(const std::string& popupName)
{
    CountOf(popupName).Set(GetRewardCount(popupName) + 1);
}

}  // namespace quillow
