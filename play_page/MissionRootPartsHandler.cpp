#include "play_page/MissionRootPartsHandler.h"

#include "engine/scene/Node.h"
#include "foundation/LevelData.h"
#include "play_page/PuzzleMission.h"

namespace quillow {

static const Registered<MissionRootPartsHandler> registered("MissionRootPartsHandler");

void MissionRootPartsHandler::Describe(Fields& fields)
{
    fields("missions", missions);
}

void MissionRootPartsHandler::SetMission(const LevelData& level)
{
    for (size_t i = 0; i < missions.size(); ++i) {
        missions[i]->GetNode().SetActive(i < level.missionInfo.size());
        if (i < level.missionInfo.size()) missions[i]->Init(level.missionInfo[i], level.stage);
    }
    PuzzleMission::PairBath(missions);
}

void MissionRootPartsHandler::SetMissionBy(const LevelData& level, const std::vector<int>& missionsLeft)
{
    SetMission(level);
    for (size_t i = 0; i < std::min(missions.size(), missionsLeft.size()); ++i) {
        missions[i]->SetCountChange(missionsLeft[i]);
        if (missions[i]->popupType == PuzzleMission::PopupType::FAIL) missions[i]->UpdateFailAndCheckIcon();
    }
}

}  // namespace quillow
