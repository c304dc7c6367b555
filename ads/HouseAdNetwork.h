#pragma once
#include "ads/AdNetwork.h"

namespace quillow {

// Our own network for machines that no other one serves: it shows a small film of the bakery. Everything happens as
// late, in the same order and on another thread, as with a real one.
class HouseAdNetwork : public AdNetwork {
public:
    // For developers and tests.
    enum class Mood {
        Good,
        NoFill,  // Nothing to show.
        Broken   // What was loaded cannot be shown.
    };
    static inline Mood mood = Mood::Good;
    static inline double loadSeconds = 1.5;

    void Start(std::function<void(std::vector<Adapter>)> onStarted) override;
    std::unique_ptr<Item> Make(const Unit& unit, std::function<void(const AdEvent&)> listener) override;
    int GetBannerHeight(AdSize size) override;
    void SetMuted(bool) override {}  // The films are silent.
};

}  // namespace quillow
