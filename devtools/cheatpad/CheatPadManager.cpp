/*
 * Creates the cheat pad once the profile allows it, opens and closes it, and keeps its tabs and
 * views in step. Opening and closing only set a flag; `Update` turns that flag into what is seen,
 * together with the listener for the escape button. The static methods work on the one pad held
 * here and do without it when there is none. Tabs and views are parallel lists, so whatever adds
 * or removes in one must do the same at the same place in the other.
 */
#include "devtools/cheatpad/CheatPadManager.h"

#include "devtools/cheatpad/CheatPadView.h"
#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "foundation/Cheat.h"
#include "foundation/Debugger.h"
#include "platform/Profile.h"
#include "play_page/PlayPage.h"
#include "ui/EscapeButtonHandler.h"
#include "ui/PageHandler.h"
#include "ui/PageManager.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

using SIDE = CheatPadManager::SIDE;

constexpr double gestureSecond = 0.5;
constexpr int gestureTouchCount = 3;

const Registered<CheatPadManager> registered("CheatPadManager");
// Static members outlive the pad, so a reset has to put back their first values.
const AtReset atReset([] {
    CheatPadManager::side = SIDE::RIGHT;
    CheatPadManager::isGestureActive = true;
});

Handle<CheatPadManager> pad;
Event<> onCreateCheatPadObject;

// Runs each time the user's level has been set, so it must do nothing once there is a pad.
void CreateWhenAllowed()
{
    if (pad || !Profile::IsEnableCheat()) return;
    Debugger::Log("<color=cyan>CreateCheatPadManager</color>");
    pad = Resources::Instantiate("CheatPad/CheatPadObject", Node::Root()).Find<CheatPadManager>();
    // Raised after `pad` is set, so that the listeners can add their views straight away.
    onCreateCheatPadObject.Raise();
}

bool HasGestureInput()
{
    return Input::TouchCount() >= gestureTouchCount || Input::StateOf(PointerEvent::rightButton).isHeld;
}

SIDE Opposite(SIDE side)
{
    return side == SIDE::RIGHT ? SIDE::LEFT : SIDE::RIGHT;
}

// The level editor uses the same fingers for its own panels.
bool IsEditing()
{
    const PageHandler* page = PageManager::CurrentPage();
    return page && page->GetNode().name == "EditPage";
}

}  // namespace

void CheatPadManager::CreateCheatPadManager()
{
    KeepUntilReset(Profile::onCompleteSetUserLv.Subscribe(CreateWhenAllowed));
}

void CheatPadManager::Describe(Fields& fields)
{
    fields("canvas", canvas);
    fields("panel", panel);
    fields("tabs", tabs);
    fields("views", views);
    fields.Action("OnClickClose", [] { CloseCheatPad(); });
    // Offered only while a `PlayPage` is the current page. It flips that page's own side and
    // leaves `side` alone.
    if (dynamic_cast<PlayPage*>(PageManager::CurrentPage()))
        Cheat::Describe(fields, "Window Side", [this] { SetTouchPadOn(playPageSide = Opposite(playPageSide)); });
}

void CheatPadManager::Created()
{
    yielding = PopupEvent::onWillEnter.Subscribe([] { CloseCheatPad(); });
}

void CheatPadManager::OpenCheatPad()
{
    if (!pad) return LogWarning("CheatPadObject is null");
    // Permission is asked for again, since the pad stays when cheats are no longer allowed.
    if (pad->isOpen || !Profile::IsEnableCheat()) return;
    Input::LetGo();  // The fingers that have opened it mean nothing else.
    pad->isOpen = true;
}

void CheatPadManager::CloseCheatPad()
{
    if (pad) pad->isOpen = false;
}

bool CheatPadManager::IsActive()
{
    return pad && pad->canvas->IsActive();
}

void CheatPadManager::AddCheatPadView(const std::string& title, const char* viewTemplate, const std::string& removeKey,
                                      bool isOn)
{
    if (!pad) return LogWarning("CheatPadObject is null");
    // New views and tabs go beside the first ones, so the pad must come with at least one of each.
    Node& shown = Resources::Instantiate(viewTemplate, *pad->views.front()->GetNode().Parent());
    auto* view = shown.Find<CheatPadView>();
    if (!view) {
        LogWarning(std::string(viewTemplate) + " has no CheatPadView");
        return shown.Destroy();
    }
    // Hidden until `ShowTabs` finds its tab switched on.
    shown.SetActive(false);
    Node& tab = Resources::Instantiate("CheatPad/Tab", *pad->tabs.front()->GetNode().Parent());
    tab.name = title;
    tab.FindInChildren<Label>()->text = title;
    pad->views.push_back(view);
    pad->tabs.push_back(tab.Find<Toggle>());
    // Views without an entry here are the pad's own, and `RemoveCheatPadView` passes them over.
    pad->removeKeys[view] = removeKey;
    pad->tabs.back()->SetOn(isOn);
}

void CheatPadManager::RemoveCheatPadView(const std::string& removeKey)
{
    if (!pad) return LogWarning("CheatPadObject is null");
    // Goes backwards, so that erasing at `i` moves only entries that have been looked at already.
    for (size_t i = pad->views.size(); i-- > 0;) {
        const auto added = pad->removeKeys.find(pad->views[i]);
        if (added == pad->removeKeys.end() || added->second != removeKey) continue;
        pad->removeKeys.erase(added);
        pad->views[i]->GetNode().Destroy();
        pad->tabs[i]->GetNode().Destroy();
        pad->views.erase(pad->views.begin() + ptrdiff_t(i));
        pad->tabs.erase(pad->tabs.begin() + ptrdiff_t(i));
    }
}

void CheatPadManager::RegisterOnCreateCheatPadObject(std::function<void()> act)
{
    // With a pad already there the act runs at once; otherwise it waits for `CreateWhenAllowed`.
    pad ? act() : KeepUntilReset(onCreateCheatPadObject.Subscribe(std::move(act)));
}

SIDE CheatPadManager::ToggleSide()
{
    // The side changes even when there is no pad to dock.
    SetTouchPadOn(side = Opposite(side));
    return side;
}

void CheatPadManager::SetTouchPadOn(SIDE docked)
{
    if (!pad) return;
    // For `RIGHT` the anchors and the pivot go to x = 0, so the panel stands at the left edge over
    // the full height; for `LEFT` they go to x = 1.
    const float edge = docked == SIDE::RIGHT ? 0 : 1;
    RectTransform& rect = *pad->panel->Rect();
    rect.SetAnchors({edge, 0}, {edge, 1});
    rect.SetPivot({edge, 0.5f});
}

void CheatPadManager::Update()
{
    // The pad opens only in the step in which the time passes half a second. Fingers that stay
    // down after it was closed don't open it again; they must let go first, which sets the time
    // back to 0.
    const bool wasLongEnough = gestureElapsed > gestureSecond;
    gestureElapsed = isGestureActive && HasGestureInput() ? gestureElapsed + GameLoop::stepSeconds : 0;
    if (!wasLongEnough && gestureElapsed > gestureSecond && !IsEditing()) OpenCheatPad();
    // While the level editor is the current page the pad is hidden but `isOpen` stays, so it can
    // show again afterwards.
    const bool isShown = isOpen && !IsEditing();
    if (isShown) ShowTabs();  // First, so that no tab wakes that is offered no more.
    // The canvas still has its state from the step before, so the listener is added or removed
    // once for each change. This must come before `SetActive`.
    if (isShown != canvas->IsActiveSelf())
        isShown ? EscapeButtonHandler::PushListener(*this) : EscapeButtonHandler::RemoveListener(*this);
    canvas->SetActive(isShown);
}

void CheatPadManager::ShowTabs()
{
    Toggle *first = nullptr, *chosen = nullptr;
    for (size_t i = 0; i < tabs.size(); ++i) {
        const bool isOffered = views[i]->IsOffered();
        tabs[i]->GetNode().SetActive(isOffered);
        if (!isOffered) continue;
        if (!first) first = tabs[i];
        // A tab that is on but no longer offered doesn't count, so the first offered one takes its
        // place.
        if (tabs[i]->IsOn()) chosen = tabs[i];
    }
    if (!chosen) first->SetOn(true);
    // A second pass, because the choice above may have switched a toggle.
    for (size_t i = 0; i < tabs.size(); ++i) views[i]->GetNode().SetActive(tabs[i]->IsOn());
}

}  // namespace quillow
