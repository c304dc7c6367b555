#pragma once
#include "ads/AdMobMediationHelper.h"
#include "engine/data/Handle.h"
#include "engine/scene/Routine.h"

namespace quillow {

// An interstitial or a rewarded video of the network.
class AdMobFullScreenAd : public FullScreenAd, public Tracked {
public:
    AdMobFullScreenAd(const AdMobMediationHelper& helper, const AdConfiguration::Order& order);
    ~AdMobFullScreenAd() override { loading.Stop(); }

    bool IsLoadable() const override { return status == Status::None; }
    bool IsLoaded() const override { return status == Status::Loaded; }
    void Load(std::function<void(bool isLoaded)> onLoaded = {}) override;
    void Destroy() override;
    void Show(const std::string& zone, std::function<void()> onShown, std::function<void(AdEnd)> onEnd) override;
    std::string GetNetworkAdapterName() const override { return adapterName; }

private:
    enum class Status { None, Loading, Loaded, Show };

    bool IsVideo() const { return type == AdType::VIDEO; }
    Task<> CoLoad(double delay);
    void OnEvent(const AdEvent& event);
    void OnOpening();
    void End(AdEnd end);  // And loads the next one.
    void Log(const std::string& text) const;
    void Report(const std::string& step) const;

    const AdMobMediationHelper& helper;
    const AdType type;
    const std::string key, networkInConfig;
    AdMobMediationHelper::Item admob;
    Status status = Status::None;
    Routine loading;  // Also while it waits to try again.
    std::string adapterName = "unknown";
    std::function<void(bool)> onLoaded;

    // Of the current show.
    std::string targetZone;
    std::function<void()> onShown;
    std::function<void(AdEnd)> onEnd;
    double showInvokeTime = 0;  // By the real time.
    bool isEarned = false;      // The reward, or, for an interstitial, the impression.
    bool wasSilent = false;
};

}  // namespace quillow
