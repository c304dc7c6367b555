/*
 * Chooses which icons the main page shows and starts the animations of those with news.
 * `MainPageBannerHandler` passes each request to its two columns, and `BannerIconHandler` lays out
 * a whole column at a time. The static calls go through `current`, which is set only while the
 * page is enabled, so elsewhere they do nothing.
 */
#include "meta/banners/MainPageBannerHandler.h"

#include <algorithm>

#include "meta/banners/EventIcon.h"
#include "ui/PageManager.h"
#include "ui/PopupManager.h"

namespace quillow {

static const Registered<BannerIconHandler> column("BannerIconHandler");
static const Registered<MainPageBannerHandler> registered("MainPageBannerHandler");

// Each is asked, even when the column is full.
void BannerIconHandler::SetBannersActive()
{
    int count = 0;
    for (IBannerIcon* icon : icons) {
        icon->GetNode().SetActive(false);  // Its countdown begins anew.
        // `IsShowTime` stands left of `&&` because the right side could cut it off. With five
        // icons due, the fifth is asked too but stays hidden.
        const bool isShown = icon->IsShowTime() && count < MAX_VISIBLE_BANNER_COUNT;
        icon->GetNode().SetActive(isShown);
        if (!isShown) continue;
        ++count;
        // Must follow `SetActive`: `EventIcon::RefreshUI` ignores an inactive icon.
        icon->RefreshUI();
    }
    if (goEmptyIcon) goEmptyIcon->SetActive(count > 2);
}

int BannerIconHandler::VisibleBannerCount() const
{
    return int(std::ranges::count_if(icons, [](IBannerIcon* icon) { return icon->GetNode().IsActive(); }));
}

void MainPageBannerHandler::Describe(Fields& fields)
{
    fields("leftBanner", leftBanner);
    fields("rightBanner", rightBanner);
}

void MainPageBannerHandler::SetAllBannersActive()
{
    SetEventBannersActive();
    SetBundleBannersActive();
}

void MainPageBannerHandler::UpdateAllEventIcons()
{
    if (current) current->SetEventBannersActive();
}

std::vector<IBannerIcon*> MainPageBannerHandler::Banners() const
{
    std::vector<IBannerIcon*> all = leftBanner->Icons();
    all.insert(all.end(), rightBanner->Icons().begin(), rightBanner->Icons().end());
    return all;
}

void MainPageBannerHandler::Check(bool (*isMeant)(IBannerIcon&))
{
    // One matching icon lays out its whole column again, since its coming or going can move
    // another across the limit of four.
    for (BannerIconHandler* column : {leftBanner, rightBanner})
        if (std::ranges::any_of(column->Icons(), [&](IBannerIcon* icon) { return isMeant(*icon); }))
            column->SetBannersActive();
}

Task<> MainPageBannerHandler::CoAnimateBanners()
{
    while (PageManager::IsChanging()) co_await NextFrame();  // Then popups come.
    co_await Frames(2);
    while (PopupManager::GetPopupStackCount() > 0 || PopupManager::IsChanging()) co_await NextFrame();
    co_await Frames(2);
    for (IBannerIcon* icon : Banners()) {
        auto* event = dynamic_cast<EventIcon*>(icon);
        // The routines are started and not awaited, so the icons play side by side.
        if (event && event->GetNode().IsActive() && event->IsAnimTime()) event->GainAnimation();
    }
}

}  // namespace quillow
