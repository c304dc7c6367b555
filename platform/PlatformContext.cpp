/*
 * Works out at the start whether this is the first run and since when the game is installed, then
 * starts the banner, the frame counting and the log of touches. Afterwards it stores the time at
 * each pause and at quit, and on a return decides whether the player was really away. The recover
 * point links the two: it is set before something else takes the screen and cleared by the next
 * return. Initialize publishes the object through a plain pointer, which the destructor takes
 * back.
 */
#include "platform/PlatformContext.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "foundation/Debugger.h"
#include "foundation/NativeInterface.h"
#include "foundation/Prefs.h"
#include "foundation/TaskManager.h"
#include "foundation/TextExtension.h"
#include "platform/ConfigurationTable.h"
#include "platform/Platform.h"
#include "platform/PrefUtil.h"
#include "platform/Profile.h"

namespace quillow {
namespace {

constexpr const char* lastPlayedKey = "lastPlayed";
constexpr const char* installedKey = "installed";
constexpr const char* migratedKey = "PC_DATETIME_COMPLETED_MIGRATION";

PlatformContext* context = nullptr;

// Older versions stored dates as the phone's country writes them.
void MigrateDateTime(const std::string& key)
{
    Debugger::Verbose("MigrationDateTime::" + key);
    if (!Preferences::Has(key)) return Debugger::Verbose("MigrationDateTime::" + key + " not found");
    // A date already in the exact form is left alone, so going through this again changes nothing.
    if (PrefUtil::GetDateTime(key)) return;
    if (const auto date = PrefUtil::ReadDateOfAnyCountry(StringPref(key).Get()))
        return PrefUtil::SetDateTime(key, *date);
    Debugger::Verbose("MigrationDateTime::" + key + " migration parse fail");
    // With the unreadable text gone, Initialize finds no date and takes the present time instead.
    Preferences::Delete(key);
}

void StoreLastPlayed()
{
    PrefUtil::SetDateTime(lastPlayedKey, DeviceClock::UniversalNow());
    // Flushed at once, because a phone may end a paused program without telling it to quit.
    Preferences::Flush();
}

Task<> RecordFpsAsync()
{
    while (true) {
        const int frames = GameLoop::ShownFrameCount();
        const double start = DeviceClock::Uptime();
        co_await Seconds(2);
        // The wait can last longer than two seconds, so the real time is measured: 118 frames in
        // 2.02 seconds are 58.4 and recorded as 58.
        const double passed = DeviceClock::Uptime() - start;
        const int shown = GameLoop::ShownFrameCount() - frames;
        if (passed > 0) Profile::UpdateFPSHistory(float(std::nearbyint(shown / passed)));
    }
}

// Has no end of its own; EchoInput stops it through its Routine.
Task<> EchoInputAsync()
{
    Vector2 last;
    while (true) {
        const PressState touch = Input::StateOf(0);
        const Vector2 place = Input::Position();
        // The release is asked first: a touch that goes down and up within one frame is logged as
        // "Ended".
        const char* phase = touch.wentUp ? "Ended" : touch.wentDown ? "Began" : place == last ? "Stationary" : "Moved";
        if (touch.isHeld || touch.wentUp) Debugger::Verbose(fmt::format("EI] {} ({},{})", phase, place.x, place.y));
        last = place;
        co_await NextFrame();
    }
}

}  // namespace

PlatformContext::~PlatformContext()
{
    // An object that another has replaced must not clear the pointer to its successor.
    if (context == this) context = nullptr;
}

PlatformContext* PlatformContext::Instance()
{
    return context;
}

std::string PlatformContext::AppID()
{
    const std::string& bundle = ConfigurationTable::Get().bundle;
    // Without a dot, npos + 1 is 0 and the whole bundle is the id.
    return bundle.substr(bundle.rfind('.') + 1);
}

void PlatformContext::Initialize()
{
    Debugger::Verbose("PlatformContext.Initialize START");
    context = this;
    // Asked before the key is written below, since its mere presence means that the game has run
    // before.
    isFirstRun = !Preferences::Has(lastPlayedKey);
    // A first run has no old dates and leaves the flag unset. The second run then passes through
    // here once and finds its dates in the exact form.
    if (!isFirstRun && !PrefUtil::GetBool(migratedKey)) {
        MigrateDateTime(lastPlayedKey);
        MigrateDateTime(installedKey);
        PrefUtil::SetBool(migratedKey, true);
    }
    const DateTime now = DeviceClock::UniversalNow();
    // On a later run this is the time of the last pause or quit, and the stored one stays until
    // the next.
    lastPlayed = PrefUtil::GetDateTime(lastPlayedKey).value_or(now);
    installed = PrefUtil::GetDateTime(installedKey).value_or(now);
    // Written back so that a missing install date, once replaced by the present time, stays the
    // same in later runs.
    PrefUtil::SetDateTime(installedKey, installed);
    if (isFirstRun) PrefUtil::SetDateTime(lastPlayedKey, now);  // Even if the program dies, there is one first run.
    Preferences::Flush();

    Debugger::Info("Initialize Debugger");
    Debugger::Info(fmt::format("Debugger.EnableLocalLog:{}", BoolText(Debugger::EnableLocalLog())));
    LogBanner();
    EchoInput();
    // The level decides whether touches are logged, so the choice is made again whenever it is
    // set.
    followingUserLv = Profile::onCompleteSetUserLv.Subscribe([this] { EchoInput(); });
    TaskManager::StartRoutine(RecordFpsAsync());
    ApplicationEventHelper::AddListener(*this);
    settingRecoverPoint = NativeInterface::onSetRecoverPoint.Subscribe(Platform::SetRecoverPoint);
    Debugger::Verbose("PlatformContext.Initialize END");
}

void PlatformContext::EchoInput()
{
    // Goes on only when the wanted state and the present one differ, so that a second logger is
    // never started beside the first.
    if (Profile::IsEchoInput() == echoing.IsRunning()) return;
    echoing.Stop();
    if (!Profile::IsEchoInput()) return;
    Debugger::Verbose("IsEchoInput");
    echoing = TaskManager::StartRoutine(EchoInputAsync());
}

void PlatformContext::LogBanner() const
{
    const DeviceFacts& facts = Device::Get().facts;
    const std::string line(60, '=');
    std::string banner = fmt::format("{}\n    {} ({}) Version: {}[r{}/{}]", line, AppID(), facts.appIdentifier,
                                     facts.appVersion, revision, sharedRevision);
    if (Debugger::EnableLocalLog())
        banner += fmt::format("\n\tVID: {}\n\tScreen - Width: {}, Height: {}", Profile::VID(), Screen::size.x,
                              Screen::size.y);
    Debugger::Info(banner + "\n" + line);
}

void PlatformContext::OnAppPause(bool isPaused)
{
    Debugger::Verbose(fmt::format("PlatformContext.OnAppPause {} {}", BoolText(isPaused), recoverPoint));
    // The recover point is left as it is here, because the return still needs it.
    if (isPaused) return StoreLastPlayed();
    // Read before it is cleared. With a name set, this return raises no event; the one after it
    // counts again unless a new name is set.
    const bool wasAway = recoverPoint.empty();
    recoverPoint.clear();
    Profile::UpdateSessionStartTime();
    if (wasAway) Platform::onEnterFromApplicationPause.Raise();
}

void PlatformContext::OnAppQuit()
{
    Debugger::Verbose("PlatformContext.OnAppQuit " + recoverPoint);
    StoreLastPlayed();
}

}  // namespace quillow
