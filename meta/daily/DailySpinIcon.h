#pragma once
#include "meta/banners/BannerIcon.h"

namespace quillow {

class Image;
class Label;

// Leads to the wheel: first with the free spin, then with those for coins.
class DailySpinIcon : public IBannerIcon {
public:
    bool IsShowTime() override;
    void RefreshUI() override;
    void Describe(Fields& fields) override;

private:
    void Enabled() override { RefreshUI(); }
    void OnClick();

    Image* imageIcon = nullptr;
    Node* goTimer = nullptr;
    Label* textTime = nullptr;
    Routine timer;
};

}  // namespace quillow
