#pragma once
#include "board/BlockTypes.h"
#include "engine/data/Event.h"
#include "engine/data/Vector.h"

namespace quillow {

// Where the icon of a collected piece starts its flight to the mission's slot.
struct IconStart {
    Vector3 position{};  // In the world.
    float delay = 0;     // Seconds.
    float size = 1;      // In cells, and from the level on in the world.
};

// One mission of the level, counted down as its blocks or layers leave the board. Its slot on the screen only listens.
class Mission {
public:
    void Init(const MissionInfo& missionInfo);

    const MissionInfo& Info() const { return info; }
    int Count() const { return count; }  // Still to collect.
    bool IsSuccess() const { return count < 1; }
    bool IsOf(MissionType type) const { return info.missionType == type; }
    bool IsOf(BlockKind kind) const;  // A mission for pieces of that kind, of any colour.
    bool IsOf(LayerType type) const;

    bool IsCheckMission(const BlockInfo& block) const;  // Whether it still counts such a block.
    bool IsCheckMission(const LayerInfo& layer) const;

    // Count one down if it is of this mission.
    void UpdateMission(const BlockInfo& block, const IconStart& icon);
    void UpdateMission(const LayerInfo& layer, const IconStart& icon);

    void SetCount(int left);
    void IncreaseCloudMission();              // A cloud has spread.
    void IncreaseBubbleMission(int bubbles);  // The board now holds so many bubbles.

    Event<const MissionInfo&, const IconStart&> onCollect;  // With the colour of the piece.
    Event<> onSetCount;                                     // The count was set, not counted down.

private:
    MissionInfo info;
    int count = 0;
};

}  // namespace quillow
