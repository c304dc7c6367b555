/*
 * Drives event counters, play time and day-long periods on a stopped clock and compares the lines
 * that AnalyticsHelper::onTold reports with expected text. Cases built on Counts begin at
 * 2025-01-31 09:05:00 with the events bound. Names() and Told() empty the same list, so a check
 * sees only what was told since the previous reading. What lies in Preferences outlives
 * StartAgain(), and the cases use that to look at a second start.
 */
#include <doctest/doctest.h>

#include "analytics/PeriodicTimer.h"
#include "analytics/PlayTime.h"
#include "tests/analytics/AnalyticsFixture.h"

using namespace quillow;

namespace {

struct Counts : PhoneWithAnalytics {
    // The names of the events, with the count where one is told.
    std::string Names()
    {
        std::string names;
        for (const std::string& line : std::exchange(lines, {})) {
            // "AEO_LEVEL_30(1) > nobody" is cut before " >", then loses its "(1)" because an
            // underscore follows at index 4 or later. "AEO_LEVEL(1)" has its one underscore at
            // index 3 and keeps the count.
            const std::string event = line.substr(0, line.find(" >"));
            names += (event.ends_with("(1)") && event.find('_', 4) != event.npos ? event.substr(0, event.size() - 3)
                                                                                 : event) +
                     " ";
        }
        return names;
    }
    static void PassDays(int days) { DeviceClock::Stop(DeviceClock::UniversalNow() + std::chrono::days(days)); }
};

}  // namespace

TEST_CASE_FIXTURE(Counts, "a count is told when it changes, and once when it reaches its threshold")
{
    ActionEventManager::SetValue("AEO_LEVEL", 29);
    CHECK(Names() == "AEO_LEVEL(29) ");
    SUBCASE("on the first day, the twin goes first")
    {
        ActionEventManager::AddValue("AEO_LEVEL", 1);
        CHECK(Told() ==
              "AEO_LEVEL_CV30(1) > nobody\n"
              "AEO_LEVEL(30) > nobody\n"
              "AEO_LEVEL_30(1) > nobody\n");
        StartAgain();
        // The value and the sent threshold survived the restart: setting 30 again tells nothing,
        // and 31 repeats neither the twin nor AEO_LEVEL_30.
        ActionEventManager::SetValue("AEO_LEVEL", 30);
        ActionEventManager::AddValue("AEO_LEVEL", 1);
        CHECK(Names() == "AEO_LEVEL(31) ");
    }
    SUBCASE("later, the twin is silent")
    {
        PassDays(1);
        ActionEventManager::AddValue("AEO_LEVEL", 1);
        CHECK(Names() == "AEO_LEVEL(30) AEO_LEVEL_30 ");
    }
    SUBCASE("a remote setting moves the twin's boundary")
    {
        // With the boundary at 2, the twin comes with the second count. The later jump from 2 to 5
        // passes 4, and that threshold is told under its own number.
        ActionEventManager::OnReadyActionEventConfig({{"AEO_NOTHING", 1}, {"AEO_RVADS_CV30", 2}});
        ActionEventManager::AddValue("AEO_RVADS", 1);
        ActionEventManager::AddValue("AEO_RVADS", 1);
        ActionEventManager::AddValue("AEO_RVADS", 3);
        CHECK(Names() == "AEO_RVADS(1) AEO_RVADS_CV30 AEO_RVADS(2) AEO_RVADS(5) AEO_RVADS_4 ");
    }
}

TEST_CASE_FIXTURE(Counts, "a count that jumps sends each threshold, the highest, or the one it hits")
{
    const struct {
        const char* key;
        Passed sends;
        const char* expected;
    } rows[] = {
        {"Each", Passed::Each, "Each_1 Each_2 Each_5 "},
        {"Highest", Passed::Highest, "Highest_2 Highest_5 "},
        {"Exact", Passed::Exact, "Exact_5 "},
    };
    for (const auto& row : rows) {
        ActionEvent event({.key = row.key, .thresholds = {1, 2, 5}, .sends = row.sends, .tellsChange = false});
        // 4 passes 1 and 2: Each sends both, Highest just 2, Exact neither. Going back to 3 and up
        // to 4 repeats nothing, and 5 is sent in all three ways.
        for (const int value : {4, 3, 4, 5}) event.SetValue(value);
        CHECK(Names() == row.expected);
    }
}

TEST_CASE_FIXTURE(Counts, "a damaged count begins anew")
{
    for (const char* key : {"AEO_CONT_Value", "AEO_CONT_SentIndex", "AEO_SKAN_Value", "AEO_SKAN_SentIndex"})
        Preferences::SetInt(key, std::numeric_limits<int>::min());
    // Two stored minutes account for AEO_SKAN_1 and AEO_SKAN_2 at the restart, in spite of the
    // damaged count.
    Preferences::SetFloat("24SessionTime", 2 * 60);
    StartAgain();
    ActionEventManager::AddValue("AEO_CONT", 1);
    CHECK(Names() == "AEO_SKAN_1 AEO_SKAN_2 AEO_CONT_CV30 AEO_CONT(1) AEO_CONT_1 ");
}

TEST_CASE_FIXTURE(Counts, "events for some days end at midnight")
{
    ActionEvent week({.key = "week", .type = ActionEventType::D7, .thresholds = {1, 2}, .tellsChange = false});
    Profile::InstallTime();
    // 6 February is the seventh day if the install day counts as the first; 7 February is the
    // eighth, so threshold 2 stays silent.
    PassDays(6);
    week.SetValue(1);
    CHECK(Names() == "week_1 ");
    PassDays(1);
    week.SetValue(2);
    CHECK(Names() == "");
}

TEST_CASE_FIXTURE(Counts, "the worth of coins counts in hundredths, added up as phones always have")
{
    ActionEvent& gained = *ActionEventManager::GetActionEvent("AEO_GETC");
    constexpr float coinPrice = 0.002f;
    SUBCASE("the first gift and seven daily rewards")
    {
        std::string counts;
        for (const int coins : {1800, 30, 60, 90, 100, 120, 150, 300}) {
            gained.AddPrice(coinPrice * float(coins));
            counts += std::to_string(gained.Value()) + " ";
        }
        CHECK(counts == "360 366 378 396 416 440 470 530 ");
        CHECK(Names().ends_with("AEO_GETC(470) AEO_GETC_CV30 AEO_GETC(530) AEO_GETC_500 "));
    }
    SUBCASE("many small gains stay just below")
    {
        // Each gain is worth 0.2, which makes 5.00 on paper, but float rounding over 25 additions
        // leaves 499. Summing whole hundredths would give 500 and break this check.
        for (int i = 0; i < 25; ++i) gained.AddPrice(coinPrice * 100);
        CHECK(gained.Value() == 499);
    }
    SUBCASE("one large gain does not")
    {
        gained.AddPrice(coinPrice * 2500);
        CHECK(gained.Value() == 500);
    }
}

TEST_CASE("the value of the first day grows ever more slowly")
{
    const int rows[][2] = {{0, 0},   {10, 10}, {11, 11}, {12, 12},  {13, 12},  {14, 13},  {15, 14},   {16, 15},
                           {20, 17}, {30, 21}, {60, 28}, {120, 36}, {240, 43}, {480, 50}, {1440, 62}, {1539, 63}};
    for (const auto& [minutes, value] : rows) {
        CAPTURE(minutes);
        CHECK(PlayTime::GetPlayConversionValue(float(minutes) * 60) == value);
    }
}

TEST_CASE_FIXTURE(Counts, "only time in the game counts as play")
{
    Play(10 * 60 + 2);
    CHECK(Names() ==
          "AEO_SKAN_1 AEO_SKAN_2 AEO_SKAN_3 AEO_SKAN_4 AEO_SKAN_5 AEO_SKAN_6 AEO_SKAN_7 AEO_SKAN_8 AEO_SKAN_9 "
          "AEO_PTIME(10) AEO_SKAN_10 ");
    GameLoop::RaisePause(true);
    Play(30 * 60);
    GameLoop::RaisePause(false);
    Told();
    // 602 seconds are played so far. 50 more make 652, short of the eleventh minute at 660, and
    // the next 10 pass it; the paused half hour adds nothing.
    Play(50);
    CHECK(Names() == "");
    Play(10);
    CHECK(Names() == "AEO_SKAN_11 ");

    Preferences::SetFloat("24SessionTime", 14 * 60);  // As after a jump.
    // Fourteen minutes are worth 13, and 11 was already told, so the restart catches up with 12
    // and 13.
    StartAgain();
    CHECK(Names() == "AEO_SKAN_12 AEO_SKAN_13 ");
    PassDays(1);
    Play(60);
    CHECK(Names() == "");
}

TEST_CASE_FIXTURE(Counts, "a period calls back once, at the first midnight after it")
{
    using namespace std::chrono_literals;
    CHECK(PeriodicTimer::PeriodToKey(26h + 30min) == "PC_1_2_30");
    CHECK(PeriodicTimer::PeriodToKey(36h) == "PC_1_12_0");

    std::string story;
    // Equal periods share the key PC_1_0_0, yet both callbacks run, in the order they were added.
    PeriodicTimer::Add(24h, [&] { story += "a"; });
    PeriodicTimer::Add(24h, [&] { story += "b"; });
    PeriodicTimer::Check();
    CHECK(story == "");
    PassDays(1);
    PeriodicTimer::Check();
    PeriodicTimer::Check();
    CHECK(story == "ab");
    // The new period starts from midnight, not from 09:05, when Check() ran.
    CHECK(Preferences::GetText("PC_1_0_0_From") == "2025-02-01 00:00:00");
}
