/*
 * Starts attribution in stages and keeps what it reports. Initialize leaves the work to Start in
 * the next frame, which makes this manager the current one and instantiates the template. The
 * script on that template passes its keys to the service once it is started itself. News from the
 * service then return through OnNews, which saves the campaign values in the profile.
 */
#include "platform/services/AppsFlyerManager.h"

#include <fmt/format.h>

#include "engine/data/EnumName.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "platform/services/FirebaseInitializer.h"
#include "platform/services/PlatformAnalytics.h"

namespace quillow {
namespace {

const Registered<AppsFlyerObjectScript> script("AppsFlyerObjectScript");
const Registered<CustomAppsFlyerObjectScript> customScript("CustomAppsFlyerObjectScript");

AppsFlyerManager* appsFlyer = nullptr;

// On some days after the installation, at every start.
void LogAFRetentionEvent()
{
    // The cast cuts off part of a day: 47 hours after the installation count as 1, so the events
    // are "af_d1" and "d1".
    const auto days = std::chrono::duration_cast<std::chrono::days>(DeviceClock::LocalNow() - Profile::InstallTime());
    const std::string day = fmt::format("d{}", days.count());
    Debugger::Verbose("AnalyticsHelper dx sent" + day.substr(1));
    static constexpr int daysToTell[] = {1, 2, 3, 7, 14, 28};
    if (std::find(std::begin(daysToTell), std::end(daysToTell), days.count()) == std::end(daysToTell)) return;
    PlatformAnalytics::onNamedEvent.Raise("af_" + day, APPSFLYER, {{"af_" + day, "1"}});
    PlatformAnalytics::onEvent.Raise(day, PlatformAnalytics::defaultTypes, {"1"});
}

}  // namespace

AppsFlyerManager::AppsFlyerManager()
    : loggingRetention(onAfterInitialize.Subscribe(LogAFRetentionEvent)),
      passingToken(FirebaseInitializer::onTokenReceived.Subscribe(
          [](const std::string& token) { Attribution::Get().UpdateUninstallToken(token); })),
      startingAdRevenue(onAfterInitialize.Subscribe([] { Attribution::Get().StartAdRevenue(); }))
{
    const auto follow = [this](Platform::CONSENT, bool isAgree) {
        // Agreement arrives as turnOff false, which only logs here because a manager is already
        // current. Withdrawn agreement stops the service.
        if (appsFlyer) TrackingONOFF(!isAgree);  // Else it begins with the next start of the game.
    };
    followingConsent = Platform::onChangeConsentAgree.Subscribe(
        Platform::ConsentListener("AppsFlyerManager.OnChangeConsentAgree", follow));
}

AppsFlyerManager::~AppsFlyerManager()
{
    // Another manager may be the current one, so only its own entry is cleared. After that a new
    // Start can take the place.
    if (appsFlyer == this) appsFlyer = nullptr;
}

AppsFlyerManager* AppsFlyerManager::Instance()
{
    return appsFlyer;
}

void AppsFlyerManager::Initialize()
{
    // The handle lets the frame pass without effect if the manager was destroyed in the meantime.
    TaskManager::DoNextFrame([manager = Handle(*this)] {
        if (manager) manager->Start();
    });
}

void AppsFlyerManager::Start()
{
    Debugger::Verbose("duzovuzavav.appsflyer :: AppsFlyerManager Start Start");
    // Consent is checked when the frame comes, not when Initialize was called. A second Start
    // finds appsFlyer set and creates no second object.
    if (Platform::MayCollect() && !appsFlyer) {
        Debugger::Verbose("AppsFlyer::Initialize()");
        appsFlyer = this;
        Debugger::Verbose("AppsFlyer::CreateAppsFlyerObject()");
        Node& object = Resources::Instantiate("AppsFlyerObject", Node::Root());
        // Started reads both keys, so they have to be filled in before it runs.
        if (auto* script = object.Find<AppsFlyerObjectScript>()) {
            script->devKey = ConfigurationTable::Get().appsflyer_appid;
            script->appID = GetAppId(ConfigurationTable::Get());
        }
        const std::string id = Attribution::Get().Id();
        PlatformAnalytics::onUserProperty.Raise("af_id", id);
        Debugger::Verbose("AppsFlyerId : " + id);
    }
    Debugger::Verbose("duzovuzavav.appsflyer :: AppsFlyerManager Start End");
}

void AppsFlyerManager::TrackingONOFF(bool turnOff)
{
    // Turning on while a manager is current changes nothing. Turning off calls Stop even when none
    // is.
    if (!turnOff && !IsInitialized()) Initialize();
    Debugger::Verbose(turnOff ? "AppsFlyer off" : "AppsFlyer on");
    if (turnOff) Attribution::Get().Stop();
}

std::string AppsFlyerManager::GetAppId(const ConfigurationTable& table)
{
    const bool hasStoreKey = table.storeType == StoreType::AppleStore || table.storeType == StoreType::WindowsStore;
    return hasStoreKey ? table.storekey : table.bundle;
}

void CustomAppsFlyerObjectScript::OnNews(Attribution::News news, const Attribution::Values&)
{
    Debugger::Verbose("AppsFlyer " + EnumName(news));
}

void AppsFlyerObjectScript::OnNews(Attribution::News news, const Attribution::Values& values)
{
    CustomAppsFlyerObjectScript::OnNews(news, values);
    // The other kinds of news are only logged by the base class.
    if (news != Attribution::News::didReceiveConversionData) return;
    const auto store = [&](const char* key, const StringPref& field) {
        const auto found = values.find(key);
        // A key that is missing leaves the saved value alone, while a key without a value
        // overwrites it with an empty text.
        if (found != values.end()) field.Save(found->second.value_or(""));
    };
    store("campaign", Profile::campaign);
    store("af_siteid", Profile::afSiteID);
    store("media_source", Profile::mediaSource);
    store("af_keywords", Profile::afKeywords);
}

void AppsFlyerObjectScript::Describe(Fields& fields)
{
    fields("isDebug", isDebug);
}

void AppsFlyerObjectScript::Started()
{
    Debugger::Verbose("AppsFlyer::initSDK : " + appID);
    const auto listener = [script = Handle(*this)](Attribution::News news, const Attribution::Values& values) {
        // The copies made by [=] outlive the listener's call, whose references may be gone when
        // the main thread gets here. The handle is tested there, as the script may have been
        // destroyed by then.
        TaskManager::ExecuteOnMainThread([=] {
            if (script) script->OnNews(news, values);
        });
    };
    Attribution::Get().Initialize(devKey, appID, isDebug, listener);
    // Raised between Initialize and Start, so that ad revenue and the retention events are set up
    // on an initialised service before it starts.
    AppsFlyerManager::onAfterInitialize.Raise();
    Attribution::Get().Start();
}

}  // namespace quillow
