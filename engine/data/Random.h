// Chance that a seed makes repeatable. One source decides the game, another serves looks, so that no picture ever
// changes a board.
#pragma once
#include <cstdint>

namespace quillow {

class Random {
public:
    explicit Random(uint64_t seed = 1) : state(seed) {}
    void Seed(uint64_t seed) { state = seed; }

    int Below(int end) { return end <= 0 ? 0 : int(Next() % uint32_t(end)); }  // 0 up to end - 1; 0 when there is none.
    int Between(int first, int last) { return first + Below(last - first + 1); }        // Both ends included.
    float Between(float least, float most) { return least + (most - least) * Part(); }  // Both ends included.

private:
    float Part() { return float(Next() >> 8) / float((1 << 24) - 1); }
    uint32_t Next()
    {
        uint64_t z = state += 0x9e3779b97f4a7c15;
        z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9;
        z = (z ^ z >> 27) * 0x94d049bb133111eb;
        return uint32_t((z ^ z >> 31) >> 32);
    }

    uint64_t state;
};

inline Random gameRandom{1};   // Decides the game.
inline Random looksRandom{2};  // Serves pictures, sounds and motion only.

}  // namespace quillow
