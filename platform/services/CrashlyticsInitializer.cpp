#include "platform/services/CrashlyticsInitializer.h"

#include "engine/data/AtReset.h"
#include "foundation/Debugger.h"
#include "platform/Profile.h"
#include "platform/services/FirebaseInitializer.h"

namespace quillow {
namespace {

void OnSendAllowedLog(LogLevel level, const std::string& message)
{
    FirebaseInitializer::InvokeWithInitSafety([level, message] {
        if (level == LogLevel::Assert)
            AppServices::Get().ReportNonFatal(message);
        else
            AppServices::Get().AddCrashLog(message);
    });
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

}  // namespace quillow
