// The older scene director. It leads named objects of one engine scene: those below "GameScene" are scenes, of which
// one is current, those below "PopupWnd" popups, which stack over it, and those below "UIOverlay" overlays.
//
// Each of them implements its interface of Handlers.h and has a child "curtain" with a BoxCollider, which keeps touches
// away while it is active. It is drawn by its sorting order, and may have a camera of its own: a child "cam" with
// `Camera::isOfParent`. No screen of the game is led this way any more: without a
// scene everything here answers as it does when nothing is open.
#pragma once
#include <concepts>
#include <functional>
#include <optional>
#include <string>

#include "legacy/Handlers.h"

namespace quillow {
class Camera;
}  // namespace quillow

namespace quillow::legacy {

// What the screen does while one scene is left and while the next is entered.
class Transition {
public:
    virtual ~Transition() = default;
    virtual std::string Name() const = 0;
    virtual Task<> CoTransitionIn(float seconds) = 0;
    virtual Task<> CoTransitionOut(float seconds) = 0;

    bool needLock = true;  // The screen takes no touches meanwhile.
};

class Scene {
public:
    using Param = ScreenValue;
    using OnClose = std::function<void(const ScreenValue& /*param of ClosePopup*/)>;

    // --- Scenes
    static void ChangeTo(const std::string& sceneName, const Param& param = {});
    static bool Back(const Param& param = {});  // To the one left last. False: there is none.
    static void AddHistory(const std::string& sceneName);
    static void ClearHistory();
    static Node* CurrentScene();
    static bool IsSceneChanging();
    static inline bool allowOverLap = true;   // A scene that is left for itself goes to the history, too.
    static inline bool moveBackward = false;  // A scene that is left doesn't go there. Until the next `ChangeTo`.

    static constexpr const char* pass = "PASS";  // In place of a loading scene: none.
    // To another template with scenes of its own, and there to one of them. `loadingScene` is shown meanwhile. Without
    // one of these templates nothing changes.
    static void ChangeEngineScene(const std::string& engineSceneName, const std::string& sceneName, const Param& param,
                                  const std::string& loadingScene);
    static float LoadingProgress();  // 0 to 1

    static float SceneChangeTime();  // Seconds; half of it goes to leaving, half to entering.
    static void SetSceneChangeTime(float seconds);
    static std::string TransitionName();
    static void SetTransitionName(const std::string& name);  // See Transitions.h.

    // --- Popups
    static bool RegistPopup(Node& popup);  // One that was not there when the scene began. False: its name is taken.
    static bool ShowPopup(const std::string& popupName, const Param& param = {}, OnClose onClose = {});
    static void QueuePopup(const std::string& popupName, const Param& param = {}, OnClose onClose = {});
    static bool ClosePopup(const std::string& popupName, const Param& param = {});  // The one on top. False: refused.
    static Node* CurrentPopup();
    static bool IsPopupOpen() { return CurrentPopup(); }
    static bool IsPopupOpen(const std::string& popupName);
    static bool IsPopupClosing();
    static int PopupShowAnimationCount();
    static bool IsPopupShowing() { return PopupShowAnimationCount() > 0; }

    // --- Overlays
    static void ShowOverlay(const std::string& overlayName, const Param& param = {});
    static void CloseOverlay(const std::string& overlayName);

    // Calls an operation of every scene, popup and overlay on the screen that has such a component. False: none has.
    template <class T, class... Arguments>
    static bool SendMessage(void (T::*operation)(Arguments...), std::type_identity_t<Arguments>... arguments)
    {
        bool isFound = false;
        for (const Handle<Node>& root : Receivers()) isFound |= Tell<T>(root, operation, arguments...);
        return isFound;
    }

    // --- Cameras: what shows them. None when there is no such object.
    static Camera* SceneCamera();
    static Camera* PopupCamera();
    static Camera* TopOverlayCamera();                // Of those with a sorting order above 0.
    static void TurnOnCamera(Node& root, bool isOn);  // Its own one.

    // --- Touches and the back key. Locks don't count: the first `Unlock` ends all.
    static void Lock(const std::optional<std::string>& message = {});  // Without one there is no sign of it.
    static void Lock(std::same_as<bool> auto hasCurtain)
    {
        Lock(hasCurtain ? std::optional<std::string>("Loading...") : std::nullopt);
    }
    static void Unlock();
    static bool IsLocked();
    static bool EnableAndroidEscapeEvent();
    static void SetEnableAndroidEscapeEvent(bool on);

    static inline std::function<void()> onSceneEntered, onSceneLeaved, onPopupOpened, onPopupClosed;

private:
    static std::vector<Handle<Node>> Receivers();
};

}  // namespace quillow::legacy
