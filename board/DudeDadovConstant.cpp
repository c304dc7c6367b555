/*
 * Ties the tuned numbers to the names they have in the settings file, and looks up points and
 * sizes by kind. DudeDadovConstant::Describe hands its parts to Fields, and each part with a
 * Describe of its own lists its members there. Score differs from the rest: its constructor first
 * copies the points of the kind tables, and its names come from those tables, too. Its lookups
 * then turn the address of a table row into an index, so the two lists must stay as long as the
 * tables and in the same order.
 */
#include "board/DudeDadovConstant.h"

#include <algorithm>

#include "board/BlockKinds.h"
#include "board/LayerKinds.h"

namespace quillow {

// Each text is the name of a value in the settings, so renaming one cuts it off from what the file
// holds, and the default of the header stays. A new member needs a line here, or the file can't
// change it.
void Timing::Describe(Fields& fields)
{
    fields("boosterFirstDelay", boosterFirstDelay);
    fields("clearPreDelay", clearPreDelay);
    fields("cloudSetDuration", cloudSetDuration);
    fields("clearRibbonTextImageShowingDelay", clearRibbonTextImageShowingDelay);
    fields("changeItemGap", changeItemGap);
    fields("clearPostDelay", clearPostDelay);
    fields("drillItemDestroyBlockDelayTime", drillItemDestroyBlockDelayTime);
    fields("drillShakeAnimStartDelay", drillShakeAnimStartDelay);
    fields("toolboxShakeAnimStartDelay", toolboxShakeAnimStartDelay);
    fields("toolboxCrashStartTimeOfFirstBlock", toolboxCrashStartTimeOfFirstBlock);
    fields("toolboxCrashTimeGapBetweenEachBlock", toolboxCrashTimeGapBetweenEachBlock);
    fields("rollerShakeAnimStartDelay", rollerShakeAnimStartDelay);
    fields("rollerCrashStartTimeOfFirstBlock", rollerCrashStartTimeOfFirstBlock);
    fields("rollerCrashTimeGapBetweenEachBlock", rollerCrashTimeGapBetweenEachBlock);
    fields("paintBucketStartShuffleDelay", paintBucketStartShuffleDelay);
    fields("cubeStateCrashWaitingTime", cubeStateCrashWaitingTime);
    fields("normalCrashWaitingTime", normalCrashWaitingTime);
    fields("cageCrashWaitingTime", cageCrashWaitingTime);
    fields("brickCrashWaitingTime", brickCrashWaitingTime);
    fields("jamCrashWaitingTime", jamCrashWaitingTime);
    fields("bombXCrashWaitingTime1", bombXCrashWaitingTime1);
    fields("bombXCrashWaitingTime2", bombXCrashWaitingTime2);
    fields("bombXCrashWaitingTime3", bombXCrashWaitingTime3);
    fields("bombCrashWaitingTime2", bombCrashWaitingTime2);
    fields("rocketCrashWaitingTimeNoItem", rocketCrashWaitingTimeNoItem);
    fields("bombRocketCrashWaitingTime1", bombRocketCrashWaitingTime1);
    fields("bombRocketCrashWaitingTime2", bombRocketCrashWaitingTime2);
    fields("defaultItemCrashWaitingTime1", defaultItemCrashWaitingTime1);
    fields("defaultItemCrashWaitingTime2", defaultItemCrashWaitingTime2);
    fields("hyarangeaCrashWaitingTime", hyarangeaCrashWaitingTime);
    fields("acornCrashWaitingTime", acornCrashWaitingTime);
    fields("mushroomCrashWaitingTime", mushroomCrashWaitingTime);
    fields("muglegCrashWaitingTime", muglegCrashWaitingTime);
    fields("mushroomHouseCrashWaitingTime", mushroomHouseCrashWaitingTime);
    fields("appleCrashWaitingTime", appleCrashWaitingTime);
    fields("bubbleCrashWaitingTime", bubbleCrashWaitingTime);
    fields("treasureCrashWaitingTime", treasureCrashWaitingTime);
    fields("cloudCrashWaitingTime", cloudCrashWaitingTime);
    fields("cloudCreateWaitingTime", cloudCreateWaitingTime);
    fields("billboardCrashWaitingTime", billboardCrashWaitingTime);
    fields("honeyJarCrashWaitingTime", honeyJarCrashWaitingTime);
    fields("flytrapCrashWaitingTime", flytrapCrashWaitingTime);
    fields("cubeBeamWaitingTime", cubeBeamWaitingTime);
    fields("strawberryCrashWaitingTime", strawberryCrashWaitingTime);
    fields("cubeDoubleCrashWaitingTime1", cubeDoubleCrashWaitingTime1);
    fields("cubeDoubleCrashWaitingTime2", cubeDoubleCrashWaitingTime2);
    fields("cubeDoubleCrashWaitingTime3", cubeDoubleCrashWaitingTime3);
    fields("bathCrashWaitingTime", bathCrashWaitingTime);
    fields("crystalBallCrashWaitingTime", crystalBallCrashWaitingTime);
    fields("boosterGap", boosterGap);
    fields("composedNormalMatchDuration", composedNormalMatchDuration);
    fields("gameOverWaitingDuration", gameOverWaitingDuration);
    fields("gameOverWaitingDurationByTouchLimit", gameOverWaitingDurationByTouchLimit);
    fields("colorPotSetDuration1", colorPotSetDuration1);
    fields("colorPotSetDuration2", colorPotSetDuration2);
    fields("shuffleGap", shuffleGap);
    fields("changeItemMiddleDelay", changeItemMiddleDelay);
    fields("bombCrashWaitingTime1", bombCrashWaitingTime1);
    fields("toolboxCrashParticleWaitingTime3", toolboxCrashParticleWaitingTime3);
    fields("crystalCrashWaitingTime", crystalCrashWaitingTime);
    fields("waterCrashWaitingTime", waterCrashWaitingTime);
    fields("carrotCrashWaitingTime", carrotCrashWaitingTime);
    fields("dustChangeWaitingTime", dustChangeWaitingTime);
    fields("composesCrashWaitingTime", composesCrashWaitingTime);
    fields("hiveCrashWaitingTime", hiveCrashWaitingTime);
    fields("stoneCrashWaitingTime", stoneCrashWaitingTime);
}

void Size::Describe(Fields& fields)
{
    fields("blockSize", blockSize);
    fields("layerSize", layerSize);
}

// Runs before Describe, which writes into these lists by index and so needs them at full length. A
// kind that the file leaves out keeps the points of its row.
Score::Score()
{
    // Rows without a name get an entry as well; skipping one would shift all later kinds against
    // their table.
    for (const KindRow& kind : BlockKinds::All()) blocks.push_back(kind.points);
    for (const LayerRow& kind : LayerKinds::All()) layers.push_back(kind.points);
}

void Score::Describe(Fields& fields)
{
    const auto describe = [&](const auto& kinds, std::vector<int>& points) {
        // The index also moves on over rows without a name, so points[i] belongs to kinds[i]
        // throughout.
        for (size_t i = 0; i < kinds.size(); ++i)
            if (kinds[i].name) fields(kinds[i].name, points[i]);
    };
    describe(BlockKinds::All(), blocks);
    describe(LayerKinds::All(), layers);
    fields("water", water);
    fields("skipScoreTouchLimitMultiplyValue1", skipScoreTouchLimitMultiplyValue1);
    fields("skipScoreTouchLimitMultiplyValue2", skipScoreTouchLimitMultiplyValue2);
}

int Score::Of(const KindRow& kind) const
{
    // The row's distance from the start of the table is its index: for the third row it is 2,
    // which reads blocks[2]. The argument must therefore be the row in the table itself, not a
    // copy. A row without a name gives 0 before any address is compared, so it may lie elsewhere.
    return kind.name ? blocks[size_t(&kind - BlockKinds::All().data())] : 0;
}

int Score::Of(const LayerRow& kind) const
{
    // Here the name isn't asked for, so every row passed in must be an element of
    // LayerKinds::All().
    return layers[size_t(&kind - LayerKinds::All().data())];
}

// Hands out the entry itself, not a copy: what a caller writes there is what Of returns for that
// row from then on.
int& Score::NormalBlock()
{
    return blocks[size_t(&BlockKinds::Get(BlockType::NORMAL) - BlockKinds::All().data())];
}

void GeneralValues::Describe(Fields& fields)
{
    fields("missionRootPivot", missionRootPivot);
    fields("blockLimitTimeNormal", blockLimitTimeNormal);
    fields("blockGravityScaleNormal", blockGravityScaleNormal);
    fields("blockLimitTimeInWater", blockLimitTimeInWater);
    fields("blockGravityScaleInWater", blockGravityScaleInWater);
}

// Type and detail together are the key by which FindSizePreset finds the entry; the other two are
// what it is found for.
void SizePresetInfo::Describe(Fields& fields)
{
    fields("blockType", blockType);
    fields("blockDetail", blockDetail);
    fields("scale", scale);
    fields("positionY", positionY);
}

void DudeDadovConstant::Describe(Fields& fields)
{
    fields("lastLevelNumber", lastLevelNumber);
    fields("timing", timing);
    fields("size", size);
    fields("blockerPresets", blockerPresets);
    fields("sinkerPresets", sinkerPresets);
    // Unlike its neighbours, this name begins with a capital, as the member does.
    fields("SizePresets", SizePresets);
    fields("score", score);
    fields("generalValues", generalValues);
}

// Walks the list from the front, so of two presets for one kind the later has no effect. Both type
// and detail must match.
const SizePresetInfo* DudeDadovConstant::FindSizePreset(BlockKind kind) const
{
    const auto found = std::ranges::find_if(SizePresets, [&](const SizePresetInfo& preset) {
        return BlockKind(preset.blockType, preset.blockDetail) == kind;
    });
    // Null means that the kind has no preset, so callers must check. Otherwise the pointer leads
    // into SizePresets itself and lasts only until that list is changed.
    return found == SizePresets.end() ? nullptr : &*found;
}

}  // namespace quillow
