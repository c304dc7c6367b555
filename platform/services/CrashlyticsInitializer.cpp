/*
 * Passes log lines, failed asserts and facts of the installation on to the crash reports. Each
 * call goes through InvokeWithInitSafety, so what is logged before the services have started waits
 * in its queue, and is dropped if they fail to start.
 */
#include "platform/services/CrashlyticsInitializer.h"

#include "engine/data/AtReset.h"
#include "foundation/Debugger.h"
#include "platform/Profile.h"
#include "platform/services/FirebaseInitializer.h"

namespace quillow {
namespace {

void OnSendAllowedLog(LogLevel level, const std::string& message)
{
    // An assert becomes a report of its own instead of a line in the crash log.
    if (level == LogLevel::Assert) return CrashlyticsInitializer::ReportCrashlyticsNonFatal(message);
    FirebaseInitializer::InvokeWithInitSafety([message] { AppServices::Get().AddCrashLog(message); });
}

}  // namespace

void CrashlyticsInitializer::InitCrashlytics()
{
    KeepUntilReset(Debugger::OnSendAllowedLog(OnSendAllowedLog));
    FirebaseInitializer::InvokeWithInitSafety([] {
        AppServices::Get().SetCrashUserId(Profile::VID());
        AppServices::Get().SetCrashKey("it", Profile::InstallTimeStr());
        AppServices::Get().SetCrashKey("iv", Profile::InstallVersion() + Profile::InstallPrefix());
    });
}

void CrashlyticsInitializer::ReportCrashlyticsNonFatal(const std::string& error)
{
    FirebaseInitializer::InvokeWithInitSafety([error] { AppServices::Get().ReportNonFatal(error); });
}

}  // namespace quillow
