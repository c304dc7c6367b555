#pragma once
#include <functional>
#include <string>

#include "platform/services/OutsideService.h"

namespace quillow {

// The question of iOS whether this game may follow the player through those of other makers.
class TrackingTransparency : public OutsideService<TrackingTransparency> {
public:
    static std::unique_ptr<TrackingTransparency> MakeRecording();

    enum class Status { NOT_DETERMINED, RESTRICTED, DENIED, AUTHORIZED };

    virtual std::string SystemVersion() = 0;  // "14.5"
    virtual Status CurrentStatus() = 0;
    virtual void RequestAuthorization(std::function<void(Status)> answer) = 0;  // Answers on any thread.
};

}  // namespace quillow
