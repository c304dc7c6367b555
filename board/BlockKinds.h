// All that tells one kind of block from another: a row for each kind in BlockKinds.cpp, which says only what differs
// from the defaults here. What no column can say is a small class in board/rules/.
#pragma once
#include <array>
#include <span>
#include <string>
#include <vector>

#include "board/BlockCtrl.h"
#include "board/BlockTypes.h"
#include "foundation/Point.h"

namespace quillow {

enum class PieceShape { Single, Square, Rect, Bottle };  // 1x1, 2x2 or 2x1 cells; a bottle's head says where it lies.

// What a crushed group does to the blocks beside it. A cage takes the hit for any block in it.
enum class AroundHit { None, Any, SameColor };

enum class OnHit { Last, Every, Never };

// How the icon of what was collected leaves the board for its mission. With None it is counted at once.
enum class IconWay { None, Swing, Rise, Hop, Turn, Airplane, Squeeze };
struct IconFlight {
    IconWay way = IconWay::None;
    float hop = 1.5f;  // Height in cells.
    int sound = -1;    // As it leaves: one of the kind's sounds.
};

struct KindRow {
    BlockKind kind;
    const char* name = nullptr;  // The designers' word for it, under which they tune its points. Without, it has none.

    // --- Its cells
    PieceShape shape = PieceShape::Single;
    BlockKind neighbor = BlockType::NONE;  // The kind of a piece's other cells. It gets its row from this one.
    bool isPart = false;                   // One of those: the life and the look of its piece are in the root.
    bool growsTogether = false;            // With neighbours of its kind, into one shape.
    int leastLife = 0, greatestLife = 100;
    bool drawsColor = false;    // Comes to the board with a colour by the level's rates when it has none.
    bool changesColor = false;  // Takes the level's next colour after each hit and each turn.

    // --- What it takes part in
    AroundHit around = AroundHit::None;
    bool isMultiHit = false;  // A crush hits it once for each crushed block beside it.
    bool takesItems = true;   // Items, boosters and tools hit it.
    bool isFixed = false;     // Stays in its cell when blocks fall.
    bool takesBubble = true;  // A bubble may be put over it.
    bool isSpawner = false;   // Makes something whenever it is hit, and stays.
    bool feelsTouch = true;   // A tap that does nothing shakes it.

    // --- What a hit brings
    int points = 500;  // DudeDadovConstant.json may have others. Stars count on them, also when no hit brings them.
    OnHit scores = OnHit::Last;
    OnHit counts = OnHit::Last;  // For missions.
    IconStart icon{};            // Of what is counted; its position is seen from the block.
    const BlockCtrl& (*rule)() = Rule<DefaultCtrl>;

    // --- Look and sound. Names of pictures are patterns: see BlockSpriteName.h.
    const char* sprite = "";
    const char* missionSprite = nullptr;  // None: the same.
    const char* view = nullptr;           // The class and pool of a look of its own; else it is a plain picture.
    // The effect of a hit: one of assets/particles/, "Burst" for a plain one. It plays the first of `sounds`, unless it
    // has a row in EffectKinds.cpp, which tells its own.
    const char* crush = nullptr;
    const char* lastCrush = nullptr;      // That of the last one, besides, and with the same sound.
    std::array<const char*, 3> sounds{};  // Played by number, by looks and effects.
    IconFlight flight{};
};

class BlockKinds {
public:
    static const KindRow& Get(BlockKind kind);  // A kind without a row follows the defaults.
    static bool IsKnown(BlockKind kind);
    static std::span<const KindRow> All();
    static std::string DetailName(BlockKind kind);  // "LEMONADE"; empty for a type that has no details.

    // Where the other cells of a piece lie, seen from its root.
    static std::vector<Point> OtherCells(const BlockInfo& root);
};

}  // namespace quillow
