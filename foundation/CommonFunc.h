// What many features share: stored dates, countdowns, weighted chance, and the motion of a reward.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/data/Handle.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/data/Vector.h"
#include "engine/scene/Routine.h"
#include "foundation/DateTime.h"

namespace quillow {

class Label;
class Node;
struct Item;

class CommonFunc {
public:
    // The trusted clock, in universal time. The server clock puts itself here at start.
    static inline std::function<DateTime()> getServerTime = DeviceClock::UniversalNow;

    // The weights are percentages; what is missing to 100 goes to the first, the share of the ignored one to the next.
    static int GetChanceIndex(const std::vector<float>& chanceValues, int ignoreIndex = -1,
                              float drawn = gameRandom.Between(0.0f, 100.0f));

    enum class Missing { IsNow, IsSmallestDate };
    static DateTime GetTime(const std::string& key, Missing missing = Missing::IsNow);  // Mends a text that is no date.
    static void SetTime(const std::string& key, DateTime time);

    static std::string GetLeftTimeString(TimeSpan left);  // "04:05", "01:02:05" or "1D 01:01:01".
    static std::string GetLeftTimeString(double totalSeconds);

    // Counts down, in the label if there is one, and acts a second after 0. Asks for the time left again and again:
    // clocks can jump, and phones sleep.
    static Task<> CoTimer(std::function<TimeSpan()> left, Handle<Label> label, std::function<void()> action = {});

    enum class Count { Plain, AsFactor };  // "3", or "x3" and nothing for a single one.
    static std::string GetItemText(const Item& item, Count count = Count::Plain);

    // Flies an icon to its counter, then hides it and acts.
    static void GainMove(Node& icon, Vector3 end, std::function<void()> action = {});
    static void GainEffect(Node& counter, std::function<void()> action = {});  // Pulses it, and acts at once.

    static bool IsLastLevel(int lastLevelNumber);  // All levels of the plan, up to that number, are cleared.
};

// A saved moment of the trusted clock, this far ahead at most. One that lies further ahead was saved while that clock
// was wrong: nobody waits for it.
class TimePref {
public:
    explicit TimePref(std::string key, TimeSpan farthest = {}, CommonFunc::Missing missing = CommonFunc::Missing::IsNow)
        : key(std::move(key)),
          farthest(farthest),
          missing(missing)
    {
    }
    DateTime Get() const;
    TimeSpan Left() const { return Get() - CommonFunc::getServerTime(); }  // Below 0 once it has passed.
    void Set(TimeSpan fromNow) const { CommonFunc::SetTime(key, CommonFunc::getServerTime() + fromNow); }
    void Set() const { Set(farthest); }
    bool IsSet() const { return Preferences::Has(key); }
    void Delete() const { Preferences::Delete(key); }

private:
    std::string key;
    TimeSpan farthest;
    CommonFunc::Missing missing;
};

}  // namespace quillow
