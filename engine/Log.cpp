/*
 * Prints log lines to stderr and hands them to one replaceable hook, from whichever thread writes.
 * Lost exceptions come in by the same way as text.
 */
#include "engine/Log.h"

#include <atomic>
#include <cstdio>
#include <memory>
#include <mutex>

#include "engine/Routine.h"

namespace quillow {
namespace {

using Hook = std::function<void(LogKind, const std::string&, const std::string&)>;

std::mutex mutex;
std::shared_ptr<const Hook> hook;
std::atomic<bool> isPrinting = true;
thread_local bool isInsideHook = false;

}  // namespace

void EngineLog::Write(LogKind kind, const std::string& text, const std::string& trace)
{
    static constexpr const char* names[] = {"info", "warning", "error", "exception"};
    if (isPrinting) std::fprintf(stderr, "%s: %s\n", names[int(kind)], text.c_str());
    // A line written by the hook itself is still printed, but not handed back to it, which would
    // never end.
    if (isInsideHook) return;
    std::shared_ptr<const Hook> called;
    {
        std::lock_guard lock(mutex);
        // The copy keeps the hook alive during the call, which runs unlocked so that the hook may
        // itself call `SetHook`.
        called = hook;
    }
    if (!called || !*called) return;
    isInsideHook = true;
    (*called)(kind, text, trace);
    isInsideHook = false;
}

void EngineLog::SetHook(Hook newHook)
{
    std::lock_guard lock(mutex);
    hook = std::make_shared<const Hook>(std::move(newHook));
}

void EngineLog::SetPrinting(bool on)
{
    isPrinting = on;
}

// Needs a real exception: rethrowing a null pointer is undefined.
void ReportLostError(std::exception_ptr error)
{
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& e) {
        EngineLog::Write(LogKind::Exception, std::string("A routine ended with an error: ") + e.what());
    } catch (...) {
        EngineLog::Write(LogKind::Exception, "A routine ended with an unknown error");
    }
}

}  // namespace quillow
