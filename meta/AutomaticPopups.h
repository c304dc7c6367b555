#pragma once
#include <functional>
#include <string>

#include "ui/ScreenValue.h"

namespace quillow {

// A popup that the main page opens by itself.
struct AutomaticPopup {
    std::function<bool()> isDue;
    std::function<ScreenValue()> onQueue;                        // Marks it as shown and gives what it is opened with.
    std::function<void(const ScreenValue& /*answer*/)> onClose;  // The last two may be left out.
    std::function<bool()> endsPlay;  // After a clear: the player is led to the main page for its sake.
};

// All of them. A feature adds its own when the game starts:
//
//  AutomaticPopups::Add("DailyRewardPopup", {.isDue = IsDailyRewardChance, .endsPlay = IsDailyRewardChance});
class AutomaticPopups {
public:
    static void Add(const std::string& popupName, AutomaticPopup popup);  // The order is told in the .cpp file.
    static void QueueDue();                                               // One opens when the last has closed.
    static bool IsAnyEndingPlay();
};

}  // namespace quillow
