/*
 * Keeps the number of rewards taken as seven flags, and reads it back as the unbroken run of ones
 * from day 0.
 */
#include "foundation/PrefFormatter.h"

#include <string>

#include "engine/data/Preferences.h"

namespace quillow {
namespace {

constexpr int days = 7;

std::string KeyOf(int day)
{
    return "Day7Reward" + std::to_string(day);
}

}  // namespace

int PrefFormatter::GetDay7RewardIndex()
{
    int day = 0;
    while (day < days && Preferences::GetInt(KeyOf(day)) == 1) ++day;
    return day;
}

void PrefFormatter::SetDay7Reward(int day7RewardIndex)
{
    // A 3 sets days 0 to 2 and clears 3 to 6.
    for (int day = 0; day < days; ++day) Preferences::SetInt(KeyOf(day), day < day7RewardIndex);
}

}  // namespace quillow
