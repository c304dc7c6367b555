/*
 * Runs the solver from arguments of the command line, such as Levels=1-5, and reports on it.
 * ParseArguments stores the key=value pairs and opens a log; StartSolver then builds the setting
 * from them. OnEndGame and OnStopSolver send a record to the web and add a line to the log, and
 * the second also quits the program once the sending is over. FindFault stands apart: it checks
 * the arguments it is given and leaves the stored ones alone.
 */
#include "devtools/solver/EnvironmentArgumentHelper.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "devtools/solver/SolverManager.h"
#include "devtools/solver/SolverWebRequest.h"
#include "engine/data/AtReset.h"
#include "engine/scene/GameLoop.h"
#include "foundation/DateTime.h"
#include "foundation/TaskManager.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

using RealClock = std::chrono::steady_clock;

std::vector<std::pair<std::string, std::string>> parameters;  // In the order of their keys' first appearance.
std::filesystem::path logFile;
// runStart counts from the opening of the log, playStart from the start of the solver or the end
// of the play before.
RealClock::time_point runStart, playStart;
const AtReset atReset([] { parameters.clear(); });

// The pointer holds until the next key is added, which may move the vector's entries.
std::string* Find(const std::string& key)
{
    const auto found = std::ranges::find(parameters, key, &std::pair<std::string, std::string>::first);
    return found == parameters.end() ? nullptr : &found->second;
}

std::string Get(const std::string& key, const std::string& other)
{
    const std::string* value = Find(key);
    return value ? *value : other;
}

std::string RunGroup()
{
    return Get("rungroup", "RunGroup");
}

void Log(const std::string& line)
{
    // Opened and closed for the one line, so that it is written out before the program goes on.
    std::ofstream(logFile, std::ios::app) << line << "\n";
}

double SecondsSince(RealClock::time_point start)
{
    return std::chrono::duration<double>(RealClock::now() - start).count();
}

std::optional<float> ReadMultiplier(const std::string& text)
{
    float number = 0;
    const char* end = text.data() + text.size();
    const auto [read, error] = std::from_chars(text.data(), end, number);
    // The whole text must be a finite number: "3x" leaves a rest, and "inf" would be read without
    // an error.
    return error == std::errc() && read == end && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

// Whether each piece is a level, or a range of some: "1,5,10-20,90-". Open ranges end before the last level.
bool AreLevels(const std::string& text, int count)
{
    // getline yields no empty piece after a last comma, so "1," is caught here. In "1,,2" the
    // empty piece reads as 0 and fails below.
    if (text.empty() || text.ends_with(',')) return false;
    std::istringstream pieces(text);
    for (std::string piece; std::getline(pieces, piece, ',');) {
        const size_t hyphen = piece.find('-');
        const bool isRange = hyphen != piece.npos;
        const std::string before = piece.substr(0, hyphen), behind = isRange ? piece.substr(hyphen + 1) : before;
        // With a count of 100, "90-" is 90 to 99, "-5" is 1 to 5, and "7" is 7 to 7. What can't be
        // read becomes 0, which the test below turns down.
        const int first = isRange && before.empty() ? 1 : ReadInt(before).value_or(0);
        const int last = isRange && behind.empty() ? count - 1 : ReadInt(behind).value_or(0);
        if (first < 1 || last < first || last > count) return false;
    }
    return true;
}

bool StartLog()
{
    runStart = playStart = RealClock::now();
    std::error_code error;
    std::filesystem::create_directories(RunGroup(), error);
    logFile = std::filesystem::path(RunGroup()) / (NewGuid() + ".txt");
    Log("StartApplication: " + ToText(DeviceClock::LocalNow()));
    for (const auto& [key, value] : parameters) Log("Parameter: " + key + ": " + value);
    // On an error file_size gives the largest number, so the size alone wouldn't show it.
    return std::filesystem::file_size(logFile, error) > 0 && !error;  // On a full disk, it is there but empty.
}

}  // namespace

bool EnvironmentArgumentHelper::ParseArguments(const std::vector<std::string>& arguments)
{
    for (const std::string& argument : arguments) {
        // Arguments with no sign, or with several, are passed over.
        if (std::ranges::count(argument, '=') != 1) continue;
        const size_t sign = argument.find('=');
        const std::string key = ToLower(argument.substr(0, sign)), value = argument.substr(sign + 1);
        std::string* known = Find(key);
        // A key that comes again keeps its place and takes the new value. The casts give both
        // branches the same type.
        known ? void(*known = value) : void(parameters.emplace_back(key, value));
    }
    return !HasArgument() || StartLog();
}

std::string EnvironmentArgumentHelper::FindFault(const std::vector<std::string>& arguments, int levelCount)
{
    for (const std::string& argument : arguments) {
        // Without a sign, npos + 1 is 0, and key and value are both the whole argument.
        const size_t sign = argument.find('=');
        const std::string key = ToLower(argument.substr(0, sign)), value = argument.substr(sign + 1);
        if (key == "levels" && !AreLevels(value, levelCount))
            return fmt::format("{}: levels are numbers and ranges from 1 to {}, such as 1,5,10-20", argument,
                               levelCount);
        if (key == "playcount" && ReadInt(value).value_or(0) < 1) return argument + ": it is a whole number from 1";
        // Unreadable text becomes 0 and is turned down with the negative numbers.
        if (key == "movemultiplier" && !(ReadMultiplier(value).value_or(0) > 0))
            return argument + ": it is a number above 0";
        constexpr std::array keys{"rungroup", "levels", "playcount", "movemultiplier", "extraparameter"};
        if (std::ranges::find(keys, key) == keys.end())
            return argument + ": it knows RunGroup, Levels, PlayCount, MoveMultiplier and ExtraParameter";
    }
    return "";
}

bool EnvironmentArgumentHelper::HasArgument()
{
    return !parameters.empty();
}

// Defaults to 1 play of level 1 with 3 times the moves. Empty if one of the two numbers can't be
// read; their ranges are not checked here but in FindFault.
std::optional<SolverSetting> EnvironmentArgumentHelper::ReadSetting()
{
    const auto playCount = ReadInt(Get("playcount", "1"));
    const auto multiplier = ReadMultiplier(Get("movemultiplier", "3"));
    if (!playCount || !multiplier) return std::nullopt;
    return SolverSetting{.sheetName = RunGroup(),
                         .levels = Get("levels", "1"),
                         .playCount = *playCount,
                         .allowedMoveMultiplier = *multiplier};
}

std::string EnvironmentArgumentHelper::ExtraParameter()
{
    return Get("extraparameter", "");
}

void EnvironmentArgumentHelper::StartSolver(float timeScale, const SheetCells& sheetHeader)
{
    auto setting = ReadSetting();
    if (!setting) return;
    setting->sheetHeader = sheetHeader;
    playStart = RealClock::now();
    GameLoop::SetTimeScale(timeScale);
    SolverManager::StartSolver(*setting);
}

void EnvironmentArgumentHelper::OnEndGame(const IBaseSheetData& result)
{
    const double seconds = SecondsSince(playStart);
    SolverWebRequest{.runGroup = RunGroup(),
                     .levelIndex = result.levelIndex,
                     .executionTime = std::chrono::duration<double>(seconds),
                     .endResult = result.endResult,
                     .initialMoveCount = result.initialMoveCount,
                     .usedMoveCount = result.usedMoveCount,
                     .values = result.GetValue()}
        .SendLog();
    Log(fmt::format("OnEndGame: {}", seconds));
    // Set last, so that the work above isn't counted in the next play.
    playStart = RealClock::now();
}

void EnvironmentArgumentHelper::OnStopSolver()
{
    const double seconds = SecondsSince(runStart);
    SolverWebRequest{
        .runGroup = RunGroup(), .executionTime = std::chrono::duration<double>(seconds), .endResult = "TOTAL"}
        .SendLog();
    Log(fmt::format("OnEndSolver: {}", seconds));
    // Quitting waits for the records, or the last could be lost on the way.
    TaskManager::StartRoutine([]() -> Task<> {
        while (SolverWebRequest::IsSending()) co_await NextFrame();
        GameLoop::RequestQuit();
    }());
}

}  // namespace quillow
