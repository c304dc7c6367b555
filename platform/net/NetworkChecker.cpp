/*
 * Runs one endless routine per watched address, which sends head requests and calls back when the
 * verdict changes. AddCheckerWithHttpHead starts it and keeps it in `checkers` under a new key,
 * and RemoveChecker stops it by that key.
 */
#include "platform/net/NetworkChecker.h"

#include <map>
#include <optional>

#include "engine/data/AtReset.h"
#include "engine/device/Device.h"
#include "engine/scene/GameLoop.h"
#include "foundation/TaskManager.h"
#include "platform/net/WebRequestHelper.h"
#include "platform/servers/MakerServers.h"

namespace quillow {
namespace {

constexpr double probeTimeout = 15;  // Seconds.

int lastKey = 0;
std::map<int, Routine> checkers;
const AtReset atReset([] { checkers.clear(); });

Task<> CheckRoutine(NetworkChecker::Watch watch, std::function<void(bool)> callback)
{
    // No verdict yet, so the first one is reported whichever it is.
    std::optional<bool> status;
    const auto report = [&](bool isReachable) {
        if (std::exchange(status, isReachable) != isReachable) callback(isReachable);
    };
    const bool isInsideGame = watch.address.starts_with(MakerServers::insideGame);
    int failures = 0;
    double left = 0;
    while (true) {
        co_await NextFrame();
        // An address inside the game needs the network only while AreFarAway says so.
        const bool needsNetwork = !isInsideGame || MakerServers::InsideGame().AreFarAway();
        if (needsNetwork && !Device::Get().facts.hasNetwork) {
            if (status != false) left = 0;  // The first probe after the network is back comes at once.
            report(false);
            continue;
        }
        left -= GameLoop::stepSeconds;
        if (left > 0) continue;
        const WebReply reply = co_await WebRequestHelper::Head(watch.address, probeTimeout);
        failures = reply.isNetworkError ? failures + 1 : 0;
        left = reply.isNetworkError ? watch.tryInterval : watch.reachableInterval;
        if (failures == 0) report(true);
        // Fewer failures change nothing: with a limit of 5, four leave the last verdict, the fifth
        // reports false, and one answer starts the count again.
        if (failures >= watch.maxTryCount) report(false);
    }
}

}  // namespace

int NetworkChecker::AddCheckerWithHttpHead(Watch watch, std::function<void(bool)> callback)
{
    // Keys begin at 1, so a caller can hold -1 for no checker.
    checkers[++lastKey] = TaskManager::StartRoutine(CheckRoutine(std::move(watch), std::move(callback)));
    return lastKey;
}

void NetworkChecker::RemoveChecker(int key)
{
    const auto found = checkers.find(key);
    if (found == checkers.end()) return;
    found->second.Stop();
    checkers.erase(found);
}

}  // namespace quillow
