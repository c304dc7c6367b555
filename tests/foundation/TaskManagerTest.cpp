/*
 * Checks how work is put off: by frames, by game time, from other threads and in routines that can
 * be paused. The fixture sets up the debugger and the task manager first, then each test hands
 * over callbacks and steps the game loop by hand, so that the frame in which something runs is
 * known exactly.
 */
#include <doctest/doctest.h>

#include <thread>

#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "tests/QuietLog.h"

using namespace quillow;

namespace {

struct Loop {
    Loop()
    {
        Debugger::Initialize();
        TaskManager::Initialize();
    }

    // Takes the flag by reference, since a callback sets it during a step. The result is the
    // number of steps taken, or the limit if the flag never came.
    int StepsUntil(const bool& done, int limit)
    {
        int steps = 0;
        for (; !done && steps < limit; ++steps) GameLoop::Step();
        return steps;
    }
};

}  // namespace

TEST_CASE_FIXTURE(Loop, "later calls wait for frames or for game time")
{
    GameLoop::SetTimeScale(2);
    bool framesPassed = false, secondsPassed = false;
    TaskManager::DoNextFrame([&] { framesPassed = true; }, 2);
    TaskManager::DoSecondsAfter([&] { secondsPassed = true; }, 30);
    CHECK(StepsUntil(framesPassed, 5) == 2);
    // At double speed 30 seconds of game time pass in 15 real ones, which is 900 steps of a
    // sixtieth; two of them were taken above.
    CHECK(2 + StepsUntil(secondsPassed, 2000) == 15 * 60);
}

TEST_CASE_FIXTURE(Loop, "a call from within a frame never comes in the same frame")
{
    struct Caller : Component {
        void Started() override
        {
            TaskManager::DoNextFrame([this] { ranIn = GameLoop::FrameCount(); });
        }
        int ranIn = 0;
    };
    auto& caller = Node::Root().AddChild("Caller").Add<Caller>();
    GameLoop::Steps(3);
    CHECK(caller.ranIn == 2);
}

TEST_CASE_FIXTURE(Loop, "work of other threads is done in the next frame, in order, whatever fails")
{
    std::string done;
    TaskManager::ExecuteOnMainThread([&] { done += "now "; });
    // An empty function is accepted and does nothing.
    TaskManager::ExecuteOnMainThread({});
    CHECK(done == "now ");
    std::thread([&] {
        TaskManager::ExecuteOnMainThread([&] { done += "a "; });
        // Neither an exception nor a thrown number may keep the calls behind it from running.
        TaskManager::ExecuteOnMainThread([] { throw std::runtime_error("broken"); });
        TaskManager::ExecuteOnMainThread([] { throw 1; });
        TaskManager::ExecuteOnMainThread([&] {
            // Waiting for a thread that hands over work itself must not hang.
            std::thread([&] { TaskManager::ExecuteOnMainThread([&] { done += "c "; }); }).join();
            done += "b ";
        });
    }).join();
    CHECK(done == "now ");
    const QuietLog quiet;
    GameLoop::Step();
    CHECK(done == "now a b ");
    // "c" was handed over while the queue was being worked off, so it waits for one more step.
    GameLoop::Step();
    CHECK(done == "now a b c ");
}

TEST_CASE_FIXTURE(Loop, "managed routines stand still while paused")
{
    int steps = 0;
    // The counter is a parameter because a coroutine keeps its parameters, but not the captures of
    // its lambda.
    const auto count = [](int& steps) -> Task<> {
        for (;; ++steps) co_await NextFrame(TaskManager::managedTime);
    };
    TaskManager::StartRoutine(count(steps));
    GameLoop::Steps(3);
    CHECK(steps == 3);
    TaskManager::paused = true;
    GameLoop::Steps(3);
    CHECK(steps == 3);
    TaskManager::paused = false;
    GameLoop::Steps(2);
    CHECK(steps == 5);
}
