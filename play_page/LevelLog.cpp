#include "play_page/LevelLog.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>

#include "analytics/ActionEventManager.h"
#include "board/BlockKinds.h"
#include "board/Mission.h"
#include "engine/data/EnumName.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "foundation/DataRoot.h"
#include "meta/ItemLog.h"
#include "meta/Wallet.h"

namespace quillow {
namespace {

using Kind = LevelReport::Kind;

constexpr int firstLevels = 5;  // Their starts and ends are events of their own.
constexpr int milestones[] = {30, 50, 80, 100, 150, 250}, attributionMilestones[] = {80, 150, 250};

void Send(Kind kind, std::string name, std::vector<LevelReport::Value> values = {})
{
    LevelLog::onReport.Raise({kind, std::move(name), std::move(values)});
}

void SendFirstLevel(const char* pattern, int level)
{
    if (level > firstLevels) return;
    const std::string name = fmt::format(fmt::runtime(pattern), level);
    LogInfo("AnalyticsHelper.LogEvent : " + name);
    Send(Kind::Event, name);
}

void SendOnce(Kind kind, const std::string& name)
{
    if (Preferences::Has(name)) return;
    Preferences::SetInt(name, 1);
    Send(kind, name);
}

int Percent(int part, int whole)
{
    return whole > 0 ? int(float(part) / float(whole) * 100) : 0;
}

std::string NameOf(const MissionInfo& mission)
{
    if (mission.missionType == MissionType::LAYER) return EnumName(LayerType(mission.type));
    if (mission.missionType != MissionType::PIECE) return {};
    const BlockKind kind(BlockType(mission.type), mission.detailType);
    return kind == BlockType::NORMAL ? EnumName(mission.blockColor) : BlockKinds::DetailName(kind);
}

void SendClear(const LevelData& level, const LevelEnd& end)
{
    const std::string stage = LevelLog::StageText(level);
    Send(Kind::StageEnd, "true", {-1, 0, level.stage + 1});
    Send(Kind::LogEvent, "LevelScore", {stage, end.score.score});
    Send(Kind::LogEvent, "CurrentCoin", {stage, Wallet::GetItemCount("coin")});
    Send(Kind::LogEvent, "LevelQuality",
         {stage, 1, 101 - Percent(end.touchCount, level.touchLimit),
          fmt::format("GainMove:{}|UseMove:{}|Retry:{}", level.touchLimit, end.touchCount, end.retryCount)});
    if (!end.missions.empty()) ActionEventManager::AddValue("AEO_LEVEL", 1);
}

void SendFail(DataRoot& data, const LevelData& level, const LevelEnd& end)
{
    const std::string stage = LevelLog::StageText(level);
    TutorialRecord& tutorial = data.tutorialdata.Record();
    if (Wallet::GetItemCount("heart") < 1 && tutorial.isFirstHeartZero) {
        Send(Kind::LogEvent, "HeartZero", {stage});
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
    if (end.reason != GameOver::NOTOUCHBLOCK)
        Send(Kind::LogEvent, "LevelQuality",
             {stage, end.reason == GameOver::EXITGAME ? -1 : 0, Percent(total - remaining, total) - 101, text});
}

void SpendOne(const std::string& item, const char* where, int stage)
{
    CoinwickLogger::InventoryLog(CoinwickStatus::USE, where, item, 1);
    FirebaseEvent::EventSpend(item, 1, std::to_string(stage + 1));
}

}  // namespace

std::string LevelLog::StageText(const LevelData& level)
{
    const int number = level.stage + 1;
    return level.author.empty() ? std::to_string(number)
                                : fmt::format("000_NORMAL/000_NORMAL/{}@{}", number, level.author);
}

void LevelLog::StartLogging(const LevelData& level, int easyStep)
{
    const int number = level.stage + 1;
    SendFirstLevel("game_start_{}", number);
    Send(Kind::StageStart, StageText(level), {number});
    Send(Kind::ClearInfoStart, StageText(level), {easyStep});
    if (std::ranges::count(milestones, number) > 0) SendOnce(Kind::LogEvent, fmt::format("fb_lv{}_played", number));
    if (std::ranges::count(attributionMilestones, number) > 0)
        SendOnce(Kind::AttributionEvent, fmt::format("af_lv{}_played", number));
}

void LevelLog::EndLogging(DataRoot& data, const LevelData& level, const LevelEnd& end)
{
    const bool isClear = end.reason == GameOver::CLEAR;
    SendFirstLevel(isClear ? "game_clear_{}" : "game_fail_{}", level.stage + 1);
    if (isClear)
        SendClear(level, end);
    else
        SendFail(data, level, end);
    if (!end.missions.empty()) Send(Kind::ClearInfoEnd, EnumName(end.reason), {end.score.score, end.score.star});
    if (!isClear) Send(Kind::StageEnd, "false", {-1, 0, level.stage + 1});
}

void LevelLog::OnContinueGame(int addedMoves)
{
    ActionEventManager::AddValue("AEO_CONT", 1);
    Send(Kind::ClearInfoContinue, "", {addedMoves});
}

void LevelLog::AddUsedItem(const std::string& id, int stage)
{
    Send(Kind::ClearInfoItem, id);
    SpendOne(id, WHERE::PLAYSCENE, stage);
}

void LevelLog::SpendHeart(int stage)
{
    SpendOne("heart", WHERE::FAIL, stage);
}

void LevelLog::SetFirstStage(DataRoot& data)
{
    if (CoinwickStage::StageName().empty() && data.LastLevel() >= 0)
        CoinwickStage::SetStageName(StageText(data.levelData[size_t(data.LastLevel())]));
}

}  // namespace quillow
