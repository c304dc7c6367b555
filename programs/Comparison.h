// Work to measure, and the least that could do the same.
#pragma once
#include <functional>

namespace quillow {

using Work = std::function<void()>;
struct Comparison {
    Work work, least;
};

}  // namespace quillow
