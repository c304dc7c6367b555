/*
 * Turns even chance into normally distributed numbers by the Box-Muller method, and redraws those
 * outside given bounds.
 */
#include "foundation/GaussianRandom.h"

#include <cmath>
#include <numbers>

namespace quillow {

double GaussianRandom::Part()
{
    return random.Below(1 << 30) / double(1 << 30);
}

double GaussianRandom::NextNormal()
{
    // Part can be 0 but never 1, so the logarithm never gets 0.
    const double length = std::sqrt(-2 * std::log(1 - Part()));
    return length * std::sin(2 * std::numbers::pi * (1 - Part()));
}

double GaussianRandom::NextClamped(double mean, double stdDeviation, double min, double max)
{
    for (int tries = 0; tries < 500; ++tries) {
        const double drawn = Next(mean, stdDeviation);
        if (drawn > min && drawn < max) return drawn;
    }
    return mean;
}

}  // namespace quillow
