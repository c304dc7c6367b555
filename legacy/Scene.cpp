/*
 * Switches between named scene nodes, of which one is current, and covers them with curtains while
 * touches must not reach them. ChangeTo and Back look the target up and start ChangeSceneRoutine,
 * which runs TranslateOut for the scene being left, makes the target current and runs TranslateIn.
 * All of it works on the one SceneState here, which the popup functions reach through State(). The
 * lookup tables are filled by the first ChangeTo, so no scene can be found before it.
 */
#include "legacy/Scene.h"

#include "ads/AdManager.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/draw/Camera.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/ScreenLock.h"
#include "foundation/Singleton.h"
#include "foundation/TaskManager.h"
#include "legacy/SceneState.h"

namespace quillow::legacy {
namespace {

constexpr float curtainMargin = 1.2f;  // Times the view.

const FloatPref bootTime("boottime");
SceneState state;
// The switches and callbacks of Scene live outside SceneState, so they have to be put back one by
// one; a new one needs its line here.
const AtReset atReset([] {
    state = {};
    Scene::allowOverLap = true;
    Scene::moveBackward = false;
    Scene::onSceneEntered = Scene::onSceneLeaved = Scene::onPopupOpened = Scene::onPopupClosed = nullptr;
});

void Call(const std::function<void()>& callback)
{
    if (callback) callback();
}

void FindContainers(Node& node, const std::string& name, std::vector<Node*>& found)
{
    // A node that is switched off hides its whole subtree from the search. The name need only
    // contain the text, so "GameScene2" would match "GameScene" too.
    if (!node.IsActiveSelf()) return;
    if (node.name.find(name) != std::string::npos) found.push_back(&node);
    for (const auto& child : node.Children()) FindContainers(*child, name, found);
}

// Clears the table first, so popups that RegistPopup added earlier are dropped. Only the first
// container found is used. Of two children with the same name the later one stays in the table,
// though both are switched off.
template <class Handler>
void InitCache(const char* containerName, Roots& roots)
{
    roots.clear();
    std::vector<Node*> containers;
    FindContainers(Node::Root(), containerName, containers);
    Debugger::Assert(containers.size() == 1, "Root must be one : " + std::string(containerName));
    if (containers.empty()) return;
    for (const auto& child : containers[0]->Children()) {
        Debugger::Assert(child->Find<Handler>(), "Cant found handler - " + child->name);
        roots[child->name] = *child;
        child->SetActive(false);
    }
}

void InitCaches()
{
    InitCache<IGameScene>("GameScene", state.scenes);
    InitCache<IPopupWnd>("PopupWnd", state.popups);
    InitCache<IUIOverlay>("UIOverlay", state.overlays);
    // Popups have to be drawn above the scenes and overlays: with the highest order at 10, the
    // first popup gets 11. The comparison starts from the value already there, so the result is at
    // least 1.
    for (const Roots* roots : {&state.scenes, &state.overlays})
        for (const auto& [_, root] : *roots) state.popupBaseDepth = std::max(state.popupBaseDepth, root->sortingOrder);
    ++state.popupBaseDepth;
}

void RememberBootTime()
{
    const auto seconds = float(realTime.Now());
    AnalyticsHelper::LogEvent("BootTime", {std::to_string(seconds), ""});
    bootTime.Set(seconds);
    state.hasEnteredFirstScene = true;
}

void OnWillEnterScene(const ScreenValue& param)
{
    state.currentScene->SetActive(true);
    Tell<IGameScene>(state.currentScene, &IGameScene::DoDataExchange);
    Tell<IGameScene>(state.currentScene, &IGameScene::OnEnterScene, ParamFor(state.currentScene, param));
    Preferences::Flush();
    Call(Scene::onSceneEntered);
}

void OnDidEnterScene()
{
    Tell<IGameScene>(state.currentScene, &IGameScene::OnDidEnterScene);
    // If a popup opened during the transition, the scene has to stay covered; CoClosePopup
    // uncovers it when the last popup goes.
    if (!Scene::IsPopupOpen()) SetCurtain(state.currentScene, false);
    if (!state.hasEnteredFirstScene) RememberBootTime();
    state.isSceneChanging = false;
}

Task<> TranslateIn(std::shared_ptr<Transition> transition, float seconds, ScreenValue param)
{
    // Noted once, so that Lock and Unlock stay paired even if needLock changes while the routine
    // waits.
    const bool needsLock = transition->needLock;
    if (needsLock) Scene::Lock();
    OnWillEnterScene(param);
    co_await transition->CoTransitionIn(seconds);
    OnDidEnterScene();
    if (needsLock) Scene::Unlock();
}

Task<> ChangeSceneRoutine(Handle<Node> next, ScreenValue param)
{
    LogInfo("=============== [ " + next->name + " ] ===============");
    const auto transition = CreateTransition(next->name, InterstitialZone::WHEN::IN);
    // With the default of 1 second, leaving and entering take 0.5 each; the first scene has
    // nothing to leave and takes only the second half.
    if (state.currentScene) co_await TranslateOut(transition, state.sceneChangeTime / 2, next);
    state.currentScene = next;
    // The target may have been destroyed during the leaving; then no scene is current, and the
    // flag below is still cleared.
    if (next) co_await TranslateIn(transition, state.sceneChangeTime / 2, param);
    state.isSceneChanging = false;
}

class EscapeListener : public Component {
    static constexpr float leastInterval = 1;  // Seconds between two keys that count.

    void Update() override
    {
        if (!state.hearsBackKey) return;
        passTime += GameLoop::DeltaTime();
        // A key that comes too early doesn't restart the count: one at 0.4 s is ignored, the next
        // at 1.1 s counts. The first second of listening is deaf, too, as passTime begins at 0.
        if (state.isLocked || !Input::StateOf(Key::Back).wentUp || passTime < leastInterval) return;
        passTime = 0;
        Node* popup = state.CurrentPopup();
        if (!popup && !state.currentScene) return LogWarning("Escape : Does not response any scene or popup.");
        Tell<IRoot>(popup ? Handle<Node>(popup) : state.currentScene, &IRoot::OnEscape);
    }

    float passTime = 0;
};

}  // namespace

SceneState& State()
{
    return state;
}

ScreenValue ParamFor(const Handle<Node>& root, const ScreenValue& param)
{
    return param.IsEmpty() ? ScreenValue(root.Get()) : param;
}

void SetCurtain(const Handle<Node>& root, bool isOn)
{
    if (!root) return;
    Node* curtain = root->FindNode("curtain");
    auto* box = FindIn<BoxCollider>(curtain);
    Debugger::Assert(box, "curtain is null");
    if (!box) return;
    // The size is worked out anew at each switching on, from the camera's view at that moment: a
    // view of 10 by 6 gives a box of 12 by 7.2.
    const Vector2 view = Camera::ViewSize(Camera::Of(*root.Get())) * curtainMargin;
    if (isOn) box->size = {view.x, view.y, curtainMargin};
    Tell<IRoot>(root, &IRoot::OnCurtainActive, isOn);
    curtain->SetActive(isOn);
}

void SetCurtainsBelowPopups(bool isOn)
{
    SetCurtain(state.currentScene, isOn);
    for (const auto& [_, overlay] : state.overlays)
        if (overlay && overlay->IsActiveSelf()) SetCurtain(overlay, isOn);
}

// For an entry the next scene's advertisement is asked for first, then that of the scene being
// left; without either, the transition set by name is used.
std::shared_ptr<Transition> CreateTransition(const std::string& sceneName, InterstitialZone::WHEN when)
{
    using WHEN = InterstitialZone::WHEN;
    if (!state.currentScene) return state.transition;  // Nothing is left behind an advertisement.
    const auto interstitial = std::static_pointer_cast<InterstitialTransition>(state.transitions.at("Interstitial"));
    if (when == WHEN::IN && AdManager::IsPossibleToShowInterstitial(sceneName, WHEN::IN))
        interstitial->SetCond(sceneName, WHEN::IN);
    else if (AdManager::IsPossibleToShowInterstitial(state.currentScene->name, WHEN::OUT))
        interstitial->SetCond(state.currentScene->name, WHEN::OUT);
    else
        return state.transition;
    return interstitial;
}

Task<> TranslateOut(std::shared_ptr<Transition> transition, float seconds, Handle<Node> nextScene)
{
    const bool needsLock = transition->needLock;
    if (needsLock) Scene::Lock();
    SetCurtain(state.currentScene, true);
    Tell<IGameScene>(state.currentScene, &IGameScene::OnWillLeaveScene);
    co_await transition->CoTransitionOut(seconds);
    Tell<IGameScene>(state.currentScene, &IGameScene::OnLeaveScene);
    // The scene may have gone during the wait, so it is asked for again. With allowOverLap off,
    // going from A to B notes A, but from A to A notes nothing; after Back nothing is noted in
    // either case.
    if (Node* left = state.currentScene.Get()) {
        left->SetActive(false);
        if (!Scene::moveBackward && (Scene::allowOverLap || left != nextScene.Get())) Scene::AddHistory(left->name);
    }
    Call(Scene::onSceneLeaved);
    if (needsLock) Scene::Unlock();
}

void Scene::ChangeTo(const std::string& sceneName, const Param& param)
{
    if (!state.currentScene) InitCaches();
    const auto found = state.scenes.find(sceneName);
    const bool isKnown = found != state.scenes.end() && found->second;
    Debugger::Assert(isKnown, "'" + sceneName + "' scene not found.");
    if (!isKnown) return;
    state.isSceneChanging = true;
    moveBackward = false;
    TaskManager::StartRoutine(ChangeSceneRoutine(found->second, param));
}

bool Scene::Back(const Param& param)
{
    while (!state.sceneHistory.empty()) {  // Some may have gone with another engine scene.
        const auto found = state.scenes.find(state.sceneHistory.Pop());
        // Names that lead nowhere are dropped for good: if the name taken out is B and B is gone,
        // the loop goes on to the next one.
        if (found == state.scenes.end() || !found->second) continue;
        moveBackward = true;
        TaskManager::StartRoutine(ChangeSceneRoutine(found->second, param));
        return true;
    }
    return false;
}

void Scene::AddHistory(const std::string& sceneName)
{
    state.sceneHistory.Add(sceneName);
}

void Scene::ClearHistory()
{
    state.sceneHistory.clear();
}

Node* Scene::CurrentScene()
{
    return state.currentScene.Get();
}

bool Scene::IsSceneChanging()
{
    return state.isSceneChanging;
}

float Scene::LoadingProgress()
{
    return state.loadingProgress;
}

float Scene::SceneChangeTime()
{
    return state.sceneChangeTime;
}

void Scene::SetSceneChangeTime(float seconds)
{
    state.sceneChangeTime = std::max(seconds, 0.0f);
}

std::string Scene::TransitionName()
{
    return state.transition->Name();
}

void Scene::SetTransitionName(const std::string& name)
{
    if (name == TransitionName()) return;
    const auto found = state.transitions.find(name);
    Debugger::Assert(found != state.transitions.end());
    if (found == state.transitions.end()) return;
    // A change that is under way keeps the transition it was given; the new one counts from the
    // next.
    state.transition = found->second;
    LogInfo("New transition name - " + name);
}

std::vector<Handle<Node>> Scene::Receivers()
{
    // The list is complete before SendMessage calls anyone, so a receiver may open or close popups
    // without disturbing the loop. The scene comes first, then popups from the top down, then
    // overlays by name.
    std::vector<Handle<Node>> receivers;
    const auto add = [&](const Handle<Node>& root) {
        if (root && root->IsActiveSelf()) receivers.push_back(root);
    };
    if (state.currentScene) receivers.push_back(state.currentScene);
    for (auto item = state.popupStack.rbegin(); item != state.popupStack.rend(); ++item) add(item->popup);
    for (const auto& [_, overlay] : state.overlays) add(overlay);
    return receivers;
}

Camera* Scene::SceneCamera()
{
    Debugger::Assert(CurrentScene());
    return CurrentScene() ? Camera::Of(*CurrentScene()) : nullptr;
}

Camera* Scene::PopupCamera()
{
    Debugger::Assert(CurrentPopup());
    return CurrentPopup() ? Camera::Of(*CurrentPopup()) : nullptr;
}

Camera* Scene::TopOverlayCamera()
{
    const Node* top = nullptr;
    for (const auto& [_, overlay] : state.overlays)
        if (overlay && overlay->IsActiveSelf() && overlay->sortingOrder > (top ? top->sortingOrder : 0))
            top = overlay.Get();
    return top ? Camera::Of(*top) : nullptr;
}

void Scene::TurnOnCamera(Node& root, bool isOn)
{
    if (Camera* own = Camera::OwnOf(root)) own->SetEnabled(isOn);
    SetCurtain(root, false);
}

void Scene::Lock(const std::optional<std::string>& message)
{
    Node* popup = state.CurrentPopup();
    popup ? SetCurtain(popup, true) : SetCurtainsBelowPopups(true);
    ScreenLock::Lock(message);
    state.isLocked = true;
}

void Scene::Unlock()
{
    // Only the top popup is uncovered, so that what was covered below it stays out of reach until
    // it closes.
    Node* popup = state.CurrentPopup();
    popup ? SetCurtain(popup, false) : SetCurtainsBelowPopups(false);
    ScreenLock::Unlock();
    state.isLocked = false;
}

bool Scene::IsLocked()
{
    return state.isLocked;
}

bool Scene::EnableAndroidEscapeEvent()
{
    return state.hearsBackKey;
}

void Scene::SetEnableAndroidEscapeEvent(bool on)
{
    // Switching it off leaves the listener in place; its Update then returns at once.
    state.hearsBackKey = on;
    if (on) OnlyOne<EscapeListener>();
}

}  // namespace quillow::legacy
