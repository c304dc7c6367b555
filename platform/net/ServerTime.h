// The clock that players cannot set, once the server was reached: everything that is due at a time reads it.
#pragma once
#include "engine/data/Event.h"
#include "engine/scene/Routine.h"
#include "foundation/DateTime.h"

namespace quillow {

// How the server was last reached. Without it the clock runs on from its last reading; until the first one the device's
// own clock stands in.
enum class ServerTimeState {
    Invalid,
    Valid,
    Receiving,  // Asked for the first time.
    Updating    // Asked again; the last reading runs on.
};

class ServerTime {
public:
    // Asks the time server as soon as it can be reached, and from then on keeps the clock going.
    static void Start();

    static DateTime GetServerTime();  // Universal time.
    static DateTime GetServerTimeWithoutJump();
    static bool IsValidServerTime();
    static ServerTimeState State();
    static inline Event<ServerTimeState> onServerTimeStateChanged;

    // Until the clock is valid or has given up, or `longest` seconds have passed. The game starts then in any case.
    static Task<> WaitUntilSettled(double longest = 10);

    // For developers: lets the valid clock run ahead. The next reading ends it.
    static inline bool isCheater = false;
    static inline double jumpSec = 0;
};

}  // namespace quillow
