// The game's log. Lines from the current level on are printed; every line is offered to the crash reporter, as long as
// the player's consent allows it.
#pragma once
#include <functional>
#include <set>
#include <string>

#include "engine/data/Event.h"
#include "engine/data/Log.h"

namespace quillow {

enum class LogLevel { Verbose, Debug, Info, Warning, Error, Assert, Silent };

// All of it may be called from any thread.
class Debugger {
public:
    static void Log(LogLevel level, const std::string& message);
    static void Log(const std::string& message) { Log(LogLevel::Verbose, message); }
    static void Verbose(const std::string& message) { Log(LogLevel::Verbose, message); }
    static void Debug(const std::string& message) { Log(LogLevel::Debug, message); }
    static void Info(const std::string& message) { Log(LogLevel::Info, message); }
    static void Warning(const std::string& message) { Log(LogLevel::Warning, message); }
    static void Error(const std::string& message) { Log(LogLevel::Error, message); }

    // Lines about one subject, written only while somebody wants to read about it.
    static void LogWithCategory(const std::string& category, LogLevel level, const std::string& message);
    static bool IsAllowedCategory(const std::string& category);
    static void SetAllowedCategories(std::set<std::string> categories);  // None at start.

    // A failed condition is logged with its stack trace; the game goes on.
    static void Assert(bool condition, const std::string& message = {});

    static LogLevel CurrentLogLevel();
    static void SetCurrentLogLevel(LogLevel level);
    static void SetStackTraceLogType(LogLevel level, StackTraces traces);  // Of printed lines.
    static bool EnableLocalLog();
    static void SetEnableLocalLog(bool on);  // Also sets the level: everything when on, else from Info.

    // Called on the thread that logs. What a listener logs itself is not offered again.
    [[nodiscard]] static Subscription OnSendAllowedLog(std::function<void(LogLevel, const std::string&)> listener);

    // Nothing leaves the device until it is first told that it may. To be told again when consent or country changes.
    static void SetDebuggerBlocked(bool isBlocked);

    // Called once at start, on the main thread: from then on the engine's own lines are offered, too.
    static void Initialize();
    static bool IsMainThread();

private:
    static void InvokeSendAllowedLog(LogLevel level, const std::string& text);
};

}  // namespace quillow
