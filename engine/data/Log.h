// The engine's log: a line on the error output, and hooks that are offered every line.
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/data/Event.h"

namespace quillow {

enum class LogKind { Info, Warning, Error, Exception };  // From harmless to severe.
enum class StackTraces { None, Full };

class EngineLog {
public:
    // May be called from any thread.
    static void Write(LogKind kind, const std::string& text);

    // Called on the writing thread. A line that is written inside a hook is printed, not offered again.
    using Hook = void(LogKind, const std::string& text, const std::string& trace);
    [[nodiscard]] static Subscription AddHook(std::function<Hook> hook);

    // What is less severe is neither printed nor offered.
    static void SetLeastKind(LogKind kind);

    static std::string StackTrace();  // One line a call, the caller's own first.
    // For lines of that kind: printed below them, and offered beside them. None at start.
    static void SetStackTraces(LogKind kind, StackTraces traces);

    // What is less severe is offered, but not printed; without a kind nothing is. Tests keep their output clean.
    static void SetPrinting(std::optional<LogKind> least);
};

inline void LogInfo(const std::string& text)
{
    EngineLog::Write(LogKind::Info, text);
}
inline void LogWarning(const std::string& text)
{
    EngineLog::Write(LogKind::Warning, text);
}
inline void LogError(const std::string& text)
{
    EngineLog::Write(LogKind::Error, text);
}

}  // namespace quillow
