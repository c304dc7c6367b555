/*
 * Turns the callbacks of the store's update service into tasks that can be awaited. Both requests
 * work alike: the service gets a callback, its answer is moved to the main thread, and the waiting
 * task goes on from there. A version code that was once received is kept until Forget.
 */
#include "ads/update/AppUpdateHelper.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/data/AtReset.h"
#include "engine/device/Device.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"

namespace quillow {
namespace {

std::optional<int> availableVersionCode;
const AtReset atReset(AppUpdateHelper::Forget);

class RecordingAppUpdateService : public AppUpdateService {
    // Answers before it returns, so callers must cope with an answer that is there before they
    // begin to wait.
    void RequestInfo(std::function<void(int, int)> answer) override { answer(0, Device::Get().facts.appVersionCode); }
    void StartUpdate(Flow flow, std::function<void(int)> answer) override
    {
        ServiceRecord::Add(flow == Flow::Immediate ? "AppUpdate immediate" : "AppUpdate flexible");
        answer(0);
    }
};

}  // namespace

std::unique_ptr<AppUpdateService> AppUpdateService::MakeRecording()
{
    return std::make_unique<RecordingAppUpdateService>();
}

Task<std::optional<int>> AppUpdateHelper::GetAvailableVersionCode()
{
    if (availableVersionCode) co_return availableVersionCode;
    Debugger::Verbose("AppUpdateHelper.InitializeAsync");
    struct Info {
        int error, code;
    };
    // The callback holds a copy, and what is given to that copy has to reach the one awaited
    // below.
    const Answer<Info> asked;
    AppUpdateService::Get().RequestInfo(
        [asked](int error, int code) { TaskManager::ExecuteOnMainThread([=] { asked.Give({error, code}); }); });
    const Info info = co_await asked.Wait();
    // Only success fills the cache. After an error the result is empty and the next call asks
    // again; calls that overlap before the first answer each ask, too.
    if (info.error == 0)
        availableVersionCode = info.code;
    else
        Debugger::Error(fmt::format("AppUpdateHelper.InitializeAsync Failed! {}", info.error));
    co_return availableVersionCode;
}

Task<> AppUpdateHelper::StartUpdate(UpdatePriority priority)
{
    Debugger::Verbose("AppUpdateHelper.StartUpdate");
    using Flow = AppUpdateService::Flow;
    // Whatever is not exactly MustImmediately goes the flexible way, a 6 from the server included.
    const Flow flow = priority == UpdatePriority::MustImmediately ? Flow::Immediate : Flow::Flexible;
    const Answer<int> asked;
    AppUpdateService::Get().StartUpdate(
        flow, [asked](int error) { TaskManager::ExecuteOnMainThread([=] { asked.Give(error); }); });
    if (const int error = co_await asked.Wait()) {
        const std::string text = fmt::format("StartUpdate throw Exception! Please check! {}", error);
        Debugger::Error(text);
        // A flexible update that fails is only logged, and the caller goes on as after a success.
        if (flow == Flow::Immediate) throw std::runtime_error(text);
    }
    Debugger::Verbose("AppUpdateHelper.StartUpdate Finished");
}

void AppUpdateHelper::Forget()
{
    availableVersionCode.reset();
}

}  // namespace quillow
