// Starts the app services with the platform, and holds back what others want of them until then.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/data/Event.h"
#include "platform/services/AppServices.h"

namespace quillow {

class FirebaseInitializer {
public:
    static void Initialize();  // Once, before the first scene.

    // From any thread. Runs at once when the services have started, else in order as soon as they have; never when
    // their start failed.
    static void InvokeWithInitSafety(std::function<void()> action);
    static void SetUserPropertyWithInitSafety(const std::string& key, const std::string& value);

    static bool CheckAndFixedFirebase();  // They can be used.
    static bool FinishedCheckFirebase();  // Their start is over, well or not.

    // Both on the main thread.
    static inline Event<const std::string& /*token*/> onTokenReceived;
    static inline Event<const PushMessage&> onMessageReceived;
    static const std::string& FirebaseDeviceToken();

    // The last part is what remains, and may be empty.
    static std::vector<std::string> SplitStrByPartLen(const std::string& text, size_t partLength);
};

}  // namespace quillow
