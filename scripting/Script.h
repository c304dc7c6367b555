// Plays the game from a text of one command a line, in fixed steps, so that two runs give the same output to the byte.
#pragma once
#include <filesystem>
#include <functional>
#include <iosfwd>
#include <map>
#include <memory>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/data/Event.h"
#include "engine/data/Vector.h"

namespace quillow {

class Texture;
class Window;

// What ends a script before its end, with the reason.
struct ScriptError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class Script {
public:
    using Words = std::istringstream;  // What stands behind the command's name.

    // `start` opens the game; it runs before the first command that needs it, so that settings can come first.
    Script(std::ostream& out, std::function<void()> start);
    ~Script();

    void ShowWindow() { isWindowWanted = true; }  // Otherwise a window is only opened, unseen, for pictures.

    // False: a command was unknown or failed, and the reason stands on `errors`.
    bool Run(std::istream& commands, std::ostream& errors);
    std::string Help() const;

    // Beside the commands that `drive --help` lists, which every script knows.
    void Add(std::string usage, std::string purpose, std::function<void(Words&)> run);
    void AddSetting(std::string usage, std::string purpose, std::function<void(Words&)> run);  // Opens no game.
    void AddCondition(std::string name, std::string purpose, std::function<bool()> isMet);     // For `until NAME`.

    std::function<void()> afterStep;  // For those who show the game in a window of their own.
    void Step(int frames = 1);
    void Tap(Vector2 pixel);
    void SetScreen(Vector2 pixels);
    void SavePicture(const std::filesystem::path& file);  // Of the screen, as it stands.
    std::shared_ptr<Texture> TakePicture();
    void Until(const std::string& what, const std::function<bool()>& isMet, int limit = defaultLimit);
    std::ostream& Out() { return out; }

    template <class T>
    static T Read(Words& words, const char* what)
    {
        T value;
        if (!(words >> value)) throw ScriptError(std::string(what) + " is missing");
        return value;
    }
    template <class T>
    static T ReadOr(Words& words, T fallback)
    {
        T value;
        return words >> value ? value : fallback;
    }
    // It comes last and takes the rest of the line, as it may hold blanks.
    static std::string ReadPath(Words& words);
    static std::string ReadPathOr(Words& words, const std::string& fallback);
    static void NeedFolder(const std::string& folder);  // Made where it is missing, and open to new files.

private:
    static constexpr int defaultLimit = 3600;  // Frames: a minute.

    struct Command {
        std::string usage, purpose;
        std::function<void(Words&)> run;
        bool isSetting = false;
        std::string Name() const { return usage.substr(0, usage.find(' ')); }
    };

    void AddBasicCommands();
    void Do(const std::string& line);
    void Start();
    void Quit();
    void PressKeys(Words& words, int frames);
    void TapCommand(Words& words);
    Vector2 ReadPlace(Words& words);  // Two numbers or the name of a visible object.
    void UntilCommand(Words& words);
    Window& OpenWindow();

    std::ostream& out;
    std::function<void()> start;
    std::vector<Command> commands;
    std::map<std::string, std::function<bool()>> conditions;
    Subscription hearingEvents;
    std::unique_ptr<Window> window;
    bool isWindowWanted = false;
    bool beginsWithLoading = false;
    bool isStarted = false;
    bool hasAgreed = true;  // The player, to the terms.
    bool isOver = false;
};

}  // namespace quillow
