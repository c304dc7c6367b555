#include <fmt/format.h>

#include <ctime>
#include <map>

#include "analytics/AnalyticsHelper.h"
#include "engine/device/Device.h"
#include "meta/daily/DailyMission.h"
#include "meta/daily/DailyReward.h"
#include "meta/daily/DailySpin.h"
#include "tests/shell/SessionFixture.h"
#include "ui/PopupManager.h"

using namespace quillow;

namespace {

// A player who keeps books of what each gift promised.
struct Month : SessionFixture {
    ~Month()
    {
        unsetenv("TZ");
        tzset();
    }

    // Each time the program has died before.
    void Wake(int day, const char* zone, bool isOnline)
    {
        setenv("TZ", zone, 1);
        tzset();
        Start(fmt::format("clock 2026-03-{:02} 12:00:00\nnetwork {}", day, isOnline ? "on" : "off"));
        Do("frames 2\npage MainPage\ncleared 36\npref DAILY_MISSION_UNLOCK 1\npref DAILY_SPIN_IS_UNLOCK 1");
        PopupManager::Clear();
        Do("frames 2");
    }
    void Open(const char* popup, const std::string& commands)
    {
        Do(fmt::format("popup {}\nframes 20\n{}", popup, commands));
    }
    void Note(const std::vector<Item>& items)
    {
        for (const Item& item : items) books[item.itemName] += item.itemCount;
    }
    // Minutes of unlimited lives are no longer in the wallet.
    void CheckBooks() const
    {
        for (const auto& [item, count] : books)
            if (item != "infinity_heart") CHECK_MESSAGE(Wallet::GetItemCount(item) == count, item);
    }

    std::map<std::string, int> books{{"coin", 1800}};
};

}  // namespace

TEST_CASE_FIXTURE(Month, "through a month of gaps, journeys, dead networks and dying programs the books agree")
{
    int gifts = 0, freeSpins = 0, missions = 0, onlineDays = 0, days = 0;
    for (int day = 1; day <= 31; ++day) {
        if (day % 5 == 3) continue;
        CAPTURE(day);
        const char* zone = day < 10 ? "UTC" : day < 20 ? "JST-9" : "PST8";
        const bool isOnline = day % 7 != 2;
        const std::string death = fmt::format("frames {}", day * 37 % 200);
        ++days;
        onlineDays += isOnline;

        int steps = 0;
        const auto goOn = [&] {  // Every third time the program died.
            if (++steps % 3 == day % 3) return Wake(day, zone, isOnline);
            PopupManager::Clear();
            Do("frames 2");
        };
        Wake(day, zone, isOnline);
        CheckBooks();
        if (DailyReward::IsDailyRewardChance()) {
            const auto promised = DailyReward::GetCurrItem(DailyReward::Index() + 1);
            Open("DailyRewardPopup", "frames 60\n" + death);
            Note(promised);
            ++gifts;
            Wake(day, zone, isOnline);
        }
        CheckBooks();
        CHECK_FALSE(DailyReward::IsDailyRewardChance());

        for (; DailyMission::IsDailyMission(); ++missions) {
            Do(fmt::format("pref DAILY_MISSION_COUNT {}", DailyMission::CurrMission()->value));
            const Item promised = DailyMission::GetRewardItem();
            Open("DailyMissionPopup", "tap Claim\n" + death);
            Note({promised});
            goOn();
            CheckBooks();
        }

        REQUIRE(DailySpin::IsDailySpin());
        for (int spin = 0; spin < 2; ++spin) {
            CHECK(DailySpin::Step() == spin);
            const auto board = DailySpin::GetRewardItemsList();
            const int price = spin > 0 ? DailySpin::GetCoinSpinPrice() : 0;
            if (Wallet::GetItemCount("coin") < price) break;
            std::string told;
            const auto telling = AnalyticsHelper::onTold.Subscribe([&](const std::string& line) {
                if (line.starts_with("daily_spin")) told = line;
            });
            Open("DailySpinPopup", (spin > 0 ? "tap CoinSpin\n" : "tap Body/Spin\n") + death);
            const auto won = std::ranges::find_if(board, [&](const DailySpin::Slot& slot) {
                std::string names, counts;
                for (const Item& item : slot) {
                    names += (names.empty() ? "" : "/") + item.itemName;
                    counts += (counts.empty() ? "" : "/") + std::to_string(item.itemCount);
                }
                return told.find(", " + names + ", " + counts + ")") != told.npos;
            });
            REQUIRE_MESSAGE(won != board.end(), told);
            Note(*won);
            books["coin"] -= price;
            freeSpins += spin == 0;
            goOn();
            CheckBooks();
        }
    }
    CHECK(gifts == DailyReward::dayCount);
    CHECK(freeSpins == days);
    CHECK(missions == onlineDays * DailyMission::MaxStep);
}
