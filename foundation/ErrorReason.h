#pragma once
#include <string>

namespace quillow {

// How an operation of several steps ended.
struct ErrorReason {
    bool isOk = true;
    std::string reason;  // Empty when all went well.
};

}  // namespace quillow
