// A player through a month. What the game gives is compared with a second book, which is kept from the promises alone.
#include <fmt/format.h>

#include <array>
#include <ctime>
#include <map>
#include <set>

#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/device/Device.h"
#include "foundation/Prefs.h"
#include "meta/banners/MainPageBannerHandler.h"
#include "meta/daily/DailyMission.h"
#include "meta/daily/DailyReward.h"
#include "meta/daily/DailySpin.h"
#include "meta/gifts/PostSystem.h"
#include "meta/gifts/WelcomeBack.h"
#include "meta/offers/PiggyBank.h"
#include "meta/rewards/RewardChestPopup.h"
#include "tests/FullDisk.h"
#include "tests/RunAndKill.h"
#include "tests/shell/SessionFixture.h"
#include "ui/PopupHandler.h"
#include "ui/PopupManager.h"

using namespace quillow;

namespace {

constexpr int64_t hour = 3600, day = 24 * hour;  // Seconds, as all times here.

// ---- The promises ----
using Goods = std::map<std::string, int>;  // With "minutes" of unlimited lives, and "posts" in the inbox.

// Designers decide how much it is; who gets it when, and how often, is written here.
Goods GoodsOf(const std::vector<Item>& items)
{
    Goods goods;
    // Items of the same name are added up. Unlimited lives are booked as minutes because they
    // lengthen a time instead of staying in the wallet.
    for (const auto& [name, count] : items) goods[name == "infinity_heart" ? "minutes" : name] += count;
    return goods;
}

// Gives the count of the first item of that name, or 0 if there is none.
int CountIn(const std::vector<Item>& items, const char* name)
{
    const auto found = std::ranges::find(items, name, &Item::itemName);
    return found == items.end() ? 0 : found->itemCount;
}

const std::vector<std::string> boosters = {"booster_colrow", "booster_bomb", "booster_pop"};
const std::vector<std::string> tools = {"item_drill", "item_row", "item_col", "item_shuffle"};

// The map is sorted, so equal goods give equal text. Comparing the texts instead of the maps makes
// a failed check readable.
std::string Names(const Goods& goods)
{
    std::string names;
    for (const auto& [item, count] : goods) names += fmt::format("{} {} ", count, item);
    return names;
}

// Adds two lots of goods and drops what comes to zero, so that 5 coins and -5 coins leave an empty
// map. Take needs this to tell that nothing was given.
Goods Sum(Goods goods, const Goods& others)
{
    for (const auto& [item, count] : others)
        if ((goods[item] += count) == 0) goods.erase(item);
    return goods;
}

struct Zone {
    const char* name;
    double hours;  // Ahead of universal time.
};
// In these names the sign is the reverse of the usual one: JST-9 is nine hours ahead of universal
// time, PST8 eight behind. None has summer time, so one fixed number of hours is enough for the
// book.
constexpr Zone zones[] = {{"UTC", 0}, {"JST-9", 9}, {"PST8", -8}, {"NPT-5:45", 5.75}};

// ---- The player ----
class Player : SessionFixture {
public:
    explicit Player(uint64_t seed) : chance(seed) { Wake(); }

    // Plays one session on each day that isn't skipped: start the game, compare it with the book,
    // answer the popups, then do missions, spins and levels. The book changes along the way, in
    // the methods that do these things.
    void LiveThrough(int days)
    {
        for (int today = 0; today < days; ++today) {
            CAPTURE(today);
            now = start + today * day + chance.Below(int(day));
            if (today > 0 && chance.Below(5) == 0) {
                // A gap lasts one to four days. If day 5 is skipped and 3 is drawn, days 5 to 8
                // are missed, which is enough for the gift of a returning player.
                today += chance.Below(4);  // Other things to do.
                continue;
            }
            zone = zones[chance.Below(std::size(zones))];
            isOnline = chance.Below(5) > 0;
            // The device's clock is wrong only while there is a network, from which the game can
            // learn the true time. Without one the book has to go by the device.
            clockError = isOnline && chance.Below(4) == 0 ? chance.Between(-400, 400) * day : 0;
            Wake();
            // Nothing may come or go between two sessions.
            CHECK(Names(Owned()) == Names(owned));
            VisitMainPage();
            if (isOnline && chance.Below(3) == 0) LoseNetwork();
            DoMissions();
            Spin();
            PlayLevels(chance.Between(3, 8));
            // This leaves without the quit command, and leftAt keeps its old value.
            if (chance.Below(4) == 0) continue;  // The battery is empty.
            Do("quit");
            // If three days have already passed and the welcome is still to come, the old time
            // stays, so that the gift remains due.
            if (!IsAway()) leftAt = now;
        }
        // Makes sure that the dice led far enough for the later popups and chests to be tested at
        // all.
        CHECK(giftCount >= 6);
        CHECK(cleared >= 40);
    }
    int deaths = 0;

private:
    // ---- Time ----
    int64_t LocalDay(int64_t time) const { return (time + int64_t(zone.hours * double(hour))) / day; }
    // Compares calendar days, not spans of 24 hours: at nine hours ahead, 14:59 and 15:01
    // universal time lie on different days. Both times are counted in the present zone, so a
    // journey can change the answer.
    bool IsNewDay(int64_t last) const { return LocalDay(now) > LocalDay(last); }
    // A leftAt of 0 means that no absence is being counted.
    bool IsAway() const { return leftAt > 0 && now - leftAt >= 3 * day; }
    // Playing moves the clock on. This takes the new time into the book, less the error of the
    // device, so that the book stays with the true time.
    void ReadClock()
    {
        const auto shown = DeviceClock::UniversalNow().time_since_epoch();
        now = std::chrono::duration_cast<std::chrono::seconds>(shown).count() - clockError;
    }

    void Wake()
    {
        setenv("TZ", zone.name, 1);
        // A changed TZ takes effect with this call, so it has to come before the game starts and
        // works out its days.
        tzset();
        // The seed comes from the book's time, so the game's own draws can be repeated together
        // with the player's.
        gameRandom.Seed(uint64_t(now));
        Start(fmt::format("clock {}\nwrong-clock {}\nnetwork {}",
                          ToText(DateTime(std::chrono::seconds(now)), exactDateForm), double(clockError) / double(hour),
                          isOnline ? "on" : "off"));
        Do("frames 2");
        if (Page() != "MainPage") Do("page MainPage\nframes 2");  // The first session begins with a level.
        Preferences::Flush();                                     // As with every pause.
        ReadClock();
        (void)IsLucky();
        // The book begins a new day of missions and spins when the game starts, not when midnight
        // passes during a session.
        if (IsNewDay(missionDay)) missionDay = now, missionStep = 0;
        if (IsNewDay(spinDay)) spinDay = now, spinStep = 0;
    }

    // The network goes and comes in the game, or is away when it starts.
    void LoseNetwork()
    {
        // The lives are set to zero for the time of the test, so that a life wrongly given for a
        // jump of the clock would be seen. They are returned afterwards, before the comparison
        // with the book.
        const int lives = Wallet::GetItemCount("heart");
        Wallet::Use("heart", lives, "test");
        Wallet::Save();
        const int64_t unlimited = UnlimitedUntil();
        const bool startsOffline = chance.Below(2);
        // A start without a network has no true time to correct by, so its clock is right.
        // Otherwise it is up to three hours slow.
        clockError = startsOffline ? 0 : chance.Between(-3, 0) * hour;
        gameRandom.Seed(uint64_t(now));
        Start(fmt::format("clock {}\nwrong-clock {}\nnetwork {}",
                          ToText(DateTime(std::chrono::seconds(now)), exactDateForm), double(clockError) / double(hour),
                          startsOffline ? "off" : "on"));
        Do("frames 300\nnetwork off\nframes 300\nnetwork on\nframes 120");
        ReadClock();
        CHECK(Wallet::GetItemCount("heart") == 0);
        // Unlimited lives that were still running must not be cut short when the network goes and
        // comes; two seconds are allowed for rounding.
        if (unlimited > now) CHECK(UnlimitedUntil() >= unlimited - 2);
        Wallet::Gain("heart", lives, "test");
        Wallet::Save();
        CHECK(Names(Owned()) == Names(owned));
        CHECK(Popup().empty());
        MainPageBannerHandler::UpdateAllEventIcons();  // As on the next visit: a start without a network hides some.
    }

    // ---- Gifts ----
    static int64_t UnlimitedUntil()
    {
        // A missing or unreadable date counts as 0, an end that has long passed.
        const auto end = ReadDate(Preferences::GetText("END_INFINITY_HEARTTIME"));
        return end ? std::chrono::duration_cast<std::chrono::seconds>(end->time_since_epoch()).count() : 0;
    }
    // Leaves out counts of zero, as Sum does, so that both sides can be compared. Posts are
    // counted without regard to what is in them, and unlimited lives are missing here because Take
    // measures them by their end.
    static Goods Owned()
    {
        Goods goods;
        for (const InventoryItem& item : Wallet::Inventory())
            if (item.count != 0) goods[item.id] = item.count;
        if (!PostSystem::Posts().empty()) goods["posts"] = int(PostSystem::Posts().size());
        return goods;
    }

    // Does what gives one of these. Sometimes the program dies over it: then all of it was given, or nothing. The first
    // time that a popup gives something, it dies right after.
    enum class End { Given, DiedBefore, DiedAfter };
    // Runs the commands, compares the goods before and after, and books the difference if it is
    // one of the promised lots. The caller moves its own step or date on unless the answer is
    // DiedBefore, in which case the same gift is still due.
    End Take(const std::string& commands, const std::vector<Goods>& promised)
    {
        const bool isFirst = givers.insert(Popup()).second;
        const bool dies = chance.Below(3) == 0 || isFirst, isFull = chance.Below(4) == 0 && !isFirst;
        // If the unlimited lives have already ended, new ones count from now. Without the maximum
        // the time since the old end would be taken for a gift.
        const int64_t unlimited = std::max(UnlimitedUntil(), now);
        const Goods before = owned;
        const auto work = [&] {
            std::optional<FullDisk> disk;
            // The disk is full for these commands alone: there is room again when the variable
            // goes out of scope.
            if (isFull) disk.emplace();
            Do(commands);
            // The first gift of a popup has to survive the death right after it, so its writing is
            // waited for.
            if (isFirst) Preferences::WaitForDisk();
        };
        if (dies) {
            ++deaths;
            // The largest number lets the commands run to their end before the program dies. A
            // number below 50 can stop it somewhere in between.
            RunAndKill(isFirst ? std::numeric_limits<int>::max() : chance.Below(50), work);
            Wake();
            (void)NextPopup(10);
        } else {
            work();
            if (Device::Get().PendingQuestion()) {
                Do("until QuestionBox\nframes 20\nkey back\nuntil gone QuestionBox");
                // The question may have caught the tap that was meant for the popup. The commands
                // are repeated only if nothing was given, as otherwise the gift would be taken
                // twice.
                if (Owned() == before && UnlimitedUntil() <= unlimited) Do(commands);  // It came under the finger.
            }
            Preferences::Flush();  // There is room again.
            ReadClock();
        }
        Goods change = Owned();
        // Takes away what was there before, item by item. Sum removes the zeros, so unchanged
        // goods leave nothing.
        for (const auto& [item, count] : before) change = Sum(change, {{item, -count}});
        // The end is rounded to whole minutes, as some seconds may have passed before the gift:
        // 3598 seconds are (3598 + 30) / 60 = 60 minutes.
        if (const int64_t seconds = UnlimitedUntil() - unlimited; seconds > 0)
            change["minutes"] = int((seconds + 30) / 60);
        CAPTURE(commands);
        // Having nothing is accepted only from a program that died, and not at the first gift of a
        // popup.
        if (dies && !isFirst && change.empty()) return End::DiedBefore;
        // What can't be written can't outlive the program, so a gift that is there after a death
        // on a full disk is an error.
        CHECK_FALSE((dies && isFull));
        REQUIRE_MESSAGE(std::ranges::find(promised, change) != promised.end(), Names(change));
        // The minutes were needed for the comparison, but Owned doesn't list them, so they must
        // not enter the book.
        change.erase("minutes");
        owned = Sum(owned, change);
        return dies ? End::DiedAfter : End::Given;
    }

    // ---- The main page ----
    enum class Door { Spin, Pig, Missions, Beginner, Lucky, Rating, HalfPig, FullPig };
    bool IsNew(Door door) const { return !known.contains(door); }

    // Opens a week after the first question and after each end, for a day.
    bool IsLucky()
    {
        // Asking also moves the dates on, which is why Wake asks without using the answer. Asked
        // first on day 0, it opens on day 7 and ends on day 8. The next week counts from the first
        // question after the end, not from the end itself.
        if (luckyEnd > 0 && now >= luckyEnd) luckyEnd = 0, luckyStart = now + 7 * day;
        if (luckyStart == 0) luckyStart = now + 7 * day;
        if (luckyEnd == 0 && now >= luckyStart) luckyEnd = now + day;
        return luckyEnd > 0;
    }
    std::string DueOffer()
    {
        if (cleared < 19) return "";
        // The two bundles exclude each other: while the lucky one is open the beginner's bundle is
        // not due, even if the lucky one has been seen.
        if (IsLucky()) return IsNew(Door::Lucky) ? "LuckyBundlePopup" : "";
        return IsNew(Door::Beginner) ? "BeginnersBundlePopup" : "";
    }
    bool AreMissionsNew() const { return isOnline && cleared >= 25 && missionStep < 3 && IsNew(Door::Missions); }
    std::string DueOnMainPage()
    {
        // The order of these lines is the order in which the popups must come. An answered one is
        // no longer due, so asking again gives the next.
        if (IsAway()) return "WelcomeBackPopup";
        if (isOnline && cleared >= 20 && giftCount < DailyReward::dayCount && IsNewDay(giftDay))
            return "DailyRewardPopup";
        if (cleared >= 30 && IsNew(Door::Spin)) return "DailySpinUnlockPopup";
        if (cleared >= 12 && IsNew(Door::Pig)) return "PiggyBankPopup";
        if (const std::string offer = DueOffer(); !offer.empty()) return offer;
        return AreMissionsNew() ? "DailyMissionPopup" : "";
    }

    // Steps frame by frame until a popup stands still in front, and gives its name, or an empty
    // text when the frames run out. ClearPopup is passed over, as the popups after a won level are
    // waited for while it is there.
    std::string NextPopup(int frames)
    {
        for (; frames > 0; --frames) {
            const PopupHandler* popup = PopupManager::CurrentPopup();
            if (popup && !PopupManager::IsChanging() && popup->GetNode().name != "ClearPopup")
                return popup->GetNode().name;
            Do("frames 1");
        }
        return "";
    }
    void VisitMainPage()
    {
        while (true) {
            const std::string due = DueOnMainPage();
            INFO("When a popup opens by itself is told in DueOnMainPage, what it gives in Answer");
            // Also holds when nothing is due: then no popup may open within the 40 frames.
            REQUIRE(NextPopup(40) == due);
            if (due.empty()) break;
            Answer(due);
        }
        const std::pair<const char*, bool> icons[] = {{"DailyMission", isOnline && cleared >= 25 && missionStep < 3},
                                                      {"PiggyBank", cleared >= 12},
                                                      {"DailySpin", cleared >= 30 && spinStep < 6},
                                                      {"LuckyBundle", IsLucky()},
                                                      {"BeginnersBundle", !IsLucky()}};
        for (const auto& [icon, isDue] : icons) CHECK_MESSAGE((SceneView::Find(icon) != nullptr) == isDue, icon);
    }
    void Answer(const std::string& popup)
    {
        if (popup == "WelcomeBackPopup") return TakeWelcome();
        if (popup == "DailyRewardPopup") return TakeGift();
        static const std::map<std::string, Door> doors = {
            {"DailySpinUnlockPopup", Door::Spin},  {"PiggyBankPopup", Door::Pig},
            {"DailyMissionPopup", Door::Missions}, {"BeginnersBundlePopup", Door::Beginner},
            {"LuckyBundlePopup", Door::Lucky},     {"HavingFunPopup", Door::Rating}};
        // These popups are seen once and closed without buying. An unexpected name makes at()
        // throw, so a new popup has to be entered in the table.
        known.insert(doors.at(popup));
        Do("key back\nuntil gone " + popup);
    }
    void TakeWelcome()
    {
        std::vector<Goods> promised;
        const int minutes = CountIn(WelcomeBack::GetRewardItems(), "infinity_heart");
        // Which booster it is remains open, so each of the three is a lot of its own. Below six
        // levels there are minutes only.
        for (const std::string& booster : boosters) promised.push_back({{"minutes", minutes}, {booster, 1}});
        if (cleared < 6) promised = {{{"minutes", minutes}}};
        const End end = Take("tap Claim\nframes 2", promised);
        // The absence is settled, and a new one counts from the next quit. After DiedBefore the
        // popup is due again, and VisitMainPage comes back to it.
        if (end != End::DiedBefore) leftAt = 0;
        if (end == End::Given) Do("until gone WelcomeBackPopup");
    }
    void TakeGift()
    {
        // The gift is given as the popup opens, without a tap, and the days are counted from one.
        // The tap on Claim further down merely closes it.
        const End end = Take("frames 60", {GoodsOf(DailyReward::GetCurrItem(giftCount + 1))});
        if (end == End::DiedBefore) return;
        ++giftCount;
        giftDay = now;
        if (end == End::Given) Do("frames 250\ntap Claim\nuntil gone DailyRewardPopup");
    }

    // ---- What is behind its icons ----
    void DoMissions()
    {
        while (isOnline && cleared >= 25 && missionStep < 3) {
            // The mission is fulfilled by writing its target as the count. The flush keeps that
            // even if the program dies while the reward is taken.
            Preferences::SetInt("DAILY_MISSION_COUNT", DailyMission::CurrMission()->value);
            Preferences::Flush();
            Do("tap Events/DailyMission\nuntil DailyMissionPopup\nframes 20");
            CHECK(DailyMission::Step() == missionStep);
            const End end = Take("tap Claim\nframes 2", {GoodsOf({DailyMission::GetRewardItem()})});
            if (end != End::DiedBefore) ++missionStep;
            if (end == End::Given) LeavePopups();
        }
    }
    void Spin()
    {
        // Mostly the player wants up to three spins for the day, and one time in ten all six. The
        // number is the step to reach, not a count of further spins.
        const int wanted = chance.Below(10) ? chance.Below(4) : 6;
        while (cleared >= 30 && spinStep < wanted) {
            CHECK((DailySpin::IsDailySpin() && DailySpin::Step() == spinStep));
            // The first spin of a day is free. The later ones cost coins, and the player stops
            // when he can't pay.
            const int price = spinStep > 0 ? DailySpin::GetCoinSpinPrice() : 0;
            if (Wallet::GetItemCount("coin") < price) return;
            std::vector<Goods> promised;
            // Any slot of the wheel may come up, so each is a promised lot, less the price. A slot
            // that gives just as many coins as it costs cancels out to nothing in Sum.
            for (const DailySpin::Slot& slot : DailySpin::GetRewardItemsList(spinStep))
                promised.push_back(Sum(GoodsOf(slot), {{"coin", -price}}));
            Do("tap Events/DailySpin\nuntil DailySpinPopup\nframes 75");
            const End end = Take(price > 0 ? "tap CoinSpin" : "tap Body/Spin", promised);
            if (end != End::DiedBefore) ++spinStep;
            if (end == End::Given) {
                Do("until Claim\nframes 20\ntap Claim\nuntil DailySpinPopup/Body/Close\nframes 20");
                LeavePopups();
            }
        }
    }
    void LeavePopups()
    {
        while (!NextPopup(20).empty()) Do("key back\nframes 5");
    }

    // ---- Levels ----
    void PlayLevels(int count)
    {
        for (; count > 0 && cleared < 100; --count) {
            // Most levels are merely marked as won. Those that lead to a chest, such as the tenth
            // and the twentieth, are always played, and the last of a session half the time.
            if (cleared != 9 && cleared % 20 != 19 && (count > 1 || chance.Below(2))) {
                SetCleared(cleared + 1);
                continue;
            }
            WinLevel();
            VisitMainPage();
            while (isChestWaiting) {  // The map has it, too.
                PopupManager::Show("RewardChestPopup", RewardChestPopup::Param{cleared - 1});
                // A death brings the player back to the main page, where popups may be due. If it
                // came before the chest was opened, the loop tries again.
                if (OpenChest() != End::Given) VisitMainPage();
            }
            DoMissions();
        }
    }
    // Played before, without a gain.
    void SetCleared(int count)
    {
        cleared = count;
        // Goes one level beyond the last one won, so that the next is unlocked, but not past index
        // 99.
        for (int i = 0; i <= std::min(count, 99); ++i) {
            LevelData& level = Root::Data()->levelData[size_t(i)];
            level.Record().isClear = i < count;
            level.Record().locked = false;
            level.SaveContext();
        }
        Preferences::Flush();
    }
    void WinLevel()
    {
        const int moves = chance.Below(30);
        // Asked before the level: the pig gets nothing for the win that introduces it.
        const bool fillsPig = !IsNew(Door::Pig);
        Do("page PlayPage\nlevel " + std::to_string(cleared + 1));
        LeavePopups();  // A new tool.
        Do(fmt::format("until settled\nmoves {}\nfulfil\nuntil ClearPopup", moves));
        ReadClock();
        ++cleared;
        if (fillsPig)
            pig = std::min(pig + PiggyBank::coinsOfClear + PiggyBank::coinsOfMove * moves, PiggyBank::piggyFull);
        // The coins just won may still be on their way into the pig, so both parts are added
        // before the sum is capped.
        CHECK(std::min(PiggyBank::PiggyBankCount() + PiggyBank::CollectCount(), PiggyBank::piggyFull) == pig);
        // From here on the order is the order in which the popups must come after a win. Each is
        // due by the book, and one that is out of turn fails in Meet.
        Meet(AreMissionsNew(), "DailyMissionPopup");
        Meet(cleared >= 12 && IsNew(Door::Pig), "PiggyBankPopup");
        // The pig speaks up twice, once at piggyMin and once when full. Both notices use the popup
        // that also introduces it, so they are told apart in the book here and not in Answer.
        const Door notice = IsNew(Door::HalfPig) ? Door::HalfPig : Door::FullPig;
        if (pig >= (notice == Door::HalfPig ? PiggyBank::piggyMin : PiggyBank::piggyFull) && IsNew(notice)) {
            Meet(true, "PiggyBankPopup");
            known.insert(notice);
        }
        if (cleared == 10 || cleared % 20 == 0) {
            REQUIRE(NextPopup(500) == "RewardChestPopup");
            // After a death the game has started on the main page, and the other popups of this
            // win don't follow.
            if (OpenChest() != End::Given) return;
        }
        const std::string offer = DueOffer();
        Meet(!offer.empty(), offer);
        Meet(cleared >= 40 && IsNew(Door::Rating), "HavingFunPopup");
        Do("until Next");
        CHECK(NextPopup(40) == "");
        Do("page MainPage\nframes 2");
    }
    void Meet(bool isDue, const std::string& popup)
    {
        if (!isDue) return;
        REQUIRE(NextPopup(500) == popup);
        Answer(popup);
    }
    // A booster, coins and lives in the first one; two items and coins in the others.
    End OpenChest()
    {
        // Only the amounts of coins and lives are used from this draw. Which items the popup gives
        // is left open, and the list below holds every allowed choice.
        const std::vector<Item> drawn = RewardChestPopup::ChooseRewardItems(cleared - 1);
        const int coins = CountIn(drawn, "coin"), hearts = CountIn(drawn, "heart");
        std::vector<Goods> promised;
        std::vector<std::string> items = boosters;
        if (hasOpenedChest) items.insert(items.end(), tools.begin(), tools.end());
        for (const std::string& item : items) {
            if (!hasOpenedChest) promised.push_back({{item, 1}, {"coin", coins}, {"posts", hearts}});
            for (const std::string& other : items)
                if (hasOpenedChest && item != other) promised.push_back({{item, 1}, {other, 1}, {"coin", coins}});
        }
        Do("frames 60");
        const End end = Take("tap Root/Open\nframes 2", promised);
        // Tells PlayLevels that the chest still has to be opened.
        isChestWaiting = end == End::DiedBefore;
        if (end != End::DiedBefore) hasOpenedChest = true;
        if (end == End::Given) Do("frames 110\ntap Claim\nuntil gone RewardChestPopup");
        return end;
    }

    // The book opens with what a new game gives.
    Goods owned{{"coin", 1800}, {"heart", 5}};
    int giftCount = 0, pig = 0, missionStep = 0, spinStep = 0, cleared = 0;
    int64_t giftDay = 0, missionDay = 0, spinDay = 0;
    int64_t leftAt = 0, luckyStart = 0, luckyEnd = 0;
    bool hasOpenedChest = false, isChestWaiting = false;
    std::set<Door> known;
    std::set<std::string> givers;

    // The player's dice are separate from gameRandom, so what the game draws doesn't change what
    // the player decides.
    Random chance;
    static constexpr int64_t start = 1772409600;  // The second of March 2026.
    int64_t now = start;
    Zone zone = zones[0];
    int64_t clockError = 0;  // Of the device. Whoever is online still lives by the true time.
    bool isOnline = true;
};

}  // namespace

TEST_CASE(
    "through a month of gaps, journeys, dead networks, wrong clocks, full disks and dying programs the books agree")
{
    for (const uint64_t seed : {1}) {
        CAPTURE(seed);
        Player player(seed);
        player.LiveThrough(31);
        // Makes sure that the program really died often enough for the checks after a death to
        // mean something.
        CHECK(player.deaths > 10);
    }
}
