/*
 * Checks that the tables of blocks, layers and effects fit together and that the pictures, sounds
 * and files they name exist. It walks through the rows, makes blocks of each kind, asks
 * BlockSpriteName and EffectKinds what they would use for them, and looks the answers up in
 * Sprites and Resources. A new row is therefore tested without a change here. The last test
 * instead fixes the naming rules by examples.
 */
#include <doctest/doctest.h>

#include <algorithm>
#include <set>

#include "board/BlockKinds.h"
#include "board/BoardView.h"
#include "board/LayerKinds.h"
#include "board_view/BlockSpriteName.h"
#include "board_view/EffectKinds.h"
#include "engine/data/EnumName.h"
#include "engine/draw/ParticleEffect.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Resources.h"
#include "meta/CoinwickScriptable.h"

using namespace quillow;

namespace {

// Turns a block into the mission that collects it, so that both are asked for their pictures with
// the same kind, colour and life.
MissionInfo MissionFor(const BlockInfo& block)
{
    return {.missionType = MissionType::PIECE,
            .type = int(block.blockType),
            .blockColor = block.blockColor,
            .detailType = block.detailType,
            .missionCount = 1,
            .blockLife = block.blockLife};
}

// All names that a block of that kind can ask for, whatever its colour, life and hint.
std::set<std::string> NamesOf(BlockKind kind, int stage)
{
    std::set<std::string> names;
    // The upper bound is included, as colour values run up to colorCount itself; with < the last
    // colour would go unchecked. The set drops the many names that come up more than once.
    for (int color = 0; color <= colorCount; ++color)
        for (int life = 0; life < 9; ++life) {
            const BlockInfo block = MakeBlock(kind, life, BlockColor(color));
            names.insert(BlockSpriteName::GetBlockName(block, stage));
            names.insert(BlockSpriteName::GetMissionName(MissionFor(block), stage));
            // Hints are drawn on normal tiles, so other kinds aren't asked for these names.
            if (kind == BlockType::NORMAL) {
                for (const auto hint : {BlockItem::NONE, BlockItem::ROW, BlockItem::BOMB, BlockItem::POP})
                    names.insert(BlockSpriteName::GetStateName(hint, block, stage));
                names.insert(BlockSpriteName::GetStateName(block));
                names.insert(BlockSpriteName::GetMultiFixLife5SquareAroundPartsName(block.blockColor));
            }
        }
    return names;
}

std::string Missing(const std::set<std::string>& names)
{
    // The missing names are joined into one text, so a single failed check lists them together. An
    // empty name means that no picture is wanted, and it is passed over.
    std::string missing;
    for (const std::string& name : names)
        if (!name.empty() && !Sprites::Has(name)) missing += name + ' ';
    return missing;
}

}  // namespace

TEST_CASE("every picture and sound that a kind can ask for exists")
{
    for (const KindRow& kind : BlockKinds::All()) {
        std::set<std::string> names;
        // Names may change with the level, so five stages in a row are merged before the lookup.
        for (int stage = 0; stage < 5; ++stage) names.merge(NamesOf(kind.kind, stage));
        CHECK_MESSAGE(Missing(names) == "", "To be drawn in art/: ", Missing(names));
    }
    for (const LayerRow& layer : LayerKinds::All()) CHECK(Missing({layer.sprite, layer.missionSprite}) == "");
    for (const InventoryItem& item : CoinwickScriptable::Instance().inventoryItems)
        CHECK_MESSAGE(Sprites::Has(BlockSpriteName::GetItemName(item.id)),
                      "Without a picture in BlockSpriteName.cpp: ", item.id);

    const auto hasSound = [](const char* clip) {
        // No clip at all is fine; a clip that is named must have its file.
        return !clip || Resources::Has("sounds/" + std::string(clip) + ".ogg");
    };
    for (const KindRow& kind : BlockKinds::All()) {
        for (const char* clip : kind.sounds) CHECK_MESSAGE(hasSound(clip), "To be made in audio/: ", clip);
        // The flight's sound is an index into the kind's own sounds, and a negative one means
        // none. at() throws if the index lies outside the list, and an empty place there fails the
        // check.
        if (kind.flight.sound >= 0) CHECK(kind.sounds.at(size_t(kind.flight.sound)));
    }
    for (const LayerRow& layer : LayerKinds::All()) CHECK_MESSAGE(hasSound(layer.sound), layer.sound);
}

TEST_CASE("every blocker is known, seen and heard")
{
    for (const ChoiceName& blocker : ChoicesOf<BlockBlocker>()) {
        const BlockBlocker detail{blocker.value};
        // Get is called before IsKnown is checked, so it must return some row even for a blocker
        // that has none of its own.
        const KindRow& kind = BlockKinds::Get(detail);
        if (detail == BlockBlocker::NONE || kind.isPart) continue;
        CHECK_MESSAGE(BlockKinds::IsKnown(detail), blocker.name, " has no row in BlockKinds.cpp");
        CHECK_MESSAGE((*kind.sprite || kind.view), blocker.name, " has no picture");
        // EffectKinds::Get wants a name, so a kind without a crush effect asks with an empty one.
        const char* effect = kind.crush ? kind.crush : "";
        // A blocker is heard through its own first sound or, failing that, through the sound with
        // which its effect starts.
        const bool isHeard =
            kind.sounds[0] || EffectKinds::Get({.name = effect, .info = MakeBlock(detail)}).start.sound;
        CHECK_MESSAGE(isHeard, blocker.name, " has no sound");
        CHECK_MESSAGE((kind.crush || kind.lastCrush || kind.view), blocker.name, " shows and plays nothing when hit");
    }
}

TEST_CASE("a hit plays the sounds of the kind's own row")
{
    for (const KindRow& kind : BlockKinds::All())
        for (const char* effect : {kind.crush, kind.lastCrush})
            for (int life = 0; effect && kind.sounds[0] && life < 4; ++life) {
                const char* played = EffectKinds::Get({.name = effect, .info = MakeBlock(kind.kind, life)}).start.sound;
                const auto isPlayed = [&](const char* own) { return own && std::string_view(own) == played; };
                // The test for null must come first: isPlayed compares texts and can't be given a
                // null pointer. An effect without a sound is no conflict.
                CHECK_MESSAGE((!played || std::ranges::any_of(kind.sounds, isPlayed)),
                              BlockKinds::DetailName(kind.kind), ": ", effect,
                              " has a row in EffectKinds.cpp, with the sound ", played);
            }
}

TEST_CASE("every look and effect that a kind names exists")
{
    const auto has = [](const std::string& file) { CHECK_MESSAGE(Resources::Has(file + ".json"), file); };
    for (const KindRow& kind : BlockKinds::All())
        if (kind.view) has("templates/" + std::string(kind.view));
    for (const EffectRow& effect : EffectKinds::All())
        if (effect.start.particles.effect)
            CHECK_MESSAGE(!effect.start.particles.effect->emitters.empty(),
                          "Missing in assets/particles/: ", effect.name);
}

TEST_CASE("pictures are named by kind, colour, life and level")
{
    const auto name = [](BlockKind kind, int life = 0, BlockColor color = BlockColor::RANDOM) {
        return BlockSpriteName::GetBlockName(MakeBlock(kind, life, color), 12);
    };
    // A normal tile has a letter at its end when it is coloured, and none when it is gray.
    CHECK(name(BlockType::NORMAL, 0, BlockColor::BLUE) == "block_blue_t");
    CHECK(name(BlockType::NORMAL) == "block_gray");
    CHECK(name(BlockItem::POP, 0, BlockColor::YELLOW) == "rainbow_y");
    // LEFT and UP share one picture, told apart by colour alone, while NEIGHBOR has a picture
    // without colour.
    CHECK(name(BlockRocket::LEFT, 0, BlockColor::GREEN) == "ColorFixNolifeRectCollectRocket_g");
    CHECK(name(BlockRocket::UP, 0, BlockColor::PINK) == "ColorFixNolifeRectCollectRocket_p");
    CHECK(name(BlockRocket::NEIGHBOR, 0, BlockColor::BLUE) == "whiteBoxPlayScene");
    CHECK(name(BlockBlocker::COOKIE_HOUSE, 2) == "lamp_2");
    // Blocks that could have a colour but were given none end in m.
    CHECK(name(BlockBlocker::COLOR_AROUND) == "COLOR_AROUND_m");
    // With both, the colour comes before the life: r for red, then 1.
    CHECK(name(BlockBlocker::CHANGE_LIFE2_AROUND, 1, BlockColor::RED) == "CHANGE_LIFE2_AROUND_r_1");

    const auto icon = [](BlockKind kind, BlockColor color = BlockColor::RANDOM) {
        return BlockSpriteName::GetMissionName(MissionFor(MakeBlock(kind, 0, color)), 12);
    };
    CHECK(icon(BlockType::NORMAL) == "block_gray_t");
    CHECK(icon(BlockSinker::ARRIVE) == "ARRIVE_m");
    // With a colour, the mission borrows the picture of another blocker; without one it uses the
    // name of its own kind.
    CHECK(icon(BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND, BlockColor::RED) == "COLOR_FIX_LIFE4_SQUARE_AROUND_r");
    CHECK(icon(BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND) == "MULTI_FIX_LIFE5_SQUARE_AROUND_m");
}
