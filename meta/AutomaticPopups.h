#pragma once
#include <functional>
#include <string>

#include "ui/ScreenValue.h"

namespace quillow {

// A popup that the main page opens by itself.
struct AutomaticPopup {
    std::function<bool()> isDue{};
    // The others may be left out. What it is opened with, asked when it is queued.
    std::function<ScreenValue()> onQueue{};
    std::function<void(const ScreenValue& /*answer*/)> onClose{};
    // After a clear: whether the player is led to the main page for its sake.
    std::function<bool()> endsPlay{};
};

// All of them. A feature adds its own when the game starts, and has a place in the order that the .cpp file tells:
//
//  AutomaticPopups::Add("DailyRewardPopup", {.isDue = IsDailyRewardChance, .endsPlay = IsDailyRewardChance});
class AutomaticPopups {
public:
    static void Add(const std::string& popupName, AutomaticPopup popup);
    static void QueueDue();  // One opens when the last has closed.
    static bool IsAnyEndingPlay();
};

}  // namespace quillow
