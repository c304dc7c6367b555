// What is open tells the truth as time passes and gifts come.
#include <fmt/format.h>

#include "ads/AdManager.h"
#include "board/BlockTypes.h"
#include "engine/data/Preferences.h"
#include "engine/scene/GameLoop.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "meta/HeartStorePopup.h"
#include "meta/HeartSystem.h"
#include "meta/PlannerBuild.h"
#include "meta/Tool.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/daily/DailyMission.h"
#include "meta/daily/DailySpin.h"
#include "meta/gifts/PostSystem.h"
#include "platform/services/GiftWallet.h"
#include "tests/shell/SessionFixture.h"
#include "ui/localization/LocalizationHelper.h"

using namespace quillow;

namespace {

// Each test starts on the main page with 35 levels cleared and with no popup left open. The
// constructor runs Begin, which leaves TakeGifts to clear the screen, so a test can take the first
// popup it meets as its own.
struct OpenScreens : SessionFixture {
    OpenScreens() { Begin(35); }
    void Begin(int cleared)
    {
        // The clock is fixed before the first frame runs. The tests on time count from this 10:00,
        // so another hour here changes what they must expect.
        Start("clock 2026-01-05 10:00:00");
        // The last 60 frames give popups that come by themselves time to open, so that TakeGifts
        // finds them.
        Do("page MainPage\nframes 2\ncleared " + std::to_string(cleared) + "\npref DAILY_MISSION_UNLOCK 1\nframes 60");
        TakeGifts();
    }
    // The count goes on as it is, so a negative one takes back: the test of the store of lives
    // gives 30 and later -30.
    static void Give(const char* item, int count)
    {
        GiftWallet::Get().Grant([&] { GiftWallet::Get().Gain(item, count, "test"); });
    }
    void BeAway(const std::string& hours)
    {
        // The clock moves between pause and resume, so the game meets the hours as one gap and not
        // as frames that it played. The frames after it let open screens catch up.
        GameLoop::RaisePause(true);
        Do("later " + hours);
        GameLoop::RaisePause(false);
        Do("frames 62");
    }
    void TakeGifts()  // What else is open it closes.
    {
        // One popup may follow another, so each pass closes only the one in front and then waits
        // 60 frames before it looks again. The loop ends when nothing has come up in that time.
        for (; !Popup().empty(); Do("frames 60")) {
            const bool isGift = Popup() == "DailyRewardPopup" || Popup() == "WelcomeBackPopup";
            // The name is read before the commands run, so the wait is for the popup that was in
            // front and not for a follower.
            Do(isGift ? "tap Claim\nuntil gone " + Popup() : "key back\nuntil gone " + Popup());
        }
    }
};

}  // namespace

TEST_CASE_FIXTURE(OpenScreens, "a gift is seen at once: in the counters, at the inbox, in prices and in boosters")
{
    const char* counter = "MainSceneOverlay/Safe/Top/Coins/Body/Count";
    Give("coin", 500);
    // The gift adds 500 to the 1800 that the start has left. No frame runs between gift and check,
    // so the counter has to change within the call itself.
    CHECK(TextOf(counter) == "2300");
    CHECK(TextOf("MainSceneOverlay/Safe/Top/Inbox") == "");
    PostSystem::AddPost("heart", 3, "test");
    CHECK(TextOf("MainSceneOverlay/Safe/Top/Inbox") == "3");
    Root::Data()->tutorialdata.Record().isShowedTutorial = true;
    Do("tap Home/Play\nuntil ReadyPopup\nframes 30");
    Give("booster_bomb", 3);
    const char* badge = "ReadyPopup/Body/Content/Boosters/Bomb/Look/Badge/Count";
    CHECK(TextOf(badge) == "3");
    // 3 and 9997 make 10000, a number of five digits, to see that the badge still has room for it.
    Give("booster_bomb", 9997);
    Do("frames 1");
    CHECK(TextOf(badge) == "10000");
    CHECK(SceneView::Find(badge)->Find<Label>()->Fits());
    CHECK(TextOf("PlayPopupOverlay/Safe/Coins/Body/Count") == "2300");
    // All coins go, so the price is surely out of reach when the store opens.
    Wallet::Use("coin", Wallet::GetItemCount("coin"), "test");
    PopupManager::Show("ItemStorePopup", UseItem::ROW);
    Do("frames 40");
    // This refers to the colour in the image itself, not to a copy, so the last check sees what
    // the gift has changed. It holds only while the popup stays open.
    const Color& price = SceneView::Find("ItemStorePopup/Body/Content/Buy/Look/Slab")->Find<Image>()->color;
    CHECK(price.a < 1);
    // The gift is exactly the price, from a balance of 0: having just enough must already count as
    // enough.
    Give("coin", Tool::Of(UseItem::ROW).price);
    CHECK(price.a == 1);
}

TEST_CASE_FIXTURE(OpenScreens, "a gift that comes while the wheel turns is counted with its prize, a later one at once")
{
    // The count on screen is compared with the wallet, so the test need not know which prize the
    // wheel gives.
    const auto isCounted = [] {
        return TextOf("PlayPopupOverlay/Safe/Coins/Body/Count") == std::to_string(Wallet::GetItemCount("coin"));
    };
    // Each string begins with the value for DAILY_SPIN_STEP and goes on with the commands that
    // open and turn the wheel. The script below puts it right after the name of the preference.
    for (const std::string spin : {"0\npopup DailySpinPopup\nframes 30\ntap Spin",
                                   "5\npopup DailySpinPopup\nframes 120\ntap CoinSpin"}) {  // The day's last one.
        CAPTURE(spin);
        Do("seed 4\npref DAILY_SPIN_STEP " + spin + "\nframes 30");
        // The wheel is still turning here. Nothing is checked yet, as the number may lag behind
        // the wallet until the prize is claimed.
        Give("coin", 7);
        Do("until Claim\nframes 60\ntap DailySpinPopup/Body/Claim\nframes 150");
        // With the claim button gone the turn is over, so the second gift must show at once,
        // without a frame in between.
        CHECK_FALSE(SceneView::Find("DailySpinPopup/Body/Claim"));
        CHECK(isCounted());
        Give("coin", 7);
        CHECK(isCounted());
        Do("key back\nuntil gone DailySpinPopup");
    }
}

TEST_CASE_FIXTURE(OpenScreens, "countdowns are right after the phone slept")
{
    Do("pref DAILY_MISSION_1 0\npopup DailyMissionPopup\nframes 20");
    BeAway("2");
    // Two hours after 10:00 it is noon, and the few frames since then leave a little under 12
    // hours to midnight. A countdown that stood still during the pause would show about 13:59. The
    // seconds are left open.
    CHECK(TextOf("DailyMissionPopup/Body/Content/Time/Text").starts_with("11:59:"));
}

TEST_CASE_FIXTURE(OpenScreens, "above the inbox the store of lives shows the coins that it takes, and a gift at once")
{
    const char *coins = "PlayPopupOverlay/Safe/Coins", *unlimited = "PlayPopupOverlay/Safe/Hearts/Body/InfinityHeart";
    Wallet::Use("heart", 2, "test");
    Do("popup InboxPopup\nframes 40");
    // The inbox alone shows no coins. They come with the store above it and must go again when it
    // closes.
    CHECK_FALSE(SceneView::Find(coins));
    Do("tap PlayPopupOverlay/Safe/Hearts\nuntil HeartStorePopup\nframes 40");
    CHECK(SceneView::Find(coins));
    CHECK_FALSE(SceneView::Find(unlimited));
    Give("infinity_heart", 30);
    CHECK(SceneView::Find(unlimited));
    Do("key back\nuntil gone HeartStorePopup\nframes 5");
    CHECK_FALSE(SceneView::Find(coins));
    // This takes the 30 back, so that a tap on the hearts opens the store once more.
    Give("infinity_heart", -30);
    Do("tap PlayPopupOverlay/Safe/Hearts\nuntil HeartStorePopup");  // Its button leads there again.
    Do("key back\nuntil gone HeartStorePopup\npopup ExitPopup");
    // A popup is closed here from under the one in front. When that one leaves too, no popup needs
    // the overlay, and its instance must be gone.
    PopupManager::CloseByName("InboxPopup");  // Below it.
    Do("key back\nuntil gone ExitPopup");
    CHECK_FALSE(PlayPopupOverlay::Instance());
}

TEST_CASE_FIXTURE(OpenScreens, "who has unlimited items reads no number, and is refused nothing")
{
    // The list holds names and counts in turn. A count of -1 means unlimited: it is shown as ∞ and
    // must still be -1 after a purchase, not -2 or less.
    Wallet::LoadFromJson(R"(["coin", -1, "heart", -1, "item_row", -1])", Wallet::Changes::Raise);
    // "tap now" comes 30 frames after the opening and must do nothing. The plain tap further down,
    // on the same button, does buy.
    Do("popup ItemStorePopup\nframes 30\ntap now ItemStorePopup/Body/Content/Buy\nframes 50");
    CHECK(Popup() == "ItemStorePopup");  // Such a tap was meant for what was there before.
    CHECK(TextOf("PlayPopupOverlay/Safe/Coins/Body/Count") == "∞");
    Do("tap ItemStorePopup/Body/Content/Buy\nuntil gone ItemStorePopup");
    CHECK(Wallet::GetItemCount("item_drill") == 3);
    CHECK(Wallet::GetItemCount("coin") == -1);
    // A heart count of -1 is below any maximum, yet it has to pass as full.
    CHECK(HeartSystem::IsMax());
    Do("page PlayPage\nlevel 36\nuntil settled\ntap Row\nframes 20");
    CHECK(SceneView::Find("Row/Item/Badge/Infinity"));
    CHECK(SceneView::Find("Row/Item/InUse"));
}

TEST_CASE_FIXTURE(OpenScreens, "a popup that has just opened takes no coins")
{
    Wallet::Use("heart", 2, "test");
    Do("pref firstContinue 0\npref DAILY_SPIN_STEP 1");
    const int coins = Wallet::GetItemCount("coin");
    for (const char* button : {"HeartStorePopup/Body/Content/Buy", "DailySpinPopup/Body/CoinSpin",
                               "ContinuePopup/Body/Content/Continue", "ItemStorePopup/Body/Content/Buy"}) {
        const std::string path = button;
        // The popup's name is the path up to its first slash: "DailySpinPopup/Body/CoinSpin" opens
        // DailySpinPopup. The tap follows 40 frames later.
        Do("popup " + path.substr(0, path.find('/')) + "\nframes 40\ntap now " + path + "\nframes 2");
        CHECK(Wallet::GetItemCount("coin") == coins);
        // Each popup is cleared away, so the next one opens over an empty screen.
        PopupManager::Clear();
    }
}

TEST_CASE_FIXTURE(OpenScreens, "the coins above a popup lead to the shop and back, and close nothing")
{
    // The first string is a whole piece of script, the second only a path to look up.
    const char *coins = "tap PlayPopupOverlay/Safe/Coins\nframes 80", *plus = "PlayPopupOverlay/Safe/Coins/Store/Plus";
    Do("popup HeartStorePopup\nframes 80");
    CHECK(SceneView::Find(plus));
    // The second tap comes while the shop is already open and must not put another one on top.
    // That is why a single back key below has to lead to the store of lives.
    for (int tap = 0; tap < 2; ++tap) {
        Do(coins);
        CHECK(Popup() == "ShopPopup");
        CHECK_FALSE(SceneView::Find(plus));
    }
    Do("key back\nframes 40");
    CHECK(Popup() == "HeartStorePopup");
    CHECK(SceneView::Find(plus));
}

TEST_CASE_FIXTURE(OpenScreens, "a video for a spin turns the wheel that was shown, also past midnight")
{
    Do("frames 200\npref DAILY_SPIN_STEP 1\npopup DailySpinPopup\nframes 80");
    const auto spinByVideo = [&](const char* hoursLater) {
        // The clock jumps while the film runs: 14.5 hours after 10:00 it is half past midnight, so
        // the prize is claimed on the next day.
        Do("tap RewardAd\nuntil AdFilm\nlater " + std::string(hoursLater) +
           "\nuntil Claim 3000\nframes 20\ntap Claim\nuntil DailySpinPopup/Body/Close");
    };
    spinByVideo("14.5");
    // The turn paid for by the video belongs to the wheel of the day before, so the new day's free
    // spin must still be there.
    CHECK(DailySpin::IsFreeSpin());
    CHECK(SceneView::Find("DailySpinPopup/Body/Spin"));
}
