/*
 * Walks through a list of levels and has each played up to a set number of times. StartPlay asks
 * the handler for a level; its player reports to OnLevelFinished, which records the result,
 * advances the counters and starts the next play a frame later, until the list is used up and
 * StopSolver ends the run. All this works on one shared Run, whose levels and counters stay
 * readable afterwards. A handler must be set before StartSolver.
 */
#include "devtools/solver/SolverManager.h"

#include <algorithm>
#include <optional>
#include <sstream>

#include "devtools/solver/EnvironmentArgumentHelper.h"
#include "devtools/solver/SolverResultLogger.h"
#include "engine/data/AtReset.h"
#include "engine/data/Random.h"
#include "foundation/Debugger.h"
#include "foundation/NativeInterface.h"
#include "foundation/Sequences.h"
#include "foundation/TaskManager.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

constexpr int highestLevel = 100'000;  // So that a slip of the finger doesn't fill the memory.

struct Run {
    SolverSetting setting;
    std::vector<int> levels;
    size_t levelOrder = 0;  // In the list.
    int playCount = 0;      // Finished ones of this level.
    Routine nextPlay{};
    bool isActive = false;

    std::optional<SolverResultLogger> sheet{};
    int logRow = 2;  // Where the next rows go. The first is the header's.
    std::vector<SheetCells> gatheredRows{};
};

std::unique_ptr<ISolverHandler> solverHandler;
Run run;  // The last one stays.
const AtReset atReset([] {
    solverHandler.reset();
    run = {};
    SolverManager::sendLogLevelCount = 1;
});

// "3,5-7" gives 3, 5, 6, 7; "-4" gives 1 to 4; "8-" runs to the handler's last level. A single
// piece that is no number is dropped, and a level named twice is played twice over.
std::vector<int> ReadLevels(const std::string& text)
{
    std::vector<int> levels;
    std::istringstream pieces(text);
    for (std::string piece; std::getline(pieces, piece, ',');) {
        const size_t hyphen = piece.find('-');
        if (hyphen == piece.npos) {
            if (const auto level = ReadInt(piece)) levels.push_back(*level);
            continue;
        }
        const std::string behind = piece.substr(hyphen + 1);
        const int first = ReadInt(piece.substr(0, hyphen)).value_or(1);
        // The argument of value_or is evaluated even when the end is given, so any range needs the
        // handler.
        const int last = ReadInt(behind.substr(0, behind.find('-'))).value_or(solverHandler->GetLastLevelIndex());
        for (int level = first; level <= std::min(last, highestLevel); ++level) levels.push_back(level);
    }
    return levels;
}

void WriteGatheredRows()
{
    if (run.gatheredRows.empty()) return;
    // Counted first, since the exchange below empties the list. Three rows written at row 2 move
    // logRow to 5.
    const int count = int(run.gatheredRows.size());
    run.sheet->SetRange(run.logRow, 1, std::exchange(run.gatheredRows, {}));
    run.logRow += count;
}

void WriteRow(SheetCells cells)
{
    if (!run.sheet) return;
    if (SolverManager::sendLogLevelCount <= 1) return run.sheet->SetRow(run.logRow++, 1, std::move(cells));
    run.gatheredRows.push_back(std::move(cells));
    // With 2 levels of 5 plays each, 10 rows go out together. When wins cut levels short, a batch
    // reaches over more levels. StopSolver writes what is left.
    if (int(run.gatheredRows.size()) >= SolverManager::sendLogLevelCount * run.setting.playCount) WriteGatheredRows();
}

void StartPlay()
{
    // Levels that the handler refuses are skipped without a row. When none is left, the run stops,
    // also for an empty list.
    for (; run.levelOrder < run.levels.size(); SolverManager::GoNextLevel())
        if (solverHandler->StartLevel(run.levels[run.levelOrder])) return;
    SolverManager::StopSolver();
}

}  // namespace

void SolverManager::StartSolver(const SolverSetting& setting)
{
    if (!solverHandler) return NativeInterface::ShowAlert("Error", "Require ISolverHandler", "OK", "", {});
    // A next play still waiting from the run before would otherwise begin in the new one.
    run.nextPlay.Stop();
    run = {.setting = setting, .levels = ReadLevels(setting.levels), .isActive = true};
    if (setting.randomMode) {
        // Shuffled before it is cut, so that the chosen levels come from the whole list. A
        // negative count leaves none.
        Shuffle(run.levels, gameRandom);
        run.levels.resize(std::min(run.levels.size(), size_t(std::max(setting.randomModeCount, 0))));
    }
    if (setting.sheetName.find_first_not_of(' ') == std::string::npos)
        Debugger::Log("시트 이름을 적지 않으면 로그를 보내지 않습니다. Without a sheet's name nothing is sent.");
    else
        run.sheet.emplace(solverHandler->GetGoogleSheetId(), setting.sheetName, setting.sheetHeader);
    StartPlay();
}

void SolverManager::StopSolver()
{
    if (!run.isActive) return;
    run.nextPlay.Stop();
    WriteGatheredRows();
    // Cleared before the handler is told, so that a play it reports while stopping is ignored.
    run.isActive = false;
    solverHandler->StopSolver();
    if (EnvironmentArgumentHelper::HasArgument()) EnvironmentArgumentHelper::OnStopSolver();
}

void SolverManager::OnLevelFinished(bool isCleared, const IBaseSheetData& result)
{
    if (!run.isActive) return;
    JustFinishLevel(isCleared, result);
    // The reporting player is still inside its own call here, so the next play begins a frame
    // later. StopSolver can still cancel it through nextPlay.
    run.nextPlay = TaskManager::StartRoutine([]() -> Task<> {
        co_await NextFrame();
        StartPlay();
    }());
}

void SolverManager::JustFinishLevel(bool isCleared, const IBaseSheetData& result)
{
    if (!run.isActive) return;
    Debugger::Log(std::string("<color=lime>OnLevelFinished: ") + BoolText(isCleared) + "</color>");
    if (EnvironmentArgumentHelper::HasArgument())
        EnvironmentArgumentHelper::OnEndGame(result);
    else
        WriteRow(result.GetValue());
    ++run.playCount;
    // Checked after the play, so even a playCount of 0 gives one. With 3 plays and
    // advanceAfterWinning, a win in the second leaves out the third.
    if ((isCleared && run.setting.advanceAfterWinning) || run.playCount >= run.setting.playCount) GoNextLevel();
}

void SolverManager::GoNextLevel()
{
    run.playCount = 0;
    ++run.levelOrder;
}

bool SolverManager::IsActive()
{
    return run.isActive;
}

const SolverSetting& SolverManager::Setting()
{
    return run.setting;
}

int SolverManager::CurrentLevelIndex()
{
    // After the last level levelOrder equals the list's size; the clamp then keeps naming that
    // last level.
    return run.levels.empty() ? 0 : run.levels[std::min(run.levelOrder, run.levels.size() - 1)];
}

int SolverManager::TotalLevelCount()
{
    return int(run.levels.size());
}

int SolverManager::CurrentPlayCount()
{
    return run.playCount;
}

int SolverManager::GetLastLevelIndex()
{
    return solverHandler ? solverHandler->GetLastLevelIndex() : -1;
}

void SolverManager::SetSolverHandler(std::unique_ptr<ISolverHandler> handler)
{
    solverHandler = std::move(handler);
}

}  // namespace quillow
