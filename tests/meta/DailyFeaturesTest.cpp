/*
 * Drives the daily missions, gifts and wheel without their popups, by setting the clock and saved
 * values and raising the events of a played level by hand. A level runs in a fixed order:
 * InitLevel begins the count, onCreateBlockItem adds to it, and then either FailLevel drops it or
 * onMissionSuccess and onPuzzleClear keep it. Days are those of the player's time zone, while the
 * tests write their times in universal time, so in Tokyo a new day starts at 15:00.
 */
#include <doctest/doctest.h>
#include <fmt/format.h>

#include <ctime>
#include <map>

#include "board/BlockHandler.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "engine/data/EnumName.h"
#include "engine/data/Preferences.h"
#include "engine/device/RecordingDevice.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Sprites.h"
#include "foundation/Root.h"
#include "meta/ContentManager.h"
#include "meta/daily/DailyDate.h"
#include "meta/daily/DailyMission.h"
#include "meta/daily/DailyMissionObject.h"
#include "meta/daily/DailyReward.h"
#include "meta/daily/DailySpin.h"
#include "play_page/LevelLoss.h"
#include "tests/QuietLog.h"
#include "tests/board/BoardFixture.h"
#include "ui/localization/LocalizationHelper.h"

using namespace quillow;

namespace {

using Type = DailyMission::Type;

// A player in Tokyo, nine hours ahead of universal time, who has cleared 35 levels and plays the next.
struct Days : BoardFixture {
    Days()
    {
        // The sign in TZ is the opposite of the usual one: it tells what to add to local time to
        // get universal time, so -9 is nine hours ahead.
        setenv("TZ", "JST-9", 1);
        tzset();
        Load("BB");
        Root::SetPostfix("MASTER");
        ClearLevels(35);
        // Noon of January 5 in Tokyo. The clock is set before the missions start, since they are
        // drawn for the day it shows.
        SetClock("01/05/2026 03:00:00");
        DailyMission::Start();
        ContentManager::Init();
        (void)DailyMission::IsShowUnlockPopup();
    }
    // The records and the current level were changed in data that is reached through static calls
    // and outlives the fixture, so it is loaded afresh.
    ~Days() { Root::Reload(); }

    // Marks the first levels as cleared and the others as not, then makes the next one current: 35
    // leaves index 35, which is level 36. The count has to be smaller than the number of levels,
    // as it is used as an index.
    static void ClearLevels(int count)
    {
        DataRoot& data = *Root::Data();
        for (int i = 0; i < std::ssize(data.levelData); ++i) data.levelData[size_t(i)].Record().isClear = i < count;
        data.currentLevel = &data.levelData[size_t(count)];
    }
    static void SetClock(const char* universal) { DeviceClock::Stop(ReadDate(universal)); }
    // Writes the saved values directly. They belong to the first mission of the day, so this
    // changes the current mission only while the step is 0.
    static void SetMission(Type type, int count)
    {
        Preferences::SetInt("DAILY_MISSION_1", int(type));
        Preferences::SetInt("DAILY_MISSION_COUNT", count);
    }
    void Make(BlockItem item, int times = 1) const
    {
        for (int i = 0; i < times; ++i)
            PuzzleCtrlEventHandler::played.onCreateBlockItem.Raise({.item = item, .block = At(0, 0)});
    }
    // The last mission of the level is done, then the show ends.
    static void Clear(const ScoreInfo& score, int starsBefore = 0)
    {
        LevelClear clear{score, {}, {}};
        // The stars the level had before this clear; with three already there, three more are
        // nothing new.
        clear.before.starCount = starsBefore;
        PuzzleCtrlEventHandler::played.onMissionSuccess.Raise(clear);
        PuzzleCtrlEventHandler::played.onPuzzleClear.Raise(clear, 10);
    }

    QuietLog quiet;
    RecordingDevice& device = Device::Use<RecordingDevice>();
};

}  // namespace

TEST_CASE_FIXTURE(Days, "a cleared level keeps what it counted for the mission, a lost one does not")
{
    // Missions that look at the result count only after the player has seen the popup, as the next
    // test shows, so the cases with moves and stars need this call.
    DailyMission::OnShowPopup();
    SetMission(Type::CreateRocket, 0);
    // Read after the type is set, because the target belongs to the current mission.
    const int target = DailyMission::CurrMission()->value;
    // Before and after are the saved counts around one clear. In the second case three rockets are
    // made with one missing, and the count stops at the target. The moves left have to reach the
    // number in the mission's name, so 5 are enough for 3 but 4 are not enough for 5.
    const struct {
        const char* what;
        Type mission;
        int before;
        BlockItem made;
        int times;
        ScoreInfo clear;
        int after;
        int starsBefore = 0;
    } cases[] = {
        {"rockets", Type::CreateRocket, 3, BlockItem::ROW, 2, {}, 5},
        {"no more than the target", Type::CreateRocket, target - 1, BlockItem::COL, 3, {}, target},
        {"others", Type::CreateRocket, 3, BlockItem::BOMB, 2, {}, 3},
        {"4 of 5 moves left", Type::RemainedMove5, 0, BlockItem::BOMB, 1, {.remainCount = 4}, 0},
        {"5 of 5 moves left", Type::RemainedMove5, 0, BlockItem::BOMB, 1, {.remainCount = 5}, 1},
        {"5 of 3 moves left", Type::RemainedMove3, 0, BlockItem::BOMB, 1, {.remainCount = 5}, 1},
        {"three stars", Type::GetStar3, 1, BlockItem::BOMB, 1, {.star = 3}, 2},
        {"two stars", Type::GetStar3, 1, BlockItem::BOMB, 1, {.star = 2}, 1},
        {"three stars again", Type::GetStar3, 1, BlockItem::BOMB, 1, {.star = 3}, 1, 3},
    };
    for (const auto& [what, mission, before, made, times, clear, after, starsBefore] : cases) {
        CAPTURE(what);
        SetMission(mission, before);
        // The level is played twice with the same items: first lost, which has to leave the saved
        // count alone, then cleared from the start, so nothing of the lost try may be added.
        ContentManager::InitLevel();
        Make(made, times);
        ContentManager::FailLevel();
        CHECK(DailyMission::Count() == before);
        CHECK_FALSE(DailyMission::IsCollected());
        ContentManager::InitLevel();
        Make(made, times);
        Clear(clear, starsBefore);
        CHECK(DailyMission::Count() == after);
        CHECK(DailyMission::IsShowClearPopup() == (after == DailyMission::CurrMission()->value));
        CHECK(DailyMission::PrevCount() == before);  // The icon shows how it grows.
        // Seeing the popup also settles what was left to show, so the next case starts without it.
        DailyMission::OnShowPopup();
        CHECK_FALSE(DailyMission::IsShowClearPopup());
    }
}

TEST_CASE_FIXTURE(Days, "missions of results count once the player knows them, and levels only once")
{
    ContentManager::InitLevel();
    SetMission(Type::RemainedMove3, 0);
    // Nine moves left would be enough for this mission, but the popup has not been shown yet, so
    // nothing is counted.
    Clear({.remainCount = 9});
    CHECK(DailyMission::Count() == 0);
    SetMission(Type::CreateBomb, 0);
    // This level was cleared before, so the bomb made in it counts for nothing and leaving would
    // lose nothing.
    Root::Data()->currentLevel = &Root::Data()->levelData[0];
    ContentManager::InitLevel();
    Make(BlockItem::BOMB);
    CHECK_FALSE(LevelLoss::IsAny());
    for (LevelData& level : Root::Data()->levelData) level.Record().isClear = true;  // There are no others left.
    ContentManager::InitLevel();
    Make(BlockItem::BOMB);
    CHECK(LevelLoss::IsAny());
}

TEST_CASE_FIXTURE(Days, "each item that counts is marked on the board")
{
    SetMission(Type::CreateBomb, 0);
    ContentManager::InitLevel();
    // The second round shows that a new marker comes after the first has gone. It is looked at
    // after 20 frames, when it has to be fully opaque, and is gone after 120.
    for (int i = 0; i < 2; ++i) {
        Make(BlockItem::BOMB);
        GameLoop::Steps(20);
        const auto* marker = Node::Root().FindInChildren<DailyMissionObject>();
        REQUIRE(marker);
        for (const Drawable* part : marker->GetNode().FindAllInChildren<Drawable>()) CHECK(part->color.a == 1);
        GameLoop::Steps(100);
        CHECK_FALSE(Node::Root().FindInChildren<DailyMissionObject>());
    }
}

TEST_CASE_FIXTURE(Days, "every kind of mission has a row in its place, a text and pictures")
{
    const HeardLog log;
    for (const ChoiceName& type : ChoicesOf<Type>()) {
        CAPTURE(type.name);
        SetMission(Type(type.value), 0);
        const DailyMission::Mission& mission = *DailyMission::CurrMission();
        // The type's number is used to find the mission, so a row in the wrong place would give
        // another type here.
        CHECK(int(mission.type) == type.value);
        (void)LocalizationHelper::GetString(mission.TextKey());
        // The results of the lookups are not needed: a text or picture that is missing leaves a
        // line in the log, and the loop at the end turns each line into a failure.
        const std::string word = mission.GetIconSpriteName();
        for (const std::string& name : {mission.Icon(), "img_" + word + "_dm", "icon_" + word + "_play_dm"})
            (void)Sprites::Get(name);
    }
    for (const std::string& problem : log.lines) FAIL_CHECK(problem);
}

TEST_CASE_FIXTURE(Days, "every kind of mission comes nearer in a level in which all happens")
{
    DailyMission::OnShowPopup();
    for (const ChoiceName& type : ChoicesOf<Type>()) {
        CAPTURE(type.name);
        SetMission(Type(type.value), 0);
        ContentManager::InitLevel();
        // One item of each kind, three stars where there were none and 99 moves left: together
        // they give any type something to count.
        for (const ChoiceName& item : ChoicesOf<BlockItem>()) Make(BlockItem(item.value));
        Clear({.star = 3, .remainCount = 99});
        CHECK(DailyMission::Count() > 0);
    }
}

TEST_CASE_FIXTURE(Days, "each day draws one mission of each group, in any order")
{
    std::map<int, int> orders;
    for (int i = 0; i < 300; ++i) {
        DailyMission::CheatReset();
        int order = 0, groups = 0;
        for (const auto& mission : DailyMission::GetMissions()) {
            const std::string name = EnumName(mission.type);
            // Each group is one bit, so 7 means that all three were drawn. As digits they also
            // tell the order: Merge, Create and then the third group give 214.
            const int group = name.starts_with("Create") ? 1 : name.starts_with("Merge") ? 2 : 4;
            groups |= group;
            order = order * 10 + group;
        }
        CHECK(groups == 7);
        ++orders[order];
    }
    // Three groups can be ordered in six ways. If these are equally likely, 300 draws leave
    // practically no chance of missing one.
    CHECK(orders.size() == 6);
}

TEST_CASE_FIXTURE(Days, "a saved step that no day has is taken for the nearest")
{
    // The highest step stands for a day whose missions are all done, so it is valid but has no
    // mission left.
    for (const auto& [saved, step] : {std::pair(-7, 0), {1, 1}, {99, DailyMission::MaxStep}}) {
        Preferences::SetInt("DAILY_MISSION_Step", saved);
        CHECK(DailyMission::Step() == step);
        CHECK(DailyMission::IsDailyMission() == (step < DailyMission::MaxStep));
    }
}

TEST_CASE_FIXTURE(Days, "missions end with the player's own day")
{
    // One minute before midnight in Tokyo, on the last day of a month.
    SetClock("01/31/2026 14:59:00");
    CHECK(DailyMission::IsDailyMission());
    SetMission(Type::CreateRocket, 0);
    // The type is set twice because the target can be read only once the mission is the current
    // one.
    const int target = DailyMission::CurrMission()->value;
    SetMission(Type::CreateRocket, target);
    CHECK(DailyMission::IsClear());
    CHECK(DailyMission::GetLeftTime() == std::chrono::minutes(1));
    DailyMission::OnShowPopup();
    CHECK_FALSE(DailyMission::IsAlarm());
    // Midnight passes without a network: the old mission is over, but its count is kept. The new
    // day with its zero count and its alarm begins only when the network is back.
    device.facts.hasNetwork = false;
    SetClock("01/31/2026 15:00:00");
    CHECK_FALSE(DailyMission::IsDailyMission());
    CHECK(DailyMission::Count() == target);
    device.facts.hasNetwork = true;
    CHECK(DailyMission::IsDailyMission());
    CHECK(DailyMission::Count() == 0);
    CHECK(DailyMission::IsAlarm());
    CHECK(DailyMission::GetLeftTime() == std::chrono::days(1));
}

TEST_CASE_FIXTURE(Days, "a gift a day, until all seven were given")
{
    // The first two times are in the last minute of January 5 in Tokyo and the third is midnight,
    // so it is due again after a minute. The gap up to January 20 costs no gift. Seven of the
    // times are due, which is why January 25 brings nothing.
    const struct {
        const char* now;
        bool isDue;
    } cases[] = {
        {"01/05/2026 14:59:00", true},  {"01/05/2026 14:59:30", false}, {"01/05/2026 15:00:00", true},
        {"01/06/2026 14:00:00", false}, {"01/20/2026 00:00:00", true},  {"12/01/2026 00:00:00", true},
        {"01/21/2026 00:00:00", false},  // The clock had run ahead; the next gift comes tomorrow.
        {"01/22/2026 00:00:00", true},  {"01/23/2026 00:00:00", true},  {"01/24/2026 00:00:00", true},
        {"01/25/2026 00:00:00", false},
    };
    std::map<std::string, int> sum;
    for (const auto& [now, isDue] : cases) {
        CAPTURE(now);
        SetClock(now);
        CHECK(DailyReward::IsDailyRewardChance() == isDue);
        if (!DailyReward::IsDailyRewardChance()) continue;
        // Index is the number of gifts given so far and days count from 1, so the next gift is one
        // higher. It has to be added up before GetDailyReward moves the index on.
        for (const Item& item : DailyReward::GetCurrItem(DailyReward::Index() + 1))
            sum[item.itemName] += item.itemCount;
        DailyReward::GetDailyReward();
    }
    CHECK(DailyReward::Index() == 7);
    for (int day = 1; day <= 7; ++day)
        for (const Item& item : DailyReward::GetCurrItem(day)) sum[item.itemName] -= item.itemCount;
    for (const auto& [name, difference] : sum) CHECK_MESSAGE(difference == 0, name);
}

TEST_CASE_FIXTURE(Days, "gifts go on where an older version stopped")
{
    Preferences::SetInt("Day7Reward3", 1);
    // The old flags count from 0, so the one with number 3 means that four gifts were taken.
    CHECK(DailyReward::Index() == 4);
    DailyReward::GetDailyReward();
    CHECK(DailyReward::Index() == 5);
}

TEST_CASE_FIXTURE(Days, "a day of 25 hours brings one gift")
{
    // Central European time: summer time ends on the last Sunday of October at three o'clock, when
    // the clock goes back an hour.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    SetClock("10/24/2026 22:10:00");  // Ten past midnight.
    DailyReward::GetDailyReward();
    // This is 23:30 on the same Sunday, 24 hours and 20 minutes after the gift. Counting 24 hours
    // would bring a second one here; the calendar day does not end until 23:00 universal time.
    SetClock("10/25/2026 22:30:00");
    CHECK_FALSE(DailyReward::IsDailyRewardChance());
    SetClock("10/25/2026 23:00:00");
    CHECK(DailyReward::IsDailyRewardChance());
}

TEST_CASE_FIXTURE(Days, "the time that is left of a day knows that clocks are put forward and back")
{
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    // Both times are local midnight: 23:00 in winter time and 22:00 in summer time. The hour that
    // is skipped in March leaves 23, the one that is repeated in October makes 25.
    for (const auto& [midnight, hours] : {std::pair("03/27/2027 23:00:00", 23), {"10/30/2027 22:00:00", 25}}) {
        SetClock(midnight);
        const DailyDate day("A_DAY");
        day.SetToday();
        CHECK(day.TimeLeft() == std::chrono::hours(hours));
    }
}

TEST_CASE_FIXTURE(Days, "the wheel turns once for nothing and five times for coins, also offline")
{
    device.facts.hasNetwork = false;
    std::vector<int> prices;
    // The loop ends by itself because each spin used brings the day nearer to its last. A free
    // spin is noted as 0, and since the prices are sorted, it has to be the first.
    while (DailySpin::IsDailySpin()) {
        prices.push_back(DailySpin::IsFreeSpin() ? 0 : DailySpin::GetCoinSpinPrice());
        DailySpin::UseDailySpin();
    }
    CHECK(prices.size() == 6);
    CHECK(std::ranges::count(prices, 0) == 1);
    CHECK(std::ranges::is_sorted(prices));  // None is cheaper than the one before.
    SetClock("01/05/2026 14:59:59");
    CHECK_FALSE(DailySpin::IsDailySpin());
    // Unlike the missions, the wheel starts its new day without a network.
    SetClock("01/05/2026 15:00:00");
    CHECK(DailySpin::IsDailySpin());
    CHECK(DailySpin::IsFreeSpin());
}

TEST_CASE_FIXTURE(Days, "the wheel never stops twice at the same slot on one day")
{
    std::map<int, int> hits;
    int last = -1;
    for (int i = 0; i < 2000; ++i) {
        const int slot = DailySpin::GetRewardIndex(900);
        CHECK(slot != last);
        ++hits[last = slot];
    }
    CHECK(hits.size() == DailySpin::ItemCount);
    // The slots are not equally likely: the first comes far more often than the eighth.
    CHECK(hits[0] > 3 * hits[7]);

    int again = 0;
    // Starting at 10 keeps the day at two digits. Each time is midnight in Tokyo, so a new day
    // begins in each round, and across days the same slot may come twice in a row.
    for (int day = 10; day < 30; ++day) {
        SetClock(("01/" + std::to_string(day) + "/2026 15:00:00").c_str());
        CHECK(DailySpin::IsDailySpin());
        const int slot = DailySpin::GetRewardIndex(900);
        // The exchange hands back the slot of the day before and stores the new one for the next
        // round.
        again += slot == std::exchange(last, slot);
    }
    CHECK(again > 0);
}
