/*
 * Drives the frame: Step runs the registered parts and the component hooks in a fixed order, then
 * lets DestroyMarked free what died on the way. Join appends a component to `running` and Leave
 * only empties its slot, so hooks may switch components on and off while CallAll walks the list by
 * index. Started hooks run from a separate queue, and a component gets no frame hook before its
 * start. Dead objects rest in `graves` until the step ends, so pointers to them stay usable until
 * then.
 */
#include "engine/scene/GameLoop.h"

#include "engine/data/AtReset.h"
#include "engine/data/Preferences.h"
#include "engine/device/Screen.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"

namespace quillow {
namespace {

std::vector<Component*> running;           // In the order in which they were switched on; gaps where one left.
std::vector<Handle<Component>> newcomers;  // To be started.
std::vector<Handle<Node>> marked;          // For destruction.
std::vector<std::unique_ptr<Tracked>> graves;
int frameCount = 0;
float timeScale = 1;

using StepParts = std::array<StepPart, size_t(StepPart::Turn::Count)>;
StepParts& Parts()
{
    // Built on first use, so that a StepPart constructed during static initialisation of another
    // file finds the table ready.
    static StepParts parts;
    return parts;
}

void Run(StepPart::Turn turn)
{
    if (const StepPart& part = Parts()[size_t(turn)]; part.step) part.step();
}

}  // namespace

static const AtReset atReset(GameLoop::Reset, AtReset::Turn::Scene);

StepPart::StepPart(Turn turn, void (*step)(), void (*reset)()) : step(step), reset(reset)
{
    // The table holds a copy; a second part for the same turn replaces the first.
    Parts()[size_t(turn)] = *this;
}

void GameLoop::Step()
{
    ++frameCount;
    Run(StepPart::Turn::Input);
    Run(StepPart::Turn::Sound);
    StartNew();
    CallAll(Fixed, &Component::FixedUpdate);
    // Whoever a FixedUpdate switched on is started here and still gets Update in this frame.
    StartNew();
    CallAll(PerFrame, &Component::Update);
    gameTime.MoveOn(DeltaTime());
    realTime.MoveOn(stepSeconds);
    Run(StepPart::Turn::Tweens);
    gameTime.Resume();
    realTime.Resume();
    CallAll(Late, &Component::LateUpdate);
    if (Screen::isWatched) RunSafely([] { Run(StepPart::Turn::Layout); });
    endOfFrame.Step(stepSeconds);
    DestroyMarked();
}

void GameLoop::Steps(int count)
{
    for (int i = 0; i < count; ++i) Step();
}

int GameLoop::FrameCount()
{
    return frameCount;
}

float GameLoop::DeltaTime()
{
    return float(stepSeconds) * timeScale;
}

float GameLoop::TimeScale()
{
    return timeScale;
}

void GameLoop::SetTimeScale(float scale)
{
    timeScale = scale;
}

void GameLoop::Join(Component& component)
{
    if (!component.wasStarted) newcomers.emplace_back(component);
    if (component.idleHooks == All) return;
    // One whose hooks are all idle gets its start but no slot here.
    component.loopIndex = running.size();
    running.push_back(&component);
}

void GameLoop::Leave(Component& component)
{
    // After leaving, the index is ~0, the largest size_t, so a second Leave fails the range check
    // and does nothing.
    if (component.loopIndex < running.size() && running[component.loopIndex] == &component)
        running[component.loopIndex] = nullptr;
    component.loopIndex = ~size_t(0);
}

void GameLoop::StartNew()
{
    // Whoever is switched on by a start is started in the same frame.
    size_t laidOut = 0;
    // Read by index with a fresh size each time, as a start may append and move the storage. With
    // two newcomers, layout runs at 0; if their starts add a third, it runs again at 2, before
    // that one starts.
    for (size_t i = 0; i < newcomers.size(); ++i) {
        if (i == laidOut) {
            RunSafely([] { Run(StepPart::Turn::Layout); });
            laidOut = newcomers.size();
        }
        Component* component = newcomers[i].Get();
        if (!component || !component->isRunning || component->wasStarted) continue;
        // Set before the call: a start that switches its component off and on would otherwise
        // queue it again.
        component->wasStarted = true;
        RunSafely([&] { component->Started(); });
    }
    newcomers.clear();
}

void GameLoop::CallAll(Hook hook, void (Component::*method)())
{
    const size_t count = running.size();  // Who joins meanwhile waits for the next frame.
    for (size_t i = 0; i < count; ++i) {
        Component* component = running[i];
        // `idleHooks` is a set of bits: 5 is Fixed and Late, which leaves only Update to be
        // called.
        if (!component || !component->wasStarted || component->idleHooks & hook) continue;
        RunSafely([&] { (component->*method)(); });
        if (component->idleHooks == All) Leave(*component);
    }
}

void GameLoop::DestroyLater(Node& node)
{
    marked.emplace_back(node);
}

void GameLoop::Bury(std::unique_ptr<Tracked> object)
{
    graves.push_back(std::move(object));
}

void GameLoop::DestroyMarked()
{
    for (const auto& handle : std::exchange(marked, {}))
        if (Node* node = handle.Get()) node->DestroyNow();
    while (!graves.empty()) std::exchange(graves, {}).clear();  // One may take others with it.
    // Gaps close only here, outside any walk over the list. From A, gap, C the index of C drops
    // from 2 to 1.
    if (std::erase(running, nullptr) == 0) return;
    for (size_t i = 0; i < running.size(); ++i) running[i]->loopIndex = i;
}

// Also to those that have no hook in the frame.
template <class... Arguments>
void GameLoop::Raise(void (Component::*method)(Arguments...), Arguments... arguments)
{
    const auto found = Node::Root().FindAllInChildren<Component>();
    for (const Handle<Component>& component : std::vector<Handle<Component>>(found.begin(), found.end()))
        if (component && component->isRunning) RunSafely([&] { (component.Get()->*method)(arguments...); });
}

void GameLoop::RaiseFocus(bool hasFocus)
{
    Raise(&Component::OnFocus, hasFocus);
}

void GameLoop::RaisePause(bool isPaused)
{
    const bool wasPaused = pauseCount > 0;
    // Pauses are counted. Two reasons raise the count to 1 and 2, and OnPause(true) goes out once;
    // the first end leaves 1 and is silent, the second reaches 0 and raises OnPause(false). A
    // surplus end stays at 0.
    pauseCount = std::max(0, pauseCount + (isPaused ? 1 : -1));
    // The system may end a program in the background without a word.
    Preferences::SaveTogether([&] {
        if (wasPaused != (pauseCount > 0)) Raise(&Component::OnPause, isPaused);
    });
    if (isPaused) Preferences::WaitForDisk();
}

void GameLoop::RaiseQuit()
{
    Preferences::SaveTogether([] { Raise(&Component::OnQuit); });
    Preferences::WaitForDisk();
}

void GameLoop::Reset()
{
    // What they hold on to is handed back while all that it needs is there.
    for (Component* component : Node::Root().FindAllInChildren<Component>(Inactive::Include))
        component->StopAllRoutines();
    while (!Node::Root().Children().empty()) Node::Root().Children().back()->DestroyNow();
    // Empties the graves before the parts are reset, so destructors still find the state of those
    // parts.
    DestroyMarked();
    for (const StepPart& part : Parts())
        if (part.reset) part.reset();
    newcomers.clear();
    frameCount = skippedFrames = 0;
    timeScale = 1;
    isQuitRequested = false;
    pauseCount = 0;
}

}  // namespace quillow
