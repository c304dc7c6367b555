#include "shell/Director.h"

#include <algorithm>

#include "ads/AdManager.h"
#include "analytics/AnalyticsHelper.h"
#include "foundation/Debugger.h"
#include "foundation/Define.h"
#include "foundation/IndicatorWithMessage.h"
#include "foundation/Root.h"
#include "meta/HeartSystem.h"
#include "meta/ItemLog.h"
#include "meta/PostSystem.h"
#include "meta/Wallet.h"
#include "platform/PlatformContext.h"
#include "platform/PrefUtil.h"
#include "platform/Profile.h"
#include "play_page/LevelLog.h"
#include "shell/LoadingHandler.h"
#include "shell/LoadingInitializer.h"
#include "ui/GameSound.h"
#include "ui/PageManager.h"
#include "ui/PageTransitions.h"

namespace quillow {
namespace {

const Registered<Director> registered("Director");

constexpr double pageChangeSeconds = 1;

struct FirstItem {
    const char* id;
    int count;
};
constexpr FirstItem firstItems[] = {{"coin", 1800}, {"heart", HeartSystem::MaxHeartCount}};

}  // namespace

Task<> Director::CoStart()
{
    if (!LoadingInitializer::IsAwaken()) co_await LoadingInitializer::Initialize();  // The scene was opened directly.
    if (Define::IsDevelop() || Profile::IsLogLocal()) Debugger::SetCurrentLogLevel(LogLevel::Verbose);
    IndicatorWithMessage::Shared().Hide();
    LoadingHandler::LogLoadTime("OUT");
    GameSound::ChangeBgmAsMainTheme();
    GameSound::SFXSetting();
    if (AdManager* ads = AdManager::Instance()) ads->Run(AdManager::useVideos);
    if (DataRoot* data = Root::Data()) LevelLog::SetFirstStage(*data);
    PostSystem::Init();
    UnlockLastLevel();
    GiveFirstSessionItems();
    PageManager::SetTransition(std::make_shared<FadeTransition>(pageChangeSeconds));
    OpenFirstPage();
}

void Director::OpenFirstPage()
{
    DataRoot* data = Root::Data();
    if (!IsFirstSession() || !data || data->levelData.empty()) return PageManager::Change("MainPage");
    data->currentLevel = &data->levelData[0];
    PageManager::Change("PlayPage");
}

void Director::UnlockLastLevel()
{
    DataRoot* data = Root::Data();
    const int last = data ? data->LastLevel() : -1;
    if (last < 0 || !data->levelData[size_t(last)].Record().locked) return;
    data->levelData[size_t(last)].Record().locked = false;
    data->levelData[size_t(last)].SaveContext();
}

// Once more when the first session ended before its gift was safe.
void Director::GiveFirstSessionItems()
{
    DataRoot* data = Root::Data();
    const bool isFirstCleared = data && !data->levelData.empty() && data->levelData[0].Record().isClear;
    if (!IsFirstSession() && (isFirstCleared || Wallet::GetItemCount("coin") > 0)) return;
    Wallet::Grant([] {
        for (const FirstItem& item : firstItems) Wallet::Gain(item.id, item.count, WHERE::INITIAL);
    });
}

bool Director::IsFirstSession()
{
    const PlatformContext* platform = PlatformContext::Instance();
    return platform && platform->isFirstRun;
}

static Stored<int> TestDataSet()
{
    return Stored<int>("Director_IsTestDataSet", Define::IsEnableCheat());
}

bool Director::IsTestDataSet()
{
    return TestDataSet().Get() == 1;
}

void Director::SetIsTestDataSet(bool on)
{
    TestDataSet().Set(on);
}

}  // namespace quillow
