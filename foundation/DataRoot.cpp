/*
 * Names the fields of the level data and of the saved records, so that one description serves
 * every visitor, such as the JSON reader and the filler of save keys. The names are those in the
 * stored JSON: after a renaming, an old text no longer supplies the field, which keeps its start
 * value.
 */
#include "foundation/DataRoot.h"

#include <algorithm>

namespace quillow {

void ItemUnlockLevel::Describe(Fields& fields)
{
    fields(1, "drill", drill);
    fields(2, "row", row);
    fields(3, "col", col);
    fields(4, "shuffle", shuffle);
}

void OptionsRecord::Describe(Fields& fields)
{
    fields("currentVersion", currentVersion);
    fields("bgm", bgm);
    fields("sfx", sfx);
    fields("notice", notice);
}

void TutorialRecord::Describe(Fields& fields)
{
    fields("isFirstHeartZero", isFirstHeartZero);
    fields("isShowedTutorial", isShowedTutorial);
    fields("isReviewed", isReviewed);
    fields("isUnlockHammer", isUnlockHammer);
    fields("isUnlockFirerocketCol", isUnlockFirerocketCol);
    fields("isUnlockFirerocketRow", isUnlockFirerocketRow);
    fields("isUnlockShuffle", isUnlockShuffle);
}

void Post::Describe(Fields& fields)
{
    fields("message", message);
    fields("itemId", itemId);
    fields("itemCount", itemCount);
}

void GameRecord::Describe(Fields& fields)
{
    fields("isPlaying", isPlaying);
    fields("postSystem", postSystem);
    fields("carrotLevel", carrotLevel);
    fields("isLastLevelPlay", isLastLevelPlay);
    fields("isCarrotUnlock", isCarrotUnlock);
    fields("easyStep", easyStep);
    fields("hardStep", hardStep);
}

void DataRoot::Describe(Fields& fields)
{
    // In the JSON, a linked field can hold the name of another text instead of the data itself.
    fields.Linked(1, "levelData", "levelData", levelData);
    fields.Linked(2, "itemUnlockLevel", "itemUnlockLevel", itemUnlockLevel);
    // Of a holder only its key is described here; the player's record is saved apart, under that
    // key.
    fields(10, "options", options);
    fields(11, "tutorialdata", tutorialdata);
    fields(12, "gamedata", gamedata);
}

int DataRoot::LastLevel()
{
    const auto open =
        std::find_if(levelData.begin(), levelData.end(), [](auto& level) { return !level.Record().isClear; });
    // With three levels all cleared, the search ends at 3 and the result is 2. Without levels it
    // is the smaller of 0 and -1.
    return std::min(int(open - levelData.begin()), int(levelData.size()) - 1);
}

}  // namespace quillow
