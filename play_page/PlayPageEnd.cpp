// How a level ends: the last moves, the clear, going on without moves, and giving up.
#include "engine/scene/Node.h"
#include "meta/ContentManager.h"
#include "meta/HeartSystem.h"
#include "meta/MessageSystem.h"
#include "meta/Wallet.h"
#include "play_page/ItemBar.h"
#include "play_page/Last5Moves.h"
#include "play_page/LevelLog.h"
#include "play_page/PlayPage.h"
#include "play_page/PuzzleMission.h"
#include "play_page/ReadyParams.h"
#include "play_page/SettingHandler.h"
#include "play_page/TopUIHandler.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/PageManager.h"
#include "ui/PopupManager.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/GameSound.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// ContinueType::Video brings the smaller number, any other way of going on the larger.
constexpr int addedMoves = 5, movesForVideo = 3;
constexpr double musicDelay = 0.7;  // Seconds.
constexpr int warningMoves = 5;
constexpr double warningSeconds = 2;
constexpr int warningBeats = 6;  // Of the number, meanwhile.

}  // namespace

// Moves that are added never warn. Counting down, 5 brings the banner and six beats, and each
// number below it a single beat; above 5 only the number changes.
void PlayPage::OnRemainCount(int count, bool isMore)
{
    if (count == warningMoves && !isMore && !puzzleCtrl->isClearBlocker) StartRoutine(CoShowFiveMove());
    topUI->UpdateRemainCount(count);
    if (count <= warningMoves && !isMore) topUI->BeatMoves(count == warningMoves ? warningBeats : 1);
}

Task<> PlayPage::CoShowFiveMove()
{
    // Gives the banner back to the pool however the coroutine ends, even when it is stopped during
    // the wait. It is made only after the null check, so its node is never null.
    struct Warning {
        ~Warning() { ObjectPoolManager::Instance().ReturnObject(node); }
        Node* node;
    };
    auto* shown = ObjectPoolManager::Instance().GetObject<Last5Moves>("Last5Moves", topUI->topUIRoot);
    if (!shown) co_return;
    const Warning warning{&shown->GetNode()};
    shown->Play();
    co_await Seconds(warningSeconds);
}

void PlayPage::OnMissionSuccess(const LevelClear& clear)
{
    // Stays off until OpenLevel switches it on for the next level.
    settings->ToggleSettingButtonInteractive(false);
    Wallet::Grant([&] {  // A life at stake and the level's result belong together.
        progress.Win(clear);
        HeartSystem::FinishLevel(progress.Data(), HeartSystem::LevelEnd::KeepsLife);
        ContentManager::ClearLevel();
    });
}

// The second half of a win: OnMissionSuccess has settled life and progress, and here the log is
// closed and the popup follows.
void PlayPage::OnClear(const LevelClear& clear, std::span<const Mission> missions)
{
    progress.SaveRecord(clear);
    Log(GameOver::CLEAR, missions, clear.score);
    // A level that had 1 star and now scores 3 passes 1 as the previous count and 2 as the added
    // one.
    StartRoutine(CoShowClearPopup({.level = &progress.Level(),
                                   .prevStarCount = clear.before.starCount,
                                   .addStarCount = clear.score.star - clear.before.starCount,
                                   .isAlreadyClear = clear.before.isClear}));
}

Task<> PlayPage::CoShowClearPopup(ClearPopup::Param param)
{
    GameSound::BGMStop();
    const ScreenValue answer = co_await PopupManager::QueueAsync("ClearPopup", param);
    // GoOn is asked last, so it isn't called when the player leaves anyway.
    if (answer.IsEmpty() || ContentManager::IsChangeScene() || !LevelProgress::GoOn()) co_return ChangeToMainPage();
    // The popup may be answered after the page is gone, hence the handle instead of a bare
    // pointer.
    QueueReadyPopup([page = Handle(*this)] {
        if (!page || !page->solving) ChangeToMainPage();  // The solver stays.
    });
}

// Without a result, as after quitting, no message is shown.
void PlayPage::LeaveTrial(const std::string& result)
{
    PopupManager::Clear();  // Such as the question whether to quit.
    PageManager::ChangeImmediate(trial.page);
    if (!result.empty()) MessageSystem::ShowMessage(result);
}

// Only running out of moves can be mended by going on; other reasons give up at once. A trial
// leaves before anything is counted or asked.
void PlayPage::OnFail(GameOver reason)
{
    if (IsTrial()) return LeaveTrial("Lost.");
    GameSound::BGMStop();
    itemBar->ItemInfinityAnimation(false);
    if (reason != GameOver::TOUCHLIMIT) return GiveUp(reason);
    StartRoutine(CoAskForMoves());
}

Task<> PlayPage::CoAskForMoves()
{
    // The popup gets the number of earlier retries; this one is counted only after the answer.
    const ContinuePopup::Param param{retryCount, &progress.Level(), PuzzleMission::CountsOf(puzzleCtrl->Missions())};
    const auto answer = (co_await PopupManager::QueueAsync("ContinuePopup", param)).Or(ContinueType::Cancel);
    // A popup that closes without an answer counts as Cancel.
    if (answer == ContinueType::Cancel) co_return GiveUp(GameOver::TOUCHLIMIT);
    // Raised before AddMove, which is given the new number. Going on for free doesn't count.
    if (answer != ContinueType::Free) ++retryCount;
    const int moves = answer == ContinueType::Video ? movesForVideo : addedMoves;
    SoundHelper::Play("continue");
    LevelLog::OnContinueGame(moves);
    puzzleCtrl->AddMove(retryCount, moves);
    itemBar->ItemInfinityAnimation(true);
    // Leaves the sound of going on some time to itself before the music returns.
    co_await Seconds(musicDelay);
    GameSound::BGMSetting();
}

void PlayPage::GiveUp(GameOver reason)
{
    puzzleCtrl->isClearBlocker = true;  // What still falls wins nothing, and nobody gives up twice.
    progress.Lose();
    const LevelData& level = progress.Level();
    using End = HeartSystem::LevelEnd;
    // NOTOUCHBLOCK is the one reason that keeps the life. The result tells whether a life was
    // really taken, and only then is it logged and shown in the popup.
    const bool hasCostLife =
        HeartSystem::FinishLevel(progress.Data(), reason == GameOver::NOTOUCHBLOCK ? End::KeepsLife : End::CostsLife);
    if (hasCostLife) {
        HeartSystem::SendCustomLog(level.StageText());
        LevelLog::SpendHeart(level.stage);
    }
    Log(reason, puzzleCtrl->Missions(), {.remainCount = puzzleCtrl->TouchLimit()});
    ContentManager::FailLevel();
    StartRoutine(CoShowFailPopup(hasCostLife));
}

Task<> PlayPage::CoShowFailPopup(bool hasCostLife)
{
    GameSound::BGMStop();
    const ScreenValue answer = co_await PopupManager::QueueAsync(
        "FailPopup",
        FailParams{{.level = &progress.Level()}, true, hasCostLife, PuzzleMission::CountsOf(puzzleCtrl->Missions())});
    const auto result = answer.Or(ReadyResult());
    if (!result.isPlay) co_return ChangeToMainPage();
    // Has to be stored before Init, which hands the boosters to the level.
    boosters = result.boosters;
    Init();
    // The level restarts without entering the page anew, so OnWillEnter doesn't bring back the
    // music stopped above.
    GameSound::BGMSetting();
}

// Has to run before the next level is opened, because OpenLevel sets retryCount back to 0.
void PlayPage::Log(GameOver reason, std::span<const Mission> missions, const ScoreInfo& score)
{
    LevelLog::EndLogging(progress.Data(), progress.Level(),
                         {.reason = reason,
                          .missions = missions,
                          .score = score,
                          .touchCount = puzzleCtrl->Score().touchCount,
                          .retryCount = retryCount});
}

}  // namespace quillow
