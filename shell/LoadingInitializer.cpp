#include "shell/LoadingInitializer.h"

#include <algorithm>
#include <iterator>

#include "engine/scene/Resources.h"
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

constexpr const char* setNames[] = {DataSetLoader::MASTER_NAME};  // The sets that the test compares.
constexpr int abTestCount = 9;                                    // Raise it, and all players are drawn again.
constexpr float barPart = 0.5f;

const StringPref postfix{"AB_TEST_DATA_SET", DataSetLoader::MASTER_NAME};
const IntPref drawnCount{"AB_TEST_COUNT", 1};

}  // namespace

Task<> LoadingInitializer::Initialize(Progress progress)
{
    isAwaken = false;
    DataSetLoader::SetRootLoaded(false);
    SetABTest();
    co_await Platform::InitAsync([progress](float part) {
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
    if (drawnCount.Get() < abTestCount) {
        postfix.Save(setNames[UserBucket::GetUniqueIndex(int(std::size(setNames)))]);
        drawnCount.Save(abTestCount);
    }
    const std::string drawn = postfix.Get();  // It may have shipped with an older version only.
    Root::SetPostfix(Resources::Has(Root::FileName(drawn)) ? drawn : DataSetLoader::MASTER_NAME);
}

void LoadingInitializer::ChangeDataSet()
{
    const auto found = std::ranges::find(setNames, Root::GetPostfix());
    if (found != std::end(setNames)) {
        const auto next = found + 1 == std::end(setNames) ? std::begin(setNames) : found + 1;
        postfix.Save(*next);
        Root::SetPostfix(*next);
    }
    Root::Reload();
}

}  // namespace quillow
