#pragma once
#include "meta/banners/BannerIcon.h"

namespace quillow {

class Label;

// The icons of the offers beside the bakery. A tap opens the offer's popup.
class BeginnersBundleIcon : public IBannerIcon {
public:
    bool IsShowTime() override;
    void Describe(Fields& fields) override;
};

class LuckyBundleIcon : public IBannerIcon {
public:
    bool IsShowTime() override;
    void Describe(Fields& fields) override;
    static void CheckOffers();  // Of both icons: the other one hides while this is there.

private:
    void Enabled() override;

    Label* textTime = nullptr;
};

}  // namespace quillow
