/*
 * Hands the members of a level and its parts to a `Fields`, with a number and a name or with a
 * name alone. LevelData passes the fields of its base first, then its own, and the records in its
 * lists have a Describe of their own. Numbers count within one type: blockColor is 2 in a
 * BlockInfo but 3 in a MissionInfo or SpawnInfo, so lines cannot be copied between types
 * unchanged. LevelRecord goes by names alone.
 */
#include "foundation/LevelData.h"

#include "engine/data/EnumName.h"

namespace quillow {

// The two middle arguments are both ints: swapped, they still compile.
BlockInfo::BlockInfo(BlockType blockType, int detailType, int blockLife, BlockColor blockColor)
    : blockType(blockType),
      blockColor(blockColor),
      detailType(detailType),
      blockLife(blockLife)
{
}

void BlockInfo::Describe(Fields& fields)
{
    fields(1, "blockType", blockType);
    fields(2, "blockColor", blockColor);
    fields(3, "detailType", detailType);
    fields(4, "blockLife", blockLife);
}

void LayerInfo::Describe(Fields& fields)
{
    fields(1, "layerType", layerType);
    fields(2, "layerLife", layerLife);
    fields(3, "layerColor", layerColor);
}

void MissionInfo::Describe(Fields& fields)
{
    fields(1, "missionType", missionType);
    fields(2, "type", type);
    fields(3, "blockColor", blockColor);
    fields(4, "detailType", detailType);
    fields(5, "missionCount", missionCount);
    fields(6, "blockLife", blockLife);
}

void SpawnInfo::Describe(Fields& fields)
{
    fields(1, "blockType", blockType);
    fields(2, "detailType", detailType);
    fields(3, "blockColor", blockColor);
    fields(4, "blockLife", blockLife);
    fields(5, "max", max);
    fields(6, "min", min);
    fields(7, "spawnCount", spawnCount);
    fields(8, "interval", interval);
    fields(9, "cols", cols);
    fields(10, "spawnColor", spawnColor);
}

void TutorialModel::TutorialPoint::Describe(Fields& fields)
{
    fields(1, "x", x);
    fields(2, "y", y);
}

void TutorialModel::Describe(Fields& fields)
{
    fields(1, "turn", turn);
    fields(2, "message", message);
    fields(3, "isFinger", isFinger);
    fields(4, "touchType", touchType);
    fields(5, "tutorialType", tutorialType);
    fields(6, "position", position);
    fields(7, "pointArray", pointArray);
    fields(8, "blockInfoArray", blockInfoArray);
    fields(9, "layerInfoArray", layerInfoArray);
    fields(10, "itemIndexArray", itemIndexArray);
    // The one field here without a number: it tells what happened in the running level, not what
    // its designer set.
    fields("isShow", isShow);
}

// The argument picks the overload by its type; its value is not used.
std::span<const ChoiceName> NamesOf(TutorialModel::TutorialTouchType)
{
    return ChoicesOf<TutorialModel::TutorialTouchType>();
}

std::span<const ChoiceName> NamesOf(TutorialModel::TutorialDetailType)
{
    return ChoicesOf<TutorialModel::TutorialDetailType>();
}

void LevelRecord::Describe(Fields& fields)
{
    fields("bestScore", bestScore);
    fields("starCount", starCount);
    fields("isClear", isClear);
    fields("locked", locked);
    fields("isShowTutorial", isShowTutorial);
}

std::string LevelData::StageText() const
{
    // Stage 4 gives "5", and with the author "abc" "000_NORMAL/000_NORMAL/5@abc".
    const std::string number = std::to_string(stage + 1);
    return author.empty() ? number : "000_NORMAL/000_NORMAL/" + number + "@" + author;
}

void LevelData::Describe(Fields& fields)
{
    ContextHolder::Describe(fields);
    fields(1, "stage", stage);
    fields(2, "touchLimit", touchLimit);
    // At height 9 the cell in column 2, row 3 is entry 3 + 2 * 9 = 21 of either layout.
    fields(3, "layerInfo", layerInfo);
    fields(4, "blockInfo", blockInfo);
    fields(6, "missionInfo", missionInfo);
    fields(7, "spawnInfo", spawnInfo);
    fields(8, "rate", rate);
    fields(10, "width", width);
    fields(11, "height", height);
    fields(14, "starCondition", starCondition);
    fields(15, "tutorial", tutorial);
    fields(16, "hueristicType", hueristicType);
    fields(17, "isNotRunFirstShuffle", isNotRunFirstShuffle);
    fields(18, "isHardLevel", isHardLevel);
    // A 5 is 1 + 4: line and POP.
    fields(19, "recommendBooster", recommendBooster);
    fields(20, "cascade", cascade);
    fields(99, "author", author);
}

}  // namespace quillow
