/*
 * Keeps the one callback that waits for an advertisement to be ended, and a service for machines
 * without watchdogs. That service writes requests down and drops their callbacks, so a reservation
 * made with it stays until the reset.
 */
#include "ads/AdWatchdogs.h"

#include <fmt/format.h>

#include "engine/data/AtReset.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"

namespace quillow {
namespace {

std::function<void()> reserved;  // Until the killer has acted.
const AtReset atReset([] { reserved = nullptr; });

// This machine has no such watchdogs.
class RecordingAdWatchdogs : public AdWatchdogs {
    void Watch(int64_t milliseconds, std::function<void(const std::string*)>) override
    {
        ServiceRecord::Add(fmt::format("AdWatchdogs.Watch {}", milliseconds));
    }
    void Reserve(int64_t seconds, std::function<void()>) override
    {
        ServiceRecord::Add(fmt::format("AdWatchdogs.Reserve {}", seconds));
    }
};

}  // namespace

std::unique_ptr<AdWatchdogs> AdWatchdogs::MakeRecording()
{
    return std::make_unique<RecordingAdWatchdogs>();
}

void AdsKiller::ReserveKillAds(int waitSeconds, std::function<void()> onComplete)
{
    // A second request is refused and its callback dropped; the first goes on.
    if (reserved) return Debugger::Error("AdsKiller::ReserveKillAds - already reserved kill ads");
    Debugger::Verbose(fmt::format("----- AdsKiller::ReserveKillAds : {}", waitSeconds));
    reserved = std::move(onComplete);
    AdWatchdogs::Get().Reserve(waitSeconds, [] {
        Debugger::Verbose("----- AdsKiller::OnKillAdsCallback");
        TaskManager::ExecuteOnMainThread([] {
            // Emptied before the call, so that the callback may reserve again. After a reset there
            // is nothing left to call.
            if (const auto complete = std::exchange(reserved, nullptr)) complete();
        });
    });
}

}  // namespace quillow
