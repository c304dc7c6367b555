#pragma once
#include <string>

namespace quillow {

// Tells the crash reports what the log said before a crash, and which installation it was. Failed asserts, and what no
// routine has caught, are reported though the game goes on.
class CrashlyticsInitializer {
public:
    static void InitCrashlytics();  // Once, before the first scene.
    static void ReportCrashlyticsNonFatal(const std::string& error);
};

}  // namespace quillow
