/*
 * Declares the AdMob banner, whose answers about its state all come from one status. The helper is
 * kept by reference and must outlive the banner.
 */
#pragma once
#include "ads/AdMobMediationHelper.h"
#include "engine/scene/Routine.h"

namespace quillow {

// A banner of the network at the lower or upper edge of the screen.
class AdMobBannerImpl : public Banner {
public:
    AdMobBannerImpl(const AdMobMediationHelper& helper, const AdConfiguration::Order& order, AdSize size,
                    BannerEdge edge);
    // The waiting routine uses this object, so it must not run on after it.
    ~AdMobBannerImpl() override { loading.Stop(); }

    bool IsLoadable() const override { return status == Status::None; }
    // Relies on the order of Status: what comes after Loading, Hide included, has an ad.
    bool IsLoaded() const override { return status > Status::Loading; }
    bool IsVisible() const override { return status == Status::Show; }
    bool IsHidden() const override { return status == Status::Hide; }

    void Load(std::function<void(bool isLoaded)> onLoaded = {}) override;  // A failure is not tried again.
    void Show() override;
    void Hide() override;
    void Destroy() override;
    void Reload();

private:
    enum class Status { None, Loading, Loaded, Show, Hide };

    Task<> CoLoad();
    void OnEvent(const AdEvent& event);

    const AdMobMediationHelper& helper;
    const std::string key, networkInConfig;
    const AdSize size;
    const BannerEdge edge;
    // Empty until CoLoad has got past the wait for the helper, and again after Destroy.
    AdMobMediationHelper::Item admob;
    Status status = Status::None;
    Routine loading;
    std::string adapterName = "unknown";
    std::function<void(bool)> onLoaded;
};

}  // namespace quillow
