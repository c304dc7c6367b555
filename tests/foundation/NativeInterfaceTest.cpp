/*
 * Checks alarms, questions, the device's identifier, memory warnings and support links against a
 * RecordingDevice, which keeps what a phone would show or open. The Phone fixture stops the clock
 * at a known moment in a known time zone, so alarm times can be compared exactly. An alarm leaves
 * traces in three places: a numbered notification on the device, the list under "Alarm", and an
 * entry under "ALARM_" and its key.
 */
#include <doctest/doctest.h>

#include "engine/data/Preferences.h"
#include "engine/device/RecordingDevice.h"
#include "foundation/Alarm.h"
#include "foundation/NativeInterface.h"
#include "foundation/Share.h"
#include "foundation/UserBucket.h"
#include "tests/QuietLog.h"

using namespace quillow;

namespace {

struct Phone {
    QuietLog quiet;

    Phone()
    {
        setenv("TZ", "JST-9", 1);  // Alarms are given in local time, and kept in universal time.
        // The new zone must be taken up before ToUniversalTime needs it: 14:05:09 in Japan is
        // 05:05:09 in universal time.
        tzset();
        DeviceClock::Stop(ToUniversalTime(now));
    }
    void Register(const std::string& key, int minutes)
    {
        Alarm::Register(key, "Quillow", key, now + std::chrono::minutes(minutes));
    }
    // The numbers and texts that the phone will show.
    std::string Alarms()
    {
        std::string alarms;
        for (const auto& [number, notification] : device.Notifications())
            alarms += std::to_string(number) + notification.text + " ";
        return alarms;
    }

    const DateTime now = *ReadDate("03/07/2024 14:05:09");
    RecordingDevice& device = Device::Use<RecordingDevice>();
};

}  // namespace

TEST_CASE_FIXTURE(Phone, "an alarm takes the lowest free number, and the place of its key's older one")
{
    for (const char* key : {"a", "b", "c", "d"}) Register(key, 5);
    // Calling off c frees number 2, which e then takes; f gets 4, and a keeps 0 with its new time.
    Alarm::Unregister("c");
    CHECK(Alarms() == "0a 1b 3d ");
    Register("e", 5);
    Register("f", 5);
    Register("a", 9);
    CHECK(Alarms() == "0a 1b 2e 3d 4f ");
    CHECK(device.Notifications().at(0).time.time_since_epoch() ==
          (ToUniversalTime(now) + std::chrono::minutes(9)).time_since_epoch());
    // A date that is not after the stopped clock leaves the older alarm alone, while the overload
    // that takes hours accepts -0.5 and replaces it.
    Alarm::Register("b", "Quillow", "past", now);
    CHECK(Alarms() == "0a 1b 2e 3d 4f ");
    Alarm::Register("b", "Quillow", "late", -0.5);
    CHECK(Alarms() == "0a 1late 2e 3d 4f ");
    Alarm::AllUnregister();
    CHECK(Alarms() == "");
    CHECK(Preferences::GetText("Alarm") == "[]");
    CHECK_FALSE(Preferences::Has("ALARM_a"));
}

TEST_CASE_FIXTURE(Phone, "alarms of a damaged list can still be called off, and nobody calls off another's")
{
    for (const char* key : {"a", "b"}) Register(key, 5);
    // With the list unreadable, a's alarm must still be found, for which its own ALARM_ entry is
    // left.
    Preferences::SetText("Alarm", "[{");
    Alarm::Unregister("a");
    CHECK(Alarms() == "1b ");
    Preferences::SetText("Alarm", "[{");
    Alarm::AllUnregister();
    CHECK(Alarms() == "");
    CHECK(Preferences::KeysFrom("ALARM_").empty());

    // A left-over entry claims number 0, which then goes to a. Calling off "gone" must not remove
    // a's alarm.
    Preferences::SetInt("ALARM_gone", 0);
    Alarm::Register("a", "Quillow", "a", 2.5);
    CHECK(device.Notifications().at(0).time.time_since_epoch() ==
          (ToUniversalTime(now) + std::chrono::minutes(150)).time_since_epoch());
    Alarm::Unregister("gone");
    CHECK(Alarms() == "0a ");
    CHECK(Preferences::GetText("Alarm").find("\"date\": \"" + ToText(ToUniversalTime(now), "yyyy-MM-dd")) !=
          std::string::npos);
}

TEST_CASE_FIXTURE(Phone, "an alarm comes in time in the night in which the clocks are set")
{
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    for (const char* night : {"03/30/2025", "10/26/2025"})
        for (int minutes = 0; minutes < 240; minutes += 30) {
            // The starts run in universal time from 22:30 the evening before to 02:00, so they
            // cross the change at 01:00. Local time skips or repeats an hour there, but the wait
            // must stay 30 minutes.
            const DateTime start = *ReadDate(night + std::string(" 00:00:00")) + std::chrono::minutes(minutes - 90);
            CAPTURE(ToText(start));
            DeviceClock::Stop(start);
            Alarm::Register("a", "Quillow", "a", 0.5);
            CHECK(device.Notifications().at(0).time.time_since_epoch() ==
                  (start + std::chrono::minutes(30)).time_since_epoch());
        }
}

TEST_CASE_FIXTURE(Phone, "a device is known by the same name for good")
{
    const std::string first = NativeInterface::VendorIdentifier();
    CHECK(first.size() == 32);
    device.facts.advertisingId = "abc";
    CHECK(NativeInterface::VendorIdentifier() == first);
    // The kept identifier is gone after this, and the new one is the MD5 digest of "abc" in 32
    // hexadecimal digits.
    Preferences::Close();
    CHECK(NativeInterface::VendorIdentifier() == "900150983cd24fb0d6963f7d28e17f72");
    CHECK(UserBucket::GetUniqueIndex(1) == 0);
    CHECK(UserBucket::GetUniqueIndex(1000) == 107);
    CHECK(UserUniqueIndex::GetUniqueIndex(1000) == 804);
}

TEST_CASE_FIXTURE(Phone, "one question at a time")
{
    std::string story;
    const auto leaving = NativeInterface::onSetRecoverPoint.Subscribe([&](const std::string& name) { story += name; });
    NativeInterface::ShowAlert("Quit", "Sure?", "Yes", "No", [&](bool yes) { story += yes ? " yes" : " no"; });
    // Asked while the first question is open, this one is dropped: its callback is not called, and
    // the recover point is set just once.
    NativeInterface::ShowAlert("Quit", "Really?", "Yes", "No", [&](bool) { story += " never"; });
    device.Answer(false);
    CHECK_FALSE(device.PendingQuestion());
    CHECK(story == "showalert no");
}

TEST_CASE_FIXTURE(Phone, "short memory is told in the log, once it is asked for")
{
    HeardLog log;
    device.onTrimMemory.Raise(15);
    // The warning raised before this call leaves no line in the log.
    MemoryReporter::StartReporting();
    device.onTrimMemory.Raise(15);
    CHECK(log.lines == std::vector<std::string>{"MemoryReporter.OnTrimMemory(15) : 200/4096mb"});
}

TEST_CASE_FIXTURE(Phone, "support learns who asks")
{
    device.facts.advertisingId = "abc";
    device.facts.appVersion = "1.0 & more";
    Share::SendFeedback();
    // A space becomes %20 and & becomes %26, since a bare & would begin a new parameter.
    CHECK(
        device.openedLinks.back() ==
        "https://help.quillow.example/faq/?vid=900150983cd24fb0d6963f7d28e17f72&appid=game&app_version=1.0%20%26%20more"
        "&os=Linux&pubid=quillow");
    Share::OpenTerms();
    CHECK(device.openedLinks.back() == "https://quillow.example/terms");
    CHECK(Share::GetPubId("kr.co.maker.game") == "maker");
    CHECK(Share::GetPubId("com") == "");
    CHECK(Share::GetPubId("org.maker.game") == "");
}
