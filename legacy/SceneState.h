// What the director remembers, for its own files.
#pragma once
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "foundation/CircularQuene.h"
#include "legacy/Transitions.h"

namespace quillow::legacy {

// A popup on the stack, with those that wait to take its place.
struct PopupItem {
    Handle<Node> popup;
    bool hasShown = false;
    ScreenValue param;
    Scene::OnClose callback;
    std::deque<PopupItem> queue{};
};

using Roots = std::map<std::string, Handle<Node>>;

struct SceneState {
    static constexpr size_t historyLength = 10;

    Handle<Node> currentScene;
    Roots scenes, popups, overlays;
    std::vector<PopupItem> popupStack;  // The current one last.
    CircularQuene<std::string> sceneHistory{historyLength};

    int popupBaseDepth = 0;
    float sceneChangeTime = 1;
    bool hasEnteredFirstScene = false, isSceneChanging = false;
    bool isPopupClosing = false, isLocked = false, hearsBackKey = false;
    int popupShowAnimationCount = 0;
    float loadingProgress = 0;

    std::map<std::string, std::shared_ptr<Transition>> transitions = MakeTransitions();
    std::shared_ptr<Transition> transition = transitions.at("Fade");

    Node* CurrentPopup() const { return popupStack.empty() ? nullptr : popupStack.back().popup.Get(); }
};
SceneState& State();

void SetCurtain(const Handle<Node>& root, bool isOn);
void SetCurtainsBelowPopups(bool isOn);  // Of the scene and of all overlays that are shown.
ScreenValue ParamFor(const Handle<Node>& root, const ScreenValue& param);  // The object itself without one.

Task<> TranslateOut(std::shared_ptr<Transition> transition, float seconds, Handle<Node> nextScene);
std::shared_ptr<Transition> CreateTransition(const std::string& sceneName, InterstitialZone::WHEN when);
void ReportAndForgetPopups();

}  // namespace quillow::legacy
