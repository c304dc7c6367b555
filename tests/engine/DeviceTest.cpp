#include <doctest/doctest.h>

#include "engine/device/DesktopDevice.h"
#include "engine/device/RecordingDevice.h"
#include "engine/scene/Resources.h"
#include "tests/QuietLog.h"
#include "tests/engine/TouchFixture.h"

using namespace quillow;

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
    device.Answer(true);
    REQUIRE(device.PendingQuestion());
    CHECK(device.PendingQuestion()->title == "Rate?");
    device.Answer(true);
    device.Answer(false);
    CHECK(answers == "left unsure ");
    CHECK_FALSE(device.PendingQuestion());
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
    CHECK(device.facts.country.size() == 2);
}
