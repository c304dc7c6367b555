/*
 * Turns polled input into events: the manager reads the pointer and the back key on each update
 * and raises what has changed. The pattern manager listens to press, drag and release, gathers the
 * grid cells on the way as a string of digits, and at the release looks this string up among the
 * registered patterns.
 */
#include "legacy/InputManager.h"

#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "foundation/Debugger.h"

namespace quillow::legacy {

void InputManager::ResetAndroidEscapeKeyState()
{
    timeEscape = realTime.Now();
}

void InputManager::Update()
{
    if (GameLoop::TimeScale() <= 0) return;
    UpdatePointer();
    // A key that comes too soon is dropped without starting the wait anew. With 0.6 seconds, keys
    // at 1.0, 1.5 and 1.7 raise the event at 1.0 and 1.7.
    if (!Input::StateOf(Key::Back).wentUp || realTime.Now() - timeEscape <= timeEscapeInterval) return;
    timeEscape = realTime.Now();
    onEscape.Raise();
}

void InputManager::UpdatePointer()
{
    const PressState press = Input::StateOf(0);
    const Vector2 now = Input::Position(), before = mousePosition;
    // A press that came while time stood still was never told, so buttonDown is false and its
    // release is passed by as well.
    if (press.wentDown && !buttonDown) {
        buttonDown = true;
        mousePosition = now;
        onMouseDown.Raise(now);
    }
    if (press.wentUp && buttonDown) {
        buttonDown = false;
        mousePosition = now;
        onMouseUp.Raise(now);
    }
    if (!buttonDown) return;
    // Listeners get the place of the update before, as mousePosition moves on only afterwards. In
    // the update of the press itself it is already the new place.
    onMousePress.Raise(mousePosition);
    mousePosition = now;
    if (before != now) onMouseDrag.Raise(now);
}

bool InputPatternManager::RegisterPattern(const std::string& pattern, Action action)
{
    const bool isComplete = !pattern.empty() && action;
    Debugger::Assert(isComplete);
    // An existing entry is left untouched, and the result is then false.
    return isComplete && OnlyOne<InputPatternManager>().map.try_emplace(pattern, action).second;
}

void InputPatternManager::UnRegisterPattern(const std::string& pattern, const Action& action)
{
    auto& map = OnlyOne<InputPatternManager>().map;
    const auto found = map.find(pattern);
    // Pointers are compared here, not functions, so the caller has to keep the very pointer it
    // registered.
    if (found != map.end() && found->second == action) map.erase(found);
}

void InputPatternManager::Created()
{
    InputManager& input = InputManager::Instance();
    const auto visit = [this](int cell) {
        patternIndex = cell;
        pattern += std::to_string(cell);
    };
    down = input.onMouseDown.Subscribe([this, visit](Vector2 pixel) {
        pattern.clear();
        patternIndex = PatternIndex(pixel);
        if (patternIndex != none) visit(patternIndex);
    });
    drag = input.onMouseDrag.Subscribe([this, visit](Vector2 pixel) {
        const int cell = PatternIndex(pixel);
        // A press outside the middles leaves patternIndex at none, which rules out the whole
        // stroke. Gaps between cells don't change it, so going from 1 into a gap, back to 1 and on
        // to 2 gives "12".
        if (patternIndex != none && cell != none && cell != patternIndex) visit(cell);
    });
    up = input.onMouseUp.Subscribe([this](Vector2 pixel) {
        if (patternIndex == none || PatternIndex(pixel) == none) return;
        // The copied pointer keeps the function alive while it runs, even if it unregisters its
        // own pattern.
        if (const auto found = map.find(pattern); found != map.end()) (*Action(found->second))();
    });
}

int InputPatternManager::PatternIndex(Vector2 pixel)
{
    const Rectangle view = Camera::View();
    const Vector2 half = view.Size() * 0.5f, place = Camera::PixelToWorld(pixel) - view.Center();
    const auto cellOf = [](float at, float length) { return at < -length / 3 ? -1 : at < length / 3 ? 0 : 1; };
    const int column = cellOf(place.x, half.x), row = cellOf(place.y, half.y);
    const Vector2 middle = half * Vector2{float(column), float(row)} * (2 / 3.0f);
    // In a view of 12 by 6, a point 3.5 left of the centre and 0.5 above it has column -1 and row
    // 0. The middle of that cell is at (-4, 0), about 0.71 away and within the limit of 0.9, so
    // the result is 4.
    return Length(place - middle) < (half.x + half.y) / 10 ? column + 3 * row + 5 : none;
}

}  // namespace quillow::legacy
