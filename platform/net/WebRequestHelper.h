#pragma once
#include <functional>

#include "engine/scene/Routine.h"
#include "platform/net/WebRequest.h"

namespace quillow {

// Web requests as routines. Whoever stops waiting calls the transfer off.
class WebRequestHelper {
public:
    // The time-out, in seconds, begins anew with everything that arrives: a slow answer is no fault, silence is one.
    static constexpr double defaultTimeout = 30;

    static Task<WebReply> Get(std::string address, double timeout = defaultTimeout);
    static Task<WebReply> Head(std::string address, double timeout = defaultTimeout);
    static Task<WebReply> Send(WebCall call, double timeout = defaultTimeout,
                               std::function<void(float part)> onProgress = {});
};

}  // namespace quillow
