#pragma once
#include <array>
#include <functional>
#include <vector>

#include "board/Puzzle.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "engine/scene/Node.h"
#include "foundation/Item.h"
#include "puzzle/TurnLock.h"

namespace quillow {

// The boosters that the player has chosen before the level.
struct StartBoosters {
    static constexpr std::array ids{ITEMNAME::COLROW, ITEMNAME::BOMB, ITEMNAME::POP};  // In the wallet, by slot.

    std::array<BoosterType, 3> chosen{};  // A rocket, a bomb, a POP.
    int free = -1;                        // The one of these that comes in a box; -1: none.
};

// What a level must know of the game around it.
struct LevelStart {
    PlayerSteps steps{};
    StartBoosters boosters{};
    LevelRecord record{};  // The player's best result so far.
    int extraMoves = 0;    // Given to a player who has come back.
    bool isTrial = false;  // Its designer tries it: it ends as soon as it is cleared, and nothing is won.
    std::function<bool(UseItem)> canUse{};  // Whether the player has that tool, or the level gives it. None: no tool.
    bool showsEnd = true;                   // False when nobody watches.
};

// A level played turn by turn, from the first tap to the last bonus rocket. LoadLevel hands in all that it must know,
// PuzzleCtrlEventHandler tells what happens, and who has to keep the player's taps away holds a lock.
//
// Two questions keep its routines apart: whether somebody holds the turn lock, and whether the board is settled.
class PuzzleCtrl : public Puzzle {
public:
    // --- The start: PuzzleCtrl.cpp. Taps count once the boosters stand on the board and a group can be found.
    void LoadLevel(const LevelData& level, const LevelStart& start = {});
    TurnLock ribbonLock;  // Held by what greets the player. Then the boosters come.

    enum class Outcome { Playing, Clear, Fail };
    Outcome GetOutcome() const { return play.outcome; }
    bool IsWaitingForTap() const;  // The board is still, and it is the player's turn.
    bool IsStill() const;          // The same, also for what lies over the board.

    // --- Taps: PuzzleTurn.cpp
    void TouchDownBlock(BlockHandler& block) override;
    bool IsTouchBlocking() const;
    TurnLock tapLock;       // Held by what keeps the player's taps away: a tutorial, a developer's panel, the solver.
    void MLTouch(Point p);  // Theirs passes that lock.

    // --- Tools: PuzzleTools.cpp. The next tap uses the chosen one. False: there was a choice, and it is taken back.
    bool UseItemDrill() { return ChooseTool(UseItem::DRILL); }
    bool UseItemRow() { return ChooseTool(UseItem::ROW); }
    bool UseItemCol() { return ChooseTool(UseItem::COL); }
    bool UseItemShuffle() { return ChooseTool(UseItem::SHUFFLE); }
    UseItem CurrentUseItem() const { return play.useItem; }

    // --- The end: PuzzleClear.cpp
    bool IsSkipable() const { return play.isSkipable; }                        // A tap ends the show.
    Routine Test() { return StartRoutine(CoClearAnimRibbonAndRocket()); }      // The show alone, without a clear.
    Routine AddMove(int retryCount, int moves);                                // The player goes on, for the nth time.
    int GetRemainMissionCount();                                               // Of all missions together.
    std::vector<std::pair<std::string, int>> CreateMissionInfoWhenFinished();  // What each has left, with its name.

private:
    friend class Firing;
    using Payment = PlacedBooster::Payment;

    enum class Shuffle { IfNeeded, IfStuck, Always };
    struct Booster {
        size_t slot = 0;
        BlockItem item = BlockItem::NONE;
        bool isBox = false;  // It comes in a box.
        Payment payment = Payment::None;
    };

    // Everything that begins anew with each level.
    struct Play {
        LevelStart start;
        Outcome outcome = Outcome::Playing;
        bool isSkipable = false;
        int skipScore = 0;
        int addMoveCount = 0;  // By going on.
        UseItem useItem = UseItem::NONE;
        std::vector<Booster> savedBoosters;  // They found no free block, and wait for one; the oldest first.
        Handle<BlockHandler> itemBox;
        Routine boardChange;
    };

    void Update() override;
    void LateUpdate() override;
    Task<> CoInitBooster();
    Task<> CoSettled();
    Task<TurnLock::Hold> CoTakeBoard();  // Once it is settled and nobody else holds it.

    // The turn
    void Touch(BlockHandler& block);
    Task<> CoTouch(Handle<BlockHandler> touched);
    Task<bool> CoAct(Handle<BlockHandler> touched, UseItem tool);  // False: the tap did nothing.
    Task<> CoEndTurn(UseItem tool);
    Task<> CoFail(GameOver reason);
    void SpendMove();
    Task<bool> CoNormalMatch(Handle<BlockHandler> touched);
    Task<> CoComposesNormalMatch(Blocks group, BlockItem kind);
    void CrushGroup(const Blocks& group, const Blocks& around);
    void ShowItem(BlockHandler& item);

    // What blockers do after it: PuzzleSteps.cpp
    Task<> CoProcessOnTouch();
    Task<> CoSodaBottle();
    Task<> CoFoodCover();
    Task<> CoProcessOnMove();
    Task<> CoSetCloud();
    Task<> CoChangeMirror();
    void Heal(BlockKind kind);
    void LiftBalloons();

    // A board without a group: PuzzleChange.cpp
    bool IsStuck() const;
    bool CanGoOn() const;
    void StartBoardChange();
    Task<> CoChangeBlock();
    Task<> CoMakePlayable(Shuffle shuffle);

    // Tools
    bool ChooseTool(UseItem tool);
    bool IsValidItem(const BlockHandler& block, UseItem tool) const;
    Task<bool> CoUseTool(Handle<BlockHandler> touched, UseItem tool);
    Task<> CoShuffleTool();

    // Items: PuzzleItems.cpp
    Task<> CoItemMatch(Handle<BlockHandler> item);
    Task<Points> CoComposeItems(Handle<BlockHandler> item);
    Task<> CoExtend(Handle<BlockHandler> item, Points merged);
    Task<> CoShootBeams(Vector3 from, BlockInfo pop, std::vector<Handle<BlockHandler>> targets);
    Task<> CoDelayExtendBlock(Handle<BlockHandler> block, BlockItem extension, double delay);
    void FireItem(BlockHandler& item) override;
    Task<> CoNormalItemMatch(Handle<BlockHandler> item, UseItem tool = UseItem::NONE);  // It goes off by itself.
    Task<> CoDelayItemMatchCrash(Handle<BlockHandler> block, double delay, double itemDelay);
    Task<> CoDelaySodaBottleCrash(Handle<BlockHandler> block, double delay);

    // Boosters: PuzzleBoosters.cpp
    BlockItem ItemOfSlot(size_t slot);
    Blocks GetValidChangeBlock() const;
    Task<> CoPlaceBooster(Booster booster);
    Task<> CoChangeBoostersBlock(std::array<BoosterType, 3> slots, Payment ofItems);
    Task<> CoChangeFreeBooster();
    Task<> CoChangeSavedBooster();
    Task<> CoOpenItemBox();

    // The end
    void CheckClear();
    LevelClear ClearWith(int score) const;
    int SkipScore() const;
    Task<> CoClear();
    Task<> CoClearAnimRibbonAndRocket();
    Task<> CoRibbon();
    Task<> CoClearRocketAnimation();
    Task<> CoDelayClearChangeBlock(Handle<BlockHandler> block);
    void SetSkipable(bool isSkipable);
    void SkipClearAnimation();
    void EndClear();
    Task<> CoAddMove(int retryCount);

    TurnLock lock;
    Play play;
};

}  // namespace quillow
