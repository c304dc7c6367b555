#pragma once
#include <functional>

#include "ads/Ad.h"
#include "engine/scene/Component.h"

namespace quillow {

class Animator;
class Label;

// The bakery's own advertisement, over everything. Who leaves a rewarded film early is asked first; an interstitial may
// be left after some seconds. Its template plays the pictures.
class AdFilm : public Component {
public:
    // `onWatched`: it was seen to the end, where it stays until the player closes it.
    static AdFilm& Play(AdType type, std::function<void()> onWatched, std::function<void()> onEnd);

    void Describe(Fields& fields) override;

private:
    void Update() override;
    void OnClickClose();
    void SetAsking(bool on);
    void End();

    Animator* film = nullptr;
    Label* secondsLeft = nullptr;
    Node *clock = nullptr, *close = nullptr, *question = nullptr;
    float rewardedSeconds = 12, interstitialSeconds = 5;

    AdType type = AdType::VIDEO;
    std::function<void()> onWatched, onEnd;
    double left = 0;  // Seconds of real time until the end, or until it may be left.
    bool isAsking = false;
};

}  // namespace quillow
