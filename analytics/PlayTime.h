#pragma once

namespace quillow {

// Counts the time of play: "AEO_PTIME" in minutes, and on the first day "AEO_SKAN", which grows ever more slowly.
class PlayTime {
public:
    static void Start();  // Once, when all action events are there.

    static constexpr int highestConversionValue = 63;
    static int GetPlayConversionValue(float totalSeconds);
};

}  // namespace quillow
