#pragma once
#include <vector>

#include "engine/data/Handle.h"
#include "engine/scene/Node.h"
#include "meta/banners/BannerIcon.h"

namespace quillow {

// One column of icons: the first four that are due.
class BannerIconHandler : public Component {
public:
    static constexpr int MAX_VISIBLE_BANNER_COUNT = 4;

    void SetBannersActive();
    int VisibleBannerCount() const;
    const std::vector<IBannerIcon*>& Icons() const { return icons; }

    void Describe(Fields& fields) override { fields.Optional("goEmptyIcon", goEmptyIcon); }

private:
    void Created() override { icons = GetNode().FindAllInChildren<IBannerIcon>(Inactive::Include); }

    std::vector<IBannerIcon*> icons;
    Node* goEmptyIcon = nullptr;  // Fills the end of a column of three or more. Null: nothing does.
};

// The icons of the main page. Whoever changed a feature refreshes its icon, wherever the player is:
//
//  MainPageBannerHandler::CheckToSetActive<DailySpinIcon>();
class MainPageBannerHandler : public Component {
public:
    static MainPageBannerHandler* Current() { return current.Get(); }  // None while another page is shown.

    template <class Icon>
    static void CheckToSetActive()
    {
        if (current) current->Check([](IBannerIcon& icon) { return dynamic_cast<Icon*>(&icon) != nullptr; });
    }
    static void UpdateAllEventIcons();

    // ---- For the home tab ----
    void SetEventBannersActive() { leftBanner->SetBannersActive(); }
    void SetBundleBannersActive() { rightBanner->SetBannersActive(); }
    void SetAllBannersActive();
    void AnimateBanners() { StartRoutine(CoAnimateBanners()); }  // As soon as no popup is open.

    void Describe(Fields& fields) override;

private:
    void Enabled() override { current = *this; }
    void Disabled() override { current = nullptr; }
    void Check(bool (*isMeant)(IBannerIcon&));
    std::vector<IBannerIcon*> Banners() const;
    Task<> CoAnimateBanners();

    static inline Handle<MainPageBannerHandler> current;
    BannerIconHandler* leftBanner = nullptr;   // Events,
    BannerIconHandler* rightBanner = nullptr;  // and offers.
};

}  // namespace quillow
