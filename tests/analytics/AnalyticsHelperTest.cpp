/*
 * Follows events through AnalyticsHelper from the call to the senders: cleaning of names, choice
 * by type, consent, other threads, and what is kept over the end of the program. Each event can be
 * seen at two points: a Heard sender writes what reaches it into a story, and the lines of the
 * base fixture name who took it, or "nobody". The story grows through a whole case, while Told()
 * starts afresh at each reading. The last two cases check text helpers and need no phone.
 */
#include <doctest/doctest.h>

#include "analytics/AnalyticsUtils.h"
#include "analytics/BackupHandler.h"
#include "tests/analytics/AnalyticsFixture.h"

using namespace quillow;

namespace {

struct Heard : IAnalyticsSender {
    // The story is held by reference and belongs to the fixture, so a sender must not be used
    // after that string is gone.
    Heard(ANALYTICS_TYPE type, std::string& story, bool isBroken = false) : type(type), story(story), isBroken(isBroken)
    {
    }

    ANALYTICS_TYPE AnalyticsType() const override { return type; }
    // A fixed answer tells a sender that was asked from the empty text that comes back when no
    // sender has the type.
    std::string GetUserProperty(const std::string&) const override { return "known"; }
    void SetUserProperty(const std::string& key, const std::string& value) override
    {
        story += key + "=" + value + "\n";
    }
    void SendLog(const std::string& eventName, const EventParameters& parameters) override
    {
        // Throws before writing, so a broken sender leaves no trace in the story.
        if (isBroken) throw std::runtime_error("broken");
        story += eventName + " " + parameters.ToJson() + "\n";
    }

    ANALYTICS_TYPE type;
    std::string& story;
    bool isBroken;
};

struct Senders : PhoneWithAnalytics {
    std::string story;
};

}  // namespace

TEST_CASE_FIXTURE(Senders, "an event reaches those it is meant for, whatever one of them throws")
{
    CHECK(AnalyticsHelper::AddSender(std::make_unique<Heard>(FIREBASE, story, true)));
    CHECK(AnalyticsHelper::AddSender(std::make_unique<Heard>(VELMOR, story)));
    // There is one place for each type: the second VELMOR is refused and the count stays at 2.
    CHECK_FALSE(AnalyticsHelper::AddSender(std::make_unique<Heard>(VELMOR, story)));
    CHECK(AnalyticsHelper::SenderCount() == 2);

    // FIREBASE throws, yet VELMOR still gets the event and is the one name in the told line.
    // Values without a key become v1, v2 and so on and travel as texts, so 5 arrives as "5"; the
    // 2.5 added under a key below stays a number.
    CHECK(AnalyticsHelper::LogEvent("game-start 1", ALL, {5, "a", 1.5f, ""}));
    CHECK(AnalyticsHelper::LogEvent("other", VELMOR, EventParameters().Add("level name", "7").Add("value", 2.5)));
    // Having no sender of the wanted type is no failure: the result is true, and the event is told
    // to nobody.
    CHECK(AnalyticsHelper::LogEvent("for_nobody", FACEBOOK, {1}));
    // Keys are compared after cleaning. "a-b" becomes a_b like "a b", and "v1" meets the key that
    // the unnamed "3" receives; a clash refuses the whole event and tells nothing.
    for (const char* key : {"a b", "a-b", "v1"}) {
        EventParameters twice = EventParameters().Add("a b", "1").Add(key, "2");
        twice.values = {"3"};
        CHECK_FALSE(AnalyticsHelper::LogEvent("twice", VELMOR, twice));
    }
    CHECK(story ==
          "game_start_1 {\"v1\":\"5\",\"v2\":\"a\",\"v3\":\"1.5\",\"v4\":\"\"}\n"
          "other {\"level_name\":\"7\",\"value\":2.5}\n");
    CHECK(Told() ==
          "game_start_1(5, a, 1.5, ) > VELMOR\n"
          "other(level name=7, value=2.5) > VELMOR\n"
          "for_nobody(1) > nobody\n");
    CHECK(AnalyticsHelper::GetUserProperty("a", FIREBASE) == "known");
    CHECK(AnalyticsHelper::GetUserProperty("a", APPSFLYER) == "");
}

TEST_CASE_FIXTURE(Senders, "nothing leaves before the player agreed, where they must be asked")
{
    AnalyticsHelper::AddSender(std::make_unique<Heard>(FIREBASE, story));
    device.facts.country = "DE";
    CHECK_FALSE(AnalyticsHelper::LogEvent("early", {1}));
    // What comes before consent is dropped, not kept: neither the event nor this property turns up
    // once the player agrees.
    AnalyticsHelper::SetUserProperty("early", "1");
    CHECK(story == "");
    Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
    CHECK(story == "agreed_tos=True\nTOS_Agreed {\"v1\":\"1\"}\n");
    Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, false);
    CHECK(story.ends_with("TOS_Agreed {\"v1\":\"1\"}\n"));
}

TEST_CASE_FIXTURE(Senders, "an event of another thread is sent in the next frame")
{
    AnalyticsHelper::AddSender(std::make_unique<Heard>(FIREBASE, story));
    // join() proves that LogEvent has returned, so the empty story shows that the event waits for
    // the frame and not for the thread.
    std::thread([] { AnalyticsHelper::LogEvent("far", {1}); }).join();
    CHECK(story == "");
    GameLoop::Step();
    CHECK(story == "far {\"v1\":\"1\"}\n");
}

TEST_CASE_FIXTURE(PhoneWithAnalytics, "what items are used and earned")
{
    AnalyticsHelper::LogItemUse("coin", 900, 100, "continue", 0.002f);
    AnalyticsHelper::LogItemBuy("item_row", 3, 4, "store", 1.72f);
    // So small a price is told in exponent form, as 2E-05, while 0.002 is written out.
    AnalyticsHelper::LogItemEarn("coin", 100, 200, "Package Reward", 0.00002f);
    CHECK(Told() ==
          "spend_virtual_currency(virtual_currency_name=coin, value=900) > nobody\n"
          "Coinwick_Use(coin, 900, 100, initial, continue, 0.002) > nobody\n"
          "Coinwick_Buy(item_row, 3, 4, initial, store, 1.72) > nobody\n"
          "earn_virtual_currency(virtual_currency_name=coin, value=100) > nobody\n"
          "Coinwick_Earn(coin, 100, 200, initial, Package Reward, 2E-05) > nobody\n");
}

TEST_CASE_FIXTURE(PhoneWithAnalytics, "a level is told from its start to its end")
{
    CHECK_FALSE(AnalyticsHelper::EndStageEvent(true, 3, 1, 3));
    CHECK(AnalyticsHelper::StartStageEvent("0003", 3));
    // 90 frames at 60 a second give the 1.5 in clearinfo.
    GameLoop::Steps(90);
    CHECK(AnalyticsHelper::EndStageEvent(true, 2, 0.5f, 3));
    CHECK(AnalyticsHelper::StartStageEvent("0006", 6));
    // A level is still open, so this start is refused and tells nothing. The end below is told as
    // 0007, matching its last argument, with 1 second since the start of 0006; a lost level has -1
    // where the won one had 2.
    CHECK_FALSE(AnalyticsHelper::StartStageEvent("0007", 7));
    GameLoop::Steps(60);
    CHECK(AnalyticsHelper::EndStageEvent(false, 2, 0.5f, 7));
    CHECK(Told() ==
          "enter_level3(1) > nobody\n"
          "level_start(level_name=0003) > nobody\n"
          "clearinfo(1, 1.5, 0003, 2, 0.5) > nobody\n"
          "cleared_level3(1) > nobody\n"
          "level_end(level_name=0003) > nobody\n"
          "level_start(level_name=0006) > nobody\n"
          "clearinfo(0, 1, 0007, -1, 0.5) > nobody\n"
          "level_end(level_name=0007) > nobody\n");
}

TEST_CASE_FIXTURE(PhoneWithAnalytics, "a level in which the program died is told at the next one; a session ends once")
{
    AnalyticsHelper::StartStageEvent("0006", 6);
    GameLoop::Steps(42 * 60);
    Told();
    // Both the pause and the quit could end the session; one line and a count of 1 show that the
    // second finds it ended.
    GameLoop::RaisePause(true);
    GameLoop::RaiseQuit();
    CHECK(Told() ==
          "session(42, 42, 200, 0, 60) > nobody\n"
          "AEO_SESS(1) > nobody\n");
    CHECK(Profile::accumSessionCount.Get() == 1);
    CHECK(Preferences::GetFloat("AccumSessionTime") == doctest::Approx(42));
    StartAgain();
    // The open level was stored and is told before the new one starts, with -1 as its result and
    // the 42 seconds it had run.
    AnalyticsHelper::StartStageEvent("0007", 7);
    CHECK(Told() ==
          "clearinfo(-1, 42, 0006, -1) > nobody\n"
          "level_start(level_name=0007) > nobody\n");
}

TEST_CASE_FIXTURE(Senders, "what is told while an iPhone ends the program is sent at the next start")
{
    AnalyticsHelper::AddSender(std::make_unique<Heard>(VELMOR, story));
    SUBCASE("on an iPhone")
    {
        device.facts.platform = "iOS";
        GameLoop::RaiseQuit();
        // Mixes unnamed values, a named number and a letter beyond ASCII, to show that each comes
        // back from the store with its type. Named values are written first.
        AnalyticsHelper::LogEvent("late", VELMOR, EventParameters({3, 1.1f, "ü"}).Add("value", 2.5));
        CHECK(story == "");
        StartAgain();
        BackupHandler::AfterSceneLoad();
        CHECK(story.starts_with("session {"));
        CHECK(story.ends_with("late {\"value\":2.5,\"v1\":\"3\",\"v2\":\"1.1\",\"v3\":\"\\u00FC\"}\n"));
    }
    SUBCASE("elsewhere at once")
    {
        GameLoop::RaiseQuit();
        CHECK(story.starts_with("session {"));
    }
    SUBCASE("a damaged or an old store is forgotten")
    {
        Preferences::SetText("DuzOvuzavav_BackupLogs_Array", "old");
        // One entry has a number for its dict, one is no object and one is empty; each is passed
        // over without an event.
        Preferences::SetText("DuzOvuzavav_BackupLogs_Objects", R"([{"eventParamData": {"dict": 3}}, 4, {}])");
        BackupHandler::AfterSceneLoad();
        CHECK(story == "");
    }
    // Runs after each subcase. On the iPhone it shows that the store is cleared once sent, so a
    // further start would not send the events again.
    CHECK_FALSE(Preferences::Has("DuzOvuzavav_BackupLogs_Array"));
    CHECK_FALSE(Preferences::Has("DuzOvuzavav_BackupLogs_Objects"));
}

TEST_CASE("addresses take parameters in place of those of the same name")
{
    CHECK(AnalyticsUtils::AddDict2Uri("https://a.example/?a=1", {{"a", "2"}, {"b", "3"}}) ==
          "https://a.example/?a=2&b=3");
    CHECK(AnalyticsUtils::AddDict2Uri("https://a.example/", {}) == "https://a.example/");
    CHECK(AnalyticsUtils::AddDict2Uri("https://a.example/?a=1#top", {{"b", "3"}}) == "https://a.example/?a=1&b=3#top");
    // Text after a second "=" is cut off. A name without "=" yields nothing, and a repeated name
    // empties the whole result, not just that entry.
    CHECK(AnalyticsUtils::ConvertUriQuery2Dict("?a=1=2") == AnalyticsUtils::Texts{{"a", "1"}});
    CHECK(AnalyticsUtils::ConvertUriQuery2Dict("?a").empty());
    CHECK(AnalyticsUtils::ConvertUriQuery2Dict("?a=1&a=2").empty());
}

TEST_CASE("names of values become words")
{
    // The letters after the first are made small as well: DAILY_SPIN becomes Daily_spin.
    for (const auto& [text, expected] : {std::pair("DAILY_SPIN", "Daily_spin"), {"coin", "Coin"}, {"", ""}})
        CHECK(AnalyticsUtils::ToUpperFirstLetter(text) == expected);
}
