/*
 * Queues what the player does as closures and runs them in order of arrival when the game loop
 * takes its input step. Each closure updates the press states that the questions read, or passes
 * the event to a Pointer or to the component that writes, or does both. The flags for going down
 * and up last from one Dispatch to the next, while isHeld lasts until a release.
 */
#include "engine/input/Input.h"

#include <functional>
#include <map>
#include <vector>

#include "engine/device/Screen.h"
#include "engine/draw/Attention.h"
#include "engine/input/Pointer.h"
#include "engine/scene/GameLoop.h"

namespace quillow {
namespace {

std::vector<std::function<void()>> reports;
std::map<int, Pointer> pointers;
std::map<int, PressState> pointerStates;
std::map<Key, PressState> keyStates;
Handle<Component> writer;

TypingHandler* Typing()
{
    return dynamic_cast<TypingHandler*>(writer.Get());
}

Pointer& PointerOf(int id)
{
    return pointers.try_emplace(id, id).first->second;
}

void GoDown(PressState& state)
{
    // A second press without a release between changes nothing. Down and up in one frame leave
    // isHeld false and both flags true.
    state.wentDown |= !state.isHeld;
    state.isHeld = true;
}

void GoUp(PressState& state)
{
    state.wentUp |= state.isHeld;
    state.isHeld = false;
}

template <class Id>
void StartFrame(std::map<Id, PressState>& states)
{
    for (auto& [id, state] : states) state.wentDown = state.wentUp = false;
}

template <class Id>
PressState Find(const std::map<Id, PressState>& states, Id id)
{
    const auto found = states.find(id);
    return found == states.end() ? PressState() : found->second;
}

}  // namespace

const StepPart Input::stepPart(StepPart::Turn::Input, Dispatch, Reset);

void Input::Move(Vector2 pixel, int pointer)
{
    reports.push_back([=] { PointerOf(pointer).Move(pixel); });
}

void Input::Press(Vector2 pixel, int pointer)
{
    reports.push_back([=] {
        // Checked when the report runs, so that releases queued before it already count. The later
        // release of an ignored finger finds nothing held and does nothing.
        if (!isMultiTouch && TouchCount() > 0) return;
        GoDown(pointerStates[pointer]);
        PointerOf(pointer).Press(pixel);
    });
}

void Input::Release(Vector2 pixel, int pointer)
{
    reports.push_back([=] {
        GoUp(pointerStates[pointer]);
        PointerOf(pointer).Release(pixel);
    });
}

void Input::Leave(int pointer)
{
    reports.push_back([=] {
        GoUp(pointerStates[pointer]);
        PointerOf(pointer).Leave();
    });
}

void Input::Wheel(Vector2 pixel, Vector2 notches)
{
    reports.push_back([=] { PointerOf(0).Turn(pixel, notches); });
}

void Input::Press(Key key)
{
    reports.push_back([=] {
        TypingHandler* const handler = Typing();
        // While someone writes, the back key stays out of the key states. GoDown comes before
        // OnKey, so that a StopTyping called from there can still clear wentDown.
        if (!handler || key != Key::Back) GoDown(keyStates[key]);
        if (handler) handler->OnKey(key);
    });
}

void Input::Repeat(Key key)
{
    reports.push_back([=] {
        if (TypingHandler* handler = Typing()) handler->OnKey(key);
    });
}

void Input::Type(const std::string& text)
{
    reports.push_back([=] {
        if (TypingHandler* handler = Typing()) handler->OnType(text);
    });
}

void Input::Compose(const std::string& text)
{
    reports.push_back([=] {
        if (TypingHandler* handler = Typing()) handler->OnCompose(text);
    });
}

void Input::StartTyping(Component& newWriter)
{
    // Without this, a writer that starts again would be told that it had stopped.
    if (Writer() == &newWriter) return;
    StopTyping();
    writer = newWriter;
}

void Input::StopTyping()
{
    TypingHandler* handler = Typing();
    // Cleared before OnStopTyping, so that a StopTyping called from there finds no handler and
    // ends at once.
    writer = {};
    if (!handler) return;
    for (auto& [key, state] : keyStates) state.wentDown = false;  // What was written is for nobody else.
    handler->OnStopTyping();
}

Component* Input::Writer()
{
    return writer.Get();
}

void Input::Release(Key key)
{
    reports.push_back([=] { GoUp(keyStates[key]); });
}

void Input::LetGo()
{
    reports.push_back([] {
        for (auto& [key, state] : keyStates) GoUp(state);
        for (auto& [id, state] : pointerStates) GoUp(state);
        for (auto& [id, pointer] : pointers) pointer.Leave();
    });
}

PressState Input::StateOf(Key key)
{
    return Find(keyStates, key);
}

PressState Input::StateOf(int pointer)
{
    return Find(pointerStates, pointer);
}

Vector2 Input::Position(int pointer)
{
    return PointerOf(pointer).Position();
}

bool Input::WasLifted()
{
    // Ids below 0 are the right and middle mouse buttons, which are no fingers.
    return std::ranges::any_of(pointerStates,
                               [](const auto& entry) { return entry.first >= 0 && entry.second.wentUp; });
}

int Input::TouchCount()
{
    return int(std::ranges::count_if(pointerStates,
                                     [](const auto& entry) { return entry.first >= 0 && entry.second.isHeld; }));
}

int Input::DragPixels()
{
    // With a threshold of 10, 320 dots per inch give 20 pixels; 96 would give 6, so it stays at
    // 10.
    return std::max(dragThreshold, int(Screen::dotsPerInch * float(dragThreshold) / 160));
}

void Input::Dispatch()
{
    // Cleared before the reports run, not after, so that the flags they set can be read until the
    // next Dispatch.
    StartFrame(keyStates);
    StartFrame(pointerStates);
    if (!reports.empty() || TouchCount() > 0) Attention::Attract();
    // The queue is emptied before the first report runs, so what a handler reports meanwhile waits
    // for the next step and cannot disturb this loop.
    for (const auto& report : std::exchange(reports, {})) RunSafely(report);
}

void Input::Reset()
{
    reports.clear();
    pointers.clear();
    pointerStates.clear();
    keyStates.clear();
    writer = {};
    dragThreshold = 10;
    isMultiTouch = true;
}

}  // namespace quillow
