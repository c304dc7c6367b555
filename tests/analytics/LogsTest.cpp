/*
 * Checks the lines that three loggers tell about offers, items and places. Durations come from an
 * uptime that stands still until Pass() moves it, while pauses and frames come from GameLoop, so a
 * case can set the two apart. An offer gathers its facts over several calls and tells one line
 * when it ends. Stage name, session, item values and the item counter are static and are set by
 * the cases.
 */
#include <doctest/doctest.h>

#include "analytics/logs/ChanceInfoLogger.h"
#include "analytics/logs/CoinwickLogger.h"
#include "analytics/logs/PerformanceInfoLogger.h"
#include "tests/analytics/AnalyticsFixture.h"

using namespace quillow;

namespace {

struct Logs : PhoneWithAnalytics {
    // Stops the uptime at 100 before the case begins; otherwise real time would leak into the
    // durations.
    Logs() { Pass(0); }

    void Pass(double seconds) { DeviceClock::StopUptime(uptime += seconds); }

    double uptime = 100;
};

}  // namespace

TEST_CASE_FIXTURE(Logs, "an offer is told once, with how long it was thought over")
{
    CoinwickStage::SetStageName("0007");
    ChanceInfoLogger offer("life", How::ICON_TOUCH);
    // 1 second before the pause and 1.5 after it make the 2.50 in the lines below; the 100 paused
    // seconds are left out.
    Pass(1);
    GameLoop::RaisePause(true);
    Pass(100);
    GameLoop::RaisePause(false);
    Pass(1.5);
    Told();
    const char* expected = "";
    SUBCASE("the screen closes")
    {
        expected = "Chanceinfo(chance, fail, icon_touch, life, , 2.50, , , 0007, ) > nobody\n";
    }
    SUBCASE("a video is watched; it pauses the game, and counts all the same")
    {
        offer.ChanceClassfication(Classification::REWARD, "LifePopup");
        GameLoop::RaisePause(true);
        Pass(30);
        GameLoop::RaisePause(false);
        Told();
        offer.EndProcessWith("success");
        expected = "Chanceinfo(reward, success, icon_touch, life, LifePopup, 2.50, , 30.00, 0007, ) > nobody\n";
    }
    SUBCASE("a video does not load, and another follows")
    {
        // The first choice ends the thinking time at 2.50 and starts the wait. The second replaces
        // the name alone, so the wait is 3 + 3 = 6.00, and "cancel" is told as fail.
        offer.ChanceClassfication(Classification::REWARD, "first");
        Pass(3);
        offer.ChanceClassfication(Classification::REWARD, "second");
        Pass(3);
        offer.EndProcessWith("cancel");
        expected = "Chanceinfo(reward, fail, icon_touch, life, second, 2.50, , 6.00, 0007, ) > nobody\n";
    }
    SUBCASE("an interstitial comes in between")
    {
        // An interstitial leaves the offer's own fields blank and puts its result in a later
        // column.
        offer.ChanceClassfication(Classification::INTERSTITIAL, "anywhere");
        Pass(5);
        offer.EndProcessWith("success");
        expected = "Chanceinfo(interstitial, success, , , , , success, 5.00, 0007, ) > nobody\n";
    }
    // Ends the offer only where no subcase has done so. Elsewhere these three calls come after the
    // end and must add no second line.
    offer.EndProcessWith("");
    offer.ChanceClassfication(Classification::REWARD, "late");
    offer.EndProcessWith("success");
    CHECK(Told() == expected);
}

TEST_CASE_FIXTURE(Logs, "an offer that comes again and again is only told when it was taken")
{
    ChanceInfoLogger("spin", How::NONE, true).EndProcessWith("");
    CHECK(Told() == "");
    ChanceInfoLogger taken("spin", How::NONE, true);
    taken.ChanceClassfication(Classification::USECOIN, "");
    taken.EndProcessWith("success");
    CHECK(Told().starts_with("Chanceinfo(usecoin, success, none, spin,"));
}

TEST_CASE_FIXTURE(Logs, "items are told with what they are worth and how many are left")
{
    CoinwickLogger::SetValue("coin", 0.002f);
    CoinwickLogger::SetValue("item_row", 1.72f);
    // A count of -1 is told as 0, as the coin line shows.
    CoinwickLogger::getItemCount = [](const std::string& item) { return item == "coin" ? -1 : 2; };
    CoinwickStage::SetStageName("0007");
    CoinwickStage::session = "id";
    CoinwickLogger::InventoryLog(CoinwickStatus::EARN_AD, "SHOP", "item_row", 1);
    CoinwickStage::session.clear();
    // One exchange gives two lines, Use and Earn, under one id. 100 coins at 0.002 are worth 0.20;
    // item_drill has no value set and is told with 0.00.
    CoinwickLogger::ExchangeLog("shop", "coin", 100, "item_drill", 3);
    CoinwickLogger::getItemCount = {};
    REQUIRE(lines.size() == 3);
    // Only the length of this sample id matters. The real ids differ from run to run, so they are
    // compared and then cut off.
    constexpr size_t idEnd = std::string_view("Coinwick(0f8fad5b-d9cb-469f-a165-70867728950e").size();
    CHECK(lines[1].substr(0, idEnd) == lines[2].substr(0, idEnd));
    CHECK(lines[0].substr(0, idEnd) != lines[1].substr(0, idEnd));
    for (std::string& line : lines) line.erase(0, idEnd);
    CHECK(Told() ==
          ", Earn_ad, shop, 0007&id, item_row, 1, 1.72, 2, 0) > nobody\n"
          ", Use, shop, 0007, coin, 100, 0.20, 0, 0) > nobody\n"
          ", Earn, shop, 0007, item_drill, 3, 0.00, 2, 0) > nobody\n");
}

TEST_CASE_FIXTURE(Logs, "places are told with their frames, and numbered by the start of the day")
{
    PerformanceInfoLogger::Initialize();
    // A second start on the same day, hence the 2 in both lines; the next day begins again at 1.
    PerformanceInfoLogger::Initialize();
    PerformanceInfoLogger place("MainPage");
    place.Enter();
    // 60 frames over 2 seconds of uptime give 30.00. The frames do not move the stopped uptime
    // themselves.
    GameLoop::Steps(60);
    Pass(2);
    place.Leave();
    place.Leave();
    CHECK(Told() ==
          "Performanceinfo(movement, 2, 1, Enter, MainPage, , ) > nobody\n"
          "Performanceinfo(movement, 2, 1, Leave, MainPage, 2.00, 30.00) > nobody\n");
    DeviceClock::Stop(DeviceClock::UniversalNow() + std::chrono::days(1));
    PerformanceInfoLogger::Initialize();
    CHECK(Preferences::GetInt("PERFORMANCE_INFO_LOGGER_CONNECTION_ORDER") == 1);
}
