/*
 * Starts the app services some frames after the platform asks for it, and queues what others want
 * of them until then. DelayInit leads to EndStart, directly or after a check of dependencies, and
 * EndStart settles whether the services are usable before it empties the queues. Tokens and push
 * messages come in through callbacks and are moved to the main thread before their events are
 * raised.
 */
#include "platform/services/FirebaseInitializer.h"

#include <fmt/format.h>

#include <atomic>
#include <mutex>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/TaskManager.h"
#include "platform/ApplicationUtil.h"
#include "platform/Platform.h"
#include "platform/PrefUtil.h"
#include "platform/Profile.h"
#include "platform/services/PlatformAnalytics.h"

namespace quillow {
namespace {

using Action = std::function<void()>;

const IntPref tokenRegistered("registered_fbm_token");
constexpr const char* sendDateKey = "firebase_devicetoken_senddate";

std::mutex queueMutex;  // For the queues and the end of waiting.
std::vector<Action> userProperties, actions;
// While isFinished is false, calls are queued. Afterwards isUsable decides whether they run at
// once or are dropped, so it must be set first.
std::atomic<bool> isUsable = false, isFinished = false;
std::string deviceToken;
const AtReset atReset([] {
    userProperties.clear();
    actions.clear();
    isUsable = isFinished = false;
    deviceToken.clear();
});

void RunOrQueue(std::vector<Action>& queue, Action action)
{
    // The flag is read under the lock under which PublishOnFinishInitEvents sets it. An action
    // therefore either gets into the queue before the last look at it, or sees that waiting is
    // over.
    std::unique_lock lock(queueMutex);
    if (!isFinished) return queue.push_back(std::move(action));
    // The action may itself queue or run another one, which would lock this mutex a second time.
    lock.unlock();
    if (isUsable) action();
}

void SendToken(const std::string& token)
{
    constexpr size_t longestValue = 64;
    // A token of 150 letters is sent as parts of 64, 64 and 22.
    PlatformAnalytics::onEvent.Raise("devicetoken", VELMOR | FIREBASE,
                                     FirebaseInitializer::SplitStrByPartLen(token, longestValue));
    FirebaseInitializer::onTokenReceived.Raise(token);
    PrefUtil::SetDateTime(sendDateKey, DayOf(DeviceClock::LocalNow()));
}

void OnFIRTokenReceived(const std::string& token)
{
    TaskManager::ExecuteOnMainThread([token] {
        Debugger::Verbose(fmt::format("FirebaseInitializer.OnFIRTokenReceived::devicetoken: {} letters", token.size()));
        deviceToken = token;
        SendToken(token);
    });
}

void QueueMessage(const PushMessage& message)
{
    TaskManager::ExecuteOnMainThread([message] {
        Debugger::Verbose("FirebaseInitializer.OnFIRMessageReceived::");
        FirebaseInitializer::onMessageReceived.Raise(message);
    });
}

void SendDeviceTokenDaily()
{
    const auto sent = PrefUtil::GetDateTime(sendDateKey);
    if (sent) Debugger::Verbose("FirebaseInitializer.SendDeviceTokenDaily: senddate: " + ToText(*sent));
    // Days are compared, not hours: a token sent late in the evening is due again after midnight.
    if (sent && DayOf(DeviceClock::LocalNow()) - *sent < std::chrono::days(1)) return;
    Debugger::Verbose("FirebaseInitializer.SendDeviceTokenDaily: GetTokenAsync");
    AppServices::Get().RequestToken([](const std::string& token) {
        TaskManager::ExecuteOnMainThread([token] {
            Debugger::Verbose("FirebaseInitializer.SendDeviceTokenDaily: GetTokenAsync complete");
            // A failed request leaves the date as it was, so the next start asks again.
            if (token.empty())
                Debugger::Error("FirebaseInitializer.SendDeviceTokenDaily.GetTokenAsync failed result null");
            else
                SendToken(token);
        });
    });
}

void RegisterForPush()
{
    // Listening comes before the registration, so that the token it brings finds a listener.
    AppServices::Get().ListenToPush(OnFIRTokenReceived, QueueMessage);
    if (!ApplicationUtil::IsAppleStore() || tokenRegistered.IsSet()) return;
    // The preference outlasts the game's run, so an installation from the Apple store registers
    // this way only once.
    tokenRegistered.Set(1);
    AppServices::Get().RegisterTokenAtStart();
    Preferences::Flush();
}

// Where consent must be asked, it decides what is collected, now and later.
void FollowConsent()
{
    if (!Platform::IsNeedTargetingAdsAgree()) return;
    AppServices::Get().SetCollectionEnabled(Platform::IsTOSAgreed());
    KeepUntilReset(Platform::onChangeConsentAgree.Subscribe(Platform::ConsentListener(
        "FirebaseInitializer.OnChangeConsentAgree",
        [](Platform::CONSENT, bool isAgree) { AppServices::Get().SetCollectionEnabled(isAgree); })));
}

// What is queued meanwhile is still run, or dropped, in order.
void PublishOnFinishInitEvents()
{
    // Each round takes everything queued so far, user properties before actions, and runs it
    // without the lock. What these actions queue in turn is left for the next round. With two
    // properties and one action waiting, the first round runs three, and a second one that finds
    // nothing sets isFinished. After a failed start the rounds only discard.
    while (true) {
        std::unique_lock lock(queueMutex);
        std::vector<Action> due = std::exchange(userProperties, {});
        due.insert(due.end(), actions.begin(), actions.end());
        actions.clear();
        isFinished = due.empty();
        if (isFinished) return;
        lock.unlock();
        if (!isUsable) continue;
        for (const Action& action : due) action();
    }
}

void EndStart(bool isSuccess)
{
    Debugger::Verbose(isSuccess ? "FirebaseInitializer.OnSuccessInitialize::"
                                : "FirebaseInitializer.OnFailInitialize::");
    // Consent, push and the user's id are settled before isUsable is set, and so before any queued
    // action reaches the services.
    if (isSuccess) {
        FollowConsent();
        if (!ApplicationUtil::IsAppleStore() || Platform::autoPushPermission) RegisterForPush();
        AppServices::Get().SetUserId(Profile::VID());
    }
    isUsable = isSuccess;
    PublishOnFinishInitEvents();
    SendDeviceTokenDaily();
    Debugger::Verbose("duzovuzavav.firebase :: Init End");
}

void DelayInit()
{
    LogInfo("duzovuzavav.firebase :: Init Start");
    // Only the Google store needs the check of dependencies. Elsewhere the start ends here, as a
    // success on the Apple store and as a failure on any other.
    if (!ApplicationUtil::IsGoogleStore()) return EndStart(ApplicationUtil::IsAppleStore());
    AppServices::Get().CheckDependencies([](AppServices::Dependencies result) {
        TaskManager::ExecuteOnMainThread([result] { EndStart(result == AppServices::Dependencies::Available); });
    });
}

}  // namespace

void FirebaseInitializer::Initialize()
{
    constexpr int framesBeforeStart = 5;
    isUsable = isFinished = false;
    KeepUntilReset(Platform::initBAAS.Subscribe([] { TaskManager::DoNextFrame(DelayInit, framesBeforeStart); }));
    // Without autoPushPermission, EndStart leaves out the registration on the Apple store, and
    // this event makes up for it.
    KeepUntilReset(Platform::onShowPushPermission.Subscribe([] {
        if (ApplicationUtil::IsAppleStore()) RegisterForPush();
    }));
}

void FirebaseInitializer::InvokeWithInitSafety(Action action)
{
    RunOrQueue(actions, std::move(action));
}

void FirebaseInitializer::SetUserPropertyWithInitSafety(const std::string& key, const std::string& value)
{
    // A queue of their own lets properties overtake actions that were queued earlier.
    RunOrQueue(userProperties, [key, value] {
        Debugger::Verbose("FirebaseInitializer.SetUserPropertyWithInitSafety::key: " + key + ", value: " + value);
        AppServices::Get().SetUserProperty(key, value);
    });
}

bool FirebaseInitializer::CheckAndFixedFirebase()
{
    return isUsable;
}

bool FirebaseInitializer::FinishedCheckFirebase()
{
    return isFinished;
}

const std::string& FirebaseInitializer::FirebaseDeviceToken()
{
    return deviceToken;
}

std::vector<std::string> FirebaseInitializer::SplitStrByPartLen(const std::string& text, size_t partLength)
{
    std::vector<std::string> parts;
    // The comparison includes the end of the text: 128 letters in parts of 64 give two full parts
    // and an empty one, and an empty text gives one empty part. partLength must be above 0, or the
    // loop never ends.
    for (size_t start = 0; start <= text.size(); start += partLength) parts.push_back(text.substr(start, partLength));
    return parts;
}

}  // namespace quillow
