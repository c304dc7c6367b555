/*
 * Picks up where the loading ends and turns a started program into a running session. CoStart
 * waits for the loading flags, then prepares logs, sound, ads, gifts and the player's records
 * before it opens the first page, because these steps read or change what the player owns. Work
 * that may wait long runs in routines of its own, so the page doesn't wait for it. After that the
 * code reacts to events: leaving the game notes the time and sets the alarms, and coming back
 * clears them.
 */
#include "shell/Director.h"

#include "ads/AdManager.h"
#include "ads/update/StoreUpdateChecker.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "foundation/Debugger.h"
#include "foundation/Define.h"
#include "foundation/IndicatorWithMessage.h"
#include "foundation/Item.h"
#include "foundation/NativeInterface.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "meta/GameAlarm.h"
#include "meta/HeartSystem.h"
#include "meta/ItemLog.h"
#include "meta/Wallet.h"
#include "meta/gifts/PostSystem.h"
#include "meta/gifts/WelcomeBack.h"
#include "meta/rewards/GiveRewards.h"
#include "platform/PlatformContext.h"
#include "platform/Profile.h"
#include "play_page/LevelLog.h"
#include "shell/DataSetLoader.h"
#include "shell/LoadingHandler.h"
#include "shell/LoadingInitializer.h"
#include "ui/PageHandler.h"
#include "ui/PageManager.h"
#include "ui/PageTransitions.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/sound/GameSound.h"

namespace quillow {
namespace {

const Registered<Director> registered("Director");

constexpr double pageChangeSeconds = 1;
constexpr float longestUpdateCheck = 5;  // Seconds.
constexpr int unlimitedLives = 999;      // As analytics counts them.

constexpr int firstCoins = 1800;
// What CoLogFirstItems reports. Keep it in step with what GiveFirstSessionItems grants.
constexpr const char* firstItems[] = {ITEMNAME::COIN, ITEMNAME::HEART};

// The hook is static, so without this it would outlive a reset and steer the next session's first
// page.
const AtReset atReset([] { Director::openFirstPage = nullptr; });

}  // namespace

// The order matters here. The levels are read only after IsRootLoaded, and the unlocking, the gift
// and the transition come before OpenFirstPage, so that the page opens on finished data and with
// the fade. CheckStoreUpdate is awaited last, since it may wait for as long as the player stays
// away from a quiet main page.
Task<> Director::CoStart()
{
    if (!LoadingInitializer::IsAwaken()) co_await LoadingInitializer::Initialize();  // The scene was opened directly.
    Debugger::Assert(LoadingInitializer::IsAwaken(), "LoadingInitializer is NOT Awaken");
    while (!DataSetLoader::IsRootLoaded()) co_await NextFrame();
    Debugger::Verbose("DataSetLoader.IsRootLoaded Complete");
    if (Define::IsDevelop() || Profile::IsLogLocal())
        Debugger::SetCurrentLogLevel(LogLevel::Verbose);
    else
        EngineLog::SetLeastKind(LogKind::Error);  // Players' logs tell only what went wrong.
    IndicatorWithMessage::Shared().Hide();
    LoadingHandler::LogLoadTime("OUT");
    GameSound::ChangeBgmAsMainTheme();
    GameSound::SFXSetting();
    GameAlarm::AllUnRegister();  // They were meant for who is away.
    if (AdManager* ads = AdManager::Instance()) ads->Run(AdManager::useVideos);
    if (DataRoot* data = Root::Data()) LevelLog::SetFirstStage(*data);
    PostSystem::Init();
    // Started and not awaited: it goes on waiting while saving works, and would hold up the first
    // page.
    StartRoutine(CoWarnOfLostSaves());
    UnlockLastLevel();
    GiveFirstSessionItems();
    PageManager::SetTransition(std::make_shared<FadeTransition>(pageChangeSeconds));
    OpenFirstPage();
    co_await CheckStoreUpdate();
}

// The hook replaces the whole choice. Otherwise a first session goes straight into the first
// level, provided that the data is there and has levels, and a later one opens the main page.
void Director::OpenFirstPage()
{
    if (openFirstPage) return openFirstPage();
    DataRoot* data = Root::Data();
    if (!IsFirstSession() || !data || data->levelData.empty()) return PageManager::Change("MainPage");
    // A pointer into levelData, set before the page changes: it holds only while the elements stay
    // where they are.
    data->currentLevel = &data->levelData[0];
    PageManager::Change("PlayPage");
}

void Director::UnlockLastLevel()
{
    DataRoot* data = Root::Data();
    const int last = data ? data->LastLevel() : -1;
    // Without data, last is -1, so this test returns before data is used. A level that is already
    // open returns too and isn't saved again.
    if (last < 0 || !data->levelData[size_t(last)].Record().locked) return;
    data->levelData[size_t(last)].Record().locked = false;
    data->levelData[size_t(last)].SaveContext();
}

// Once more when the first session ended before its gift was safe.
void Director::GiveFirstSessionItems()
{
    DataRoot* data = Root::Data();
    const bool isFirstCleared = data && !data->levelData.empty() && data->levelData[0].Record().isClear;
    // A first session gets the gift in any case. A later one gets it only when the first level
    // isn't cleared and no coins are held; missing data counts as not cleared. So a player who
    // returns without coins before clearing that level gets it again, and one who has cleared it
    // doesn't, even with no coins.
    if (!IsFirstSession() && (isFirstCleared || Wallet::Has(ITEMNAME::COIN))) return;
    Wallet::Grant([] {
        Wallet::Gain(ITEMNAME::COIN, firstCoins, WHERE::INITIAL);
        // Gains just the lives that are missing: with room for two it adds two, and at the maximum
        // none.
        if (!HeartSystem::IsMax()) Wallet::Gain(ITEMNAME::HEART, HeartSystem::LeftHeartSpace(), WHERE::INITIAL);
    });
    StartRoutine(CoLogFirstItems());
}

// The services that hear of it may not have started yet.
Task<> Director::CoLogFirstItems()
{
    co_await Until(FirebaseEvent::IsEnable);
    // The counts are read after the wait, so they tell what the player holds by then.
    for (const char* item : firstItems)
        TellRewards({{item, Wallet::GetItemCount(item)}}, {.where = WHERE::INITIAL, .placement = "start_item"});
}

// Once a session; the game goes on.
Task<> Director::CoWarnOfLostSaves()
{
    // The first condition lets the alert through once saving is off, the second keeps it from
    // meeting a question the device is still asking.
    co_await Until([] { return !Preferences::IsSaving() && !Device::Get().PendingQuestion(); });
    const auto text = [](const char* key) { return LocalizationHelper::GetString(key); };
    NativeInterface::ShowAlert(text("NotSaved.Title"), text("NotSaved.Text"), text("Common.Ok"), "", {});
}

// Alarms stand only while the player is away: a pause sets them, a return takes them back.
void Director::OnPause(bool isPaused)
{
    if (!isPaused) return GameAlarm::AllUnRegister();
    WelcomeBack::SetLastPlay();
    GameAlarm::RegisterAlarm();
}

// Does the same as a pause, so that the alarms and the time of the last play don't depend on a
// pause coming first.
void Director::OnQuit()
{
    WelcomeBack::SetLastPlay();
    GameAlarm::RegisterAlarm();
    SingletonComponent::OnQuit();
}

// Ends quietly when no update is needed. Otherwise it waits without a limit for the right moment;
// the five seconds are handed to the check alone.
Task<> Director::CheckStoreUpdate()
{
    if (!co_await StoreUpdateChecker::IsNeedUpdateAsync(longestUpdateCheck)) co_return;
    co_await Until([] {  // Never over a level, nor behind a popup that leads into one.
        const PageHandler* page = PageManager::CurrentPage();
        return page && page->GetNode().name == "MainPage" && !PageManager::IsChanging() &&
               !PopupManager::IsChanging() && PopupManager::GetPopupStackCount() == 0;
    });
    PopupManager::Queue("StoreUpdatePopup");
}

void Director::HeartLog()
{
    // The order is the format: the counts go out without names, so moving an entry changes what
    // each place means. Holding 2, 0, 1, 0, 0, 3 and 0 gives "2,0,1,0,0,3,0".
    constexpr const char* tools[] = {ITEMNAME::COLROW,  ITEMNAME::BOMB,   ITEMNAME::POP,  ITEMNAME::DRILL,
                                     ITEMNAME::TOOLBOX, ITEMNAME::ROLLER, ITEMNAME::PAINT};
    std::string counts;
    for (const char* tool : tools) counts += (counts.empty() ? "" : ",") + std::to_string(Wallet::GetItemCount(tool));
    const int lives = HeartSystem::IsInfinityHeart() ? unlimitedLives : Wallet::GetItemCount(ITEMNAME::HEART);
    DataRoot* data = Root::Data();
    AnalyticsHelper::LogEvent("PauseHeartCount",
                              {lives, data ? data->LastLevel() : 0, Wallet::GetItemCount("jewel"), counts});
}

bool Director::IsFirstSession()
{
    return PlatformContext::IsFirstSession();
}

// Built at each call, so the default follows Define at that moment: on where cheats are enabled,
// off elsewhere, until a choice is saved.
static IntPref TestDataSet()
{
    return IntPref("Director_IsTestDataSet", Define::IsEnableCheat());
}

bool Director::IsTestDataSet()
{
    return TestDataSet().Get() == 1;
}

void Director::SetIsTestDataSet(bool on)
{
    TestDataSet().Save(on);
}

}  // namespace quillow
