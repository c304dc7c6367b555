/*
 * Carries a level from opening through start to win or loss and writes the outcome into the saved
 * game. Open must succeed before the other non-static methods are used, since they follow the data
 * and level pointers it sets. Wins and losses move the easy and hard steps, which Start hands to
 * the next play.
 */
#include "play_page/LevelProgress.h"

#include <algorithm>

#include "engine/data/AtReset.h"
#include "engine/data/Preferences.h"
#include "foundation/Root.h"
#include "meta/PlannerBuild.h"
#include "meta/gifts/WelcomeBack.h"
#include "meta/offers/PiggyBank.h"
#include "puzzle/PuzzleCtrl.h"

namespace quillow {
namespace {

// Upper ends of the two steps, whose lower end is 0.
constexpr int mostEasy = 8, mostHard = 4;
constexpr int easedByClear = 2;

const AtReset atReset([] { LevelProgress::customEasyRate = LevelProgress::customHardMode = -1; });

}  // namespace

bool LevelProgress::Open()
{
    auto loaded = Root::Share();
    if (!loaded || loaded->levelData.empty()) return false;
    // Shared ownership keeps this set alive while it is played; level points into it and would
    // dangle otherwise.
    data = std::move(loaded);
    if (!data->currentLevel) data->currentLevel = &data->levelData.front();
    level = data->currentLevel;
    return true;
}

LevelStart LevelProgress::Start()
{
    GameRecord& game = data->gamedata.Record();
    game.isLastLevelPlay = !level->Record().isClear;
    data->gamedata.SaveContext();
    PlayerSteps steps{.easy = customEasyRate < 0 ? game.easyStep : customEasyRate, .hard = game.hardStep};
    // With any value but 0 or 1, isHardMode keeps its default and the steps decide.
    if (customHardMode == 0 || customHardMode == 1) steps.isHardMode = customHardMode == 1;
    return {.steps = steps, .record = level->Record(), .extraMoves = WelcomeBack::ExtraMoves()};
}

void LevelProgress::Unlock(int index)
{
    // The index counts from 0 and the level number from 1: if 80 is the last number, index 79
    // still opens and 80 does not.
    if (index >= std::min(PlannerBuild::LastLevelNumber(), int(data->levelData.size()))) return;
    data->levelData[size_t(index)].Record().locked = false;
    data->levelData[size_t(index)].SaveContext();
}

void LevelProgress::Win(const LevelClear& clear)
{
    Unlock(level->stage + 1);
    GameRecord& game = data->gamedata.Record();
    // A win takes back two losses' worth of ease, from 5 to 3, but 1 stops at 0.
    game.easyStep = std::max(game.easyStep - easedByClear, 0);
    game.hardStep = std::min(game.hardStep + 1, mostHard);
    data->gamedata.SaveContext();
    // Judged by the record from before the play, so replaying a cleared level adds nothing to the
    // piggy bank.
    const bool isFirst = !clear.before.isClear && clear.before.starCount == 0;
    if (isFirst && PiggyBank::State() == PiggyBank::STATE::UNLOCK) PiggyBank::OnPiggyBank(clear.score.remainCount);
    SaveRecord(clear);
}

void LevelProgress::SaveRecord(const LevelClear& clear)
{
    LevelRecord& record = level->Record();
    // The values are written without comparing them to the old ones, so clear.after must already
    // hold the best.
    record.isClear = true;
    record.bestScore = clear.after.bestScore;
    record.starCount = clear.after.starCount;
    level->SaveContext();
    Preferences::Flush();
}

void LevelProgress::Lose()
{
    GameRecord& game = data->gamedata.Record();
    // Only levels with cascade 0 raise the ease, up to 8; the hard step falls to 0 after any loss.
    if (level->cascade == 0) game.easyStep = std::min(game.easyStep + 1, mostEasy);
    game.hardStep = 0;
    data->gamedata.SaveContext();
    LevelRecord& record = level->Record();
    if (record.bestScore == 0) record.bestScore = -1;  // Played, but never won. Saved with the next result.
}

void LevelProgress::CheatClear(int index, int stars)
{
    LevelData& cleared = data->levelData[size_t(index)];
    LevelRecord& record = cleared.Record();
    record.isClear = true;
    // Stars already won are kept: a level with 3 stays at 3 when the call asks for 0.
    record.starCount = std::max(record.starCount, stars);
    cleared.SaveContext();
    Unlock(index + 1);
}

bool LevelProgress::GoOn()
{
    DataRoot* data = Root::Data();  // Another set may have been loaded meanwhile.
    if (!data || data->levelData.empty()) return false;
    // The last level number counts from 1, so 1 is taken off to compare it with an index.
    data->currentLevel = &data->levelData[size_t(std::min(data->LastLevel(), PlannerBuild::LastLevelNumber() - 1))];
    return true;
}

}  // namespace quillow
