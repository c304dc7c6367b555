#pragma once
#include <cstdint>
#include <set>
#include <string>
#include <vector>

namespace quillow {

// A player without a plan, who taps and swipes through the whole game, answers, leaves, turns the screen, loses the
// network, and whose phone dies at any moment. Whatever happens, some tap must lead on, and what is owned must agree
// with a book kept beside the game.
class Wanderer {
public:
    // Saves in that folder, which has to be empty.
    Wanderer(std::string folder, uint64_t seed) : folder(std::move(folder)), seed(seed) {}

    void Play(int steps);  // Taps and the like. Each life of the program is a process of its own.

    std::vector<std::string> faults;
    std::set<std::string> seen;  // Pages and popups, by name.
    int lives = 0, kills = 0, levelsWon = 0, levelsLost = 0;

private:
    std::string folder;
    uint64_t seed;
};

}  // namespace quillow
