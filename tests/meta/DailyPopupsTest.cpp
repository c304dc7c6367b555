/*
 * Plays the daily popups through a scripted session: Do runs one command for each line of its
 * text, and the checks read the scene, the wallet and the saved values. Begin starts the program
 * again in the middle of a test while the saved progress stays, which shows what had been paid by
 * then. Rewards are paid when they are claimed or drawn, and what flies or turns afterwards is
 * only show, so amounts and prices are read before the tap that moves on to the next step.
 */
#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Random.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Resources.h"
#include "foundation/CommonFunc.h"
#include "meta/HeartSystem.h"
#include "meta/banners/MainPageBannerHandler.h"
#include "meta/daily/DailyMission.h"
#include "meta/daily/DailyReward.h"
#include "meta/daily/DailySpin.h"
#include "meta/daily/SpinWheel.h"
#include "tests/shell/SessionFixture.h"
#include "ui/PopupManager.h"

using namespace quillow;

namespace {

struct DailyPopups : SessionFixture {
    DailyPopups() { Begin(); }
    // As if the program had died before.
    void Begin()
    {
        // A new start sets the clock back to the same morning, so a test that begins again is
        // still on the same day.
        Start("clock 2026-01-05 10:00:00");
        // Whoever comes to the page with so many levels is shown its offers first.
        Do("cleared 0\npage MainPage\nframes 2\ncleared 35\npref DAILY_MISSION_UNLOCK 1");
    }
    // Target belongs to the current mission, so the types have to be set before this is called.
    void FinishMission() { Do("pref DAILY_MISSION_COUNT " + Target()); }
    static std::string Target() { return std::to_string(DailyMission::CurrMission()->value); }
};

}  // namespace

TEST_CASE_FIXTURE(DailyPopups, "each finished mission is paid once")
{
    // Fixed types in place of the drawn ones, because the text of the second row is compared word
    // for word.
    Do("pref DAILY_MISSION_1 0\npref DAILY_MISSION_2 1\npref DAILY_MISSION_3 2");
    FinishMission();
    const int coins = Wallet::GetItemCount("coin");
    Do("popup DailyMissionPopup\ntap Claim");
    // The button is gone right after the tap, so a second tap cannot claim again.
    CHECK_FALSE(SceneView::Find("Rows/0/Open/Claim"));
    Do("until gone RewardAnimPopup\nframes 20");
    CHECK(HeartSystem::IsInfinityHeart());
    CHECK(DailyMission::Step() == 1);
    CHECK(TextOf("Rows/1/Open/Progress/Text") == "0/" + Target());
    CHECK(TextOf("Rows/1/Open/Text") == "Make a total of <color=#d30d0d>" + Target() + "</color> Bomb!");
    // Read before the claim, because afterwards GetRewardItem speaks of the next mission.
    const int reward = DailyMission::GetRewardItem().itemCount;
    CHECK(TextOf("Rows/1/Open/Reward/Count") == std::to_string(reward));
    CHECK_FALSE(SceneView::Find("PlayPopupOverlay"));  // The counter leaves with the reward.
    FinishMission();
    Do("key back\nframes 20\npopup DailyMissionPopup\ntap Claim");
    // The wallet has the reward already, but the counter still shows the old number while the
    // coins fly.
    CHECK(TextOf("Top/Coins/Body/Count") == std::to_string(coins));  // Of the page, which can be seen below.
    Begin();                                                         // It died while the coins were flying.
    CHECK(Wallet::GetItemCount("coin") == coins + reward);
    CHECK(DailyMission::Step() == 2);
    MainPageBannerHandler::UpdateAllEventIcons();
    CHECK(SceneView::Find("Events/DailyMission"));
    CHECK_FALSE(SceneView::Find("Events/DailyMission/Look/Alarm"));  // He has seen them.
    FinishMission();
    const Item last = DailyMission::GetRewardItem();
    Do("popup DailyMissionPopup\ntap Claim\nuntil RewardAnimPopup");
    // The player had none of this item before, so the count is just the reward. It is there as
    // soon as the reward popup comes, before anything has flown.
    CHECK(Wallet::GetItemCount(last.itemName) == last.itemCount);
    CHECK_FALSE(DailyMission::IsDailyMission());
    Do("until gone RewardAnimPopup\nframes 20");
    CHECK(Popup().empty());
    CHECK_FALSE(SceneView::Find("Events/DailyMission"));
}

TEST_CASE_FIXTURE(DailyPopups, "a reward that can be seen is paid, also when the network has gone since")
{
    FinishMission();
    // The network goes after the popup has opened and before the tap.
    Do("popup DailyMissionPopup\nnetwork off\ntap Claim\nuntil gone RewardAnimPopup");
    CHECK(HeartSystem::IsInfinityHeart());
    CHECK(DailyMission::Step() == 1);
}

TEST_CASE_FIXTURE(DailyPopups, "a popup that is open at midnight shows the new day's missions and pays none")
{
    Do("tap Buttons/Shop\nframes 20");  // The bakery has other gifts then.
    Do("pref DAILY_MISSION_1 0");
    FinishMission();
    // A whole day passes while the popup is open with a finished mission, and the tap follows at
    // once. It gets the new day's missions instead of the old reward.
    Do("popup DailyMissionPopup\nframes 75\nlater 24\ntap now Claim\nframes 60");
    CHECK_FALSE(HeartSystem::IsInfinityHeart());
    CHECK(DailyMission::Step() == 0);
    CHECK(TextOf("Rows/0/Open/Progress/Text").starts_with("0/"));
    // Without a network another day passes and the count of 1 stays; with it, the popup opened
    // next starts from 0.
    Do("key back\nframes 20\npref DAILY_MISSION_COUNT 1\nnetwork off\nlater 24\npopup DailyMissionPopup\nframes 90");
    CHECK(TextOf("Rows/0/Open/Progress/Text").starts_with("1/"));  // Only with a network is there a new one.
    Do("network on\nkey back\nframes 20\npopup DailyMissionPopup");
    CHECK(TextOf("Rows/0/Open/Progress/Text").starts_with("0/"));

    Do("key back\nframes 20");
    FinishMission();
    // Here the popup runs on after the day has ended: its time stands at 00:00 until a tap brings
    // the new day.
    Do("popup DailyMissionPopup\nframes 75\nlater 24\nframes 75");
    CHECK(TextOf("DailyMissionPopup/Body/Content/Time/Text") == "00:00");
    Do("tap now Claim\nframes 60");
    CHECK(TextOf("DailyMissionPopup/Body/Content/Time/Text") != "00:00");
}

TEST_CASE_FIXTURE(DailyPopups, "each clear tells analytics how far the mission is, and by which level")
{
    std::string told;
    // Keeps only the part before the arrow. All lines that match are joined, so telling the same
    // clear twice would fail the comparison too.
    const auto listening = AnalyticsHelper::onTold.Subscribe([&](const std::string& line) {
        if (line.starts_with("Dailymission")) told += line.substr(0, line.find(" > "));
    });
    // The type is set once the level has settled, and fulfil then clears the level, which adds one
    // to the count.
    Do("page PlayPage\nlevel 36\nuntil settled\npref DAILY_MISSION_1 10\nfulfil\nuntil ClearPopup");
    CHECK(told == "Dailymission(3moves, 1, 1_" + Target() + ", 36, 1, 0)");
}

TEST_CASE_FIXTURE(DailyPopups, "what a level brings for the mission flies into the icon once")
{
    Do("page PlayPage\nlevel 36\nuntil settled\npref DAILY_MISSION_1 10\nfulfil\nuntil ClearPopup");
    CHECK(DailyMission::IsShowAnimation());
    // The animation is still waiting when ClearPopup comes and is used up two seconds after the
    // next popup has appeared.
    Do("until PiggyBankPopup\nframes 120");
    CHECK_FALSE(DailyMission::IsShowAnimation());
}

TEST_CASE_FIXTURE(DailyPopups, "on the main page it flies when the last popup has gone")
{
    Do("pref DAILY_MISSION_COUNT 1");
    MainPageBannerHandler::UpdateAllEventIcons();
    // Two popups are queued before the banners are asked to animate. Closing the first brings the
    // second, and four seconds later the animation still waits; it runs only after that one is
    // closed too.
    for (const char* popup : {"SettingPopup", "ExitPopup"}) PopupManager::Queue(popup);
    MainPageBannerHandler::Current()->AnimateBanners();
    Do("frames 60\nkey back\nuntil ExitPopup\nframes 240");
    CHECK(DailyMission::IsShowAnimation());
    Do("key back\nframes 240");
    CHECK_FALSE(DailyMission::IsShowAnimation());
}

TEST_CASE_FIXTURE(DailyPopups, "the offers take turns, and the lucky one shows how long it stays")
{
    CHECK(SceneView::Find("Offers/BeginnersBundle"));
    for (const char* seen : {"DAILY_REWARD_INDEX 7", "DAILY_SPIN_IS_UNLOCK 1", "PIGGYBANK.IS_UNLOCK 1"})
        Do("pref " + std::string(seen));
    // Seven days later, leaving the main page and coming back brings the lucky offer. Its time is
    // compared without the last digit, since some seconds may have passed since it began.
    Do("later 168\ntap Buttons/Shop\ntap Buttons/Home\nuntil LuckyBundlePopup\nframes 20");
    CHECK(TextOf("LuckyBundlePopup/Body/Content/Time/Text").starts_with("23:59:5"));
    Do("key back\nuntil gone LuckyBundlePopup");
    CHECK_FALSE(SceneView::Find("Offers/BeginnersBundle"));
    // 23.998 hours are about seven seconds short of a day, so the offer is still there after one
    // more second, and 500 frames later it has ended.
    Do("later 23.998\nframes 60");
    CHECK(TextOf("Offers/LuckyBundle/Look/Time/Text").starts_with("00:0"));
    Do("frames 500");
    CHECK_FALSE(SceneView::Find("Offers/LuckyBundle"));
    CHECK(SceneView::Find("Offers/BeginnersBundle"));
}

TEST_CASE_FIXTURE(DailyPopups, "a gift is there once, whenever the program dies")
{
    const int coins = Wallet::GetItemCount("coin");
    const std::vector<Item> gift = DailyReward::GetCurrItem(1);
    // Number of frames the popup is open before the program dies, and how many gifts have been
    // given by then.
    const struct {
        int frames, given;
    } deaths[] = {{20, 0}, {60, 1}, {300, 1}};  // The gift opens after a second.
    for (const auto& [frames, given] : deaths) {
        CAPTURE(frames);
        // Once the gift has been given, the day has no other, so the popup is opened only while
        // one is due. The amounts then have to stay the same through further starts.
        if (DailyReward::IsDailyRewardChance()) Do("popup DailyRewardPopup\nframes " + std::to_string(frames));
        Begin();
        CHECK(DailyReward::Index() == given);
        // The first item of this gift is coins, of which the player had some; of the second he had
        // none, so it is compared with the gift alone.
        CHECK(Wallet::GetItemCount("coin") == coins + gift[0].itemCount * given);
        CHECK(Wallet::GetItemCount(gift[1].itemName) == gift[1].itemCount * given);
    }
}

TEST_CASE_FIXTURE(DailyPopups, "a gift that was claimed lies open in the card of its day, with a tick")
{
    Do("popup DailyRewardPopup\nframes 30");
    CHECK(SceneView::Find("DailyRewardPopup/Body/Content/0/Today"));
    // Cards count from 0, so the first day is card 0. Only a card that was claimed shows its
    // items; the next day's has to stay closed.
    Do("frames 220\ntap 20 1900\ntap now Claim\nuntil DailyRewardPopup/Body/Content/0/Items\nframes 60");
    CHECK(TextOf("DailyRewardPopup/Body/Content/0/Items") == std::to_string(DailyReward::GetCurrItem(1)[0].itemCount));
    CHECK_FALSE(SceneView::Find("DailyRewardPopup/Body/Content/1/Items"));
}

TEST_CASE_FIXTURE(DailyPopups, "a spin pays its price and its prize together, before the wheel turns")
{
    const int coins = Wallet::GetItemCount("coin");
    const auto spin = [&] {
        Do("popup DailySpinPopup\nframes 75\nseed 165\ntap CoinSpin");  // That seed wins the jackpot.
        CHECK(SceneView::Find("CoinSpin") == nullptr);
        CHECK_FALSE(SceneView::Find("PlayPopupOverlay/Safe/Coins"));  // They would tell the prize.
    };
    const auto& board = DailySpin::GetRewardItemsList(1);
    const DailySpin::Slot& jackpot = board.back();
    Do("pref DAILY_SPIN_STEP 1");
    // Price and prize change the wallet in one go. Both are taken for step 1, before the spin
    // moves the step on and with it the price.
    const int firstPrice = DailySpin::GetCoinSpinPrice(), left = coins - firstPrice + jackpot[0].itemCount;
    spin();
    // The program dies while the wheel turns, yet the step, the price and the prize have all been
    // saved.
    Begin();
    CHECK(DailySpin::Step() == 2);
    CHECK(Wallet::GetItemCount("coin") == left);
    CHECK(Wallet::GetItemCount(jackpot[2].itemName) == jackpot[2].itemCount);
    const int secondPrice = DailySpin::GetCoinSpinPrice();
    spin();
    Do("key back\nframes 300");  // Nobody leaves a wheel that turns.
    // The wheel keeps showing the board it was opened with, although the step has moved on
    // already.
    CHECK(TextOf("DailySpinPopup/Body/Wheel/Wheel/0") == CommonFunc::GetItemText(board[0][0]));
    for (const size_t i : {0, 1})
        CHECK(TextOf(fmt::format("DailySpinPopup/Body/Rewards/{}", i)) == std::to_string(jackpot[i].itemCount));
    Do("tap Claim\nuntil CoinSpin");
    CHECK(TextOf("PlayPopupOverlay/Safe/Coins/Body/Count") ==
          std::to_string(left - secondPrice + jackpot[0].itemCount));
    CHECK(TextOf("CoinSpin/Look/Price") == std::to_string(DailySpin::GetCoinSpinPrice()));
    // Step 0 is the free spin, so after two paid ones from step 1 the step is 3, the third of
    // five.
    CHECK(TextOf("CoinSpin/Look/Text") == "Spin! (3/5)");
    CHECK_FALSE(SceneView::Find("RewardAd"));  // A video pays for the first one only.
}

TEST_CASE_FIXTURE(DailyPopups, "without the coins no spin begins, and the last one says so")
{
    Do("pref DAILY_SPIN_STEP 5");
    MainPageBannerHandler::UpdateAllEventIcons();
    CHECK(SceneView::Find("Events/DailySpin"));
    // Leaves one coin less than the price: with a price of 900 and 1000 coins, 101 are used and
    // 899 stay.
    Wallet::Use("coin", Wallet::GetItemCount("coin") - DailySpin::GetCoinSpinPrice() + 1, "test");
    Do("popup DailySpinPopup\nframes 75\ntap CoinSpin\nframes 10");
    CHECK(DailySpin::Step() == 5);
    // Now the coins are exactly the price, which is enough. This is the last spin of the day, so
    // after the claim the popup offers only its Ok.
    Wallet::Gain("coin", 1, "test");
    Do("tap CoinSpin\nframes 300\ntap Claim\nuntil DailySpinPopup/Body/Ok\ntap DailySpinPopup/Body/Ok\nframes 20");
    CHECK(Popup().empty());
    CHECK_FALSE(DailySpin::IsDailySpin());
    CHECK_FALSE(SceneView::Find("Events/DailySpin"));
}

TEST_CASE_FIXTURE(DailyPopups, "at midnight the open wheel gets its free spin back")
{
    // The tap comes right after midnight, on a button that was still the paid one. It takes no
    // coins, and the popup goes back to its free spin.
    Do("pref DAILY_SPIN_STEP 3\npopup DailySpinPopup\nframes 75\nlater 24\ntap CoinSpin\nframes 2");
    CHECK(Wallet::GetItemCount("coin") == 1800);
    CHECK(SceneView::Find("DailySpinPopup/Body/Spin") != nullptr);
}

TEST_CASE_FIXTURE(DailyPopups, "the wheel's lamps rest while nobody takes the prize")
{
    // 400 frames are enough for the wheel to stop, so the prize is waiting to be claimed.
    Do("popup DailySpinPopup\ntap DailySpinPopup/Body/Spin\nframes 400");
    const auto& lamps = *SceneView::Find("Wheel/Lights1")->Find<CanvasGroup>();
    // Steps through one second and tells whether the lamps ever differ from their brightness at
    // its start.
    const auto blinks = [&lamps] {
        const float before = lamps.alpha;
        bool hasChanged = false;
        for (int frame = 0; frame < 60; ++frame) {
            GameLoop::Step();
            hasChanged |= lamps.alpha != before;
        }
        return hasChanged;
    };
    CHECK(blinks());
    // Twenty seconds without a touch. The lamps then rest fully lit, not at whatever brightness
    // they had.
    GameLoop::Steps(20 * 60);
    CHECK_FALSE(blinks());
    CHECK(lamps.alpha == 1);
    Do("move 540 300");  // Somebody is there.
    CHECK(blinks());
}

TEST_CASE_FIXTURE(DailyPopups, "the wheel stops with the slot that was drawn below the pointer")
{
    Node& node = Resources::Instantiate("SpinWheel", Node::Root());
    auto& wheel = *node.Find<SpinWheel>();
    wheel.Init(true, DailySpin::GetRewardItemsList());
    // The wheel is not reset between the slots, so each spin starts where the last one stopped.
    for (int slot = 0; slot < DailySpin::ItemCount; ++slot) {
        Task<> spin = wheel.Spin(slot);
        spin.Start();
        // At most five seconds; a spin that takes longer would be caught by the check of the slot.
        for (int frame = 0; frame < 300 && !spin.IsDone(); ++frame) GameLoop::Step();
        int highest = 0;
        // The pointer is at the top, so the slot below it is the one whose icon is highest once
        // the wheel has stopped.
        const auto heightOf = [&](int i) {
            return node.FindNode("Wheel/" + std::to_string(i) + "/Icon")->Position().y;
        };
        for (int i = 1; i < DailySpin::ItemCount; ++i)
            if (heightOf(i) > heightOf(highest)) highest = i;
        CHECK(highest == slot);
    }
}
