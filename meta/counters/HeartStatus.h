#pragma once
#include "foundation/DateTime.h"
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
    void TakeOut(const Item& reward) override;
    Task<> CoShowLives();
    void ShowLives();
    void OnClickHeartPlus();

    static inline Kind shared{"heart", "HeartItem"};
    static inline TimeSpan onItsWay{};  // Of unlimited lives.
    Label* heartTime = nullptr;
    Label* infinityTime = nullptr;
    Node* infinityHeart = nullptr;
    std::string shown;  // What was owned then.
    Routine showing;
    Subscription changing;
};

}  // namespace quillow
