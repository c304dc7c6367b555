#include "play_page/MissionRootPartsHandler.h"

#include <span>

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
    const std::span shown = std::span(missions).first(std::min(missions.size(), missionsLeft.size()));
    for (size_t i = 0; i < shown.size(); ++i) shown[i]->SetCountChange(missionsLeft[i]);
    PuzzleMission::PairBath(shown);  // By what the bath has left.
    for (PuzzleMission* slot : shown)
        if (slot->popupType == PuzzleMission::PopupType::FAIL) slot->UpdateFailAndCheckIcon();
}

}  // namespace quillow
