/*
 * Plays rewarded videos on a simulated ad network and checks when a popup may offer one, what its
 * callback hears and what analytics is told. A test raises the network's events by hand: a video
 * is loaded, shown through RewardAd, and then rewarded or merely closed. The clock is stopped at
 * chosen times, because both the daily limit and the pause after two refusals last a day.
 */
#include <doctest/doctest.h>

#include "analytics/AnalyticsHelper.h"
#include "analytics/logs/ChanceInfoLogger.h"
#include "meta/RewardAd.h"
#include "meta/prompts/FreeBoosterPopup.h"
#include "tests/ads/AdsFixture.h"

using namespace quillow;

namespace {

struct Offers : Ads {
    Offers() { Start(); }
    // The answers are strung together, so a callback that came twice would give "yesno" or
    // "yesyes" and one that never came an empty string. The callback writes to a local string, so
    // the events have to bring the video to its end.
    std::string Watch(const char* popup, std::initializer_list<AdEvent::Kind> events)
    {
        network.Raise(AdType::VIDEO, {AdEvent::Loaded});
        std::string answer;
        RewardAd::ShowVideoAds(popup, nullptr, "here", [&](bool isWatched) { answer += isWatched ? "yes" : "no"; });
        network.Raise(AdType::VIDEO, events);
        return answer;
    }
};

}  // namespace

TEST_CASE_FIXTURE(Offers, "a popup offers so many videos a day, counted from its first question")
{
    constexpr const char* popup = "FreeBoosterPopup";
    const DateTime start = *ReadDate("01/05/2024 13:07:09");
    const auto mayOffer = [&](std::chrono::minutes later) {
        DeviceClock::Stop(start + later);
        return RewardAd::IsAdInterstitialReward(popup);
    };
    using namespace std::chrono_literals;
    CHECK_FALSE(mayOffer(0min));  // No video is there, and the day does not begin.
    network.Raise(AdType::VIDEO, {AdEvent::Loaded});
    CHECK(mayOffer(60min));
    // A video closed without a reward does not count: the loop below still starts at 0.
    CHECK(Watch(popup, {AdEvent::Closed}) == "no");
    for (int i = 0; i < 5; ++i) {
        CHECK(RewardAd::GetRewardCount(popup) == i);
        CHECK(Watch(popup, {AdEvent::Rewarded, AdEvent::Closed}) == "yes");
    }
    // With a new video loaded, only the five rewards can be the reason for the refusal. The day
    // began at 60 minutes, so it ends at 25 hours. Other popups have their own count.
    network.Raise(AdType::VIDEO, {AdEvent::Loaded});
    CHECK_FALSE(mayOffer(25h - 1min));
    CHECK(RewardAd::IsAdInterstitialReward("HeartStorePopup"));
    CHECK(mayOffer(25h));
    // The question just before has begun a new day, which is what sets the count back.
    CHECK(RewardAd::GetRewardCount(popup) == 0);
    for (int i = 0; i < 5; ++i) RewardAd::SetRewardCount(popup);
    CHECK_FALSE(mayOffer(49h - 1min));
}

TEST_CASE_FIXTURE(Offers, "who refuses the free booster twice is not asked again for a day, though he fails again")
{
    const DateTime start = *ReadDate("01/05/2024 13:07:09");
    DeviceClock::Stop(start);
    network.Raise(AdType::VIDEO, {AdEvent::Loaded});
    const auto isOffered = [] {
        // He fails anew before each question, so a refusal to offer comes from the pause and not
        // from a missing failure.
        FreeBoosterPopup::SetFirstFailOnToday(true);
        return FreeBoosterPopup::IsShowTime();
    };
    FreeBoosterPopup::Refuse();
    CHECK(isOffered());
    FreeBoosterPopup::Refuse();
    CHECK_FALSE(isOffered());
    DeviceClock::Stop(start + std::chrono::days(1));
    CHECK(isOffered());
}

TEST_CASE_FIXTURE(Offers, "the offer's record knows where the video came and how it ended")
{
    const struct {
        AdEvent::Kind event;
        const char* outcome;
    } cases[] = {{AdEvent::Rewarded, "reward, success"}, {AdEvent::Impression, "reward, fail"}};
    std::string told;
    const auto telling = AnalyticsHelper::onTold.Subscribe([&](const std::string& line) {
        if (line.starts_with("Chanceinfo")) told += line;
    });
    for (const auto& [event, outcome] : cases) {
        told.clear();
        const auto chance = std::make_shared<ChanceInfoLogger>("popup", How::ICON_TOUCH);
        network.Raise(AdType::VIDEO, {AdEvent::Loaded});
        RewardAd::ShowVideoAds("HeartStorePopup", chance, "here");
        network.Raise(AdType::VIDEO, {event, AdEvent::Closed});
        chance->EndProcessWith("");  // The popup closes.
        CHECK(told.starts_with(std::string("Chanceinfo(") + outcome + ", icon_touch, popup, here, "));
        // The search starts at 1 to skip the record at 0. The popup's closing must not add a
        // second one after the video has already ended it.
        CHECK(told.find("Chanceinfo", 1) == told.npos);
    }
}

TEST_CASE_FIXTURE(Offers, "without a network no video is offered or asked for, also when one was loaded before")
{
    network.Raise(AdType::VIDEO, {AdEvent::Loaded});
    CHECK(RewardAd::IsAdInterstitialReward("HeartStorePopup"));
    device.facts.hasNetwork = false;
    CHECK_FALSE(RewardAd::IsAdInterstitialReward("HeartStorePopup"));
    CHECK(Watch("HeartStorePopup", {}) == "no");
    CHECK_FALSE(network.items[AdType::VIDEO]->isShown);
    // With neither a record nor a callback, the refused call has nobody to tell and must still get
    // through.
    RewardAd::ShowVideoAds("HeartStorePopup", nullptr, "here");
}
