/*
 * Plays levels by placing an agent on the play page. StartLevel checks the number and starts
 * CoPlay, which waits for the page, sets the current level and the move limit, and then creates
 * the agent and gives it the page's puzzle. StopSolver removes the agent and goes back to the main
 * page. Both keep their routine in opening and stop the former one first, so that two of them
 * don't change pages at once.
 */
#include "devtools/solver/CustomSolverHandler.h"

#include "devtools/solver/EnvironmentArgumentHelper.h"
#include "devtools/solver/GreedyAgent.h"
#include "devtools/solver/HeuristicScriptable.h"
#include "engine/scene/Resources.h"
#include "foundation/Configuration.h"
#include "foundation/Debugger.h"
#include "foundation/Root.h"
#include "foundation/TaskManager.h"
#include "meta/HeartSystem.h"
#include "meta/PlannerBuild.h"
#include "play_page/PlayPage.h"
#include "ui/PageManager.h"

namespace quillow {
namespace {

constexpr float mostMoves = 1'000'000;

PlayPage* CurrentPlayPage()
{
    return dynamic_cast<PlayPage*>(PageManager::CurrentPage());
}

// Says so when there is none.
bool HasLevel(int levelNumber)
{
    const DataRoot* data = Root::Data();
    const bool exists = data && levelNumber > 0 && size_t(levelNumber) <= data->levelData.size();
    if (!exists) Debugger::Error("Solver >>> There is no level " + std::to_string(levelNumber));
    return exists;
}

}  // namespace

int CustomSolverHandler::GetLastLevelIndex()
{
    // One below the last number: 100 gives 99.
    return PlannerBuild::LastLevelNumber() - 1;
}

bool CustomSolverHandler::StartLevel(int levelNumber)
{
    if (!HasLevel(levelNumber)) return false;
    Debugger::Log("<color=cyan>Solver >>> StartLevel: " + std::to_string(levelNumber) + "</color>");
    opening.Stop();
    if (agent) agent->Destroy();
    opening = TaskManager::StartRoutine(CoPlay(levelNumber - 1));
    return true;
}

Task<> CustomSolverHandler::CoPlay(int levelIndex)
{
    // While the game loads there is no page; with arguments of the command line, this opens the first.
    while (PageManager::IsChanging() || !(PageManager::CurrentPage() || EnvironmentArgumentHelper::HasArgument()))
        co_await NextFrame();
    if (!HasLevel(levelIndex + 1)) co_return SolverManager::StopSolver();  // Another data set has come meanwhile.
    DataRoot& data = *Root::Data();
    // With this setting the level that is current is played again, whatever index was asked for.
    const bool keepsLevel = data.currentLevel && HeuristicScriptable::Instance().isCurrentLevelPlay;
    if (!keepsLevel) data.currentLevel = &data.levelData[size_t(levelIndex)];
    const float moves = float(data.currentLevel->touchLimit) * SolverManager::Setting().allowedMoveMultiplier;
    // Kept between 1 and mostMoves, because a float beyond the range of int can't be converted. 20
    // moves at 3 give 60; 20 at 0.01 give 0.2 and so 1.
    const int limit = int(std::clamp(moves, 1.0f, mostMoves));
    if (PlayPage* page = CurrentPlayPage())
        page->Solve(limit);
    else
        PageManager::Change("PlayPage", PlayPage::SolverMoves{limit});
    while (PageManager::IsChanging()) co_await NextFrame();
    // By now the change is over, and the play page must be the current one, since the pointer
    // isn't tested.
    PlayPage& page = *CurrentPlayPage();
    agent = Resources::Instantiate("SolverAgent", page.GetNode());
    agent->Find<GreedyAgent>()->puzzleCtrl = &page.Puzzle();
}

void CustomSolverHandler::StopSolver()
{
    Debugger::Log("<color=cyan>Solver >>> Stop</color>");
    opening.Stop();
    if (agent) agent->Destroy();
    if (HeartSystem::IsLifeAtStake())  // In the player's own level: none was solved.
        HeartSystem::FinishLevel(*Root::Data(), HeartSystem::LevelEnd::KeepsLife);
    // Captures nothing, since the lambda itself is gone when its coroutine goes on. Being kept in
    // opening, it is called off if StartLevel comes before the change.
    opening = TaskManager::StartRoutine([]() -> Task<> {
        while (PageManager::IsChanging()) co_await NextFrame();
        PageManager::Change("MainPage");
    }());
}

std::string CustomSolverHandler::GetGoogleSheetId()
{
    return Configuration::Get<std::string>("solverSheet", "development");
}

}  // namespace quillow
