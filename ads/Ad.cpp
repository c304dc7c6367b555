#include "ads/Ad.h"

namespace quillow {

std::span<const ChoiceName> NamesOf(AdType)
{
    static constexpr ChoiceName names[] = {{"NONE", int(AdType::NONE)},
                                           {"INTERSTITIAL", int(AdType::INTERSTITIAL)},
                                           {"BANNER", int(AdType::BANNER)},
                                           {"VIDEO", int(AdType::VIDEO)}};
    return names;
}

std::span<const ChoiceName> NamesOf(AdSize)
{
    static constexpr ChoiceName names[] = {{"None", int(AdSize::None)},
                                           {"Banner", int(AdSize::Banner)},
                                           {"MediumRectangle", int(AdSize::MediumRectangle)},
                                           {"IABBanner", int(AdSize::IABBanner)},
                                           {"Leaderboard", int(AdSize::Leaderboard)},
                                           {"SmartBanner", int(AdSize::SmartBanner)},
                                           {"AdaptiveBanner", int(AdSize::AdaptiveBanner)}};
    return names;
}

}  // namespace quillow
