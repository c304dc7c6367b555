#pragma once
#include "engine/data/Random.h"

namespace quillow {

// Chance that falls mostly near its mean.
class GaussianRandom {
public:
    explicit GaussianRandom(Random& random) : random(random) {}

    double NextNormal();  // Around 0 with a deviation of 1.
    double Next(double mean, double stdDeviation) { return mean + NextNormal() * stdDeviation; }
    // Between the bounds; the mean when 500 draws miss them.
    double NextClamped(double mean, double stdDeviation, double min, double max);

private:
    double Part();  // From 0 to just below 1.

    Random& random;
};

}  // namespace quillow
