#pragma once
#include <optional>
#include <string>

#include "engine/data/Vector.h"

namespace quillow {

class Random;
class Script;

// Touches the game as people do: a finger rolls while it taps, swipes and catches what glides, another one rests on the
// screen. What answers with a text has found a fault.
class Hand {
public:
    Hand(Script& script, Random& chance) : script(script), chance(chance) {}

    // Shorter than a drag, it must do what a finger does that stands still.
    std::string Tap(Vector2 place);
    void TapTwice(Vector2 place);     // At once.
    std::string Swipe(Vector2 from);  // To any place, at any speed; then it may catch what glides.
    void TurnWheel(Vector2 place);
    void Rest(Vector2 place);  // The second finger, for some of the next touches.
    // Without a finger, every list comes to rest within its ends, and pages lie side by side with the screen.
    std::string Wait();

private:
    void Lift();

    Script& script;
    Random& chance;
    std::optional<Vector2> resting;
    double lastTouch = -1;
};

}  // namespace quillow
