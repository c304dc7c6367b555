// Prints what the engine costs, each time beside the least that the same work could cost, measured in turn.
// A new line of the table is a row in `measurements`.
#include <GLES3/gl3.h>
#include <SDL.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string_view>

#include "engine/data/WireReader.h"
#include "engine/data/WireWriter.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/GameLoop.h"
#include "foundation/DataRoot.h"
#include "game/Game.h"
#include "programs/BoardComparisons.h"
#include "programs/Comparison.h"
#include "programs/EffectComparison.h"
#include "programs/ListComparison.h"
#include "programs/RecordedQuads.h"
#include "ui/PopupManager.h"

using namespace quillow;

namespace {

constexpr int spriteCount = 1500;
constexpr float spriteSize = 0.5f;  // World units: a twentieth of the screen's width.
constexpr int routineCount = 10000;
constexpr int levelCount = 1000;
constexpr Vector2 screenSize{1080, 1920};

struct Measurement {
    const char* name;
    const char* comparedWith;
    int rounds;
    Comparison (*prepare)();
};

Window& GetWindow()
{
    static Window window("Bench", screenSize);
    return window;
}

void WaitForOneFrame()
{
    static const auto frame = std::chrono::duration<double>(GameLoop::stepSeconds);
    const auto end = std::chrono::steady_clock::now() + frame;
    while (std::chrono::steady_clock::now() < end) {}
}

// --- Sprites

Vector3 PlaceOf(int index)
{
    return {float(index % 30) * 0.36f - 5.2f, float(index / 30) * 0.38f - 9.3f, float(index % 7) * 0.01f};
}

float DegreesOf(int index)
{
    return float(index * 37 % 360);
}

Color ColorOf(int index)
{
    return {1, float(index % 5) / 4, float(index % 3) / 2, 0.9f};
}

SpriteRef Tile()
{
    return Sprites::Get("block_blue_d");
}

void AddSprites()
{
    for (int i = 0; i < spriteCount; ++i) {
        Node& node = Node::Root().AddChild("Sprite");
        node.SetLocalPosition(PlaceOf(i));
        node.SetLocalRotation({0, 0, DegreesOf(i)});
        node.SetLocalScale({spriteSize, spriteSize, 1});
        SpriteRenderer& renderer = node.Add<SpriteRenderer>();
        renderer.SetSprite(Tile());
        renderer.color = ColorOf(i);
    }
}

void DrawSceneFrame()
{
    GameLoop::Step();
    GetWindow().Draw();
    glFinish();
}

// Beside the quads that the scene hands over now.
Comparison CompareFrames(const Work& drawFrame)
{
    drawFrame();
    return {drawFrame, [quads = RecordedQuads()] { quads.Draw(); }};
}

// The lowest of them turns, or else all would soon be one still picture.
Comparison CompareSprites()
{
    AddSprites();
    Node& lowest = Node::Root().AddChild("Lowest");
    lowest.SetLocalPosition({0, 0, 1});
    lowest.Add<SpriteRenderer>().SetSprite(Tile());
    return CompareFrames([&lowest] {
        lowest.SetLocalRotation(lowest.LocalRotation() + Vector3{0, 0, 1});
        DrawSceneFrame();
    });
}

Comparison CompareMovingSprites()
{
    AddSprites();
    for (int i = 0; i < spriteCount; i += 2) {
        Node& node = *Node::Root().Children()[size_t(i)];
        LocalMoveTo(node, node.LocalPosition().XY() + Vector2{0.3f, 0}, 0.5).SetLoops(-1, Loop::Yoyo);
    }
    return CompareFrames(DrawSceneFrame);
}

Comparison CompareSettledBoard()
{
    StartGame();
    GameLoop::Steps(120);
    return CompareFrames(DrawSceneFrame);
}

Comparison CompareStepWithoutPictures()
{
    StartGame();
    return {GameLoop::Step, DrawSceneFrame};
}

Comparison CompareBursts()
{
    return EffectComparison::Make(DrawSceneFrame);
}

// --- Popups: the frame in which one opens beside the frame that follows

Comparison CompareFirstPopup()
{
    ReadFirstScreen();
    StartGame();
    for (int i = 0; i < 180; ++i) {  // As the window does.
        DrawSceneFrame();
        Sprites::PrepareRest();
        WaitForOneFrame();
    }
    return {[] {
                PopupManager::Show("ExitPopup");
                DrawSceneFrame();
            },
            DrawSceneFrame};
}

Comparison CompareNextPopup()
{
    const Comparison first = CompareFirstPopup();
    first.work();
    return {[work = first.work] {
                PopupManager::Clear();
                work();
            },
            DrawSceneFrame};
}

// --- Routines

class Waiter : public Component {
public:
    static Task<> Wait() { co_await Seconds(1e6); }
};

Comparison CompareRoutines()
{
    Waiter& waiter = Node::Root().AddChild("Waiter").Add<Waiter>();
    for (int i = 0; i < routineCount; ++i) waiter.StartRoutine(Waiter::Wait());
    return {GameLoop::Step, WaitForOneFrame};
}

// --- Level data

std::string WriteLevels()
{
    DataRoot root;
    root.levelData.resize(levelCount);
    for (LevelData& level : root.levelData) {
        level.layerInfo.resize(size_t(level.width * level.height));
        level.blockInfo.resize(size_t(level.width * level.height));
        for (BlockInfo& block : level.blockInfo)
            block = {BlockType(1), 0, 0, BlockColor((&block - level.blockInfo.data()) % 7)};
        level.missionInfo.resize(4);
        level.rate = {10, 10, 10, 10, 0, 0};
        level.starCondition = {10000, 20000, 30000};
    }
    return WriteWire(root);
}

Comparison CompareLevels()
{
    static const std::string bytes = WriteLevels();
    const auto decode = [] {
        DataRoot root;
        if (!ReadWire(bytes, root).empty()) std::exit(1);
    };
    const auto readOnce = [] {
        uint64_t sum = 0;
        for (const char byte : bytes) sum = sum * 31 + uint8_t(byte);
        if (sum == 1) std::exit(1);  // Else nothing would have to be read.
    };
    return {decode, readOnce};
}

// --- Start: this program runs itself

void ShowFirstFrame()
{
    ReadFirstScreen();
    Window window("Start", screenSize);
    StartGame();
    GameLoop::Step();
    window.Draw();
    window.Present();
    std::_Exit(0);  // The end is not measured.
}

void ShowEmptyWindow()
{
    SDL_Init(SDL_INIT_VIDEO);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_Window* window = SDL_CreateWindow("Empty", 0, 0, int(screenSize.x), int(screenSize.y), SDL_WINDOW_OPENGL);
    SDL_GL_CreateContext(window);
    glClear(GL_COLOR_BUFFER_BIT);
    SDL_GL_SwapWindow(window);
    std::_Exit(0);
}

void RunSelf(const char* option)
{
    static const std::string program = std::filesystem::read_symlink("/proc/self/exe");
    if (std::system(("'" + program + "' " + option).c_str()) != 0) std::exit(1);
}

Comparison CompareStart()
{
    return {[] { RunSelf("--first-frame"); }, [] { RunSelf("--empty-window"); }};
}

// --- The table

constexpr Measurement measurements[] = {
    {"1,500 turned, tinted sprites of the scene", "the same quads straight to OpenGL", 40, CompareSprites},
    {"the same, half of them moved by tweens", "the same quads straight to OpenGL", 40, CompareMovingSprites},
    {"the play page with its board at rest", "the same quads straight to OpenGL", 40, CompareSettledBoard},
    {"24 frames with 81 bursting tiles", "the same quads straight to OpenGL", 20, CompareBursts},
    {"a step of the game without pictures", "the same with its picture", 40, CompareStepWithoutPictures},
    {"a popup opened for the first time", "its next frame", 1, CompareFirstPopup},
    {"a popup opened again", "its next frame", 20, CompareNextPopup},
    {"a step with 10,000 waiting routines", "1/60 s", 40, CompareRoutines},
    {"decoding 1,000 levels", "reading the same bytes once", 20, CompareLevels},
    {"100 boards of 9 x 9 built from their level", "100 arrays filled", 20, BoardComparisons::Build},
    {"all groups of a board found, 100 times", "the same in an array", 20, BoardComparisons::FindGroups},
    {"half a board fallen and refilled, 100 times", "the same in arrays", 10, BoardComparisons::FallAndRefill},
    {"100 steps of a board at rest", "its groups in an array, 100 times", 20, BoardComparisons::SettledStep},
    {"a whole level played without pictures", "a thousandth of what it takes to watch", 20,
     BoardComparisons::PlayLevel},
    {"a second of a list of 10,000 rows that scrolls", "of a list of 20", 20, ListComparison::Make},
    {"start of the game to its first frame", "an empty window", 5, CompareStart},
};

double Milliseconds(const Work& work)
{
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

double Median(std::vector<double>& times)
{
    std::ranges::sort(times);
    return times[times.size() / 2];
}

}  // namespace

int main(int count, char** arguments)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);  // No display is needed, and none slows the picture down.
    const std::string_view option = count > 1 ? arguments[1] : "";
    if (option == "--first-frame") ShowFirstFrame();
    if (option == "--empty-window") ShowEmptyWindow();
    GetWindow();
    for (const Measurement& measurement : measurements) {
        GameLoop::Reset();
        const Comparison comparison = measurement.prepare();
        std::vector<double> times, leastTimes;
        for (int round = 0; round < measurement.rounds; ++round) {
            times.push_back(Milliseconds(comparison.work));
            leastTimes.push_back(Milliseconds(comparison.least));
        }
        const double time = Median(times), least = Median(leastTimes);
        std::printf("%7.3f  %-42s %8.2f ms, %s %.2f ms\n", time / least, measurement.name, time,
                    measurement.comparedWith, least);
    }
    GameLoop::Reset();
}
