/*
 * Plays the game from lines of text. The constructor fills a table of commands; Run passes each
 * line to Do, which finds the command by its first word, starts the game unless it is a mere
 * setting, and lets it read the rest of the line. Time passes only through Step, a frame at a
 * time, and Until repeats that while a condition is unmet. Failures are thrown as exceptions,
 * which Run reports with the line before it stops. Settings do not start the game, so they can
 * shape the start when they come first.
 */
#include "scripting/Script.h"

#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <istream>
#include <ostream>
#include <utility>

#include "ads/consent/ConsentHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/ui/Control.h"
#include "engine/window/Window.h"
#include "foundation/ScreenLock.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "scripting/BoardCommands.h"
#include "scripting/EditorCommands.h"
#include "scripting/EffectGallery.h"
#include "scripting/Gallery.h"
#include "scripting/LanguageCommands.h"
#include "scripting/LegacyGallery.h"
#include "scripting/PanelGallery.h"
#include "scripting/SceneView.h"
#include "scripting/ScreenCommands.h"
#include "scripting/WidgetGallery.h"
#include "scripting/WorldCommands.h"
#include "shell/LoadingHandler.h"
#include "ui/PageManager.h"
#include "ui/PopupHandler.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

constexpr float stillReach = 1;  // Pixels a frame. What moves less, or only beats, stands still.

// The same object, or one further up.
bool HasAbove(const Node& node, const Node& above)
{
    return &node == &above || (node.Parent() && HasAbove(*node.Parent(), above));
}

Key ReadKey(const std::string& name)
{
    static const std::map<std::string, Key> keys{{"back", Key::Back},
                                                 {"tab", Key::Tab},
                                                 {"enter", Key::Enter},
                                                 {"left", Key::Left},
                                                 {"right", Key::Right},
                                                 {"up", Key::Up},
                                                 {"down", Key::Down},
                                                 {"leftshift", Key::LeftShift},
                                                 {"rightshift", Key::RightShift},
                                                 {"leftalt", Key::LeftAlt},
                                                 {"rightalt", Key::RightAlt}};
    // A lower-case letter is its own key code. "A" or "7" goes on to the table and is refused
    // there.
    if (name.size() == 1 && name[0] >= 'a' && name[0] <= 'z') return Key(name[0]);
    const auto found = keys.find(name);
    if (found == keys.end()) throw ScriptError("there is no key " + name);
    return found->second;
}

bool IsScreenMoving()
{
    return ScreenMultiLock::IsLock() || PageManager::IsChanging() || PopupManager::IsChanging();
}

// Asks who gets a touch at the middle of the node's area. That may be the node, something inside
// it or something around it, so both a button and the label on it pass. A control that is switched
// off takes no tap; a touch area without a control does.
bool TakesTap(const Node& node)
{
    const auto area = SceneView::Bounds(node);
    const Node* touched = area ? TouchArea::FindNode(area->Center()) : nullptr;
    if (!touched || (!HasAbove(*touched, node) && !HasAbove(node, *touched))) return false;
    const auto* control = touched->FindInParents<Control>();
    return !control || control->isInteractable;
}

// Of several with that name, one that takes taps.
const Node* FindToTap(const std::string& name)
{
    const Node* first = SceneView::Find(name);
    if (!first || TakesTap(*first)) return first;
    // Compares plain names, so a path with several matches stays with the first.
    for (const TouchArea* area : Node::Root().FindAllInChildren<TouchArea>())
        if (area->GetNode().name == name && TakesTap(area->GetNode())) return &area->GetNode();
    // Returned although it takes no tap, so that the caller can tell what covers it.
    return first;
}

// It may be what took the taps.
std::string OpenPopup()
{
    const PopupHandler* popup = PopupManager::CurrentPopup();
    return popup ? "; " + popup->GetNode().name + " is open" : "";
}

}  // namespace

Script::Script(std::ostream& out, std::function<void()> start) : out(out), start(std::move(start))
{
    // Do takes the first command that fits a name, and Help lists them in this order, so the basic
    // ones lead.
    AddBasicCommands();
    for (const auto add :
         {AddBoardCommands, AddGalleryCommands, AddEditorCommands, AddEffectGallery, AddLanguageCommands,
          AddWidgetGallery, AddLegacyGallery, AddPanelGallery, AddScreenCommands, AddWorldCommands})
        add(*this);
}

// Defined here, where Window is a complete type, as deleting the window requires.
Script::~Script() = default;

void Script::AddBasicCommands()
{
    AddSetting("seed N", "starts chance from this number", [](Words& words) {
        const int seed = Read<int>(words, "the number");
        gameRandom.Seed(uint64_t(seed));
        // One seed higher, so that looks and game do not run through the same numbers: seed 7
        // gives 7 and 8.
        looksRandom.Seed(uint64_t(seed) + 1);
    });
    AddSetting("size W H [TOP BOTTOM]", "sets the screen's pixels, and how many are behind a notch",
               [this](Words& words) {
                   const float width = Read<float>(words, "the width"), height = Read<float>(words, "the height");
                   // Put as a negation so that a value which is not a number fails as well, since
                   // it compares false with everything.
                   if (!(width >= 1 && height >= 1 && width <= 8192 && height <= 8192))
                       throw ScriptError("no such screen");
                   SetScreen({width, height});
                   const float top = ReadOr(words, 0.0f), bottom = ReadOr(words, 0.0f);
                   // Heights count from the bottom here. A screen of 100 by 200 with 20 at the top
                   // and 10 at the bottom keeps 10 to 180.
                   Screen::safeArea = {{0, bottom}, {width, height - top}};
                   if (isStarted) Step();  // So that the next tap finds things where they are.
               });
    AddSetting("prefs DIR", "reads and writes saved data there; without it nothing is saved", [](Words& words) {
        const std::string folder = ReadPath(words);
        NeedFolder(folder);
        if (!Preferences::Open(folder)) throw ScriptError("another game saves there");
    });
    AddSetting("log", "prints every line of the log, above all those of the start", [](Words&) {
        EngineLog::SetLeastKind(LogKind::Info);
        Profile::SetUserLv(Profile::UserLv() | 1 << Profile::logBit);
    });
    AddSetting("events", "prints what analytics is told from now on, and who gets it", [this](Words&) {
        // The handler writes to this script's stream, so the script holds the subscription.
        hearingEvents = AnalyticsHelper::onTold.Subscribe([this](const std::string& line) { out << line << "\n"; });
    });
    AddSetting("loading", "begins with the loading scene, not with the page that follows it",
               [this](Words&) { beginsWithLoading = true; });
    AddSetting("consent",
               "makes the player one who has not agreed to the terms yet: the game asks at its start, or now",
               [this](Words&) {
                   // Before the start the flag is enough, because Start reads it. In a running
                   // game the agreement is taken back and the question asked now.
                   hasAgreed = false;
                   if (!isStarted) return;
                   Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, false);
                   ConsentHelper::Begin({});
               });
    Add("frames N", "lets N frames pass", [this](Words& words) {
        const int count = Read<int>(words, "the number");
        if (count < 0) throw ScriptError("time does not run backwards");
        Step(count);
    });
    Add("tap [now] X Y | tap [now] NAME",
        "taps a pixel, from the top left, or a visible object by name or path: once nothing moves and it takes taps, "
        "or at once, and tells what covers it",
        [this](Words& words) { TapCommand(words); });
    const auto addTouch = [this](const char* words, const char* help, void (*report)(Vector2, int)) {
        // The function pointer is copied, as the command runs long after addTouch is gone. Each
        // report gets a frame of its own, so the game sees press, move and release one after
        // another.
        Add(words, help, [this, report](Words& rest) {
            report(ReadPlace(rest), 0);
            Step();
        });
    };
    addTouch("press X Y", "puts the finger down there", Input::Press);
    addTouch("move X Y", "moves the finger there", Input::Move);
    addTouch("release X Y", "lifts the finger there", Input::Release);
    Add("key NAME...", "presses keys together: a letter, back, tab, left, leftshift, rightalt and their likes",
        [this](Words& words) { PressKeys(words, 1); });
    Add("hold NAME...", "holds keys together for ten frames, as developers do to open their panels",
        [this](Words& words) { PressKeys(words, 10); });
    Add("type TEXT", "writes into the field that was tapped, in place of what it had", [this](Words& words) {
        std::string text;
        // Takes the whole rest of the line, blanks between words included.
        std::getline(words >> std::ws, text);
        if (!Input::Writer()) throw ScriptError("no field was tapped");
        Input::Type(text);
        Step();
    });
    Add("until NAME [LIMIT] | until gone NAME [LIMIT]",
        "waits until an object is visible or gone, LIMIT frames at most",
        [this](Words& words) { UntilCommand(words); });
    Add("shot FILE.png", "saves a picture of the screen", [this](Words& words) { SavePicture(ReadPath(words)); });
    Add("tree", "prints the visible objects with their rectangles and texts",
        [this](Words&) { out << SceneView::Tree(); });
    Add("quit", "ends the game as the player would", [this](Words&) { Quit(); });
}

std::string Script::ReadPath(Words& words)
{
    const std::string path = ReadPathOr(words, "");
    if (path.empty()) throw ScriptError("the path is missing");
    return path;
}

std::string Script::ReadPathOr(Words& words, const std::string& fallback)
{
    std::string path;
    std::getline(words >> std::ws, path);
    // A path of blanks only gives npos, and npos + 1 is 0, so the whole string is erased and the
    // fallback steps in. Otherwise just the tail goes, such as the carriage return of a file with
    // Windows line ends.
    path.erase(path.find_last_not_of(" \t\r") + 1);
    return path.empty() ? fallback : path;
}

void Script::NeedFolder(const std::string& folder)
{
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    // This check decides, not the error above, which is left unread. The added slash makes a plain
    // file of that name fail too.
    if (access((folder + "/").c_str(), W_OK) != 0) throw ScriptError("nothing can be saved there");
}

void Script::PressKeys(Words& words, int frames)
{
    // All names are read before any key goes down, so a wrong one leaves no key held.
    std::vector<Key> keys{ReadKey(Read<std::string>(words, "the key"))};
    for (std::string name; words >> name;) keys.push_back(ReadKey(name));
    Until("a moment for the key", [] { return !IsScreenMoving(); });
    // All go down before the frame passes, so the game sees them as held together. The last frame
    // lets it notice the release.
    for (const Key key : keys) Input::Press(key);
    Step(frames);
    for (const Key key : keys) Input::Release(key);
    Step();
}

void Script::Add(std::string usage, std::string purpose, std::function<void(Words&)> run)
{
    commands.push_back({std::move(usage), std::move(purpose), std::move(run)});
}

void Script::AddSetting(std::string usage, std::string purpose, std::function<void(Words&)> run)
{
    Add(std::move(usage), std::move(purpose), std::move(run));
    commands.back().isSetting = true;
}

void Script::AddCondition(std::string name, std::string purpose, std::function<bool()> isMet)
{
    // Gives the condition an entry in the help. A line with "until" still finds the basic command
    // first, and both lead to UntilCommand, which looks the name up in the conditions. The name is
    // moved away only in the next statement.
    Add("until " + name, std::move(purpose), [this](Words& words) { UntilCommand(words); });
    conditions[std::move(name)] = std::move(isMet);
}

bool Script::Run(std::istream& lines, std::ostream& errors)
{
    int number = 0;
    for (std::string line; !isOver && std::getline(lines, line);) {
        // Blank lines and remarks count too, so the number fits the one an editor shows.
        ++number;
        try {
            Do(line);
        } catch (const std::exception& error) {
            errors << "line " << number << ", \"" << line << "\": " << error.what() << std::endl;
            // The first failure ends the run, since later lines build on the state that this one
            // should have reached. A script that quits counts as a success.
            return false;
        }
    }
    return true;
}

void Script::Do(const std::string& line)
{
    Words words(line);
    std::string name;
    if (!(words >> name) || name[0] == '#') return;
    const auto known =
        std::find_if(commands.begin(), commands.end(), [&](const Command& command) { return command.Name() == name; });
    if (known == commands.end()) throw ScriptError("there is no command " + name + "; drive --help lists them");
    if (!known->isSetting) Start();
    known->run(words);
    // An optional value that was not there leaves the stream in a failed state, which clear()
    // lifts so that the last read can work. By then the command has done its work: "frames 5 9"
    // plays five frames and then fails on the 9.
    if (std::string rest; words.clear(), words >> rest) throw ScriptError("too many words: " + rest);
}

void Script::Start()
{
    // The mark is set before the work, so the game is started once, even if something further in
    // comes back here.
    if (std::exchange(isStarted, true)) return;
    if (isWindowWanted) OpenWindow();
    // Must come before start(), or the game would find no agreement and ask the player.
    if (hasAgreed && !Platform::IsTOSAgreed()) Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
    start();
    Step();
    // With the loading scene or the question of consent wanted, the script takes over after the
    // first frame and does its own waiting.
    if (!beginsWithLoading && hasAgreed) Until("the first page", LoadingHandler::IsOver);
}

void Script::Step(int frames)
{
    // Once the game is over no more frames are played, however many were asked for.
    for (int i = 0; i < frames && !isOver; ++i) {
        GameLoop::Step();
        if (GameLoop::IsQuitRequested()) Quit();
        if (afterStep) afterStep();
        if (isWindowWanted) {
            // Goes through OpenWindow each frame, because a change of screen size drops the window
            // and the next frame must make a new one.
            OpenWindow().HandleEvents();
            window->Draw();
            window->Present();
        } else if (Window::IsPictureWanted()) {
            OpenWindow().Draw();
        }
    }
}

void Script::Quit()
{
    GameLoop::RaiseQuit();
    isOver = true;
}

void Script::Tap(Vector2 pixel)
{
    Input::Press(pixel);
    // A frame must pass with the finger down, or press and release would fall into the same one.
    Step();
    Input::Release(pixel);
    Step();
}

void Script::SetScreen(Vector2 pixels)
{
    // The window was made for the old size. OpenWindow makes the next one from the new
    // Screen::size when it is needed.
    window.reset();
    Screen::SetSize(pixels);
}

void Script::Until(const std::string& what, const std::function<bool()>& isMet, int limit)
{
    // The condition is asked before the first frame, so one that is already met costs no time.
    // With a limit of 3 it is asked four times, with three frames between, and then the wait
    // fails.
    for (int i = 0; !isMet(); ++i) {
        if (i >= limit)
            throw ScriptError(what + " did not come within " + std::to_string(limit) + " frames" + OpenPopup());
        Step();
    }
}

void Script::UntilCommand(Words& words)
{
    std::string name = Read<std::string>(words, "what to wait for");
    const bool isGone = name == "gone";
    if (isGone) name = Read<std::string>(words, "the name");
    const int limit = ReadOr(words, defaultLimit);
    const auto known = conditions.find(name);
    // A registered condition goes before an object of the same name.
    const auto isThere = [&] { return known != conditions.end() ? known->second() : bool(SceneView::Find(name)); };
    // One comparison serves both forms: the wait ends when presence differs from what "gone" asks
    // for.
    Until((isGone ? "the end of " : "") + name, [&] { return isThere() != isGone; }, limit);
}

Vector2 Script::ReadPlace(Words& words)
{
    std::string name = Read<std::string>(words, "the place");
    char* end = nullptr;
    const float x = std::strtof(name.c_str(), &end);
    // The word is a coordinate only if strtof used all of it. "120" goes on to read y, while "2x"
    // stops at the x and is taken for a name.
    if (*end == 0) return {x, Read<float>(words, "the second coordinate")};
    // A name may hold blanks, so the remaining words are joined to it with one blank each.
    for (std::string word; words >> word;) name += ' ' + word;
    const Node* node = FindToTap(name);
    if (!node) throw ScriptError("no visible object is called " + name);
    const auto area = SceneView::Bounds(*node);
    if (!area) throw ScriptError(name + " has no place on the screen");
    const Node* touched = TouchArea::FindNode(area->Center());
    // This only tells. The touch still goes to the middle of the object, and whatever lies there
    // gets it.
    if (!touched)
        out << "nothing takes a touch at " << name << "\n";
    else if (!HasAbove(*touched, *node) && !HasAbove(*node, *touched))
        out << name << " is covered by " << touched->PathFrom(Node::Root()) << "\n";
    return area->Center();
}

void Script::TapCommand(Words& words)
{
    // Remembered because the words are read twice: once to learn what to wait for, and again for
    // the place.
    const auto start = words.tellg();
    if (std::string word; words >> word && word == "now") return Tap(ReadPlace(words));
    // Skips the blank after the command: in "tap Play" the position is 3, and the name begins at
    // 4.
    std::string name = words.str().substr(size_t(start) + 1);
    const bool isPixel = std::isdigit(name[0]);
    Vector2 last;
    const auto isReady = [&] {
        if (isPixel) return !IsScreenMoving();
        const Node* node = FindToTap(name);
        if (!node) return false;
        // Each look stores the position for the next one, so an object counts as still when two
        // looks a frame apart nearly agree. The node's position is used, not its area, as the area
        // of a button that beats would keep changing.
        const Vector2 before = std::exchange(last, Camera::WorldToPixel(node->Position().XY(), Camera::Of(*node)));
        return Length(last - before) < stillReach && TakesTap(*node);
    };
    Until(name, isReady);
    // Goes back to the place in the line, which needs the end-of-line state cleared first.
    // ReadPlace then finds the object anew, where it stands after the wait.
    words.clear();
    words.seekg(start);
    Tap(ReadPlace(words));
}

void Script::SavePicture(const std::filesystem::path& file)
{
    if (!TakePicture()->SavePng(file.string())) throw ScriptError("the picture could not be written");
}

std::shared_ptr<Texture> Script::TakePicture()
{
    // A run that wants no window may not have one yet.
    OpenWindow();
    return Window::TakePicture();
}

Window& Script::OpenWindow()
{
    if (!window) {
        // SDL reads this variable when its video part starts, so it must be set before the window
        // is made. The reference that is returned holds until SetScreen drops the window.
        if (!isWindowWanted) setenv("SDL_VIDEODRIVER", "offscreen", 1);
        window = std::make_unique<Window>("Quillow", Screen::size);
    }
    return *window;
}

std::string Script::Help() const
{
    std::string help =
        "drive [--window] [FILE]\n"
        "Plays the game from a script of one command a line, from FILE or standard input.\n\n";
    for (const Command& command : commands) help += "  " + command.usage + "\n      " + command.purpose + "\n";
    return help;
}

}  // namespace quillow
