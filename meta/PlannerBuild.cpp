/*
 * Divides the row of levels into episodes by arithmetic, and stores for each episode whether its
 * chest was taken. The way from a level to its episode and the way back to the episode's first
 * level share one border, so both must change together. New lengths would also change the episode
 * numbers under which the chests are stored.
 */
#include "meta/PlannerBuild.h"

#include <algorithm>

#include "board/DudeDadovConstant.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"

namespace quillow {
namespace {

constexpr int shortPackages = 2, shortLength = 10, length = 20;
constexpr int changeLevel = shortPackages * shortLength;  // The first of the long ones.

IntPref RewardState(int levelIndex)
{
    // All levels of an episode share one entry: indices 0 to 9 lead to "Episode_Reward_State_0".
    return IntPref("Episode_Reward_State_" + std::to_string(PlannerBuild::GetPackageIndex(levelIndex)));
}

}  // namespace

int PlannerBuild::LastLevelNumber()
{
    DataRoot* data = Root::Data();
    const int all = data ? int(data->levelData.size()) : 0;
    const int planned = DudeDadovConstant::Instance().lastLevelNumber;
    // A plan below 1 sets no limit, and one beyond the data is cut to what there is.
    return planned < 1 ? all : std::min(planned, all);
}

int PlannerBuild::CurrentLevelNumber()
{
    DataRoot* data = Root::Data();
    return data ? data->LastLevel() + 1 : 0;
}

int PlannerBuild::PackageCount()
{
    const int levels = LastLevelNumber();
    // Rounds up among the short episodes and down among the long: 13 levels make 2, 45 make 2 + 25
    // / 20 = 3.
    if (levels < changeLevel) return (levels + shortLength - 1) / shortLength;
    return shortPackages + (levels - changeLevel) / length;
}

int PlannerBuild::GetPackageIndex(int levelIndex)
{
    return levelIndex < changeLevel ? levelIndex / shortLength : shortPackages + (levelIndex - changeLevel) / length;
}

int PlannerBuild::GetStartLevelIndex(int packageIndex)
{
    return packageIndex < shortPackages ? packageIndex * shortLength
                                        : changeLevel + (packageIndex - shortPackages) * length;
}

int PlannerBuild::GetLevelCount(int levelIndex)
{
    return levelIndex < changeLevel ? shortLength : length;
}

int PlannerBuild::GetClearCount(int levelIndex)
{
    DataRoot* data = Root::Data();
    if (!data) return 0;
    const int first = GetStartLevelIndex(GetPackageIndex(levelIndex));
    // The data may end within an episode.
    const int end = std::min(first + GetLevelCount(levelIndex), int(data->levelData.size()));
    int count = 0;
    for (int i = first; i < end; ++i) count += data->levelData[size_t(i)].Record().isClear;
    return count;
}

int PlannerBuild::GetPackageRewardState(int levelIndex)
{
    return RewardState(levelIndex).Get(0);
}

void PlannerBuild::SetPackageRewardState(int levelIndex, int value)
{
    RewardState(levelIndex).Set(value);
}

bool PlannerBuild::OpenPackageReward(int levelIndex)
{
    DataRoot* data = Root::Data();
    if (!data || levelIndex < 0 || levelIndex >= std::ssize(data->levelData)) return false;
    const int next = levelIndex + 1;
    // A level is the last if the next index starts an episode: after 19 comes 20, the start of
    // episode 2.
    const bool isLast = GetStartLevelIndex(GetPackageIndex(next)) == next;
    return isLast && data->levelData[size_t(levelIndex)].Record().isClear && GetPackageRewardState(levelIndex) == 0;
}

}  // namespace quillow
