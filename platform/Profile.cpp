/*
 * Keeps what is known of this installation, its player and its sessions: lasting values go to
 * preferences, and those of the run sit in one shared `state`. Init puts the stored level in
 * force, compares versions, then starts both session marks at the present game time. Daily and
 * total times are worked out at each reading, from a stored sum plus the game time since a mark.
 * Forget empties `state` and leaves the preferences alone.
 */
#include "platform/Profile.h"

#include <fmt/format.h>

#include <deque>
#include <numeric>
#include <optional>

#include "engine/data/AtReset.h"
#include "engine/device/Device.h"
#include "foundation/Debugger.h"
#include "foundation/Define.h"
#include "foundation/NativeInterface.h"
#include "foundation/Root.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

constexpr const char* installTimeForm = "yyyy-MM-dd HH:mm:ss GMT";

struct State {
    // 1024 sets only bit 10, so no permission is on, and AdFrequency gets 1024 >> 8 & 15 = 4,
    // times 0.25 = 1.
    int userLv = Profile::defaultUserLv;
    float sessionStartTime = 0;       // Of game time.
    float extraDailySessionTime = 0;  // Up to here the session is part of today's time.
    std::string prefix;
    std::optional<std::string> vid, oldVersion;
    std::optional<DateTime> installTime;
    std::deque<float> fpsHistory;
};
State state;
const AtReset atReset(Profile::Forget);

const StringPref uuid("UUID"), lastVersion("CurrentVersion"), installVersion("InstallVersion");
const StringPref installPrefix("InstallPrefix"), installTime("InstallTime");
const StringPref dailyTimeDate("DailySessionDate"), dailyCountDate("DailySessionCountDate");
const FloatPref dailyTime("DailySessionTime"), accumTime("AccumSessionTime");
const IntPref dailyCount("DailySessionCount"), storedUserLv("Profile.userLv");

float GameSeconds()
{
    return float(gameTime.Now());
}

// The day changes at midnight of universal time, whatever the phone's time zone.
std::string Today()
{
    return ToText(DeviceClock::UniversalNow(), "yyyy-MM-dd");
}

}  // namespace

Task<> Profile::Init(Progress progress)
{
    SetUserLv(storedUserLv.Get(state.userLv));
    CheckCurrentVersion();
    UpdateSessionStartTime();
    UpdateExtraDailySessionTime();
    progress(1);
    co_return;
}

// The level is then the default until SetUserLv runs again, and OldVersion reads a preference that
// CheckCurrentVersion may have overwritten.
void Profile::Forget()
{
    state = {};
}

std::string Profile::UUID()
{
    if (uuid.Get().empty()) uuid.Save(NewGuid() + "_GUID");
    return uuid.Get();
}

std::string Profile::VID()
{
    if (!state.vid) {
        state.vid = NativeInterface::VendorIdentifier();
        if (state.vid->empty()) Debugger::Warning("Profile.VID not found");
    }
    return *state.vid;
}

std::string Profile::CurrentVersion()
{
    return Device::Get().facts.appVersion;
}

std::string Profile::OldVersion()
{
    // A first run has no last version; InstallVersion then yields the current one, so no change is
    // seen.
    if (!state.oldVersion) state.oldVersion = lastVersion.Get(InstallVersion());
    return *state.oldVersion;
}

void Profile::CheckCurrentVersion()
{
    if (IsVersionChanged()) {
        Debugger::Verbose("Profile.OnAppVersionChanged " + OldVersion() + " => " + CurrentVersion());
        onAppVersionChanged.Raise(OldVersion(), CurrentVersion());
    }
    // Only now: IsVersionChanged has made OldVersion keep the former value, which an earlier store
    // would have replaced.
    lastVersion.Set(CurrentVersion());
}

std::string Profile::InstallVersion()
{
    if (installVersion.Get().empty()) installVersion.Save(CurrentVersion());
    return installVersion.Get();
}

const std::string& Profile::Prefix()
{
    return state.prefix;
}

void Profile::SetPrefix(const std::string& prefix)
{
    state.prefix = prefix;
    onSetPrefix.Raise();
}

void Profile::FollowDataSet()
{
    KeepUntilReset(Root::onSetPostfix.Subscribe([](const std::string& postfix) { SetPrefix("." + postfix); }));
}

std::string Profile::InstallPrefix()
{
    // While the first version runs, each call stores the prefix in use; after an update the last
    // stored one stays.
    if (CurrentVersion() == InstallVersion()) installPrefix.Save(state.prefix);
    return installPrefix.Get(state.prefix);
}

DateTime Profile::InstallTime()
{
    if (state.installTime) return *state.installTime;
    const std::string stored = FormUnescape(installTime.Get());
    if (const auto universal = ReadDate(stored, installTimeForm)) {
        state.installTime = ToLocalTime(*universal);
    } else {
        // No stored text is a plain first run; an unreadable one is reported. Both take the
        // present moment as the install time.
        if (!stored.empty()) Debugger::Error("Profile.InstallTime parse Error : " + stored);
        SetInstallTime(DeviceClock::LocalNow());
    }
    return *state.installTime;
}

void Profile::SetInstallTime(DateTime local)
{
    // Before InstallTimeStr, which reads it back through InstallTime; with this still empty, the
    // two could call each other without end.
    state.installTime = local;
    Debugger::Verbose("Profile.InstallTime is set to " + ToText(local));
    installTime.Save(InstallTimeStr());
}

std::string Profile::InstallTimeStr()
{
    return FormEscape(ToText(ToUniversalTime(InstallTime()), installTimeForm));
}

int Profile::UserLv()
{
    return state.userLv;
}

void Profile::SetUserLv(int lv)
{
    // Zero and words with the sign bit become the default, so bit 30 is the highest usable flag.
    if (lv < 1) {
        Debugger::Error(fmt::format("Profile.SetUserLv out of range set to default : {}", lv));
        lv = defaultUserLv;
    }
    state.userLv = lv;
    storedUserLv.Set(lv);
    // Both switches read `state.userLv` through HasBit, so they must follow its assignment.
    Debugger::SetEnableLocalLog(IsLogLocal());
    Define::SetEnableCheat(IsEnableCheat());
    Debugger::Verbose(fmt::format("Profile.SetUserLv: {}  {}", lv, ToString()));
    onCompleteSetUserLv.Raise();
}

std::string Profile::ToString()
{
    const auto text = BoolText;
    return fmt::format("SU({}) LL({}) LR({}) EC({}) AT({}) DA({}) EI({}) FQ({:g})", text(IsSuperUser()),
                       text(IsLogLocal()), text(IsLogRemote()), text(IsEnableCheat()), text(IsAdTest()),
                       text(IsDummyAD()), text(IsEchoInput()), AdFrequency());
}

float Profile::ElapseTime()
{
    return GameSeconds() - state.sessionStartTime;
}

void Profile::UpdateSessionStartTime()
{
    state.sessionStartTime = GameSeconds();
}

void Profile::UpdateExtraDailySessionTime()
{
    state.extraDailySessionTime = GameSeconds();
}

// Each reading adds what has been played since the one before; a new day begins with the running session.
float Profile::DailySessionTime()
{
    const bool isToday = dailyTimeDate.Get() == Today() && dailyTime.IsSet();
    // With 100 seconds stored, the mark at 40 and game time 70, today's time is 100 + 70 - 40 =
    // 130. The mark then moves to 70, or the same 30 seconds would count again.
    const float time = isToday ? dailyTime.Get() + GameSeconds() - state.extraDailySessionTime : ElapseTime();
    UpdateExtraDailySessionTime();
    dailyTimeDate.Set(Today());
    dailyTime.Save(time);
    return time;
}

int Profile::DailySessionCount()
{
    // The first reading of a new day sets the count to 0, so read it before setting a new one.
    if (dailyCountDate.Get() != Today()) {
        dailyCountDate.Set(Today());
        SetDailySessionCount(0);
    }
    return dailyCount.Get();
}

void Profile::SetDailySessionCount(int count)
{
    dailyCount.Save(count);
}

float Profile::AccumSessionTime()
{
    // The stored sum must leave out the running session, which is added here.
    return accumTime.Get() + ElapseTime();
}

void Profile::SetAccumSessionTime(float seconds)
{
    accumTime.Save(seconds);
}

float Profile::UsedMemory()
{
    return Device::Get().UsedMegabytes();
}

float Profile::FPS()
{
    const auto& history = state.fpsHistory;
    return history.empty() ? 0 : std::accumulate(history.begin(), history.end(), 0.0f) / float(history.size());
}

void Profile::UpdateFPSHistory(float fps)
{
    constexpr size_t historySize = 120;
    state.fpsHistory.push_back(fps);
    if (state.fpsHistory.size() > historySize) state.fpsHistory.pop_front();
}

}  // namespace quillow
