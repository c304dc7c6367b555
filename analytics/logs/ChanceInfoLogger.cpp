/*
 * Times one offer with a clock for each classification and sends a single record when it ends. The
 * clock of CHANCE runs from the constructor on, while the player decides. ChanceClassfication
 * stops it and starts the one of what was taken, and EndProcessWith stops the current clock and
 * sends.
 */
#include "analytics/logs/ChanceInfoLogger.h"

#include "analytics/logs/CoinwickLogger.h"

namespace quillow {

// Both tables are indexed by enum value, so their order has to follow Classification and How.
static constexpr const char* classificationTexts[] = {"reward", "interstitial", "chance", "usecoin"};
static constexpr const char* howTexts[] = {"none", "start_exposure", "event_exposure", "lack_of_coin", "icon_touch"};

ChanceInfoLogger::ChanceInfoLogger(std::string where, How how, bool isRepeat)
    : where(std::move(where)),
      how(how),
      isRepeat(isRepeat)
{
    ApplicationEventHelper::AddListener(*this);
    ClockOf(Classification::CHANCE).WorkOn();
}

void ChanceInfoLogger::ChanceClassfication(Classification classification, const std::string& newDetailLocation)
{
    if (isDone) return;
    ClockOf(Classification::CHANCE).Stop();
    currentState = classification;
    detailLocation = newDetailLocation;
    ClockOf(classification).WorkOn();
}

void ChanceInfoLogger::EndProcessWith(const std::string& userCondition)
{
    if (isDone) return;
    isDone = true;
    ClockOf(currentState).Stop();
    if (!IsChanceState() || !isRepeat) Send(userCondition);
}

void ChanceInfoLogger::OnAppPause(bool isPaused)
{
    // Being away stops the clock just while the player decides. Once the offer is taken it runs
    // on, so a video that pauses the game is counted in full.
    if (isDone || !IsChanceState()) return;
    isPaused ? ClockOf(currentState).Stop() : ClockOf(currentState).WorkOn();
}

// An interstitial is no offer: how it came about and how long it was thought over is left out.
void ChanceInfoLogger::Send(const std::string& userCondition)
{
    const bool isOffer = currentState != Classification::INTERSTITIAL;
    const auto ifOffer = [&](const std::string& text) { return isOffer ? text : ""; };
    // An offer that was never taken is a "fail", even if it ends with "success".
    const bool isSuccess = !IsChanceState() && userCondition == "success";
    // What is left out is sent as an empty text, so that the values after it keep their places.
    LogHelper::Log("Chanceinfo", {classificationTexts[size_t(currentState)], isSuccess ? "success" : "fail",
                                  ifOffer(howTexts[size_t(how)]), ifOffer(where), ifOffer(detailLocation),
                                  ifOffer(ClockOf(Classification::CHANCE).CalcTime()), isOffer ? "" : userCondition,
                                  IsChanceState() ? "" : ClockOf(currentState).CalcTime(), CoinwickStage::StageName(),
                                  customContent});
}

}  // namespace quillow
