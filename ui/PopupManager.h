// Opens and closes popups by name, one above the other, each with others queued behind it.
//
//  PopupManager::Show("HeartStorePopup", HeartStorePopup::Param{...});
//  PopupManager::Queue("ExitPopup", {}, [](const ScreenValue& answer) { if (answer.Or(false)) Quit(); });
//  const ScreenValue answer = co_await PopupManager::QueueAsync("ContinuePopup", param);
//
// A popup is the template of its name, with a PopupHandler on its first object. One opens or closes at a time, and
// meanwhile the screen takes no touches: then `Show` is refused, a close is ignored and `Queue` waits. Where a popup
// may be open already, use `Queue`. What has to happen, whatever else moves, waits for its turn: `ShowWhenFree`, and
// the way in which a popup closes itself.
//
// What still waits when the page leaves ends with it, and nobody is called.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/scene/Routine.h"
#include "ui/PopupMemoryPolicy.h"
#include "ui/ScreenHandler.h"

namespace quillow {

class IGlobalPopupAnimation;

struct PopupEvent : ScreenEvents<PopupEvent> {};

class PopupManager {
public:
    using CloseCallback = std::function<void(const ScreenValue& answer)>;
    enum class Instance { Destroy, Keep };  // What becomes of a closed popup: the next opening makes a new one, or not.

    // On top of all others. The callback gets what the popup closes with, once it is gone.
    static void Show(const std::string& popupName, ScreenValue param = {}, CloseCallback closeCallback = {});
    // At once when no other is open, else after the one on top and those that wait behind it already.
    static void Queue(const std::string& popupName, ScreenValue param = {}, CloseCallback closeCallback = {});
    // The answer is empty when the popup could not be shown.
    static Task<ScreenValue> ShowAsync(std::string popupName, ScreenValue param = {});
    static Task<ScreenValue> QueueAsync(std::string popupName, ScreenValue param = {});
    static Task<ScreenValue> ShowWhenFree(std::string popupName, ScreenValue param = {});  // On top of all others.

    // --- The next in the queue follows, except where told. A popup closes itself with `PopupHandler::Close`.
    static void Close(ScreenValue answer = {}, Instance instance = Instance::Destroy);  // The one on top.
    static void CloseWhenFree(PopupHandler& popup, ScreenValue answer = {});            // Its first answer counts.
    static void CloseByName(const std::string& popupName, ScreenValue answer = {},
                            Instance instance = Instance::Destroy);
    static void CloseAll(ScreenValue answer = {}, Instance instance = Instance::Destroy);  // Queued ones in turn.
    // Without motion, and without those that wait behind.
    static void CloseImmediate(ScreenValue answer = {}, Instance instance = Instance::Keep);
    static void CloseAllImmediate(ScreenValue answer = {}, Instance instance = Instance::Destroy);
    static void Clear();  // All are gone at once, and all callbacks, also those of queued popups, get an empty answer.

    static PopupHandler* CurrentPopup();  // The one on top. Null when none is open.
    static int GetPopupStackCount();      // Open ones; those that wait don't count.
    static bool IsChanging();

    // --- Popups that are not made from templates, or are there already
    static bool Add(const std::string& popupName, PopupHandler& popup);  // False, with a log line: the name is taken.
    static void Remove(const std::string& popupName);
    static bool Contains(const std::string& popupName);  // Open or not.
    static int GetPopupCount();
    static void ClearPopups();

    // None at first.
    static std::shared_ptr<IGlobalPopupAnimation> GlobalAnimation();
    static void SetGlobalAnimation(std::shared_ptr<IGlobalPopupAnimation> animation);
    // Without one there are only the popups that were added.
    static std::shared_ptr<IPopupMemoryPolicy> MemoryPolicy();
    static void SetMemoryPolicy(std::shared_ptr<IPopupMemoryPolicy> policy);
};

}  // namespace quillow
