/*
 * Opens a level, greets the player and keeps the board fitted between the two bars. OnWillEnter
 * reads from its parameter whether a player, a designer or the solver comes, and calls Init or
 * Solve. Both go through OpenLevel, which resets the page and tells the board whose listeners it
 * shall call; only then is the level loaded. The `played` events lead on to progress, wallet and
 * the popups at the end, while the `solved` ones just update the top bar.
 */
#include "play_page/PlayPage.h"

#include <fmt/format.h>

#include "board/BlockGrid.h"
#include "board/LevelCheck.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "board_view/BlockPicture.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"
#include "engine/ui/Layout.h"
#include "foundation/DateTime.h"
#include "foundation/Debugger.h"
#include "meta/ContentManager.h"
#include "meta/HeartSystem.h"
#include "meta/ItemLog.h"
#include "meta/Wallet.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/prompts/FreeBoosterPopup.h"
#include "play_page/BottomUIHandler.h"
#include "play_page/ItemBar.h"
#include "play_page/LevelLog.h"
#include "play_page/LevelTutorial.h"
#include "play_page/ReadyParams.h"
#include "play_page/SettingHandler.h"
#include "play_page/TopUIHandler.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/PageManager.h"
#include "ui/PopupManager.h"
#include "ui/sound/GameSound.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<PlayPage> registered("PlayPage");

constexpr float sideMargin = 0.3f;   // World units, both sides together.
constexpr float filledPart = 0.98f;  // Of the remaining width.

Task<> CoShowRibbon(LevelParam level)
{
    co_await PopupManager::ShowAsync("ReadyRibbonPopup", ReadyParams{.level = level});
}

}  // namespace

void PlayPage::Describe(Fields& fields)
{
    fields("topUI", topUI);
    fields("bottomUI", bottomUI);
    fields("itemBar", itemBar);
    fields("tutorial", tutorial);
    fields("settings", settings);
    fields("puzzleCtrl", puzzleCtrl);
    fields("boardArea", boardArea);
    fields("tapToSkip", tapToSkip);
    fields.Action("OnClickSetting", [this] { OnClickSetting(); });
    DescribeCheats(fields);
}

void PlayPage::Created()
{
    // Both sets are subscribed once for the life of the page. Which of them hears of a level is
    // decided by OpenLevel.
    auto &events = PuzzleCtrlEventHandler::played, &solved = PuzzleCtrlEventHandler::solved;
    subscriptions = {
        solved.onRemainCount.Subscribe([this](int count, bool) { topUI->UpdateRemainCount(count); }),
        solved.onScore.Subscribe([this](const ScoreInfo& scoreInfo) { topUI->SetProgress(scoreInfo); }),
        events.onPlaceBooster.Subscribe([this](const PlacedBooster& placed) { OnPlaceBooster(placed); }),
        events.onPuzzleStart.Subscribe([this] {
            if (!IsTrial()) FreeBoosterPopup::waitingBooster.Save(-1);  // It came with the level.
        }),
        events.onRemainCount.Subscribe([this](int count, bool isMore) { OnRemainCount(count, isMore); }),
        events.onScore.Subscribe([this](const ScoreInfo& scoreInfo) { topUI->SetProgress(scoreInfo); }),
        events.onToggleIsSkippable.Subscribe([this](bool isOn) { tapToSkip->SetActive(isOn); }),
        events.onMissionSuccess.Subscribe([this](const LevelClear& clear) { OnMissionSuccess(clear); }),
        events.onPuzzlePrevClear.Subscribe([this](const LevelClear& clear, auto...) {
            GameSound::BGMStop();
            itemBar->ItemInfinityAnimation(false);
            bottomUI->FadeOut();
            progress.SaveRecord(clear);
        }),
        events.onPuzzleClear.Subscribe(
            [this](const LevelClear& clear, int) { OnClear(clear, puzzleCtrl->Missions()); }),
        events.onTrialClear.Subscribe(
            [this] { LeaveTrial(fmt::format("Won, with {} moves left.", puzzleCtrl->TouchLimit())); }),
        events.onPuzzleFail.Subscribe([this](GameOver reason) { OnFail(reason); }),
    };
}

void PlayPage::OnWillEnter(const ScreenValue& param)
{
    const double start = DeviceClock::SinceStart();
    const auto* tried = param.As<LevelTrial>();
    // Without a LevelTrial the last one is wiped, since IsTrial asks only whether a page name is
    // there.
    trial = tried ? *tried : LevelTrial();
    if (const auto* chosen = param.As<StartBoosters>()) boosters = *chosen;
    // Boosters kept from an earlier visit must not help in a trial.
    if (IsTrial()) boosters = {};
    GameSound::ChangeBgmAsPlayTheme();
    // The cell size is measured from the end points of the bars, so these need their places before
    // a level is opened.
    Layout::Resolve(GetNode());
    const auto* solver = param.As<SolverMoves>();
    solver ? Solve(solver->count) : Init(IsTrial() ? Greeting::None : Greeting::Ribbon);
    Debugger::Log("<color=cyan>PlayPage.OnWillEnter: " + DeviceClock::ElapsedText(start) + "</color>");
}

void PlayPage::LateUpdate()
{
    FitBoard();
}

void PlayPage::Init(Greeting kind)
{
    // Lets go of the tap lock that Solve may have taken, so that the player's taps count again.
    solving = nullptr;
    if (!OpenLevel(PuzzleCtrlEventHandler::played)) return;
    LevelData& level = progress.Level();
    tutorial->Init(level);
    LevelStart start = IsTrial() ? LevelStart{.isTrial = true} : progress.Start();
    start.boosters = boosters;
    start.canUse = [this](UseItem item) { return itemBar->CanUse(item); };
    // A trial stakes no life and, below, writes no log.
    if (!IsTrial()) HeartSystem::StartLevel(progress.Data());
    ContentManager::InitLevel();
    puzzleCtrl->LoadLevel(level, start);
    if (!IsTrial()) LevelLog::StartLogging(level, start.steps.easy);
    topUI->Init(*puzzleCtrl);
    // Kept so that OpenLevel can stop it when another level is opened before the greeting is over.
    greeting = StartRoutine(CoGreet(kind));
}

void PlayPage::Solve(int moves)
{
    // Has to come before the popups are cleared: CoAskForMoves, for one, takes a missing answer
    // for Cancel and would give up.
    StopAllRoutines();  // They wait for answers of the player.
    tutorial->StopAllRoutines();
    solving = puzzleCtrl->tapLock.Take();  // What follows a closed popup asks for it.
    PopupManager::Clear();
    if (!OpenLevel(PuzzleCtrlEventHandler::solved)) return;
    if (progress.Data().gamedata.Record().isPlaying)  // A level of the player, which costs him nothing.
        HeartSystem::FinishLevel(progress.Data(), HeartSystem::LevelEnd::KeepsLife);
    puzzleCtrl->LoadLevel(progress.Level(), {.showsEnd = false});
    puzzleCtrl->SetTouchLimit(moves);
    topUI->Init(*puzzleCtrl);
}

// The common start of Init and Solve. False means that no level could be opened and CoLeave is on
// its way to the main page, so the caller must not load anything.
bool PlayPage::OpenLevel(const PuzzleCtrlEventHandler& listeners)
{
    greeting.Stop();
    PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Ignore);
    tapToSkip->SetActive(false);
    bottomUI->Show();
    settings->ToggleSettingButtonInteractive(true);
    if (!progress.Open()) {
        StartRoutine(CoLeave());
        return false;
    }
    retryCount = 0;
    const LevelData& level = progress.Level();
    BlockGrid& grid = puzzleCtrl->Grid();
    // Needed before the level is loaded, which builds its cells in this size, and before FitBoard,
    // which divides by it.
    grid.sizeX = grid.sizeY = CellSize();
    FitBoard();
    itemBar->Init(*puzzleCtrl, progress.Data(), level);
    puzzleCtrl->events = &listeners;
    return true;
}

void PlayPage::ChangeToMainPage()
{
    PageManager::Change("MainPage");
}

// There are no levels.
Task<> PlayPage::CoLeave()
{
    while (PageManager::IsChanging()) co_await NextFrame();
    // Waits first because a change of page may still be running when OnWillEnter finds no level.
    ChangeToMainPage();
}

void PlayPage::QueueReadyPopup(std::function<void()> onStay)
{
    // The answer comes later, so the callback holds a share of the data, and the level it points
    // to stays alive with it.
    const std::shared_ptr<DataRoot> data = Root::Share();
    LevelData* const level = data->currentLevel;
    PopupManager::Queue("ReadyPopup", ReadyParams{.level = level}, [=](const ScreenValue& answer) {
        const auto result = answer.Or(ReadyResult());
        // Declining and having no heart end the same way: the current level stays as it is and
        // onStay is called.
        if (result.isPlay && HeartSystem::HasHeart()) {
            data->currentLevel = level;  // The one that the popup has named, whatever tab was opened meanwhile.
            return PageManager::Change("PlayPage", result.boosters);
        }
        if (onStay) onStay();
    });
}

// The boosters come when it is over.
Task<> PlayPage::CoGreet(Greeting kind)
{
    // Held until the coroutine ends, so it covers the ribbon as well as the item bar's popup.
    const TurnLock::Hold greeted = puzzleCtrl->ribbonLock.Take();
    Routine ribbon;
    if (kind == Greeting::Ribbon) {
        BlockPicture::DropIn(puzzleCtrl->Grid());
        while (PageManager::IsChanging() || PopupManager::IsChanging()) co_await NextFrame();
        // Runs as a routine of its own, so that onLoadLevel is raised while the ribbon is still
        // showing.
        ribbon = StartRoutine(CoShowRibbon(&progress.Level()));
    }
    PuzzleCtrlEventHandler::played.onLoadLevel.Raise();
    co_await Finished(ribbon);
    co_await itemBar->CoCloseRibbonPopup();
}

// A full board fills the room. All others have cells of the same size.
float PlayPage::CellSize() const
{
    // The tighter direction decides. With a view 10 wide and 12 between the bars, the width gives
    // (10 - 0.3) * 0.98 = 9.506, which is less than 12 and is divided among the cells of a full
    // side.
    const float height = topUI->trTopEndPoint->Position().y - bottomUI->trBottomEndPoint->Position().y;
    return std::min((Camera::ViewSize().x - sideMargin) * filledPart, height) / float(LevelCheck::fullSide);
}

// The level keeps the cells with which it was built; when the window changes, the whole board is scaled.
void PlayPage::FitBoard()
{
    // Built with cells of 0.8 and now having room for 0.6, the board is scaled by 0.75. Right
    // after OpenLevel has set the size, the scale is 1.
    const float scale = CellSize() / puzzleCtrl->Grid().sizeX;
    const float top = topUI->trTopEndPoint->Position().y, bottom = bottomUI->trBottomEndPoint->Position().y;
    boardArea->SetLocalScale({scale, scale, 1});
    boardArea->SetPosition({Camera::View().Center().x, (top + bottom) / 2, boardArea->Position().z});
}

void PlayPage::OnPlaceBooster(const PlacedBooster& placed) const
{
    const std::string id(placed.id);
    // Only what is paid from the wallet is taken out of it; anything else is just logged as free.
    if (placed.payment != PlacedBooster::Payment::Wallet) return LevelLog::AddFreeItem(id);
    Wallet::Grant([&] { Wallet::Use(id, 1, WHERE::PLAYSCENE); });
    LevelLog::AddUsedItem(id, progress.Level().stage);
}

// Closes the settings first if they are open. While a tool is in hand, nothing happens, and the
// question whether to quit comes only without one.
void PlayPage::OnEscape()
{
    if (puzzleCtrl->IsTouchBlocking()) return;
    if (settings->IsShowing()) return settings->Hide();
    if (puzzleCtrl->CurrentUseItem() == UseItem::NONE) StartRoutine(CoAskToQuit());
}

void PlayPage::OnClickSetting()
{
    // Open settings can be closed at any time, but opening them needs a board that waits for a
    // tap.
    if (!puzzleCtrl->IsWaitingForTap() && !settings->IsShowing()) return;
    SoundHelper::Play("button_click");
    itemBar->PutBack();
    settings->IsShowing() ? settings->Hide() : settings->Show();
}

Task<> PlayPage::CoAskToQuit()
{
    const ScreenValue answer = co_await PopupManager::QueueAsync("QuitPopup");
    // Read after the answer, not before the question, because the level can be decided in between.
    const bool isOver = puzzleCtrl->isClearBlocker;  // By what still fell while he was asked.
    // The popup's answer true means to stay, and so does a missing answer. Only a clear false
    // quits.
    if (!isOver && !answer.Or(true)) IsTrial() ? LeaveTrial() : GiveUp(GameOver::EXITGAME);
}

}  // namespace quillow
