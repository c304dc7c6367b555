// The director's popups and overlays.
#include "ads/AdManager.h"
#include "engine/data/Log.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "legacy/SceneState.h"

namespace quillow::legacy {
namespace {

using WHEN = InterstitialZone::WHEN;
enum class Animation { Play, Skip };

Node* Find(const Roots& roots, const std::string& name, const std::string& problem)
{
    const auto found = roots.find(name);
    Node* root = found == roots.end() ? nullptr : found->second.Get();
    Debugger::Assert(root, "'" + name + "' " + problem);
    return root;
}

Task<> CoShowPopup(Handle<Node> popup, ScreenValue param, Handle<Node> below, Animation animation)
{
    if (!popup) co_return;  // It went while an advertisement was shown.
    SceneState& state = State();
    // While this is above 0 ClosePopup refuses, so a way out added after this line has to count
    // down again.
    ++state.popupShowAnimationCount;
    // With a base depth of 11 the first popup is drawn at 11 and one opened over it at 12.
    popup->sortingOrder = below ? below->sortingOrder + 1 : state.popupBaseDepth;
    below ? SetCurtain(below, true) : SetCurtainsBelowPopups(true);
    popup->SetActive(true);
    Tell<IPopupWnd>(popup, &IPopupWnd::DoDataExchange);
    Tell<IPopupWnd>(popup, &IPopupWnd::OnEnterPopup, ParamFor(popup, param));
    auto* animated = FindIn<IAnimationHandler>(popup.Get());
    if (animated && animation == Animation::Play) co_await animated->CoShowAnimation();
    // Another popup may have opened on top during the motion; this one then has to stay covered.
    if (popup && popup.Get() == state.CurrentPopup()) SetCurtain(popup, false);
    // Counted down before the handler is told, so that this popup's own count doesn't stop
    // OnDidEnterPopup from closing it.
    --state.popupShowAnimationCount;
    Tell<IPopupWnd>(popup, &IPopupWnd::OnDidEnterPopup);
}

Task<> CoClosePopup(Handle<Node> popup, Animation animation, std::function<void()> callback)
{
    SceneState& state = State();
    state.isPopupClosing = true;
    SetCurtain(popup, true);
    Tell<IPopupWnd>(popup, &IPopupWnd::OnWillLeavePopup);
    auto* animated = FindIn<IAnimationHandler>(popup.Get());
    if (animated && animation == Animation::Play) co_await animated->CoHideAnimation();
    Tell<IPopupWnd>(popup, &IPopupWnd::OnLeavePopup);
    if (popup) popup->SetActive(false);
    // ClosePopup has already taken the closed popup off the stack, so the last entry is the one to
    // uncover, be it the popup below or one that waited.
    state.popupStack.empty() ? SetCurtainsBelowPopups(false) : SetCurtain(state.popupStack.back().popup, false);
    // Cleared before the callback, which may close or open another popup in turn.
    state.isPopupClosing = false;
    callback();
}

// An advertisement takes the place of the popup's own motion.
void Run(const std::string& zone, WHEN when, const std::function<Task<>(Animation)>& work)
{
    // Without an advertisement the work starts at once, with its motion. Otherwise it starts when
    // the advertisement reports back, whatever the result; the callback holds its own copy of
    // work, since Run may have returned by then.
    if (!AdManager::IsPossibleToShowInterstitial(zone, when)) {
        TaskManager::StartRoutine(work(Animation::Play));
        return;
    }
    AdManager::ShowInterstitial(zone, when,
                                [work](Interstitial::Result) { TaskManager::StartRoutine(work(Animation::Skip)); });
}

void Show(PopupItem& item, const Handle<Node>& below)
{
    item.hasShown = true;
    LogInfo(">>>>>>>>>>>>>>> [ " + item.popup->name + " ]");
    // Copies are handed on, because the item lives in popupStack and may be moved or removed
    // before an advertisement ends.
    Run(item.popup->name, WHEN::IN, [popup = item.popup, param = item.param, below](Animation animation) {
        return CoShowPopup(popup, param, below, animation);
    });
}

Handle<Node> TopPopup()
{
    const auto& stack = State().popupStack;
    return stack.empty() ? Handle<Node>() : stack.back().popup;
}

Node* FindPopup(const std::string& name)
{
    Node* popup = Find(State().popups, name, "popup not found.");
    if (popup) Debugger::Assert(!Scene::IsPopupOpen(name), "'" + name + "' popup aleady shown.");
    return popup;
}

}  // namespace

bool Scene::RegistPopup(Node& popup)
{
    const bool isNew = State().popups.try_emplace(popup.name, popup).second;
    if (isNew)
        popup.SetActive(false);
    else
        LogError("'" + popup.name + "' is already registered.");
    return isNew;
}

bool Scene::ShowPopup(const std::string& popupName, const Param& param, OnClose onClose)
{
    Node* popup = FindPopup(popupName);
    if (!popup) return false;
    // Taken before the push, or the popup would count as the one below itself.
    const Handle<Node> below = TopPopup();
    State().popupStack.push_back({.popup = popup, .param = param, .callback = std::move(onClose)});
    Show(State().popupStack.back(), below);
    // Popups that come out of a queue go through Show directly and don't call this.
    if (onPopupOpened) onPopupOpened();
    return true;
}

void Scene::QueuePopup(const std::string& popupName, const Param& param, OnClose onClose)
{
    if (!IsPopupOpen()) {
        ShowPopup(popupName, param, std::move(onClose));
    } else if (Node* popup = FindPopup(popupName)) {
        // It waits with the popup that is on top now and comes when that one closes, not when the
        // whole stack is empty.
        State().popupStack.back().queue.push_back({.popup = popup, .param = param, .callback = std::move(onClose)});
    }
}

bool Scene::ClosePopup(const std::string& popupName, const Param& param)
{
    SceneState& state = State();
    Find(state.popups, popupName, "is not exist.");
    if (state.isPopupClosing) return LogWarning("Scene.ClosePopup : Another popup is closing."), false;
    if (IsPopupShowing()) return LogWarning("Scene.ClosePopup : Another popup is showing."), false;
    if (!state.CurrentPopup()) return false;
    Debugger::Assert(CurrentPopup()->name == popupName,
                     "'" + popupName + "' is not current popup. Current is " + CurrentPopup()->name);

    PopupItem item = std::move(state.popupStack.back());
    state.popupStack.pop_back();
    // Found after the pop and before a waiting popup moves up, so that one gets the depth of the
    // popup it replaces.
    const Handle<Node> below = TopPopup(), closed = item.popup;
    // Say B and C wait with A: closing A puts B on the stack with C in its queue, and closing B
    // then puts C there.
    if (!item.queue.empty()) {  // The first that waits takes its place, and the others wait on.
        PopupItem next = std::move(item.queue.front());
        item.queue.pop_front();
        next.queue = std::move(item.queue);
        state.popupStack.push_back(std::move(next));
    }
    const auto onClosed = [callback = item.callback, param, below] {
        if (callback) callback(param);
        // hasShown tells a popup from the queue, which still has to appear, from the one below,
        // which has been entered already and must not be entered again.
        auto& stack = State().popupStack;
        if (!stack.empty() && !stack.back().hasShown) Show(stack.back(), below);
    };
    LogInfo("<<<<<<<<<<<<<<< [ " + closed->name + " ]");
    Run(closed->name, WHEN::OUT,
        [closed, onClosed](Animation animation) { return CoClosePopup(closed, animation, onClosed); });
    // This doesn't wait for the hiding motion or an advertisement, as the popup's own callback
    // does.
    if (onPopupClosed) onPopupClosed();
    return true;
}

Node* Scene::CurrentPopup()
{
    return State().CurrentPopup();
}

bool Scene::IsPopupOpen(const std::string& popupName)
{
    // Popups that still wait in a queue don't count.
    return std::ranges::any_of(State().popupStack,
                               [&](const PopupItem& item) { return item.popup && item.popup->name == popupName; });
}

bool Scene::IsPopupClosing()
{
    return State().isPopupClosing;
}

int Scene::PopupShowAnimationCount()
{
    return State().popupShowAnimationCount;
}

void Scene::ShowOverlay(const std::string& overlayName, const Param& param)
{
    Node* overlay = Find(State().overlays, overlayName, "overlay not found.");
    if (!overlay) return;
    overlay->SetActive(true);
    Tell<IUIOverlay>(overlay, &IUIOverlay::DoDataExchange);
    Tell<IUIOverlay>(overlay, &IUIOverlay::OnEnterUIOveray, ParamFor(overlay, param));
    SetCurtain(overlay, false);
}

void Scene::CloseOverlay(const std::string& overlayName)
{
    Node* overlay = Find(State().overlays, overlayName, "overlay not found.");
    if (!overlay) return;
    // The handler is told while the overlay is still active. The curtain goes on last and is left
    // so, as SetCurtainsBelowPopups passes over hidden overlays; ShowOverlay takes it away.
    Tell<IUIOverlay>(overlay, &IUIOverlay::OnLeaveUIOveray);
    overlay->SetActive(false);
    SetCurtain(overlay, true);
}

// Empties the stack without closing anything: no popup is told that it leaves, none is switched
// off and no callback runs. What was open or waiting is only named in the assertions, from the top
// down.
void ReportAndForgetPopups()
{
    auto& stack = State().popupStack;
    std::string open;
    for (auto item = stack.rbegin(); item != stack.rend(); ++item) {
        std::string waiting;
        if (item->popup) open += " " + item->popup->name;
        for (const PopupItem& next : item->queue)
            if (next.popup) waiting += " " + next.popup->name;
        Debugger::Assert(waiting.empty(), "Deleted Queue Popup!" + waiting);
    }
    Debugger::Assert(open.empty(), "UnClosed Popup!" + open);
    stack.clear();
}

}  // namespace quillow::legacy
