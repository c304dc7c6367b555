#pragma once
#include "engine/data/AtReset.h"
#include "foundation/Item.h"
#include "meta/counters/OverlayStatusInfo.h"

namespace quillow {

// Lives: how many there are, and the time to the next one, or to the end of unlimited ones.
class HeartStatus : public OverlayStatusInfo {
public:
    HeartStatus() : OverlayStatusInfo(shared) {}

    void RestartToCountHeartTime();
    Task<> Move1HeartIntoStatus(Vector3 startPos, Vector3 startScale);
    Vector3 AnimEndPosition() const override;
    void Describe(Fields& fields) override;

private:
    void Enabled() override;
    void Disabled() override;
    void ReadWallet() override;
    Task<> CoShowLives();
    void ShowLives();
    void OnClickHeartPlus();

    static inline Kind shared{ITEMNAME::HEART, "HeartItem"};
    static inline const AtReset atReset{[] { shared.isDelayed = false; }};
    Label* heartTime = nullptr;
    Label* infinityTime = nullptr;
    Node* infinityHeart = nullptr;
    Routine showing;
    Subscription changing;
};

}  // namespace quillow
