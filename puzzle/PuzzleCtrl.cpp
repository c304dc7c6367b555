/*
 * Starts a level and tells when its board is free. LoadLevel resets the state and leaves the rest
 * to CoInitBooster, which holds the turn lock while boosters come and the board is made playable.
 * Later routines wait for that lock in CoTakeBoard.
 */
#include "puzzle/PuzzleCtrl.h"

#include <algorithm>

#include "board_view/BlockSound.h"
#include "engine/input/Input.h"
#include "foundation/DateTime.h"
#include "foundation/Debugger.h"

namespace quillow {

static const Registered<PuzzleCtrl> registered("PuzzleCtrl");

void PuzzleCtrl::LoadLevel(const LevelData& level, const LevelStart& start)
{
    const double before = DeviceClock::SinceStart();
    play = {};
    play.start = start;
    Puzzle::LoadLevel(level, start.steps);
    touchLimit += start.extraMoves;
    StartRoutine(CoInitBooster());
    Debugger::Log("<color=cyan>PuzzleCtrl.LoadLevel: " + DeviceClock::ElapsedText(before) + "</color>");
}

Task<> PuzzleCtrl::CoInitBooster()
{
    const TurnLock::Hold start = lock.Take();
    // One frame ends before the first check, so a ribbonLock taken right after LoadLevel still
    // counts.
    do co_await NextFrame(endOfFrame);
    while (ribbonLock.IsHeld());
    const auto& chosen = play.start.boosters.chosen;
    if (play.start.boosters.free >= 0) co_await CoChangeFreeBooster();
    if (std::ranges::any_of(chosen, [](BoosterType type) { return type != BoosterType::NONE; }))
        co_await CoChangeBoostersBlock(chosen, Payment::Wallet);
    // Without a free block the box waits in savedBoosters, and this opens nothing.
    co_await CoOpenItemBox();
    events->onTouchCount.Raise(0);
    events->onPuzzleStart.Raise();
    if (IsStuck()) co_await CoMove();  // Cells that were left empty fill up, which may help.
    co_await CoMakePlayable(CurrentLevel().isNotRunFirstShuffle ? Shuffle::IfStuck : Shuffle::IfNeeded);
    if (IsStuck()) co_await CoFail(GameOver::NOTOUCHBLOCK);
}

bool PuzzleCtrl::IsWaitingForTap() const
{
    return IsStill() && !tapLock.IsHeld();
}

bool PuzzleCtrl::IsStill() const
{
    // A settled board may still belong to a routine that pauses between two steps.
    const bool isBusy = lock.IsHeld() || isClearBlocker || play.boardChange.IsRunning();
    return IsSettled() && !isBusy && play.outcome == Outcome::Playing;
}

Task<> PuzzleCtrl::CoSettled()
{
    while (!IsSettled()) co_await NextFrame();
}

Task<TurnLock::Hold> PuzzleCtrl::CoTakeBoard()
{
    while (lock.IsHeld() || !IsSettled()) co_await NextFrame();
    // No co_await lies between the last check and Take, so two waiting routines can't both get the
    // board.
    co_return lock.Take();
}

void PuzzleCtrl::Update()
{
    BlockSound::Play();
    const bool isTapped = play.isSkipable && Input::StateOf(0).wentUp;
    if (isTapped && !tapLock.IsHeld()) SkipClearAnimation();
}

void PuzzleCtrl::LateUpdate()
{
    // Asked again and again, but isClearBlocker lets CheckClear start CoClear once.
    if (isTouched) CheckClear();
}

}  // namespace quillow
