/*
 * Tests the solver without a real board, from the list of levels to the rows that it writes.
 * SolverManager asks a handler to start a level, gets the result a frame later through
 * OnLevelFinished and goes on until the list is done, when the handler is told to stop. FakeGame
 * is such a handler and writes down what it was asked, while test servers record the requests for
 * sheets and logs. Further tests cover the arguments of the command line and the saved weights.
 * The manager and the settings are shared between tests, so each one sets up what it relies on.
 */
#include <doctest/doctest.h>

#include "devtools/solver/EnvironmentArgumentHelper.h"
#include "devtools/solver/HeuristicScriptable.h"
#include "devtools/solver/SolverManager.h"
#include "devtools/solver/SolverResultLogger.h"
#include "devtools/solver/SolverWebRequest.h"
#include "engine/device/Device.h"
#include "engine/scene/GameLoop.h"
#include "foundation/TaskManager.h"
#include "play_page/LevelLog.h"
#include "tests/FullDisk.h"
#include "tests/platform/ServersFixture.h"

using namespace quillow;

namespace {

// A game in which every second play is won.
class FakeGame : public ISolverHandler {
public:
    // Keeps only a reference, so the text has to live longer than the game. The fixture owns it.
    explicit FakeGame(std::string& story) : story(story) {}

private:
    int GetLastLevelIndex() override { return 9; }
    // Writes the level and the outcome of the play that begins: a minus for a lost one, a plus for
    // a won one. Refusing levels above 9 shows how a run gets past levels that don't exist.
    bool StartLevel(int levelNumber) override
    {
        if (levelNumber > 9) return false;
        story += std::to_string(levelNumber) + (plays % 2 == 0 ? "- " : "+ ");
        // The result comes a frame later, so the manager has returned from StartLevel before it
        // hears of the end.
        TaskManager::DoNextFrame([this] {
            CustomSolverResult result;
            result.levelIndex = SolverManager::CurrentLevelIndex();
            // The count goes up only here. StartLevel has looked at the same number, so the sign
            // in the story and the result agree.
            result.isCleared = plays++ % 2 == 1;
            result.retryCount = SolverManager::CurrentPlayCount();
            SolverManager::OnLevelFinished(result.isCleared, result);
        });
        return true;
    }
    void StopSolver() override { story += "end"; }
    std::string GetGoogleSheetId() override { return "S1"; }

    std::string& story;
    int plays = 0;
};

struct SolverFixture : PhoneWithServers {
    // Plays a whole run and returns its story. Each call brings a new game whose count starts at
    // 0, so the first play of a run is lost.
    std::string Play(const SolverSetting& setting)
    {
        story.clear();
        SolverManager::SetSolverHandler(std::make_unique<FakeGame>(story));
        SolverManager::StartSolver(setting);
        while (SolverManager::IsActive()) GameLoop::Step();
        return story;
    }
    // What the sheets' script got, without the answers that it waits for.
    std::vector<std::string> Written(size_t count)
    {
        std::vector<std::string> written;
        // The servers keep all requests since the test began, so count is a total over all runs:
        // 2, then 4, 6 and 8 in the test of the rows.
        StepUntil([&] {
            written = servers.Received();
            // Matches setRow and setRange alike. Each line that is left contains the order, so the
            // cut below finds its place.
            std::erase_if(written, [](const std::string& line) { return line.find("order=set") == line.npos; });
            return written.size() >= count;
        });
        for (std::string& line : written) line = line.substr(line.find("order="));
        std::ranges::sort(written);  // They travel side by side.
        return written;
    }

    std::string story;
};

}  // namespace

TEST_CASE_FIXTURE(SolverFixture, "levels are played in order, as often as asked")
{
    // The last level of the fake game is 9, so the open range 8- means 8 and 9, and -2 means 1 and
    // 2. Parts that can't be read or run backwards are left out, while the rest is still played.
    // Random mode without a count draws nothing.
    const struct {
        const char* what;
        SolverSetting setting;
        const char* story;
    } cases[] = {
        {"a list", {.levels = "1,5, 3-4"}, "1- 5+ 3- 4+ end"},
        {"each twice", {.levels = "1,5", .playCount = 2}, "1- 1+ 5- 5+ end"},
        {"until they are won", {.levels = "1,5", .advanceAfterWinning = true, .playCount = 3}, "1- 1+ 5- 5+ end"},
        {"open ranges", {.levels = "-2,8-"}, "1- 2+ 8- 9+ end"},
        {"what is no number, and a range that runs backwards", {.levels = "x,7,9-3,5-4"}, "7- end"},
        {"levels that don't exist", {.levels = "12,3,10-2000000000"}, "3- end"},
        {"none", {.levels = ""}, "end"},
        {"none out of many", {.levels = "1-9", .randomMode = true}, "end"},
    };
    for (const auto& one : cases) {
        CAPTURE(one.what);
        CHECK(Play(one.setting) == one.story);
    }
    CHECK(SolverManager::CurrentLevelIndex() == 0);  // There was none.
    const std::string drawn = Play({.levels = "1-9", .randomMode = true, .randomModeCount = 3});
    // The levels are drawn by chance, so only the length can be compared: three plays of three
    // characters each, and the end.
    CHECK(drawn.size() == std::string("1- 2+ 3- end").size());
}

TEST_CASE_FIXTURE(SolverFixture, "a run that follows one stopped in the middle of a level counts its plays anew")
{
    SolverManager::SetSolverHandler(std::make_unique<FakeGame>(story));
    SolverManager::StartSolver({.levels = "1,2", .playCount = 5});
    GameLoop::Steps(5);
    const int plays = SolverManager::CurrentPlayCount();
    CHECK(plays > 0);
    // Counts one more play but stays on the level; going on is left to GoNextLevel.
    SolverManager::JustFinishLevel(false, CustomSolverResult());
    CHECK(SolverManager::CurrentPlayCount() == plays + 1);
    SolverManager::GoNextLevel();
    // The list is 1,2, so its second level has the same number as the count of levels.
    CHECK(SolverManager::CurrentLevelIndex() == SolverManager::TotalLevelCount());
    SolverManager::StopSolver();
    // A result that the game put off to the next frame may still be under way. It has to arrive
    // before Play brings in another game.
    GameLoop::Steps(5);
    CHECK(story.ends_with("end"));
    // Had the plays of the stopped run still counted, level 5 would not get its full two.
    CHECK(Play({.levels = "5,2", .playCount = 2}) == "5- 5+ 2- 2+ end");
    CHECK(SolverManager::CurrentLevelIndex() == 2);  // It can still be asked of.
    CHECK(SolverManager::TotalLevelCount() == 2);
    CHECK(SolverManager::Setting().playCount == 2);
}

TEST_CASE_FIXTURE(SolverFixture, "without a game the solver says so and stays idle")
{
    SolverManager::StartSolver({.levels = "1"});
    CHECK_FALSE(SolverManager::IsActive());
}

TEST_CASE_FIXTURE(SolverFixture, "rows go below those of the runs before")
{
    const SolverSetting setting{.sheetName = "20250101#3&mix@qa", .levels = "1-2"};
    // The name of the sheet is percent-encoded: %23 stands for #, %26 for & and %40 for @. Left as
    // they are, they would cut the query short.
    const std::string start = "order=setRow&sheetId=S1&sheetName=20250101%233%26mix%40qa&row=";
    // Reads as a list of eight texts: level 1, False, and the values that a result has when nobody
    // sets them, such as -1 for the moves.
    const std::string lost =
        "&col=1&value=%5B%221%22%2C%22False%22%2C%220%22%2C%220%22%2C%22-1%22%2C%220%22%2C%220%22%2C"
        "%220%22%5D";
    Play(setting);
    std::vector<std::string> rows = Written(2);
    REQUIRE(rows.size() == 2);
    // Row 1 stays free for a header, so the first play goes to row 2.
    CHECK(rows[0] == start + "2" + lost);
    CHECK(rows[1].starts_with(start + "3&"));
    // The second run finds rows 2 and 3 filled and goes on with 4 and 5.
    Play(setting);
    rows = Written(4);
    REQUIRE(rows.size() == 4);
    CHECK(rows[2].starts_with(start + "4&"));
    CHECK(rows[3].starts_with(start + "5&"));

    // A header is written to row 1 without moving the plays, whose next free row is 6. Its letters
    // go out as UTF-8, two bytes for each of the two special ones.
    Play({.sheetName = setting.sheetName, .sheetHeader = {"Größe"}, .levels = "1"});
    rows = Written(6);
    REQUIRE(rows.size() == 6);
    CHECK(rows[0] == start + "1&col=1&value=%5B%22Gr%C3%B6%C3%9Fe%22%5D");
    CHECK(rows[5].starts_with(start + "6&"));

    // Results now travel in pairs: three levels make one request for rows 2 and 3 and another for
    // the rest in row 4.
    SolverManager::sendLogLevelCount = 2;
    Play({.sheetName = "together", .levels = "1-3"});
    rows = Written(8);
    REQUIRE(rows.size() == 8);
    // After sorting, setRange comes before setRow, so the new requests are at the front.
    CHECK(rows[0].starts_with("order=setRange&sheetId=S1&sheetName=together&row=2&col=1&value=%5B%5B%221%22"));
    CHECK(rows[1].starts_with("order=setRange&sheetId=S1&sheetName=together&row=4&col=1&value=%5B%5B%223%22"));
}

TEST_CASE_FIXTURE(PhoneWithServers, "a sheet that cannot be opened drops its rows, once told")
{
    const HeardLog log;
    // The server answers with a page instead of the data that the logger expects, so the sheet
    // counts as one that can't be opened.
    servers.Set("/macros/s/development/exec", {.answer = "<html>Sorry</html>"});
    SolverResultLogger sheet("S1", "night");
    for (int row = 2; row < 5; ++row) sheet.SetRow(row, 1, {"x"});
    const auto isDropped = [](const std::string& line) { return line.find("rows are dropped") != line.npos; };
    StepUntil([&] { return std::ranges::any_of(log.lines, isDropped); });
    // A few more frames, so that a second message or request would have time to show up.
    GameLoop::Steps(10);
    CHECK(std::ranges::count_if(log.lines, isDropped) == 1);
    CHECK(std::ranges::count_if(log.lines, [](auto& line) { return line.find("<html>Sorry") != line.npos; }) == 1);
    // Three rows were waiting, but only the opening was asked for.
    CHECK(servers.Received().size() == 1);
    const SolverResultLogger nameless("S1", "");  // Nobody is asked for it.
    CHECK(std::ranges::count_if(log.lines, isDropped) == 2);
}

TEST_CASE_FIXTURE(PhoneWithServers, "the spreadsheet's answers are read, or there are none")
{
    const QuietLog quiet;
    const GoogleSheetManager sheets("S1");
    // Replaces the answer for all requests that follow, so each check belongs to the answer set
    // last.
    const auto answer = [this](const char* text) { servers.Set("/macros/s/development/exec", {.answer = text}); };
    answer(R"({"value": " True "})");
    // Spaces and the capital letter don't matter. The comparison also fails if there is no answer
    // at all.
    CHECK(Finish(sheets.HasSheet("a")) == true);
    answer(R"({"value": "yes"})");
    // A word that is neither true nor false gives no answer instead of false. CreateSheet passes
    // the same text on unchanged.
    CHECK_FALSE(Finish(sheets.HasSheet("a")).has_value());
    CHECK(Finish(sheets.CreateSheet("a")) == "yes");
    answer(R"({"value": "57"})");
    CHECK(Finish(sheets.GetLastRow("a")) == 57);
    answer(R"({"value": ""})");
    // An empty text is no number, and it must not be taken for row 0.
    CHECK_FALSE(Finish(sheets.GetLastRow("a")).has_value());
    answer("{}");
    CHECK_FALSE(Finish(sheets.CreateSheet("a")).has_value());
}

TEST_CASE("rows tell a play cell by cell")
{
    CustomSolverResult agent;
    agent.levelIndex = 12;
    agent.isCleared = true;
    agent.levelQuality = 31;
    agent.moveCount = 7;
    agent.allowedMoveCount = 10;
    agent.requiredMissionCount = 20;
    // The order of the cells is the order of the sheet's columns, so a new value in between would
    // shift those after it.
    CHECK(agent.GetValue() == SheetCells{"12", "True", "0", "31", "7", "10", "0", "20"});

    Match3SolverResult detailed;
    detailed.SetEnd(Match3GameEndReason::TIME_BOMB);
    detailed.leftMissions = {{"red", 3}, {"cage", 0}};
    detailed.moveCoordinates = {{4, 0}, {8, 7}};
    const SheetCells cells = detailed.GetValue();
    CHECK(cells[3] == "1");
    // Header and row must have the same number of cells, or values would stand below the wrong
    // titles.
    CHECK(cells.size() == Match3SolverHeader().GetValue().size());
    CHECK(cells[4] == "TIME_BOMB");
    // A mission with nothing left is still listed, and the order stays.
    CHECK(cells[8] == "red:3,cage:0");
    CHECK(cells[9] == "");
    CHECK(cells[10] == "4:0,8:7");
}

TEST_CASE("parts in percent are cut as single precision has them")
{
    CHECK(LevelLog::Percent(7, 10) == 70);
    // 21/20 is slightly below 1.05 in single precision, so times 100 it stays just under 105 and
    // is cut to 104. 53/100 becomes 52 in the same way, while 7/10 rounds up to 70 in the
    // multiplication.
    CHECK(LevelLog::Percent(21, 20) == 104);
    CHECK(LevelLog::Percent(53, 100) == 52);
    // A whole of zero gives 0 instead of a division.
    CHECK(LevelLog::Percent(5, 0) == 0);
}

TEST_CASE_FIXTURE(PhoneWithServers, "a record for the web keeps every sign of its values")
{
    SolverWebRequest record{.runGroup = "night 1&x", .levelIndex = 12, .values = {"12", "a=b#"}};
    // 65.25 seconds are written as 00:01:05.2500000, with seven digits after the point.
    record.executionTime = std::chrono::duration<double>(65.25);
    CHECK(record.Query() ==
          "?AppId=game&AppVersion=1.0.0&RunGroup=night%201%26x&LevelIndex=12&ExecutionTime=00%3A01%3A05.2500000&"
          "EndResult=&InitialMoveCount=0&UsedMoveCount=0&v1=12&v2=a%3Db%23");
    // Sending goes on in the background, so frames have to pass before the server can show the
    // record.
    record.SendLog();
    while (SolverWebRequest::IsSending()) GameLoop::Step();
    CHECK(servers.Answer({.address = "/"})
              .body.find("<h2>/solver-log night 1&amp;x</h2><table><tr><td>1.0.0<td>12<td>"
                         "00:01:05.2500000<td><td>12<td>a=b#</table>") != std::string::npos);
    // 50 hours are two days and two hours, written 2.02:00:00. The fraction is left out when there
    // is none.
    record.executionTime = std::chrono::hours(50);
    CHECK(record.Query().find("ExecutionTime=2.02%3A00%3A00&") != std::string::npos);
}

TEST_CASE_FIXTURE(AssetFolder, "arguments of the command line make a run")
{
    const std::string group = (folder / "night").string();
    // Neither of these has an equals sign, so nothing counts as an argument.
    EnvironmentArgumentHelper::ParseArguments({"quillow", "--no-window"});
    CHECK_FALSE(EnvironmentArgumentHelper::HasArgument());
    // Names are matched without regard to capitals, and parts that mean nothing to the solver
    // don't stop the rest.
    EnvironmentArgumentHelper::ParseArguments(
        {"LEVELS=7", "a=b=c", "x", "PlayCount=5", "RunGroup=" + group, "ExtraParameter=Mix"});
    const auto setting = EnvironmentArgumentHelper::ReadSetting();
    REQUIRE(setting);
    CHECK(setting->levels == "7");
    CHECK(setting->playCount == 5);
    // Not among the arguments, so this is what a run gets by default.
    CHECK(setting->allowedMoveMultiplier == 3);
    CHECK(EnvironmentArgumentHelper::ExtraParameter() == "Mix");

    const std::filesystem::directory_iterator files(group);
    CHECK(files->path().stem().string().size() == 36);
    std::ifstream log(files->path());
    std::string start, levels;
    std::getline(log, start);
    std::getline(log, levels);
    CHECK(start.starts_with("StartApplication: "));
    CHECK(levels == "Parameter: levels: 7");

    // Words, nan and a number with something behind it are all refused. A plain conversion to
    // floating point could let the last two through.
    for (const char* noNumber : {"MoveMultiplier=many", "MoveMultiplier=nan", "MoveMultiplier=3x"}) {
        EnvironmentArgumentHelper::ParseArguments({noNumber, "RunGroup=" + group});
        CHECK_FALSE(EnvironmentArgumentHelper::ReadSetting());
    }
    // From here to the end of the test the log of the run can't be written, and ParseArguments has
    // to report that.
    const FullDisk fullDisk;
    CHECK_FALSE(EnvironmentArgumentHelper::ParseArguments({"RunGroup=" + group}));
}

TEST_CASE("a run that the solver can't play is refused")
{
    const struct {
        const char* argument;
        bool isGood;
    } cases[]{
        {"Levels=1,5,10-20", true},   {"levels=19-", true},         {"Levels=-20", true},
        {"Levels=", false},           {"Levels=abc", false},        {"Levels=5-2", false},
        {"Levels=9000", false},       {"Levels=1-21", false},       {"Levels=1,x", false},
        {"Levels=1-2-3", false},      {"Levels=0", false},          {"Levls=1-3", false},
        {"PlayCount=2", true},        {"PlayCount=0", false},       {"PlayCount=-5", false},
        {"PlayCount=many", false},    {"MoveMultiplier=0.5", true}, {"MoveMultiplier=0", false},
        {"MoveMultiplier=3x", false}, {"ExtraParameter=", true},    {"Levels=20-", false},
    };
    for (const auto& [argument, isGood] : cases) {
        CAPTURE(argument);
        // FindFault returns an empty text when all is well; 20 is the last level. It is stricter
        // than the run itself: 1,x is refused here, while the solver would leave out the x and
        // play level 1. A misspelt name is a fault too, and an open range has to begin before the
        // last level, so 19- passes and 20- doesn't.
        CHECK(EnvironmentArgumentHelper::FindFault({"RunGroup=night", argument}, 20).empty() == isGood);
    }
}

TEST_CASE_FIXTURE(AssetFolder, "the solver's weights are saved as designers know them, and read back")
{
    Write("levels/MASTER/Data.Root.txt", "{}");
    // The path of the file depends on this folder, so it has to be set before anything is saved or
    // loaded.
    MobileStorage::SetProjectRootPath(folder);
    const auto file = folder / "assets/Data/ClearInfo/heuristicSettion.txt";
    auto& settings = HeuristicScriptable::Instance();
    settings.SaveData();
    // Compared letter by letter, so the order of the fields and their spelling belong to the
    // format.
    CHECK(ReadWholeFile(file) ==
          R"({"type":0,"isCurrentTypePlay":false,"isCurrentLevelPlay":false,"firstLevel":1,"lastLevel":100,)"
          R"("timeScale":1,"heuristicChoice":[]})");
    settings.heuristicChoice.resize(2);
    settings.heuristicChoice[1].missionMul = 7;
    settings.SaveData();
    // Emptied in memory, so that what is found afterwards can only come from the file.
    settings.heuristicChoice.clear();
    settings.LoadData();
    REQUIRE(settings.heuristicChoice.size() == 2);
    CHECK(settings.ChoiceFor(1).missionMul == 7);
    CHECK(settings.ChoiceFor(1).heuristicSpecialTypes.size() == 11);
    // There are only two sets, so 5 lies beyond the list and still gives usable weights, with 1 as
    // the factor.
    CHECK(settings.ChoiceFor(5).missionMul == 1);

    ReplaceFile(file, R"({"lastLevel": 30})");
    settings.LoadData();
    CHECK(settings.lastLevel == 30);
    // Fields that the file doesn't name keep the values they had; they don't go back to their
    // defaults.
    CHECK(settings.heuristicChoice.size() == 2);
}
