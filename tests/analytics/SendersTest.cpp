/*
 * Runs the real senders against recorded app services and a test server. Events logged before a
 * service has started wait in the Firebase and Appsflyer senders, so the cases add a sender, log,
 * start the service and then step frames until the work is done. Results are read from the service
 * record, from the requests the server received, or from the log. Sent() takes the record as it
 * reads, so each check covers only the events since the last one.
 */
#include <doctest/doctest.h>

#include "analytics/BackupHandler.h"
#include "analytics/senders/AnalyticsAppsflyerSender.h"
#include "analytics/senders/AnalyticsFirebaseSender.h"
#include "analytics/senders/AnalyticsMockSender.h"
#include "analytics/senders/AnalyticsVelmorSender.h"
#include "analytics/senders/FirebaseActionEventConfigHelper.h"
#include "platform/PlatformContext.h"
#include "platform/services/AppsFlyerManager.h"
#include "platform/services/FirebaseInitializer.h"
#include "platform/services/RecordingAppServices.h"
#include "tests/analytics/AnalyticsFixture.h"
#include "tests/platform/ServersFixture.h"

using namespace quillow;

namespace {

struct PhoneWithSenders : PhoneWithServers {
    PhoneWithSenders()
    {
        // The clock is stopped first because the collector's query carries the date, and the
        // expected text is fixed.
        DeviceClock::Stop(ReadDate("2025-01-31 09:05:00", exactDateForm));
        FirebaseInitializer::Initialize();
        PhoneWithAnalytics::StartAnalytics();
    }
    ~PhoneWithSenders()
    {
        // Fresh services keep the settings of one case from the next. Only these three types are
        // removed here; a case that adds a sender of type NONE has to remove it itself.
        AppServices::Use<RecordingAppServices>();
        for (const ANALYTICS_TYPE type : {VELMOR, FIREBASE, APPSFLYER}) AnalyticsHelper::RemoveSender(type);
    }

    // What the recording services were told of events since the last question.
    static std::string Sent()
    {
        std::string all;
        // Other recorded lines are skipped; 6 is the length of "Event " with its blank.
        for (const std::string& line : ServiceRecord::Take())
            if (line.find("Event ") != line.npos) all += line.substr(line.find("Event ") + 6) + "\n";
        return all;
    }
};

}  // namespace

TEST_CASE_FIXTURE(PhoneWithSenders, "app services get events in order when they have started, with texts they accept")
{
    AnalyticsHelper::AddSender(std::make_unique<AnalyticsFirebaseSender>());
    AnalyticsHelper::LogEvent("first", FIREBASE, EventParameters().Add("value", 1.5).Add("count", 3));
    // A text of 100 signs passes whole. One of 101 is cut to 97 and gets "___", which makes 100
    // again.
    AnalyticsHelper::LogEvent("second", {std::string(100, 'a'), std::string(101, 'b')});
    CHECK(Sent() == "");
    // The waiting events leave first and in their order, then the device token; "third" is logged
    // after the start and follows them.
    Platform::initBAAS.Raise();
    GameLoop::Steps(6);
    AnalyticsHelper::LogEvent("third", {3});
    CHECK(Sent() == "first value=1.5 count=3\nsecond v1=" + std::string(100, 'a') + " v2=" + std::string(97, 'b') +
                        "___\ndevicetoken v1=recorded-token\nthird v1=3\n");
}

TEST_CASE_FIXTURE(PhoneWithSenders, "a number that an iPhone kept from its end is still one at the next start")
{
    device.facts.platform = "iOS";
    AnalyticsHelper::AddSender(std::make_unique<AnalyticsFirebaseSender>());
    GameLoop::RaiseQuit();
    // A whole number held as a double is the hard case: it must come back from the store as 900.0,
    // while the integer stays 3.
    AnalyticsHelper::LogEvent("late", FIREBASE, EventParameters().Add("value", 900.0).Add("count", 3));
    PhoneWithAnalytics::StartAgain();
    BackupHandler::AfterSceneLoad();
    // The event waits twice: in the store until AfterSceneLoad(), then in the sender until the
    // service starts.
    Platform::initBAAS.Raise();
    GameLoop::Steps(6);
    CHECK(Sent().find("late value=900.0 count=3\n") != std::string::npos);
}

TEST_CASE_FIXTURE(PhoneWithSenders, "the remote settings of action events are kept for starts without a network")
{
    auto& services = AppServices::Use<RecordingAppServices>();
    const std::string good = R"([{"key":"AEO_CONT_CV30","cv30BoundaryValue":3}])";
    services.settings["ActionEventConfigDataSet"] = good;
    // Each call is a new start of the program, so a boundary can come only from what is fetched or
    // stored; 0 means that none was set.
    const auto boundary = [&] {
        PhoneWithAnalytics::StartAgain();
        FirebaseActionEventConfigHelper::Init();
        return ActionEventManager::GetActionEvent("AEO_CONT_CV30")->cv30BoundaryValue.value_or(0);
    };
    Platform::initBAAS.Raise();
    GameLoop::Steps(6);
    services.fetch = AppServices::Fetch::Error;
    CHECK(boundary() == 0);
    services.fetch = AppServices::Fetch::Success;
    CHECK(boundary() == 3);
    // Text that breaks off is not applied, and it does not replace the stored setting either: the
    // throttled start after it still finds 3.
    services.settings["ActionEventConfigDataSet"] = R"([{"key":)";
    CHECK(boundary() == 0);
    services.fetch = AppServices::Fetch::Throttled;
    CHECK(boundary() == 3);
    // An empty list is valid, so it does replace the stored text and the boundary is gone.
    services.settings["ActionEventConfigDataSet"] = "[]";
    services.fetch = AppServices::Fetch::Success;
    CHECK(boundary() == 0);
    CHECK(Preferences::GetText("ActionEventConfigDataSet") == "[]");
}

TEST_CASE_FIXTURE(PhoneWithSenders, "attribution gets what came before its start with the first event after it")
{
    AnalyticsHelper::AddSender(std::make_unique<AnalyticsAppsflyerSender>());
    AnalyticsHelper::SetUserProperty("v", "1.0");
    // The event's own v1 wins over a property of the same name, so "lost" never shows.
    AnalyticsHelper::SetUserProperty("v1", "lost");
    AnalyticsHelper::LogEvent("first", APPSFLYER, {1});
    // "first" keeps the 1.0 that held when it was logged; only "second" carries 2.0.
    AnalyticsHelper::SetUserProperty("v", "2.0");
    CHECK(AnalyticsHelper::GetUserProperty("v", APPSFLYER) == "2.0");
    CHECK(AnalyticsHelper::GetUserProperty("other", APPSFLYER) == "");
    Module::AddModuleContext<AppsFlyerManager>().Initialize();
    // Starting alone sends nothing. The next event takes the waiting one along, and af_id appears
    // just in the event logged after the start.
    GameLoop::Steps(2);
    CHECK(Sent() == "");
    AnalyticsHelper::LogEvent("second", APPSFLYER, {2});
    CHECK(Sent() == "first v=1.0 v1=1\nsecond af_id=recorded-id v=2.0 v1=2\n");
}

TEST_CASE_FIXTURE(PhoneWithSenders, "the collector gets one question for each event")
{
    AnalyticsHelper::AddSender(std::make_unique<AnalyticsVelmorSender>());
    AnalyticsHelper::LogEvent("too_early", VELMOR, {1});
    Module::AddModuleContext<PlatformContext>().Initialize();
    // Set after Initialize(), yet present in the query, so these facts are not fixed at the start
    // of the context.
    device.facts.systemName = "Android OS 13 / API-33 (TP1A/123)";
    device.facts.model = "Phone 1";
    device.facts.appVersion = "1.2.0";
    Profile::SetPrefix("B");
    Profile::campaign.Save("spring & fun");
    Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
    servers.Set("/", {.status = 500});

    // "vid" is a name the collector's query fills itself, so this event is not expected at the
    // server, and neither is the one logged before the context existed.
    AnalyticsHelper::LogEvent("taken", VELMOR, EventParameters().Add("vid", "1"));
    AnalyticsHelper::LogEvent("AEO_LEVEL_30", VELMOR, {1, "Package Reward"});
    CHECK(StepUntil([&] { return !servers.Received().empty(); }));
    CHECK(servers.Received().size() == 1);
    // Blanks become "+", escapes use small letters, brackets stay as they are, and fields without
    // a value are still named.
    CHECK(
        servers.Received().front() ==
        "GET / event=AEO_LEVEL_30&logdate=2025-01-31+09%3a05%3a00+GMT&a=game&b=com.quillow.game&vid=" + Profile::VID() +
            "&v=1.2.0&dv=1.2.0B&s=ANDROID&o=Android+OS+13+%2f+API-33+(TP1A%2f123)&d=Phone+1"
            "&it=2025-01-31+09%3a05%3a00+GMT&iv=1.0.0B&af_id=recorded-id&c=spring+%26+fun&af_siteid=&media_source="
            "&af_keywords=&agreed_ad_targeting=False&agreed_tos=True&v1=1&v2=Package+Reward");
}

TEST_CASE_FIXTURE(PhoneWithSenders, "what is under way to the collector is called off at the end")
{
    HeardLog log;
    AnalyticsHelper::AddSender(std::make_unique<AnalyticsVelmorSender>());
    Module::AddModuleContext<PlatformContext>().Initialize();
    // The long delay keeps both requests open until the quit, which gives the count of 2.
    servers.Set("/", {.delay = 60});
    AnalyticsHelper::LogEvent("first", VELMOR, {1});
    AnalyticsHelper::LogEvent("second", VELMOR, {1});
    // The level is raised only around the quit, for the abort line, and then put back for later
    // cases.
    Debugger::SetCurrentLogLevel(LogLevel::Verbose);
    GameLoop::RaiseQuit();
    Debugger::SetCurrentLogLevel(LogLevel::Info);
    CHECK(std::any_of(log.lines.begin(), log.lines.end(), [](const std::string& line) {
        return line.find("AnalyticsVelmorSender Abort count: 2") != line.npos;
    }));
}

TEST_CASE_FIXTURE(PhoneWithSenders, "a sender of no type hears everything")
{
    HeardLog log;
    AnalyticsHelper::AddSender(std::make_unique<AnalyticsMockSender>());
    AnalyticsHelper::SetUserProperty("v", "1.0");
    // Meant for FACEBOOK, but a sender of type NONE gets it too. The properties are added behind
    // the event's own values.
    AnalyticsHelper::LogEvent("first", FACEBOOK, {1});
    AnalyticsHelper::RemoveSender(NONE);
    REQUIRE(!log.lines.empty());
    CHECK(log.lines.back() == R"(AnalyticsMockSender.SendLog::eventName:first, data:{"v1":"1","v":"1.0"})");
}
