#include "platform/Profile.h"

#include <fmt/format.h>

#include <deque>
#include <numeric>
#include <optional>

#include "engine/data/AtReset.h"
#include "engine/data/Preferences.h"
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
    int userLv = Profile::defaultUserLv;
    float sessionStartTime = 0;       // Of game time.
    float extraDailySessionTime = 0;  // Up to here the session is part of today's time.
    std::string prefix;
    std::optional<std::string> vid, oldVersion;
    std::optional<DateTime> installTime;
    std::deque<float> fpsHistory;
};
State state;
const AtReset reset(Profile::Forget);

void Save(const char* key, const std::string& value)
{
    Preferences::SetText(key, value);
    Preferences::Flush();
}
void Save(const char* key, int value)
{
    Preferences::SetInt(key, value);
    Preferences::Flush();
}
void Save(const char* key, float value)
{
    Preferences::SetFloat(key, value);
    Preferences::Flush();
}

float GameSeconds()
{
    return float(gameTime.Now());
}

std::string Today()
{
    return ToText(DeviceClock::UniversalNow(), "yyyy-MM-dd");
}

}  // namespace

Task<> Profile::Init(Progress progress)
{
    SetUserLv(Preferences::GetInt("Profile.userLv", state.userLv));
    CheckCurrentVersion();
    UpdateSessionStartTime();
    state.extraDailySessionTime = GameSeconds();
    progress(1);
    co_return;
}

void Profile::Forget()
{
    state = {};
}

std::string Profile::UUID()
{
    if (Preferences::GetText("UUID").empty()) Save("UUID", NewGuid() + "_GUID");
    return Preferences::GetText("UUID");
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
    if (!state.oldVersion) state.oldVersion = Preferences::GetText("CurrentVersion", InstallVersion());
    return *state.oldVersion;
}

void Profile::CheckCurrentVersion()
{
    if (IsVersionChanged()) {
        Debugger::Verbose("Profile.OnAppVersionChanged " + OldVersion() + " => " + CurrentVersion());
        onAppVersionChanged.Raise(OldVersion(), CurrentVersion());
    }
    Preferences::SetText("CurrentVersion", CurrentVersion());
}

std::string Profile::InstallVersion()
{
    if (!Preferences::Has("InstallVersion")) Save("InstallVersion", CurrentVersion());
    return Preferences::GetText("InstallVersion");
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
    static Subscription listening;
    const auto follow = [](const std::string& postfix) { SetPrefix("." + postfix); };
    listening = Root::onSetPostfix.Subscribe(follow);
    follow(Root::GetPostfix());
}

std::string Profile::InstallPrefix()
{
    if (CurrentVersion() == InstallVersion()) Save("InstallPrefix", state.prefix);
    return Preferences::GetText("InstallPrefix", state.prefix);
}

DateTime Profile::InstallTime()
{
    if (state.installTime) return *state.installTime;
    const std::string stored = FormUnescape(Preferences::GetText("InstallTime"));
    if (const auto universal = ReadDate(stored, installTimeForm)) {
        state.installTime = ToLocalTime(*universal);
    } else {
        if (!stored.empty()) Debugger::Error("Profile.InstallTime parse Error : " + stored);
        SetInstallTime(DeviceClock::LocalNow());
    }
    return *state.installTime;
}

void Profile::SetInstallTime(DateTime local)
{
    state.installTime = local;
    Debugger::Verbose("Profile.InstallTime is set to " + ToText(local));
    Save("InstallTime", InstallTimeStr());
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
    if (lv < 1) {
        Debugger::Error(fmt::format("Profile.SetUserLv out of range set to default : {}", lv));
        lv = defaultUserLv;
    }
    state.userLv = lv;
    Preferences::SetInt("Profile.userLv", lv);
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

// Each reading adds what has been played since the one before; a new day begins with the running session.
float Profile::DailySessionTime()
{
    const bool isToday = Preferences::GetText("DailySessionDate") == Today() && Preferences::Has("DailySessionTime");
    const float time = isToday ? Preferences::GetFloat("DailySessionTime") + GameSeconds() - state.extraDailySessionTime
                               : ElapseTime();
    state.extraDailySessionTime = GameSeconds();
    Preferences::SetText("DailySessionDate", Today());
    Save("DailySessionTime", time);
    return time;
}

int Profile::DailySessionCount()
{
    if (Preferences::GetText("DailySessionCountDate") != Today()) {
        Preferences::SetText("DailySessionCountDate", Today());
        SetDailySessionCount(0);
    }
    return Preferences::GetInt("DailySessionCount");
}
void Profile::SetDailySessionCount(int count)
{
    Save("DailySessionCount", count);
}

float Profile::AccumSessionTime()
{
    return Preferences::GetFloat("AccumSessionTime") + ElapseTime();
}
void Profile::SetAccumSessionTime(float seconds)
{
    Save("AccumSessionTime", seconds);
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
