/*
 * Drops lines below a least kind, prints the rest on the error output if they are severe enough,
 * and then offers them to the hooks together with their stack trace. The settings are atomics that
 * writing threads read without a lock; the mutex guards only the list of hooks. A flag for each
 * thread keeps a hook that logs from being called again by its own line.
 */
#include "engine/data/Log.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <unwind.h>

#include <array>
#include <atomic>
#include <cctype>
#include <cstdio>
#include <memory>
#include <mutex>

#include "engine/data/AtReset.h"

namespace quillow {
namespace {

std::mutex mutex;
Listeners<EngineLog::Hook> hooks;
std::atomic<int> leastPrinted = 0;  // Of the kinds, or one past them.
std::atomic<LogKind> leastKind = LogKind::Info;
std::array<std::atomic<StackTraces>, 4> stackTraces;  // By kind.
thread_local bool isInsideHook = false;
const AtReset atReset([] {
    leastKind = LogKind::Info;
    for (auto& traces : stackTraces) traces = StackTraces::None;
});

// So that nothing in a text from outside passes for another line of the log.
std::string Printable(const std::string& text)
{
    std::string printed;
    for (const char letter : text) {
        // The cast matters: iscntrl is undefined for negative values, which bytes from 0x80 on
        // become where char is signed. A line break fails this test and is added by the next one
        // with an indent, so a second line can't start at the margin.
        if (letter == '\t' || !std::iscntrl(uint8_t(letter))) printed += letter;
        if (letter == '\n') printed += "\n  ";
    }
    return printed;
}

}  // namespace

void EngineLog::Write(LogKind kind, const std::string& text)
{
    if (kind < leastKind) return;
    static constexpr const char* names[] = {"info", "warning", "error", "exception"};
    const std::string trace = stackTraces[size_t(kind)] == StackTraces::Full ? StackTrace() : "";
    if (int(kind) >= leastPrinted)
        std::fprintf(stderr, "%s: %s\n%s", names[int(kind)], Printable(text).c_str(), trace.c_str());
    if (isInsideHook) return;
    // Only the list is fetched under the mutex. The hooks run after it is released, so one of them
    // may call AddHook without a deadlock.
    mutex.lock();
    const auto called = hooks.All();
    mutex.unlock();
    isInsideHook = true;
    for (const auto& hook : called) {
        try {
            (*hook)(kind, text, trace);
        } catch (...) {  // Whoever writes a line is not to blame.
            std::fprintf(stderr, "error: The listener to the log failed\n");
        }
    }
    isInsideHook = false;
}

Subscription EngineLog::AddHook(std::function<Hook> hook)
{
    std::lock_guard lock(mutex);
    return hooks.Subscribe(std::move(hook));
}

void EngineLog::SetLeastKind(LogKind kind)
{
    leastKind = kind;
}

std::string EngineLog::StackTrace()
{
    struct Calls {
        void* addresses[64];
        int count = 0;
    } calls;
    const auto add = [](_Unwind_Context* context, void* found) {
        auto& calls = *static_cast<Calls*>(found);
        // Ends the walk once all 64 places are taken; calls further out are missing from the
        // trace.
        if (calls.count == std::ssize(calls.addresses)) return _URC_END_OF_STACK;
        calls.addresses[calls.count++] = reinterpret_cast<void*>(_Unwind_GetIP(context));
        return _URC_NO_REASON;
    };
    _Unwind_Backtrace(add, &calls);

    std::string trace;
    for (int i = 1; i < calls.count; ++i) {  // The first is this function.
        Dl_info place{};
        dladdr(calls.addresses[i], &place);
        const char* symbol = place.dli_sname ? place.dli_sname : "?";
        // Demangling gives null for a name that is not a C++ one, such as main, and the raw symbol
        // is shown then. The buffer comes from malloc, hence free.
        const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, nullptr), free);
        trace += (name ? name.get() : symbol) + std::string("\n");
    }
    return trace;
}

void EngineLog::SetStackTraces(LogKind kind, StackTraces traces)
{
    stackTraces[size_t(kind)] = traces;
}

void EngineLog::SetPrinting(std::optional<LogKind> least)
{
    // Without a kind the limit is 4, one past Exception, which no kind reaches.
    leastPrinted = least ? int(*least) : int(LogKind::Exception) + 1;
}

}  // namespace quillow
