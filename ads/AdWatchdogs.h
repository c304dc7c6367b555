#pragma once
#include <functional>

#include "platform/services/OutsideService.h"

namespace quillow {

// What a phone can do about an advertisement that does not end. It answers on threads of its own.
class AdWatchdogs : public OutsideService<AdWatchdogs> {
public:
    static std::unique_ptr<AdWatchdogs> MakeRecording();

    // Asks the player once the next ad has run for so long. The answer is the label of the pressed button; none when
    // the question was called off.
    virtual void Watch(int64_t milliseconds, std::function<void(const std::string* button)> onAnswer) = 0;

    // Ends any advertisement after so many seconds, and tells when it has.
    virtual void Reserve(int64_t seconds, std::function<void()> onComplete) = 0;
};

// The second watchdog: one reservation at a time.
class AdsKiller {
public:
    static void ReserveKillAds(int waitSeconds, std::function<void()> onComplete);
};

}  // namespace quillow
