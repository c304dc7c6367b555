/*
 * Translates SDL's events into calls to Input, with positions in pixels of the screen. Window
 * passes each event it polls to Report, and calls FollowTyping before it polls, which keeps SDL's
 * text input in line with the component being written in. Fingers get small numbers from a list
 * that lasts between events, so that press, moves and release of one finger carry the same number.
 */
#include "engine/window/WindowInput.h"

#include <SDL.h>

#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"

namespace quillow {
namespace {

constexpr int64_t noFinger = -1;
constexpr SDL_Keycode lastLatinLetter = 0x24f;

int PointerOf(uint8_t mouseButton)
{
    if (mouseButton == SDL_BUTTON_RIGHT) return PointerEvent::rightButton;
    if (mouseButton == SDL_BUTTON_MIDDLE) return PointerEvent::middleButton;
    // The left button shares 0 with the first finger, whose place in the list is 0 too.
    return 0;
}

// The letters and the keys that write something have the same numbers in both lists. Where a key writes another script,
// its place counts.
Key KeyOf(const SDL_Keysym& key)
{
    // A Cyrillic layout gives 0x444 for the key in the place of A, which is above 0x24f, so it
    // counts as Key::A. Arrows and the like also have high numbers, but their scancodes lie
    // outside A to Z, and they go on to the switch.
    if (key.sym > lastLatinLetter && key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
        return Key(int(Key::A) + key.scancode - SDL_SCANCODE_A);
    switch (key.sym) {
        case SDLK_AC_BACK:
            return Key::Back;
        case SDLK_LEFT:
            return Key::Left;
        case SDLK_RIGHT:
            return Key::Right;
        case SDLK_UP:
            return Key::Up;
        case SDLK_DOWN:
            return Key::Down;
        case SDLK_HOME:
            return Key::Home;
        case SDLK_END:
            return Key::End;
        case SDLK_KP_ENTER:
            return Key::Enter;
        case SDLK_LCTRL:
        case SDLK_LGUI:
            return Key::LeftControl;
        case SDLK_RCTRL:
        case SDLK_RGUI:
            return Key::RightControl;
        case SDLK_LSHIFT:
            return Key::LeftShift;
        case SDLK_RSHIFT:
            return Key::RightShift;
        case SDLK_LALT:
            return Key::LeftAlt;
        case SDLK_RALT:
            return Key::RightAlt;
        default:
            return Key(key.sym);
    }
}

}  // namespace

void WindowInput::Report(const SDL_Event& event, float pixelsPerWindowUnit)
{
    const auto pixel = [&](int x, int y) { return Vector2{float(x), float(y)} * pixelsPerWindowUnit; };
    // SDL gives fingers as shares of the window from 0 to 1: 0.5 on a screen 1080 wide is pixel
    // 540.
    const Vector2 touch = Vector2{event.tfinger.x, event.tfinger.y} * Screen::size;
    const bool isClick = event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP;
    if (isClick && event.button.button > SDL_BUTTON_RIGHT) return;  // Those at a mouse's side.
    switch (event.type) {
        case SDL_MOUSEMOTION:
            return Input::Move(pixel(event.motion.x, event.motion.y));
        case SDL_MOUSEBUTTONDOWN:
            return Input::Press(pixel(event.button.x, event.button.y), PointerOf(event.button.button));
        case SDL_MOUSEBUTTONUP:
            return Input::Release(pixel(event.button.x, event.button.y), PointerOf(event.button.button));
        case SDL_MOUSEWHEEL:
            return Input::Wheel(pixel(event.wheel.mouseX, event.wheel.mouseY),
                                {event.wheel.preciseX, event.wheel.preciseY});
        case SDL_FINGERDOWN:
            return Input::Press(touch, NumberOf(event.tfinger.fingerId));
        case SDL_FINGERMOTION:
            return Input::Move(touch, NumberOf(event.tfinger.fingerId));
        case SDL_FINGERUP: {
            const int number = NumberOf(event.tfinger.fingerId);
            // Frees the number for a later finger. The copy in `number` still serves the two calls
            // below.
            fingers[size_t(number)] = noFinger;
            Input::Release(touch, number);
            return Input::Leave(number);
        }
        case SDL_KEYDOWN:
            return event.key.repeat ? Input::Repeat(KeyOf(event.key.keysym)) : Input::Press(KeyOf(event.key.keysym));
        case SDL_TEXTINPUT:
            return Input::Type(event.text.text);
        case SDL_TEXTEDITING:
            return Input::Compose(event.edit.text);
        case SDL_KEYUP:
            return Input::Release(KeyOf(event.key.keysym));
        case SDL_WINDOWEVENT:
            // The release of a key now goes to another window, so nothing may stay held here.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Input::LetGo();
            return;
        default:
            return;
    }
}

void WindowInput::FollowTyping(float pixelsPerWindowUnit)
{
    const Component* const now = Input::Writer();
    if (now) {  // First, as a phone's keyboard keeps clear of it when it opens.
        // Back from pixels to window units, the reverse of Report: at 2 pixels a unit, a corner at
        // (200, 100) becomes (100, 50).
        const Vector2 corner = Input::writingPlace.min * (1 / pixelsPerWindowUnit);
        const Vector2 size = Input::writingPlace.Size() * (1 / pixelsPerWindowUnit);
        const SDL_Rect place{int(corner.x), int(corner.y), int(size.x), int(size.y)};
        SDL_SetTextInputRect(&place);
    }
    // Acts only when the writer changes. The empty optional differs even from null, so the first
    // call without a writer stops the text input that SDL may have started.
    if (std::exchange(writer, now) != now) now ? SDL_StartTextInput() : SDL_StopTextInput();
}

// Looks for the finger itself, then for a free place, and only then adds one. With 7, -1, 9 in the
// list, finger 9 gets 2 and a new finger 12 gets 1.
int WindowInput::NumberOf(int64_t finger)
{
    auto known = std::ranges::find(fingers, finger);
    if (known == fingers.end()) known = std::ranges::find(fingers, noFinger);
    // The list may move in memory as it grows, so the iterator that insert returns must replace
    // the old one.
    if (known == fingers.end()) known = fingers.insert(known, noFinger);
    *known = finger;
    return int(known - fingers.begin());
}

}  // namespace quillow
