/*
 * Checks the order, the progress and the failures of the platform's start, using small modules
 * that count, dawdle or throw. Modules are added first, then InitAsync initializes them one after
 * another and tells its progress through a callback.
 */
#include <doctest/doctest.h>

#include <chrono>
#include <thread>

#include "platform/Module.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"
#include "platform/Profile.h"
#include "tests/platform/PhoneFixture.h"

using namespace quillow;

namespace {

struct Plain : IModuleContext {
    void Initialize() override { ++count; }
    static inline int count = 0;
};
struct Slow : IModuleContext {
    // Long enough to use up a frame, so that the next module is put off to another one.
    void Initialize() override { std::this_thread::sleep_for(std::chrono::milliseconds(120)); }
};
struct Broken : IModuleContext {
    void Initialize() override { throw std::runtime_error("broken"); }
};

Task<> ReportHalfAndAll(Progress progress)
{
    progress(0.5f);
    co_await NextFrame();
    progress(1);
}

}  // namespace

TEST_CASE_FIXTURE(Phone, "the start takes six steps and tells how far it is")
{
    Module::AddModuleContext<PlatformContext>();
    std::string told;
    const auto back = Platform::initBAAS.Subscribe([&] { told += "back end "; });
    const auto first = Platform::onCompleteInitialize.Subscribe(ReportHalfAndAll);
    const auto second = Platform::onCompleteInitialize.Subscribe(ReportHalfAndAll);
    std::vector<float> parts;
    Finish(Platform::InitAsync([&](float part) { parts.push_back(part); }));
    CHECK(Platform::IsInitialized());
    CHECK(told == "back end ");
    CHECK(std::is_sorted(parts.begin(), parts.end()));
    REQUIRE(parts.size() > 4);
    // The two subscribers share the sixth step. With one at half and the other at nothing the step
    // is at 0.25, which makes 5.25 of 6; three more reports follow up to 1.
    CHECK(parts[parts.size() - 4] == doctest::Approx(5.25 / 6));
    CHECK(parts.back() == 1);
}

TEST_CASE_FIXTURE(Phone, "a module begins in a new frame when the last one was slow; a broken one ends the start")
{
    // The count is static and outlives a test.
    Plain::count = 0;
    Module::AddModuleContext<Slow>();
    Module::AddModuleContext<Plain>();
    const Routine start = TaskManager::StartRoutine(Platform::InitAsync());
    CHECK(Plain::count == 0);
    GameLoop::Step();
    CHECK(Plain::count == 1);

    Module::RemoveAll();
    Module::AddModuleContext<Broken>();
    Module::AddModuleContext<Plain>();
    CHECK_THROWS_WITH(Finish(Platform::InitAsync()), "broken");
    // Still 1: the exception ended the start before Plain's turn.
    CHECK(Plain::count == 1);
}
