/*
 * Picks by weight, keeps dates, formats countdowns and moves reward icons for other features.
 * Dates go through the preferences as text: GetTime and SetTime convert them, and TimePref adds a
 * limit measured from getServerTime, a replaceable function that is shared by all callers. CoTimer
 * asks its caller for the time left on each round and redraws its label with GetLeftTimeString.
 */
#include "foundation/CommonFunc.h"

#include <fmt/format.h>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Label.h"
#include "foundation/Item.h"
#include "foundation/Root.h"

namespace quillow {

static const AtReset atReset([] { CommonFunc::getServerTime = DeviceClock::UniversalNow; });

// Adds up the weights until the sum reaches the drawn number. The ignored weight still counts:
// with 50, 30 and 20, index 1 ignored and 60 drawn, the sums are 50, 80 and 100, so index 2 is
// returned.
int CommonFunc::GetChanceIndex(const std::vector<float>& chanceValues, int ignoreIndex, float drawn)
{
    float sum = 0;
    for (int i = 0; i < std::ssize(chanceValues); ++i) {
        sum += chanceValues[i];
        if (sum >= drawn && i != ignoreIndex) return i;
    }
    return 0;
}

DateTime CommonFunc::GetTime(const std::string& key, Missing missing)
{
    const DateTime fallback = missing == Missing::IsNow ? getServerTime() : smallestDate;
    // A missing key is answered but not written, so TimePref::IsSet stays false.
    if (!Preferences::Has(key)) return std::chrono::floor<std::chrono::seconds>(fallback);
    if (const auto stored = ReadDate(Preferences::GetText(key))) return *stored;
    SetTime(key, fallback);
    return fallback;
}

void CommonFunc::SetTime(const std::string& key, DateTime time)
{
    Preferences::SetText(key, ToText(time));
}

DateTime TimePref::Get() const
{
    const DateTime stored = CommonFunc::GetTime(key, missing), latest = CommonFunc::getServerTime() + farthest;
    // With farthest at 30 minutes and the clock at 12:00, a stored 15:00 is replaced by 12:30.
    if (stored <= latest) return stored;
    LogWarning("The clock has jumped back: " + key + " lay too far ahead");
    Set();
    return latest;
}

std::string CommonFunc::GetLeftTimeString(TimeSpan left)
{
    const int64_t seconds = std::chrono::floor<std::chrono::seconds>(left).count();
    const int64_t days = seconds / 86400, hours = seconds / 3600 % 24;
    const std::string minutesAndSeconds = fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
    if (days > 0) return fmt::format("{}D {:02}:{}", days, hours, minutesAndSeconds);
    if (hours > 0) return fmt::format("{:02}:{}", hours, minutesAndSeconds);
    return minutesAndSeconds;
}

std::string CommonFunc::GetLeftTimeString(double totalSeconds)
{
    return GetLeftTimeString(SpanOfSeconds(totalSeconds));
}

Task<> CommonFunc::CoTimer(std::function<TimeSpan()> left, Handle<Label> label, std::function<void()> action)
{
    for (TimeSpan now = left(); now >= TimeSpan::zero(); now = left()) {
        if (label) label->text = GetLeftTimeString(now);
        // Wakes one tick after the shown second ends: 5.3 s left reads 00:05, and 0.3 s later just
        // under 5 s are left, which reads 00:04.
        const TimeSpan untilNextSecond = now % std::chrono::seconds(1) + TimeSpan(1);
        co_await Seconds(std::chrono::duration<double>(untilNextSecond).count());
        // Zero is passed in because a span just below it would be rounded down to -1 second. The
        // label is tested again, as it may have gone during the wait.
        if (label && left() < TimeSpan::zero()) label->text = GetLeftTimeString(TimeSpan::zero());
    }
    if (action) action();
}

std::string CommonFunc::GetItemText(const Item& item, Count count)
{
    const int c = item.itemCount;
    // The count is in minutes here: 45 gives 45m, 120 gives 2h.
    if (item.itemName == ITEMNAME::INFINITY_HEART) return c < 60 ? fmt::format("{}m", c) : fmt::format("{}h", c / 60);
    if (item.itemName == ITEMNAME::COIN || count == Count::Plain) return std::to_string(c);
    return c == 1 ? "" : fmt::format("x{}", c);
}

void CommonFunc::GainMove(Node& icon, Vector3 end, std::function<void()> action)
{
    Tweens::Complete(icon);
    // Shrinking starts at 0.5 s and takes 0.3 s, so it ends together with the flight at 0.8 s.
    Sequence()
        .Insert(0, ScaleTo(icon, 1.2f, 0.3).SetEase(Ease::Linear))
        .Insert(0.5, ScaleTo(icon, 0.5f, 0.3).SetEase(Ease::InQuad))
        .Insert(0, MoveTo(icon, end, 0.8).SetEase(Ease::InQuart))
        .SetTarget(icon)
        .OnComplete([&icon, action = std::move(action)] {
            // Hidden before the action runs, so an action that shows the icon again is not undone.
            icon.SetActive(false);
            if (action) action();
        });
}

void CommonFunc::GainEffect(Node& counter, std::function<void()> action)
{
    Tweens::Complete(counter);
    Sequence()
        .Append(ScaleTo(counter, 0.93f, 0.1).SetEase(Ease::OutQuad))
        .Append(ScaleTo(counter, 1, 0.1).SetEase(Ease::InSine))
        .SetTarget(counter);
    if (action) action();
}

bool CommonFunc::IsLastLevel(int lastLevelNumber)
{
    if (lastLevelNumber < 1) return true;  // Also when no levels could be read.
    DataRoot* data = Root::Data();
    // This test also keeps the range below within the list.
    if (!data || std::ssize(data->levelData) < lastLevelNumber) return false;
    return std::all_of(data->levelData.begin(), data->levelData.begin() + lastLevelNumber,
                       [](LevelData& level) { return level.Record().isClear; });
}

}  // namespace quillow
