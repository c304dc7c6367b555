// All that tells one kind of block from another: a row for each kind in BlockKinds.cpp, which says only what differs
// from the defaults here. What no column can say is a small class beside the other rules: see BlockCtrl.h.
#pragma once
#include <array>

#include "board/BlockCtrl.h"
#include "board/BlockTypes.h"
#include "board/DudeDadovConstant.h"

namespace quillow {

enum class PieceShape { Single, Square, Rect, Bottle };  // 1x1, 2x2 or 2x1 cells; a bottle's head says where it lies.

// What a crushed group does to the blocks beside it. A cage takes the hit for any block in it.
enum class AroundHit { None, Any, SameColor };

enum class CrushTime { EveryHit, LastHit };

struct KindRow {
    BlockKind kind;

    // --- Its cells
    PieceShape shape = PieceShape::Single;
    bool isNeighbor = false;               // The piece's life and look are in another cell, its root.
    BlockKind neighbor = BlockType::NONE;  // On a root: the kind of the other cells.
    int leastLife = 0, greatestLife = 99;
    bool drawsColor = false;  // Comes to the board with a colour by the level's rates when it has none.

    // --- What it takes part in
    AroundHit around = AroundHit::None;
    bool isMultiHit = false;  // A crush hits it once for each crushed block beside it.
    bool takesItems = true;   // Items, boosters and tools hit it.
    bool isFixed = false;     // Stays in its cell when blocks fall.
    bool takesBubble = true;  // A bubble may be put over it.
    bool isSpawner = false;   // Makes something whenever it is hit, and stays.
    bool feelsTouch = true;   // A tap that does nothing shakes it.

    // --- Look and sound
    const char* view = nullptr;   // The class and pool of a look of its own; else it is a plain picture.
    const char* crush = nullptr;  // The effect of a hit.
    CrushTime crushTime = CrushTime::EveryHit;

    int Score::* score = nullptr;
    const BlockCtrl& (*rule)() = Rule<DefaultCtrl>;
};

class BlockKinds {
public:
    static const KindRow& Get(BlockKind kind);  // A kind without a row follows the defaults.
    static bool IsKnown(BlockKind kind);
};

}  // namespace quillow
