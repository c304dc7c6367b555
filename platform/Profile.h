// What the platform knows of this installation and its player. Setters save at once.
#pragma once
#include <string>

#include "engine/data/Event.h"
#include "foundation/DateTime.h"
#include "foundation/Prefs.h"
#include "platform/AsyncUtility.h"

namespace quillow {

class Profile {
public:
    static Task<> Init(Progress progress);  // A step of the platform's start.

    // ---- Who ----
    static std::string UUID();  // Made for this installation.
    static std::string VID();   // The same after a new installation, where the phone allows it.

    // ---- Which version ----
    static std::string CurrentVersion();
    static std::string OldVersion();  // Of the run before this one.
    static bool IsVersionChanged() { return OldVersion() != CurrentVersion(); }
    static std::string InstallVersion();
    static DateTime InstallTime();        // Local.
    static std::string InstallTimeStr();  // "2024-01-05+13%3a07%3a09+GMT", as our servers expect it.
    static void SetInstallTime(DateTime local);
    // The set of levels in use, such as ".MASTER", and the one of the first version.
    static const std::string& Prefix();
    static void SetPrefix(const std::string& prefix);
    static void FollowDataSet();  // Once, before the first scene: takes the prefix from the level data.
    static std::string InstallPrefix();
    static inline Event<> onSetPrefix;
    static inline Event<const std::string& /*old*/, const std::string& /*now*/> onAppVersionChanged;

    // ---- What this player may do: a word of flags, set by the control center ----
    static constexpr int defaultUserLv = 1024;
    static int UserLv();
    static void SetUserLv(int lv);
    static inline Event<> onCompleteSetUserLv;
    static bool IsSuperUser() { return HasBit(30); }
    static bool IsLogLocal() { return HasBit(logBit); }
    static bool IsLogRemote() { return HasBit(28); }
    static bool IsEnableCheat() { return HasBit(cheatBit); }
    static bool IsAdTest() { return HasBit(26); }
    static bool IsDummyAD() { return HasBit(24); }
    static bool IsEchoInput() { return HasBit(23); }
    static bool IsBigMouth() { return HasBit(22); }  // Sees no ads.
    static float AdFrequency() { return GetFloat4Bit(UserLv() >> 8 & 15); }
    static float GetFloat4Bit(int value) { return float(value) * 0.25f; }
    static std::string ToString();
    static constexpr int cheatBit = 27, logBit = 29;

    // ---- Sessions; seconds of game time ----
    static float ElapseTime();  // Since the start or the last return to the game.
    static float DailySessionTime();
    static int DailySessionCount();
    static void SetDailySessionCount(int count);
    static float AccumSessionTime();  // Of all, with the running session.
    static void SetAccumSessionTime(float seconds);
    static inline const IntPref accumSessionCount{"AccumSessionCount"};
    static void UpdateSessionStartTime();
    static void UpdateExtraDailySessionTime();  // Up to now the session is part of the day's time.

    // ---- Where the player came from ----
    static inline const StringPref campaign{"Campaign"};
    static inline const StringPref afSiteID{"AFSiteID"};
    static inline const StringPref mediaSource{"MediaSource"};
    static inline const StringPref afKeywords{"AFKeywords"};

    static inline const StringPref lastStageName{"TESSOR.LastStage", "initial"};
    static float UsedMemory();  // Megabytes.
    static float FPS();         // The mean of the last minutes; 0 at first.
    static void UpdateFPSHistory(float fps);

    // Players of a class at school. Nothing tells us of them yet.
    static bool IsEduUser() { return !eduUserCode.empty(); }
    static inline std::string eduUserCode;
    static inline Event<> onSetEduUserCode;

    static void Forget();  // What was read stays read; this reads again. For tests.

private:
    static bool HasBit(int bit) { return UserLv() >> bit & 1; }
    static void CheckCurrentVersion();
};

}  // namespace quillow
