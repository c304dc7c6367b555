#pragma once
#include <functional>

#include "ads/Ad.h"
#include "engine/scene/Component.h"

namespace quillow {

class Animator;
class Label;

// The bakery's own advertisement, over everything, which closes by itself at its end. Who leaves a rewarded film early
// is asked first; an interstitial may be left after some seconds. Its template plays the pictures. It stays until who
// plays it has heard of its end, and destroys it.
class AdFilm : public Component {
public:
    static AdFilm* Play(AdType type, std::function<void(bool isWatched)> onEnd);  // None without its template.

    void Describe(Fields& fields) override;

private:
    void Update() override;
    void OnClickClose();
    void SetAsking(bool on);
    void End(bool isWatched);

    Animator* film = nullptr;
    Label* secondsLeft = nullptr;
    Node *close = nullptr, *question = nullptr;
    float seconds = 12, secondsToClose = 5;

    AdType type = AdType::VIDEO;
    std::function<void(bool)> onEnd;
    double left = 0;  // Seconds of real time.
    bool isAsking = false;
};

}  // namespace quillow
