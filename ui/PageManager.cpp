/*
 * Changes from one page to another in a routine on one shared component. Start refuses unknown
 * names and requests during a change; CoChange then takes the old page through its leave hooks,
 * makes the new one current and takes it through its enter hooks, with half a transition between
 * each pair if wanted. After each wait it checks that it is still the running change. Clear ends
 * everything at once, without transitions.
 */
#include "ui/PageManager.h"

#include "foundation/ScreenLock.h"
#include "foundation/Singleton.h"
#include "ui/EscapeButtonHandler.h"
#include "ui/PageHandler.h"
#include "ui/ScreenChange.h"
#include "ui/ScreenParent.h"

namespace quillow {
namespace {

const Registered<ScreenParent<PageHandler, PageManager>> pageParent("PageParent");

class PageChanger : public Component {
public:
    std::map<std::string, Handle<PageHandler>> pages;
    Handle<PageHandler> current;
    std::shared_ptr<IPageTransition> transition;
    int change = 0;  // The one that runs; 0 for none.

    Task<> CoChange(Handle<PageHandler> next, ScreenValue param, bool hasTransition);

private:
    using Half = Task<> (IPageTransition::*)(Handle<PageHandler> page);
    Task<> Play(Half half, Handle<PageHandler> page);
};

PageChanger& Pages()
{
    return OnlyOne<PageChanger>();
}

Task<> PageChanger::CoChange(Handle<PageHandler> next, ScreenValue param, bool hasTransition)
{
    const ScreenChange<ScreenLock> lock(change);
    if (const Handle<PageHandler> old = current) {
        TellScreen(old.Get(), &ScreenHandler::OnWillLeave, GameSceneEvent::onWillLeave);
        if (hasTransition) co_await Play(&IPageTransition::TransitionOut, old);
        // The change may have been called off during the wait, and then the pages are no longer
        // its business.
        if (!lock.IsRunning()) co_return;
        TellScreen(old.Get(), &ScreenHandler::OnDidLeave, GameSceneEvent::onDidLeave);
        // The old page may have been destroyed during the transition.
        if (old) old->Hide();
        EscapeButtonHandler::RemoveListener(old.Get());
    }
    // Set before the hooks, so that CurrentPage() already gives the new page in OnWillEnter.
    current = next;
    if (next) next->Show();
    TellScreen(next.Get(), &ScreenHandler::OnWillEnter, GameSceneEvent::onWillEnter, param);
    if (hasTransition) co_await Play(&IPageTransition::TransitionIn, next);
    if (!lock.IsRunning()) co_return;
    // Only now does the page hear the back key, and below any popup that is already listening.
    if (next) EscapeButtonHandler::InsertListener(*next.Get());
    TellScreen(next.Get(), &ScreenHandler::OnDidEnter, GameSceneEvent::onDidEnter, param);
}

Task<> PageChanger::Play(Half half, Handle<PageHandler> page)
{
    const auto playing = transition;  // It may be replaced meanwhile.
    // Without a transition set, the change goes on with no wait.
    if (playing) co_await Finished(StartRoutine((playing.get()->*half)(page)));
}

void Start(const std::string& name, ScreenValue param, bool hasTransition)
{
    // The request is dropped without a log line, not queued.
    if (Pages().change) return;
    const auto found = Pages().pages.find(name);
    if (found == Pages().pages.end() || !found->second) return LogError("There is no page of that name: " + name);
    Pages().StartRoutine(Pages().CoChange(found->second, std::move(param), hasTransition));
}

}  // namespace

void PageManager::Change(const std::string& name, ScreenValue param)
{
    Start(name, std::move(param), true);
}

void PageManager::ChangeImmediate(const std::string& name, ScreenValue param)
{
    Start(name, std::move(param), false);
}

PageHandler* PageManager::CurrentPage()
{
    return Pages().current.Get();
}

bool PageManager::IsChanging()
{
    return Pages().change != 0;
}

std::shared_ptr<IPageTransition> PageManager::Transition()
{
    return Pages().transition;
}

void PageManager::SetTransition(std::shared_ptr<IPageTransition> transition)
{
    Pages().transition = std::move(transition);
}

// A change that runs is called off, and lets go of its locks.
void PageManager::Clear()
{
    PageChanger& pages = Pages();
    // Stopped first, so that no routine goes on to set another page. The page then gets both leave
    // hooks in a row, but is neither hidden nor taken off the list.
    pages.StopAllRoutines();
    pages.change = 0;
    if (const auto old = pages.current) {
        TellScreen(old.Get(), &ScreenHandler::OnWillLeave, GameSceneEvent::onWillLeave);
        TellScreen(old.Get(), &ScreenHandler::OnDidLeave, GameSceneEvent::onDidLeave);
        EscapeButtonHandler::RemoveListener(old.Get());
        pages.current = {};
    }
}

bool PageManager::Add(const std::string& pageName, PageHandler& page)
{
    // On a taken name the earlier page stays in the list.
    if (Pages().pages.try_emplace(pageName, page).second) return true;
    LogError("A page of that name is there already: " + pageName);
    return false;
}

void PageManager::Remove(const std::string& pageName)
{
    Pages().pages.erase(pageName);
}

int PageManager::GetPageCount()
{
    return int(Pages().pages.size());
}

}  // namespace quillow
