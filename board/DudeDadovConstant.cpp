#include "board/DudeDadovConstant.h"

#include <algorithm>

namespace quillow {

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

void Score::Describe(Fields& fields)
{
    fields("normalBlock", normalBlock);
    fields("water", water);
    fields("col", col);
    fields("row", row);
    fields("bomb", bomb);
    fields("pop", pop);
    fields("colrow", colrow);
    fields("bigcolrow", bigcolrow);
    fields("bigbomb", bigbomb);
    fields("extendcolrow", extendcolrow);
    fields("extendbomb", extendbomb);
    fields("bigpop", bigpop);
    fields("smallSinker", smallSinker);
    fields("bigSinker", bigSinker);
    fields("balloonSinker", balloonSinker);
    fields("chocoball", chocoball);
    fields("biscuit", biscuit);
    fields("small_cake", small_cake);
    fields("cloud", cloud);
    fields("muffin", muffin);
    fields("color_biscuit", color_biscuit);
    fields("macaroon", macaroon);
    fields("colorpotion", colorpotion);
    fields("toast", toast);
    fields("pudding", pudding);
    fields("color_chocoball", color_chocoball);
    fields("oven", oven);
    fields("bigcake", bigcake);
    fields("slush_box", slush_box);
    fields("icebox", icebox);
    fields("egg", egg);
    fields("bubble", bubble);
    fields("cagearound", cagearound);
    fields("honeyjar", honeyjar);
    fields("strawberryclose", strawberryclose);
    fields("strawberryopen", strawberryopen);
    fields("billboard", billboard);
    fields("icepop", icepop);
    fields("lemonade", lemonade);
    fields("bubble_gum", bubble_gum);
    fields("waffle", waffle);
    fields("butterfly_cookie", butterfly_cookie);
    fields("marshmallow", marshmallow);
    fields("fruit_trifle", fruit_trifle);
    fields("cherry_ice_cube", cherry_ice_cube);
    fields("cookieboard", cookieboard);
    fields("skipScoreTouchLimitMultiplyValue1", skipScoreTouchLimitMultiplyValue1);
    fields("skipScoreTouchLimitMultiplyValue2", skipScoreTouchLimitMultiplyValue2);
}

void GeneralValues::Describe(Fields& fields)
{
    fields("missionRootPivot", missionRootPivot);
    fields("blockLimitTimeNormal", blockLimitTimeNormal);
    fields("blockGravityScaleNormal", blockGravityScaleNormal);
    fields("blockLimitTimeInWater", blockLimitTimeInWater);
    fields("blockGravityScaleInWater", blockGravityScaleInWater);
}

void SizePresetInfo::Describe(Fields& fields)
{
    fields("blockType", blockType);
    fields("blockDetail", blockDetail);
    fields("scale", scale);
    fields("positionY", positionY);
}

void DudeDadovConstant::Describe(Fields& fields)
{
    fields("timing", timing);
    fields("size", size);
    fields("SizePresets", SizePresets);
    fields("score", score);
    fields("generalValues", generalValues);
}

const SizePresetInfo* DudeDadovConstant::FindSizePreset(BlockKind kind) const
{
    const auto found = std::ranges::find_if(SizePresets, [&](const SizePresetInfo& preset) {
        return BlockKind(preset.blockType, preset.blockDetail) == kind;
    });
    return found == SizePresets.end() ? nullptr : &*found;
}

}  // namespace quillow
