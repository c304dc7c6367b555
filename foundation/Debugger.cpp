/*
 * Marks each line with its thread, prints it from the current level on, and offers it to
 * listeners. What Log prints reaches them through the hook that Initialize puts on the engine's
 * log; what it doesn't print goes to them directly. Settings are atomic or behind a mutex, because
 * any thread may log. Until Initialize has run, no thread counts as the main one and printed lines
 * of Log are not offered.
 */
#include "foundation/Debugger.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <mutex>

#include "engine/data/AtReset.h"
#include "engine/scene/GameLoop.h"

namespace quillow {
namespace {

std::atomic<LogLevel> currentLogLevel = LogLevel::Verbose;
std::atomic<bool> enableLocalLog = false;
std::atomic<bool> isDebuggerBlocked = true;
// Thread numbers begin at 1, so 0 matches no thread.
std::atomic<int> mainThreadId = 0;
std::mutex categoriesMutex;
std::set<std::string> allowedCategories;

Subscription engineLines;

// Dropping the hook means that Initialize has to run again before the engine's lines are offered.
// Listeners and the main thread's number stay.
const AtReset atReset([] {
    engineLines.reset();
    Debugger::SetAllowedCategories({});
    currentLogLevel = LogLevel::Verbose;
    enableLocalLog = false;
    isDebuggerBlocked = true;
});

std::mutex listenersMutex;
Event<LogLevel, const std::string&> listeners;

// A thread gets the next number at its first call and keeps it; the atomic counter gives no number
// twice.
int ThreadId()
{
    static std::atomic<int> lastId = 0;
    thread_local const int id = ++lastId;
    return id;
}

// "M|120|" on the main thread in frame 120, "T3|" on the third thread to be numbered. The frame is
// read on the main thread only.
std::string LinePrefix()
{
    return Debugger::IsMainThread() ? fmt::format("M|{}|", GameLoop::FrameCount()) : fmt::format("T{}|", ThreadId());
}

// Verbose, Debug, Info and Silent all become Info here, so a printed Debug line reaches the
// listeners as Info by way of the hook.
LogKind ToLogKind(LogLevel level)
{
    switch (level) {
        case LogLevel::Warning:
            return LogKind::Warning;
        case LogLevel::Error:
        case LogLevel::Assert:
            return LogKind::Error;
        default:
            return LogKind::Info;
    }
}

LogLevel FromLogKind(LogKind kind)
{
    switch (kind) {
        case LogKind::Warning:
            return LogLevel::Warning;
        case LogKind::Error:
            return LogLevel::Error;
        case LogKind::Exception:
            return LogLevel::Assert;
        default:
            return LogLevel::Info;
    }
}

}  // namespace

void Debugger::Log(LogLevel level, const std::string& message)
{
    const std::string line = LinePrefix() + message;
    if (level >= currentLogLevel)
        EngineLog::Write(ToLogKind(level), line);  // Its hook offers the line.
    else
        InvokeSendAllowedLog(level, line);
}

// Unlike Log, a line that is below the level or of another category isn't offered to listeners
// either.
void Debugger::LogWithCategory(const std::string& category, LogLevel level, const std::string& message)
{
    if (level >= currentLogLevel && IsAllowedCategory(category)) Log(level, message);
}

bool Debugger::IsAllowedCategory(const std::string& category)
{
    std::lock_guard lock(categoriesMutex);
    return allowedCategories.contains(category);
}

void Debugger::SetAllowedCategories(std::set<std::string> categories)
{
    std::lock_guard lock(categoriesMutex);
    allowedCategories = std::move(categories);
}

void Debugger::Assert(bool condition, const std::string& message)
{
    if (condition) return;
    std::string text = "[ASSERT]_" + message;
    // Done before the trace is added, so only the message loses its spaces: "no level" becomes
    // "[ASSERT]_no_level".
    std::replace(text.begin(), text.end(), ' ', '_');
    const std::string trace = EngineLog::StackTrace();
    // A trace without a line break is kept whole, as the position after "not found" wraps round to
    // 0.
    text += '\n' + trace.substr(trace.find('\n') + 1);  // From the caller on.
    if (currentLogLevel <= LogLevel::Assert) EngineLog::Write(LogKind::Error, text);
    InvokeSendAllowedLog(LogLevel::Assert, text);
}

LogLevel Debugger::CurrentLogLevel()
{
    return currentLogLevel;
}

void Debugger::SetCurrentLogLevel(LogLevel level)
{
    currentLogLevel = level;
}

void Debugger::SetStackTraceLogType(LogLevel level, StackTraces traces)
{
    EngineLog::SetStackTraces(ToLogKind(level), traces);
}

bool Debugger::EnableLocalLog()
{
    return enableLocalLog;
}

void Debugger::SetEnableLocalLog(bool on)
{
    enableLocalLog = on;
    // Replaces whatever SetCurrentLogLevel chose before.
    currentLogLevel = on ? LogLevel::Verbose : LogLevel::Info;
}

Subscription Debugger::OnSendAllowedLog(std::function<void(LogLevel, const std::string&)> listener)
{
    std::lock_guard lock(listenersMutex);
    return listeners.Subscribe(std::move(listener));
}

void Debugger::InvokeSendAllowedLog(LogLevel level, const std::string& text)
{
    // One flag for each thread. A listener that logs comes back here through the hook and would
    // otherwise call itself without end.
    thread_local bool isOffering = false;
    if (isOffering || isDebuggerBlocked) return;
    // The listeners are copied under the lock but called outside it, so one that subscribes
    // another doesn't wait for itself.
    listenersMutex.lock();
    const auto asked = listeners.All();
    listenersMutex.unlock();
    isOffering = true;
    for (const auto& listener : asked) {
        try {
            (*listener)(level, text);
        } catch (const std::exception& error) {  // Whoever writes a line is not to blame.
            // Printed but not offered, since the flag is still set. The remaining listeners still
            // get the line.
            EngineLog::Write(LogKind::Error, std::string("A listener to the log failed: ") + error.what());
        } catch (...) {
            EngineLog::Write(LogKind::Error, "A listener to the log failed");
        }
    }
    isOffering = false;
}

void Debugger::SetDebuggerBlocked(bool isBlocked)
{
    isDebuggerBlocked = isBlocked;
}

void Debugger::Initialize()
{
    mainThreadId = ThreadId();
    // Applies the level that belongs to the flag: Info instead of Verbose unless the local log is
    // already on.
    SetEnableLocalLog(enableLocalLog);
    engineLines = EngineLog::AddHook([](LogKind kind, const std::string& text, const std::string&) {
        InvokeSendAllowedLog(FromLogKind(kind), text);
    });
}

bool Debugger::IsMainThread()
{
    return mainThreadId == ThreadId();
}

}  // namespace quillow
