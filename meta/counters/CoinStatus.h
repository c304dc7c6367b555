/*
 * Declares the coin counter and a coin that flies by itself. Each `CoinStatus` hands the same
 * static `shared` to its base, which names the item to count and the pool its icons come from.
 */
#pragma once
#include "engine/data/AtReset.h"
#include "foundation/Item.h"
#include "meta/counters/OverlayStatusInfo.h"

namespace quillow {

class CoinStatus : public OverlayStatusInfo {
public:
    CoinStatus() : OverlayStatusInfo(shared) {}

    // Needs no counter at hand: those that are shown and count this key read `Wallet` again.
    static void ChangeCountTextByWallet() { OnChangedValueWhenAnimFinished.Raise(shared.storeKey); }
    void ShowTextAnimation(Vector3 startPos, const std::string& text) const;  // The text rises and fades.
    // Coins worth `totalAmount` fly here.
    Task<> Move1JewelIntoStatus(int totalAmount, Vector3 startPos, Vector3 startScale)
    {
        return Move(1, totalAmount, startPos, startScale);
    }
    Task<> Move5JewelIntoStatus(int totalAmount, Vector3 startPos, Vector3 startScale)
    {
        // Each landing adds a fifth: 100 coins count up in steps of 20.
        return Move(5, totalAmount, startPos, startScale);
    }
    static inline Event<> onClickStore;  // The player wants more.

    Vector3 AnimEndPosition() const override { return jewelPosition->Position(); }
    void Describe(Fields& fields) override;

private:
    Task<> Move(int icons, int totalAmount, Vector3 startPos, Vector3 startScale);

    static inline Kind shared{ITEMNAME::COIN, "CoinItem"};
    // `shared` outlives the counters, so a delay left on would otherwise carry over a reset.
    static inline const AtReset atReset{[] { shared.isDelayed = false; }};
    Node* jewelPosition = nullptr;
};

// A coin that flies somewhere once, and is gone.
class CoinHandler : public Component {
public:
    void SetData(Vector3 targetPosition, float destScale, int coinCount, std::function<void(int coinCount)> callback);
};

}  // namespace quillow
