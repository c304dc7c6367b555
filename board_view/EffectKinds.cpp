/*
 * Holds the table that says what each effect shows, and finds the row for an effect. The table is
 * built once, when first asked for: the rows written here come first, then plain ones for crush
 * names that no row covers yet, and at last the fallback. A search takes the first row whose name,
 * kind and life fit, so a narrow row must stand above a wider one of the same name. Particles are
 * loaded while the table is built, but tuned times are looked up whenever they are asked for, so a
 * row does not freeze them.
 */
#include "board_view/EffectKinds.h"

#include <algorithm>
#include <string_view>

#include "board/BlockKinds.h"
#include "board/BoardView.h"
#include "board/DudeDadovConstant.h"
#include "board/LayerKinds.h"
#include "engine/data/Log.h"
#include "engine/draw/ParticleEffect.h"

namespace quillow {
namespace {

// Picks one of the sounds of a kind, the first unless a number is given:
// SoundOf(BlockItem::BIGBOMB, 1) is the second one. A number that the kind does not have throws
// while the table is being built, so such a mistake in a row shows at the first effect of any name
// and not only when its own is played.
const char* SoundOf(BlockKind kind, size_t number = 0)
{
    return BlockKinds::Get(kind).sounds.at(number);
}

// Covers have a single sound, so there is no number here. The type of the argument chooses between
// the two functions, which lets rows for blocks borrow the sound of a cover, as BathCrash does.
const char* SoundOf(LayerType type)
{
    return LayerKinds::Get(type).sound;
}

// Whether a row is meant for this name and kind, whatever the life. ReadTable asks this before it
// adds a plain row, so a row for just one life is enough to keep the plain one out. It also keeps
// a kind whose crush and lastCrush are the same from getting two rows: the first one added already
// answers for the second name.
bool IsFor(const EffectRow& row, std::string_view name, BlockKind kind)
{
    // Compares the text of the names, not their addresses. A row without a kind serves all of
    // them: RocketCrash has a row for COL, one for ROW, and a last one that takes every other
    // kind.
    return row.name == name && (row.kind == BlockType::NONE || row.kind == kind);
}

// What is not listed here is a burst with the first sound of the kind that names it.
std::vector<EffectRow> ReadTable()
{
    using enum BlockBlocker;
    // Particles are called like their effect unless the row says otherwise.
    // clang-format off
    std::vector<EffectRow> table{
        // --- Tiles and items
        { .name = "NormalCrash", .rest = &Timing::normalCrashWaitingTime, .needsColor = true },
        { .name = "LandingPuff", .rest = 0.4 },
        { .name = "BlockGlow", .start = { .particles = "" }, .rest = 0.3, .place = EffectPlace::Follows },
        { .name = "ItemAppear", .rest = 0.7, .place = EffectPlace::Follows },
        { .name = "ItemBox", .start = { .state = "open", .particles = "", .sound = "reward_open" },
          .later = {{ .after = 0.4, .sound = "reward_open" },
                    { .after = 0.6, .particles = "ItemBox", .sound = "dailybox" }} },
        { .name = "BombCrash",
          .start = { .sound = SoundOf(BlockItem::BOMB), .pull = { .strength = -0.45f, .reach = 5 } },
          .rest = &Timing::bombCrashWaitingTime2, .keepsSize = true },
        { .name = "RocketCrash", .kind = BlockItem::COL, .start = { .state = "col", .sound = SoundOf(BlockItem::COL) },
          .rest = &Timing::rocketCrashWaitingTimeNoItem },
        { .name = "RocketCrash", .kind = BlockItem::ROW, .start = { .state = "row", .sound = SoundOf(BlockItem::ROW) },
          .rest = &Timing::rocketCrashWaitingTimeNoItem },
        { .name = "RocketCrash", .start = { .state = "colrow", .sound = SoundOf(BlockItem::COLROW) },
          .rest = &Timing::rocketCrashWaitingTimeNoItem },
        { .name = "BombRocketCrash",
          .start = { .state = "play", .particles = "", .sound = SoundOf(BlockItem::BIGCOLROW),
                     .pull = { .strength = 0.5f, .reach = 7, .seconds = 0.9 } },
          .later = {{ .after = &Timing::bombRocketCrashWaitingTime1, .state = "shot", .particles = "BombRocketCrash",
                      .sound = SoundOf(BlockItem::COLROW) }},
          .rest = &Timing::bombRocketCrashWaitingTime2 },
        { .name = "BombxBombCrash",
          .start = { .state = "play", .particles = "", .pull = { .strength = 0.65f, .reach = 9, .seconds = 1.4 } },
          .later = {{ .after = &Timing::bombXCrashWaitingTime1, .sound = SoundOf(BlockItem::BIGBOMB) },
                    { .after = &Timing::bombXCrashWaitingTime2, .particles = "BombxBombCrash",
                      .sound = SoundOf(BlockItem::BIGBOMB, 1), .pull = { .strength = -0.6f, .reach = 9 } }},
          .rest = &Timing::bombXCrashWaitingTime3 },
        { .name = "CubeDoubleCrash",
          .start = { .state = "appear", .particles = "", .sound = SoundOf(BlockItem::BIGPOP),
                     .pull = { .strength = 0.65f, .reach = 9, .seconds = 1.9 } },
          .later = {{ .after = &Timing::cubeDoubleCrashWaitingTime3, .particles = "CubeDoubleCrash" },
                    { .after = &Timing::cubeDoubleCrashWaitingTime1 }},
          .rest = &Timing::cubeDoubleCrashWaitingTime2 },
        { .name = "PopGathering",
          .start = { .state = "play", .particles = "", .pull = { .strength = 0.65f, .reach = 9, .seconds = 1.5 } },
          .rest = &Timing::cubeStateCrashWaitingTime },

        // --- Tools
        { .name = "DrillCrash", .start = { .state = "play", .particles = "" },
          .later = {{ .after = &Timing::defaultItemCrashWaitingTime1, .particles = "DrillCrash",
                      .sound = "item_hammer" }},
          .rest = &Timing::defaultItemCrashWaitingTime2, .place = EffectPlace::KeepsInside },
        { .name = "RollerCrash", .start = { .state = "play", .particles = "" }, .rest = 2.5,
          .place = EffectPlace::LeftOfRow },
        { .name = "ToolboxCrash", .start = { .state = "play", .particles = "" },
          .later = {{ .after = &Timing::toolboxShakeAnimStartDelay, .sound = "item_barrel2" }},
          .rest = 2, .place = EffectPlace::TopOfColumn },
        { .name = "MixerCrash", .start = { .state = "play", .particles = "", .sound = "item_wand" }, .rest = 3 },

        // --- Covers
        { .name = "BubbleCrash", .start = { .sound = SoundOf(LayerType::FIX_MATCH_COVER) },
          .rest = &Timing::bubbleCrashWaitingTime },
        { .name = "CageCrash", .start = { .sound = SoundOf(LayerType::FIX_AROUND_COVER) },
          .rest = &Timing::cageCrashWaitingTime },
        { .name = "FoodCoverCrash", .start = { .sound = "swish" } },

        // --- Blockers of one cell
        { .name = "ChocoballCrash", .kind = COLOR_AROUND,
          .start = { .particles = "ChocoballColorCrash", .sound = SoundOf(AROUND) },
          .rest = &Timing::hyarangeaCrashWaitingTime },
        { .name = "ChocoballCrash", .start = { .sound = SoundOf(AROUND) }, .rest = &Timing::hyarangeaCrashWaitingTime },
        { .name = "PostBoxCrash", .kind = COLOR_FIX_AROUND,
          .start = { .particles = "ParcelColorCrash", .sound = SoundOf(FIX_LIFE3_AROUND) },
          .rest = &Timing::brickCrashWaitingTime },
        { .name = "PostBoxCrash", .life = 2,
          .start = { .particles = "ParcelIcing", .sound = SoundOf(FIX_LIFE3_AROUND, 1) },
          .rest = &Timing::brickCrashWaitingTime, .awaitsImpact = true },
        { .name = "PostBoxCrash", .life = 1,
          .start = { .particles = "ParcelCrack", .sound = SoundOf(FIX_LIFE3_AROUND, 2) },
          .rest = &Timing::brickCrashWaitingTime, .awaitsImpact = true },
        { .name = "PostBoxCrash", .start = { .particles = "ParcelCrash", .sound = SoundOf(FIX_LIFE3_AROUND) },
          .rest = &Timing::brickCrashWaitingTime },
        { .name = "AppleCrash", .life = 0, .start = { .particles = "EggHatch", .sound = SoundOf(LIFE3_AROUND) },
          .later = {{ .sound = "swish", .volume = 0.8f }}, .rest = &Timing::appleCrashWaitingTime },
        { .name = "AppleCrash", .start = { .particles = "EggCrack", .sound = SoundOf(LIFE3_AROUND) },
          .rest = &Timing::appleCrashWaitingTime },
        { .name = "MuffinCrash", .start = { .state = "play", .sound = SoundOf(LIFE2_AROUND, 1) }, .rest = 0.5 },
        { .name = "StrawberryCrash", .start = { .sound = SoundOf(AROUND_SWITCHING_OPEN, 1) },
          .rest = &Timing::strawberryCrashWaitingTime },
        { .name = "CakeSmallCrash", .start = { .sound = SoundOf(ITEMMATCH) }, .later = {{ .sound = "swish" }},
          .rest = 2 },
        { .name = "IceBoxCrash", .start = { .sound = SoundOf(FIX_ITEMMATCH) }, .later = {{ .sound = "swish", .volume = 0.8f }},
          .rest = &Timing::brickCrashWaitingTime },
        { .name = "CloudCrash", .start = { .sound = SoundOf(FIX_AROUND_VIRUS, 1) },
          .rest = &Timing::cloudCrashWaitingTime },
        { .name = "HoneyjarCrash", .life = 1,
          .start = { .particles = "HoneyjarOpen", .sound = SoundOf(MOVABLE_LIFE2_AROUND) },
          .rest = &Timing::honeyJarCrashWaitingTime },
        { .name = "HoneyjarCrash", .start = { .sound = SoundOf(MOVABLE_LIFE2_AROUND, 1) },
          .rest = &Timing::honeyJarCrashWaitingTime },
        { .name = "FlytrapCrash", .start = { .sound = SoundOf(LIFE2_AROUND_DUALATTACK) },
          .rest = &Timing::flytrapCrashWaitingTime },
        { .name = "CrystalBallCrash", .start = { .sound = SoundOf(FIX_LIFE2_AROUND_DUALATTACK, 2) },
          .rest = &Timing::crystalBallCrashWaitingTime },
        { .name = "PuddingCrash", .life = 1,
          .start = { .particles = "PuddingSauce", .sound = SoundOf(CHANGE_LIFE2_AROUND) },
          .rest = &Timing::jamCrashWaitingTime },
        { .name = "PuddingCrash", .life = 0, .start = { .sound = SoundOf(CHANGE_LIFE2_AROUND, 1) },
          .rest = &Timing::jamCrashWaitingTime },
        { .name = "PuddingCrash", .start = { .particles = "" }, .rest = &Timing::jamCrashWaitingTime },
        { .name = "JamCrash", .life = 0, .start = { .particles = "PuddingCrash", .sound = SoundOf(CHANGE_LIFE2_AROUND, 1) },
          .rest = &Timing::jamCrashWaitingTime },
        { .name = "JamCrash", .life = 1, .start = { .particles = "PuddingSauce", .sound = SoundOf(CHANGE_LIFE2_AROUND) },
          .rest = &Timing::jamCrashWaitingTime },
        { .name = "JamCrash", .start = { .particles = "" }, .rest = &Timing::jamCrashWaitingTime },
        { .name = "PaperStarCrash", .life = 0, .start = { .particles = "" } },  // The cherries fly to their goal.
        { .name = "PaperStarCrash", .start = { .sound = SoundOf(PAPER_STAR) }, .rest = 2 },
        { .name = "NeonCrash", .start = { .sound = SoundOf(LEMONADE) }, .later = {{ .sound = "jar_break" }}, .rest = 2 },
        { .name = "CookieHouseCrash", .life = 0, .start = { .particles = "CookieHouseStar", .sound = SoundOf(COOKIE_HOUSE) }, .rest = 1.5 },
        { .name = "CookieHouseCrash", .life = 1, .start = { .particles = "CookieHouseRoof", .sound = SoundOf(COOKIE_HOUSE) }, .rest = 1.5 },
        { .name = "CookieHouseCrash", .start = { .sound = SoundOf(COOKIE_HOUSE) }, .rest = 1.5 },
        { .name = "BathCrash", .start = { .sound = SoundOf(LayerType::FIX_MATCH_COVER) },
          .rest = &Timing::bathCrashWaitingTime },

        // --- Joined and large pieces
        { .name = "RocketIceCrash", .start = { .particles = "NeonCrash", .sound = SoundOf(BlockRocket::UP, 1) }, .rest = 2 },
        { .name = "RocketIcecreamSnow", .rest = 2 },
        { .name = "TreasureChestCrash", .start = { .particles = "ItemBox" }, .rest = &Timing::treasureCrashWaitingTime },
        { .name = "IcePopOneCrash", .start = { .sound = SoundOf(ICEPOP) }, .later = {{ .sound = "ice_break" }}, .rest = 2 },
        { .name = "IcePopChainCrash", .start = { .sound = SoundOf(ICEPOP, 1) }, .later = {{ .sound = "ice_break" }},
          .rest = 2 },
        { .name = "BillboardCrash", .start = { .sound = SoundOf(FIX_NOLIFE_POLYGON_AROUND, 1) },
          .rest = &Timing::billboardCrashWaitingTime },
        { .name = "AccordionCrash", .start = { .sound = SoundOf(FIX_NOLIFE_POLYGON_AROUND_COLLECT, 1) }, .rest = 1.5 },
        { .name = "MugrackCrash", .start = { .sound = SoundOf(FIX_LIFE2_RECT_AROUND, 1) },
          .rest = &Timing::muglegCrashWaitingTime, .keepsSize = true },
        { .name = "AcornCrash", .start = { .sound = SoundOf(FIX_LIFE8_SQUARE_AROUND) },
          .rest = &Timing::acornCrashWaitingTime },
        { .name = "MacaronHouseCrash", .start = { .sound = SoundOf(FIX_LIFE8_SQUARE_AROUND, 1) },
          .rest = &Timing::mushroomHouseCrashWaitingTime },
        { .name = "MushroomCrash", .start = { .sound = SoundOf(MULTI_FIX_LIFE5_SQUARE_AROUND) },
          .rest = &Timing::mushroomCrashWaitingTime },
        { .name = "MushroomHouseCrash", .start = { .sound = SoundOf(MULTI_FIX_LIFE5_SQUARE_AROUND, 1) },
          .rest = &Timing::mushroomHouseCrashWaitingTime },
        { .name = "CakeBigCrash", .start = { .sound = SoundOf(FIX_LIFE3_SQUARE_ITEMMATCH, 1) },
          .later = {{ .after = 0.5, .sound = SoundOf(FIX_LIFE3_SQUARE_ITEMMATCH, 2) }}, .rest = 1.5 },
    };
    // clang-format on
    for (const KindRow& kind : BlockKinds::All())
        for (const char* name : {kind.crush, kind.lastCrush})
            if (name && std::ranges::none_of(table, [&](const EffectRow& row) { return IsFor(row, name, kind.kind); }))
                table.push_back({.name = name, .kind = kind.kind, .start = {.sound = kind.sounds[0]}});
    // Must stay the last row, because Get falls back to the end of the table. It has no kind and
    // no life, so it also fits an effect that is really called Burst. As it is always added, the
    // table is never empty.
    table.push_back({.name = "Burst"});
    // Only now do rows that say nothing about particles get those of their own name: LandingPuff
    // gets "LandingPuff". BlockGlow says "" and stays without, which is why isGiven is asked and
    // not whether there is an effect. Later steps are left alone: one that names no particles has
    // none, as with the "swish" after AppleCrash. New rows have to be added above this loop, or
    // they would miss their particles.
    for (EffectRow& row : table)
        if (!row.start.particles.isGiven) row.start.particles = row.name;
    return table;
}

// Adds the block's life to what IsFor asks. This is the full test for playing an effect.
bool Fits(const EffectRow& row, const BlockEffect& effect)
{
    // A life below 0 counts as 0, so that it still finds the row for 0 and is not taken for the -1
    // that means any life in a row. An AppleCrash with life 0 gets EggHatch; with life 2 it passes
    // that row and gets EggCrack from the next one. A PostBoxCrash of the kind COLOR_FIX_AROUND
    // stops at its first row with any life, as that one asks only for the kind.
    return IsFor(row, effect.name, effect.info) && (row.life < 0 || row.life == std::max(effect.info.blockLife, 0));
}

}  // namespace

// Not explicit, so that a row can simply write a name where particles are expected. Whoever passes
// a name has decided, even with "", so isGiven is set in both cases and ReadTable does not put the
// effect's own name there. The name must not be null, as its first character is read.
EffectParticles::EffectParticles(const char* name) : isGiven(true)
{
    // For "" the pointer stays empty, which means that nothing is shown.
    if (*name) effect = ParticleEffect::Get(name);
}

std::span<const EffectRow> EffectKinds::All()
{
    // Built at the first call and not at the start of the program, as ReadTable needs the tables
    // of BlockKinds and LayerKinds. If building it throws, the next call tries again. Afterwards
    // nothing changes the vector, so the span, and the rows that Get returns by reference, stay
    // valid until the program ends.
    static const std::vector<EffectRow> table = ReadTable();
    return table;
}

// Returns a row in every case, so callers need not check for a missing one.
const EffectRow& EffectKinds::Get(const BlockEffect& effect)
{
    const auto all = All();
    // Goes from the top and stops at the first fit. A RocketCrash of the kind ROW passes the row
    // for COL and takes the second; any kind but these two takes the third.
    const auto found = std::ranges::find_if(all, [&](const EffectRow& row) { return Fits(row, effect); });
    if (found != all.end()) return *found;
    // Also reached when the name exists but only for other kinds: a plain row from ReadTable
    // serves just the kind that named it. The log tells of it, and the game goes on with the
    // burst.
    LogError(std::string("EffectKinds.cpp has no row for the effect ") + effect.name);
    return all.back();
}

}  // namespace quillow
