#include "engine/window/Window.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <chrono>
#include <stdexcept>
#include <thread>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/draw/PictureReader.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Routine.h"
#include "engine/sound/Sound.h"

namespace quillow {
namespace {

constexpr double maximumSteps = 4;            // In one picture; a longer pause is not caught up.
constexpr int patience = 12;                  // Steps without a change until two at a time are enough.
constexpr int leastSide = 200;                // Of a window, so that it can be found again.
constexpr std::chrono::milliseconds nap(50);  // Between two looks at the events while nobody sees it.
const AtReset atReset([] {
    Window::SavePicture({});
    Window::isWide = Window::playsUnseen = false;
    Window::mayClose = {};
});

// Nine to sixteen, and clear of title bar and panels.
Vector2 FittingSize()
{
    SDL_Rect area;
    if (SDL_GetDisplayUsableBounds(0, &area) != 0) return {1080, 1920};
    const float height = std::min(float(area.h) * 0.92f, 1920.0f);
    if (Window::isWide) return {float(area.w) * 0.96f, height};
    return {std::round(height * 9 / 16), std::round(height)};
}

float DotsPerInch()
{
    constexpr float usual = 96;  // Of a computer's screen. Phones know.
    float dots = 0;
    return SDL_GetDisplayDPI(0, &dots, nullptr, nullptr) == 0 && dots > 0 ? dots : usual;
}

// A display of about 60 pictures a second gets one step for each, so that movement is even.
double StepsIn(double seconds)
{
    const double steps = seconds / GameLoop::stepSeconds, whole = std::round(steps);
    return whole > 0 && std::abs(steps - whole) < 0.1 ? whole : steps;
}

// Without a reachable display SDL draws unseen, which only those want who ask for it.
void OpenDisplay()
{
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(std::string("No display: ") + SDL_GetError());
    const char* asked = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    if ((asked && *asked) || SDL_GetCurrentVideoDriver() != std::string_view("offscreen")) return;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw std::runtime_error("No display: none can be reached from here");
}

}  // namespace

Window::Window(const std::string& title, Vector2 pixels)
{
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // Else that key closes the game.
    OpenDisplay();
    const bool isExact = pixels != Vector2{};
    if (!isExact) pixels = FittingSize();
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    const unsigned flags =
        SDL_WINDOW_OPENGL | (isExact ? 0u : unsigned(SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(pixels.x),
                              int(pixels.y), flags);
    if (!isExact) Screen::dotsPerInch = DotsPerInch();
    if (!window || !SDL_GL_CreateContext(window))
        throw std::runtime_error(std::string("No OpenGL ES 3: ") + SDL_GetError());
    if (!isExact) SDL_SetWindowMinimumSize(window, leastSide, leastSide);
    StartDrawing();
    open = this;
}

Window::~Window()
{
    open = nullptr;
    canvas.reset();
    ++Screen::contextNumber;  // The textures went with their context.
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::StartDrawing()
{
    context = SDL_GL_GetCurrentContext();
    ++Screen::contextNumber;
    SDL_GL_SetSwapInterval(1);
    Screen::graphicsDevice = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    Resize();
    canvas.reset();
    canvas = std::make_unique<Canvas>();
}

void Window::Resize()
{
    int width, height;
    SDL_GL_GetDrawableSize(window, &width, &height);
    glViewport(0, 0, width, height);
    if (Screen::size != Vector2{float(width), float(height)}) Screen::SetSize({float(width), float(height)});
}

void Window::Run()
{
    const double ticksPerSecond = double(SDL_GetPerformanceFrequency());
    uint64_t last = SDL_GetPerformanceCounter();
    double due = 1;  // Steps.
    while (true) {
        RunSafely([this] { HandleEvents(); });
        if (isClosed) return;
        if (!canvas) StartDrawing();  // It failed in there; a second time ends the game.
        const uint64_t now = SDL_GetPerformanceCounter();
        if (isMinimized && !playsUnseen) {
            last = now;
            std::this_thread::sleep_for(nap);
            continue;
        }
        const double passed = StepsIn(double(now - last) / ticksPerSecond);
        const double missing = (stillSteps < patience ? 1 : 2) - due - passed;
        if (missing > 0) {
            std::this_thread::sleep_for(std::chrono::duration<double>(std::min(missing, 1.0) * GameLoop::stepSeconds));
            continue;
        }
        last = now;
        due = std::min(due + passed, maximumSteps);
        Advance(int(due));
        due -= std::floor(due);
    }
}

void Window::Advance(int steps)
{
    GameLoop::Steps(steps);
    PictureReader::HandOver();
    Renderer::DrawScene(*canvas);
    if (canvas->HasChanged()) GameLoop::skippedFrames += steps - 1;
    stillSteps += steps;
    if (canvas->HasChanged() || std::exchange(isExposed, false) || IsPictureWanted()) {
        stillSteps = 0;
        Flush();
        Present();
    }
}

void Window::Close()
{
    if (!std::exchange(isClosed, true)) GameLoop::RaiseQuit();
}

void Window::HandleEvents()
{
    if (GameLoop::IsQuitRequested()) Close();
    int width, height;
    SDL_GetWindowSize(window, &width, &height);
    input.FollowTyping(Screen::size.x / float(width));
    // A phone closes the game in the background, and then tells that it is back.
    for (SDL_Event event; !isClosed && SDL_PollEvent(&event);) {
        stillSteps = 0;  // It is answered at once.
        input.Report(event, Screen::size.x / float(width));
        if (event.type == SDL_QUIT && (!mayClose || mayClose())) Close();
        if (event.type == SDL_RENDER_DEVICE_RESET) StartDrawing();  // A phone took all from it in the background.
        if (event.type == SDL_APP_LOWMEMORY) {
            Texture::LetGoUndrawn();
            Device::Get().onTrimMemory.Raise(15);
        }
        if (event.type != SDL_WINDOWEVENT) continue;
        if (event.window.event == SDL_WINDOWEVENT_EXPOSED) isExposed = true;
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Resize();
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) GameLoop::RaiseFocus(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) GameLoop::RaiseFocus(false);
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) SetMinimized(true);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) SetMinimized(false);  // Also from its largest size.
    }
}

void Window::SetMinimized(bool on)
{
    if (std::exchange(isMinimized, on) == on) return;
    isExposed = true;  // A phone shows a new, empty surface, and doesn't say so.
    GameLoop::RaisePause(on);
    if (!playsUnseen) Sound::SetDevicePaused(on);
}

void Window::Draw()
{
    Renderer::DrawScene(*canvas);
    Flush();
}

void Window::Flush()
{
    canvas->Flush();
    if (!IsPictureWanted()) return;
    const std::string file = std::exchange(pictureFile, {}).string();
    if (!Capture()->SavePng(file)) LogError("The picture could not be written: " + file);
}

void Window::Present()
{
    SDL_GL_SwapWindow(window);
}

std::shared_ptr<Texture> Window::Capture() const
{
    const int width = int(Screen::size.x), height = int(Screen::size.y);
    auto picture = std::make_shared<Texture>(width, height);
    std::vector<uint8_t> rows(picture->Bytes().size());
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    const size_t stride = size_t(width) * 4;
    for (int y = 0; y < height; ++y)  // OpenGL gives the lowest row first.
        std::copy_n(&rows[y * stride], stride, &picture->Bytes()[(height - 1 - y) * stride]);
    for (size_t alpha = 3; alpha < rows.size(); alpha += 4) picture->Bytes()[alpha] = 255;
    return picture;
}

std::shared_ptr<Texture> Window::TakePicture()
{
    if (!open) return nullptr;
    Renderer::DrawScene(*open->canvas);
    open->canvas->Flush();
    open->isExposed = true;  // The player shall not see this one.
    return open->Capture();
}

}  // namespace quillow
