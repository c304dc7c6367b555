#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

class LevelData;
class PuzzleMission;

// The missions of a level in a row, for popups. The template "MissionRow" has it.
class MissionRootPartsHandler : public Component {
public:
    void SetMission(const LevelData& level);  // Before it is played.
    // During or after a play, with what is left of each; see PuzzleMission::CountsOf.
    void SetMissionBy(const LevelData& level, const std::vector<int>& missionsLeft);

    void Describe(Fields& fields) override;

private:
    std::vector<PuzzleMission*> missions;
};

}  // namespace quillow
