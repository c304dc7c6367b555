#include "shell/LoadingInitializer.h"

#include <algorithm>
#include <iterator>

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

constexpr const char* DataNames[] = {DataSetLoader::MASTER_NAME};  // The sets that the test compares.
constexpr int abTestCount = 9;                                     // Raise it, and all players are drawn again.
constexpr float barPart = 0.5f;

const Pref<std::string> Postfix{"AB_TEST_DATA_SET", DataSetLoader::MASTER_NAME};
const Pref<int> AbTestCount{"AB_TEST_COUNT", 1};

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
    if (AbTestCount.Get() < abTestCount) {
        Postfix.Save(DataNames[UserBucket::GetUniqueIndex(int(std::size(DataNames)))]);
        AbTestCount.Save(abTestCount);
    }
    Root::SetPostfix(Postfix.Get());
}

void LoadingInitializer::ChangeDataSet()
{
    const auto found = std::ranges::find(DataNames, Root::GetPostfix());
    if (found != std::end(DataNames)) {
        const auto next = found + 1 == std::end(DataNames) ? std::begin(DataNames) : found + 1;
        Postfix.Save(*next);
        Root::SetPostfix(*next);
    }
    Root::Reload();
}

}  // namespace quillow
