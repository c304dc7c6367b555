/*
 * Checks what the platform context does at a start, at a pause and with touches, and how older
 * dates are read. Tests on the context add it as a module and initialize it, then drive it through
 * the game loop: raised pauses for leaving and returning, steps for touches. What they compare
 * comes from preferences, counters or a text that listeners write to. Preferences outlast the
 * modules, so a test can repeat a start within one program.
 */
#include <doctest/doctest.h>

#include "engine/input/Input.h"
#include "foundation/NativeInterface.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"
#include "platform/PrefUtil.h"
#include "tests/platform/PhoneFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(Phone, "the first run is one, even when the program dies in it")
{
    DeviceClock::Stop(*ReadDate("01/05/2024 13:07:09"));
    const auto isFirstRun = [] {
        // Removing the modules and adding a new context imitates the next start of the program,
        // while the preferences stay as the first left them.
        Module::RemoveAll();
        auto& context = Module::AddModuleContext<PlatformContext>();
        context.Initialize();
        return context.isFirstRun;
    };
    CHECK(isFirstRun());
    // Years are counted differently there, so the stored date would change if the second start
    // took it for an old one and converted it.
    device.facts.country = "TH";
    DeviceClock::Stop(*ReadDate("03/05/2024 13:07:09"));
    CHECK_FALSE(isFirstRun());
    CHECK(Preferences::GetText("installed") == "2024-01-05 13:07:09");
    CHECK(Preferences::GetInt("PC_DATETIME_COMPLETED_MIGRATION") == 1);
}

TEST_CASE("dates of older versions are read as their country writes them")
{
    // The country decides the order of day and month and the calendar: in the TH row 2567 less 543
    // is 2024. Marks of the half day are read in the local language, so 1 in the afternoon is 13
    // and 12 in the morning is 0. A two-digit year of another calendar, a month 13 and a number
    // too large to hold give no date.
    const struct {
        const char *country, *text, *date;
    } cases[] = {{"US", "1/5/2024 1:07:09 PM", "2024-01-05 13:07:09"},
                 {"US", "1/5/2024 12:07:09 AM", "2024-01-05 00:07:09"},
                 {"DE", "05.01.2024 13:07:09", "2024-01-05 13:07:09"},
                 {"GB", "05/01/2024 13:07:09", "2024-01-05 13:07:09"},
                 {"KR", "2024-01-05 오후 1:07:09", "2024-01-05 13:07:09"},
                 {"TH", "5/1/2567 13:07:09", "2024-01-05 13:07:09"},
                 {"MX", "05/01/2024 01:07:09 p. m.", "2024-01-05 13:07:09"},
                 {"GR", "5/1/2024 12:07:09 πμ", "2024-01-05 00:07:09"},
                 {"SA", "25/06/45 01:07:09 م", ""},
                 {"US", "yesterday", ""},
                 {"US", "99999999999999999999/1/2024", ""},
                 {"US", "13/13/2024 1:07:09 PM", ""}};
    for (const auto& [country, text, expected] : cases) {
        CAPTURE(text);
        Device::Get().facts.country = country;
        const auto date = PrefUtil::ReadDateOfAnyCountry(text);
        CHECK((date ? ToText(*date, exactDateForm) : "") == expected);
    }
    // This test has no fixture to replace the device, so a new one is put in here, lest the last
    // country reach later tests.
    Device::Use<RecordingDevice>();
}

TEST_CASE_FIXTURE(Phone, "coming back from what the game itself opened is no return")
{
    int returns = 0;
    const auto counting = Platform::onEnterFromApplicationPause.Subscribe([&] { ++returns; });
    // Set before the context is initialized, this has no effect: the first return below still
    // counts.
    Platform::SetRecoverPoint("too early");
    Module::AddModuleContext<PlatformContext>().Initialize();
    // Gives the total so far, so an unchanged number means that the return was not counted.
    const auto leaveAndReturn = [&] {
        GameLoop::RaisePause(true);
        GameLoop::RaisePause(false);
        return returns;
    };
    CHECK(leaveAndReturn() == 1);
    // A recover point excuses a single return; the second one counts again.
    Platform::SetRecoverPoint("helpshift");
    CHECK(leaveAndReturn() == 1);
    CHECK(leaveAndReturn() == 2);
    // Opening a link excuses the next return in the same way.
    NativeInterface::OpenLink("https://quillow.example", "help");
    CHECK(leaveAndReturn() == 2);
    CHECK(leaveAndReturn() == 3);
}

TEST_CASE_FIXTURE(Phone, "touches are logged for whom the server says so, also after the start")
{
    Module::AddModuleContext<PlatformContext>().Initialize();
    int count = 0;
    const auto hearing = EngineLog::AddHook([&](LogKind, const std::string& line, const std::string&) {
        count += line.find("EI] Began (10,20)") != line.npos;
    });
    // Press and release each get a frame of their own, so that the game sees both.
    const auto echoesOf = [&](int userLv) {
        count = 0;
        Profile::SetUserLv(userLv);
        Input::Press({10, 20});
        GameLoop::Step();
        Input::Release({10, 20});
        GameLoop::Step();
        return count;
    };
    // Both bits are needed. Setting them a second time must still give one line and not two, and
    // clearing bit 23 ends the lines at once.
    constexpr int logged = 1 << Profile::logBit, echoed = 1 << 23;
    CHECK(echoesOf(logged) == 0);
    CHECK(echoesOf(logged + echoed) == 1);
    CHECK(echoesOf(logged + echoed) == 1);
    CHECK(echoesOf(logged) == 0);
}

TEST_CASE_FIXTURE(Phone, "who hears of a pause does so in order, whatever the others do")
{
    struct Listener : IApplicationEventListener {
        Listener(std::string& story, int order) : story(story), order(order) {}
        int CallbackOrder() const override { return order; }
        void OnAppPause(bool) override
        {
            // Written before the throw, so the broken listener also leaves its number.
            story += std::to_string(order) + " ";
            if (order == 1) throw std::runtime_error("broken");
        }
        std::string& story;
        int order;
    };
    std::string story;
    Listener last(story, 32), first(story, 0), broken(story, 1);
    // Added out of order, and one of them twice. The expected story shows calls sorted by
    // CallbackOrder, one for each listener, and that the exception from 1 does not keep 32 from
    // its turn.
    for (Listener* listener : {&last, &first, &broken, &first}) ApplicationEventHelper::AddListener(*listener);
    {
        // Destroyed before the pause, so it must have left the list by then: a call would use a
        // dead object, and 5 would appear.
        Listener gone(story, 5);
        ApplicationEventHelper::AddListener(gone);
    }
    GameLoop::RaisePause(true);
    CHECK(story == "0 1 32 ");
}
