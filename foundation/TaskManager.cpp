#include "foundation/TaskManager.h"

#include <mutex>
#include <vector>

#include "engine/data/AtReset.h"
#include "engine/scene/Component.h"
#include "engine/scene/GameLoop.h"
#include "foundation/Debugger.h"
#include "foundation/Singleton.h"

namespace quillow {
namespace {

using Action = std::function<void()>;

std::mutex queueMutex;
std::vector<Action> mainThreadQueue;
const AtReset atReset([] {
    std::lock_guard lock(queueMutex);
    mainThreadQueue.clear();
    TaskManager::paused = false;
});

void Do(const Action& action)
{
    try {
        action();
    } catch (const std::exception& error) {
        Debugger::Error(std::string("TaskComponent.Update Exception: ") + error.what());
    } catch (...) {
        Debugger::Error("TaskComponent.Update Exception: unknown");
    }
}

// Owns the routines, and does in each frame what other threads have queued.
class TaskRunner : public Component {
    void FixedUpdate() override
    {
        if (!TaskManager::paused) TaskManager::managedTime.Step(GameLoop::stepSeconds);
    }
    void Update() override
    {
        queueMutex.lock();
        const auto due = std::exchange(mainThreadQueue, {});
        queueMutex.unlock();
        for (size_t i = 0; i < due.size(); ++i) {
            Debugger::Verbose("TaskComponent.Update Trying Action: " + std::to_string(due.size() - i));
            Do(due[i]);
        }
    }
};

TaskRunner& Runner()
{
    return OnlyOne<TaskRunner>();
}

Task<> ActInFrame(int frame, Action act)
{
    while (GameLoop::FrameCount() < frame) co_await NextFrame();
    act();
}

Task<> ActAfter(float seconds, Action act)
{
    co_await Seconds(seconds);
    act();
}

}  // namespace

void TaskManager::DoNextFrame(Action act, int frames)
{
    StartRoutine(ActInFrame(GameLoop::FrameCount() + frames, std::move(act)));
}

void TaskManager::DoSecondsAfter(Action act, float seconds)
{
    StartRoutine(ActAfter(seconds, std::move(act)));
}

Routine TaskManager::StartRoutine(Task<> work)
{
    return Runner().StartRoutine(std::move(work));
}

void TaskManager::ExecuteOnMainThread(Action action)
{
    if (!action) return;
    if (Debugger::IsMainThread()) return action();
    queueMutex.lock();
    mainThreadQueue.push_back(std::move(action));
    const size_t count = mainThreadQueue.size();
    queueMutex.unlock();
    Debugger::Verbose("TaskComponent.ExecuteOnMainThread Registered: " + std::to_string(count));
}

void TaskManager::Initialize()
{
    Runner();
}

}  // namespace quillow
