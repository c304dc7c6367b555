/*
 * Queues the tutorial steps that fall due at each move count and shows them one by one in a popup.
 * Init must run before each play, as the move count event uses the level it sets. OnTouchCount
 * fills the queue and starts CoTutorial, which empties it through CoShow; CoShow waits for the
 * board, has ParamOf find what to highlight, and passes the player's answer to Play. The flag
 * isShowTutorial decides whether the rest of the play still teaches.
 */
#include "play_page/LevelTutorial.h"

#include "board/BlockGrid.h"
#include "board/BlockKinds.h"
#include "engine/data/AtReset.h"
#include "play_page/BottomUIHandler.h"
#include "play_page/ItemBar.h"
#include "play_page/TopUIHandler.h"
#include "play_page/TutorialInfo.h"
#include "play_page/TutorialPopup.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<LevelTutorial> registered("LevelTutorial");
const AtReset atReset([] { LevelTutorial::isOn = true; });

using Shown = TutorialModel::TutorialDetailType;

}  // namespace

void LevelTutorial::Describe(Fields& fields)
{
    fields("itemBar", itemBar);
    fields("topUI", topUI);
    fields("puzzleCtrl", puzzleCtrl);
}

void LevelTutorial::Created()
{
    touchCount = PuzzleCtrlEventHandler::played.onTouchCount.Subscribe([this](int count) { OnTouchCount(count); });
}

// A level teaches until it is cleared; one that begins with a tool does so only once.
void LevelTutorial::Init(LevelData& level)
{
    // A routine left from the last play must stop before its queue is emptied and the level
    // changes.
    tutorial.Stop();
    steps.clear();
    currentLevel = &level;
    isTutorialSound = true;
    const LevelRecord& record = level.Record();
    TutorialInfo::TutorialInit(level);
    const auto first = std::ranges::find(level.tutorial, 0, &TutorialModel::turn);
    const bool isOnlyOnce = first != level.tutorial.end() && first->tutorialType == Shown::ITEM;
    // After a lost try, a level that begins with a board step teaches again, while one that begins
    // with a tool finds its saved flag cleared and stays quiet.
    isShowTutorial = !record.isClear && (record.isShowTutorial || !isOnlyOnce);
}

void LevelTutorial::OnTouchCount(int count)
{
    if (!isOn) return;
    // Not before: the program may end while a new tool is announced.
    if (std::exchange(currentLevel->Record().isShowTutorial, false)) currentLevel->SaveContext();
    if (!isShowTutorial) return;
    // A running routine picks up steps added here by itself, so a second one is never started
    // beside it. Clearing the saved flag above doesn't end this play's lessons, because Init has
    // already read it.
    for (const TutorialModel* step : TutorialInfo::GetTutorials(*currentLevel, count)) steps.push_back(step);
    if (!steps.empty() && !tutorial.IsRunning()) tutorial = StartRoutine(CoTutorial());
}

Task<> LevelTutorial::CoTutorial()
{
    while (!steps.empty()) {
        const TutorialModel& step = *steps.front();
        steps.pop_front();
        // One step that ends the lesson also drops the others that are due.
        if (!co_await CoShow(step)) steps.clear();
    }
}

// The step is taken by value so that the coroutine has its own copy across its waits.
Task<bool> LevelTutorial::CoShow(TutorialModel step)
{
    // Holds off taps while the board settles and the popup is open, so the cells found below still
    // match the board.
    TurnLock::Hold hold = puzzleCtrl->tapLock.Take();
    while (!puzzleCtrl->IsStill()) {
        // The play may end while the board is still moving; the step is then dropped instead of
        // waiting on.
        if (puzzleCtrl->isClearBlocker || puzzleCtrl->GetOutcome() != PuzzleCtrl::Outcome::Playing) co_return false;
        co_await NextFrame();
    }
    const TutorialParam param = ParamOf(step);
    const bool isOfPieces = !step.blockInfoArray.empty() || !step.layerInfoArray.empty();
    if (isOfPieces && param.cells.empty() && !param.element) co_return true;  // An earlier step has cleared them away.
    if (std::exchange(isTutorialSound, false)) SoundHelper::Play("tutorial_start");
    const ScreenValue closed = co_await PopupManager::QueueAsync("TutorialPopup", param);
    // Given back before the answer is played, so that the step's own tap is not made under this
    // hold.
    hold = nullptr;
    const auto* answer = closed.As<TutorialAnswer>();
    // Closing without an answer drops the steps that are due, but later turns can still teach;
    // Skipped ends teaching for the whole play.
    if (!answer) co_return false;
    if (answer->end == TutorialAnswer::End::Skipped) isShowTutorial = false;
    if (answer->end == TutorialAnswer::End::Played) Play(step, answer->cell);
    co_return isShowTutorial;
}

TutorialParam LevelTutorial::ParamOf(const TutorialModel& step) const
{
    BlockGrid& grid = puzzleCtrl->Grid();
    TutorialParam param{.step = step, .board = grid};
    // Keeps the order in which cells are found and drops repeats, since kinds or layers may share
    // a cell.
    const auto add = [&](const Points& cells) {
        for (const Point cell : cells)
            if (!std::ranges::count(param.cells, cell)) param.cells.push_back(cell);
    };
    switch (step.tutorialType) {
        case Shown::POINT:
            for (const auto& cell : step.pointArray) param.cells.push_back({cell.x, cell.y});
            break;
        case Shown::BLOCKTYPE:
            for (const BlockInfo& kind : step.blockInfoArray)
                for (const Point root : grid.GetBlockTypePoints(kind)) {
                    // The root goes in first and then the other cells that its block covers, so a
                    // block of several cells is shown whole.
                    add({root});
                    for (const Point offset : BlockKinds::OtherCells(grid.Block(root)->info))
                        add({{root.x + offset.x, root.y + offset.y}});
                }
            // The hand points at the first; in that step of level 4 it is the second.
            if (currentLevel->stage == 3 && step.turn == 1 && param.cells.size() > 1)
                std::swap(param.cells[0], param.cells[1]);
            break;
        case Shown::LAYERTYPE:
        case Shown::LAYERTYPE2:
            for (const LayerInfo& layer : step.layerInfoArray) add(grid.GetLayerTypePoints(layer.layerType));
            break;
        case Shown::ITEM: {
            const auto buttons = BottomUIHandler::ItemsRectTr();
            // Without an index the slot is one past the end, fails the check below and leaves the
            // element unset.
            const size_t slot = step.itemIndexArray.empty() ? buttons.size() : size_t(step.itemIndexArray.front());
            if (slot < buttons.size()) param.element = *buttons[slot];
            break;
        }
        case Shown::MISSION:
            if (!puzzleCtrl->Missions().empty()) param.element = *topUI->missionRoot->Parent();
            break;
    }
    return param;
}

void LevelTutorial::Play(const TutorialModel& step, Point cell)
{
    // A tool step presses the button through ItemBar, and the board steps touch the cell that the
    // popup returned. A mission step only points something out, so nothing is played for it.
    if (step.tutorialType == Shown::ITEM)
        itemBar->OnClickItem(size_t(step.itemIndexArray.front()));
    else if (step.tutorialType != Shown::MISSION)
        puzzleCtrl->MLTouch(cell);
}

}  // namespace quillow
