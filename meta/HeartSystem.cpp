/*
 * Keeps the player's lives in step with saved times. Once the wallet is loaded, a life still owed
 * for an abandoned level is taken, and a routine then grants a life for each full charge time that
 * has passed. Starting a level saves that a life is at stake, and finishing it settles that. The
 * wallet holds the counts, preferences hold the times, and the game data holds the playing flag
 * that outlives a closed game.
 */
#include "meta/HeartSystem.h"

#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Preferences.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "foundation/TovVersion.h"
#include "meta/ItemLog.h"
#include "meta/Wallet.h"
#include "meta/rewards/GiveRewards.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"
#include "platform/Profile.h"
#include "platform/net/ServerTime.h"

namespace quillow {
namespace {

const Registered<HeartSystem> registered("HeartSystem");

// Universal time, or "NONE". What can't be read counts as none, too.
class StoredTime {
public:
    explicit StoredTime(const char* key) : text(key, none) {}
    std::optional<DateTime> Get() const { return ReadDate(text.Get()); }
    void Set(std::optional<DateTime> time) const { text.Set(time ? ToText(*time) : none); }

private:
    static constexpr const char* none = "NONE";
    StringPref text;
};
const StoredTime refillStart("SAVE_HEARTTIME");     // None while lives are full.
const StoredTime levelStart("SAVE_PLAYHEARTTIME");  // Of a level that was begun with full lives.
// A time in the past means that unlimited lives are over; it need not be cleared.
const StoredTime infinityEnd("END_INFINITY_HEARTTIME");

// Rounds down below zero too: half a second past the end gives -1.
int64_t WholeSeconds(TimeSpan span)
{
    return std::chrono::floor<std::chrono::seconds>(span).count();
}

// Reads the saved flag, unlike isAtStake, which lasts only for the running game.
bool IsPlaying()
{
    DataRoot* data = Root::Data();
    return data && data->gamedata.Record().isPlaying;
}

void SetPlaying(DataRoot& data, bool isPlaying)
{
    data.gamedata.Record().isPlaying = isPlaying;
    data.gamedata.SaveContext();
}

// Before that version, the item was counted in another way.
bool KeptMinutes(const std::string& version)
{
    try {
        return SemanticVersion(version) >= SemanticVersion("22.0310.00");
    } catch (const std::logic_error&) {  // It is none, or too large.
        return false;
    }
}

void UseMinutes(int minutes)
{
    // Losses arrive here as well, as changes below 0. Passing over them keeps the removal below
    // from being converted again.
    if (minutes < 1) return;
    Wallet::Grant([&] {
        HeartSystem::AddInfinityHeart(minutes);
        Wallet::Use(ITEMNAME::INFINITY_HEART, minutes, "");
    });
    CoinwickLogger::InventoryLog(CoinwickStatus::USE, WHERE::MAINSCENE, ITEMNAME::INFINITY_HEART, minutes);
}

// The game ended while a life was at stake. The next one comes as if it had been lost when the level began.
void ChargeForLeftLevel(DataRoot& data)
{
    if (!data.gamedata.Record().isPlaying || HeartSystem::IsHeartCountEmpty()) return;
    Wallet::Grant([&] {
        Wallet::Use(ITEMNAME::HEART, 1, "gameover");
        // Begun with 5 lives at 10:00 and left, the level costs its life with the wait counted
        // from 10:00, so at 10:40 that life has already come back. With fewer than 5 at the
        // beginning a wait was already running, and it stays.
        if (levelStart.Get()) refillStart.Set(levelStart.Get());
        levelStart.Set({});
        SetPlaying(data, false);
    });
}

}  // namespace

void HeartSystem::Init()
{
    isAtStake = false;
    subscriptions = {
        Wallet::itemChangedCallback.Subscribe([](const InventoryItem& item, int change) {
            // Minutes that come before the wallet is valid are left for CoRefill to pick up.
            if (item.id == ITEMNAME::INFINITY_HEART && Wallet::IsValid()) UseMinutes(change);
        }),
        Wallet::loadingDoneCallback.Subscribe([this] { Begin(); }),
    };
}

void HeartSystem::Enabled()
{
    // Covers a wallet that was loaded before this component was enabled; otherwise the callback
    // starts the work.
    if (Wallet::IsValid()) Begin();
}

void HeartSystem::Begin()
{
    DataRoot* data = Root::Data();
    // A level in progress in this run is still to be settled by FinishLevel, so it must not be
    // charged here.
    if (data && !isAtStake && !PlatformContext::IsFirstSession()) ChargeForLeftLevel(*data);
    // Begin can run more than once; two refill loops must not work side by side.
    StopAllRoutines();
    StartRoutine(CoRefill());
}

Task<> HeartSystem::CoRefill()
{
    while (!Platform::IsInitialized()) co_await NextFrame();
    // No saved time may be compared or written before the clock has settled.
    co_await ServerTime::WaitUntilSettled();
    UseMinutes(Wallet::GetItemCount(ITEMNAME::INFINITY_HEART));  // A gift that was taken while the game was loading.
    while (true) {
        Refill();
        co_await Seconds(1, realTime);
    }
}

// Grants what is due since the saved start. With 2 lives, a start at 10:00 and a clock at 11:10,
// lives are due for 10:30 and 11:00. The start moves on to 11:00, not to 11:10, so the 10 minutes
// already waited still count.
void HeartSystem::Refill()
{
    // With no start left over, the next loss begins a full wait of its own.
    if (IsMax()) return refillStart.Set({});
    const DateTime now = ServerTime::GetServerTime();
    // A beginning that lies far ahead was saved under another clock: nobody waits for that.
    const auto start = refillStart.Get();
    if (!start || *start > now + chargeTime) {
        refillStart.Set(now);
        Preferences::Flush();
    }
    constexpr RewardOrigin byTime{.where = WHERE::MAINSCENE, .inWallet = "time", .placement = "heart_system"};
    for (DateTime next = *refillStart.Get() + chargeTime; next <= now && !IsMax(); next += chargeTime)
        GiveRewards({{ITEMNAME::HEART, 1}}, byTime,
                    [&] { refillStart.Set(IsMax() ? std::nullopt : std::optional(next)); });
}

int HeartSystem::RemainSecond()
{
    const auto start = IsMax() ? std::nullopt : refillStart.Get();
    const TimeSpan left = start ? *start + chargeTime - ServerTime::GetServerTime() : chargeTime;
    // A refill that is overdue shows 0 instead of a negative time.
    return int(std::max<int64_t>(WholeSeconds(left), 0) % 3600);
}

int HeartSystem::HeartCount()
{
    const int count = Wallet::GetItemCount(ITEMNAME::HEART);
    // Lets differences from the maximum work for an unlimited stock: nothing is missing and
    // nothing is above.
    return IsInfinite(count) ? MaxHeartCount : count;
}

bool HeartSystem::IsInfinityHeart()
{
    const auto end = infinityEnd.Get();
    return end && *end > ServerTime::GetServerTime();
}

void HeartSystem::AddInfinityHeart(int minutes)
{
    // Adds to a period that still runs: 10 minutes left and 30 gained make 40. After its end,
    // counting begins now.
    const DateTime start = IsInfinityHeart() ? *infinityEnd.Get() : ServerTime::GetServerTime();
    infinityEnd.Set(start + std::chrono::minutes(minutes));
}

std::string HeartSystem::GetHeartCount()
{
    return IsInfinityHeart() ? "--" : std::to_string(HeartCount());
}

std::string HeartSystem::GetHeartTime()
{
    const bool isInfinity = IsInfinityHeart();
    if (!isInfinity && IsMax()) return "MAX";
    // 1080 seconds read "18:00", and 3900 read "01:05:00".
    const int64_t left = isInfinity ? WholeSeconds(*infinityEnd.Get() - ServerTime::GetServerTime()) : RemainSecond();
    const std::string minutes = fmt::format("{:02}:{:02}", left / 60 % 60, left % 60);
    return left < 3600 ? minutes : fmt::format("{:02}:{}", left / 3600, minutes);
}

void HeartSystem::StartLevel(DataRoot& data)
{
    isAtStake = !IsInfinityHeart();
    if (!isAtStake) return;
    SetPlaying(data, true);
    // Only full lives have no wait running, so only then is the beginning needed for a later
    // charge.
    if (IsMax()) levelStart.Set(ServerTime::GetServerTime());
    // The times must be on disk before play, since the game may be closed without another chance
    // to save.
    Preferences::Flush();
}

// Takes a life only if the level ended at a cost and StartLevel had put one at stake. The result
// also stays false if the wallet could not take it.
bool HeartSystem::FinishLevel(DataRoot& data, LevelEnd end)
{
    bool hasCost = false;
    Wallet::Grant([&] {
        if (end == LevelEnd::CostsLife && isAtStake) hasCost = Wallet::Use(ITEMNAME::HEART, 1, WHERE::FAIL);
        // A wait that already runs goes on; losing a second life does not restart it.
        if (hasCost && !refillStart.Get()) refillStart.Set(ServerTime::GetServerTime());
        levelStart.Set({});
        SetPlaying(data, false);
    });
    isAtStake = false;
    return hasCost;
}

void HeartSystem::SendCustomLog(const std::string& level)
{
    const IntPref isSent("FIRST_HEART_POOR");
    if (isSent.IsSet()) return;
    isSent.Set(1);
    AnalyticsHelper::LogEvent("FirstHeartPoor", {level});
}

bool HeartSystem::IsAlarmMax()
{
    // During a level one life counts as lost already: 5 lives then are not enough, and the
    // notification is still set.
    return HeartCount() >= MaxHeartCount + (IsPlaying() ? 1 : 0);
}

// With 3 lives and 10 minutes to the next, this is (4 - 3) * 30 + 10 = 40 minutes ahead. During a
// level it is 70, since the life at stake has to come back too.
DateTime HeartSystem::GetHeartFullTime()
{
    const int target = IsPlaying() ? MaxHeartCount : MaxHeartCount - 1;  // The one that comes next has a clock.
    return ServerTime::GetServerTime() + (target - HeartCount()) * chargeTime + std::chrono::seconds(RemainSecond());
}

void HeartSystem::CheckInfinityHeartCount(bool isSyncReady)
{
    const int minutes = isSyncReady ? Wallet::GetItemCount(ITEMNAME::INFINITY_HEART) : 0;
    if (minutes < 1) return;
    Wallet::Grant([&] {
        // Minutes from a version before that limit, or from an unreadable one, are removed without
        // being added to the period.
        if (KeptMinutes(Profile::OldVersion())) AddInfinityHeart(minutes);
        Wallet::Use(ITEMNAME::INFINITY_HEART, minutes, "");
    });
}

void HeartSystem::UpdateMaxHeartCount()
{
    // A stock of 7 loses 2; an unlimited one counts as 5 and stays.
    if (HeartCount() > MaxHeartCount) Wallet::Use(ITEMNAME::HEART, HeartCount() - MaxHeartCount, "");
}

}  // namespace quillow
