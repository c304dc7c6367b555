/*
 * Tells how a kind of block is hit, counted, drawn and heard, from one constant table. The first
 * question makes AllKinds build an Index, which copies the table, derives a row for the other
 * cells of each larger piece through NeighborOf, and then files pointers to the rows by type and
 * detail. Get, IsKnown and All read that same index, and OtherCells takes the shape from the row
 * that Get finds. Nothing changes the rows after that, so references to them stay good while the
 * program runs. A kind without a row is no error: Get answers with defaults.
 */
#include "board/BlockKinds.h"

#include <algorithm>

#include "board/rules/LargePieces.h"
#include "board/rules/SingleCells.h"
#include "board/rules/Sinkers.h"
#include "board/rules/Spawners.h"
#include "engine/data/EnumName.h"

namespace quillow {
namespace {

// A bottle's head in one of its four directions.
constexpr KindRow Bottle(BlockRocket direction)
{
    // The four heads differ in nothing but their kind; on which side the second cell lies comes
    // later from the detail, in OtherCells. As the other values are shared, the four NEIGHBOR rows
    // that NeighborOf derives from them are alike, and it doesn't matter which of them the index
    // keeps. Columns left out here, such as points and scores, have the defaults of KindRow. Those
    // given must stand in the order of the struct, as C++ demands of designated initializers.
    return {.kind = direction,
            .shape = PieceShape::Bottle,
            .neighbor = BlockRocket::NEIGHBOR,
            .takesItems = false,
            .isFixed = true,
            .takesBubble = false,
            .feelsTouch = false,
            .counts = OnHit::Never,
            .rule = Rule<ColorFixNolifeRectCollectRocketCtrl>,
            .sprite = "ColorFixNolifeRectCollectRocket_{letter}|ColorFixNolifeRectCollectRocket_dummy",
            .missionSprite = "",
            .view = "ColorFixNolifeRectCollectRocket",
            .sounds = {"rocketicecollection", "rocketicepang", "rocketiceshoot"}};
}

// clang-format off
constexpr KindRow table[] = {
    { .kind = BlockType::NORMAL, .name = "normalBlock", .drawsColor = true, .points = 10, .rule = Rule<NormalCtrl>,
      .sprite = "block_{color}_{theme}|block_gray", .missionSprite = "block_{color}_{theme}", .crush = "NormalCrash",
      .sounds = {"block1", "block2", "block3"}, .flight = {IconWay::Swing} },
    { .kind = BlockType::WATER },
    { .kind = BlockType::EMPTYWATER },
    { .kind = BlockItemBox::FreeBooster,
      .sprite = "freebooster", .crush = "ItemBox" },

    // --- Items: what they do when they go off is told where they are fired.
    { .kind = BlockItem::COL, .name = "col", .points = 200, .rule = Rule<OneHitCtrl>,
      .sprite = "linebreaker_col", .view = "ColItem", .crush = "RocketCrash", .sounds = {"firerocket"} },
    { .kind = BlockItem::ROW, .name = "row", .points = 200, .rule = Rule<OneHitCtrl>,
      .sprite = "linebreaker_row", .view = "RowItem", .crush = "RocketCrash", .sounds = {"firerocket"} },
    { .kind = BlockItem::BOMB, .name = "bomb", .rule = Rule<OneHitCtrl>,
      .sprite = "bomb", .view = "BombItem", .crush = "BombCrash", .sounds = {"bomb"} },
    { .kind = BlockItem::POP, .name = "pop", .drawsColor = true, .points = 1000, .rule = Rule<OneHitCtrl>,
      .sprite = "rainbow_{letter}", .view = "PopItem", .sounds = {"crystal"} },
    { .kind = BlockItem::COLROW, .name = "colrow", .points = 600, .rule = Rule<OneHitCtrl>, .crush = "RocketCrash",
      .sounds = {"firerocket"} },
    { .kind = BlockItem::BIGCOLROW, .name = "bigcolrow", .points = 1100, .rule = Rule<OneHitCtrl>,
      .crush = "BombRocketCrash", .sounds = {"bigfirerocket"} },
    { .kind = BlockItem::BIGBOMB, .name = "bigbomb", .points = 1000, .rule = Rule<OneHitCtrl>,
      .crush = "BombxBombCrash", .sounds = {"bigfirerocket", "bomb"} },
    { .kind = BlockItem::EXTENDCOLROW, .name = "extendcolrow", .points = 1300, .rule = Rule<OneHitCtrl>,
      .sprite = "rainbow_{letter}", .missionSprite = "rainbow" },
    { .kind = BlockItem::EXTENDBOMB, .name = "extendbomb", .points = 1500, .rule = Rule<OneHitCtrl>,
      .sprite = "rainbow_{letter}", .missionSprite = "rainbow" },
    { .kind = BlockItem::BIGPOP, .name = "bigpop", .points = 8000, .rule = Rule<OneHitCtrl>,
      .sounds = {"super_ceilingfan"} },

    // --- Sinkers and bottles
    { .kind = BlockSinker::ARRIVE, .name = "smallSinker", .takesItems = false, .points = 2500,
      .rule = Rule<ArriveSinkerCtrl>,
      .sprite = "ARRIVE", .missionSprite = "ARRIVE_m", .view = "ArriveSinker", .sounds = {"sinker"},
      .flight = {.way = IconWay::Rise, .sound = 0} },
    { .kind = BlockSinker::SQUARE_ARRIVE, .name = "bigSinker", .shape = PieceShape::Square,
      .neighbor = BlockSinker::BIGSINKER_NEIGHBOR, .takesItems = false, .takesBubble = false, .points = 10000,
      .rule = Rule<ArriveSinkerCtrl>,
      .sprite = "SQUARE_ARRIVE", .missionSprite = "SQUARE_ARRIVE_m", .view = "SquareArriveSinker",
      .sounds = {"sinker"}, .flight = {.way = IconWay::Rise, .sound = 0} },
    { .kind = BlockSinker::BALLOON_SINKER, .name = "balloonSinker", .points = 2500,
      .sprite = "sinker_balloon", .missionSprite = "sinker_balloon_m", .sounds = {"sinker"},
      .flight = {.way = IconWay::Rise, .sound = 0} },
    Bottle(BlockRocket::UP),
    Bottle(BlockRocket::RIGHT),
    Bottle(BlockRocket::DOWN),
    Bottle(BlockRocket::LEFT),

    // --- Blockers of one cell
    { .kind = BlockBlocker::AROUND, .name = "chocoball", .around = AroundHit::Any,
      .sprite = "AROUND", .missionSprite = "AROUND_m", .crush = "ChocoballCrash", .sounds = {"chocoball"} },
    { .kind = BlockBlocker::COLOR_AROUND, .name = "color_chocoball", .drawsColor = true,
      .around = AroundHit::SameColor,
      .sprite = "COLOR_AROUND_{letter}|COLOR_AROUND_m", .crush = "ChocoballCrash", .sounds = {"chocoball"} },
    { .kind = BlockBlocker::COLOR_FIX_AROUND, .name = "color_biscuit", .drawsColor = true,
      .around = AroundHit::SameColor, .isFixed = true,
      .sprite = "COLOR_FIX_AROUND_{letter}|COLOR_FIX_AROUND_m", .crush = "PostBoxCrash", .sounds = {"parcel1"} },
    { .kind = BlockBlocker::FIX_LIFE3_AROUND, .name = "biscuit", .around = AroundHit::Any, .isFixed = true,
      .sprite = "FIX_LIFE3_AROUND_{0..2}", .missionSprite = "FIX_LIFE3_AROUND_m", .view = "FixLife3AroundBlocker",
      .crush = "PostBoxCrash", .sounds = {"parcel1", "parcel2", "parcel3"} },
    { .kind = BlockBlocker::FIX_LIFE4_AROUND, .name = "waffle", .around = AroundHit::Any,
      .sprite = "FIX_LIFE4_AROUND_{0..3}", .missionSprite = "FIX_LIFE4_AROUND_m", .view = "FixLife4AroundBlocker",
      .crush = "WaffleCrash", .sounds = {"line"}, .flight = {.way = IconWay::Hop, .sound = 0} },
    { .kind = BlockBlocker::LIFE3_AROUND, .name = "egg", .around = AroundHit::Any,
      .sprite = "LIFE3_AROUND_{0..2}", .missionSprite = "LIFE3_AROUND_m", .crush = "AppleCrash", .sounds = {"apple"},
      .flight = {IconWay::Hop} },
    { .kind = BlockBlocker::FRUIT_TRIFLE, .name = "fruit_trifle", .around = AroundHit::Any, .isFixed = true,
      .sprite = "blocker_around_fruittrifle_{0..3}", .missionSprite = "blocker_around_fruittrifle_0",
      .crush = "TrifleCrash", .sounds = {"trifle"}, .flight = {IconWay::Hop} },
    { .kind = BlockBlocker::LEMONADE, .name = "lemonade", .drawsColor = true, .changesColor = true,
      .around = AroundHit::SameColor,
      .sprite = "blocker_around_lemonade_{letter}|blocker_around_lemonade_m", .view = "Lemonade", .crush = "NeonCrash",
      .sounds = {"slush_break"} },
    { .kind = BlockBlocker::LIFE2_AROUND, .name = "muffin", .around = AroundHit::Any, .scores = OnHit::Every,
      .icon = {.delay = 0.5f},
      .sprite = "LIFE2_AROUND_{0..1}", .missionSprite = "LIFE2_AROUND_m", .view = "Life2AroundBlocker",
      .lastCrush = "MuffinCrash", .sounds = {"fish_create", "fishbowl_earn"}, .flight = {IconWay::Swing} },
    { .kind = BlockBlocker::AROUND_SWITCHING_CLOSE, .name = "strawberryclose", .takesItems = false,
      .counts = OnHit::Never,
      .sprite = "AROUND_SWITCHING_CLOSE", .missionSprite = "", .view = "AroundSwitchingBlocker", .sounds = {"acorn"},
      .flight = {IconWay::Swing} },
    { .kind = BlockBlocker::AROUND_SWITCHING_OPEN, .name = "strawberryopen", .around = AroundHit::Any,
      .sprite = "AROUND_SWITCHING_OPEN", .missionSprite = "AROUND_SWITCHING_OPEN_m", .view = "AroundSwitchingBlocker",
      .crush = "StrawberryCrash", .sounds = {"acorn", "cherry_match"}, .flight = {IconWay::Hop} },
    { .kind = BlockBlocker::ITEMMATCH, .name = "small_cake", .points = 1000, .rule = Rule<OneHitCtrl>,
      .sprite = "ITEMMATCH", .missionSprite = "ITEMMATCH_m", .crush = "CakeSmallCrash", .sounds = {"slush_break"} },
    { .kind = BlockBlocker::FIX_ITEMMATCH, .name = "icebox", .isFixed = true, .points = 1000,
      .sprite = "FIX_ITEMMATCH", .missionSprite = "FIX_ITEMMATCH_m", .crush = "IceBoxCrash", .sounds = {"ring"},
      .flight = {IconWay::Hop} },
    { .kind = BlockBlocker::FIX_AROUND_VIRUS, .name = "cloud", .around = AroundHit::Any, .isFixed = true,
      .rule = Rule<FixAroundVirusBlockerCtrl>,
      .sprite = "FIX_AROUND_VIRUS", .missionSprite = "FIX_AROUND_VIRUS_m", .crush = "CloudCrash",
      .sounds = {"smoke_create", "smoke_destroy"} },
    { .kind = BlockBlocker::MOVABLE_LIFE2_AROUND, .name = "honeyjar", .around = AroundHit::Any,
      .rule = Rule<MovableLife2AroundBlockerCtrl>,
      .sprite = "MOVABLE_LIFE2_AROUND_{0..1}", .missionSprite = "MOVABLE_LIFE2_AROUND_m",
      .view = "MovableLife2AroundBlocker", .crush = "HoneyjarCrash", .sounds = {"easel_break", "easel_match"},
      .flight = {.way = IconWay::Hop, .hop = 1} },
    { .kind = BlockBlocker::PAPER_STAR, .name = "cherry_ice_cube", .around = AroundHit::Any,
      .rule = Rule<CherryIceCubeCtrl>,
      .sprite = "blocker_around_paperstar_{0..1}", .missionSprite = "blocker_around_paperstar_0", .view = "PaperStar",
      .crush = "PaperStarCrash", .sounds = {"paperstar_match", "paperstar_earn"},
      .flight = {.way = IconWay::Hop, .hop = 0.8f, .sound = 1} },
    { .kind = BlockBlocker::LIFE2_AROUND_DUALATTACK, .name = "oven", .around = AroundHit::Any,
      .rule = Rule<DualattackBlockerCtrl>,
      .sprite = "LIFE2_AROUND_DUALATTACK_{0..1}", .missionSprite = "LIFE2_AROUND_DUALATTACK_m",
      .view = "Life2AroundDualattackBlocker", .lastCrush = "FlytrapCrash",
      .sounds = {"lantern_earn", "moodlight_color"}, .flight = {IconWay::Hop} },
    { .kind = BlockBlocker::FIX_LIFE2_AROUND_DUALATTACK, .name = "butterfly_cookie", .around = AroundHit::Any,
      .isFixed = true, .scores = OnHit::Never, .rule = Rule<DualattackBlockerCtrl>,
      .sprite = "FIX_LIFE2_AROUND_DUALATTACK_{0..1}", .missionSprite = "FIX_LIFE2_AROUND_DUALATTACK_m",
      .view = "FixLife2AroundDualattackBlocker", .lastCrush = "CrystalBallCrash",
      .sounds = {"airUP", "airDown", "airGet"}, .flight = {IconWay::Hop} },
    { .kind = BlockBlocker::CHANGE_LIFE2_AROUND, .name = "pudding", .around = AroundHit::Any,
      .rule = Rule<ChangeLife2AroundBlockerCtrl>,
      .sprite = "CHANGE_LIFE2_AROUND_{letter}_{0..1}", .view = "ChangeLife2AroundBlocker",
      .sounds = {"moodlight_color", "moodlight_match"}, .flight = {IconWay::Hop} },
    { .kind = BlockBlocker::ICEPOP, .name = "icepop", .growsTogether = true, .around = AroundHit::Any, .isFixed = true,
      .takesBubble = false, .feelsTouch = false, .scores = OnHit::Never, .rule = Rule<IcePopCtrl>,
      .missionSprite = "GummyFish_m", .view = "IcePop", .sounds = {"donutboard", "acorn"} },
    { .kind = BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, .name = "billboard", .growsTogether = true,
      .around = AroundHit::Any, .isFixed = true, .takesBubble = false, .feelsTouch = false, .scores = OnHit::Never,
      .counts = OnHit::Every, .rule = Rule<FixNolifePolygonAroundBlockerCtrl>,
      .sprite = "FIX_NOLIFE_POLYGON_AROUND", .missionSprite = "FIX_NOLIFE_POLYGON_AROUND_m",
      .view = "FixNolifePolygonAroundBlocker", .sounds = {"donutboard", "acorn", "toyairplane"},
      .flight = {IconWay::Airplane} },

    // --- Blockers that make something
    { .kind = BlockBlocker::FIX_NOLIFE_AROUND_COLLECT, .name = "toast", .around = AroundHit::Any, .isFixed = true,
      .takesBubble = false, .isSpawner = true, .counts = OnHit::Every, .icon = {.position = {0, 1.3f}, .delay = 0.93f},
      .rule = Rule<FixNolifeAroundCollectBlockerCtrl>,
      .sprite = "FIX_NOLIFE_AROUND_COLLECT_1", .missionSprite = "FIX_NOLIFE_AROUND_COLLECT_m",
      .view = "FixAroundCollectBlocker", .sounds = {"camera_flash"}, .flight = {IconWay::Swing} },
    { .kind = BlockBlocker::FIX_NOLIFE_POLYGON_AROUND_COLLECT, .name = "marshmallow", .drawsColor = true,
      .around = AroundHit::Any, .isFixed = true, .takesBubble = false, .isSpawner = true, .scores = OnHit::Never,
      .counts = OnHit::Every, .icon = {.position = {0, -0.4f}}, .rule = Rule<FixNolifePolygonAroundCollectCtrl>,
      .sprite = "FIX_NOLIFE_POLYGON_AROUND_COLLECT_0", .missionSprite = "FIX_NOLIFE_POLYGON_AROUND_COLLECT_m",
      .view = "FixNolifePolygonAroundCollectBlocker", .sounds = {"accordion_match", "accordian_break"},
      .flight = {IconWay::Squeeze} },
    { .kind = BlockBlocker::FIX_NOLIFE_AROUND_SPAWNPIECE, .around = AroundHit::Any, .isFixed = true,
      .takesBubble = false, .isSpawner = true, .counts = OnHit::Never,
      .rule = Rule<FixNolifeAroundSpawnpieceBlockerCtrl>,
      .view = "FixNolifeAroundSpawnpieceBlocker", .sounds = {"chocoballbox", "chocoballarrive"} },
    { .kind = BlockBlocker::FIX_NOLIFE_AROUND_SPAWNLAYER, .around = AroundHit::Any, .isFixed = true,
      .takesBubble = false, .isSpawner = true, .counts = OnHit::Never,
      .rule = Rule<FixNolifeAroundSpawnlayerBlockerCtrl>,
      .sprite = "FIX_NOLIFE_AROUND_SPAWNLAYER_OPEN", .missionSprite = "", .view = "FixNolifeAroundSpawnlayerBlocker",
      .sounds = {"handwasher_match", "handwasher_make", "handwasher_off"} },
    { .kind = BlockBlocker::AROUND_SPAWNMULTILAYER, .name = "bubble_gum", .around = AroundHit::Any,
      .scores = OnHit::Never, .rule = Rule<AroundSpawnmultilayerBlockerCtrl>,
      .sprite = "AROUND_SPAWNMULTILAYER", .view = "AroundSpawnmultilayerBlocker", .crush = "BathCrash" },
    { .kind = BlockBlocker::COOKIE_HOUSE, .around = AroundHit::Any, .counts = OnHit::Never,
      .rule = Rule<CookieHouseCtrl>,
      .sprite = "lamp_{0..2}", .missionSprite = "lamp_0", .crush = "CookieHouseCrash", .sounds = {"gingerbread"} },

    // --- Blockers of several cells
    { .kind = BlockBlocker::FIX_LIFE2_RECT_AROUND, .name = "cookieboard", .shape = PieceShape::Rect,
      .neighbor = BlockBlocker::FIX_LIFE2_RECT_AROUND_NEIGHBOR, .greatestLife = 1, .around = AroundHit::Any,
      .isMultiHit = true, .isFixed = true, .takesBubble = false, .counts = OnHit::Every,
      .rule = Rule<FixLife2RectAroundBlockerCtrl>,
      .missionSprite = "FIX_LIFE2_RECT_AROUND_m", .view = "FixLife2RectAroundBlocker",
      .sounds = {"mugleg_earn", "mugleg"}, .flight = {IconWay::Turn} },
    { .kind = BlockBlocker::FIX_LIFE8_SQUARE_AROUND, .name = "macaroon", .shape = PieceShape::Square,
      .neighbor = BlockBlocker::FIX_LIFE8_SQUARE_AROUND_NEIGHBOR, .around = AroundHit::Any, .isMultiHit = true,
      .isFixed = true, .takesBubble = false, .points = 250, .scores = OnHit::Every, .counts = OnHit::Every,
      .rule = Rule<SquareBlockerCtrl>,
      .sprite = "FIX_LIFE8_SQUARE_AROUND_m", .view = "FixLife8SquareAroundBlocker", .crush = "AcornCrash",
      .lastCrush = "MacaronHouseCrash", .sounds = {"book_match", "box"} },
    { .kind = BlockBlocker::COLOR_FIX_LIFE4_SQUARE_AROUND, .name = "colorpotion", .shape = PieceShape::Square,
      .neighbor = BlockBlocker::COLOR_FIX_LIFE4_SQUARE_AROUND_NEIGHBOR, .around = AroundHit::SameColor,
      .isFixed = true, .takesBubble = false, .points = 250, .scores = OnHit::Every, .counts = OnHit::Every,
      .icon = {.size = 1.2f}, .rule = Rule<SquareBlockerCtrl>,
      .sprite = "COLOR_FIX_LIFE4_SQUARE_AROUND_{letter}",
      .missionSprite = "COLOR_FIX_LIFE4_SQUARE_AROUND_{letter}|COLOR_FIX_LIFE4_SQUARE_AROUND_m",
      .view = "ColorFixLife4SquareAroundBlocker", .crush = "MushroomCrash", .lastCrush = "MushroomHouseCrash",
      .flight = {IconWay::Hop} },
    { .kind = BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND, .name = "slush_box", .shape = PieceShape::Square,
      .neighbor = BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND_NEIGHBOR, .leastLife = 3, .greatestLife = 4,
      .around = AroundHit::Any, .isFixed = true, .takesBubble = false, .points = 1000,
      .counts = OnHit::Every, .rule = Rule<MultiFixLife5SquareAroundBlockerCtrl>,
      .sprite = "MULTI_FIX_LIFE5_SQUARE_AROUND",
      .missionSprite = "COLOR_FIX_LIFE4_SQUARE_AROUND_{letter}|MULTI_FIX_LIFE5_SQUARE_AROUND_m",
      .view = "MultiFixLife5SquareAroundBlocker", .sounds = {"closet_match", "box"}, .flight = {IconWay::Hop} },
    { .kind = BlockBlocker::FIX_LIFE3_SQUARE_ITEMMATCH, .name = "bigcake", .shape = PieceShape::Square,
      .neighbor = BlockBlocker::FIX_LIFE3_SQUARE_ITEMMATCH_NEIGHBOR, .isFixed = true, .takesBubble = false,
      .points = 5000, .rule = Rule<SquareBlockerCtrl>,
      .sprite = "FIX_LIFE3_SQUARE_ITEMMATCH_{0..2}", .missionSprite = "FIX_LIFE3_SQUARE_ITEMMATCH_m",
      .view = "FixLife3SquareItemmatchBlocker", .lastCrush = "CakeBigCrash",
      .sounds = {"birdcage_match", "birdcage_destroy", "parrot"} },
};
// clang-format on
static_assert(std::ranges::all_of(table,
                                  [](const KindRow& row) {
                                      // Both sides must be true or both false. NORMAL passes with
                                      // Single and no neighbour, SQUARE_ARRIVE with Square and a
                                      // neighbour. A Square row that forgets its neighbour gives
                                      // false == true and stops the build; otherwise Index would
                                      // derive no row for its other cells, and they would follow
                                      // the plain defaults.
                                      return (row.shape == PieceShape::Single) == (row.neighbor == BlockType::NONE);
                                  }),
              "A piece of several cells, and no other, names the kind of its other cells: neighbor");

// The other cells of a piece behave as its root does, but have no life, no points and no look of their own.
KindRow NeighborOf(const KindRow& root)
{
    // Starts from a full copy, so a column added to KindRow passes from the root to its other
    // cells unless it is reset below. For FIX_LIFE8_SQUARE_AROUND this hands on around,
    // isMultiHit, takesBubble and the rule. The shape and the neighbour are copied too, so a
    // derived row still says Square and names its own kind as neighbour; isPart is what tells it
    // from a root.
    KindRow row = root;
    row.kind = root.neighbor;
    // Fixed even where the root is not. SQUARE_ARRIVE leaves isFixed at false and falls, while its
    // BIGSINKER_NEIGHBOR cells are fixed; if they fell by themselves, the piece could come apart.
    row.isPart = row.isFixed = true;  // The root takes them along when it falls.
    row.drawsColor = false;
    // Overrides roots that count, such as FIX_LIFE8_SQUARE_AROUND with OnHit::Every, so that a
    // piece of four cells is counted for its mission through the root alone.
    row.counts = OnHit::Never;
    // The name is the key under which points are tuned. Kept here, it would stand for two kinds at
    // once.
    row.name = nullptr;
    row.sprite = "whiteBoxPlayScene";
    // Empty and not null: null would mean that the mission shows the same picture as the board.
    row.missionSprite = "";
    // Without a view, BlockLook::SetData fetches no object from the pool for these cells. If the
    // view were kept, a Square piece would get its whole look four times, once in each cell. The
    // two crush effects go for the same reason, since the root has them already.
    row.view = row.crush = row.lastCrush = nullptr;
    return row;
}

// Rows by type and detail, so that a look-up is two steps.
class Index {
public:
    // Works in two passes, and the order matters. The first lets `rows` grow, and a vector that
    // grows may move its elements; the second stores pointers to them, which would dangle if any
    // row were added later. So nothing may be added to `rows` once the second pass has begun.
    Index()
    {
        // Goes over the table and not over `rows`: derived rows have a neighbour as well, so a
        // loop over the growing vector would derive rows from them again without end.
        for (const KindRow& row : table) {
            rows.push_back(row);
            // The derived row comes right after its root. The six large sinkers and blockers and
            // the four bottles add ten rows in this way, four of them for the one kind
            // BlockRocket::NEIGHBOR.
            if (row.neighbor != BlockType::NONE) rows.push_back(NeighborOf(row));
        }
        for (const KindRow& row : rows) {
            // The type is used as an index without a check, so ROCKET has to remain the highest
            // type that has a row. A new type behind it needs a longer byType.
            auto& details = byType[size_t(row.kind.type)];
            // Only ever lengthens the list, and fills the gaps with null. Detail 5 in an empty
            // list makes six places, of which 0 to 4 are null; detail 2 after it leaves the length
            // at six. Without the max, that second row would cut the list to three and lose the
            // first.
            details.resize(std::max(details.size(), size_t(row.kind.detail) + 1));
            // Where two rows have the same kind, the later one wins without a word. That is
            // harmless for the four alike rows of a bottle's second cell, but a kind entered twice
            // in the table by mistake would hide its first row.
            details[size_t(row.kind.detail)] = &row;
        }
    }
    // Gives null for a kind without a row, in three cases: the type lies beyond byType, the detail
    // lies beyond the list of its type, or it falls into a gap between details that have rows.
    // Both numbers are compared as size_t, so a negative one becomes huge and ends as null too,
    // instead of reading before the start.
    const KindRow* Find(BlockKind kind) const
    {
        if (size_t(kind.type) >= byType.size()) return nullptr;
        const auto& details = byType[size_t(kind.type)];
        return size_t(kind.detail) < details.size() ? details[size_t(kind.detail)] : nullptr;
    }

    // Owns the rows to which byType points. A copy of an Index would still point into the rows of
    // the first one, which is why there is a single object, handed out by reference.
    std::vector<KindRow> rows;

private:
    std::array<std::vector<const KindRow*>, size_t(BlockType::ROCKET) + 1> byType;
};

const Index& AllKinds()
{
    // Built at the first call and not at program start, so code that runs while other globals are
    // being set up can ask already. C++ also sees to it that threads which come here together get
    // one finished index.
    static const Index index;
    return index;
}

}  // namespace

// Always returns a usable row, so callers need no check. A BlockInfo may be passed as well, as
// OtherCells does; it is turned into its kind.
const KindRow& BlockKinds::Get(BlockKind kind)
{
    // Static because a reference to it is returned. It holds the defaults of KindRow: one cell,
    // 500 points, hit by items, not by crushes beside it, and it falls. Its own kind is NONE, so
    // the kind that was asked for can't be read back from it. Use IsKnown to tell whether a row
    // was really there.
    static const KindRow otherwise{.kind = BlockType::NONE};
    const KindRow* row = AllKinds().Find(kind);
    return row ? *row : otherwise;
}

// True also for the derived kinds of a piece's other cells, and for rows that say nothing but
// their kind, such as WATER. For those Get gives the same values as for an unknown kind, apart
// from the kind itself.
bool BlockKinds::IsKnown(BlockKind kind)
{
    return AllKinds().Find(kind);
}

// In the order of the table, with derived rows among the others. Whoever walks through it has to
// expect rows with isPart set and no name, and BlockRocket::NEIGHBOR four times, once after each
// bottle's head.
std::span<const KindRow> BlockKinds::All()
{
    return AllKinds().rows;
}

std::string BlockKinds::DetailName(BlockKind kind)
{
    // Details are numbered anew in each enum, so the type has to choose the enum before the number
    // means anything. Types not listed give an empty string, ROCKET among them.
    switch (kind.type) {
        case BlockType::ITEM:
            return EnumName(BlockItem(kind.detail));
        case BlockType::SINKER:
            return EnumName(BlockSinker(kind.detail));
        case BlockType::BLOCKER:
            return EnumName(BlockBlocker(kind.detail));
        default:
            return {};
    }
}

// Offsets and not board cells: the caller adds the cell of the root. For a Square at [3,4] they
// lead to [4,4], [3,5] and [4,5]. Nothing checks whether these lie on the board.
std::vector<Point> BlockKinds::OtherCells(const BlockInfo& root)
{
    const KindRow& kind = Get(root);
    // Has to come before the switch, since the row of a part still has the shape of its root.
    // Without this line, each part of a Square would claim three more cells as if it were a root.
    if (kind.isPart) return {};
    switch (kind.shape) {
        case PieceShape::Square:
            return {{1, 0}, {0, 1}, {1, 1}};
        case PieceShape::Rect:
            // A Rect keeps its direction in the field for the colour, so changing that field turns
            // the piece. ROW puts the second cell at {1, 0}, and whatever else stands there puts
            // it at {0, 1}. For the same reason the row of a Rect must not set drawsColor: a drawn
            // colour would be read as a direction.
            return {RECT_DIRECTION(root.blockColor) == RECT_DIRECTION::ROW ? Point{1, 0} : Point{0, 1}};
        case PieceShape::Bottle: {
            constexpr std::array<Point, 4> tails{{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};  // By BlockRocket.
            // Read without a check, so the details of the four heads must be 0 to 3, in the order
            // of `tails`. NEIGHBOR has the shape Bottle as well but never gets here, because
            // isPart has already sent it back.
            return {tails[size_t(root.detailType)]};
        }
        // Kinds that grow together, such as ICEPOP, are Single too and get an empty list: their
        // shape comes from neighbours on the board, which the record of one block can't tell.
        case PieceShape::Single:
            break;
    }
    return {};
}

}  // namespace quillow
