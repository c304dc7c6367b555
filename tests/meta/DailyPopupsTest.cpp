#include "engine/data/Preferences.h"
#include "meta/HeartSystem.h"
#include "meta/daily/DailyMission.h"
#include "tests/shell/SessionFixture.h"
#include "ui/PopupHandler.h"
#include "ui/PopupManager.h"

using namespace quillow;

namespace {

struct DailyPopups : SessionFixture {
    DailyPopups() { Begin(); }
    // As if the program had died before.
    void Begin()
    {
        Start("clock 2026-01-05 10:00:00");
        Do("page MainPage\nframes 2\ncleared 35\npref DAILY_MISSION_UNLOCK 1");
    }
    static std::string Popup()
    {
        return PopupManager::CurrentPopup() ? PopupManager::CurrentPopup()->GetNode().name : "";
    }
};

}  // namespace

TEST_CASE_FIXTURE(DailyPopups, "each finished mission is paid once")
{
    Do("pref DAILY_MISSION_1 0\npref DAILY_MISSION_2 1\npref DAILY_MISSION_3 2\npref DAILY_MISSION_COUNT 25");
    const int coins = Wallet::GetItemCount("coin");
    Do("popup DailyMissionPopup\nframes 20\ntap Claim\ntap Claim\nuntil gone RewardAnimPopup\nframes 20");
    CHECK(HeartSystem::IsInfinityHeart());
    CHECK(DailyMission::Step() == 1);
    CHECK(TextOf("Rows/1/Open/Progress/Text") == "0/10");
    Do("pref DAILY_MISSION_COUNT 10\nkey back\nframes 20\npopup DailyMissionPopup\nframes 20\ntap Claim");
    Begin();  // It died while the coins were flying.
    CHECK(Wallet::GetItemCount("coin") == coins + 200);
    CHECK(DailyMission::Step() == 2);
    Do("pref DAILY_MISSION_COUNT 5\npopup DailyMissionPopup\nframes 20\ntap Claim\nuntil RewardAnimPopup");
    CHECK(Wallet::GetItemCount("item_drill") == 1);
    CHECK_FALSE(DailyMission::IsDailyMission());
    Do("until gone RewardAnimPopup\nframes 20");
    CHECK(Popup().empty());
}

TEST_CASE_FIXTURE(DailyPopups, "a popup that is open at midnight shows the new day's missions and pays none")
{
    Do("pref DAILY_MISSION_1 0\npref DAILY_MISSION_COUNT 25\npopup DailyMissionPopup\nframes 20\nlater 24\ntap Claim\n"
       "frames 60");
    CHECK_FALSE(HeartSystem::IsInfinityHeart());
    CHECK(DailyMission::Step() == 0);
    CHECK(TextOf("Rows/0/Open/Progress/Text").starts_with("0/"));
}
