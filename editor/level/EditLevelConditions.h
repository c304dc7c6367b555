#pragma once
#include <map>
#include <string>

#include "engine/data/Event.h"
#include "engine/scene/Component.h"
#include "foundation/DataRoot.h"

namespace quillow {

// As designers edit them.
using MissionConditions = MissionInfo;
using SpawnConditions = SpawnInfo;

// What the level editor has open, except for the board, which stands on the screen. The page and its panels share it:
// a panel asks for something by raising an event, and the page does it while it is shown.
class EditLevelConditions : public Component {
public:
    static constexpr size_t missionCount = 4;
    EditLevelConditions() { Init(); }

    // Numbers are those that designers see, from 1 on.
    Event<int> onLevelLoad;
    Event<> onNew;        // A new level behind the last.
    Event<int> onAdd;     // One before that level.
    Event<> onSaveLevel;  // The one that is shown.
    Event<int> onDeleteLevel;
    Event<int, int> onChangeLevel;  // These two change places.
    Event<> onSplit, onMerge;
    Event<> onAutoMission, onAutoStarCount;
    Event<> onLevelCheckMission;
    Event<int, int> onAllLevelCheckMission;  // From the first to the last of them.
    Event<> onCheckVaild;                    // Of all levels.
    Event<> onChangedPostfix;                // Another data set was chosen.

    void Init();                       // As a new level begins. Its size stays.
    void Show(const LevelData& data);  // Takes all but the cells.
    LevelData GetLevel() const;        // Without cells.

    void Describe(Fields& fields) override;  // What the panel does not draw itself.

    LevelData level;          // Always with four missions; those of the type NONE don't count.
    bool fixAuthor = false;   // New levels have the author of the last.
    int levelIndex = 0;       // The number of the level that is shown, or is to be shown next.
    int levelLength = 0;      // How many the set has.
    int startCheckLevel = 1;  // Of the check of all levels.
    int endCheckLevel = 9999;
    int crownLevel = 0;                 // Stands in the game's record while a level is tried.
    bool playTutorialInEditor = false;  // Whether a level that is tried teaches, too.

    std::map<std::string, ItemUnlockLevel> itemUnlockLevel;  // Of each data set, by their file.
};

}  // namespace quillow
