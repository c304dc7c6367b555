// The game's `main` as a phone calls it: by another name, and again in the same process, with the events of its SDL.
#include <SDL.h>
#include <dlfcn.h>
#include <doctest/doctest.h>

// The program's source is included whole, with its `main` renamed, so that a test can call it like
// any function, and more than once. The name is given back right after it, for the headers below.
#define main SDL_main
#include "programs/Quillow.cpp"
#undef main

#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "scripting/TemporaryFolder.h"

namespace {

// `Witness` and the SDL functions defined below append to it, each word with a space behind it. It
// outlives a test case, so whoever compares it has to empty it by `std::exchange` or `clear`.
std::string told;  // What the game asked of the phone.

// SDL's event watchers hear a pushed event at once, while the queue keeps it until the game next
// asks for events. So several calls in a row reach the game as one burst.
void Send(uint32_t kind, uint8_t change = SDL_WINDOWEVENT_NONE)
{
    SDL_Event event{};
    event.type = kind;
    event.window.event = change;
    SDL_PushEvent(&event);
}

void GoToBackground()
{
    Send(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);
    Send(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
    Send(SDL_APP_WILLENTERBACKGROUND);
    Send(SDL_APP_DIDENTERBACKGROUND);
}

void ComeBack()
{
    Send(SDL_APP_WILLENTERFOREGROUND);
    Send(SDL_APP_DIDENTERFOREGROUND);
    Send(SDL_WINDOWEVENT, SDL_WINDOWEVENT_RESTORED);
}

void CloseInBackground()
{
    GoToBackground();
    Send(SDL_QUIT);
    Send(SDL_APP_TERMINATING);
    ComeBack();  // The system wakes the game, so that it can end.
}

struct Witness : Component {
    void OnPause(bool isPaused) override { told += isPaused ? "pause " : "resume "; }
    void OnQuit() override { told += "quit "; }
};

constexpr const char* starts = "TEST_STARTS";

// It waits for a page, so that the end comes to a game that runs and not to one that is still
// starting. The count goes up before `end`, so the test can read afterwards whether this run's
// change was kept.
Task<> CoEnd(void (*end)())
{
    while (!PageManager::CurrentPage()) co_await NextFrame(realTime);
    Preferences::SetInt(starts, Preferences::GetInt(starts) + 1);
    Node::Root().AddChild("Witness").Add<Witness>();
    end();
}

}  // namespace

// This definition takes the place of SDL's own for the whole test program. `RTLD_NEXT` finds the
// one that it hides, so the picture is still shown after it was noted.
void SDL_GL_SwapWindow(SDL_Window* window)
{
    told += "picture ";
    reinterpret_cast<decltype(&SDL_GL_SwapWindow)>(dlsym(RTLD_NEXT, "SDL_GL_SwapWindow"))(window);
}
// This and the next one only take notes and call nothing of SDL, so no real keyboard is asked for.
void SDL_SetTextInputRect(const SDL_Rect*)
{
    told += "place ";
}
void SDL_StartTextInput()
{
    told += "keyboard ";
}

TEST_CASE("however the game ends, it can be opened again in the same process")
{
    const TemporaryFolder home;
    setenv("XDG_DATA_HOME", home.c_str(), 1);
    std::signal(SIGTERM, SIG_DFL);  // SDL takes only what nobody has.
    REQUIRE(Preferences::Open(Preferences::DefaultFolder()));
    Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
    Preferences::Close();
    // `events` is what `told` must hold once the pictures are taken out. Closing in the background
    // gives no "resume ", although `ComeBack` is sent too, and two requests to quit give one "quit
    // ".
    struct {
        void (*end)();
        const char* events;
    } const ways[] = {
        {GameLoop::RequestQuit, "quit "},
        {[] { Send(SDL_QUIT), Send(SDL_QUIT); }, "quit "},  // Whoever is impatient.
        {CloseInBackground, "pause quit "},
        {[] { std::raise(SIGTERM); }, "quit "},
    };
    // All runs share one home, so the stored number goes on from run to run: 1 after the first
    // way, 4 after the last.
    int count = 0;
    for (const auto& way : ways) {
        CAPTURE(count);
        Routines routines;
        // `SDL_main` returns only when the game is over, so what ends it must be started before
        // and run inside its loop.
        routines.Start(CoEnd(way.end));
        char name[] = "quillow", *words[] = {name};
        CHECK(SDL_main(1, words) == 0);
        CHECK(Node::Root().Children().empty());
        // How many pictures a run shows depends on its speed, so they are left out of the
        // comparison.
        for (size_t at; (at = told.find("picture ")) != told.npos;) told.erase(at, std::strlen("picture "));
        CHECK(std::exchange(told, {}) == way.events);
        REQUIRE(Preferences::Open(Preferences::DefaultFolder()));
        CHECK(Preferences::GetInt(starts) == ++count);
        Preferences::Close();
    }
}

TEST_CASE("a phone gets a new picture on coming back, and knows the field before its keyboard opens")
{
    Window window("Phone", {90, 160});
    // The first rounds may draw. The one after `clear` must not, as nothing has changed, and this
    // proves that the picture further below comes from the return alone.
    for (int i = 0; i < 3; ++i) window.Advance(1);
    told.clear();
    window.Advance(1);
    CHECK(told == "");
    GoToBackground();
    ComeBack();
    window.HandleEvents();
    window.Advance(1);
    CHECK(told == "picture ");
    told.clear();
    Input::StartTyping(Node::Root().AddChild("Field").Add<Witness>());
    window.HandleEvents();
    CHECK(std::exchange(told, {}) == "place keyboard ");
    window.HandleEvents();
    // While the same field stays, its place is told again but the keyboard isn't opened again.
    // Only another field brings both, the place first.
    CHECK(std::exchange(told, {}) == "place ");
    Input::StartTyping(Node::Root().AddChild("Next").Add<Witness>());
    window.HandleEvents();
    CHECK(told == "place keyboard ");  // It learns the place of each field only by being shown anew.
}
