#pragma once
#include <span>
#include <string_view>

#include "board/BlockTypes.h"
#include "foundation/DataRoot.h"

namespace quillow {

// A tool of the item bar, or a start booster: what others call it, its price, and when the player gets it.
struct Tool {
    static constexpr int boosterLevel = 7;  // From which boosters can be used, as players count.

    static const Tool& Of(UseItem item);
    static const Tool* Find(std::string_view id);  // Null: it is none.
    static std::span<const Tool> All();

    bool IsUnlocked(DataRoot& data) const { return data.tutorialdata.Record().*unlocked; }
    int UnlockLevel(const DataRoot* data) const;  // As players count. Without data it is the usual one.

    UseItem item;
    const char *id, *name;  // In the wallet, and in the tables of texts.
    int price;              // Of three.
    bool TutorialRecord::* unlocked;
    int ItemUnlockLevel::* level = nullptr;  // None: a booster.
};

}  // namespace quillow
