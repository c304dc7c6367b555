/*
 * Checks which log lines reach a listener that may send them off the device, and in what form.
 * Lines take two ways there: those that are printed pass through the engine's log, the others are
 * offered directly, so many cases write one of each. The fixture opens the way, collects what is
 * offered, and closes it again at the end.
 */
#include <doctest/doctest.h>

#include <thread>

#include "engine/data/Log.h"
#include "engine/scene/GameLoop.h"
#include "foundation/ColoredDebug.h"
#include "foundation/Debugger.h"
#include "tests/QuietLog.h"

using namespace quillow;

namespace {

// Hears what may leave the device.
struct Forwarder {
    Forwarder()
    {
        Debugger::SetEnableLocalLog(false);
        Debugger::SetDebuggerBlocked(false);
        Debugger::Initialize();
        listening = Debugger::OnSendAllowedLog([this](LogLevel level, const std::string& text) {
            // Cuts the text at its first line break, so that a trace below it does not disturb the
            // comparisons.
            heard += std::to_string(int(level)) + " " + text.substr(0, text.find('\n')) + "; ";
        });
    }
    ~Forwarder()
    {
        // The debugger and the engine's log are shared by the cases, so blocking and the least
        // kind are set back here.
        Debugger::SetDebuggerBlocked(true);
        EngineLog::SetLeastKind(LogKind::Info);
    }
    // Empties the collected text as well, so each check sees only what came since the last one.
    std::string Heard() { return std::exchange(heard, {}); }

    QuietLog quiet;
    std::string heard;
    // Declared after heard and thus destroyed before it, since its callback writes there.
    Subscription listening;
};

}  // namespace

TEST_CASE_FIXTURE(Forwarder, "every line is offered once, whether it is printed or not")
{
    GameLoop::Steps(2);
    Debugger::Verbose("x");
    // The leading 0 is the level, M the main thread, and 2 the frames stepped since the fixture
    // was set up.
    CHECK(Heard() == "0 M|2|x; ");
    Debugger::Info("x");
    CHECK(Heard() == "2 M|2|x; ");
    Debugger::SetCurrentLogLevel(LogLevel::Verbose);
    Debugger::Verbose("x");
    CHECK(Heard() == "2 M|2|x; ");  // At the level of the engine's plain lines.
    EngineLog::Write(LogKind::Exception, "lost");
    CHECK(Heard() == "5 lost; ");
    // Joined at once, so the text is complete before it is read. The mark for another thread is T.
    std::thread([] { Debugger::Warning("x"); }).join();
    CHECK(Heard().starts_with("3 T"));
}

TEST_CASE_FIXTURE(Forwarder, "lines about a subject are for those who ask for it")
{
    const auto write = [](LogLevel level) { Debugger::LogWithCategory("ads", level, "x"); };
    write(LogLevel::Error);
    CHECK(Heard() == "");
    Debugger::SetAllowedCategories({"ads"});
    write(LogLevel::Error);
    // Stays unheard although its subject is now allowed; only the error passes.
    write(LogLevel::Debug);
    CHECK(Heard() == "4 M|0|x; ");
}

TEST_CASE_FIXTURE(Forwarder, "a listener that fails hurts neither the writer nor later lines")
{
    // The subscriptions are kept in variables because the listening ends with them. One listener
    // throws an exception object and the other a plain number, so catching std::exception alone
    // would not be enough.
    const auto failing =
        Debugger::OnSendAllowedLog([](LogLevel, const std::string&) { throw std::runtime_error("no network"); });
    const auto wild = Debugger::OnSendAllowedLog([](LogLevel, const std::string&) { throw 1; });
    for (int i = 0; i < 2; ++i) {
        Debugger::Verbose("x");
        Debugger::Info("x");
        CHECK(Heard() == "0 M|0|x; 2 M|0|x; ");
    }
    // Leaves the hook below as the only writer to heard.
    listening.reset();
    auto hearing = EngineLog::AddHook([&](LogKind, const std::string& text, const std::string&) {
        heard += text;
        throw 1;
    });
    LogInfo("a");
    LogInfo("b");
    // The second letter shows that a hook that threw is called again.
    CHECK(Heard() == "ab");
}

TEST_CASE("a text from outside passes for no other line of the log")
{
    char* printed = nullptr;
    size_t size = 0;
    // Puts a stream in memory in the place of stderr, so the printed bytes can be compared.
    FILE* const usual = std::exchange(stderr, open_memstream(&printed, &size));
    LogError("Käse\r\nerror: 빵\tc\x1b[2K");
    // stderr is put back before the stream is closed, and closing it is what makes the buffer
    // final, so this must come before the text is read.
    std::fclose(std::exchange(stderr, usual));
    // The second line is indented so that its "error:" does not start a line. The carriage return
    // and the escape character are gone, while the tab and the letters beyond ASCII stay.
    CHECK(std::string(printed) == "error: Käse\n  error: 빵\tc[2K\n");
    std::free(printed);
}

TEST_CASE_FIXTURE(Forwarder, "a failed assert is marked, traced and offered as such")
{
    std::string trace;
    const auto tracing = Debugger::OnSendAllowedLog([&](LogLevel, const std::string& text) { trace = text; });
    Debugger::Assert(true, "fine");
    Debugger::Assert(false, "bad index");
    // A failed assert gives two lines, an error and an exception, with blanks turned into
    // underscores. When the level is Silent, the exception still comes.
    CHECK(Heard() == "4 [ASSERT]_bad_index; 5 [ASSERT]_bad_index; ");
    CHECK(std::count(trace.begin(), trace.end(), '\n') > 2);
    // The trace begins with the caller, not with the assert itself.
    CHECK(trace.find("Debugger::Assert") == std::string::npos);
    Debugger::SetCurrentLogLevel(LogLevel::Silent);
    Debugger::Assert(false, "bad index");
    CHECK(Heard() == "5 [ASSERT]_bad_index; ");
}

TEST_CASE_FIXTURE(Forwarder, "lines tell where they come from when they are asked to")
{
    std::string traces;
    auto hearing = EngineLog::AddHook([&](LogKind, const std::string& text, const std::string& trace) {
        traces += text.back() + std::string(trace.empty() ? "- " : "+ ");
    });
    Debugger::Warning("a");
    // Applies to this level alone: the error after it has no trace.
    Debugger::SetStackTraceLogType(LogLevel::Warning, StackTraces::Full);
    Debugger::Warning("b");
    Debugger::Error("c");
    Debugger::SetStackTraceLogType(LogLevel::Warning, StackTraces::None);
    Debugger::Warning("d");
    CHECK(traces == "a- b+ c- d- ");
}

TEST_CASE_FIXTURE(Forwarder, "nothing leaves without consent, nor what the engine's filter drops")
{
    EngineLog::SetLeastKind(LogKind::Error);
    // A line the engine drops must not get out by the direct way either.
    Debugger::Warning("dropped");
    CHECK(Heard() == "");
    Debugger::Error("kept");
    CHECK(Heard() == "4 M|0|kept; ");
    Debugger::SetDebuggerBlocked(true);
    Debugger::Error("stays here");
    Debugger::Verbose("stays here");
    CHECK(Heard() == "");
}

TEST_CASE_FIXTURE(Forwarder, "a listener that logs is not offered its own lines")
{
    // Its lines go both ways, printed and direct. If they were offered again, each would call this
    // listener anew without end.
    const auto loud = Debugger::OnSendAllowedLog([](LogLevel, const std::string&) {
        Debugger::Verbose("sent");
        Debugger::Error("sent");
    });
    Debugger::Verbose("x");
    Debugger::Info("x");
    CHECK(Heard() == "0 M|0|x; 2 M|0|x; ");
}

TEST_CASE_FIXTURE(Forwarder, "a coloured line may have one above it")
{
    ColoredDebug::Log("hello", DebugColor::Lime);
    CHECK(Heard() == "2 <color=#00FF22>hello</color>; ");
    ColoredDebug::SetEnablePrefix(true);
    ColoredDebug::SetPrefix("--");
    ColoredDebug::Log("hello", DebugColor::Red);
    // The prefix is a line of its own, at the same level and in the colour of the line it
    // precedes.
    CHECK(Heard() == "2 <color=#D77265>--</color>; 2 <color=#D77265>hello</color>; ");
}
