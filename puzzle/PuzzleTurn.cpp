// A turn: from the tap until taps count again. What was crushed may still fall by then.
#include <algorithm>
#include <set>
#include <tuple>

#include "board/BlockGrid.h"
#include "board_view/BlockSound.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr double patience = 4;          // Seconds that a tap waits for the board, at most.
constexpr size_t mostTaps = 3;          // That wait.
constexpr double repeatSeconds = 0.4;   // In which who saw no answer taps once more.
constexpr double doubleSeconds = 0.25;  // From one tap of a double tap to the other.
constexpr double eyeSeconds = 0.35;     // By which it is slower than the board.
constexpr float beatScale = 0.88f;      // Of a button that waits.
constexpr double beatSeconds = 0.15;
constexpr double failDelay = 1;                               // Seconds in which the player sees what he has left.
constexpr double flightSeconds = 0.3, composeSeconds = 0.35;  // Of a group that becomes an item.
constexpr float overshoot = 3.5f;

// What was seen below the finger, if it has just begun to fall from there.
BlockHandler* FindSeen(const BlockGrid& grid, Point finger)
{
    for (int y = finger.y - 1; y >= 0; --y) {
        BlockHandler* block = grid.ExtantBlock({finger.x, y});
        if (block && block->departure == finger && gameTime.Now() < block->arrival + eyeSeconds) return block;
    }
    return nullptr;
}

// Until what it returns is let go.
std::shared_ptr<const void> Beat(Node& button)
{
    const Tween beat = ScaleTo(button, Vector2{beatScale, beatScale}, beatSeconds).SetLoops(-1, Loop::Yoyo);
    return {&button, [beat, button = Handle(button)](const void*) {
                beat.Kill();
                if (button) button->SetLocalScale({1, 1, 1});
            }};
}

}  // namespace

void PuzzleCtrl::TouchDownBlock(BlockHandler& touched, Point finger)
{
    BlockHandler* seen = FindSeen(Grid(), finger);
    BlockHandler& block = seen ? *seen : touched;
    std::vector<Tap>& taps = play.taps;
    const double now = gameTime.Now(), before = std::exchange(play.lastTouch, now);
    const bool isSamePlace = std::exchange(play.lastFinger, finger) == finger;
    if (IsButtonWaiting()) {
        taps.back().tile = block;
        taps.back().point = block.point;
        return;
    }
    if (block.Status() == BlockStatus::DESTROY) return;
    // Whoever taps a place twice, and hits what has been left or has come there, means no second move.
    if (lastTapped.Get() == &block && (lock.IsHeld() || now < repeatEnd)) return;
    if (isSamePlace && now < std::max(before + doubleSeconds, repeatEnd) && !seen && block.arrival >= lastAct) return;
    const auto isSame = [&block](const Tap& tap) { return tap.tile.Get() == &block; };
    if (tapLock.IsHeld()) keptAway = block;
    if (tapLock.IsHeld() || std::ranges::any_of(taps, isSame)) return;
    if (taps.size() == mostTaps) taps.pop_back();
    const auto meaning = [this, tile = Handle(block)] {
        const LayerHandler& layer = *Grid().Layer(tile->point);  // A tile may fall out of a bubble.
        const bool isCovered = layer.IsFixed() || play.useItem != UseItem::NONE;
        return std::tuple(tile->info, tile->Status(), isCovered ? layer.info : LayerInfo(), play.useItem);
    };
    const auto makesItem = [this, tile = Handle(block)] {
        return Grid().ItemOfGroup(Grid().GetNormalMatchBlock(*tile.Get()).size()) != BlockItem::NONE;
    };
    // Its sign may still be seen when the group has just come apart.
    const bool isForItem =
        play.useItem == UseItem::NONE && block == BlockType::NORMAL && (block.Hint() != BlockItem::NONE || makesItem());
    const auto isMeant = [=, meant = meaning()] { return meaning() == meant && (!isForItem || makesItem()); };
    Add({.tile = block, .point = block.point, .isMeant = isMeant});
}

void PuzzleCtrl::TouchButton(std::function<void()> act, Node* button)
{
    std::vector<Tap>& taps = play.taps;
    if (IsButtonWaiting()) taps.pop_back();  // The player has changed his mind.
    Tap tap{.act = std::move(act), .isMeant = [this] { return play.useItem != UseItem::NONE; }};
    if (button && !MayAct(tap)) tap.pressed = Beat(*button);
    Add(std::move(tap));
}

void PuzzleCtrl::Add(Tap tap)
{
    if (tap.tile && !MayAct(tap)) {
        tap.tile->SetPressed(true);
        tap.pressed = {this, [tile = tap.tile](const void*) {
                           if (tile) tile->SetPressed(false);
                       }};
    }
    play.taps.push_back(std::move(tap));
    if (!tapping.IsRunning()) tapping = StartRoutine(CoTap());
}

bool PuzzleCtrl::MayAct(const Tap& tap) const
{
    if (tap.act) return IsWaitingForTap();
    if (!tap.tile) return true;
    // A group may be in two parts while some of it falls.
    return TakesTap(*tap.tile.Get()) && !tap.tile->IsMoving() && (tap.isMeant() || !Grid().IsDroppingBlocks());
}

Task<> PuzzleCtrl::CoTap()
{
    std::vector<Tap>& taps = play.taps;
    while (!taps.empty()) {
        const double start = gameTime.Now();
        const bool isTaken = co_await CoWaitForBoard([&] { return taps.empty() || MayAct(taps.front()); });
        if (taps.empty()) co_return;
        if (tapLock.IsHeld()) keptAway = taps.front().tile;
        if (!isTaken) break;
        Tap tap = std::move(taps.front());
        taps.erase(taps.begin());
        tap.pressed.reset();
        if (tap.act) {
            tap.act();
            if (play.useItem == UseItem::ROW || play.useItem == UseItem::COL) tap.tile = Grid().Block(tap.point);
        }
        if (!tap.tile || !Grid().IsOnBoard(*tap.tile.Get())) continue;
        if (!tap.isMeant()) {
            tap.tile->WrongTouch();
            continue;
        }
        if (gameTime.Now() > start) repeatEnd = gameTime.Now() + repeatSeconds;
        Touch(*tap.tile.Get());
    }
    taps.clear();
}

Task<bool> PuzzleCtrl::CoWaitForBoard(std::function<bool()> takesTap)
{
    const double end = gameTime.Now() + patience;
    while (!takesTap()) {
        co_await NextFrame();
        if (tapLock.IsHeld() || isClearBlocker || PopupManager::CurrentPopup() || gameTime.Now() > end) co_return false;
    }
    co_return true;
}

bool PuzzleCtrl::TakesTap(const BlockHandler& block) const
{
    return !lock.IsHeld() && !(block == BlockItem::POP && Grid().IsDroppingBlocks());
}

void PuzzleCtrl::MLTouch(Point p)
{
    if (BlockHandler* block = Grid().Block(p)) Touch(*block);
}

void PuzzleCtrl::Touch(BlockHandler& block)
{
    if (!TakesTap(block) || isClearBlocker || block.IsMoving()) return;
    if (Grid().Layer(block.point)->Type() == LayerType::FOODCOVER) return block.Refuse();
    StartRoutine(CoTouch(block));
}

void PuzzleCtrl::TouchEmptyCell(Point cell)
{
    if (BlockHandler* seen = FindSeen(Grid(), cell)) return TouchDownBlock(*seen, cell);
    if (!IsWaitingForTap()) return;  // Something may be about to fall there.
    SoundHelper::Play("wrong");
    Grid().Layer(cell)->Look().WrongTouch();
    events->onWrongTouch.Raise(cell);
}

Task<> PuzzleCtrl::CoTouch(Handle<BlockHandler> touched)
{
    if (TouchLimit() < 1 || play.outcome != Outcome::Playing) co_return;
    const TurnLock::Hold turn = lock.Take();
    isTouched = true;
    lastTapped = touched;
    const UseItem tool = play.useItem;
    if (tool == UseItem::SHUFFLE) {
        co_await CoShuffleTool();
        co_return;
    }
    cloudCount = 0;
    const bool isValid = co_await CoAct(touched, tool);
    if (isValid)
        co_await CoEndTurn(tool);
    else
        touched->Refuse();
    Grid().InitMoveOnThisTouch();
    if (isValid && TouchLimit() < 1 && !isClearBlocker)
        co_await CoFail(CanGoOn() ? GameOver::TOUCHLIMIT : GameOver::NOTOUCHBLOCK);
    co_await NextFrame(endOfFrame);
}

Task<bool> PuzzleCtrl::CoAct(Handle<BlockHandler> touched, UseItem tool)
{
    if (!Grid().IsValidTouchLayer(touched->point, tool)) co_return false;
    if (tool != UseItem::NONE) co_return co_await CoUseTool(touched, tool);
    if (touched->Type() == BlockType::NORMAL) co_return co_await CoNormalMatch(touched);
    if (touched->Type() != BlockType::ITEM) co_return false;
    co_await CoItemMatch(touched);
    co_return true;
}

Task<> PuzzleCtrl::CoEndTurn(UseItem tool)
{
    events->onTouchCount.Raise(scoreInfo.touchCount);
    const bool isLast = TouchLimit() < 1;
    do {
        co_await CoProcessOnTouch();
        if (isLast) co_await CoSettled();
    } while (!Grid().GetFullLifeSodaBottle().empty() || !Grid().GetFullLifeFoodCover().empty());
    CheckClear();
    if (!isClearBlocker && tool == UseItem::NONE) co_await CoProcessOnMove();
    Grid().SetInitAction();
    if (isLast) co_await CoSettled();
    if (isClearBlocker || isLast) co_return;
    if (!play.savedBoosters.empty()) co_await CoChangeSavedBooster();
    StartBoardChange();
}

Task<> PuzzleCtrl::CoFail(GameOver reason)
{
    events->onPuzzlePrevFail.Raise();
    co_await Seconds(failDelay);
    if (isClearBlocker) co_return;  // The player has given up meanwhile.
    play.outcome = Outcome::Fail;
    events->onPuzzleFail.Raise(reason);
}

void PuzzleCtrl::SpendMove()
{
    lastAct = gameTime.Now();
    play.spared.clear();
    SetTouchLimit(TouchLimit() - 1);
    ++scoreInfo.touchCount;
}

Task<bool> PuzzleCtrl::CoNormalMatch(Handle<BlockHandler> touched)
{
    const Blocks group = Grid().GetNormalMatchBlock(*touched.Get());
    if (group.size() < 2) co_return false;
    SpendMove();
    const BlockItem item = Grid().ItemOfGroup(group.size());
    if (item != BlockItem::NONE)
        co_await CoComposesNormalMatch(group, item);
    else
        CrushGroup(group, Grid().GetAroundMatch(group));
    MoveBlock();
    co_return true;
}

void PuzzleCtrl::CrushGroup(const Blocks& group, const Blocks& around)
{
    const BlockColor color = group.front()->Color();
    const auto isInBubble = [this](const BlockHandler* block) { return Grid().Layer(block->point)->IsBubble(); };
    const bool isBubbleHeard = std::ranges::any_of(group, isInBubble) || std::ranges::any_of(around, isInBubble);
    if (!isBubbleHeard) BlockSound::Play(BlockType::NORMAL);
    for (BlockHandler* block : group) DestroyBlock(*block, Crush::Shown, color);
    ShakeResisting(group, around);
    for (BlockHandler* block : around) DestroyBlock(*block, Crush::Shown, color);
}

void PuzzleCtrl::ShakeResisting(const Blocks& group, const Blocks& hit)
{
    std::set<BlockHandler*> resisting;
    for (const BlockHandler* crushed : group) {
        for (const Point p : NeighborsOf(crushed->point)) {
            const BlockHandler* part = Grid().ExtantBlock(p);
            BlockHandler* block = part ? Grid().GetRoot(*part) : nullptr;
            if (!block || block->Type() != BlockType::BLOCKER || std::ranges::count(hit, block) > 0) continue;
            if (Grid().CanDestroyWithRocketIce(block->point) && resisting.insert(block).second) block->Resist();
        }
    }
}

// The group flies into the tapped block, which becomes an item. Until then its blocks are on their way out, so that
// nothing else moves or hits them.
Task<> PuzzleCtrl::CoComposesNormalMatch(Blocks group, BlockItem kind)
{
    BlockHandler& touched = *group.front();
    const Point cell = touched.point;
    const BlockColor color = touched.Color();
    const BlockItem item = kind == BlockItem::ROW ? Grid().GetRocketValue() : kind;
    events->onCreateBlockItem.Raise({.item = item, .block = touched, .isDelayed = true});
    events->onMatch.Raise(int(group.size()));
    for (BlockHandler* block : group) {
        block->SetStatus(BlockStatus::DESTROY);
        block->Look().FlyTo(touched, flightSeconds, overshoot);
    }
    co_await Seconds(composeSeconds);

    const Blocks around = Grid().GetAroundMatch(group);
    ShakeResisting(group, around);
    for (BlockHandler* block : group) DestroyBlock(*block, Crush::Unseen);
    BlockHandler& made = *Grid().CreateBlock(cell, MakeBlock(item, 0, color));
    for (BlockHandler* block : around) DestroyBlock(*block, Crush::Shown, color);
    made.action = BlockAction::NONACTION;
    SoundHelper::Play("create_booster");
    ShowItem(made);
    co_await NextFrame(endOfFrame);
}

void PuzzleCtrl::ShowItem(BlockHandler& item)
{
    Grid().view->Play({.name = "ItemAppear", .position = item.GetNode().Position(), .info = item.info, .block = &item});
}

}  // namespace quillow
