// Prints what the engine costs the processor, where it says something beside the least that the same work could cost,
// measured in turn. OpenGL's share is left out. A new line of the table is a row in `measurements`. With `--phone` only
// what a graphics chip is asked to do, scene by scene.
#include <GLES3/gl3.h>
#include <SDL.h>
#include <fmt/format.h>
#include <time.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <iostream>
#include <new>
#include <sstream>
#include <thread>

#include "board/Coordinate.h"
#include "board_view/BlockAnimation.h"
#include "devtools/solver/SolverManager.h"
#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/WireReader.h"
#include "engine/data/WireWriter.h"
#include "engine/device/Screen.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/PictureReader.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/UiCanvas.h"
#include "engine/motion/Tween.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Template.h"
#include "engine/window/Window.h"
#include "foundation/DataRoot.h"
#include "foundation/Root.h"
#include "game/Game.h"
#include "platform/Platform.h"
#include "play_page/PlayPage.h"
#include "programs/BoardComparisons.h"
#include "programs/CommandLine.h"
#include "programs/Comparison.h"
#include "programs/ListComparison.h"
#include "programs/OpenGlProbe.h"
#include "programs/PhoneScenes.h"
#include "puzzle/PuzzleCtrl.h"
#include "scripting/Script.h"
#include "scripting/TemporaryFolder.h"
#include "shell/LoadingHandler.h"
#include "ui/PageManager.h"
#include "ui/PopupManager.h"

using namespace quillow;

// One count for each thread, so that what other threads allocate beside the measured work is left
// out.
static thread_local long allocationCount = 0;

// Replaces the global operator for the whole program. Freeing is not counted: the number only
// grows, and Costs takes the difference around a piece of work.
void* operator new(size_t size)
{
    ++allocationCount;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept
{
    std::free(memory);
}

// Whoever waits for the disk waits as long as on a busy phone.
extern "C" int fsync(int)
{
    // Nothing is synced, yet the caller is told that it went well. The sleep shows in WallTime but
    // not in ProcessorTime.
    std::this_thread::sleep_for(std::chrono::milliseconds(7));
    return 0;
}

namespace {

constexpr int spriteCount = 1500;
constexpr float spriteSize = 0.5f;  // World units: a twentieth of the screen's width.
constexpr int routineCount = 10000;
constexpr int levelCount = 1000;
constexpr Vector2 screenSize{1080, 1920};

// A row of the table. prepare runs once and unmeasured; the work that it returns is timed for so
// many rounds. Where it returns a least as well, comparedWith has to be set, because Print writes
// it.
struct Measurement {
    const char* name;
    const char* comparedWith;  // None where there is nothing to compare.
    int rounds;
    Comparison (*prepare)();
};

// Of this thread, in milliseconds: other programs don't disturb it.
double ProcessorTime()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

double WallTime()
{
    // Counts waiting as well, for the disk or for another program, which ProcessorTime leaves out.
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

template <class Value>
Value Median(std::vector<Value> values)
{
    // Sorts its own copy. Of an even number it takes the upper of the two in the middle: of 40
    // rounds the 21st. There has to be at least one value.
    std::ranges::sort(values);
    return values[values.size() / 2];
}

Window& GetWindow()
{
    // Opened at the first call, so the options that make a window of their own don't get this one
    // besides.
    static Window window("Bench", screenSize);
    return window;
}

void BeginAnew()
{
    // Comes first, so that the log's level and the consent are set on the fresh state and stay.
    ResetAll();
    EngineLog::SetLeastKind(LogKind::Error);
    Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);  // Else the game would ask first.
}

// --- Sprites

Vector3 PlaceOf(int index)
{
    // 30 columns and 50 rows: the last sprite, 1499, has column 29 and row 49 and lies at about
    // (5.24, 9.32). The seven depths mix from one sprite to the next.
    return {float(index % 30) * 0.36f - 5.2f, float(index / 30) * 0.38f - 9.3f, float(index % 7) * 0.01f};
}

float DegreesOf(int index)
{
    // 37 and 360 have no common divisor, so an angle comes back only after 360 sprites.
    return float(index * 37 % 360);
}

Color ColorOf(int index)
{
    // Five greens and three blues give 15 different tints, all slightly transparent.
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

void StepAndDraw()
{
    GameLoop::Step();
    GetWindow().Draw();
}

Comparison DrawSprites()
{
    AddSprites();
    return {StepAndDraw, nullptr};
}

Comparison DrawMovingSprites()
{
    AddSprites();
    // Takes every other one of the root's first 1,500 children, so 750 tweens run.
    for (int i = 0; i < spriteCount; i += 2) {
        Node& node = *Node::Root().Children()[size_t(i)];
        // Without end, to and fro, so that the tweens are still at work in the last round.
        LocalMoveTo(node, node.LocalPosition().XY() + Vector2{0.3f, 0}, 0.5).SetLoops(-1, Loop::Yoyo);
    }
    return {StepAndDraw, nullptr};
}

Comparison DrawBursts()
{
    Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
    auto& view = Node::Root().AddChild("Effects").Add<BlockAnimation>();
    // The view is a component of the scene and not a local of this function, so the work may refer
    // to it after the return.
    const auto burst = [&view] {
        // Tiles along a diagonal share a colour. The 1 that is added leaves out BlockColor(0).
        const Coordinate board;
        for (const Point p : board.AllCells())
            view.Play({.name = "NormalCrash",
                       .position = board.PuzzleToWorld(p),
                       .info = MakeBlock(BlockType::NORMAL, 0, BlockColor(1 + (p.x + p.y) % colorCount))});
        for (int i = 0; i < 24; ++i) StepAndDraw();  // Until the last splinter is gone.
    };
    return {burst, nullptr};
}

// --- The play page

void OpenBoard()
{
    // The data root keeps a pointer to it, so it has to outlive this call. It is built once and
    // opened again by each caller.
    static LevelData level = BoardComparisons::Level();
    Root::Data()->currentLevel = &level;
    Node::Root().FindInChildren<PlayPage>()->Init();
    GameLoop::Step();
}

void OpenPage(const char* name)
{
    // The start is stepped through without a picture until the loading screen is over; only then
    // is the page changed.
    StartGame();
    while (!LoadingHandler::IsOver()) GameLoop::Step();
    PageManager::ChangeImmediate(name);
}

// Whoever shows a page has to know where its objects are.
void VisitObjects()
{
    // Volatile, so that the compiler has to keep a walk whose result nobody uses.
    static volatile float sum = 0;
    for (const UiCanvas* canvas : Node::Root().FindAllInChildren<UiCanvas>())
        for (const Drawable* drawable : canvas->GetNode().FindAllInChildren<Drawable>())
            sum = sum + drawable->GetNode().Position().x;
}

Comparison ShowRestingMainPage()
{
    OpenPage("MainPage");
    // 900 steps, which are 15 seconds of the game's time.
    GameLoop::Steps(15 * 60);  // Baker and clouds rest, too.
    return {StepAndDraw, VisitObjects};
}

Comparison OpenLevel()
{
    OpenPage("PlayPage");
    // Both sides load the same level: the work through PlayPage and with a picture, the least in
    // PuzzleCtrl alone. The nodes are looked up at each call, so nothing has to be captured.
    return {[] {
                OpenBoard();
                GetWindow().Draw();
            },
            [] { Node::Root().FindInChildren<PuzzleCtrl>()->LoadLevel(BoardComparisons::Level()); }};
}

Comparison ShowRestingBoard()
{
    // Borrows the work of another row, here unmeasured, to get an opened board. The 300 steps
    // after it are five seconds in which it comes to rest.
    OpenLevel().work();
    GameLoop::Steps(300);
    return {StepAndDraw, VisitObjects};
}

// From the tap to the picture. The first time, the popup's template is read and its letters are drawn as well.
Comparison OpenPopup()
{
    ShowRestingBoard();
    Sprites::ReadForPlay();  // The loading screen sees to it before a player comes here.
    while (!PictureReader::IsIdle()) GetWindow().Advance(1);
    // Good for a single round, as the table has it: the work doesn't close the popup that it
    // opens.
    return {[] {
                PopupManager::Show("ExitPopup");
                StepAndDraw();
            },
            [] { Resources::GetTemplate("ExitPopup").Copy(); }};
}

Comparison OpenPopupAgain()
{
    const Comparison opening = OpenPopup();
    // This first opening is not measured. It leaves the template read and the letters drawn, and
    // the steps around the closing let both movements end, so the same work then meets a popup
    // that has been seen before.
    opening.work();
    GameLoop::Steps(60);
    PopupManager::CloseImmediate();
    GameLoop::Steps(60);
    return opening;
}

// A second of a game by the automatic player.
Comparison PlayBoard()
{
    ShowRestingBoard();
    return {[] {
                auto& puzzle = *Node::Root().FindInChildren<PuzzleCtrl>();
                // A finished game is replaced within the round, which then costs more; the median
                // keeps a few such rounds out of the result.
                if (puzzle.GetOutcome() != PuzzleCtrl::Outcome::Playing) OpenBoard();
                for (int frame = 0; frame < 60; ++frame) {
                    // At most one tap in a frame, and none while the board is still moving on its
                    // own.
                    if (puzzle.IsWaitingForTap()) TapRatings::TapBest(puzzle);
                    StepAndDraw();
                }
            },
            nullptr};
}

Comparison SolveLevel()
{
    OpenPage("PlayPage");
    // Carries the number of steps from the work to the least. Print runs the work first in each
    // round, so it is set by then.
    static int steps = 0;
    const auto solve = [] {
        const int start = GameLoop::FrameCount();
        SolverManager::StartSolver({.levels = "6", .playCount = 10});
        while (SolverManager::IsActive()) GameLoop::Step();
        steps = GameLoop::FrameCount() - start;
    };
    // 6,000 steps would take 100 seconds to watch, so the least waits for 0.1 seconds.
    return {solve, [] { Wait(steps * GameLoop::stepSeconds / 1000); }};
}

// --- Routines

class Waiter : public Component {
public:
    // More than eleven days of the game's time: no routine ends while it is measured, and a step
    // has to deal with all 10,000.
    static Task<> Wait() { co_await Seconds(1e6); }
};

Comparison CompareRoutines()
{
    Waiter& waiter = Node::Root().AddChild("Waiter").Add<Waiter>();
    for (int i = 0; i < routineCount; ++i) waiter.StartRoutine(Waiter::Wait());
    return {GameLoop::Step, [] { Wait(GameLoop::stepSeconds); }};
}

// --- Level data

std::string WriteLevels()
{
    DataRoot root;
    root.levelData.resize(levelCount);
    for (LevelData& level : root.levelData) {
        // One entry for each cell, by the width and height that a new level has.
        level.layerInfo.resize(size_t(level.width * level.height));
        level.blockInfo.resize(size_t(level.width * level.height));
        // The distance from the first block is its index, so colours go round from 0 to 6: block 9
        // gets 2.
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
    // Written once, while the row is prepared, and static so that both functions reach it without
    // a capture.
    static const std::string bytes = WriteLevels();
    const auto decode = [] {
        DataRoot root;
        // ReadWire answers with a text when it fails. The program then ends, lest the time of a
        // broken decoding be printed.
        if (!ReadWire(bytes, root).empty()) std::exit(1);
    };
    const auto readOnce = [] {
        uint64_t sum = 0;
        // Each sum needs the one before it, so the bytes have to be taken in turn. An unsigned sum
        // may overflow.
        for (const char byte : bytes) sum = sum * 31 + uint8_t(byte);
        if (sum == 1) std::exit(1);  // Else nothing would have to be read.
    };
    return {decode, readOnce};
}

// --- Start: this program runs itself

void ShowFirstFrame()
{
    std::future<void> reading = ReadFirstScreen();
    Window window("Start", screenSize);
    // Waits until the first screen has been read; the game must not start before. An exception
    // from the reading would come out here.
    reading.get();
    StartGame();
    GameLoop::Step();
    window.Draw();
    window.Present();
    std::_Exit(0);  // The end is not measured.
}

void ShowEmptyWindow()
{
    // The least that a start can cost: a window of the same size with an OpenGL ES context,
    // cleared and shown once.
    SDL_Init(SDL_INIT_VIDEO);
    // Has to be set before the window is created, which takes its OpenGL attributes from here.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_Window* window = SDL_CreateWindow("Empty", 0, 0, int(screenSize.x), int(screenSize.y), SDL_WINDOW_OPENGL);
    SDL_GL_CreateContext(window);
    glClear(GL_COLOR_BUFFER_BIT);
    SDL_GL_SwapWindow(window);
    std::_Exit(0);
}

// Of as many frames as the player's window would show.
template <class Condition>
double FindLongestFrame(Window& window, Condition goesOn)
{
    double longest = 0;
    while (goesOn()) {
        const double start = ProcessorTime();
        window.Advance(1);
        longest = std::max(longest, ProcessorTime() - start);
        // Lies outside the measured span, and leaves other threads the time that they have between
        // two frames.
        std::this_thread::sleep_for(std::chrono::duration<double>(GameLoop::stepSeconds));
    }
    return longest;
}

void ShowFirstPage()
{
    std::future<void> reading = ReadFirstScreen();
    Window window("Start", screenSize);
    reading.get();
    StartGame();
    // The very first frame is a matter of its own, measured by --first-frame, and stays out of the
    // longest one.
    window.Advance(1);
    const double loading = FindLongestFrame(window, [] { return !LoadingHandler::IsOver(); });
    PageManager::ChangeImmediate("PlayPage");
    OpenBoard();
    auto& puzzle = *Node::Root().FindInChildren<PuzzleCtrl>();
    // The end is fixed when the function is made: 600 frames from now, ten seconds. The tap is
    // chosen here, before the clock is read, so the automatic player's thinking doesn't count as
    // part of a frame.
    const double play = FindLongestFrame(window, [&puzzle, end = GameLoop::FrameCount() + 600] {
        if (puzzle.IsWaitingForTap()) TapRatings::TapBest(puzzle);
        return GameLoop::FrameCount() < end;
    });
    std::printf("         %-50s %8.3f ms\n", "the longest frame behind the loading screen", loading);
    std::printf("         %-50s %8.3f ms\n", "the longest frame of the first ten seconds of play", play);
    std::printf("         %-50s %8.3f MB\n", "textures after them", OpenGlProbe::TextureMegabytes());
    // _Exit flushes nothing, so without this the lines could be lost.
    std::fflush(stdout);
    std::_Exit(0);
}

// From the opening of a level until the next one is offered; the median of five.
void ShowWonLevel()
{
    // Preferences are kept in a folder of their own, so the levels won here leave the usual ones
    // alone. It has to live until the ResetAll at the end.
    const TemporaryFolder folder;
    Preferences::Open(folder);
    Script script(std::cout, StartGame);
    double last = 0, longest = 0;
    // exchange stores the present time and returns that of the step before: with 100 stored and
    // 117 now, the frame took 17 ms. Wall time, because waiting for the disk is what matters here.
    script.afterStep = [&] { longest = std::max(longest, WallTime() - std::exchange(last, WallTime())); };
    std::vector<double> times;
    for (int level = 1; level <= 5; ++level) {
        std::istringstream commands("level " + std::to_string(level) + "\nuntil settled\nfulfil\nuntil Next");
        // Set anew for each level; else what lies between two scripts would pass for a long frame.
        last = WallTime();
        longest = 0;
        if (!script.Run(commands, std::cerr)) std::exit(1);
        times.push_back(longest);
    }
    std::printf("         %-50s %8.3f ms\n", "the longest frame of a won level, a busy disk", Median(times));
    ResetAll();
}

void RunSelf(const char* option)
{
    // Names the process by its number, because /proc/self would mean the shell that system starts.
    // A run that fails ends this program, too.
    if (std::system(fmt::format("/proc/{}/exe {}", getpid(), option).c_str()) != 0) std::exit(1);
}

Comparison CompareStart()
{
    return {[] { RunSelf("--first-frame"); }, [] { RunSelf("--empty-window"); }};
}

// --- The table

constexpr Measurement measurements[] = {
    {"a frame of 1,500 turned, tinted sprites", nullptr, 40, DrawSprites},
    {"the same, half of them moved by tweens", nullptr, 40, DrawMovingSprites},
    {"24 frames with 81 bursting tiles", nullptr, 20, DrawBursts},
    {"a frame of the main page at rest", "finding its objects", 40, ShowRestingMainPage},
    {"a frame of the play page at rest", "finding its objects", 40, ShowRestingBoard},
    {"the first frame of a popup", "copying its objects", 1, OpenPopup},
    {"the same when it opens again", "copying its objects", 1, OpenPopupAgain},
    {"60 frames of a played board of 9 x 9", nullptr, 20, PlayBoard},
    {"opening its level", "its board alone", 20, OpenLevel},
    {"10 plays of a level by the solver", "a thousandth of what they take to watch", 5, SolveLevel},
    {"a step with 10,000 waiting routines", "1/60 s", 40, CompareRoutines},
    {"decoding 1,000 levels", "reading the same bytes once", 20, CompareLevels},
    {"100 boards of 9 x 9 built from their level", "100 arrays filled", 20, BoardComparisons::Build},
    {"all groups of a board found, 100 times", "the same in an array", 20, BoardComparisons::FindGroups},
    {"half a board fallen and refilled, 100 times", "the same in arrays", 10, BoardComparisons::FallAndRefill},
    {"100 steps of a board at rest", "its groups in an array, 100 times", 20, BoardComparisons::SettledStep},
    {"a whole level played without pictures", "a thousandth of what it takes to watch", 20,
     BoardComparisons::PlayLevel},
    {"a second of a list of 10,000 rows that scrolls", "of a list of 20", 20, ListComparison::Make},
};

// What each round has cost.
struct Costs {
    std::vector<double> times;
    std::vector<long> allocations;

    // The clock is handed in, because a row that starts other programs needs wall time and the
    // others need their own thread's.
    void Add(const Work& work, double (*now)())
    {
        const long before = allocationCount;
        const double start = now();
        work();
        times.push_back(now() - start);
        allocations.push_back(allocationCount - before);
    }
};

void Print(const Measurement& measurement, double (*now)())
{
    const Comparison comparison = measurement.prepare();
    Costs costs, least;
    // Work and least take turns, so a slow spell of the machine falls on both and hardly changes
    // their ratio.
    for (int round = 0; round < measurement.rounds; ++round) {
        costs.Add(comparison.work, now);
        if (comparison.least) least.Add(comparison.least, now);
    }
    const double time = Median(costs.times);
    // The first column is the ratio of the medians: 6 ms against a least of 2 ms gives 3.000.
    // Without a least, eight blanks keep the columns in line.
    if (comparison.least)
        std::printf("%7.3f ", time / Median(least.times));
    else
        std::printf("        ");
    std::printf(" %-50s %8.3f ms %8ld allocations", measurement.name, time, Median(costs.allocations));
    if (comparison.least) std::printf(", %s %.3f ms", measurement.comparedWith, Median(least.times));
    std::printf("\n");
    // The programs started between the rows write to the same output, so each row has to be out
    // before the next one runs.
    std::fflush(stdout);
}

}  // namespace

int main(int count, char** words)
{
    CommandLine line(
        count, words,
        "bench [--phone]\n"
        "Measures what a start, a frame and a level cost; with --phone only what a graphics chip is asked to "
        "do.\n");
    // The 0 keeps a value that the caller has already set.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);              // No display is needed, and none slows the picture down.
    setenv("GLIBC_TUNABLES", "glibc.malloc.hugetlb=1", 0);  // For the programs that it starts, as ./play does it.
    BeginAnew();
    // These options are how the program calls itself. Those that end in _Exit don't come back;
    // --won-level returns in the ordinary way.
    if (line.Take("--first-frame")) ShowFirstFrame();
    if (line.Take("--first-page")) ShowFirstPage();
    if (line.Take("--won-level")) return ShowWonLevel(), 0;
    if (line.Take("--empty-window")) ShowEmptyWindow();
    const bool isPhone = line.Take("--phone");
    line.End();
    if (isPhone) return PhoneScenes::Print(), 0;
    // Wall time, because the cost arises in other processes, which this thread's clock doesn't
    // see.
    Print({"start of the game to its first frame", "an empty window", 5, CompareStart}, WallTime);
    RunSelf("--first-page");
    RunSelf("--won-level");
    RunSelf("--phone");
    // Opened here, so that the first row doesn't pay for the window.
    GetWindow();
    OpenGlProbe::isSilent = true;
    for (const Measurement& measurement : measurements) {
        // Each row starts from an empty scene, so none measures the objects, tweens or routines of
        // the one before.
        BeginAnew();
        Print(measurement, ProcessorTime);
    }
    GameLoop::Reset();
}
