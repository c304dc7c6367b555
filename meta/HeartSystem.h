#pragma once
#include <string>

#include "engine/data/AtReset.h"
#include "engine/data/Event.h"
#include "foundation/DateTime.h"
#include "foundation/Singleton.h"

namespace quillow {

class DataRoot;

// Lives: the wallet counts them, this refills them by the trusted clock, knows when they are unlimited, and takes the
// one that a level costs. It stands in the game's scene; everything is called by the class.
class HeartSystem : public SingletonComponent<HeartSystem> {
public:
    static constexpr int MaxHeartCount = 5;
    static constexpr TimeSpan chargeTime = std::chrono::minutes(30);  // Of one life.

    static int HeartCount();
    static bool IsHeartCountEmpty() { return HeartCount() < 1; }
    static bool IsMax() { return HeartCount() >= MaxHeartCount; }
    static int LeftHeartSpace() { return std::max(HeartSpaceInWallet(), 0); }
    static int HeartSpaceInWallet() { return MaxHeartCount - HeartCount(); }  // Below 0 when there are more.

    static bool IsInfinityHeart();
    static bool HasHeart() { return !IsHeartCountEmpty() || IsInfinityHeart(); }  // For a level.
    // To be called inside `Wallet::Grant` when it is a reward. Minutes of the item "infinity_heart" come here by
    // themselves as soon as they are gained.
    static void AddInfinityHeart(int minutes);

    // ---- For counters ----
    static std::string GetHeartCount();  // "--" while they are unlimited.
    static std::string GetHeartTime();   // To the next life, or to the end of unlimited ones; "MAX" when full.
    static int RemainSecond();           // To the next life; the whole time while they are full.

    // ---- For the level's page ----
    // From its start a level puts a life at stake, unless they are unlimited. Whoever closes the game before the end
    // loses it at the next start.
    static void StartLevel(DataRoot& data);
    static bool IsLifeAtStake() { return isAtStake; }
    enum class LevelEnd { KeepsLife, CostsLife };
    static bool FinishLevel(DataRoot& data, LevelEnd end);  // True: it has cost one.
    static void SendCustomLog(const std::string& level);    // Of the first life that was ever lost.

    // ---- For the notification that lives are full ----
    static bool IsAlarmMax();            // It is not needed.
    static DateTime GetHeartFullTime();  // Universal time.

    // ---- For older wallets ----
    static void CheckInfinityHeartCount(bool isSyncReady);  // Minutes that still stand in the wallet.
    static void UpdateMaxHeartCount();                      // Takes away what is above the maximum. Does not save.

private:
    void Init() override;
    void Enabled() override;
    void Begin();
    Task<> CoRefill();
    static void Refill();

    static inline bool isAtStake = false;
    static inline const AtReset reset{[] { isAtStake = false; }};
    std::vector<Subscription> subscriptions;
};

}  // namespace quillow
