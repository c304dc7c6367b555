/*
 * Plays the life of an ad through the manager's static calls, with a scripted network in place of
 * a real one, and checks what the rest of the game notices. A test starts the manager, raises
 * Loaded so that a show becomes possible, asks for the show and raises the events that end it.
 * Results come back through callbacks that write to one string, which TakeResults empties. Waits
 * are counted in frames, sixty to the second. The last two tests leave the manager aside and ask
 * our own network for its items.
 */
#include <doctest/doctest.h>

#include "analytics/AnalyticsHelper.h"
#include "engine/scene/Node.h"
#include "engine/sound/Sound.h"
#include "platform/servers/MakerServers.h"
#include "tests/AssetFolder.h"
#include "tests/ads/AdsFixture.h"

using namespace quillow;

namespace {

constexpr AdType video = AdType::VIDEO, interstitial = AdType::INTERSTITIAL, banner = AdType::BANNER;
constexpr AdManager::WHEN in = AdManager::WHEN::IN, out = AdManager::WHEN::OUT;

}  // namespace

TEST_CASE_FIXTURE(Ads, "a video locks the game until it has answered, once, and the next one loads at once")
{
    const struct {
        std::vector<AdEvent::Kind> events;
        const char* result;
    } cases[] = {
        {{AdEvent::Opening, AdEvent::Rewarded, AdEvent::Closed}, "COMPLETE_SHOW "},
        {{AdEvent::Opening, AdEvent::Impression, AdEvent::Closed}, "USER_CANCELED "},
        {{AdEvent::FailedToShow}, "SHOW_FAILED "},
    };
    Start();
    // Start has already made the first video, and each one that is over, failed or not, is
    // followed by another: the count goes 2, 3, 4.
    int made = 1;
    for (const auto& [events, result] : cases) {
        CHECK_FALSE(AdManager::IsPossibleToShowVideo());
        network.Raise(video, {AdEvent::Loaded});
        CHECK(AdManager::IsPossibleToShowVideo());
        AdManager::ShowVideo("Popup", NoteVideo());
        CHECK((ScreenLock::IsLock() && Sound::IsPaused() && network.items[video]->isShown));
        for (const AdEvent::Kind kind : events) {
            // Asked before every event, so an answer that came with Rewarded, ahead of Closed,
            // would be caught here.
            CHECK(TakeResults() == "");
            network.Raise(video, {.kind = kind});
        }
        CHECK(TakeResults() == result);
        CHECK_FALSE((ScreenLock::IsLock() || Sound::IsPaused()));
        CHECK(network.madeCounts[video] == ++made);
    }
    // Just one of the three shows raised Impression, so the count does not follow that event; the
    // failed show is in it too.
    CHECK(manager.ImpressionCount() == 3);
}

TEST_CASE_FIXTURE(Ads, "who asks for a video that is not there is told so in the next frame")
{
    const auto ask = [&] {
        AdManager::ShowVideo("Popup", NoteVideo());
        // The callback must not run inside ShowVideo, where the caller may still be in the middle
        // of its own work.
        CHECK(TakeResults() == "");
        Step(), Step();
        return TakeResults();
    };
    CHECK(ask() == "NOT_POSSIBLE_TO_SHOW ");
    Start();
    CHECK(ask() == "NOT_POSSIBLE_TO_SHOW ");
    CHECK_FALSE(ScreenLock::IsLock());
    network.Raise(video, {AdEvent::Loaded});
    // Must follow Raise, which sets isLoaded itself. The manager finds out when it tries to show
    // the video, hence SHOW_FAILED and not NOT_POSSIBLE_TO_SHOW.
    network.items[video]->isLoaded = false;  // It has expired.
    CHECK(ask() == "SHOW_FAILED ");
    CHECK_FALSE((ScreenLock::IsLock() || manager.videoAdShown));
    CHECK(network.madeCounts[video] == 2);
}

TEST_CASE_FIXTURE(Ads, "a video comes after one whose answer nobody could take")
{
    const ProvokedErrors errors;
    Start();
    network.Raise(video, {AdEvent::Loaded});
    // The throw comes while the video is being closed. Making the next one must not depend on the
    // callback returning normally.
    AdManager::ShowVideo("Popup", [](Video::Result) { throw std::runtime_error("no popup"); });
    network.Raise(video, {AdEvent::Closed});
    CHECK(network.madeCounts[video] == 2);
    CHECK(manager.ImpressionCount() == 1);
}

TEST_CASE_FIXTURE(Ads, "nothing waits for the next frame when the ads are gone")
{
    Start();
    network.Raise(video, {AdEvent::Loaded});
    // The expired video leaves its answer for the next frame, and the late manager leaves its
    // start there, so two things are waiting when the modules are removed.
    network.items[video]->isLoaded = false;
    AdManager::ShowVideo("Popup", NoteVideo());
    auto& late = Module::AddModuleContext<AdManager>();
    late.SetMediationHelper(std::make_unique<AdMobMediationHelper>(), AdManager::MediationInitTiming::NextFrame);
    late.Initialize();
    // Start filled this. Once emptied it shows whether the late manager still reached the network,
    // because TestNetwork::Start would fill it again.
    network.onStarted = {};
    Module::RemoveAll();
    Step();
    CHECK(TakeResults() == "");
    CHECK_FALSE(network.onStarted);
}

TEST_CASE_FIXTURE(Ads, "a failed load is tried again after half a minute, but not once videos are out of use")
{
    manager.Initialize();
    Step();
    CHECK(network.madeCounts[video] == 0);  // The network has not started.
    network.onStarted({});
    Step();
    for (int i = 1; i <= 3; ++i) {
        CHECK(network.madeCounts[video] == i);
        network.Raise(video, {AdEvent::FailedToLoad});
        // Raise has stepped one frame already, so this ends 1741 frames after the failure, short
        // of the 1800 in half a minute; the 60 below go past it.
        GameLoop::Steps(29 * 60);
        CHECK(network.madeCounts[video] == i);
        GameLoop::Steps(60);
    }
    // A fourth failure leaves a retry pending. The change to banners must take it back, or a fifth
    // video would be made within the minute.
    network.Raise(video, {AdEvent::FailedToLoad});
    manager.Run(AdManager::useBanners);
    GameLoop::Steps(60 * 60);
    CHECK(network.madeCounts[video] == 4);
    CHECK_FALSE(AdManager::IsPossibleToShowVideo());
}

TEST_CASE_FIXTURE(Ads, "the mode says which of the configured kinds are loaded")
{
    Start();
    manager.Run(AdManager::useVideos);
    Step();
    CHECK((network.madeCounts[video] == 1 && network.madeCounts[interstitial] == 0 && network.madeCounts[banner] == 0));
    manager.Stop();
    // A later Run does not widen what an earlier one narrowed, even after Stop. Straight after
    // Start the same mode does load an interstitial, as the next test shows.
    manager.Run(AdManager::useAllConfigured);
    Step();
    CHECK(network.madeCounts[interstitial] == 0);  // What a mode took away stays away.
}

TEST_CASE_FIXTURE(Ads, "an interstitial comes in its zones only, and not before the interval after any ad is over")
{
    Start();
    manager.Run(AdManager::useAllConfigured);
    Step();
    CHECK_FALSE(AdManager::IsPossibleToShowInterstitial("MainPage", in));
    network.Raise(interstitial, {AdEvent::Loaded});
    CHECK(AdManager::IsPossibleToShowInterstitial("MainPage", in));
    CHECK_FALSE(AdManager::IsPossibleToShowInterstitial("MainPage", out));
    CHECK_FALSE(AdManager::IsPossibleToShowInterstitial("mainpage", in));
    // The flag turns down the question that follows, yet the show after it goes ahead although
    // nothing here resets the flag.
    manager.skipInterstitial = true;
    CHECK_FALSE(AdManager::IsPossibleToShowInterstitial("MainPage", in));

    AdManager::ShowInterstitial("MainPage", in, NoteInterstitial());
    CHECK_FALSE(Sound::IsPaused());  // The music goes on until it covers the game.
    network.Raise(interstitial, {AdEvent::Opening});
    CHECK(Sound::IsPaused());
    network.Raise(interstitial, {AdEvent::Impression, AdEvent::Closed});
    // CLICKED is the answer when Opening and Impression came before Closed, without any click
    // being raised. Closed alone gives CLOSED, as at the end.
    CHECK(TakeResults() == "CLICKED ");
    network.Raise(interstitial, {AdEvent::Loaded});
    // After 119 seconds the interval still holds, though the next interstitial is loaded. The 60
    // frames after the refusal take it past 120.
    GameLoop::Steps(119 * 60);
    AdManager::ShowInterstitial("MainPage", in, NoteInterstitial());
    Step(), Step();
    CHECK(TakeResults() == "NOT_POSSIBLE_TO_SHOW ");
    GameLoop::Steps(60);
    // A further wait, in seconds: 1801 frames later, just past the 30, the show goes through.
    manager.SkipInterstitial(30);
    CHECK_FALSE(AdManager::IsPossibleToShowInterstitial("MainPage", in));
    GameLoop::Steps(30 * 60 + 1);
    AdManager::ShowInterstitial("MainPage", in, NoteInterstitial());
    network.Raise(interstitial, {AdEvent::Closed});
    CHECK(TakeResults() == "CLOSED ");
}

TEST_CASE_FIXTURE(Ads, "an interstitial may begin while a video hands out its reward")
{
    Start();
    manager.Run(AdManager::useAllConfigured);
    Step();
    network.Raise(interstitial, {AdEvent::Loaded});
    network.Raise(video, {AdEvent::Loaded});
    // The video must let go of the lock before it calls back. If it did so afterwards, it would
    // open the lock that the interstitial has just taken, and the game would run on beneath it.
    AdManager::ShowVideo("Popup",
                         [&](Video::Result) { AdManager::ShowInterstitial("MainPage", in, NoteInterstitial()); });
    network.Raise(video, {AdEvent::Rewarded, AdEvent::Closed});
    CHECK(ScreenLock::IsLock());
    network.Raise(interstitial, {AdEvent::Closed});
    CHECK(TakeResults() == "CLOSED ");
    CHECK_FALSE(ScreenLock::IsLock());
}

TEST_CASE_FIXTURE(Ads, "analytics learns who delivered an ad, as far as that is known")
{
    std::string told;
    const auto telling = AnalyticsHelper::onTold.Subscribe([&](const std::string& line) { told += line + "\n"; });
    Start();
    // Touches the video that is there now. The one made after Closed is a new item with the
    // default name, Other.
    network.items[video]->adapterName = "";
    network.Raise(video, {AdEvent::Loaded});
    AdManager::ShowVideo("Popup", {});
    network.Raise(video, {AdEvent::Closed});
    CHECK(told.starts_with("impression(chance, Popup, unknown, VIDEO)"));
    network.Raise(video, {AdEvent::Loaded});
    AdManager::ShowVideo("Popup", {});
    // No event has been raised for this second show, so the line must be out by the time ShowVideo
    // returns.
    CHECK(told.find("impression(chance, Popup, Other, VIDEO)") != told.npos);
}

TEST_CASE_FIXTURE(Ads, "what an ad earned is added up in full, and told to attribution up to the cap")
{
    using Precision = AdEvent::Precision;
    const struct {
        Precision precision;
        int64_t micros;
        const char *text, *sent;
    } cases[] = {
        {Precision::Estimated, 1500, "0.0015", "0.0015"},
        {Precision::Precise, 25, "2.5E-05", "2.5e-05"},
        {Precision::PublisherProvided, 2000000, "2", "0.5"},
    };
    // The cap is for a thousand impressions: 500 / 1000 allows 0.5 for a single one. So 2 dollars
    // go out as 0.5, while 0.0015 and 0.000025 stay as they are.
    MakerServers::InsideGame().Set("/api/v1/ecpm_cap", {.answer = "500"});
    std::string told;
    const auto telling = AnalyticsHelper::onTold.Subscribe([&](const std::string& line) { told += line; });
    Start();
    network.Raise(video, {AdEvent::Loaded});
    float sum = 0;
    for (const auto& [precision, micros, text, sent] : cases) {
        CAPTURE(text);
        ServiceRecord::Take();
        told.clear();
        network.Raise(video, {.kind = AdEvent::Paid, .precision = precision, .micros = micros, .currency = "USD"});
        // Has to give the very same float as the manager's own sum, so the type, the factor and
        // the order of adding matter. It takes the full 2, not the capped 0.5.
        sum += float(micros) * 0.000001f;
        CHECK(Platform::ltv.Get() == sum);
        // The comma closes the number; without it the text 2 would also be found in 2.5E-05.
        CHECK(told.find(std::string("imp_level_revenue=") + text + ",") != told.npos);
        std::string lines;
        StepUntil([&] {
            for (const std::string& line : ServiceRecord::Take()) lines += line;
            return lines.find("SendAdRevenue") != lines.npos;
        });
        CHECK(lines.find(std::string("Attribution.SendAdRevenue Other ") + sent + " USD") != lines.npos);
    }
    CHECK(Platform::iaaRewardImp.Get() == 3);
    MakerServers::InsideGame().Set("/api/v1/ecpm_cap", {});
}

TEST_CASE_FIXTURE(Ads, "only who agreed gets personal ads, where that must be asked")
{
    Start();
    const auto isImpersonal = [&] {
        // Extras are handed over when an advertisement loads, so the present one is used up first:
        // Closed brings a new one, and items then points to that.
        network.Raise(video, {AdEvent::Loaded, AdEvent::Closed});
        // at throws when the key is missing, so npa must be given for personal ads as well, with
        // another value.
        return network.items[video]->extras.at("npa") == "1";
    };
    for (const auto& [country, isAsked] : {std::pair("US", false), {"FR", true}, {"KR", true}}) {
        CAPTURE(country);
        device.facts.country = country;
        CHECK(isImpersonal() == isAsked);
    }
    Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, true);
    CHECK_FALSE(isImpersonal());
}

TEST_CASE_FIXTURE(Ads, "the killer ends a show that does not end itself; what the network says later is too late")
{
    struct Killer : AdWatchdogs {
        std::function<void()> kill;
        std::function<void(const std::string*)> answer;
        void Watch(int64_t, std::function<void(const std::string*)> onAnswer) override { answer = onAnswer; }
        void Reserve(int64_t, std::function<void()> onComplete) override { kill = onComplete; }
    };
    auto& killer = AdWatchdogs::Use<Killer>();
    Start();
    network.Raise(video, {AdEvent::Loaded});
    manager.useAdsKiller = manager.useAdsChecker = true;
    AdManager::ShowVideo("Popup", NoteVideo());
    // The callback must have been reserved by now: an empty function would throw inside the thread
    // and end the whole program. The join puts the call before the frame that acts on it.
    std::thread(killer.kill).join();
    Step();
    // Counts as watched to the end although no Rewarded came.
    CHECK(TakeResults() == "COMPLETE_SHOW ");
    CHECK_FALSE((ScreenLock::IsLock() || manager.useAdsKiller));
    network.Raise(video, {AdEvent::Closed});
    CHECK(TakeResults() == "");
    std::string told;
    const auto telling = AnalyticsHelper::onTold.Subscribe([&](const std::string& line) { told = line; });
    const std::string button = "OK";
    // The checker answers when the show is long over, and the line must still name its type, its
    // place and who delivered it.
    std::thread([&] { killer.answer(&button); }).join();
    Step();
    CHECK(told.starts_with("AdsChecker(False, VIDEO, Popup, Other)"));
}

TEST_CASE_FIXTURE(Ads, "the banner is shown once it has come, above a dark strip, and goes with the ads")
{
    Start();
    manager.Run(AdManager::useBanners);
    Step();
    network.Raise(banner, {AdEvent::Loaded});
    CHECK(network.items[banner]->isShown);
    // The network says 147, so the manager does not pass that figure on unchanged.
    CHECK(AdManager::GetBannerHeightInPixel() == 154);
    // Steps first, so that a change has a frame to take effect. A strip that is gone and one that
    // is inactive count the same.
    const auto hasStrip = [] {
        Step();
        const Node* strip = Node::Root().FindNode("BannerBackground");
        return strip && strip->IsActive();
    };
    CHECK(hasStrip());
    manager.Stop();
    CHECK_FALSE(hasStrip());
}

TEST_CASE_FIXTURE(Ads, "a film of our own that is missing can't be shown")
{
    const AssetFolder assets;
    AdNetwork::Use<HouseAdNetwork>();
    bool hasFailed = false;
    // Each event overwrites hasFailed, so FailedToShow must be the last one, and it must come
    // within Show, since no frame is stepped.
    const auto ad = AdNetwork::Get().Make(
        {.type = video, .key = "key"}, [&](const AdEvent& event) { hasFailed = event.kind == AdEvent::FailedToShow; });
    ad->Show();
    CHECK(hasFailed);
}

TEST_CASE_FIXTURE(Ads, "a banner of our own stands at the edge that it was asked for")
{
    AdNetwork::Use<HouseAdNetwork>();
    // The number is the sign that y must have: at the bottom -1 times a negative y is above zero.
    // A banner in the middle, at 0, would fail for both edges.
    for (const auto& [edge, side] : {std::pair(BannerEdge::Bottom, -1), {BannerEdge::Top, 1}}) {
        const auto ad = AdNetwork::Get().Make({.type = banner, .key = "key", .edge = edge}, [](const AdEvent&) {});
        ad->Show();
        Step();
        CHECK(Node::Root().FindNode("HouseBanner/Banner")->Position().y * float(side) > 0);
    }
}
