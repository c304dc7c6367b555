/*
 * Fills a row of mission slots from a level and hides the slots that are left over. SetMission
 * passes no counts, so its slots stay as Init made them.
 */
#include "play_page/MissionRootPartsHandler.h"

#include "board/LevelCheck.h"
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
    SetMissionBy(level, {});
}

void MissionRootPartsHandler::SetMissionBy(const LevelData& level, const std::vector<int>& missionsLeft)
{
    const std::vector<MissionInfo> played = LevelCheck(level).missions;
    const size_t count = std::min(missions.size(), played.size());
    // With 4 slots, 3 missions and 2 counts, three slots show, two of them get a count, and the
    // fourth hides.
    const size_t playedCount = std::min(count, missionsLeft.size());
    for (size_t i = 0; i < missions.size(); ++i) {
        missions[i]->GetNode().SetActive(i < count);
        if (i < count) missions[i]->Init(played[i], level.stage);
        if (i < playedCount) missions[i]->SetCountChange(missionsLeft[i]);
    }
    // Works on the whole row, so it waits until each slot is filled; the fail icons follow in a
    // loop of their own.
    PuzzleMission::PairBath(missions);
    for (size_t i = 0; i < playedCount; ++i)
        if (missions[i]->popupType == PuzzleMission::PopupType::FAIL) missions[i]->UpdateFailAndCheckIcon();
}

}  // namespace quillow
