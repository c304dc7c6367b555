#pragma once
#include <functional>

#include "ads/AdNetwork.h"
#include "ads/IMediationHelper.h"

namespace quillow {

// Starts the ad network, and stands between it and the advertisements.
class AdMobMediationHelper : public IMediationHelper {
public:
    void Initialize() override;
    int GetBannerHeightInPixel(AdSize size) override;
    std::unique_ptr<Banner> MakeBanner(const AdConfiguration::Order& order, AdSize size, BannerEdge edge) override;
    std::unique_ptr<FullScreenAd> MakeFullScreenAd(const AdConfiguration::Order& order) override;

    // Asks the network for an advertisement, now or as soon as it has started. Its events come on the main thread, and
    // none after it was given back.
    using Item = std::shared_ptr<AdNetwork::Item>;
    static Item Load(const AdNetwork::Unit& unit, std::function<void(const AdEvent&)> listener);
    bool IsStarted() const { return *isStarted; }

    // Who delivered a loaded advertisement. This network has others behind it, which only it can name.
    static std::string NetworkName(const std::string& configured, const AdNetwork::Item& item);

    static void SetAdsMuted(bool isMuted) { AdNetwork::Get().SetMuted(isMuted); }

private:
    std::shared_ptr<bool> isStarted = std::make_shared<bool>(false);
};

}  // namespace quillow
