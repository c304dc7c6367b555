/*
 * Wraps a WebRequest in a routine that looks at it once a frame and gives up after too long a
 * silence; leaving the routine destroys the request, which calls off an unfinished transfer.
 */
#include "platform/net/WebRequestHelper.h"

#include "foundation/DateTime.h"

namespace quillow {
namespace {

// A longer step, in seconds, was no frame: the game was paused.
constexpr double longestFrame = 0.25;

}  // namespace

Task<WebReply> WebRequestHelper::Get(std::string address, double timeout)
{
    return Send({.address = std::move(address)}, timeout);
}

Task<WebReply> WebRequestHelper::Head(std::string address, double timeout)
{
    return Send({.method = "HEAD", .address = std::move(address)}, timeout);
}

Task<WebReply> WebRequestHelper::Send(WebCall call, double timeout, std::function<void(float)> onProgress)
{
    WebRequest request(call);
    size_t received = 0;
    double silence = 0, last = DeviceClock::Uptime();
    while (!request.IsDone()) {
        const double now = DeviceClock::Uptime();
        // A pause of 20 seconds counts as 0.25, so a game that comes back from it still gives the
        // answer time to arrive.
        silence += std::min(now - last, longestFrame);
        last = now;
        if (received != request.ReceivedBytes()) {
            received = request.ReceivedBytes();
            silence = 0;
            if (onProgress) onProgress(request.Progress());
        }
        if (silence > timeout) co_return WebReply{.isNetworkError = true, .errorText = "timeout"};
        co_await NextFrame();
    }
    co_return request.Reply();
}

}  // namespace quillow
