#pragma once
#include <string>

#include "analytics/EventParameters.h"

namespace quillow {

// Keeps the events of a phone that lets a program do little more once it is to end (iOS). The next start sends them.
class BackupHandler {
public:
    struct LogEventBackup {
        std::string eventName;
        int analyticsType;
        EventParameters parameters;
    };

    static void BindEvents();      // Once, before the first scene.
    static void AfterSceneLoad();  // Sends what was kept.

    static bool CanOccurCrash();  // From now on events are to be kept.
    static void BackupLogEvent(LogEventBackup event);
    static void Clear();
};

}  // namespace quillow
