/*
 * Turns the starts, ends, continues and tool use of level plays into analytics events.
 * StartLogging closes a play that is still open and then reports the new one; EndLogging picks the
 * clear or the fail report. The file-wide openLevel links the two, so a reported start gets at
 * most one end. Events sent through TessorEvent pass its isEnable check, while a level's own start
 * and end go straight to AnalyticsHelper without it.
 */
#include "play_page/LevelLog.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/CustomAnalyticsHelper.h"
#include "board/BlockKinds.h"
#include "board/Mission.h"
#include "engine/data/AtReset.h"
#include "engine/data/EnumName.h"
#include "engine/data/Log.h"
#include "foundation/DataRoot.h"
#include "foundation/Define.h"
#include "foundation/Item.h"
#include "meta/HeartSystem.h"
#include "meta/ItemLog.h"
#include "meta/Wallet.h"
#include "platform/PlatformContext.h"
#include "play_page/ClearInfoLogHelper.h"

namespace quillow {
namespace {

constexpr int firstLevels = 5;  // Their starts and ends are events of their own.
constexpr int milestones[] = {30, 50, 80, 100, 150, 250}, attributionMilestones[] = {80, 150, 250};

int openLevel = 0;  // The one of which analytics was told the start, and not yet the end.
const AtReset atReset([] {
    openLevel = 0;
    LevelLog::isSessionSync = true;
});

// Takes the level counted from 1, so callers pass stage + 1. The pattern is only known at run
// time, hence fmt::runtime; it needs one placeholder for the number.
void SendFirstLevel(const char* pattern, int level)
{
    if (level > firstLevels) return;
    const std::string name = fmt::format(fmt::runtime(pattern), level);
    LogInfo("AnalyticsHelper.LogEvent : " + name);
    AnalyticsHelper::LogEvent(name, {});
}

void SendMilestone(int level)
{
    using Prefix = CustomAnalyticsHelper::Prefix;
    const std::string name = fmt::format("lv{}_played", level);
    // Level 80 is in both lists and goes to both services, level 30 only to this one. Only this
    // send asks isEnable.
    if (std::ranges::count(milestones, level) > 0 && TessorEvent::isEnable())
        CustomAnalyticsHelper::FirebaseLogEvent(name, Prefix::Yes);
    if (std::ranges::count(attributionMilestones, level) > 0)
        CustomAnalyticsHelper::AppsFlyerLogEvent(name, Prefix::Yes);
}

void EndStage(bool isCleared)
{
    // The exchange sets openLevel to 0 while passing on its old value, so a second call does
    // nothing until another level starts.
    if (openLevel > 0) AnalyticsHelper::EndStageEvent(isCleared, -1, 0, std::exchange(openLevel, 0));
}

// An empty name means that the mission is of a kind not listed here; SendFail then leaves it out
// of its text but still counts it in the totals.
std::string NameOf(const MissionInfo& mission)
{
    if (mission.missionType == MissionType::LAYER) return EnumName(LayerType(mission.type));
    if (mission.missionType != MissionType::PIECE) return {};
    const BlockKind kind(BlockType(mission.type), mission.detailType);
    return kind == BlockType::NORMAL ? EnumName(mission.blockColor) : BlockKinds::DetailName(kind);
}

void SendClear(const LevelData& level, const LevelEnd& end)
{
    const std::string stage = level.StageText();
    EndStage(true);
    TessorEvent::logEvent("LevelScore", {stage, end.score.score});
    TessorEvent::logEvent("CurrentCoin", {stage, Wallet::GetItemCount(ITEMNAME::COIN)});
    // The quality of a clear rises with the moves saved: 25 of 30 moves used is 83 percent, which
    // gives 101 - 83 = 18, and using all 30 gives 1.
    TessorEvent::logEvent("LevelQuality", {stage, 1, 101 - LevelLog::Percent(end.touchCount, level.touchLimit),
                                           fmt::format("GainMove:{}|UseMove:{}|Retry:{}", level.touchLimit,
                                                       end.touchCount, end.retryCount)});
    if (!end.missions.empty()) ActionEventManager::AddValue("AEO_LEVEL", 1);
}

void SendFail(DataRoot& data, const LevelData& level, const LevelEnd& end)
{
    const std::string stage = level.StageText();
    TutorialRecord& tutorial = data.tutorialdata.Record();
    // The flag is cleared and saved right after the event, so later fails without hearts don't
    // report it again.
    if (HeartSystem::IsHeartCountEmpty() && tutorial.isFirstHeartZero) {
        TessorEvent::logEvent("HeartZero", {stage});
        tutorial.isFirstHeartZero = false;
        data.tutorialdata.SaveContext();
    }
    int total = 0, remaining = 0;
    std::string text = fmt::format("FailType:{}|Retry:{}", EnumName(end.reason), end.retryCount);
    for (const Mission& mission : end.missions) {
        total += mission.Info().missionCount;
        remaining += mission.Count();
        if (const std::string name = NameOf(mission.Info()); !name.empty())
            text += fmt::format("|{}:{}", name, mission.Count());
    }
    // Fails score below zero, which keeps them apart from clears: with 30 of 40 mission pieces
    // done, 75 - 101 gives -26. NOTOUCHBLOCK sends no quality at all.
    if (end.reason != GameOver::NOTOUCHBLOCK)
        TessorEvent::logEvent("LevelQuality", {stage, end.reason == GameOver::EXITGAME ? -1 : 0,
                                               LevelLog::Percent(total - remaining, total) - 101, text});
}

void SpendOne(const std::string& item, const char* where, int stage)
{
    CoinwickLogger::InventoryLog(CoinwickStatus::USE, where, item, 1);
    FirebaseEvent::EventSpend(item, 1, std::to_string(stage + 1));
}

}  // namespace

std::function<bool()> TessorEvent::isEnable = [] {
    return Define::IsDeploy() && !Define::isStandaloneDevice && !Define::IsEnableCheat();
};

void TessorEvent::startStageEvent(const std::string& stage)
{
    if (!isEnable()) return;
    AnalyticsHelper::StartStageEvent(stage);
    CoinwickStage::SetStageName(stage);
    LogInfo("CommonLog (stageName) : " + stage);
}

// isEnable is asked afresh at each call, so changing it between start and end lets only one of the
// two through.
void TessorEvent::endStageEvent(bool isCleared, int starCount, float narrowness)
{
    if (isEnable()) AnalyticsHelper::EndStageEvent(isCleared, starCount, narrowness);
}

void TessorEvent::logEvent(const std::string& eventName, const EventParameters& values)
{
    if (isEnable()) AnalyticsHelper::LogEvent(eventName, values);
}

void LevelLog::StartLogging(LevelData& level, int easyStep)
{
    // Returning here leaves openLevel as it is. If it is 0, the end of this play sends no stage
    // end either, though the other end events still go out.
    if (!isSessionSync && PlatformContext::IsFirstSession()) return;
    // Has to come before openLevel is overwritten, because it reports the old level's number.
    EndStage(true);
    openLevel = level.stage + 1;
    SendFirstLevel("game_start_{}", openLevel);
    AnalyticsHelper::StartStageEvent(level.StageText(), openLevel);
    ClearInfoLogHelper::OnStartGame(level, easyStep);
    SendMilestone(openLevel);
}

void LevelLog::EndLogging(DataRoot& data, const LevelData& level, const LevelEnd& end)
{
    const bool isClear = end.reason == GameOver::CLEAR;
    SendFirstLevel(isClear ? "game_clear_{}" : "game_fail_{}", level.stage + 1);
    if (isClear)
        SendClear(level, end);
    else
        SendFail(data, level, end);
    if (!end.missions.empty()) ClearInfoLogHelper::OnEndGame(end.missions, end.score, end.reason);
    // A clear has already closed its stage at the top of SendClear, before its other events; a
    // fail closes it last, after them.
    if (!isClear) EndStage(false);
}

void LevelLog::OnContinueGame(int addedMoves)
{
    ActionEventManager::AddValue("AEO_CONT", 1);
    ClearInfoLogHelper::OnContinueGame(addedMoves);
}

// The stage counts from 0 here; SpendOne adds the 1 for the reported number.
void LevelLog::AddUsedItem(const std::string& id, int stage)
{
    ClearInfoLogHelper::AddUsedItem(id);
    SpendOne(id, WHERE::PLAYSCENE, stage);
}

// Kept in the play's record and the inventory log, but without the spend event that AddUsedItem
// sends through SpendOne.
void LevelLog::AddFreeItem(const std::string& id)
{
    ClearInfoLogHelper::AddUsedItem(id);
    CoinwickLogger::InventoryLog(CoinwickStatus::USE, WHERE::PLAYSCENE, id, 1);
}

void LevelLog::SpendHeart(int stage)
{
    SpendOne(ITEMNAME::HEART, WHERE::FAIL, stage);
}

int LevelLog::Percent(int part, int whole)
{
    // The check keeps an empty whole from being divided by; the cast drops the fraction, so 1 of 3
    // is 33.
    return whole > 0 ? int(float(part) / float(whole) * 100) : 0;
}

void LevelLog::SetFirstStage(DataRoot& data)
{
    // A name that is already set stays. LastLevel can be negative, which must not become an index.
    if (CoinwickStage::StageName().empty() && data.LastLevel() >= 0)
        CoinwickStage::SetStageName(data.levelData[size_t(data.LastLevel())].StageText());
}

}  // namespace quillow
