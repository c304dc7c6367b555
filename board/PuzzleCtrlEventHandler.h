#pragma once
#include "board/BlockTypes.h"
#include "engine/scene/Event.h"

namespace quillow {

// What happens in a level, for the page around it, tools and analytics. Events are raised inside the step they tell of.
class PuzzleCtrlEventHandler {
public:
    static inline Event<> onLoadLevel;
    static inline Event<> onPuzzleStart;
    static inline Event<> onMissionSuccess;
    // The score, moves added by continues, moves made and moves left.
    static inline Event<const ScoreInfo&, int, int, int> onPuzzlePrevClear;
    static inline Event<const ScoreInfo&, int> onPuzzleClear;  // With the moves made.
    static inline Event<> onPuzzlePrevFail;
    static inline Event<GameOver> onPuzzleFail;
    static inline Event<int, bool> onRemainCount;  // The moves left, and whether some were added.
    static inline Event<const ScoreInfo&> onScore;
    static inline Event<UseItem> onUseItem;
    static inline Event<int> onTouchCount;
    static inline Event<bool> onToggleIsSkippable;
    static inline Event<> onComposesItemMatch;
    static inline Event<BlockColor> onCollectBlockEvent;
    static inline Event<int> onMatch;         // Size of a group that makes an item.
    static inline Event<int> onRemainedMove;  // Moves left at the clear.
};

}  // namespace quillow
