// Changes from one full screen to another: `PageManager::Change("PlayPage", param)`.
#pragma once
#include <memory>
#include <string>

#include "ui/ScreenHandler.h"

namespace quillow {

class PageHandler;

struct GameSceneEvent : ScreenEvents<GameSceneEvent> {};

// Covers the old page and uncovers the new one. Each half gets its page, for those that cover only a part of it.
class IPageTransition {
public:
    virtual ~IPageTransition() = default;
    virtual Task<> TransitionIn(Handle<PageHandler> page) = 0;
    virtual Task<> TransitionOut(Handle<PageHandler> outPage) = 0;
};

class PageManager {
public:
    // Ignored while another change runs. Without a transition all is done when the call returns.
    static void Change(const std::string& name, ScreenValue param = {});
    static void ChangeImmediate(const std::string& name, ScreenValue param = {});

    static PageHandler* CurrentPage();  // Null before the first change.
    static bool IsChanging();
    static std::shared_ptr<IPageTransition> Transition();  // None at first.
    static void SetTransition(std::shared_ptr<IPageTransition> transition);
    static void Clear();  // The current page leaves, and none is current.

    static bool Add(const std::string& pageName, PageHandler& page);  // False, with a log line: the name is taken.
    static void Remove(const std::string& pageName);
    static int GetPageCount();
};

}  // namespace quillow
