#pragma once
#include <array>
#include <string>

#include "analytics/logs/LogHelper.h"
#include "platform/ApplicationEventHelper.h"

namespace quillow {

// What the player took the offer with.
enum class Classification { REWARD, INTERSTITIAL, CHANCE, USECOIN };

// How the offer came about.
enum class How { NONE, START_EXPOSURE, EVENT_EXPOSURE, LACK_OF_COIN, ICON_TOUCH };

// Follows one offer, such as a video for a life, from the moment it is shown, and tells once how it ended:
// "Chanceinfo".
class ChanceInfoLogger : public IApplicationEventListener {
public:
    // An offer that is shown again and again (`isRepeat`) is only told when it was taken.
    ChanceInfoLogger(std::string where, How how, bool isRepeat = false);

    // The player took the offer.
    void ChanceClassfication(Classification classification, const std::string& detailLocation);
    // It is over: "success" or what went wrong; empty when the screen just closes. Later calls do nothing.
    void EndProcessWith(const std::string& userCondition);

    bool IsChanceState() const { return currentState == Classification::CHANCE; }
    bool IsDoneTime() const { return isDone; }
    bool IsProcessing() const { return !isDone; }

    std::string customContent;

    void OnAppPause(bool isPaused) override;

private:
    ChanceClock& ClockOf(Classification classification) { return clocks[size_t(classification)]; }
    void Send(const std::string& userCondition);

    std::string where;
    How how;
    bool isRepeat;
    bool isDone = false;
    Classification currentState = Classification::CHANCE;
    std::string detailLocation;
    std::array<ChanceClock, 4> clocks;
};

}  // namespace quillow
