// Work to measure, and the least that could do the same.
#pragma once
#include <chrono>
#include <functional>

namespace quillow {

using Work = std::function<void()>;
struct Comparison {
    Work work, least;
};

// Busy, so that the processor's time passes, too.
inline void Wait(double seconds)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (std::chrono::steady_clock::now() < end) {}
}

}  // namespace quillow
