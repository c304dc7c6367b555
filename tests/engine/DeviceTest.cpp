/*
 * Device facts, queued questions and the opening of links are checked without anyone at the
 * screen. The desktop device is built anew after the environment has been set, while questions go
 * to a recording device whose answers the test gives itself.
 */
#include <doctest/doctest.h>

#include "engine/device/DesktopDevice.h"
#include "engine/device/RecordingDevice.h"
#include "engine/scene/Resources.h"
#include "tests/QuietLog.h"
#include "tests/engine/TouchFixture.h"

using namespace quillow;

TEST_CASE("a desktop speaks the language that its settings put first")
{
    const char* const names[] = {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"};
    const struct {
        std::array<const char*, 4> values;
        const char *language, *country;
    } cases[] = {{{"", "", "", "de_DE.UTF-8"}, "de", "DE"},
                 {{"", "", "de_AT.UTF-8", "en_US.UTF-8"}, "de", "AT"},
                 {{"", "ko_KR", "", "en_US.UTF-8"}, "ko", "KR"},
                 {{"de:en", "", "", "en_US.UTF-8"}, "de", "US"},
                 {{"", "", "", "ast_ES.UTF-8"}, "en", "ES"},
                 {{"", "", "", "de"}, "de", ""},
                 {{"", "", "", "C"}, "en", ""},
                 {{"", "", "", ""}, "en", ""}};
    for (const auto& [values, language, country] : cases) {
        CAPTURE(values[3]);
        for (size_t i = 0; i < 4; ++i) setenv(names[i], values[i], 1);
        const DesktopDevice device;
        CHECK(device.facts.language == language);
        CHECK(device.facts.country == country);
    }
    for (const char* name : names) unsetenv(name);
}

TEST_CASE("questions are answered one after the other, also those that an answer asks")
{
    auto& device = Device::Use<RecordingDevice>();
    std::string answers;
    const auto ask = [&](const char* title, std::function<void(bool)> then) {
        device.Ask({.title = title, .text = "", .yes = "Yes", .no = "No", .answer = std::move(then)});
    };
    ask("Leave?", [&](bool isYes) {
        answers += isYes ? "left " : "stayed ";
        ask("Sure?", [&](bool isSure) { answers += isSure ? "sure " : "unsure "; });
    });
    ask("Rate?", nullptr);
    // The answer asks "Sure?" while "Rate?" already waits, so the new question goes to the end of
    // the queue.
    device.Answer(true);
    REQUIRE(device.PendingQuestion());
    CHECK(device.PendingQuestion()->title == "Rate?");
    // "Rate?" has no function to call, and answering it must still bring up the next question.
    device.Answer(true);
    device.Answer(false);
    CHECK(answers == "left unsure ");
    CHECK_FALSE(device.PendingQuestion());
    // With nothing pending, an answer is accepted without effect.
    device.Answer(true);
}

TEST_CASE("a desktop opens pages only, and knows itself")
{
    const QuietLog quiet;
    DesktopDevice device;
    for (const char* address : {"", "--help", "file:///etc/passwd", "/bin/sh", "javascript:alert(1)"})
        CHECK_FALSE(device.OpenLink(address));
    CHECK(device.UsedMegabytes() > 1);
    CHECK(device.facts.language.size() == 2);
}
