#include "play_page/TutorialInfo.h"

#include <algorithm>

#include "foundation/DataRoot.h"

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

std::string TutorialInfo::FindLesson(const DataRoot& data, BlockKind block, LayerType cover)
{
    const auto tells = [=](const TutorialModel& step) {
        return step.touchType == TutorialModel::TutorialTouchType::BUTTON &&
               (std::ranges::count(step.blockInfoArray, block, [](const BlockInfo& info) { return BlockKind(info); }) ||
                std::ranges::count(step.layerInfoArray, cover, &LayerInfo::layerType));
    };
    for (const LevelData& level : data.levelData)
        if (const auto step = std::ranges::find_if(level.tutorial, tells); step != level.tutorial.end())
            return step->message;
    if (block.detail == 0) return {};
    return FindLesson(data, BlockKind(block.type), cover);  // Without one it works as the first of its type.
}

}  // namespace quillow
