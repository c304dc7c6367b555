// Which advertisements the game has, and where and how often interstitials may come.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "ads/Ad.h"
#include "engine/data/Event.h"

namespace quillow {

class Fields;

// A place of the game that may show an interstitial when the player comes or goes.
struct InterstitialZone {
    enum class WHEN { NONE, IN, OUT };

    std::string Name;
    WHEN When = WHEN::NONE;
    int Interval = 0;  // More than so many seconds must have passed since the last ad.

    void Describe(Fields& fields);
};
std::span<const ChoiceName> NamesOf(InterstitialZone::WHEN);

struct AdConfiguration {
    struct Order {
        std::string adNetwork;
        AdType adType = AdType::NONE;
        std::string primaryKey;  // Of the network. "none": not in use.
        std::vector<std::string> placementID;

        bool IsUsed() const;
        void Describe(Fields& fields);
    };

    std::vector<Order> order;  // Of several of one type, the last serves.
    std::string mediation, mediationKey;
    AdSize bannerSize = AdSize::None;
    std::vector<InterstitialZone> zoneList;
    // They were read: whoever listens may change them.
    static inline Event<std::vector<InterstitialZone>&> onUpdateZones;

    // That of the store for which the game was built, from "adconfig.STORE.json". None when it is unclear.
    static std::optional<AdConfiguration> GetConfig();
    static std::optional<AdConfiguration> LoadFromJson(const std::string& json, const std::string& name);

    const InterstitialZone* GetZoneByCondition(const std::string& zone, InterstitialZone::WHEN when) const;

private:
    void UpdateZoneList();
};

}  // namespace quillow
