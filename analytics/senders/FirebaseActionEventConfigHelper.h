#pragma once

namespace quillow {

// Fetches the remote settings of the action events. Without a network, the last ones hold.
class FirebaseActionEventConfigHelper {
public:
    static void Init();  // Once, before the first scene. They come when the app services have started.
};

}  // namespace quillow
