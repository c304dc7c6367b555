/*
 * Checks the texts that analytics receives about a play, from its start through continues to a
 * clear or a fail. The fixture switches the stage events on, stops the clock and prepares two
 * missions; the cases then call the loggers and look through `lines`, where the told events are
 * gathered. What has been told or begun lives partly in saved records and static state, so the
 * order of calls within a case matters. Find picks out the parameters of one event by its name.
 */
#include <doctest/doctest.h>

#include "analytics/logs/CoinwickLogger.h"
#include "board/Mission.h"
#include "foundation/DataRoot.h"
#include "platform/PlatformContext.h"
#include "play_page/ClearInfoLogHelper.h"
#include "play_page/LevelLog.h"
#include "tests/analytics/AnalyticsFixture.h"

using namespace quillow;

namespace {

struct LogFixture : PhoneWithAnalytics {
    LogFixture()
    {
        TessorEvent::isEnable = [] { return true; };
        DeviceClock::StopUptime(100);
        // Five red tiles and five sinkers. The logs name them differently: the first by its colour
        // or as NORMAL, the second as ARRIVE.
        for (size_t i = 0; i < 2; ++i)
            missions[i].Init({.missionType = MissionType::PIECE,
                              .type = int(i == 0 ? BlockType::NORMAL : BlockType::SINKER),
                              .blockColor = BlockColor::RED,
                              .missionCount = 5});
    }
    // isEnable is static, so without this the replacement would leak into later tests.
    ~LogFixture() { TessorEvent::isEnable = wasEnabled; }

    // What is told under that name, as in "7, 1"; "-" when nothing is.
    std::string Find(const std::string& name) const
    {
        // For "level_start(level_name=bonus) > nobody" this cuts out "level_name=bonus". Texts of
        // several lines are joined, so an event told twice with parameters no longer equals the
        // single text expected.
        std::string text;
        for (const std::string& line : lines)
            if (line.starts_with(name + "(")) text += line.substr(name.size() + 1, line.rfind(") >") - name.size() - 1);
        // An event without parameters also leaves `text` empty, so a second look is needed to tell
        // it from one that was not told.
        return std::ranges::any_of(lines, [&](auto& line) { return line.starts_with(name + "("); }) ? text : "-";
    }

    DataRoot data;
    LevelData level;
    std::array<Mission, 2> missions;
    // Set before the constructor's body runs, so it still gets the function that was there before
    // the fixture put in its own.
    const std::function<bool()> wasEnabled = TessorEvent::isEnable;
};

}  // namespace

TEST_CASE_FIXTURE(LogFixture, "the quality of a play says how many moves it took, or how much was missing")
{
    // Third comes the quality. A clear gives the share of moves left plus one: (25 - 20) / 25 is
    // 20%, told as 21, and three moves too many are -12%, told as -11. A limit of 0 counts as
    // 100%, so 101. A fail gives what is missing, below zero: 2 + 5 of 10 pieces are 70%, told as
    // -71. The last reason is not told at all.
    const struct {
        GameOver reason;
        int touchLimit, touchCount, left;
        const char* quality;
    } cases[] = {
        {GameOver::CLEAR, 25, 20, 0, "7, 1, 21, GainMove:25|UseMove:20|Retry:1"},
        {GameOver::CLEAR, 25, 28, 0, "7, 1, -11, GainMove:25|UseMove:28|Retry:1"},
        {GameOver::CLEAR, 0, 3, 0, "7, 1, 101, GainMove:0|UseMove:3|Retry:1"},
        {GameOver::EXITGAME, 25, 0, 2, "7, -1, -71, FailType:EXITGAME|Retry:1|RED:2|ARRIVE:5"},
        {GameOver::TOUCHLIMIT, 25, 0, 2, "7, 0, -71, FailType:TOUCHLIMIT|Retry:1|RED:2|ARRIVE:5"},
        {GameOver::NOTOUCHBLOCK, 25, 0, 2, "-"},
    };
    level.stage = 6;
    data.tutorialdata.key = "tutorialdata";
    for (const auto& one : cases) {
        CAPTURE(one.quality);
        lines.clear();
        level.touchLimit = one.touchLimit;
        missions[0].SetCount(one.left);
        LevelLog::EndLogging(
            data, level,
            {.reason = one.reason, .missions = missions, .score = {}, .touchCount = one.touchCount, .retryCount = 1});
        CHECK(Find("LevelQuality") == one.quality);
        CHECK(Find("HeartZero") == (one.reason == GameOver::EXITGAME ? "7" : "-"));  // The first time only.
    }
    // A second DataRoot with the same key reads what was saved, which shows that the flag outlives
    // the one that set it.
    DataRoot afterStart;
    afterStart.tutorialdata.key = data.tutorialdata.key;
    CHECK_FALSE(afterStart.tutorialdata.Record().isFirstHeartZero);
}

TEST_CASE_FIXTURE(LogFixture, "some levels are reported by name, and milestones once ever")
{
    // Stages count from 0, so level 30 is stage 29. An empty text below means told without
    // parameters, "-" means not told.
    for (const int number : {1, 30, 30, 80}) {
        level.stage = number - 1;
        LevelLog::StartLogging(level, 0);
    }
    CHECK(Find("game_start_1") == "");
    CHECK(Find("game_start_30") == "-");
    CHECK(Find("fb_lv30_played") == "");
    CHECK(Find("fb_lv80_played") == "");
    CHECK(Find("af_lv80_played") == "");
    CHECK(Find("af_lv30_played") == "-");
}

TEST_CASE_FIXTURE(LogFixture, "a first session can be kept out of the starts")
{
    PlatformContext platform;
    platform.Initialize();
    // The first run has to come first: `lines` is not cleared between the rounds, so a start told
    // once would still be found in the next.
    for (const bool isFirst : {true, false}) {
        platform.isFirstRun = isFirst;
        LevelLog::isSessionSync = false;
        LevelLog::StartLogging(level, 0);
        CHECK(Find("game_start_1") == (isFirst ? "-" : ""));
    }
}

TEST_CASE_FIXTURE(LogFixture, "a stage without a number is told like a level, but never as one of the first")
{
    // Off comes first, and nothing may be told then. Switched on, the end of the stage gives two
    // lines, the clear info before level_end.
    for (const bool isOn : {false, true}) {
        TessorEvent::isEnable = [=] { return isOn; };
        TessorEvent::startStageEvent("bonus");
        TessorEvent::endStageEvent(true, 3, 0.5f);
        CHECK(Told() == (isOn ? "level_start(level_name=bonus) > nobody\n"
                                "clearinfo(1, 0, bonus, 3, 0.5) > nobody\n"
                                "level_end(level_name=bonus) > nobody\n"
                              : ""));
    }
    CHECK(CoinwickStage::StageName() == "bonus");
}

TEST_CASE_FIXTURE(LogFixture, "a play is told once, with its moves, its missions and what was used")
{
    CoinwickLogger::getItemCount = [](const std::string&) { return 2; };
    level.stage = 6;
    level.touchLimit = 20;
    for (const Mission& mission : missions) level.missionInfo.push_back(mission.Info());
    constexpr const char* inventory =
        "coin_2/booster_colrow_2/booster_bomb_2/booster_pop_2/item_drill_2/item_row_2/item_col_2/item_shuffle_2";
    // Starts at uptime 100 with 3 as the last argument, which comes back near the end of the text.
    // The stop at 102.5 makes the 2.50 seconds.
    LevelLog::StartLogging(level, 3);
    LevelLog::OnContinueGame(5);
    ClearInfoLogHelper::AddUsedItem("continue_1");
    missions[0].SetCount(0);
    DeviceClock::StopUptime(102.5);
    // doctest runs the whole case again for each subcase, with a new fixture, so the lines before
    // and after apply to both ends.
    SUBCASE("a clear")
    {
        missions[1].SetCount(0);
        const ScoreInfo score{.score = 900, .star = 3, .touchCount = 21, .remainCount = 4};
        ClearInfoLogHelper::OnEndGame(missions, score, GameOver::CLEAR);
        // The same end once more. Were it told again, Find would return the text twice and the
        // check would fail.
        ClearInfoLogHelper::OnEndGame(missions, score, GameOver::CLEAR);
        // The moves read as given, earned, used and left: 20 + 5 - 4 = 21 used. Narrowness is 1 -
        // 4 / 21 = 0.8095, told as 0.81.
        CHECK(Find("Clearinfo") ==
              "1, 2.50, 7, -1_3, 0.81, 20_5_21_4, NORMAL_PIECE_5_0/ARRIVE_SINKER_PIECE_5_0, 1, , 900, 0, 3, next");
    }
    SUBCASE("a fail")
    {
        // A fail counts all moves as used, 20 + 5 = 25 with 0 left, whatever remainCount says, and
        // its score is told as 0. Five of ten pieces are missing, which gives 0.50.
        ClearInfoLogHelper::OnEndGame(missions, {.score = 900, .remainCount = 2}, GameOver::EXITGAME);
        CHECK(Find("Clearinfo") ==
              "-1, 2.50, 7, -1_0, 0.50, 20_5_25_0, NORMAL_PIECE_5_0/ARRIVE_SINKER_PIECE_5_5, 1, use_all_moves, 0, 0, "
              "3, next");
    }
    CHECK(Find("Clearinfo_usedItems") == "7, continue_1");  // Longer lists are told in pieces.
    const std::string text = inventory;
    // The list has 102 characters and is cut after 99, in the middle of a name: the second piece
    // is just "e_2".
    CHECK(Find("Clearinfo_inventoryItems") == "7, " + text.substr(0, 99) + ", " + text.substr(99));
}

TEST_CASE_FIXTURE(LogFixture, "how narrow an end was is rounded like money, a half to the even number")
{
    // A clear is measured by the moves left, a fail by the pieces left: 1 - 6 / 42 = 0.857 gives
    // 0.86. The half is in 1 - 1 / 8 = 0.875, where 0.88 is the even neighbour. With 0 of 0 there
    // is nothing to divide by, and the answer is 1.00.
    const struct {
        GameOver type;
        int left, all;
        const char* narrowness;
    } cases[] = {{GameOver::TOUCHLIMIT, 6, 42, "0.86"},
                 {GameOver::CLEAR, 4, 16, "0.75"},
                 {GameOver::CLEAR, 1, 8, "0.88"},
                 {GameOver::CLEAR, 0, 0, "1.00"}};
    for (const auto& one : cases) {
        CAPTURE(one.narrowness);
        missions[0].Init({.missionCount = one.all});
        missions[0].SetCount(one.left);
        // Only the first mission is passed, since the other still has 5 of 5 left and would shift
        // the share for a fail.
        CHECK(ClearInfoLogHelper::Narrowness(std::span(missions).first(1),
                                             {.touchCount = one.all, .remainCount = one.left},
                                             one.type) == one.narrowness);
    }
}

TEST_CASE_FIXTURE(LogFixture, "a play that an older version kept is told with the next one, once")
{
    // The play is spread over three texts: its start, its end and what the logger kept. They have
    // to be put together again: A goes from 9 in the first to 0 in the second, giving A_9_0, and
    // 20 + 5 - 4 gives the 21 moves used.
    Preferences::SetText(
        "ClearInfoMaker_SaveStartLogKey",
        R"({"PreviousStar":2,"IsLastLv":false,"givenMove":20,"PrevMissionInfo":[{"Name":"A","Count":9}]})");
    Preferences::SetText("ClearInfoMaker_SaveEndLogKey",
                         R"({"Win":1,"CurStar":3,"leftMove":4,"CurMissionInfo":[{"Name":"A","Count":0}],)"
                         R"("CntContinue":1,"FailReason":"","Narrowness":"0.80","EndScore":900})");
    Preferences::SetText("ClearInfoLogger_SaveKey",
                         R"({"earnMoveCount":5,"assetBundleVersion":"0","dynamicDifficulty":"1","stageName":"12",)"
                         R"("usedItems":["item_row"],"inventoryItems":["coin_5"]})");
    // The first start tells the kept play. The second must not, or Find would return the text
    // twice.
    for (int start = 0; start < 2; ++start) {
        LevelLog::StartLogging(level, 0);
        CHECK(CoinwickStage::StageName() == "1&" + CoinwickStage::session);
    }
    CHECK(Find("Clearinfo") == "1, 0.00, 12, 2_3, 0.80, 20_5_21_4, A_9_0, 1, , 900, 0, 1, item_row, coin_5, ");
}
