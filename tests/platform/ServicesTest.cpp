/*
 * Checks what the platform hands to outside services, by having recording ones note calls as lines
 * of text. The fixture puts the recorders in place before anything starts, Start runs the whole
 * start and some frames more, and Record picks out the lines with a given beginning. Tokens,
 * messages and campaign news come in through the recorders' callbacks, often from another thread,
 * and a Step then lets the main thread act on them. What has to last from one start to the next,
 * such as a waiting gift, is tested by calling Start again.
 */
#include <doctest/doctest.h>

#include "platform/Platform.h"
#include "platform/PlatformContext.h"
#include "platform/services/AppsFlyerAdRevenueHelper.h"
#include "platform/services/AppsFlyerCustomSender.h"
#include "platform/services/AppsFlyerManager.h"
#include "platform/services/ControlCenter.h"
#include "platform/services/CrashlyticsInitializer.h"
#include "platform/services/FirebaseInitializer.h"
#include "platform/services/Help.h"
#include "platform/services/HelpShiftManager.h"
#include "platform/services/PlatformAnalytics.h"
#include "platform/services/RecordingAppServices.h"
#include "platform/services/RecordingAttribution.h"
#include "tests/platform/ServersFixture.h"

using namespace quillow;

namespace {

// The order of construction matters: the base writes the configuration, then the two members at
// the end put the recorders in place, and then the body initializes what uses them.
struct Services : PhoneWithServers {
    Services()
    {
        FirebaseInitializer::Initialize();
        Module::AddModuleContext<PlatformContext>();
    }
    // Runs before the base's destructor, so new recorders are in place by the time the game loop
    // is reset and the servers go.
    ~Services()
    {
        AppServices::Use<RecordingAppServices>();
        Attribution::Use<RecordingAttribution>();
    }
    static void Start()
    {
        Finish(Platform::InitAsync());
        // Finish returns when the start itself is done; the further frames are for work that it
        // left to the game loop.
        for (int i = 0; i < 10; ++i) Step();
    }
    // The lines that begin so, without that beginning.
    static std::string Record(const std::string& start)
    {
        // Take empties the record, so lines with another beginning are lost as well. Two checks on
        // the same stretch of time need one Record call with a beginning that fits both. From
        // "Wallet.Gain coin 3 ControlCenter_p1" and the beginning "Wallet.Gain " comes "coin 3
        // ControlCenter_p1; ".
        std::string found;
        for (const std::string& line : ServiceRecord::Take())
            if (line.starts_with(start)) found += line.substr(start.size()) + "; ";
        return found;
    }

    RecordingAppServices& app = AppServices::Use<RecordingAppServices>();
    RecordingAttribution& attribution = Attribution::Use<RecordingAttribution>();
};

}  // namespace

TEST_CASE_FIXTURE(Services, "work for the app services waits for their start, from every thread, or is dropped")
{
    const struct {
        AppServices::Dependencies dependencies;
        const char* done;
    } cases[] = {{AppServices::Dependencies::Available, "a b later "},
                 {AppServices::Dependencies::Missing, ""},
                 {AppServices::Dependencies::CheckFailed, ""}};
    for (const auto& [dependencies, expected] : cases) {
        // Back to the state before the check, as the pass before this one has left it finished.
        FirebaseInitializer::Initialize();
        app.dependencies = dependencies;
        std::string done;
        FirebaseInitializer::InvokeWithInitSafety([&] { done += "a "; });
        // Joined at once, so that "b" is queued after "a" and no two threads touch the string
        // together.
        std::thread([&] { FirebaseInitializer::InvokeWithInitSafety([&] { done += "b "; }); }).join();
        CHECK(done == "");
        Start();
        CHECK(FirebaseInitializer::FinishedCheckFirebase());
        // After the check there is nothing to wait for: with the services available this runs
        // within the call, as no Step comes before the comparison. In the two other cases it is
        // dropped like the earlier two.
        FirebaseInitializer::InvokeWithInitSafety([&] { done += "later "; });
        CHECK(done == expected);
    }
}

TEST_CASE_FIXTURE(Services, "the push token is told to all once a day, in parts; what came early is not lost")
{
    std::string told;
    const auto telling = PlatformAnalytics::onEvent.Subscribe(
        [&](const std::string& name, int types, const std::vector<std::string>& parts) {
            // Notes the name, the types as a number and then the length of each part, which shows
            // how the token was cut without repeating it.
            told += name + std::to_string(types);
            for (const std::string& part : parts) told += " " + std::to_string(part.size());
            told += "; ";
        });
    // The clock stands still, so both starts below fall on the same day.
    DeviceClock::Stop(*ReadDate("01/05/2024 13:07:09"));
    // 163 characters make parts of 64, 64 and 35. The token is there before the start, which is
    // the early case.
    app.token = std::string(163, 'x');
    Module::AddModuleContext<HelpShiftManager>();
    Start();
    CHECK(told == "devicetoken5 64 64 35; ");
    CHECK(Record("SupportDesk.RegisterPushToken") == " " + app.token + "; ");
    // The second start has the same token on the same day, so the subscribers hear nothing new.
    FirebaseInitializer::Initialize();
    Start();
    CHECK(told == "devicetoken5 64 64 35; ");
    // A changed token is told although the day is the same. Its 128 characters fill two parts
    // exactly, and the third is still sent, with length 0.
    std::thread([&] { app.onToken(std::string(128, 'y')); }).join();
    Step();
    CHECK(told == "devicetoken5 64 64 35; devicetoken5 64 64 0; ");
}

TEST_CASE_FIXTURE(Services, "a push message shows its gift on the main thread")
{
    ControlCenter::Initialize();
    Start();
    const PushMessage gift{
        "", "", {{"title", "Gift"}, {"desc", "Hi"}, {"item", "coin"}, {"amount", "3"}, {"idx", "p1"}}};
    // The second pass sends the same idx again, which must not bring up a second question.
    for (const bool isNew : {true, false}) {
        std::thread([&] { app.onMessage(gift); }).join();
        // The message has arrived on the other thread, but the question may appear only when the
        // main thread takes its next step.
        CHECK_FALSE(device.PendingQuestion());
        Step();
        REQUIRE((device.PendingQuestion() != nullptr) == isNew);
        if (isNew) device.Answer(true);
    }
    CHECK(Record("Wallet.Gain ") == "coin 3 ControlCenter_p1; ");

    // A game that ended before the player answered shows it again.
    app.onMessage({"", "", {{"title", "Gift"}, {"desc", ""}, {"item", "coin"}, {"amount", "2"}}});
    Step();
    REQUIRE(device.PendingQuestion());
    device.Answer(false);
    // The first start asks again and gets a yes, which gives the gift; the second start must then
    // have nothing left to ask.
    for (const bool isWaiting : {true, false}) {
        Start();
        Step();
        CHECK((device.PendingQuestion() != nullptr) == isWaiting);
        if (device.PendingQuestion()) device.Answer(true);
    }
    CHECK(Record("Wallet.Gain ") == "coin 2 ControlCenter_fbmessage; ");

    // One that only a newer version knows waits for that one.
    app.onMessage({"", "", {{"title", "Gift"}, {"desc", ""}, {"item", "crown"}, {"amount", "1"}}});
    Step();
    CHECK_FALSE(device.PendingQuestion());
    // The unknown item is neither shown nor thrown away: it stays in the saved list.
    CHECK(Preferences::GetText("pushed_gifts").find("crown") != std::string::npos);

    // What comes while another is shown is shown at the next start.
    for (const char* idx : {"p3", "p4"})
        app.onMessage({"", "", {{"title", "Gift"}, {"desc", ""}, {"item", "coin"}, {"amount", "1"}, {"idx", idx}}});
    for (int i = 0; i < 2; ++i) {
        REQUIRE(device.PendingQuestion());
        device.Answer(true);
        Start();
    }
    CHECK(Record("Wallet.Gain ") == "coin 1 ControlCenter_p3; coin 1 ControlCenter_p4; ");

    // The idx "installed" keeps a message from being shown, even with a complete gift in it.
    app.onMessage(
        {"",
         "",
         {{"title", "Gift"}, {"desc", "Not to be given"}, {"item", "coin"}, {"amount", "1"}, {"idx", "installed"}}});
    Step();
    CHECK_FALSE(device.PendingQuestion());
    // A title alone is no gift: without item and amount no question comes up.
    app.onMessage({"", "", {{"title", "Nothing to say"}, {"desc", ""}, {"idx", "p2"}}});
    Step();
    CHECK_FALSE(device.PendingQuestion());
}

TEST_CASE_FIXTURE(Services, "attribution starts with consent, ends without, and tells where the player came from")
{
    Module::AddModuleContext<AppsFlyerManager>();
    device.facts.country = "DE";
    Start();
    // In this country no answer yet counts as no consent, so the start leaves attribution alone.
    CHECK(Record("Attribution.Initialize") == "");

    Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
    Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, false);  // Of the first questions.
    DeviceClock::Stop(*ReadDate("01/05/2024 13:07:09"));
    // Asking for the install time while the clock stands at the 5th settles it there. The clock
    // then moves to the 12th, seven days on, which is what makes the d7 events due at the next
    // start.
    Profile::InstallTime();
    DeviceClock::Stop(*ReadDate("01/12/2024 15:07:09"));
    std::string told;
    // Both kinds of event go into one string, since the check below asks for them side by side.
    const auto day = PlatformAnalytics::onEvent.Subscribe(
        [&](const std::string& name, int types, const auto&) { told += name + ":" + std::to_string(types) + " "; });
    const auto named = PlatformAnalytics::onNamedEvent.Subscribe(
        [&](const std::string& name, int types, const auto&) { told += name + ":" + std::to_string(types) + " "; });
    Start();
    CHECK(Record("Attribution.") == "Initialize com.quillow.game; StartAdRevenue; Start; ");
    CHECK(told.find("af_d7:8 d7:6 ") != told.npos);

    Profile::mediaSource.Save("kept");
    using News = Attribution::News;
    std::thread([&] {
        // The conversion data brings a campaign but no media source, so the saved "kept" has to
        // survive. The "link" of the second message must not replace "spring".
        attribution.listener(News::didReceiveConversionData, {{"campaign", "spring"}, {"af_siteid", {}}});
        attribution.listener(News::onAppOpenAttribution, {{"campaign", "link"}});
    }).join();
    Step();
    CHECK(Profile::campaign.Get() == "spring");
    CHECK(Profile::mediaSource.Get() == "kept");
    Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, false);
    CHECK(Record("Attribution.") == "Stop; ");
    // Consent is still withdrawn here, so neither this start nor the event after it may show up in
    // a new recorder's lines.
    Attribution::Use<RecordingAttribution>().Start();  // The next time.
    Attribution::Get().SendEvent("purchase", {});
    CHECK(Record("Attribution.") == "");
}

TEST_CASE_FIXTURE(Services, "attribution doesn't start once its module is gone")
{
    // The module is removed before the next frame, so what Initialize left for later finds it gone
    // and must not finish the job.
    Module::AddModuleContext<AppsFlyerManager>().Initialize();
    Module::RemoveAll();
    Step();
    CHECK_FALSE(AppsFlyerManager::IsInitialized());
}

TEST_CASE_FIXTURE(Services, "where consent must be asked for, the app services collect only with it")
{
    device.facts.country = "DE";
    Start();
    for (const bool isAgree : {true, false}) Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, isAgree);
    // The first False comes from the start, before any answer was given; the other two follow the
    // two answers.
    CHECK(Record("AppServices.SetCollectionEnabled ") == "False; True; False; ");
}

TEST_CASE_FIXTURE(Services, "taps on advertisements for other games are told only with consent")
{
    // Replaces the fixture's file of the same name, so the address for clicks points to the
    // servers here once it is reloaded.
    assets.Write("tovmodule.configuration.json", R"({"attributionClick": ")" + loopback.Address() + "/\"}");
    Configuration::Reload();
    device.facts.country = "DE";
    // Consent is given at the end of the first pass, so "before" is sent without it and "after"
    // with it.
    for (const char* game : {"before", "after"}) {
        AppsFlyerCustomSender::SendCPClickEvent(
            {{"appid", game}, {"af_siteid", "s"}, {"af_ad", "a"}, {"af_cost_value", "1"}, {"c", "spring"}});
        Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
    }
    CHECK(StepUntil([&] { return !servers.Received().empty(); }));
    // The first request to arrive is "after". Had "before" been kept until consent came, it would
    // stand in front.
    CHECK(servers.Received().front().starts_with("GET /after "));
}

TEST_CASE_FIXTURE(Services, "the support desk learns who asks, and the way back from it is no return")
{
    Module::AddModuleContext<HelpShiftManager>();
    Start();
    // The first value under a key stays: after 5 and then 6 the desk is told level=5.
    Help::OnSetCustomMetaData("level", "5");
    Help::OnSetCustomMetaData("level", "6");
    // Empties the record of what the start wrote, as the next check compares all of it.
    ServiceRecord::Take();
    Help::OnShowHelp();
    CHECK(ServiceRecord::Take() ==
          std::vector<std::string>{"SupportDesk.SetMetadata agreed_ad_targeting_time= level=5 vid=" + Profile::VID(),
                                   "SupportDesk.ShowFaq"});
    CHECK(PlatformContext::Instance()->recoverPoint == "helpshift");
}

TEST_CASE_FIXTURE(Services, "crash reports know what the log said, and failed asserts by themselves")
{
    CrashlyticsInitializer::InitCrashlytics();
    // Lets the log through for the two messages below, which come before the start and have to be
    // kept until reports can be sent. It is blocked again afterwards so that later tests don't
    // inherit the change.
    Debugger::SetDebuggerBlocked(false);
    Debugger::Warning("before the start");
    Debugger::Assert(false, "broken");
    Start();
    Debugger::SetDebuggerBlocked(true);
    const auto lines = ServiceRecord::Take();
    const auto count = [&](const char* part) {
        return std::count_if(lines.begin(), lines.end(), [&](auto& line) { return line.find(part) != line.npos; });
    };
    // Exactly one of each: an early message must be neither lost nor sent again when the start
    // catches up.
    CHECK(count("AddCrashLog M|0|before the start") == 1);
    CHECK(count("ReportNonFatal [ASSERT]_broken") == 1);
    CHECK(count("SetCrashKey iv=1.0.0") == 1);
}

TEST_CASE_FIXTURE(Services, "ads report no more than the server's cap, whose point is one in every country")
{
    device.facts.country = "DE";
    const auto ask = [&](MakerServers::Switch change) {
        // The answer is set before the question goes out, so each call gets its own.
        servers.Set("/api/v1/ecpm_cap", std::move(change));
        return Finish(AppsFlyerAdRevenueHelper::GetECPMCap("Interstitial"));
    };
    CHECK(ask({.answer = "12.5"}) == 12.5);
    CHECK(servers.Received().back() == "GET /api/v1/ecpm_cap platform=android&adtype=interstitial&geo=de");
    // The cap is for a thousand views, so one view may bring 12.5 / 1000 = 0.0125, which is less
    // than the 0.02 reported.
    CHECK(AppsFlyerAdRevenueHelper::CapRevenue(0.02, 12.5) == 0.0125);
    // A lenient reader would take 12 from "12,5", and "nan" and "1e999" are numbers to some
    // parsers. None of them may become a cap.
    for (const char* answer : {"12,5", "nan", "1e999", "<html>"}) CHECK_FALSE(ask({.answer = answer}));
    CHECK_FALSE(ask({.status = 500}));
    CHECK(AppsFlyerAdRevenueHelper::CapRevenue(0.02, {}) == 0.02);
}
