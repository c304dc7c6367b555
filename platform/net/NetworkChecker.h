#pragma once
#include <functional>
#include <string>

namespace quillow {

// Watches whether servers can be reached.
class NetworkChecker {
public:
    struct Watch {
        std::string address;      // Asked for its head only. Any answer counts, even an error.
        int maxTryCount;          // Failures in a row until it counts as out of reach.
        float tryInterval;        // Seconds after a failure,
        float reachableInterval;  // and after a success.
    };

    // Called with every change only. Without any network a server is out of reach at once.
    static int AddCheckerWithHttpHead(Watch watch, std::function<void(bool isReachable)> callback);
    static void RemoveChecker(int key);
};

}  // namespace quillow
