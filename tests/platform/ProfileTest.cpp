/*
 * Checks what the profile keeps about a player: flags, installation, versions and playing time.
 * Forget followed by Init, or by a getter, imitates the next start, so what is then right must
 * have come from storage. The device's clock is stopped wherever a date matters.
 */
#include <doctest/doctest.h>

#include "foundation/Define.h"
#include "platform/Platform.h"
#include "tests/platform/PhoneFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(Phone, "the word of flags tells what a player may do; a wrong one allows nothing")
{
    CHECK(Profile::ToString() == "SU(False) LL(False) LR(False) EC(False) AT(False) DA(False) EI(False) FQ(1)");
    // The low part is a share of 1024: 3 << 8 is 768 and reads as 0.75, while the untouched 1024
    // reads as 1.
    Profile::SetUserLv(1 << 30 | 1 << 27 | 3 << 8);
    CHECK(Profile::ToString() == "SU(True) LL(False) LR(False) EC(True) AT(False) DA(False) EI(False) FQ(0.75)");
    CHECK(Define::IsEnableCheat());
    Profile::Forget();
    Finish(Profile::Init([](float) {}));
    CHECK(Profile::IsSuperUser());  // It was stored.
    // A negative word is replaced by 1024, which also takes away the flags set before.
    Profile::SetUserLv(-5);
    CHECK(Profile::UserLv() == 1024);
    CHECK_FALSE(Define::IsEnableCheat());
}

TEST_CASE_FIXTURE(Phone, "the time of the installation stays, in the form that servers read")
{
    // In this notation JST-9 lies nine hours ahead of universal time. The text sent must still say
    // 13:07:09 and not 22:07:09.
    setenv("TZ", "JST-9", 1);
    tzset();
    DeviceClock::Stop(*ReadDate("01/05/2024 13:07:09"));
    CHECK(Profile::InstallTimeStr() == "2024-01-05+13%3a07%3a09+GMT");
    DeviceClock::Stop(*ReadDate("02/05/2024 13:07:09"));
    Profile::Forget();
    CHECK(ToUniversalTime(Profile::InstallTime()) == *ReadDate("01/05/2024 13:07:09"));
    CHECK(Profile::UUID().size() == 41);
    CHECK(Profile::UUID() == Profile::UUID());
}

TEST_CASE_FIXTURE(Phone, "an update is known for one whole run, and the first version for good")
{
    // Gives old version, current version, then the version and prefix of the installation, as in
    // "1.0>1.1 1.0.A".
    const auto start = [&](const char* version, const char* prefix) {
        device.facts.appVersion = version;
        Profile::Forget();
        Profile::SetPrefix(prefix);
        Finish(Profile::Init([](float) {}));
        return Profile::OldVersion() + ">" + Profile::CurrentVersion() + " " + Profile::InstallVersion() +
               Profile::InstallPrefix();
    };
    CHECK(start("1.0", ".A") == "1.0>1.0 1.0.A");
    CHECK(start("1.1", ".B") == "1.0>1.1 1.0.A");
    CHECK(Profile::IsVersionChanged());
    // At the next start with the same version the old one has caught up, so the update is no
    // longer reported.
    CHECK(start("1.1", ".B") == "1.1>1.1 1.0.A");
}

TEST_CASE_FIXTURE(Phone, "a day's playing time adds up, and a new day begins with the running session")
{
    DeviceClock::Stop(*ReadDate("01/05/2024 13:00:00"));
    Finish(Profile::Init([](float) {}));
    const auto play = [](int seconds) {
        GameLoop::Steps(seconds * 60);
        return std::lround(Profile::DailySessionTime());
    };
    CHECK(play(30) == 30);
    CHECK(play(20) == 50);
    // Restarting the session keeps the 50 seconds already counted for the day.
    Profile::UpdateSessionStartTime();
    CHECK(play(10) == 60);
    Profile::SetDailySessionCount(Profile::DailySessionCount() + 3);
    CHECK(Profile::DailySessionCount() == 3);
    DeviceClock::Stop(*ReadDate("01/06/2024 13:00:00"));
    // The session restarted above had run 10 seconds when the day changed. With these 5 it gives
    // 15, and the 60 of the day before are gone.
    CHECK(play(5) == 15);
    CHECK(Profile::DailySessionCount() == 0);

    // A mean of all 130 readings would be about 132, so the first ten must no longer count.
    for (int i = 0; i < 130; ++i) Profile::UpdateFPSHistory(i < 10 ? 1000 : 60);
    CHECK(Profile::FPS() == 60);
}
