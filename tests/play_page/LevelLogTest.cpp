#include <doctest/doctest.h>

#include "board/Mission.h"
#include "engine/data/Preferences.h"
#include "foundation/DataRoot.h"
#include "play_page/LevelLog.h"
#include "tests/QuietLog.h"

using namespace quillow;

namespace {

struct LogFixture {
    LogFixture()
    {
        Preferences::DeleteAll();
        for (size_t i = 0; i < 2; ++i)
            missions[i].Init({.missionType = MissionType::PIECE,
                              .type = int(i == 0 ? BlockType::NORMAL : BlockType::SINKER),
                              .blockColor = BlockColor::RED,
                              .missionCount = 5});
    }
    ~LogFixture() { Preferences::DeleteAll(); }

    // What is reported under that name, value by value; "" when nothing is.
    std::string Find(const std::string& name) const
    {
        std::string text;
        for (const LevelReport& report : reports) {
            if (report.name != name) continue;
            text += '.';
            for (const auto& value : report.values) {
                const int* number = std::get_if<int>(&value);
                text += (text == "." ? "" : " ") + (number ? std::to_string(*number) : std::get<std::string>(value));
            }
        }
        return text;
    }

    QuietLog quiet;
    DataRoot data;
    LevelData level;
    std::array<Mission, 2> missions;
    std::vector<LevelReport> reports;
    Subscription listener =
        LevelLog::onReport.Subscribe([this](const LevelReport& report) { reports.push_back(report); });
};

}  // namespace

TEST_CASE_FIXTURE(LogFixture, "the quality of a play says how many moves it took, or how much was missing")
{
    const struct {
        GameOver reason;
        int touchLimit, touchCount, left;
        const char* quality;
    } cases[] = {
        {GameOver::CLEAR, 25, 20, 0, ".7 1 21 GainMove:25|UseMove:20|Retry:1"},
        {GameOver::CLEAR, 25, 28, 0, ".7 1 -11 GainMove:25|UseMove:28|Retry:1"},
        {GameOver::CLEAR, 0, 3, 0, ".7 1 101 GainMove:0|UseMove:3|Retry:1"},
        {GameOver::EXITGAME, 25, 0, 2, ".7 -1 -71 FailType:EXITGAME|Retry:1|RED:2|ARRIVE:5"},
        {GameOver::TOUCHLIMIT, 25, 0, 2, ".7 0 -71 FailType:TOUCHLIMIT|Retry:1|RED:2|ARRIVE:5"},
        {GameOver::NOTOUCHBLOCK, 25, 0, 2, ""},
    };
    level.stage = 6;
    for (const auto& one : cases) {
        CAPTURE(one.quality);
        reports.clear();
        level.touchLimit = one.touchLimit;
        missions[0].SetCount(one.left);
        LevelLog::EndLogging(
            data, level,
            {.reason = one.reason, .missions = missions, .score = {}, .touchCount = one.touchCount, .retryCount = 1});
        CHECK(Find("LevelQuality") == one.quality);
    }
}

TEST_CASE_FIXTURE(LogFixture, "some levels are reported by name, and milestones once ever")
{
    for (const int number : {1, 30, 30, 80}) {
        level.stage = number - 1;
        LevelLog::StartLogging(level, 0);
    }
    CHECK(Find("game_start_1") == ".");
    CHECK(Find("game_start_30") == "");
    CHECK(Find("fb_lv30_played") == ".");
    CHECK(Find("fb_lv80_played") == ".");
    CHECK(Find("af_lv80_played") == ".");
    CHECK(Find("af_lv30_played") == "");
}
