/*
 * Each frame waits, taps or ends the play. Update lets a decision through only when the puzzle is
 * still and the pause between decisions has passed, then taps by the weights that the level's
 * heuristic type selects. Once the level is decided or counts no move for too long, Report removes
 * the node, raises the result and hands it to SolverManager, which goes on with the run.
 */
#include "devtools/solver/GreedyAgent.h"

#include "devtools/solver/HeuristicScriptable.h"
#include "devtools/solver/SolverManager.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "foundation/Debugger.h"
#include "play_page/LevelLog.h"
#include "puzzle/PuzzleCtrl.h"
#include "puzzle/TapRatings.h"

namespace quillow {

static const Registered<GreedyAgent> registered("GreedyAgent");

static constexpr float longestTurn = 120;  // Seconds of game time.

void GreedyAgent::Describe(Fields& fields)
{
    fields("timeBetweenDecisionsAtInference", timeBetweenDecisionsAtInference);
}

void GreedyAgent::Update()
{
    // IsStuck also advances its own clock, so it may be asked only once a frame. A level that is
    // already decided skips it.
    const bool isOver = puzzleCtrl->GetOutcome() != PuzzleCtrl::Outcome::Playing || IsStuck();
    // Stillness is asked for only while play goes on; otherwise a board that never comes to rest
    // could not be reported as stuck.
    if (!isOver && !puzzleCtrl->IsStill()) return;
    timeSinceDecision += GameLoop::DeltaTime();
    if (timeSinceDecision < timeBetweenDecisionsAtInference) return;
    timeSinceDecision = 0;
    if (isOver) return Report();
    TapRatings::TapBest(*puzzleCtrl,
                        HeuristicScriptable::Instance().ChoiceFor(puzzleCtrl->CurrentLevel().hueristicType));
}

// A run without anybody beside it must not wait for ever.
bool GreedyAgent::IsStuck()
{
    timeSinceMove += GameLoop::DeltaTime();
    if (const int count = puzzleCtrl->Score().touchCount; count != moveCount) {
        moveCount = count;
        timeSinceMove = 0;
    }
    return timeSinceMove > longestTurn;
}

void GreedyAgent::Report()
{
    GetNode().SetActive(false);
    GetNode().Destroy();
    if (!SolverManager::IsActive()) return;
    // Must be read before OnLevelFinished, which raises the play count and may move on to the next
    // level; the result holds both numbers.
    const CustomSolverResult result = GetCustomSolverResult();
    if (!result.endResult.empty())
        Debugger::Error("Solver >>> Level " + std::to_string(result.levelIndex) + " stands still, and counts as lost");
    onResult.Raise(result);
    SolverManager::OnLevelFinished(result.isCleared, result);
}

CustomSolverResult GreedyAgent::GetCustomSolverResult() const
{
    const LevelData& level = puzzleCtrl->CurrentLevel();
    CustomSolverResult result;
    result.levelIndex = SolverManager::CurrentLevelIndex();
    result.isCleared = puzzleCtrl->GetOutcome() == PuzzleCtrl::Outcome::Clear;
    if (puzzleCtrl->GetOutcome() == PuzzleCtrl::Outcome::Playing) result.endResult = "STUCK";
    result.retryCount = SolverManager::CurrentPlayCount();
    result.allowedMoveCount = level.touchLimit;
    for (const Mission& mission : puzzleCtrl->Missions()) {
        result.remainMissionCount += mission.Count();
        result.requiredMissionCount += mission.Info().missionCount;
    }
    const int required = result.requiredMissionCount, collected = required - result.remainMissionCount;
    if (result.isCleared) result.moveCount = puzzleCtrl->Score().touchCount;
    // Cleared with 5 of 20 moves: 101 - 25 = 76. Lost with 3 of 4 missions' items done: 75 - 101 =
    // -26. A win within the limit thus stays above 0, a loss below.
    result.levelQuality = result.isCleared ? 101 - LevelLog::Percent(result.moveCount, level.touchLimit)
                                           : LevelLog::Percent(collected, required) - 101;
    return result;
}

}  // namespace quillow
