/*
 * Replaces one engine scene by another and supplies the transitions that are shown between scenes.
 * ChangeEngineScene checks the names and starts a routine, which loads an optional loading scene,
 * then the wanted one, and at last hands over to Scene::ChangeTo. Progress and the mark that a
 * change is under way are shared through State(). Each transition is a pair of coroutines that end
 * when their effect has had its time, so whoever awaits them can go straight on.
 */
#include "legacy/Transitions.h"

#include "ads/AdManager.h"
#include "engine/data/Log.h"
#include "engine/motion/Tween.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Resources.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "legacy/GUISceneFader.h"
#include "legacy/GUISceneSpotlight.h"
#include "legacy/SceneState.h"
#include "ui/EngineSceneManager.h"
#include "ui/pools/ItemPool.h"

namespace quillow::legacy {
namespace {

constexpr float spotlightDelay = 0.2f;  // Seconds before it opens.
constexpr float loadedPart = 0.9f;      // Of the shortest loading time.
constexpr float loadingTimes = 2;       // The shortest loading time, in changes of scene.

Handle<Node> engineScene;  // That which the director leads.

// The name is taken by value because the coroutine outlives the call that made it. The new scene
// opens only after the old one has been covered and destroyed.
Task<> LoadAdditiveScene(std::string name, float minTranstionSec)
{
    SceneState& state = State();
    SceneLoading loading(name);
    for (float loadingTime = 0;; loadingTime += GameLoop::DeltaTime()) {
        loading.Step();
        float part = loading.Progress() * loadedPart;
        if (minTranstionSec > 0) {
            // The slower of clock and loading decides. With a shortest time of 2 seconds and
            // everything loaded, `part` is 0.5 after 1 second, shown as about 0.56, and the loop
            // ends at about 1.8 seconds.
            part = std::min(loadingTime / minTranstionSec, part);
            state.loadingProgress = part / loadedPart;
        }
        if (part >= loadedPart - float(timeTolerance)) break;
        co_await NextFrame();
    }
    // The loop may stop a little short of the full part because of the tolerance.
    if (minTranstionSec > 0) state.loadingProgress = 1;
    if (state.currentScene) {
        co_await TranslateOut(state.transition, state.sceneChangeTime / 2, {});
        // Climbs from the current scene and stops at the ancestor whose parent is the root, so
        // that the whole tree goes and the root stays.
        if (!engineScene)  // The one that was there before the first change: what hangs below the root.
            for (Node* at = state.currentScene.Get(); at && at->Parent(); at = at->Parent()) engineScene = *at;
        state.currentScene = {};
    }
    ItemPool::Clear();
    // Tweens are brought to their end while the objects of the old scene still exist.
    Tweens::CompleteAll();
    if (engineScene) engineScene->DestroyNow();
    engineScene = EngineSceneManager::Open(name);
}

Task<> ChangeEngineSceneRoutine(std::string engineSceneName, std::string sceneName, ScreenValue param,
                                std::string loadingScene)
{
    using WHEN = InterstitialZone::WHEN;
    // The mark is set before the first wait, so that other code sees the change from the start.
    SceneState& state = State();
    state.isSceneChanging = true;
    if (state.currentScene) co_await CreateTransition("", WHEN::OUT)->CoTransitionOut(0);
    state.loadingProgress = 0;
    if (loadingScene != Scene::pass) co_await LoadAdditiveScene(loadingScene, 0);
    // With a change time of 0.5 the shortest loading time is 1 second. If a loading scene was
    // opened before, the old scene is already gone and no second way out is shown.
    co_await LoadAdditiveScene(engineSceneName, state.sceneChangeTime * loadingTimes);
    // The mark covers the engine scene's own change up to here; the loop below waits for the one
    // that ChangeTo begins.
    state.isSceneChanging = false;
    Scene::ChangeTo(sceneName, param);
    while (state.isSceneChanging) co_await NextFrame();  // Its end unlocks the screen.
    if (state.currentScene && AdManager::IsPossibleToShowInterstitial(sceneName, WHEN::IN))
        AdManager::ShowInterstitial(sceneName, WHEN::IN);
}

}  // namespace

void Scene::ChangeEngineScene(const std::string& engineSceneName, const std::string& sceneName, const Param& param,
                              const std::string& loadingScene)
{
    // Both names are checked before anything starts, so an unknown one leaves the present scene as
    // it is. `pass` stands for no scene and needs no template.
    for (const std::string& name : {engineSceneName, loadingScene})
        if (name != pass && !Resources::HasTemplate(name)) return LogError("nextScene IsValid false: " + name);
    ReportAndForgetPopups();
    TaskManager::StartRoutine(ChangeEngineSceneRoutine(engineSceneName, sceneName, param, loadingScene));
}

Task<> FadeTransition::CoTransitionIn(float seconds)
{
    GUISceneFader::FadeIn(seconds);
    // FadeIn doesn't wait by itself, so the routine waits as long as the fade takes.
    co_await Seconds(seconds);
}

Task<> FadeTransition::CoTransitionOut(float seconds)
{
    GUISceneFader::FadeOut(seconds, 1);
    co_await Seconds(seconds);
}

Task<> DelayTransition::CoTransitionIn(float seconds)
{
    if (seconds > 0) co_await Seconds(seconds);
}

Task<> SpotlightTransition::CoTransitionIn(float seconds)
{
    // The delay comes on top: with 0.5 seconds the whole way in takes 0.7.
    co_await Seconds(spotlightDelay);
    GUISceneSpotlight::Hide(seconds, shape);
    co_await Seconds(seconds);
}

Task<> SpotlightTransition::CoTransitionOut(float seconds)
{
    GUISceneSpotlight::Show(seconds, shape);
    co_await Seconds(seconds);
}

// Has to be called before each way out, since one object serves all changes and keeps the zone of
// the last one.
void InterstitialTransition::SetCond(const std::string& zone, InterstitialZone::WHEN direction)
{
    sceneName = zone;
    when = direction;
    needLock = false;
}

Task<> InterstitialTransition::CoTransitionIn(float)
{
    // The time asked for is ignored, as the advertisement sets its own pace.
    co_await NextFrame();
}

Task<> InterstitialTransition::CoTransitionOut(float)
{
    Debugger::Verbose("InterstitialTransition.CoTransitionOut");
    Debugger::Assert(!sceneName.empty());
    Debugger::Assert(AdManager::IsPossibleToShowInterstitial(sceneName, when));
    AdManager::ShowInterstitial(sceneName, when);
    co_await NextFrame();
}

std::map<std::string, std::shared_ptr<Transition>> MakeTransitions()
{
    std::map<std::string, std::shared_ptr<Transition>> made;
    // The transition's own name is the key, so a second one of the same name would replace the
    // first. The four spotlights share a class and differ by the shape, which is also their name.
    const auto add = [&](std::shared_ptr<Transition> transition) { made[transition->Name()] = transition; };
    add(std::make_shared<FadeTransition>());
    add(std::make_shared<DelayTransition>());
    for (const char* shape : {"Spotlight", "StarSpotlight", "HexagonSpotlight", "Custom"})
        add(std::make_shared<SpotlightTransition>(shape));
    add(std::make_shared<InterstitialTransition>());
    return made;
}

}  // namespace quillow::legacy
