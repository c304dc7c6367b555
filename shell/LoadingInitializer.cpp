/*
 * Brings up the platform and the levels and picks the player's set. Initialize lowers both flags
 * first, so that whoever waits for them waits again on a second run. It raises IsRootLoaded once
 * the platform is ready, and IsAwaken at the very end, after the clock has settled and the content
 * is set up.
 */
#include "shell/LoadingInitializer.h"

#include <algorithm>
#include <array>

#include "engine/scene/Resources.h"
#include "foundation/DataSetDistribution.h"
#include "foundation/Define.h"
#include "foundation/Root.h"
#include "foundation/UserBucket.h"
#include "meta/ContentManager.h"
#include "platform/Platform.h"
#include "platform/net/ServerTime.h"
#include "platform/services/SocialNetwork.h"
#include "shell/DataSetLoader.h"

namespace quillow {
namespace {

constexpr std::array DataNames{DataSetLoader::MASTER_NAME};  // The sets that players are drawn for.
constexpr int abTestCount = 9;                               // Raise it, and all players are drawn again.
constexpr float barPart = 0.5f;

const IntPref drawnCount{"AB_TEST_COUNT", 1};

}  // namespace

Task<> LoadingInitializer::Initialize(Progress progress)
{
    isAwaken = false;
    DataSetLoader::SetRootLoaded(false);
    SetABTest();
    co_await Platform::InitAsync([progress](float part) {
        // The caller may pass no callback. A finished platform reports 1, which becomes 0.5 on the
        // bar.
        if (progress) progress(part * barPart);
    });
    SocialNetwork::Start();
    DataSetLoader::SetRootLoaded(true);
    co_await ServerTime::WaitUntilSettled();
    ServerTime::isCheater = Define::IsEnableCheat();
    ContentManager::Init();
    isAwaken = true;
}

void LoadingInitializer::SetABTest()
{
    // A new device holds 1, which is below 9: it is drawn and 9 is saved. At the next start 9 is
    // not below 9, and the earlier draw stays.
    if (drawnCount.Get() < abTestCount) {
        postfix.Set(isForPlayers ? DataNames[size_t(UserBucket::GetUniqueIndex(int(DataNames.size())))]
                                 : DataSetLoader::MASTER_NAME);
        drawnCount.Set(abTestCount);
    }
    const std::string drawn = postfix.Get();  // It may have shipped with an older version only, or be withdrawn.
    const bool isListed =
        std::ranges::count(DataSetDistribution::Instance().probList, drawn, &DataSetDistribution::DataSetPair::dataSet);
    // MASTER steps in for this run only; the saved draw isn't overwritten.
    Root::SetPostfix(isListed && Resources::Has(Root::FileName(drawn)) ? drawn : DataSetLoader::MASTER_NAME);
}

void LoadingInitializer::ChangeDataSet()
{
    DataSetLoader::Toggle({});
}

}  // namespace quillow
