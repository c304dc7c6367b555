#pragma once
#include "engine/draw/Particles.h"
#include "meta/counters/OverlayStatusInfo.h"
#include "meta/rewards/RewardAnimPopup.h"

namespace quillow {

// Icons of one kind of reward: they pop up in the middle of the screen and fly one after another into the counter.
class RewardAnimHandler : public Component {
public:
    // Where a single item goes without a counter, and what sparkles there.
    static inline Vector3 endPos;
    static inline Handle<Particles> particleSystem;

    void InitItemSprite(const std::string& sprite);
    Task<> ShowRewardAnim(RewardAnimPopup::RewardAnimType type, Handle<OverlayStatusInfo> statusInfo, int infoCount);
    void Describe(Fields& fields) override;

private:
    struct Flight {
        std::vector<Node*> icons;  // In the order in which they leave.
        double seconds;
        Handle<OverlayStatusInfo> counter;
        Vector3 end;  // Without a counter.
        std::function<void(int arrived)> onArrival;
    };

    void LayOut(RewardAnimPopup::RewardAnimType type, int count);
    Tween PopUp(double speed);
    Flight MakeFlight(RewardAnimPopup::RewardAnimType type, Handle<OverlayStatusInfo> counter, int count) const;
    Sequence Fly(Flight flight) const;
    void PlayTextAnim(int amount);
    bool IsUnlimitedLives() const;

    std::vector<Node*> items;
    Image* rays = nullptr;             // Behind the icons. They go with the last one.
    Label* statusCountText = nullptr;  // Rises above the icons.
    Label* textCount = nullptr;        // Stands below a single one.
    std::string spriteName;
    float startItemScale = 1;
    double statusMoveDuration = 1, statusDelayDuration = 0.15;  // Seconds.
    float textMoveDistance = 105;
    double textMoveDuration = 1.3, textFadeDuration = 0.3;
};

}  // namespace quillow
