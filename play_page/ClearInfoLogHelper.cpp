/*
 * Keeps one analytics log for the level in play. The start opens it with the missions and the
 * earlier record, continues and used items are added on the way, and the end closes it with the
 * outcome and the item stocks. The open log lives in a single static optional, so callers pass no
 * log around, and an empty optional marks the time between levels.
 */
#include "play_page/ClearInfoLogHelper.h"

#include <fmt/format.h>

#include <cmath>
#include <optional>

#include "analytics/logs/CoinwickLogger.h"
#include "board/Mission.h"
#include "board/MissionName.h"
#include "engine/data/AtReset.h"
#include "foundation/Item.h"
#include "play_page/LevelLog.h"

namespace quillow {
namespace {

constexpr const char* countedItems[] = {ITEMNAME::COIN,  ITEMNAME::COLROW, ITEMNAME::BOMB,    ITEMNAME::POP,
                                        ITEMNAME::DRILL, ITEMNAME::ROLLER, ITEMNAME::TOOLBOX, ITEMNAME::PAINT};

std::optional<ClearInfoLogger> clearInfoLogger;
const AtReset atReset([] { clearInfoLogger.reset(); });

}  // namespace

void ClearInfoLogHelper::OnStartGame(LevelData& level, int easyStep)
{
    ClearInfoLogger::SendSavedPlay();  // It leaves its own stage's name.
    CoinwickStage::SetStageName(level.StageText());
    const LevelRecord& record = level.Record();
    PlayIn start{.previousStar = record.starCount, .isFirstTry = record.bestScore == 0, .givenMove = level.touchLimit};
    for (const MissionInfo& mission : level.missionInfo)
        start.missions.push_back({MissionName(mission), mission.missionCount});
    // A log that is still open at this point is replaced, not finished.
    clearInfoLogger.emplace(std::move(start), std::to_string(easyStep));
}

void ClearInfoLogHelper::OnContinueGame(int addedMoves)
{
    if (clearInfoLogger) clearInfoLogger->OnContinue(addedMoves);
}

void ClearInfoLogHelper::AddUsedItem(const std::string& id)
{
    if (clearInfoLogger) clearInfoLogger->AddUsedItem(id);
}

void ClearInfoLogHelper::OnEndGame(std::span<const Mission> missions, const ScoreInfo& score, GameOver type)
{
    if (!clearInfoLogger) return;
    const bool isClear = type == GameOver::CLEAR;
    PlayOut end{.win = ToWinInfo(type),
                .star = score.star,
                .leftMove = isClear ? score.remainCount : 0,
                .failReason = isClear ? "" : "use_all_moves",
                .narrowness = Narrowness(missions, score, type),
                .score = isClear ? score.score : 0};
    // `Count()` is what is still to do of a mission; the start logged `missionCount`, its full
    // amount.
    for (const Mission& mission : missions) end.missions.push_back({MissionName(mission.Info()), mission.Count()});
    for (const char* item : countedItems) clearInfoLogger->AddInventoryItem(item);
    clearInfoLogger->FinishProcessWith(std::move(end));
    // Emptied after the finish, so a second end of the same level finds nothing to report.
    clearInfoLogger.reset();
}

WinInfo ClearInfoLogHelper::ToWinInfo(GameOver type)
{
    return type == GameOver::CLEAR ? WinInfo::WIN : type == GameOver::EXITGAME ? WinInfo::CANCEL : WinInfo::FAIL;
}

std::string ClearInfoLogHelper::Narrowness(std::span<const Mission> missions, const ScoreInfo& score, GameOver type)
{
    // A clear compares moves. Any other end compares what is left of the missions, summed over all
    // of them.
    int remaining = score.remainCount, total = score.touchCount;
    if (type != GameOver::CLEAR) {
        remaining = total = 0;
        for (const Mission& mission : missions) {
            remaining += mission.Count();
            total += mission.Info().missionCount;
        }
    }
    // With 10 of 40 left this is 25 and the result "0.75"; 1 of 8 gives 12.5, which rounds to 12
    // and so "0.88". A total of 0 is not divided by and yields "1.00".
    const float percent = total > 0 ? std::nearbyint(float(remaining) / float(total) * 100) : 0;  // A half to even.
    return fmt::format("{:.2f}", 1 - percent / 100);
}

}  // namespace quillow
