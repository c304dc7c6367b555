/*
 * Holds the level that is open in the editor, without its cells, and names its fields for
 * designers. Init builds a fresh level and hands it to Show, which drops the cells and brings the
 * lists to fixed lengths. Describe and the panels then work on that one copy, and GetLevel returns
 * it cleaned up.
 */
#include "editor/level/EditLevelConditions.h"

#include <algorithm>

#include "board/BlockTypes.h"
#include "board/LevelCheck.h"
#include "editor/inspector/RoriduRodedezuzConfig.h"

namespace quillow {
namespace {

const Registered<EditLevelConditions> registered("EditLevelConditions");

constexpr int newTouchLimit = 100;

constexpr const char* stars[] = {"star1", "star2", "star3"};
constexpr const char* rates[] = {"rate blue", "rate red", "rate purple", "rate yellow", "rate green", "rate orange"};

}  // namespace

void EditLevelConditions::Init()
{
    LevelData fresh;
    fresh.width = std::clamp(level.width, 1, LevelCheck::maxSide);  // Designers may have written anything.
    fresh.height = std::clamp(level.height, 1, LevelCheck::maxSide);
    fresh.hueristicType = level.hueristicType;
    fresh.author = fixAuthor ? level.author : RoriduRodedezuzConfig::Instance().defaultAuthor;
    fresh.touchLimit = newTouchLimit;
    // One number for each name in rates, in that order: blue, red, yellow and green get 10, purple
    // and orange 0.
    fresh.rate = {10, 10, 0, 10, 10, 0};
    Show(fresh);
}

void EditLevelConditions::Show(const LevelData& data)
{
    level = data;
    level.layerInfo.clear();
    level.blockInfo.clear();
    level.missionInfo.resize(missionCount);
    // Describe indexes both lists without a check, so short ones are filled up and long ones cut.
    level.rate.resize(std::size(rates));
    level.starCondition.resize(std::size(stars));
}

LevelData EditLevelConditions::GetLevel() const
{
    LevelData data = level;
    // Works on a copy: the four slots stay in level, while two missions and two empty slots come
    // out as two.
    std::erase_if(data.missionInfo,
                  [](const MissionInfo& mission) { return mission.missionType == MissionType::NONE; });
    data.missionInfo.isGiven = true;
    data.spawnInfo.isGiven = false;
    for (SpawnInfo& rule : data.spawnInfo) rule.cols.isGiven = true;
    return data;
}

void EditLevelConditions::Describe(Fields& fields)
{
    fields("author", level.author);
    fields("fixAuthor", fixAuthor);
    for (size_t i = 0; i < std::size(stars); ++i) fields(stars[i], level.starCondition[i]);
    for (size_t i = 0; i < std::size(rates); ++i) fields(rates[i], level.rate[i]);
    fields("width", level.width);
    fields("height", level.height);
    fields("isHardLevel", level.isHardLevel);
    fields("isNotRunFirstShuffle", level.isNotRunFirstShuffle);
    fields("crownLevel", crownLevel);
}

}  // namespace quillow
