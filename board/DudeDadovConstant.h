// The numbers that designers tune. The file assets/settings/Serialization/DudeDadovConstant.json holds; what it leaves
// out is as here.
#pragma once
#include <vector>

#include "board/BlockTypes.h"
#include "foundation/SingletonScriptable.h"

namespace quillow {

struct KindRow;
struct LayerRow;

// All in seconds.
struct Timing {
    void Describe(Fields& fields);

    // --- The turn, tools and the end of a level
    float boosterFirstDelay = 0.2f;
    float clearPreDelay = 0.5f;
    float cloudSetDuration = 0.4f;
    float clearRibbonTextImageShowingDelay = 0.2f;
    float changeItemGap = 0.2f;
    float clearPostDelay = 0.2f;
    float drillItemDestroyBlockDelayTime = 0.5f;
    float drillShakeAnimStartDelay = 0.5f;
    float toolboxShakeAnimStartDelay = 0.45f;
    float toolboxCrashStartTimeOfFirstBlock = 0.45f;
    float toolboxCrashTimeGapBetweenEachBlock = 0.085f;
    float rollerShakeAnimStartDelay = 0.7f;
    float rollerCrashStartTimeOfFirstBlock = 0.5f;
    float rollerCrashTimeGapBetweenEachBlock = 0.04f;
    float paintBucketStartShuffleDelay = 1.15f;
    float cubeStateCrashWaitingTime = 1.8f;

    // --- How long effects are seen
    float normalCrashWaitingTime = 1.5f;
    float cageCrashWaitingTime = 1.5f;
    float brickCrashWaitingTime = 2;
    float jamCrashWaitingTime = 2;
    float bombXCrashWaitingTime1 = 0.36f;
    float bombXCrashWaitingTime2 = 1.7f;
    float bombXCrashWaitingTime3 = 1;
    float bombCrashWaitingTime2 = 1.5f;
    float rocketCrashWaitingTimeNoItem = 2.2f;
    float bombRocketCrashWaitingTime1 = 0.95f;
    float bombRocketCrashWaitingTime2 = 1;
    float defaultItemCrashWaitingTime1 = 0.5f;
    float defaultItemCrashWaitingTime2 = 1;
    float hyarangeaCrashWaitingTime = 2;
    float acornCrashWaitingTime = 3;
    float mushroomCrashWaitingTime = 3;
    float muglegCrashWaitingTime = 2;
    float mushroomHouseCrashWaitingTime = 3;
    float appleCrashWaitingTime = 2;
    float bubbleCrashWaitingTime = 1.5f;
    float treasureCrashWaitingTime = 1.5f;
    float cloudCrashWaitingTime = 1.5f;
    float cloudCreateWaitingTime = 0.5f;
    float billboardCrashWaitingTime = 1.5f;
    float honeyJarCrashWaitingTime = 1.5f;
    float flytrapCrashWaitingTime = 2;
    float cubeBeamWaitingTime = 0.3f;
    float strawberryCrashWaitingTime = 1;
    float cubeDoubleCrashWaitingTime1 = 0.05f;
    float cubeDoubleCrashWaitingTime2 = 1.25f;
    float cubeDoubleCrashWaitingTime3 = 2;
    float bathCrashWaitingTime = 1.5f;
    float crystalBallCrashWaitingTime = 1.5f;

    // --- Kept with the others, though nothing waits for them
    float boosterGap = 0.5f;
    float composedNormalMatchDuration = 0.3f;
    float gameOverWaitingDuration = 1;
    float gameOverWaitingDurationByTouchLimit = 1;
    float colorPotSetDuration1 = 0.2f;
    float colorPotSetDuration2 = 0.2f;
    float shuffleGap = 0.1f;
    float changeItemMiddleDelay = 1.31f;
    float bombCrashWaitingTime1 = 0.2f;
    float toolboxCrashParticleWaitingTime3 = 1;
    float crystalCrashWaitingTime = 1.5f;
    float waterCrashWaitingTime = 2;
    float carrotCrashWaitingTime = 1.5f;
    float dustChangeWaitingTime = 0.833f;
    float composesCrashWaitingTime = 0.6f;
    float hiveCrashWaitingTime = 2;
    float stoneCrashWaitingTime = 1.5f;
};

// How large effects are beside a cell. Nothing reads it.
struct Size {
    void Describe(Fields& fields);

    float blockSize = 0.85f;
    float layerSize = 0.86f;
};

// Points for what leaves the board. Each kind with a name has a number of that name; until designers change it, it is
// that of the kind's row.
struct Score {
    Score();
    void Describe(Fields& fields);
    int Of(const KindRow& kind) const;
    int Of(const LayerRow& kind) const;
    int& NormalBlock();  // Of each tile.

    int water = 500;  // Nothing scores it.

    // The factors of what each move left is worth when the show at the end is skipped.
    int skipScoreTouchLimitMultiplyValue1 = 2000;
    int skipScoreTouchLimitMultiplyValue2 = 200;

private:
    std::vector<int> blocks, layers;  // In the order of their tables.
};

struct GeneralValues {
    void Describe(Fields& fields);

    float missionRootPivot = 0.77f;
    float blockLimitTimeNormal = 0.45f;    // Seconds after which a falling block gets no faster.
    float blockGravityScaleNormal = 1.2f;  // How strongly blocks fall.
    float blockLimitTimeInWater = 0.45f;
    float blockGravityScaleInWater = 0.5f;
};

// The size of a kind that is drawn as a plain picture.
struct SizePresetInfo {
    void Describe(Fields& fields);

    BlockType blockType{};
    int blockDetail = 0;
    float scale = 0;
    float positionY = 0;  // In cells, above the middle of its own. -1 or less: as without a preset.
};

// Sizes that tools keep beside those above, by the detail of the kind. The game does not read them.
template <class Detail>
struct DetailPreset {
    void Describe(Fields& fields)
    {
        fields("type", type);
        fields("size", size);
        fields("positionY", positionY);
    }

    Detail type{};
    float size = 0;
    float positionY = 0;
};
using BlockerTemplate = DetailPreset<BlockBlocker>;
using SinkerTemplate = DetailPreset<BlockSinker>;

struct DudeDadovConstant : SingletonScriptable<DudeDadovConstant> {
    static constexpr auto path = "Serialization/DudeDadovConstant";
    void Describe(Fields& fields);

    const SizePresetInfo* FindSizePreset(BlockKind kind) const;  // The first one of the kind.

    int lastLevelNumber = 0;  // Players come no further, whatever levels are there. 0: they come to the last.
    Timing timing;
    Size size;
    std::vector<BlockerTemplate> blockerPresets;
    std::vector<SinkerTemplate> sinkerPresets;
    std::vector<SizePresetInfo> SizePresets;
    Score score;
    GeneralValues generalValues;
};

inline const Timing& GetTiming()
{
    return DudeDadovConstant::Instance().timing;
}

}  // namespace quillow
