/*
 * Each Reset picks the next level number and has LoadLevel set the game speed and show that level
 * on PlayPage. While data is missing, a solver run is active or a page is changing, Reset does
 * nothing and the number doesn't advance.
 */
#include "devtools/solver/HeuristicAcademy.h"

#include <algorithm>

#include "devtools/solver/HeuristicScriptable.h"
#include "devtools/solver/SolverManager.h"
#include "engine/scene/GameLoop.h"
#include "foundation/Root.h"
#include "play_page/PlayPage.h"
#include "ui/PageManager.h"

namespace quillow {

void HeuristicAcademy::Reset()
{
    const DataRoot* data = Root::Data();
    if (!data || data->levelData.empty() || SolverManager::IsActive() || PageManager::IsChanging()) return;
    const HeuristicScriptable& setting = HeuristicScriptable::Instance();
    const int count = int(data->levelData.size());
    level = isFirst ? setting.firstLevel : level + 1;
    isFirst = false;
    // With firstLevel 5, lastLevel 100 and 30 levels of data, 30 is followed by 31, which is too
    // high and becomes 5.
    if (level < 1 || level > std::min(count, setting.lastLevel)) level = std::clamp(setting.firstLevel, 1, count);
    LoadLevel();
}

void HeuristicAcademy::LoadLevel() const
{
    const HeuristicScriptable& setting = HeuristicScriptable::Instance();
    GameLoop::SetTimeScale(std::clamp(setting.timeScale, 1.0f, 15.0f));
    DataRoot& data = *Root::Data();
    if (!setting.isCurrentLevelPlay) data.currentLevel = &data.levelData[size_t(level - 1)];
    if (auto* page = dynamic_cast<PlayPage*>(PageManager::CurrentPage()))
        page->Init();
    else
        PageManager::Change("PlayPage");
}

}  // namespace quillow
