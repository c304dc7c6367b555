/*
 * Checks when offers, gifts and popups are due by stopping the clock at chosen times, setting how
 * far the player has come, and asking the features' static functions. The features remember dates
 * and answers between calls, so the steps of a test build on each other and their order matters.
 * Where a test restarts, only what was saved counts afterwards. The last cases turn to levels: how
 * they divide into episodes and where the game ends.
 */
#include <doctest/doctest.h>

#include "board/DudeDadovConstant.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "foundation/CommonFunc.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "meta/PlannerBuild.h"
#include "meta/gifts/WelcomeBack.h"
#include "meta/offers/BeginnersBundle.h"
#include "meta/offers/DontGiveUp.h"
#include "meta/offers/LuckyBundle.h"
#include "meta/offers/PiggyBank.h"
#include "meta/prompts/FreeBoosterPopup.h"
#include "play_page/LevelProgress.h"
#include "tests/meta/WalletFixture.h"

using namespace quillow;
using namespace std::chrono_literals;

namespace {

constexpr auto day = 24h;

// The clock is global, so the destructor hands it an empty time and the next test does not inherit
// this one's.
struct Player : WalletPhone {
    Player()
    {
        At(0min);
        Root::SetPostfix("MASTER");
    }
    ~Player() { DeviceClock::Stop({}); }

    static void At(std::chrono::minutes sinceNoon) { DeviceClock::Stop(*ReadDate("01/05/2026 12:00:00") + sinceNoon); }
    // Puts the player on this level with those before it cleared: Reach(20) marks indexes 0 to 18
    // and unmarks the rest, so a test can also go back.
    static void Reach(int levelNumber)
    {
        auto& levels = Root::Data()->levelData;
        REQUIRE(std::ssize(levels) >= levelNumber);
        for (int i = 0; i < std::ssize(levels); ++i) levels[size_t(i)].Record().isClear = i < levelNumber - 1;
    }
};

}  // namespace

TEST_CASE_FIXTURE(Player, "the lucky bundle opens a week after the first question, for a day, and hides the other one")
{
    // The rows share one memory. The question at 0 starts the week, so the bundle is open from day
    // 7 until day 8. The question at day 30 finds the opening of day 15 over and starts another
    // week, up to day 37.
    const struct {
        std::chrono::minutes time;
        bool isLucky;
    } questions[] = {
        {0min, false},
        {7 * day - 1min, false},
        {7 * day, true},
        {8 * day - 1min, true},
        {8 * day, false},  // The next one is a week later.
        {15 * day - 1min, false},
        {15 * day, true},
        {30 * day, false},
        {37 * day - 1min, false},
        {37 * day, true},
    };
    for (const auto& [time, isLucky] : questions) {
        CAPTURE(time.count() / 1440.0);
        At(time);
        CHECK(LuckyBundle::IsLuckyBundle() == isLucky);
        CHECK(BeginnersBundle::IsBeginnersBundle() == !isLucky);
    }
    CHECK(LuckyBundle::GetLeftTime() == day);

    // A false result leaves the bundle open. A true one closes it at once, and the next week runs
    // from there: 37 + 7 = 44.
    LuckyBundle::SetResult(false);
    CHECK(LuckyBundle::IsLuckyBundle());
    LuckyBundle::SetResult(true);
    CHECK_FALSE(LuckyBundle::IsLuckyBundle());
    At(44 * day);
    CHECK(LuckyBundle::IsLuckyBundle());

    LuckyBundle::SetResult(true);
    BeginnersBundle::SetResult(true);
    CHECK_FALSE(BeginnersBundle::IsBeginnersBundle());
}

TEST_CASE_FIXTURE(Player, "nobody waits for dates of a clock that ran ahead")
{
    Reach(20);
    // The dates set here lie a year ahead, such as day 372 for the bundle. The questions at 0 have
    // to replace them by waits from the new time, so DontGiveUp is back after 15 minutes.
    At(365 * day);
    CHECK_FALSE(LuckyBundle::IsLuckyBundle());
    DontGiveUp::SetResult(false);
    At(0min);
    CHECK_FALSE(LuckyBundle::IsLuckyBundle());
    CHECK_FALSE(DontGiveUp::IsDontGiveUp());
    At(15min);
    CHECK(DontGiveUp::IsDontGiveUp());
    At(8 * day);
    CHECK(LuckyBundle::IsLuckyBundle());
    At(2 * day);  // While it was open.
    // Going back from day 8 to day 2 must not stretch the opening by six days: it ends at day 3,
    // one day after the new time.
    CHECK(LuckyBundle::GetLeftTime() >= day);
    CHECK(LuckyBundle::IsLuckyBundle());
    At(3 * day);
    CHECK_FALSE(LuckyBundle::IsLuckyBundle());
}

TEST_CASE_FIXTURE(Player, "the offers' popups open by themselves once, from level 20 on")
{
    Reach(19);
    CHECK_FALSE(BeginnersBundle::IsShowPopup());
    Reach(20);
    CHECK(BeginnersBundle::IsShowPopup());
    BeginnersBundle::ShowPopup();
    CHECK_FALSE(BeginnersBundle::IsShowPopup());
    At(7 * day);
    CHECK(LuckyBundle::IsShowPopup());
    LuckyBundle::ShowPopup();
    CHECK_FALSE(LuckyBundle::IsShowPopup());
    // The clock stays at day 7, where the lucky bundle is open, so the level alone decides about
    // the banner.
    Reach(6);
    CHECK_FALSE(LuckyBundle::IsShowBanner());
    Reach(7);
    CHECK(LuckyBundle::IsShowBanner());
}

TEST_CASE_FIXTURE(Player, "who gives up gets an offer, and is left alone for a while after the answer")
{
    Reach(18);
    CHECK_FALSE(DontGiveUp::IsDontGiveUp());
    Reach(19);
    CHECK(DontGiveUp::IsDontGiveUp());

    DontGiveUp::SetResult(false);
    At(14min);
    CHECK_FALSE(DontGiveUp::IsDontGiveUp());
    At(15min);
    CHECK(DontGiveUp::IsDontGiveUp());

    At(0min);
    DontGiveUp::SetResult(true);
    At(14min);
    CHECK_FALSE(DontGiveUp::IsDontGiveUp());
    // doctest runs the whole test once for each SUBCASE with a new Player, and both runs go on to
    // the checks at 179 and 180 minutes.
    SUBCASE("poor again")
    {
        Wallet::Gain("coin", 500, "test");
        At(20min);
        CHECK(DontGiveUp::IsDontGiveUp());
    }
    SUBCASE("still rich when asked")
    {
        Wallet::Gain("coin", 1000, "test");
        At(20min);
        CHECK_FALSE(DontGiveUp::IsDontGiveUp());
        // The coins are gone before 179 minutes, so it is the pause of the true answer that keeps
        // the offer away there, not his wealth.
        Wallet::Use("coin", 1000, "test");
    }
    At(179min);
    CHECK_FALSE(DontGiveUp::IsDontGiveUp());
    At(180min);
    CHECK(DontGiveUp::IsDontGiveUp());
}

TEST_CASE_FIXTURE(Player, "the pig takes coins up to its brim, and tells so once")
{
    using enum PiggyBank::STATE;
    Reach(12);
    CHECK(PiggyBank::State() == LOCK);
    Reach(13);
    CHECK(PiggyBank::State() == OPENED);
    PiggyBank::SetUnLock();
    CHECK(PiggyBank::State() == UNLOCK);

    // The argument is the number of moves left. A clear with none left still earns coinsOfClear,
    // hence two clears but seven moves in the sum below.
    PiggyBank::OnPiggyBank(7);
    PiggyBank::OnPiggyBank(0);
    Preferences::Flush();
    Restart();  // What was won before the player saw it fall into the pig is still there.
    const int won = 2 * PiggyBank::coinsOfClear + 7 * PiggyBank::coinsOfMove;
    CHECK(PiggyBank::CollectCount() == won);
    CHECK(PiggyBank::Collect() == won);
    CHECK(PiggyBank::Collect() == 0);
    CHECK(PiggyBank::PiggyBankCount() == won);

    PiggyBank::SetPiggyBankCount(PiggyBank::piggyMin - 1);
    CHECK_FALSE(PiggyBank::IsShowCanPurchasedPopup());
    PiggyBank::SetPiggyBankCount(PiggyBank::piggyMin);
    CHECK(PiggyBank::IsShowCanPurchasedPopup());
    PiggyBank::ShowCanPurchasedPopup();
    // Only 100 coins still fit. A clear with 30 moves left is worth at least that, and Collect
    // stops at piggyFull.
    PiggyBank::SetPiggyBankCount(PiggyBank::piggyFull - 100);
    PiggyBank::OnPiggyBank(30);
    PiggyBank::Collect();
    CHECK(PiggyBank::PiggyBankCount() == PiggyBank::piggyFull);
    CHECK(PiggyBank::IsShowFullPopup());
    PiggyBank::ShowFullPopup();

    // The pig is full again after Init, yet neither popup is due: the marks of having shown them
    // outlive Init.
    PiggyBank::Init();
    PiggyBank::SetPiggyBankCount(PiggyBank::piggyFull);
    CHECK_FALSE(PiggyBank::IsShowCanPurchasedPopup());
    CHECK_FALSE(PiggyBank::IsShowFullPopup());
}

TEST_CASE_FIXTURE(Player, "the coins of a first clear are saved with it")
{
    Reach(14);
    Root::Data()->currentLevel = &Root::Data()->levelData[13];
    // Both clears leave seven moves; they differ in whether the level was cleared before, and only
    // the first kind pays.
    LevelClear first, again;
    first.score.remainCount = again.score.remainCount = 7;
    again.before.isClear = true;
    LevelProgress progress;
    REQUIRE(progress.Open());
    progress.Win(first);
    CHECK(PiggyBank::CollectCount() == 0);  // The player has not heard of the pig.
    PiggyBank::SetUnLock();
    progress.Win(first);
    progress.Win(again);
    Preferences::Close();  // The program dies.
    Restart();
    CHECK(PiggyBank::CollectCount() == PiggyBank::coinsOfClear + 7 * PiggyBank::coinsOfMove);

    // Collect takes out what was waiting, so the animation asked for below can come only from the
    // new win.
    PiggyBank::SetPiggyBankCount(PiggyBank::piggyFull - 1);
    (void)PiggyBank::Collect();
    progress.Win(first);
    CHECK(PiggyBank::IsShowAnimation());  // They also fly to a full one.
}

TEST_CASE_FIXTURE(Player, "who was away for three days gets a gift, and more moves until the next clear")
{
    Reach(6);
    CHECK_FALSE(WelcomeBack::IsWelcomeBack());
    WelcomeBack::SetLastPlay();
    At(3 * day - 1min);
    CHECK_FALSE(WelcomeBack::IsWelcomeBack());
    At(3 * day);
    CHECK(WelcomeBack::IsWelcomeBack());
    REQUIRE(WelcomeBack::GetRewardItems().size() == 1);
    CHECK(WelcomeBack::GetRewardItems()[0].itemName == "infinity_heart");
    Reach(7);
    const std::vector<Item> gift = WelcomeBack::GetRewardItems();
    CHECK(gift.size() == 2);
    // The gift must not change between questions, or the player could be shown one thing and given
    // another.
    for (int i = 0; i < 9; ++i) CHECK(WelcomeBack::GetRewardItems() == gift);

    WelcomeBack::SetLastPlay();  // A call came in before the gift was taken.
    CHECK(WelcomeBack::IsWelcomeBack());
    CHECK(WelcomeBack::ExtraMoves() == 0);
    WelcomeBack::ShowPopup();
    CHECK_FALSE(WelcomeBack::IsWelcomeBack());
    CHECK(WelcomeBack::ExtraMoves() == 5);
    WelcomeBack::ClearLevel();
    CHECK(WelcomeBack::ExtraMoves() == 0);
}

TEST_CASE_FIXTURE(Player, "two refusals in a row end the free booster's offer until a later failure")
{
    FreeBoosterPopup::SetFirstFailOnToday(true);
    // The true value goes to disk here, so the check after Restart fails unless Refuse saves on
    // its own.
    Preferences::Flush();
    FreeBoosterPopup::Refuse();
    // Accept breaks the row: the refusals before and after it do not add up to two.
    FreeBoosterPopup::Accept();
    FreeBoosterPopup::Refuse();
    CHECK(FreeBoosterPopup::FirstFailOnToday());
    FreeBoosterPopup::Refuse();
    Restart();  // Not even the death of the program brings it back.
    CHECK_FALSE(FreeBoosterPopup::FirstFailOnToday());
}

TEST_CASE("levels belong to episodes of 10, 10, and then 20")
{
    // Levels and episodes count from 0. From level 20 on, the episode is 1 + level / 20 and starts
    // at (episode - 1) * 20: level 319 gives 1 + 15 = 16 and 300.
    const struct {
        int level, package, start, count;
    } cases[] = {{0, 0, 0, 10},   {9, 0, 0, 10},   {10, 1, 10, 10}, {19, 1, 10, 10},
                 {20, 2, 20, 20}, {39, 2, 20, 20}, {40, 3, 40, 20}, {319, 16, 300, 20}};
    for (const auto& [level, package, start, count] : cases) {
        CAPTURE(level);
        CHECK(PlannerBuild::GetPackageIndex(level) == package);
        CHECK(PlannerBuild::GetStartLevelIndex(package) == start);
        CHECK(PlannerBuild::GetLevelCount(level) == count);
    }
}

TEST_CASE_FIXTURE(Player, "players reach only levels of whole episodes: lastLevelNumber keeps the others back")
{
    // The start index of the episode after the last equals the number of levels before it: with
    // three episodes, 10 + 10 + 20 = 40.
    CHECK(PlannerBuild::LastLevelNumber() == PlannerBuild::GetStartLevelIndex(PlannerBuild::PackageCount()));
}

TEST_CASE_FIXTURE(Player, "the game may end before its last level")
{
    Root::Data()->levelData.resize(110);
    // Zero, negative and too large plans all mean the 110 levels there are. These are 10 + 10 + 4
    // * 20 and half an episode more, so LastLevelNumber does not round down to whole episodes.
    for (const auto& [planned, last] : {std::pair(0, 110), {-1, 110}, {500, 110}, {40, 40}, {15, 15}}) {
        CAPTURE(planned);
        DudeDadovConstant::Instance().lastLevelNumber = planned;
        CHECK(PlannerBuild::LastLevelNumber() == last);
    }
}

TEST_CASE_FIXTURE(Player, "the chest of an episode waits at its last level, once")
{
    Reach(20);
    // Of the cleared levels, only index 9 ends an episode; the second one ends at 19.
    for (int level = 0; level < 19; ++level) CHECK(PlannerBuild::OpenPackageReward(level) == (level == 9));
    CHECK(PlannerBuild::OpenPackageReward(19) == false);  // Not cleared.
    PlannerBuild::SetPackageRewardState(9, 1);
    CHECK_FALSE(PlannerBuild::OpenPackageReward(9));
}
