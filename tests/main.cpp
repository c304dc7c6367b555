#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include <cstdlib>
#include <filesystem>

#include "tests/FreshProgram.h"
#include "tests/QuietLog.h"

#ifdef __SANITIZE_ADDRESS__
#define SANITIZED
#elif __has_feature(address_sanitizer)
#define SANITIZED
#endif
#ifdef SANITIZED
// The software OpenGL driver keeps what it allocated.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:<unknown module>\n";
}
#endif

namespace {

// Lets every test find the program as it starts, in universal time.
struct FreshStart : doctest::IReporter {
    explicit FreshStart(const doctest::ContextOptions&) {}

    static void Begin()
    {
        quillow::StartAnew();
        setenv("TZ", "UTC0", 1);
        tzset();
    }
    void test_case_start(const doctest::TestCaseData&) override { Begin(); }
    void test_case_reenter(const doctest::TestCaseData&) override { Begin(); }
    void test_run_end(const doctest::TestRunStats&) override { quillow::ResetAll(); }

    void report_query(const doctest::QueryData&) override {}
    void test_run_start() override {}
    void test_case_end(const doctest::CurrentTestCaseStats&) override {}
    void test_case_exception(const doctest::TestCaseException&) override {}
    void subcase_start(const doctest::SubcaseSignature&) override {}
    void subcase_end() override {}
    void log_assert(const doctest::AssertData&) override {}
    void log_message(const doctest::MessageData&) override {}
    void test_case_skipped(const doctest::TestCaseData&) override {}
};
DOCTEST_REGISTER_LISTENER("FreshStart", 1, FreshStart);

// No test opens a window, plays a sound or asks the web, and neither do the programs that it starts.
void LeaveDesktop()
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    // Message boxes, and whoever asks for no driver, look for any display.
    unsetenv("DISPLAY");
    setenv("WAYLAND_DISPLAY", "none", 1);  // Unset, it would be the first.
    if (std::filesystem::exists("/dev/dri")) setenv("SDL_KMSDRM_DEVICE_INDEX", "99", 1);  // There is no such card.
    setenv("all_proxy", "http://127.0.0.1:1", 1);  // Nobody is there. What tests talk to is on this machine.
}

}  // namespace

int main(int argumentCount, char** arguments)
{
    LeaveDesktop();
    quillow::EngineLog::SetPrinting(quillow::leastPrintedInTests);
    quillow::Routines::onError = [](std::exception_ptr error) {  // See ProvokedErrors.
        if (const std::string line = quillow::ReportLostError(error); !line.empty()) FAIL_CHECK(line);
    };
    return doctest::Context(argumentCount, arguments).run();
}
