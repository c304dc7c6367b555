/*
 * Decides what runs at startup and in which order. A constant table pairs each step with a load
 * phase, and RunLoadPhase picks out the rows of the phase it is asked for. The small functions
 * before the table wrap steps that need arguments, a condition or several calls. Command line
 * arguments alter two of them: the analytics senders are left out, and the solver takes over the
 * opening of the first page.
 */
#include "game/StartTable.h"

#include "ads/AdManager.h"
#include "ads/AdMobMediationHelper.h"
#include "ads/update/StoreUpdateChecker.h"
#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/BackupHandler.h"
#include "analytics/logs/PerformanceInfoLogger.h"
#include "analytics/senders/AnalyticsAppsflyerSender.h"
#include "analytics/senders/AnalyticsFirebaseSender.h"
#include "analytics/senders/AnalyticsVelmorSender.h"
#include "analytics/senders/FirebaseActionEventConfigHelper.h"
#include "devtools/cheatpad/CheatPadManager.h"
#include "devtools/solver/CustomSolverHandler.h"
#include "devtools/solver/EnvironmentArgumentHelper.h"
#include "devtools/solver/HeuristicScriptable.h"
#include "engine/data/AtReset.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "meta/CoinwickInstance.h"
#include "meta/daily/DailyMission.h"
#include "meta/daily/DailyReward.h"
#include "meta/daily/DailySpin.h"
#include "meta/gifts/WelcomeBack.h"
#include "meta/offers/OfferPopups.h"
#include "platform/ApplicationEventHelper.h"
#include "platform/Module.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"
#include "platform/Profile.h"
#include "platform/PublisherTransfer.h"
#include "platform/net/ServerTime.h"
#include "platform/services/AppsFlyerManager.h"
#include "platform/services/ControlCenter.h"
#include "platform/services/CrashlyticsInitializer.h"
#include "platform/services/FirebaseInitializer.h"
#include "platform/services/HelpShiftManager.h"
#include "shell/Director.h"
#include "shell/MainPage.h"
#include "ui/PageManager.h"
#include "ui/QuestionBox.h"
#include "ui/ResourceCaches.h"

namespace quillow {
namespace {

// One row of the table. A step is a plain function pointer, so it takes no arguments and can carry
// no captured state; whatever it needs it must fetch itself. To add a step, place its row after
// those of the same phase that it depends on, as the senders are added before
// AnalyticsHelper::BindEvents.
struct StartStep {
    LoadPhase phase;
    void (*run)();
};

// Log lines leave the device only as the player's consent allows.
void GateForwardedLogs()
{
    // Ignores which consent changed and asks Platform for the overall answer, so the same function
    // serves the listener and the first call below.
    const auto update = [] { Debugger::SetDebuggerBlocked(!Platform::MayCollect()); };
    KeepUntilReset(Platform::onChangeConsentAgree.Subscribe(
        Platform::ConsentListener("Debugger.OnChangeConsentAgree", [update](Platform::CONSENT, bool) { update(); })));
    // The subscription reports changes only. Without this call the state at startup would not be
    // applied until the player changed a consent.
    update();
}

// They start in this order, when the platform does.
void AddModules()
{
    // Emptied first, so that a repeated start does not add a second set to the modules of the one
    // before.
    Module::RemoveAll();
    Module::AddModuleContext<PlatformContext>();
    // The mediation helper is handed over at once, before any later module is added. AdManager
    // takes it as a unique_ptr, so nothing here keeps a hold on it.
    Module::AddModuleContext<AdManager>().SetMediationHelper(std::make_unique<AdMobMediationHelper>());
    Module::AddModuleContext<CoinwickInstance>();
    Module::AddModuleContext<AppsFlyerManager>();
    Module::AddModuleContext<HelpShiftManager>();
}

// They get events in this order. Those of a solver that plays in place of a player would only mislead.
void AddAnalyticsSenders()
{
    // Only these three senders are skipped. AnalyticsHelper::BindEvents is a row of its own and
    // runs either way.
    if (EnvironmentArgumentHelper::HasArgument()) return;
    AnalyticsHelper::AddSender(std::make_unique<AnalyticsFirebaseSender>());
    AnalyticsHelper::AddSender(std::make_unique<AnalyticsAppsflyerSender>());
    AnalyticsHelper::AddSender(std::make_unique<AnalyticsVelmorSender>());
}

// Only in a run that begins with the player's consent.
void LogBootTime()
{
    // Asked once, when the phase runs: a player who agrees later in the same run gets no boot time
    // logging until the next start.
    if (!Platform::IsTOSAgreed()) return;
    Debugger::Verbose("BootTimeLogger.RegisterEvent");
    KeepUntilReset(GameSceneEvent::onDidEnter.Subscribe(BootTimeLogger::OnDidEnter));
}

// With arguments of the command line the solver plays in place of a player.
void AddSolver()
{
    // The handler and the time scale hook are set in every run; only the replaced first page
    // depends on the arguments.
    SolverManager::SetSolverHandler(std::make_unique<CustomSolverHandler>());
    MainPage::keepsTimeScale = SolverManager::IsActive;
    if (!EnvironmentArgumentHelper::HasArgument()) return;
    // The time scale is read when the first page is due to open, not while this phase runs, so
    // HeuristicScriptable is not needed until then.
    Director::openFirstPage = [] { EnvironmentArgumentHelper::StartSolver(HeuristicScriptable::Instance().timeScale); };
}

// Within a phase from top to bottom. Nothing else starts by itself.
constexpr StartStep startTable[] = {
    {LoadPhase::SubsystemRegistration, Debugger::Initialize},
    {LoadPhase::SubsystemRegistration, TaskManager::Initialize},
    {LoadPhase::SubsystemRegistration, GateForwardedLogs},
    {LoadPhase::SubsystemRegistration, Profile::FollowDataSet},
    {LoadPhase::BeforeSplashScreen, LogBootTime},
    {LoadPhase::BeforeSceneLoad, FontAssetCacheHelper::InitializeOnLoad},
    {LoadPhase::BeforeSceneLoad, QuestionBox::Initialize},
    {LoadPhase::BeforeSceneLoad, ApplicationEventHelper::Initialize},
    {LoadPhase::BeforeSceneLoad, PublisherTransfer::Init},
    {LoadPhase::BeforeSceneLoad, ServerTime::Start},
    {LoadPhase::BeforeSceneLoad, ControlCenter::Initialize},
    {LoadPhase::BeforeSceneLoad, FirebaseInitializer::Initialize},
    {LoadPhase::BeforeSceneLoad, CrashlyticsInitializer::InitCrashlytics},
    {LoadPhase::BeforeSceneLoad, AddModules},
    {LoadPhase::BeforeSceneLoad, DailyMission::Start},
    {LoadPhase::BeforeSceneLoad, DailyReward::Start},
    {LoadPhase::BeforeSceneLoad, DailySpin::Start},
    {LoadPhase::BeforeSceneLoad, AddAnalyticsSenders},
    {LoadPhase::BeforeSceneLoad, AnalyticsHelper::BindEvents},
    {LoadPhase::BeforeSceneLoad, ActionEventManager::BeforeSceneLoad},
    {LoadPhase::BeforeSceneLoad, FirebaseActionEventConfigHelper::Init},
    {LoadPhase::BeforeSceneLoad, WelcomeBack::Start},
    {LoadPhase::BeforeSceneLoad, BundlePopup::Start},
    {LoadPhase::BeforeSceneLoad, CheatPadManager::CreateCheatPadManager},
    {LoadPhase::BeforeSceneLoad, AddSolver},
    {LoadPhase::AfterSceneLoad, BackupHandler::AfterSceneLoad},
    {LoadPhase::AfterSceneLoad, StoreUpdateChecker::Initialize},
    {LoadPhase::AfterSceneLoad, PerformanceInfoLogger::Initialize},
};

}  // namespace

// Goes through the whole table each time, so a phase without rows, such as AfterAssembliesLoaded,
// does nothing. The order of the phases themselves comes from the caller. Nothing records which
// have run: calling this twice with one phase runs its steps twice.
void RunLoadPhase(LoadPhase phase)
{
    for (const StartStep& step : startTable)
        if (step.phase == phase) RunSafely(step.run);
}

}  // namespace quillow
