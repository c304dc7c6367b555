#pragma once
#include <string_view>

#include "board/BlockTypes.h"
#include "engine/data/Event.h"

namespace quillow {

class BlockHandler;

// A level was cleared. From the frame in which its last mission is done, a clear can only become better.
struct LevelClear {
    ScoreInfo score;
    LevelRecord before;  // What was saved when the play began,
    LevelRecord after;   // and what is to be saved now.
};

// A booster stands on the board, and is to be paid now.
struct PlacedBooster {
    enum class Payment { None, Wallet, Video, Free };  // None: it came with going on, and nobody counts it.

    std::string_view id;  // As in the wallet.
    Payment payment = Payment::None;
};

// An item came to be: by a group or a POP, or because items that touched were merged.
struct MadeItem {
    BlockItem item = BlockItem::NONE;
    BlockHandler& block;     // Where.
    bool isDelayed = false;  // It is seen a little later.
};

// What happens in a level, for whoever cares: the page around it, wallet and daily missions, tools and analytics.
// Events are raised inside the step they tell of.
// Each board has its own listeners, so that one that stands beside the played one pays no boosters and wins nothing.
class PuzzleCtrlEventHandler {
public:
    static PuzzleCtrlEventHandler played;         // By the player, on the play page.
    static PuzzleCtrlEventHandler solved;         // There, too, but by the solver: nothing is won, lost or saved.
    static const PuzzleCtrlEventHandler unheard;  // Any other board, until it is given listeners.

    Event<> onLoadLevel;  // The player is greeted.
    Event<> onPuzzleStart;
    Event<const LevelClear&> onMissionSuccess;  // The last one is done: what was won is to be saved.
    // With moves added by going on, moves made and moves left.
    Event<const LevelClear&, int, int, int> onPuzzlePrevClear;
    Event<const LevelClear&, int> onPuzzleClear;  // With the moves made.
    Event<> onTrialClear;                         // A level that was only tried.
    Event<> onPuzzlePrevFail;
    Event<GameOver> onPuzzleFail;
    Event<int, bool> onRemainCount;  // The moves left, and whether some were added.
    Event<const ScoreInfo&> onScore;
    Event<UseItem> onUseItem;
    Event<int> onTouchCount;
    Event<bool> onToggleIsSkippable;
    Event<> onComposesItemMatch;
    Event<BlockColor> onCollectBlockEvent;
    Event<int> onFillPantryEvent;  // No level has a pantry yet.
    Event<const PlacedBooster&> onPlaceBooster;
    Event<const MadeItem&> onCreateBlockItem;
    Event<const MadeItem&> onMergeBlockItem;
    Event<int> onMatch;         // Size of a group that makes an item.
    Event<int> onRemainedMove;  // Moves left at the clear.
};
inline PuzzleCtrlEventHandler PuzzleCtrlEventHandler::played, PuzzleCtrlEventHandler::solved;
inline const PuzzleCtrlEventHandler PuzzleCtrlEventHandler::unheard;

}  // namespace quillow
