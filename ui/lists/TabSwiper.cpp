/*
 * Moves a strip of tabs behind a window, by finger or by tween, and tells each tab when to show
 * itself and when to take touches. Drags and buttons both end in GoToTabAsync, which loads the
 * tabs that come into view, moves the strip and then settles, unloading all but the target.
 * `latestMove` numbers the moves, so that one overtaken by a newer one stops without settling.
 * Initialize has to run before any move, because it gathers the tabs and their places.
 */
#include "ui/lists/TabSwiper.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/input/TouchArea.h"
#include "engine/ui/ScrollView.h"

namespace quillow {
namespace {

template <class T>
T& FindOrAdd(Node& node)
{
    T* found = node.Find<T>();
    return found ? *found : node.Add<T>();
}

// Drops the result, so that a move can run as a routine that nobody waits for.
Task<> Forget(Task<bool> move)
{
    co_await move;
}

}  // namespace

// --- Tabs

void Tab::Initialize(TabSwiper& swiper)
{
    parentTabSwiper = &swiper;
    canvas = &FindOrAdd<CanvasGroup>(GetNode());
    // Assigned anew, so initialising again does not list a component twice.
    onDidLoadComponents = {&FindOrAdd<TouchDetector>(GetNode())};
    for (ScrollView* view : GetNode().FindAllInChildren<ScrollView>()) onDidLoadComponents.push_back(view);
    // Every tab starts out hidden and without touches, until a move loads it.
    OnDidUnload();
}

void Tab::Show(bool on)
{
    if (canvas) canvas->alpha = on ? 1 : 0;
}

void Tab::TakeTouches(bool on)
{
    for (Component* component : onDidLoadComponents) component->SetEnabled(on);
}

Task<bool> Tab::OnDidLoad()
{
    TakeTouches(true);
    co_return true;
}

void Tab::OnWillUnload()
{
    TakeTouches(false);
}

void Tab::OnDidUnload()
{
    Show(false);
    TakeTouches(false);
}

// --- Buttons

void TabButton::Describe(Fields& fields)
{
    fields.Action("OnClickTab", [this] { OnClickTab(); });
}

void TabButton::OnClickTab()
{
    // Raised before the swiper is looked up, so listeners hear of the tap even if there is none.
    onClickTabButton.Raise(GetTabType());
    TabSwiper* swiper = TabSwiper::GetTabSwiper(GetTabSwiperType());
    if (!swiper) return LogError("There is no tab swiper " + GetTabSwiperType().ToString());
    swiper->GoToTab(GetTabType(), true);
}

void TabButton::Initialize(int itsIndex, TabSwiper& swiper)
{
    index = itsIndex;
    parentTabSwiper = &swiper;
}

void TabButton::ToggleTabButton(int activeButtonIndex, bool playAnim)
{
    UpdateButtonPosition(activeButtonIndex, playAnim);
    UpdateButtonWidth(activeButtonIndex, playAnim);
}

void TabButton::UpdateButtonWidth(int activeButtonIndex, bool)
{
    Layout::SetLength(GetNode(), Axis::Horizontal, GetButtonWidth(activeButtonIndex));
}

void TabButton::UpdateButtonPosition(int activeButtonIndex, bool)
{
    GetNode().Rect()->SetAnchoredPosition({GetButtonPositionX(activeButtonIndex), 0});
}

// The window's width shared evenly: 1080 for 4 tabs makes 270, and the button with index 2 stands
// at 540. The active button makes no difference here, but overrides are given it. The lower limit
// of 1 avoids a division by zero.
float TabButton::GetButtonWidth(int) const
{
    return parentTabSwiper->TabSize().x / float(std::max(1, parentTabSwiper->ActiveTabCount()));
}

float TabButton::GetButtonPositionX(int activeButtonIndex) const
{
    return GetButtonWidth(activeButtonIndex) * float(index);
}

// --- The swiper

TabSwiper* TabSwiper::GetTabSwiper(TabSwiperType type)
{
    const auto found = tabSwiperDict.find(type);
    return found == tabSwiperDict.end() ? nullptr : found->second.Get();
}

void TabSwiper::Describe(Fields& fields)
{
    fields("tabParent", tabParent);
    fields.Optional("tabButtonParent", tabButtonParent);
    fields("percentThreshold", percentThreshold);
    fields("easing", easing);
}

void TabSwiper::Initialize()
{
    tempVisibleTabs.clear();
    currentTabInfo = loadedTab = nullptr;
    // Tabs are gathered once; entering the page again uses the same list. An entry in the
    // dictionary that is already taken stays, so buttons keep finding the first swiper of the
    // kind.
    if (tabInfos.empty()) {
        auto& swiper = tabSwiperDict[GetTabSwiperType()];
        if (!swiper) swiper = *this;
        InitTabInfos();
    }
    // Comes before the tabs and buttons are initialised, so that they can already ask for
    // TabSize().
    UpdateTabSwiperSize();
    for (const auto& info : tabInfos) {
        info->tab->Initialize(*this);
        if (info->button) info->button->Initialize(info->index, *this);
    }
}

void TabSwiper::Initialize(TabType defaultTab)
{
    Initialize();
    GoToTab(defaultTab, false);
}

void TabSwiper::InitTabInfos()
{
    std::map<TabType, TabButton*> buttons;
    // If two buttons have the same type, the first one counts.
    if (tabButtonParent)
        for (const auto& child : tabButtonParent->Children())
            if (auto* button = child->Find<TabButton>()) buttons.emplace(button->GetTabType(), button);
    for (const auto& child : tabParent->Children()) {
        // Tabs that are inactive now get no place, and the others close up: with the second of
        // three switched off, the indices are 0 and 1.
        Tab* tab = child->IsActiveSelf() ? child->Find<Tab>() : nullptr;
        if (!tab) continue;
        const auto button = buttons.find(tab->GetTabType());
        if (tabButtonParent && button == buttons.end())
            LogError("The tab " + tab->GetTabType().ToString() + " has no button");
        tabInfos.push_back(std::make_unique<TabInfo>(
            TabInfo{ActiveTabCount(), tab, button == buttons.end() ? nullptr : button->second, Vector2()}));
    }
}

// Puts tab i at i widths and the strip at minus the current tab's place: in a window 1080 wide,
// tab 2 lies at 2160 and the strip goes to -2160.
void TabSwiper::UpdateTabSwiperSize()
{
    tabSize = tabParent->Parent()->Rect()->Size();
    tabParent->Rect()->SetSize(tabSize);
    for (const auto& info : tabInfos) {
        RectTransform& rect = *info->tab->GetNode().Rect();
        info->position = {float(info->index) * tabSize.x, 0};
        rect.SetPivot({0, 0});
        rect.SetAnchors({0, 0}, {0, 0});
        rect.SetSizeDelta(tabSize);
        rect.SetAnchoredPosition(info->position);
    }
    if (!currentTabInfo) return;
    swipe.Kill();  // It leads to the old place.
    tabParent->Rect()->SetAnchoredPosition(currentTabInfo->position * -1);
}

void TabSwiper::Arrange(Axis)
{
    // Nothing to do before the first move, or while the window keeps its size.
    if (!currentTabInfo || tabParent->Parent()->Rect()->Size() == tabSize) return;
    UpdateTabSwiperSize();
    for (const auto& info : tabInfos)
        if (info->button) info->button->ToggleTabButton(currentTabInfo->index, false);
}

void TabSwiper::UnInitialize()
{
    // Makes a move that is still waiting return false instead of settling on a tab that was left.
    ++latestMove;
    if (currentTabInfo) currentTabInfo->tab->OnDidUnload();
    currentTabInfo = loadedTab = nullptr;
    for (const auto& info : tabInfos) info->tab->UnInitialize();
}

void TabSwiper::Refresh()
{
    for (const auto& info : tabInfos) info->tab->Refresh();
}

const TabInfo* TabSwiper::GetTabInfo(int index) const
{
    // The count goes down at active tabs only, as the second test is skipped for the others. An
    // index below 0 or past the last gives null, which LoadTabInfo accepts.
    for (const auto& info : tabInfos)
        if (info->tab->GetNode().IsActiveSelf() && index-- == 0) return info.get();
    return nullptr;
}

const TabInfo* TabSwiper::GetTabInfo(const TabType& type) const
{
    for (const auto& info : tabInfos)
        if (info->tab->GetNode().IsActiveSelf() && info->tab->GetTabType() == type) return info.get();
    return nullptr;
}

// --- Drags

void TabSwiper::OnBeginDrag(PointerEvent& event)
{
    pointerId = event.pointer;
    swipe.Kill();
}

// How far the strip has gone from the current tab; it never shows what lies beyond the first and the last.
float TabSwiper::GetTouchDifference(const PointerEvent& event) const
{
    const auto x = [this](Vector2 pixel) { return tabParent->Parent()->ToLocal(Camera::PixelToWorld(pixel)).x; };
    const float start = currentTabInfo->position.x;
    const float last = float(std::max(0, ActiveTabCount() - 1)) * tabSize.x;
    // Positive towards the next tab. With tabs 1000 wide and the first one current, a finger moved
    // 300 to the left gives 300, and one moved to the right gives 0.
    return std::clamp(start + x(event.pressPosition) - x(event.position), 0.0f, last) - start;
}

void TabSwiper::OnDrag(PointerEvent& event)
{
    if (event.pointer != pointerId || !currentTabInfo) return;
    const float way = GetTouchDifference(event);
    tabParent->Rect()->SetAnchoredPosition({-currentTabInfo->position.x - way, -currentTabInfo->position.y});
    // Loads the neighbour that the strip is uncovering: 300 of 1000 gives int(1.3) = 1, 1200 gives
    // int(2.2) = 2, and -300 gives int(-1.3) = -1.
    LoadTabInfo(GetTabInfo(currentTabInfo->index + int((way < 0 ? -1.0f : 1.0f) + way / tabSize.x)));
}

void TabSwiper::OnEndDrag(PointerEvent& event)
{
    if (!currentTabInfo) return;
    const float way = GetTouchDifference(event) / tabSize.x, length = std::abs(way);
    // With a threshold of 0.2, a way of 0.1 returns to the current tab and 0.3 goes on by one.
    // From a full width on it is rounded: 1.4 is one tab, 1.6 are two.
    const int tabs = length < percentThreshold ? 0 : length < 1 ? 1 : int(length + 0.5f);
    GoToTab(std::clamp(currentTabInfo->index + (way < 0 ? -tabs : tabs), 0, ActiveTabCount() - 1), true);
}

// --- Moves

void TabSwiper::GoToTab(int targetIndex, bool playAnim)
{
    StartRoutine(Forget(GoToTabAsync(targetIndex, playAnim)));
}

void TabSwiper::GoToTab(const TabType& type, bool playAnim)
{
    StartRoutine(Forget(GoToTabAsync(type, playAnim)));
}

// Takes the type by value, because a coroutine may outlive what a reference points to. An unknown
// type is logged and counts as done.
Task<bool> TabSwiper::GoToTabAsync(TabType type, bool playAnim)
{
    const auto found = std::ranges::find_if(tabInfos, [&](auto& info) { return info->tab->GetTabType() == type; });
    if (found == tabInfos.end()) {
        LogError("Tab of type " + type.ToString() + " does not exist");
        co_return true;
    }
    co_return co_await GoToTabAsync((*found)->index, playAnim);
}

// Gives false only if a newer move or UnInitialize overtook it, or if the tab's OnDidLoad says so.
// An index past the last tab does nothing and gives true.
Task<bool> TabSwiper::GoToTabAsync(int targetIndex, bool playAnim)
{
    const TabInfo* target = GetTabInfo(std::max(0, targetIndex));
    if (!target) co_return true;
    // From here on, an earlier move that still waits finds another number and gives up.
    const int move = ++latestMove;
    swipe.Kill();
    LoadTabInfo(target);
    // Tabs passed on the way would be blank otherwise: from 0 to 3, tabs 1 and 2 are loaded too.
    if (currentTabInfo) LoadTabsBetween(currentTabInfo->index, target->index);
    // The old tab loses its touches as the move begins, but stays visible until Settle.
    if (loadedTab && loadedTab != target) std::exchange(loadedTab, nullptr)->tab->OnWillUnload();
    const bool isDifferentTab = currentTabInfo != target;
    if (isDifferentTab)
        for (const auto& info : tabInfos)
            if (info->button) info->button->ToggleTabButton(target->index, true);
    currentTabInfo = target;

    if (playAnim) {
        OnAnimSwipe(isDifferentTab);
        swipe = AnchoredMoveTo(*tabParent, Axes::X, -target->position.x, easing);
        while (move == latestMove && swipe.IsPlaying()) co_await NextFrame();
        // Leaves before Settle, so the tabs loaded so far remain listed for the newer move to
        // unload.
        if (move != latestMove) co_return false;
    } else {
        tabParent->Rect()->SetAnchoredPosition({-target->position.x, tabParent->Rect()->AnchoredPosition().y});
    }
    Settle();
    onDidGoToTab.Raise(*target);
    // OnDidLoad is skipped when the strip merely returned to the tab that already takes touches.
    co_return std::exchange(loadedTab, target) != target ? co_await target->tab->OnDidLoad() : true;
}

void TabSwiper::LoadTabInfo(const TabInfo* info)
{
    // A tab already listed is not loaded again, so OnDrag may call this on every step.
    if (!info || std::ranges::find(tempVisibleTabs, info) != tempVisibleTabs.end()) return;
    info->tab->OnWillLoad();
    tempVisibleTabs.push_back(info);
}

void TabSwiper::LoadTabsBetween(int first, int second)
{
    for (int i = std::min(first, second) + 1; i < std::max(first, second); ++i) LoadTabInfo(GetTabInfo(i));
}

void TabSwiper::Settle()
{
    // The list shrinks to the current tab before the others are unloaded. As that one stays
    // listed, a later drag does not load it a second time.
    for (const TabInfo* info : std::exchange(tempVisibleTabs, {currentTabInfo}))
        if (info != currentTabInfo) info->tab->OnDidUnload();
}

}  // namespace quillow
