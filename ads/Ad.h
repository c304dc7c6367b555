// The advertisements that the ad manager owns: at most one banner, one interstitial and one video.
#pragma once
#include <functional>
#include <span>
#include <string>

#include "engine/data/Fields.h"

namespace quillow {

enum class AdType { NONE, INTERSTITIAL, BANNER, VIDEO };
std::span<const ChoiceName> NamesOf(AdType);

// Of a banner. `None` is what the network likes best.
enum class AdSize { None, Banner, MediumRectangle, IABBanner, Leaderboard, SmartBanner, AdaptiveBanner };
std::span<const ChoiceName> NamesOf(AdSize);

enum class BannerEdge { Bottom, Top };  // Of the screen.

class Ad {
public:
    virtual ~Ad() = default;

    virtual bool IsLoadable() const = 0;  // Neither there nor on its way.
    virtual bool IsLoaded() const = 0;
    virtual void Load(std::function<void(bool isLoaded)> onLoaded = {}) = 0;
    virtual void Destroy() = 0;  // Nothing comes any more, until it is loaded again.
};

class Banner : public Ad {
public:
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual bool IsVisible() const = 0;
    virtual bool IsHidden() const = 0;
};

enum class AdEnd {
    Full,  // The reward was earned, or the network counted the impression.
    Early,
    ShowFailed,
    NotLoaded  // It had been, but the network has dropped it since.
};

// An interstitial or a rewarded video. Loads the next one by itself whenever one is over.
class FullScreenAd : public Ad {
public:
    virtual void Show(const std::string& zone, std::function<void()> onShown, std::function<void(AdEnd)> onEnd) = 0;
    virtual std::string GetNetworkAdapterName() const = 0;  // Who delivered it.
};

}  // namespace quillow
