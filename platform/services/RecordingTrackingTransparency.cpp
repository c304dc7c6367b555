/*
 * Plays a device on which the question is still open and is refused as soon as it is asked.
 */
#include "platform/services/TrackingTransparency.h"

namespace quillow {
namespace {

// A player who does not want to be followed.
class RecordingTrackingTransparency : public TrackingTransparency {
    std::string SystemVersion() override { return "17.0"; }
    // Stays so after a refusal, so a caller that goes by this status may ask again.
    Status CurrentStatus() override { return Status::NOT_DETERMINED; }
    void RequestAuthorization(std::function<void(Status)> answer) override
    {
        ServiceRecord::Add("TrackingTransparency.RequestAuthorization");
        answer(Status::DENIED);
    }
};

}  // namespace

std::unique_ptr<TrackingTransparency> TrackingTransparency::MakeRecording()
{
    return std::make_unique<RecordingTrackingTransparency>();
}

}  // namespace quillow
