#include "ui/PopupManager.h"

#include <deque>
#include <optional>

#include "engine/data/Preferences.h"
#include "engine/draw/Attention.h"
#include "engine/scene/Node.h"
#include "foundation/ScreenLock.h"
#include "foundation/Singleton.h"
#include "ui/PageHandler.h"
#include "ui/PageManager.h"
#include "ui/PopupAnimation.h"
#include "ui/PopupHandler.h"
#include "ui/ScreenChange.h"
#include "ui/ScreenParent.h"

namespace quillow {
namespace {

const Registered<ScreenParent<PopupHandler, PopupManager>> popupParent("PopupParent");

using Instance = PopupManager::Instance;

// One opening of a popup, from the request to the answer.
struct PopupItem {
    std::string name;
    ScreenValue param;
    PopupManager::CloseCallback closeCallback;
    Handle<PageHandler> page = {};                          // On which it was queued. None: it may open on any.
    std::deque<std::shared_ptr<PopupItem>> followers = {};  // They wait until it closes.

    Handle<PopupHandler> popup = {};  // Once its turn has come.
    ScreenValue answer = {};
    Instance instance = Instance::Destroy;
    int number = 0;         // Counts the popups that opened.
    bool isEnding = false;  // The popup has answered, and leaves as soon as no other one moves.
    bool isOver = false;    // It has left the screen.
};
using ItemRef = std::shared_ptr<PopupItem>;
using Items = std::deque<ItemRef>;

enum class Motion { Play, Skip };

class PopupStack : public Component {
public:
    PopupHandler* Load(const std::string& name);
    void Show(const ItemRef& item);
    void Queue(Items items);
    void Close(ItemRef item, ScreenValue answer, Instance instance, Motion motion = Motion::Play);
    void CloseWhenFree(const ItemRef& item, ScreenValue answer);
    Task<> CoCloseAll(ScreenValue answer, Instance instance);
    void Clear();

    // Of all that wait.
    template <class Condition>
    void Drop(const Condition& isMeant)
    {
        const auto dropFrom = [&](Items& line) {
            std::erase_if(line, [&](const ItemRef& item) { return isMeant(*item); });
        };
        dropFrom(awaitingPage);
        for (const ItemRef& item : stack) dropFrom(item->followers);
        if (leaving) dropFrom(leaving->followers);
    }
    template <class Condition>
    ItemRef Find(const Condition& isWanted) const  // The lowest.
    {
        const auto found = std::ranges::find_if(stack, [&](const ItemRef& item) { return isWanted(*item); });
        return found == stack.end() ? nullptr : *found;
    }
    ItemRef Top() const { return stack.empty() ? nullptr : stack.back(); }
    bool IsChanging() const { return change != 0; }

    std::map<std::string, Handle<PopupHandler>> popups;
    std::vector<ItemRef> stack;  // The popup in front is the last.
    std::shared_ptr<IPopupMemoryPolicy> memoryPolicy = std::make_shared<PopupInstantiatePolicy>();
    std::shared_ptr<IGlobalPopupAnimation> globalAnimation;

private:
    void Created() override;
    void LateUpdate() override;

    using Change = ScreenChange<ScreenMultiLock>;

    Task<> CoShow(ItemRef item);
    Task<> CoClose(ItemRef item, Motion motion);
    void Remove(PopupItem& item);
    void ShowNext(Items items);
    Task<> Play(Handle<PopupHandler> popup, bool isIn);

    int change = 0;  // The one that runs; 0 for none.
    ItemRef leaving;
    Items awaitingPage;  // It was their turn, but another page was there, or none yet.
    int openedCount = 0;
    Subscription leavingPage;
};

PopupStack& Stack()
{
    return OnlyOne<PopupStack>();
}

Clock answers;  // Moves on once a frame, when all closes of the frame are done.

template <class Hook, class... Param>
void Tell(const PopupItem& item, Hook hook, const Event<>& event, const Param&... param)
{
    TellScreen(item.popup.Get(), hook, event, param...);
}

void GiveAnswer(PopupItem& item, const ScreenValue& answer)
{
    // The callback goes with its call, so that nothing it holds outlives the popup.
    if (const auto callback = std::exchange(item.closeCallback, nullptr)) RunSafely([&] { callback(answer); });
}

PopupHandler* PopupStack::Load(const std::string& name)
{
    Handle<PopupHandler>& popup = popups[name];
    if (!popup && memoryPolicy) popup = memoryPolicy->LoadPopup(name);
    if (popup) return popup.Get();
    popups.erase(name);
    if (memoryPolicy) {
        memoryPolicy->DestroyPopup(name);
        LogError("LoadOrCreatePopup: PopupHandler == null");
    }
    LogError("POPUP NOT EXIST: " + name);
    return nullptr;
}

void PopupStack::Show(const ItemRef& item)
{
    if (IsChanging()) return LogWarning("Popup IsChanging");
    PopupHandler* popup = Load(item->name);
    if (!popup) return;
    if (popup->IsActivePopup()) return LogWarning("Target Popup is Active Already.");
    item->popup = popup;
    StartRoutine(CoShow(item));
}

Task<> PopupStack::CoShow(ItemRef item)
{
    const Change lock(change);
    PopupHandler& popup = *item->popup.Get();
    const ItemRef below = Top();
    popup.AddSortingOrder(below && below->popup ? below->popup->GetSortingOrder() + 1 : 1);
    stack.push_back(item);
    item->number = ++openedCount;
    popup.Show();
    Tell(*item, &ScreenHandler::OnWillEnter, PopupEvent::onWillEnter, item->param);
    co_await Play(item->popup, true);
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
    const auto global = globalAnimation;
    if (global && (isIn ? global->CanAnimateIn(name) : global->CanAnimateOut(name))) animation = global.get();
    if (animation) co_await Finished(popup->StartRoutine(isIn ? animation->AnimationIn() : animation->AnimationOut()));
}

void PopupStack::Queue(Items items)
{
    if (stack.empty() && !leaving) return ShowNext(std::move(items));
    Items& line = (stack.empty() ? leaving : stack.back())->followers;
    line.insert(line.end(), items.begin(), items.end());
}

bool HasPage(const ItemRef& item)
{
    return !PageManager::IsChanging() && (!item->page.IsSet() || item->page.Get() == PageManager::CurrentPage());
}

// Those that cannot be shown don't hold up the others.
void PopupStack::ShowNext(Items items)
{
    while (!items.empty()) {
        const ItemRef item = items.front();
        items.pop_front();
        if (!HasPage(item)) {
            awaitingPage.push_back(item);
            continue;
        }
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
    if (!item->isEnding) item->answer = std::move(answer);
    item->instance = instance;
    if (motion == Motion::Skip) item->followers.clear();
    StartRoutine(CoClose(std::move(item), motion));
}

void PopupStack::CloseWhenFree(const ItemRef& item, ScreenValue answer)
{
    if (!item || item->isEnding) return;
    item->answer = std::move(answer);
    item->isEnding = true;
    Close(item, {}, Instance::Destroy);  // Ignored while another moves; `LateUpdate` tries again.
}

Task<> PopupStack::CoClose(ItemRef item, Motion motion)
{
    {
        const Change lock(change);
        std::erase(stack, item);
        leaving = item;
        Tell(*item, &ScreenHandler::OnWillLeave, PopupEvent::onWillLeave);
        if (motion == Motion::Play)
            co_await Play(item->popup, false);
        else if (IPopupAnimation* animation = item->popup ? item->popup->GetAnimation() : nullptr)
            animation->Vanish();
        if (item->isOver) co_return;
        Tell(*item, &ScreenHandler::OnDidLeave, PopupEvent::onDidLeave);
        if (item->isOver) co_return;
        Remove(*item);
        leaving = nullptr;
    }
    GiveAnswer(*item, item->answer);
    Preferences::Flush();  // What was told or asked is not repeated when the program dies.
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
    const bool isGone = item.instance == Instance::Destroy && memoryPolicy && memoryPolicy->DestroyPopup(item.name);
    if (isGone) popups.erase(item.name);
}

Task<> PopupStack::CoCloseAll(ScreenValue answer, Instance instance)
{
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
    const ItemRef left = std::exchange(leaving, nullptr);
    auto all = std::exchange(stack, {});
    if (left) Tell(*left, &ScreenHandler::OnDidLeave, PopupEvent::onDidLeave);
    if (!all.empty()) {
        Tell(*all.back(), &ScreenHandler::OnWillLeave, PopupEvent::onWillLeave);
        Tell(*all.back(), &ScreenHandler::OnDidLeave, PopupEvent::onDidLeave);
    }
    if (left) all.insert(all.begin(), left);
    for (const ItemRef& item : all) Remove(*item);
    const Items homeless = std::exchange(awaitingPage, {});
    for (const ItemRef& item : all) {
        GiveAnswer(*item, item->answer);
        for (const ItemRef& follower : item->followers) GiveAnswer(*follower, {});
    }
    for (const ItemRef& item : homeless) GiveAnswer(*item, {});
}

void PopupStack::Created()
{
    leavingPage = GameSceneEvent::onDidLeave.Subscribe([this] {
        const PageHandler* page = PageManager::CurrentPage();
        if (page && !page->KeepsWaitingPopups()) Drop([=](const PopupItem& item) { return item.page.Get() == page; });
    });
}

void PopupStack::LateUpdate()
{
    // Some went with their scene.
    Close(Find([](const PopupItem& item) { return item.isEnding || !item.popup; }), {}, Instance::Destroy);
    const auto due = std::ranges::stable_partition(awaitingPage, std::not_fn(HasPage));
    if (!due.empty()) {
        Items items(due.begin(), due.end());
        awaitingPage.erase(due.begin(), due.end());
        Queue(std::move(items));
    }
    answers.Step(0);
    Attention::front = {};
    if (Top() && Top()->popup) Attention::front = Top()->popup->GetNode();
}

ItemRef NewItem(const std::string& name, ScreenValue param, PopupManager::CloseCallback closeCallback)
{
    return std::make_shared<PopupItem>(name, std::move(param), std::move(closeCallback));
}

// Gives the answer to a routine that waits for it, an empty one when the callback goes without having been called.
struct Waiter {
    std::shared_ptr<std::optional<ScreenValue>> answer = std::make_shared<std::optional<ScreenValue>>();
    Waiter() = default;
    Waiter(const Waiter&) = delete;
    ~Waiter()
    {
        if (!*answer) answer->emplace();
    }
};

using Open = void (*)(const std::string&, ScreenValue, PopupManager::CloseCallback);
Task<ScreenValue> OpenAndWait(Open open, std::string popupName, ScreenValue param)
{
    auto waiter = std::make_shared<Waiter>();
    const auto answer = waiter->answer;
    open(popupName, std::move(param), [waiter](const ScreenValue& given) { *waiter->answer = given; });
    waiter = nullptr;
    while (!*answer) co_await answers.NextStep();
    co_return **answer;
}

}  // namespace

void PopupManager::Show(const std::string& popupName, ScreenValue param, CloseCallback closeCallback)
{
    Stack().Show(NewItem(popupName, std::move(param), std::move(closeCallback)));
}

void PopupManager::Queue(const std::string& popupName, ScreenValue param, CloseCallback closeCallback)
{
    if (!Stack().Load(popupName)) return;
    const ItemRef item = NewItem(popupName, std::move(param), std::move(closeCallback));
    item->page = PageManager::CurrentPage();
    Stack().Queue({item});
}

Task<ScreenValue> PopupManager::ShowAsync(std::string popupName, ScreenValue param)
{
    return OpenAndWait(Show, std::move(popupName), std::move(param));
}

Task<ScreenValue> PopupManager::QueueAsync(std::string popupName, ScreenValue param)
{
    return OpenAndWait(Queue, std::move(popupName), std::move(param));
}

Task<ScreenValue> PopupManager::ShowWhenFree(std::string popupName, ScreenValue param)
{
    while (IsChanging()) co_await NextFrame();
    co_return co_await ShowAsync(std::move(popupName), std::move(param));
}

void PopupManager::Withdraw(const std::string& popupName)
{
    Stack().Drop([&](const PopupItem& item) { return item.name == popupName; });
}

void PopupManager::Close(ScreenValue answer, Instance instance)
{
    Stack().Close(Stack().Top(), std::move(answer), instance);
}

void PopupManager::CloseWhenFree(PopupHandler& popup, ScreenValue answer)
{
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
    if (!IsChanging()) Stack().StartRoutine(Stack().CoCloseAll(std::move(answer), instance));
}

void PopupManager::CloseImmediate(ScreenValue answer, Instance instance)
{
    Stack().Close(Stack().Top(), std::move(answer), instance, Motion::Skip);
}

void PopupManager::CloseAllImmediate(ScreenValue answer, Instance instance)
{
    for (int count = GetPopupStackCount(); count > 0; --count) CloseImmediate(answer, instance);
}

void PopupManager::Clear()
{
    Stack().Clear();
}

PopupHandler* PopupManager::CurrentPopup()
{
    const ItemRef top = Stack().Top();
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
    if (Stack().popups.try_emplace(popupName, popup).second) return true;
    LogError("A popup of that name is there already: " + popupName);
    return false;
}

void PopupManager::Remove(const std::string& popupName)
{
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
