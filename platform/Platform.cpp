/*
 * Starts the platform in a fixed order of steps and remembers when that is done. InitAsync gives
 * RunActions a table of steps with equal shares of the progress; the last one awaits the handlers
 * of onCompleteInitialize in turn. SetRecoverPoint stands apart and passes a name on to the
 * running PlatformContext.
 */
#include "platform/Platform.h"

#include <fmt/format.h>

#include "engine/data/AtReset.h"
#include "foundation/DateTime.h"
#include "foundation/Debugger.h"
#include "platform/Module.h"
#include "platform/PlatformContext.h"
#include "platform/Profile.h"

namespace quillow {
namespace {

bool isInitialized = false;
// The events are static and would keep their listeners beyond a reset, so a new event needs its
// Clear here.
const AtReset atReset([] {
    isInitialized = false;
    Platform::autoPushPermission = true;
    Platform::initBAAS.Clear();
    Platform::onCompleteInitialize.Clear();
    Platform::onEnterFromApplicationPause.Clear();
    Platform::onShowPushPermission.Clear();
    Platform::onChangeConsentAgree.Clear();
    Platform::attAgree.Clear();
});

// Texts with dates follow in the next steps; the rules of the time zone are read here.
Task<> PreventInvalidCalendarException(Progress progress)
{
    DeviceClock::LocalNow();
    progress(1);
    co_return;
}

Task<> InvokeInitBass(Progress progress)
{
    Platform::initBAAS.Raise();
    progress(1);
    co_return;
}

}  // namespace

Task<> Platform::InitAsync(Progress progress)
{
    struct Step {
        const char* name;
        Task<> (*run)(Progress);
    };
    // The order matters to listeners: one that a module subscribes in its Initialize is too late
    // for the consent told in the second step, but in time for onCompleteInitialize.
    static constexpr Step steps[] = {
        {"Korvane.Platform.PreventInvalidCalendarException", PreventInvalidCalendarException},
        {"Korvane.Platform.InitConsentAsync", InitConsentAsync},
        {"Korvane.Platform.InvokeInitBass", InvokeInitBass},
        {"Korvane.Module.InitAsync", Module::InitAsync},
        {"Korvane.Profile.Init", Profile::Init},
        {"Korvane.Platform.InvokeOnCompleteInitializeAsync", InvokeOnCompleteInitializeAsync},
    };
    co_await AsyncUtility::RunActions("InitAsync", std::size(steps), [&](int index) {
        Debugger::Verbose(fmt::format("RunActions: Platform.InitAsync Called: {}", steps[index].name));
        // Of six steps, the third reports from 2/6 to 3/6.
        return steps[index].run(AsyncUtility::PartOf(progress, index, std::size(steps)));
    });
    // Not reached when a step throws. Handlers of the last step still see false.
    isInitialized = true;
}

bool Platform::IsInitialized()
{
    return isInitialized;
}

Task<> Platform::InvokeOnCompleteInitializeAsync(Progress progress)
{
    const auto handlers = onCompleteInitialize.All();
    const int count = int(handlers.size());
    co_await AsyncUtility::RunActions("InvokeOnCompleteInitializeAsync", count, [&](int index) {
        const auto& handler = *handlers[size_t(index)];
        Debugger::Verbose(fmt::format("RunActions: Platform.InvokeOnCompleteInitializeAsync: Called {}: {}", index,
                                      CompleteListener::NameOf(handler)));
        return handler(AsyncUtility::PartOf(progress, index, count));
    });
}

void Platform::SetRecoverPoint(const std::string& name)
{
    // Before the PlatformContext has started there is no one to keep the name, and it is dropped.
    if (PlatformContext* context = PlatformContext::Instance()) context->recoverPoint = name;
}

}  // namespace quillow
