// The game's window and its beat: takes the steps that are due, then draws once.
#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/draw/Canvas.h"
#include "engine/window/WindowInput.h"

struct SDL_Window;

namespace quillow {

class Window {
public:
    // A portrait window as high as the display allows, or of exactly this many pixels.
    explicit Window(const std::string& title, Vector2 pixels = {});
    static inline bool isWide = false;       // Then it lies on its side: for tools.
    static inline bool playsUnseen = false;  // Goes on while it is minimised.
    Window(const Window&) = delete;
    ~Window();

    // Until the player closes the window. A picture that would equal the last one isn't drawn.
    void Run();

    // Asked when somebody closes the window. False: it stays until GameLoop::RequestQuit.
    static inline std::function<bool()> mayClose;

    void HandleEvents();
    void Advance(int steps);                   // Shows what they changed.
    void Draw();                               // The scene as it stands.
    void Present();                            // Shows what was drawn.
    std::shared_ptr<Texture> Capture() const;  // What was drawn and not yet shown.

    // What the scene looks like now, in any step. None without a window.
    static std::shared_ptr<Texture> TakePicture();

    // The game saves the screen itself: a PNG of what this step looks like, written as soon as it is drawn.
    static void SavePicture(std::filesystem::path file) { pictureFile = std::move(file); }
    static bool IsPictureWanted() { return !pictureFile.empty(); }

private:
    void StartDrawing();
    void Flush();
    void Resize();
    void SetMinimized(bool on);
    void Close();

    static inline std::filesystem::path pictureFile;
    static inline Window* open = nullptr;

    SDL_Window* window = nullptr;
    void* context = nullptr;
    std::unique_ptr<Canvas> canvas;
    WindowInput input;
    int stillSteps = 0;      // Since the picture or the player last moved.
    bool isExposed = false;  // What it showed may be gone.
    bool isClosed = false;
    bool isMinimized = false;
};

}  // namespace quillow
