// Reports what the player does in the window to Input.
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

union SDL_Event;

namespace quillow {

class Component;

class WindowInput {
public:
    void Report(const SDL_Event& event, float pixelsPerWindowUnit);
    // Shows the keyboard of a phone while there is something to write in.
    void FollowTyping(float pixelsPerWindowUnit);

private:
    int NumberOf(int64_t finger);  // The lowest number that is free, for a new finger.

    std::optional<const Component*> writer;  // Unknown at the start: the system's way is to show a keyboard then.
    std::vector<int64_t> fingers;            // By their numbers; -1 where none is down.
};

}  // namespace quillow
