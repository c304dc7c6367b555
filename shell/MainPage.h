#pragma once
#include "play_page/LevelProgress.h"
#include "ui/PageHandler.h"
#include "ui/lists/TabSwiper.h"

namespace quillow {

struct MainPageTabType {
    static inline const TabType Shop{0, "Shop"}, Home{1, "Home"}, Package{2, "Package"};
};

// Between the levels: the bakery's street with the next level, beside it the shop and the episodes.
class MainPage : public PageHandler {
public:
    static inline std::function<bool()> keepsTimeScale;  // Whether somebody else decides how fast the game runs.
    static inline int &customEasyRate = LevelProgress::customEasyRate, &customHardMode = LevelProgress::customHardMode;

    void Describe(Fields& fields) override;
    void OnWillEnter(const ScreenValue& param) override;
    void OnDidLeave() override;
    void OnEscape() override;

private:
    TabSwiper* tabSwiper = nullptr;
    Subscription wantingCoins;
};

}  // namespace quillow
