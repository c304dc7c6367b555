// Notifications that the phone shows while the game does not run, each under the caller's key. They can be called off
// after a restart, too.
#pragma once
#include <string>

#include "foundation/DateTime.h"

namespace quillow {

struct AlarmStyle {
    bool isSoundEnabled = false;
    bool bigText = false;
    std::string pictureName, background;
};

class Alarm {
public:
    // Takes the place of the key's alarm. In local time; one that is past changes nothing.
    static void Register(const std::string& key, const std::string& title, const std::string& message,
                         DateTime alarmTime, const AlarmStyle& style = {});
    static void Register(const std::string& key, const std::string& title, const std::string& message,
                         double intervalHours, const AlarmStyle& style = {});  // From now.
    static void Unregister(const std::string& key);
    static void AllUnregister();
};

}  // namespace quillow
