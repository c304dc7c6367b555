// A phone on which the game was just installed, for one test.
#pragma once
#include <chrono>
#include <limits>
#include <thread>

#include "engine/data/Preferences.h"
#include "engine/device/RecordingDevice.h"
#include "engine/scene/GameLoop.h"
#include "foundation/DateTime.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "platform/ApplicationEventHelper.h"
#include "platform/Module.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "platform/services/OutsideService.h"
#include "tests/QuietLog.h"

namespace quillow {

struct Phone {
    Phone()
    {
        Debugger::Initialize();
        TaskManager::Initialize();
        ApplicationEventHelper::Initialize();
    }
    ~Phone()
    {
        GameLoop::Reset();
        Module::RemoveAll();
    }

    // Frames pass quickly, but leave the servers of a test their turn.
    static void Step()
    {
        GameLoop::Step();
        if (GameLoop::FrameCount() % 8 == 0) std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    template <class Condition>
    static bool StepUntil(Condition isMet, int frames = std::numeric_limits<int>::max())
    {
        // Not by frames alone: on a busy machine the servers take their time.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        for (int i = 0; i < frames && !isMet() && std::chrono::steady_clock::now() < end; ++i) Step();
        return isMet();
    }
    // Gives the result of the work.
    template <class T>
    static T Finish(Task<T> work)
    {
        work.Start();
        StepUntil([&] { return work.IsDone(); });
        return work.Result();
    }

    QuietLog quiet;
    RecordingDevice& device = Device::Use<RecordingDevice>();
};

}  // namespace quillow
