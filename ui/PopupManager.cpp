/*
 * Offers the popup operations as static calls over one shared `PopupStack`, which holds the open
 * items, the known popups, the global animation and the memory policy. Opening wraps name,
 * parameter and callback into an item and hands it to the stack; closing first finds the item and
 * then passes it on with the answer. The async calls go the same way, with a callback that stores
 * the answer for a waiting routine.
 */
#include "ui/PopupManager.h"

#include <optional>

#include "foundation/Singleton.h"
#include "ui/PopupHandler.h"
#include "ui/PopupStack.h"
#include "ui/ScreenParent.h"

namespace quillow {
namespace {

const Registered<ScreenParent<PopupHandler, PopupManager>> popupParent("PopupParent");

PopupStack& Stack()
{
    return OnlyOne<PopupStack>();
}

PopupStack::ItemRef NewItem(const std::string& name, ScreenValue param, PopupManager::CloseCallback closeCallback)
{
    return std::make_shared<PopupItem>(name, std::move(param), std::move(closeCallback));
}

// Gives the answer to a routine that waits for it, an empty one when the callback goes without having been called.
struct Waiter {
    // Shared, so that the answer outlives the `Waiter`. No value inside means that nothing has
    // come yet; an empty `ScreenValue` inside is an answer and ends the waiting.
    std::shared_ptr<std::optional<ScreenValue>> answer = std::make_shared<std::optional<ScreenValue>>();
    Waiter() = default;
    Waiter(const Waiter&) = delete;
    ~Waiter()
    {
        if (!*answer) answer->emplace();
    }
};

using Open = void (*)(const std::string&, ScreenValue, PopupManager::CloseCallback);
// Name and parameter are taken by value, since the routine can outlive the caller's variables.
Task<ScreenValue> OpenAndWait(Open open, std::string popupName, ScreenValue param)
{
    auto waiter = std::make_shared<Waiter>();
    // A second hold on the answer, because `waiter` is given up before the loop reads it.
    const auto answer = waiter->answer;
    open(popupName, std::move(param), [waiter](const ScreenValue& given) { *waiter->answer = given; });
    // From here the callback alone keeps the `Waiter` alive. If `Queue` turns the name away, the
    // callback is already gone, the `Waiter` ends on this line with an empty answer, and the loop
    // doesn't wait at all. Kept here, it would leave the routine waiting for good.
    waiter = nullptr;
    while (!*answer) co_await PopupStack::answers.NextStep();
    co_return **answer;
}

}  // namespace

void PopupManager::Show(const std::string& popupName, ScreenValue param, CloseCallback closeCallback)
{
    Stack().Show(NewItem(popupName, std::move(param), std::move(closeCallback)));
}

void PopupManager::Queue(const std::string& popupName, ScreenValue param, CloseCallback closeCallback)
{
    // Loaded before it waits in line, so a name without a popup is turned away now. Its callback
    // is then dropped without a call.
    if (!Stack().Load(popupName)) return;
    Stack().Queue({NewItem(popupName, std::move(param), std::move(closeCallback))});
}

Task<ScreenValue> PopupManager::ShowAsync(std::string popupName, ScreenValue param)
{
    return OpenAndWait(Show, std::move(popupName), std::move(param));
}

Task<ScreenValue> PopupManager::QueueAsync(std::string popupName, ScreenValue param)
{
    return OpenAndWait(Queue, std::move(popupName), std::move(param));
}

// Tests again after each frame, since another routine may have begun a change in the meantime.
// Once free it goes on to `Show` without waiting for a further frame.
Task<ScreenValue> PopupManager::ShowWhenFree(std::string popupName, ScreenValue param)
{
    while (IsChanging()) co_await NextFrame();
    co_return co_await ShowAsync(std::move(popupName), std::move(param));
}

void PopupManager::Close(ScreenValue answer, Instance instance)
{
    Stack().Close(Stack().Top(), std::move(answer), instance);
}

void PopupManager::CloseWhenFree(PopupHandler& popup, ScreenValue answer)
{
    // Compared by handler and not by name or place, so a popup closes itself even when another
    // lies above it.
    Stack().CloseWhenFree(Stack().Find([&](const PopupItem& item) { return item.popup.Get() == &popup; }),
                          std::move(answer));
}

void PopupManager::CloseByName(const std::string& popupName, ScreenValue answer, Instance instance)
{
    Stack().Close(Stack().Find([&](const PopupItem& item) { return item.name == popupName; }), std::move(answer),
                  instance);
}

void PopupManager::CloseAll(ScreenValue answer, Instance instance)
{
    // The stack runs the routine, so the caller needn't wait for it. During a change the call does
    // nothing.
    if (!IsChanging()) Stack().StartRoutine(Stack().CoCloseAll(std::move(answer), instance));
}

// Unlike the other closing calls, this one keeps the popup unless told otherwise.
void PopupManager::CloseImmediate(ScreenValue answer, Instance instance)
{
    Stack().Close(Stack().Top(), std::move(answer), instance, PopupStack::Motion::Skip);
}

void PopupManager::CloseAllImmediate(ScreenValue answer, Instance instance)
{
    // The count is taken once: with three open there are three calls, and a popup opened meanwhile
    // can't make the loop endless. The answer is copied, as each call needs its own.
    for (int count = GetPopupStackCount(); count > 0; --count) CloseImmediate(answer, instance);
}

void PopupManager::Clear()
{
    Stack().Clear();
}

PopupHandler* PopupManager::CurrentPopup()
{
    const PopupStack::ItemRef top = Stack().Top();
    // Also null when the item is still on the stack but its popup object has been destroyed.
    return top ? top->popup.Get() : nullptr;
}

int PopupManager::GetPopupStackCount()
{
    return int(Stack().stack.size());
}

bool PopupManager::IsChanging()
{
    return Stack().IsChanging();
}

bool PopupManager::Add(const std::string& popupName, PopupHandler& popup)
{
    // A taken name keeps its first popup; the new one is not entered.
    if (Stack().popups.try_emplace(popupName, popup).second) return true;
    LogError("A popup of that name is there already: " + popupName);
    return false;
}

void PopupManager::Remove(const std::string& popupName)
{
    // Only the name is forgotten: this closes nothing, and an unknown name changes nothing.
    Stack().popups.erase(popupName);
}

bool PopupManager::Contains(const std::string& popupName)
{
    return Stack().popups.contains(popupName);
}

int PopupManager::GetPopupCount()
{
    return int(Stack().popups.size());
}

void PopupManager::ClearPopups()
{
    // Empties the list of known popups and leaves the stack of open ones as it is.
    Stack().popups.clear();
}

std::shared_ptr<IGlobalPopupAnimation> PopupManager::GlobalAnimation()
{
    return Stack().globalAnimation;
}

void PopupManager::SetGlobalAnimation(std::shared_ptr<IGlobalPopupAnimation> animation)
{
    Stack().globalAnimation = std::move(animation);
}

std::shared_ptr<IPopupMemoryPolicy> PopupManager::MemoryPolicy()
{
    return Stack().memoryPolicy;
}

void PopupManager::SetMemoryPolicy(std::shared_ptr<IPopupMemoryPolicy> policy)
{
    Stack().memoryPolicy = std::move(policy);
}

}  // namespace quillow
