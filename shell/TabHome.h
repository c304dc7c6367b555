#pragma once
#include "engine/data/Event.h"
#include "foundation/DateTime.h"
#include "ui/lists/TabSwiper.h"

namespace quillow {

class LocalizationText;
class MainPageBannerHandler;
class Particles;

// The bakery's street, with the button that leads to the next level.
class TabHome : public Tab {
public:
    TabType GetTabType() const override;
    Task<bool> OnDidLoad() override;
    void OnWillUnload() override;
    void OnDidUnload() override;
    void Describe(Fields& fields) override;

private:
    static int SetUpCurrentLevelIndexClampedByPlannerBuild();
    void OnClickPlay();
    void OnClickBaker();

    // What is due when the tab loads also opens while it is shown: with a new day, and for who comes back to the game.
    void OpenDue();
    void FollowDue();
    void StopFollowing();
    Task<> CoOpenDueWhenFree();

    Node* playBtn = nullptr;
    Particles* playBtnEffect = nullptr;
    LocalizationText* playText = nullptr;
    MainPageBannerHandler* bannerHandler = nullptr;
    Subscription resuming, changing;
    Routine opening;
    Tween hop;
    DateTime seenDay;  // On which all that was due has opened last.
};

}  // namespace quillow
