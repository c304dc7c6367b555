// The words of the board: kinds, colours, states and outcomes. Level data stores the numbers.
#pragma once
#include "foundation/LevelData.h"

namespace quillow {

enum class BlockType {
    NONE,  // The cell stays empty.
    NORMAL,
    ITEM,     // Its detail is a BlockItem.
    SINKER,   // BlockSinker
    BLOCKER,  // BlockBlocker
    WATER,
    EMPTYWATER,
    ITEMBOX,  // BlockItemBox
    ROCKET,   // BlockRocket: a bottle that collects crushed blocks and then shoots.
};

// RANDOM draws a colour when the block comes to the board.
enum class BlockColor { RANDOM, BLUE, RED, PINK, YELLOW, GREEN, ORANGE, COUNT };
constexpr int colorCount = int(BlockColor::COUNT) - 1;  // Rates and missions know these six, from BLUE on.

// On a normal block: the item that its group would make.
enum class BlockItem {
    NONE,
    COL,
    ROW,
    BOMB,
    POP,
    COLROW,
    BIGCOLROW,  // Bomb and rocket
    BIGBOMB,
    EXTENDCOLROW,  // POP and rocket
    EXTENDBOMB,    // POP and bomb
    BIGPOP,
};
constexpr bool IsExtension(BlockItem item)  // It turns the blocks of its colour into items.
{
    return item == BlockItem::EXTENDCOLROW || item == BlockItem::EXTENDBOMB;
}

enum class BlockItemBox { NONE, FreeBooster };
enum class BlockSinker { ARRIVE, SQUARE_ARRIVE, BIGSINKER_NEIGHBOR, BALLOON_SINKER };
enum class BlockRocket { UP, RIGHT, DOWN, LEFT, NEIGHBOR };

// FIX: it doesn't fall. AROUND: crushes beside it hit it; ITEMMATCH: only items do. SQUARE is 2x2 cells, RECT is 2x1;
// their other cells than the lower left one are the kind's NEIGHBOR.
enum class BlockBlocker {
    NONE = -1,
    AROUND = 0,                   // Chocoball
    FIX_LIFE3_AROUND = 1,         // Biscuit
    ITEMMATCH = 2,                // Small cake
    FIX_AROUND_VIRUS = 3,         // Sugar cloud, which spreads
    LIFE2_AROUND = 8,             // Muffin
    FIX_LIFE8_SQUARE_AROUND = 9,  // Tray of macarons
    FIX_LIFE8_SQUARE_AROUND_NEIGHBOR = 10,
    COLOR_FIX_AROUND = 11,               // Biscuit with icing
    FIX_NOLIFE_AROUND_COLLECT = 12,      // Toaster
    CHANGE_LIFE2_AROUND = 13,            // Pudding
    LIFE3_AROUND = 14,                   // Egg
    AROUND_SWITCHING_CLOSE = 16,         // Strawberry behind its leaf
    AROUND_SWITCHING_OPEN = 17,          // Strawberry
    COLOR_AROUND = 19,                   // Chocoball with icing
    LIFE2_AROUND_DUALATTACK = 20,        // Oven
    COLOR_FIX_LIFE4_SQUARE_AROUND = 21,  // Crate of bottles
    COLOR_FIX_LIFE4_SQUARE_AROUND_NEIGHBOR = 22,
    FIX_LIFE3_SQUARE_ITEMMATCH = 25,  // Layer cake
    FIX_LIFE3_SQUARE_ITEMMATCH_NEIGHBOR = 26,
    MULTI_FIX_LIFE5_SQUARE_AROUND = 27,  // Crate of bottles in all colours
    MULTI_FIX_LIFE5_SQUARE_AROUND_NEIGHBOR = 28,
    FIX_ITEMMATCH = 29,                      // Block of ice
    MOVABLE_LIFE2_AROUND = 31,               // Honey pot
    FIX_LIFE4_AROUND = 32,                   // Waffle
    FIX_LIFE2_AROUND_DUALATTACK = 34,        // Butterfly biscuit
    COOKIE_HOUSE = 35,                       // Gingerbread house
    FIX_NOLIFE_POLYGON_AROUND_COLLECT = 36,  // Marshmallow
    FIX_NOLIFE_AROUND_SPAWNLAYER = 37,       // Bubble machine
    AROUND_SPAWNMULTILAYER = 38,             // Bubble gum
    FIX_NOLIFE_POLYGON_AROUND = 39,          // Doughnut board
    FIX_NOLIFE_AROUND_SPAWNPIECE = 40,       // Box of chocoballs
    LEMONADE = 41,                           // Jar, whose colour changes
    ICEPOP = 42,                             // Ice pop
    FRUIT_TRIFLE = 43,                       // Trifle
    PAPER_STAR = 44,                         // Cherries in ice
    FIX_LIFE2_RECT_AROUND = 45,              // Board with two cookies
    FIX_LIFE2_RECT_AROUND_NEIGHBOR = 46,
};

// Where the other cell of a 2x1 piece lies: to the right or above. Both cells keep it in their colour.
enum class RECT_DIRECTION { ROW, COL };

enum class LayerType {
    NONE = 0,
    FIX_MATCH_COVER = 1,   // A bubble.
    EMPTY = 3,             // Not part of the board.
    FIX_AROUND_COVER = 7,  // A cage.
    FOODCOVER = 8,         // One cell of an area that collects blocks of its colour.
};

enum class SpawnColor { DEFAULT, BY_RATE };
enum class MissionType { NONE, PIECE, LAYER };

enum class BlockStatus {
    NONE,
    DESTROY,  // Its hit is on the way; nothing else reaches it.
    DISABLE,  // Hidden under a food cover.
};
enum class BlockAction { ACTION, NONACTION };  // Whether it takes part in what blockers do after this turn.
enum class MoveDirectionType { NONE, DOWN, SWAP };
enum class LayerStatus { NONE, DESTROY };
enum class LayerAction { NONE, BUBBLE };                        // A bubble is flying there.
enum class CloudDirectionType { NONE, DOWN, UP, LEFT, RIGHT };  // The side from which a cloud spreads.

enum class UseItem { NONE, DRILL, ROW, COL, SHUFFLE, BOOSTER_COLROW = 6, BOOSTER_BOMB, BOOSTER_POP };
enum class BoosterType { NONE, ITEM, VIDEO, ITEMBOX };  // Bought, won by a video, or in the free box.
enum class GameOver { TOUCHLIMIT = 0, NOTOUCHBLOCK = 2, EXITGAME = 3, CLEAR = 4 };

// The result of a play so far.
struct ScoreInfo {
    int score = 0;
    int star = 0;
    int touchCount = 0;
    int remainCount = 0;  // Moves left.
};

// The kind of a block, whatever its colour and life: `block == BlockBlocker::LEMONADE`, `info ==
// BlockKind(BlockType::NORMAL)`.
struct BlockKind {
    BlockType type = BlockType::NONE;
    int detail = 0;

    constexpr BlockKind(BlockType type, int detail = 0) : type(type), detail(detail) {}
    constexpr BlockKind(BlockItem item) : BlockKind(BlockType::ITEM, int(item)) {}
    constexpr BlockKind(BlockSinker sinker) : BlockKind(BlockType::SINKER, int(sinker)) {}
    constexpr BlockKind(BlockBlocker blocker) : BlockKind(BlockType::BLOCKER, int(blocker)) {}
    constexpr BlockKind(BlockRocket rocket) : BlockKind(BlockType::ROCKET, int(rocket)) {}
    constexpr BlockKind(BlockItemBox box) : BlockKind(BlockType::ITEMBOX, int(box)) {}
    BlockKind(const BlockInfo& info) : BlockKind(info.blockType, info.detailType) {}
    constexpr bool operator==(const BlockKind&) const = default;
};

inline BlockInfo MakeBlock(BlockKind kind, int life = 0, BlockColor color = BlockColor::RANDOM)
{
    return BlockInfo(kind.type, kind.detail, life, color);
}

}  // namespace quillow
