/*
 * Holds the popups that features add by name and queues those that are due. The table of rows sets
 * their order, whatever the order of the Add calls. A popup whose name is not in the table is
 * never queued, but IsAnyEndingPlay still asks it.
 */
#include "meta/AutomaticPopups.h"

#include <map>
#include <vector>

#include "engine/data/AtReset.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

// In this order. Of those in one row only the first that is due.
const std::vector<std::vector<std::string>> order = {
    {"WelcomeBackPopup"},
    {"DailyRewardPopup"},
    {"DailySpinUnlockPopup"},
    {"PiggyBankPopup"},
    {"LuckyBundlePopup", "BeginnersBundlePopup"},
    {"DailyMissionPopup"},
};

std::map<std::string, AutomaticPopup> popups;
const AtReset atReset([] { popups.clear(); });

bool QueueIfDue(const std::string& name)
{
    // A name that nobody added counts as not due, so the next in its row gets its turn. isDue is
    // called untested and must be set.
    const auto found = popups.find(name);
    if (found == popups.end() || !found->second.isDue()) return false;
    const AutomaticPopup& popup = found->second;
    PopupManager::Queue(name, popup.onQueue ? popup.onQueue() : ScreenValue(), popup.onClose);
    return true;
}

}  // namespace

void AutomaticPopups::Add(const std::string& popupName, AutomaticPopup popup)
{
    popups[popupName] = std::move(popup);
}

void AutomaticPopups::QueueDue()
{
    // any_of stops at the first one queued: after LuckyBundlePopup, BeginnersBundlePopup isn't
    // even asked.
    for (const auto& row : order) (void)std::ranges::any_of(row, QueueIfDue);
}

bool AutomaticPopups::IsAnyEndingPlay()
{
    return std::ranges::any_of(popups,
                               [](const auto& popup) { return popup.second.endsPlay && popup.second.endsPlay(); });
}

}  // namespace quillow
