// A phone on which the game was just installed, for one test.
#pragma once
#include "engine/data/Preferences.h"
#include "engine/device/RecordingDevice.h"
#include "engine/scene/GameLoop.h"
#include "foundation/DateTime.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "platform/ApplicationEventHelper.h"
#include "platform/Module.h"
#include "platform/Profile.h"
#include "tests/QuietLog.h"

namespace quillow {

struct Phone {
    Phone()
    {
        Preferences::Close();
        GameLoop::Reset();
        Profile::Forget();
        Debugger::Initialize();
        TaskManager::Initialize();
        ApplicationEventHelper::Initialize();
    }
    ~Phone()
    {
        GameLoop::Reset();
        Module::RemoveAll();
        DeviceClock::Stop({});
        DeviceClock::StopUptime({});
        Preferences::Close();
        Device::Use<RecordingDevice>();
        EngineLog::SetHook(nullptr);
    }

    // Steps until the work is done, and gives its result.
    template <class T>
    static T Finish(Task<T> work)
    {
        work.Start();
        while (!work.IsDone()) GameLoop::Step();
        return work.Result();
    }

    QuietLog quiet;
    RecordingDevice& device = Device::Use<RecordingDevice>();
};

}  // namespace quillow
