#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "play_page/ReadyParams.h"

namespace quillow {

class BoosterSlot;

// The start boosters of a popup before a level, and the way from its play button into the level.
// One that was won by a video is chosen in each of these popups until a level is played with it.
class BoosterRootPartsHandler : public Component {
public:
    void Open(const ReadyParams& opened);
    static bool IsUnlocked();
    static bool IsRewardBoosterLeft();
    void EarnVideoBoosterItem(int slot, const std::string& where);

    ReadyResult GetResult(bool isPlay) const { return {isPlay, boosters}; }
    // None: the player needs a life first, and the way to one was opened. `where` is the place in logs.
    Task<std::optional<ReadyResult>> CoPlay(std::string where);

    void Describe(Fields& fields) override;

private:
    void OnClickBooster(size_t slot);
    Task<> CoBuy(size_t slot);
    void SelectWaitingBooster();
    void ShowBoosters();

    Subscription changing;
    ReadyParams param;
    StartBoosters boosters;

    Node* selectBoosterDesc = nullptr;
    std::vector<BoosterSlot*> items;
};

}  // namespace quillow
