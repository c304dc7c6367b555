// The first finger and the back key, for those who don't want to be touched objects.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/data/Event.h"
#include "foundation/Singleton.h"

namespace quillow::legacy {

class InputManager : public Component {
public:
    static InputManager& Instance() { return OnlyOne<InputManager>(); }

    // Pixels from the top left. Nothing comes while time stands still.
    Event<Vector2> onMouseDown, onMouseUp, onMousePress, onMouseDrag;
    Event<> onEscape;
    float timeEscapeInterval = 0.6f;  // Seconds; a back key that comes sooner after the last one is passed by.

    void ResetAndroidEscapeKeyState();  // As if one had just come.

private:
    void Update() override;
    void UpdatePointer();

    bool buttonDown = false;
    Vector2 mousePosition;
    double timeEscape = 0;
};

// Calls what is registered for a way of the finger over a grid of nine cells: "123" is the lowest row from the left,
// "789" the highest. Only the middles of the cells count.
class InputPatternManager : public Component {
public:
    using Action = std::shared_ptr<const std::function<void()>>;

    static bool RegisterPattern(const std::string& pattern, Action action);           // False: it is taken.
    static void UnRegisterPattern(const std::string& pattern, const Action& action);  // Leaves another's as it is.

private:
    static constexpr int none = -1;
    static int PatternIndex(Vector2 pixel);
    void Created() override;

    std::map<std::string, Action> map;
    int patternIndex = none;
    std::string pattern;
    Subscription down, drag, up;
};

}  // namespace quillow::legacy
