/*
 * Opens and closes popups one at a time and hands each answer back to whoever asked. `Show` and
 * `Close` start routines that hold `change` while a popup moves; what is asked for meanwhile is
 * dropped, except that `LateUpdate` repeats what `CloseWhenFree` has marked. An item goes from
 * `stack` to `leaving`, is removed, gives its answer, and then passes its followers on. `Clear`
 * ends all of this at once.
 */
#include "ui/PopupStack.h"

#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Attention.h"
#include "engine/scene/Node.h"
#include "ui/PageManager.h"
#include "ui/PopupAnimation.h"
#include "ui/PopupHandler.h"

namespace quillow {
namespace {

template <class Hook, class... Param>
void Tell(const PopupItem& item, Hook hook, const Event<>& event, const Param&... param)
{
    TellScreen(item.popup.Get(), hook, event, param...);
}

// An item answers once at most: the callback is taken out before it runs, so one that leads back
// here, say through `Clear`, finds nothing left to call.
void GiveAnswer(PopupItem& item, const ScreenValue& answer)
{
    // The callback goes with its call, so that nothing it holds outlives the popup.
    if (const auto callback = std::exchange(item.closeCallback, nullptr)) RunSafely([&] { callback(answer); });
}

}  // namespace

PopupHandler* PopupStack::Load(const std::string& name)
{
    // This makes an entry even for an unknown name, which is why a failed load erases it again. An
    // entry whose popup was destroyed has an empty handle and is loaded anew.
    Handle<PopupHandler>& popup = popups[name];
    if (!popup && memoryPolicy) popup = memoryPolicy->LoadPopup(name);
    if (popup) return popup.Get();
    popups.erase(name);
    if (memoryPolicy) LogError("LoadOrCreatePopup: PopupHandler == null");
    LogError("POPUP NOT EXIST: " + name);
    return nullptr;
}

void PopupStack::Show(const ItemRef& item)
{
    // Asked before `Load`, so that a refused request doesn't create a popup.
    if (IsChanging()) return LogWarning("Popup IsChanging");
    PopupHandler* popup = Load(item->name);
    if (!popup) return;
    if (popup->IsActivePopup()) return LogWarning("Target Popup is Active Already.");
    item->popup = popup;
    StartRoutine(CoShow(item));
}

// `openedCount` must go up before the first wait, because `ShowNext` compares it as soon as `Show`
// returns.
Task<> PopupStack::CoShow(ItemRef item)
{
    const Change lock(change);
    PopupHandler& popup = *item->popup.Get();
    // Read before the item joins the stack, or it would be measured against itself. Above a popup
    // of order 4 it gets 5; above none it gets 1.
    const ItemRef below = Top();
    popup.AddSortingOrder(below && below->popup ? below->popup->GetSortingOrder() + 1 : 1);
    stack.push_back(item);
    item->number = ++openedCount;
    popup.Show();
    Tell(*item, &ScreenHandler::OnWillEnter, PopupEvent::onWillEnter, item->param);
    co_await Play(item->popup, true);
    // `Clear` may have been called by a hook or during the animation. The item has then left, and
    // must neither hear that it entered nor listen for the escape button.
    if (item->isOver) co_return;
    Tell(*item, &ScreenHandler::OnDidEnter, PopupEvent::onDidEnter, item->param);
    if (item->popup && !item->isOver) EscapeButtonHandler::PushListener(*item->popup.Get());
}

// The popup's own routine, so that it ends with the popup.
Task<> PopupStack::Play(Handle<PopupHandler> popup, bool isIn)
{
    if (!popup || !popup->IsRunning()) co_return;
    IPopupAnimation* animation = popup->GetAnimation();
    const std::string& name = popup->GetNode().name;
    // A copy, so that the animation lives until its task is done even if `globalAnimation` is
    // replaced meanwhile. It goes before the popup's own only where it accepts this name and
    // direction.
    const auto global = globalAnimation;
    if (global && (isIn ? global->CanAnimateIn(name) : global->CanAnimateOut(name))) animation = global.get();
    if (animation) co_await Finished(popup->StartRoutine(isIn ? animation->AnimationIn() : animation->AnimationOut()));
}

void PopupStack::Queue(Items items)
{
    if (stack.empty() && !leaving) return ShowNext(std::move(items));
    // They wait behind the popup in front, or behind the one that leaves if no other is open. With
    // A open, B and C both join A's followers.
    Items& line = (stack.empty() ? leaving : stack.back())->followers;
    line.insert(line.end(), items.begin(), items.end());
}

// Those that cannot be shown don't hold up the others.
void PopupStack::ShowNext(Items items)
{
    while (!items.empty()) {
        const ItemRef item = items.front();
        items.pop_front();
        // `Show` doesn't tell whether it worked, but the count does. Given X, B and C where X
        // can't be loaded, B and C are handed to X, taken back, and B is tried with C behind it.
        const int before = openedCount;
        item->followers.insert(item->followers.end(), items.begin(), items.end());
        Show(item);
        if (openedCount != before) return;
        items = std::exchange(item->followers, {});
    }
}

void PopupStack::Close(ItemRef item, ScreenValue answer, Instance instance, Motion motion)
{
    if (!item || IsChanging()) return;
    // An item that is ending has its answer already; the empty one that `LateUpdate` passes must
    // not replace it.
    if (!item->isEnding) item->answer = std::move(answer);
    item->instance = instance;
    if (motion == Motion::Skip) item->followers.clear();
    StartRoutine(CoClose(std::move(item), motion));
}

void PopupStack::CloseWhenFree(const ItemRef& item, ScreenValue answer)
{
    // The first answer counts; later calls change nothing.
    if (!item || item->isEnding) return;
    item->answer = std::move(answer);
    item->isEnding = true;
    Close(item, {}, Instance::Destroy);  // Ignored while another moves; `LateUpdate` tries again.
}

Task<> PopupStack::CoClose(ItemRef item, Motion motion)
{
    {
        // The lock ends with this block, before the answer is given, so that the callback can open
        // another popup.
        const Change lock(change);
        std::erase(stack, item);
        // Off the stack but still on the screen: `Queue` and `Clear` find the item here.
        leaving = item;
        Tell(*item, &ScreenHandler::OnWillLeave, PopupEvent::onWillLeave);
        if (motion == Motion::Play) co_await Play(item->popup, false);
        if (item->isOver) co_return;
        Tell(*item, &ScreenHandler::OnDidLeave, PopupEvent::onDidLeave);
        if (item->isOver) co_return;
        Remove(*item);
        leaving = nullptr;
    }
    // From here on the item is neither in `stack` nor in `leaving`, so a page change can't clear
    // its followers. The count shows whether the callback left the page, in which case they are
    // dropped.
    const int pages = leftPages;
    GiveAnswer(*item, item->answer);
    Preferences::Flush();  // What was told or asked is not repeated when the program dies.
    if (pages != leftPages) co_return;
    // If item 3 closes and its callback opened item 4, the followers queue behind 4. If only item
    // 2 is left below, the first of them opens now.
    Items followers = std::exchange(item->followers, {});
    // What the callback has opened, or what lay above already, comes before those that waited.
    if (IsChanging() || (Top() && Top()->number > item->number))
        Queue(std::move(followers));
    else
        ShowNext(std::move(followers));
}

// The item's answer is still to be given.
void PopupStack::Remove(PopupItem& item)
{
    item.isOver = true;
    EscapeButtonHandler::RemoveListener(item.popup.Get());
    if (item.popup) {
        item.popup->ResetSortingOrder();
        item.popup->Hide();
    }
    // Unless the policy confirms that the popup is destroyed, its handle stays in `popups` for the
    // next `Load`.
    const bool isGone = item.instance == Instance::Destroy && memoryPolicy && memoryPolicy->DestroyPopup(item.name);
    if (isGone) popups.erase(item.name);
}

Task<> PopupStack::CoCloseAll(ScreenValue answer, Instance instance)
{
    // Goes from front to back. A `Close` that comes during another change is ignored and repeated
    // after the wait; popups that open in between are closed too.
    while (!stack.empty()) {
        Close(Top(), answer, instance);
        co_await Until([this] { return !IsChanging(); });
    }
}

// A change that runs is called off, and lets go of its locks.
void PopupStack::Clear()
{
    StopAllRoutines();
    change = 0;
    // Both are emptied before any hook runs, so that hooks and callbacks find no popup open.
    const ItemRef left = std::exchange(leaving, nullptr);
    auto all = std::exchange(stack, {});
    // It heard `OnWillLeave` when it began to close. Of the others, just the one in front is told.
    if (left) Tell(*left, &ScreenHandler::OnDidLeave, PopupEvent::onDidLeave);
    if (!all.empty()) {
        Tell(*all.back(), &ScreenHandler::OnWillLeave, PopupEvent::onWillLeave);
        Tell(*all.back(), &ScreenHandler::OnDidLeave, PopupEvent::onDidLeave);
    }
    if (left) all.insert(all.begin(), left);
    // All are off the screen before the first answer, since a callback may open something new.
    // Followers, which never opened, get an empty answer.
    for (const ItemRef& item : all) Remove(*item);
    for (const ItemRef& item : all) {
        GiveAnswer(*item, item->answer);
        for (const ItemRef& follower : item->followers) GiveAnswer(*follower, {});
    }
}

void PopupStack::Created()
{
    leavingPage = GameSceneEvent::onWillLeave.Subscribe([this] {
        ++leftPages;
        for (const ItemRef& item : stack) item->followers.clear();
        if (leaving) leaving->followers.clear();
    });
}

// Closes at most one item a frame, the lowest first; when `Find` gives null, `Close` does nothing.
void PopupStack::LateUpdate()
{
    // Some went with their scene.
    Close(Find([](const PopupItem& item) { return item.isEnding || !item.popup; }), {}, Instance::Destroy);
    answers.Step(0);
    // Emptied first, so that nothing stays in front once the last popup has gone.
    Attention::front = {};
    if (Top() && Top()->popup) Attention::front = Top()->popup->GetNode();
}

}  // namespace quillow
