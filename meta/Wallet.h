#pragma once
#include <deque>
#include <functional>
#include <string>
#include <string_view>

#include "engine/data/Event.h"
#include "meta/CoinwickScriptable.h"

namespace quillow {

// What the player owns, by the ids of the catalogue: "coin", "heart", "item_drill" and so on.
class Wallet {
public:
    // The one way to give; for rewards, `GiveRewards` (meta/rewards/GiveRewards.h) does it. What is earned and the mark
    // that it was given are saved in the same flush, whatever else `give` calls: a program that dies keeps both or
    // neither. False: not on the disk yet, the next saving tries again.
    //
    //     Wallet::Grant([&] {
    //         Wallet::Gain("coin", 100, "daily_reward");
    //         nextDay.Set(tomorrow);
    //     });
    static bool Grant(const std::function<void()>& give);

    static int GetItemCount(std::string_view id);          // `IsInfinite` knows which of them are unlimited.
    static bool Has(std::string_view id, int count = 1);   // To pay with; unlimited is always enough.
    static const InventoryItem* Get(std::string_view id);  // Null: the player never had any.

    // These change memory only. `where` tells analytics the place.
    static void Gain(std::string_view id, int count, std::string_view where);
    static void Gain(const ShopItem& bundle, std::string_view where);
    // False: there is none. Takes what is there when that is less, so compare with the price first.
    static bool Use(std::string_view id, int count, std::string_view where);
    static bool Save();

    // Raised inside each change, with what was added or taken.
    static inline Event<const InventoryItem&, int> itemChangedCallback;
    static inline Event<> loadingDoneCallback;

    static bool IsValid();  // There is a wallet, and it was loaded.
    static const std::deque<InventoryItem>& Inventory();

    // ---- For the start and for developers ----
    static void Open();    // As it was saved. One that was open before is saved first.
    static void Forget();  // As if the program had died. For tests.
    enum class Changes { Raise, Hide };
    static bool LoadFromJson(const std::string& json, Changes changes);
    static std::string ToJson();                                         // Such as ["coin", 1800, "heart", 5]
    static void MigrationFromBalanceToInventory(const std::string& id);  // From the days of a single currency.
};

}  // namespace quillow
