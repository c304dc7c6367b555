#pragma once
#include <algorithm>
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "foundation/ScreenLock.h"
#include "ui/PopupManager.h"
#include "ui/ScreenChange.h"

namespace quillow {

class PopupHandler;

// One opening of a popup, from the request to the answer.
struct PopupItem {
    std::string name;
    ScreenValue param;
    PopupManager::CloseCallback closeCallback;
    std::deque<std::shared_ptr<PopupItem>> followers = {};  // They wait until it closes.

    Handle<PopupHandler> popup = {};  // Once its turn has come.
    ScreenValue answer = {};
    PopupManager::Instance instance = PopupManager::Instance::Destroy;
    int number = 0;         // Counts the popups that opened.
    bool isEnding = false;  // The popup has answered, and leaves as soon as no other one moves.
    bool isOver = false;    // It has left the screen.
};

// Behind `PopupManager`: the popups that are open, one above the other, and those that wait.
class PopupStack : public Component {
public:
    using ItemRef = std::shared_ptr<PopupItem>;
    using Items = std::deque<ItemRef>;
    using Instance = PopupManager::Instance;
    enum class Motion { Play, Skip };

    PopupHandler* Load(const std::string& name);
    void Show(const ItemRef& item);
    void Queue(Items items);
    void Close(ItemRef item, ScreenValue answer, Instance instance, Motion motion = Motion::Play);
    void CloseWhenFree(const ItemRef& item, ScreenValue answer);
    Task<> CoCloseAll(ScreenValue answer, Instance instance);
    void Clear();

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
    static inline Clock answers;  // Moves on once a frame, when all closes of the frame are done.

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
    int openedCount = 0;
    int leftPages = 0;
    Subscription leavingPage;
};

}  // namespace quillow
