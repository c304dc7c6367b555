/*
 * Hands out the tutorial steps due at a turn and marks them as shown in the level itself, so a
 * replay of the same level needs TutorialInit first.
 */
#include "play_page/TutorialInfo.h"

#include "foundation/LevelData.h"

namespace quillow {

void TutorialInfo::TutorialInit(LevelData& level)
{
    for (TutorialModel& step : level.tutorial) step.isShow = false;
}

std::vector<TutorialModel*> TutorialInfo::GetTutorials(LevelData& level, int turn)
{
    std::vector<TutorialModel*> steps;
    for (TutorialModel& step : level.tutorial) {
        if (step.turn != turn || step.isShow) continue;
        step.isShow = true;
        steps.push_back(&step);
    }
    return steps;
}

}  // namespace quillow
