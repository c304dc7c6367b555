#pragma once
#include <string_view>

#include "board/BlockTypes.h"
#include "engine/scene/Event.h"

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
class PuzzleCtrlEventHandler {
public:
    static inline Event<> onLoadLevel;
    static inline Event<> onPuzzleStart;
    static inline Event<const LevelClear&> onMissionSuccess;  // The last one is done: what was won is to be saved.
    // With moves added by going on, moves made and moves left.
    static inline Event<const LevelClear&, int, int, int> onPuzzlePrevClear;
    static inline Event<const LevelClear&, int> onPuzzleClear;  // With the moves made.
    static inline Event<> onTrialClear;                         // A level that was only tried.
    static inline Event<> onPuzzlePrevFail;
    static inline Event<GameOver> onPuzzleFail;
    static inline Event<int, bool> onRemainCount;  // The moves left, and whether some were added.
    static inline Event<const ScoreInfo&> onScore;
    static inline Event<UseItem> onUseItem;
    static inline Event<int> onTouchCount;
    static inline Event<bool> onToggleIsSkippable;
    static inline Event<> onComposesItemMatch;
    static inline Event<BlockColor> onCollectBlockEvent;
    static inline Event<int> onFillPantryEvent;  // No level has a pantry yet.
    static inline Event<const PlacedBooster&> onPlaceBooster;
    static inline Event<const MadeItem&> onCreateBlockItem;
    static inline Event<const MadeItem&> onMergeBlockItem;
    static inline Event<int> onMatch;         // Size of a group that makes an item.
    static inline Event<int> onRemainedMove;  // Moves left at the clear.
};

}  // namespace quillow
