#pragma once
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
    void Describe(Fields& fields) override;

private:
    static int SetUpCurrentLevelIndexClampedByPlannerBuild();
    void OnClickPlay();

    Node* playBtn = nullptr;
    Particles* playBtnEffect = nullptr;
    LocalizationText* playText = nullptr;
    MainPageBannerHandler* bannerHandler = nullptr;
};

}  // namespace quillow
