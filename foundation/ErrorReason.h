#pragma once
#include <string>

namespace quillow {

// How an operation of several steps ended.
struct ErrorReason {
    bool isOk = true;
    std::string reason;  // Empty when all went well.

    static const ErrorReason Ok;
};
inline const ErrorReason ErrorReason::Ok;

}  // namespace quillow
