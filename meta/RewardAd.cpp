#include "meta/RewardAd.h"

#include "ads/AdManager.h"
#include "analytics/logs/ChanceInfoLogger.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/CommonFunc.h"
#include "foundation/Prefs.h"
#include "foundation/TaskManager.h"
#include "meta/ItemLog.h"
#include "meta/daily/DailySpin.h"
#include "meta/gifts/PostSystem.h"
#include "meta/prompts/FreeBoosterPopup.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

const StringPref owed("AD_REWARD_OWED");  // The item that a film has brought which is still open.

int CapOf(const std::string& popupName)
{
    return popupName == "FreeBoosterPopup" ? 5 : 999;
}

IntPref CountOf(const std::string& popupName)
{
    return IntPref(popupName + "_ADREWARD_COUNT");
}

enum class Film { Watched, Left, Missing };

Task<> CoTellFailure(Film film)
{
    co_await PopupManager::ShowWhenFree("NotConnectionPopup", film == Film::Left);
}

}  // namespace

bool RewardAd::HasVideo()
{
    return Device::Get().facts.hasNetwork && AdManager::IsPossibleToShowVideo();
}

bool RewardAd::IsAdInterstitialReward(const std::string& popupName)
{
    if (!HasVideo()) return false;
    const TimePref start(popupName + "_ADREWARD_TIME");
    const bool isFirst = !start.IsSet();
    if (!isFirst && start.Left() > -std::chrono::days(1)) return GetRewardCount(popupName) < CapOf(popupName);
    start.Set();
    if (!isFirst) CountOf(popupName).Set(0);
    return true;
}

void RewardAd::ShowVideoAds(const std::string& popupName, std::shared_ptr<ChanceInfoLogger> chance,
                            const std::string& where, const std::string& reward,
                            std::function<void(bool isWatched)> callback)
{
    const auto end = [chance, callback](const char* userCondition, Film film) {
        if (chance) chance->EndProcessWith(userCondition);
        if (callback) callback(film == Film::Watched);
        if (film != Film::Watched) TaskManager::StartRoutine(CoTellFailure(film));
    };
    if (chance) chance->ChanceClassfication(Classification::REWARD, where);
    if (!Device::Get().facts.hasNetwork) return end("connection error", Film::Missing);
    const auto close = [=](Video::Result result) {
        if (result == Video::Result::USER_CANCELED) return end("cancel", Film::Left);
        if (result != Video::Result::COMPLETE_SHOW) return end("failed to ads load", Film::Missing);
        SetRewardCount(popupName);
        owed.Set("");  // Saved together with what is given instead.
        end("success", Film::Watched);
        Preferences::Flush();
    };
    AdManager::ShowVideo(popupName, close, [reward] { owed.Save(reward); });
}

void RewardAd::GiveOwed()
{
    const std::string item = owed.Get();
    if (item.empty()) return;
    owed.Set("");
    if (item == WHERE::DAILY_SPIN) return DailySpin::SpinUnseen();
    const auto booster = std::ranges::find(StartBoosters::ids, item);
    if (booster == StartBoosters::ids.end()) return PostSystem::AddPost(item, 1, "Video");
    FreeBoosterPopup::waitingBooster.Save(int(booster - StartBoosters::ids.begin()));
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
