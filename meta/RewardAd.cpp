#include "meta/RewardAd.h"

#include "ads/AdManager.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/CommonFunc.h"

namespace quillow {
namespace {

int CapOf(const std::string& popupName)
{
    return popupName == "FreeBoosterPopup" ? 5 : 999;
}

std::string CountKey(const std::string& popupName)
{
    return popupName + "_ADREWARD_COUNT";
}

}  // namespace

bool RewardAd::IsAdInterstitialReward(const std::string& popupName)
{
    if (!AdManager::IsPossibleToShowVideo()) return false;
    const std::string timeKey = popupName + "_ADREWARD_TIME";
    const DateTime now = CommonFunc::getServerTime();
    const bool isFirst = !Preferences::Has(timeKey);
    if (!isFirst && now - CommonFunc::GetTime(timeKey) < std::chrono::days(1))
        return GetRewardCount(popupName) < CapOf(popupName);
    CommonFunc::SetTime(timeKey, now);
    if (!isFirst) Preferences::SetInt(CountKey(popupName), 0);
    return true;
}

void RewardAd::ShowVideoAds(const std::string& popupName, ChanceInfoLogger*, const std::string&,
                            std::function<void(bool isWatched)> callback)
{
    const auto end = [callback](bool isWatched) {
        if (callback) callback(isWatched);
    };
    if (!Device::Get().facts.hasNetwork) return end(false);
    AdManager::ShowVideo(popupName, [=](Video::Result result) {
        const bool isWatched = result == Video::Result::COMPLETE_SHOW;
        if (isWatched) SetRewardCount(popupName);
        end(isWatched);
    });
}

int RewardAd::GetRewardCount(const std::string& popupName)
{
    return Preferences::GetInt(CountKey(popupName));
}

void RewardAd::SetRewardCount(const std::string& popupName)
{
    Preferences::SetInt(CountKey(popupName), GetRewardCount(popupName) + 1);
}

}  // namespace quillow
