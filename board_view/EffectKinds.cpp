#include "board_view/EffectKinds.h"

#include <algorithm>
#include <string_view>

#include "board/BlockAnimation.h"
#include "engine/ParticleEffect.h"

namespace quillow {
namespace {

std::vector<EffectRow> ReadTable()
{
    const auto read = ParticleEffect::Get;
    // clang-format off
    return {
        { .name = "Burst", .steps = {{ .particles = read("Burst") }} },

        // --- Tiles and items
        { .name = "NormalCrash", .steps = {{ .particles = read("NormalCrash") }} },
        { .name = "ItemBox", .steps = {{ .particles = read("ItemBox") }} },
        { .name = "BombCrash", .steps = {{ .particles = read("BombCrash") }} },
        { .name = "RocketCrash", .steps = {{ .particles = read("BombCrash") }} },
        { .name = "BombxBombCrash", .steps = {{ .particles = read("BombCrash") }} },
        { .name = "BombRocketCrash", .steps = {{ .particles = read("BombCrash") }} },
        { .name = "CubeDoubleCrash", .steps = {{ .particles = read("BombCrash") }} },

        // --- Covers
        { .name = "BubbleCrash", .steps = {{ .particles = read("BubbleCrash") }} },
        { .name = "CageCrash", .steps = {{ .particles = read("CageCrash") }} },

        // --- Blockers of one cell
        { .name = "ChocoballCrash", .kind = BlockBlocker::COLOR_AROUND,
          .steps = {{ .particles = read("ChocoballColorCrash") }} },
        { .name = "ChocoballCrash", .steps = {{ .particles = read("ChocoballCrash") }} },
        { .name = "PostBoxCrash", .kind = BlockBlocker::COLOR_FIX_AROUND,
          .steps = {{ .particles = read("ParcelColorCrash") }} },
        { .name = "PostBoxCrash", .life = 2, .steps = {{ .particles = read("ParcelIcing") }} },
        { .name = "PostBoxCrash", .life = 1, .steps = {{ .particles = read("ParcelCrack") }} },
        { .name = "PostBoxCrash", .steps = {{ .particles = read("ParcelCrash") }} },
        { .name = "AppleCrash", .life = 0, .steps = {{ .particles = read("EggHatch") }} },
        { .name = "AppleCrash", .steps = {{ .particles = read("EggCrack") }} },
        { .name = "MuffinCrash", .steps = {{ .particles = read("MuffinCrash") }} },
        { .name = "StrawberryCrash", .steps = {{ .particles = read("StrawberryCrash") }} },
        { .name = "CakeSmallCrash", .steps = {{ .particles = read("CakeSmallCrash") }} },
        { .name = "IceBoxCrash", .steps = {{ .particles = read("IceBoxCrash") }} },
        { .name = "CloudCrash", .steps = {{ .particles = read("CloudCrash") }} },
        { .name = "HoneyjarCrash", .life = 1, .steps = {{ .particles = read("HoneyjarCrash_1") }} },
        { .name = "HoneyjarCrash", .steps = {{ .particles = read("HoneyjarCrash_0") }} },
        { .name = "FlytrapCrash", .steps = {{ .particles = read("FlytrapCrash") }} },
        { .name = "CrystalBallCrash", .steps = {{ .particles = read("CrystalBallCrash") }} },
        { .name = "PuddingCrash", .life = 1, .steps = {{ .particles = read("PuddingSauce") }} },
        { .name = "PuddingCrash", .steps = {{ .particles = read("PuddingCrash") }} },
        { .name = "PaperStarCrash", .steps = {{ .particles = read("PaperStarCrash") }} },
        { .name = "NeonCrash", .steps = {{ .particles = read("NeonCrash") }} },
        { .name = "CookieHouseCrash", .life = 0, .steps = {{ .particles = read("CookieHouseCrash_0") }} },
        { .name = "CookieHouseCrash", .life = 1, .steps = {{ .particles = read("CookieHouseCrash_1") }} },
        { .name = "CookieHouseCrash", .steps = {{ .particles = read("CookieHouseCrash_2") }} },
        { .name = "BathCrash", .steps = {{ .particles = read("BathCrash") }} },

        // --- Joined and large pieces
        { .name = "IcePopOneCrash", .steps = {{ .particles = read("IcePopOneCrash") }} },
        { .name = "IcePopChainCrash", .steps = {{ .particles = read("IcePopChainCrash") }} },
        { .name = "BillboardCrash", .steps = {{ .particles = read("BillboardCrash") }} },
        { .name = "AccordionCrash", .steps = {{ .particles = read("AccordionCrash") }} },
        { .name = "MugrackCrash", .steps = {{ .particles = read("MugrackCrash") }} },
        { .name = "AcornCrash", .steps = {{ .particles = read("AcornCrash") }} },
        { .name = "MacaronHouseCrash", .steps = {{ .particles = read("MacaronHouseCrash") }} },
        { .name = "MushroomCrash", .steps = {{ .particles = read("MushroomCrash") }} },
        { .name = "MushroomHouseCrash", .steps = {{ .particles = read("MushroomHouseCrash") }} },
        { .name = "CakeBigCrash", .steps = {{ .particles = read("CakeBigCrash") }} },
    };
    // clang-format on
}

bool Fits(const EffectRow& row, const BlockEffect& effect)
{
    return std::string_view(row.name) == effect.name && (row.kind == BlockType::NONE || row.kind == effect.info) &&
           (row.life < 0 || row.life == std::max(effect.info.blockLife, 0));
}

}  // namespace

std::span<const EffectRow> EffectKinds::All()
{
    static const std::vector<EffectRow> table = ReadTable();
    return table;
}

const EffectRow& EffectKinds::Get(const BlockEffect& effect)
{
    const auto all = All();
    const auto found = std::ranges::find_if(all, [&](const EffectRow& row) { return Fits(row, effect); });
    return found == all.end() ? all.front() : *found;
}

}  // namespace quillow
