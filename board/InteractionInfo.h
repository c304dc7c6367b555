#pragma once
#include <string>

namespace quillow {

// Which cells around one belong to the same shape: left, up, right, down and between them.
struct InteractionInfo {
    bool lu = false, u = false, ru = false, r = false, rd = false, d = false, ld = false, l = false;
    bool operator==(const InteractionInfo&) const = default;
    std::string ToString() const;  // For logs.
};

}  // namespace quillow
