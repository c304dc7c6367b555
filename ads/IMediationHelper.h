/*
 * Hides the network from those who ask for advertisements: they get banners and full-screen ads as
 * their own, and may learn a banner's height beforehand.
 */
#pragma once
#include <memory>

#include "ads/AdConfiguration.h"

namespace quillow {

// Makes the advertisements of one network.
class IMediationHelper {
public:
    virtual ~IMediationHelper() = default;
    virtual void Initialize() = 0;
    virtual int GetBannerHeightInPixel(AdSize size) = 0;
    virtual std::unique_ptr<Banner> MakeBanner(const AdConfiguration::Order& order, AdSize size, BannerEdge edge) = 0;
    virtual std::unique_ptr<FullScreenAd> MakeFullScreenAd(const AdConfiguration::Order& order) = 0;
};

}  // namespace quillow
