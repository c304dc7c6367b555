/*
 * Runs the coin and life counters of the overlays frame by frame and compares the texts they show
 * with what the wallet holds. The fixture fills the wallet, builds the scene and opens
 * PlayPopupOverlay; the tests then start flights, rewards or popups and step the game loop. The
 * wallet has its new amount before an icon lands, while the counter holds back and catches up with
 * the icons. Times in the tests count 60 frames to a second.
 */
#include <doctest/doctest.h>

#include "engine/draw/Particles.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Label.h"
#include "meta/HeartSystem.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/HeartStatus.h"
#include "meta/counters/MainSceneOverlay.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/rewards/GiveRewards.h"
#include "meta/rewards/RewardAnimPopup.h"
#include "meta/rewards/RewardFlight.h"
#include "tests/QuietLog.h"
#include "tests/meta/WalletFixture.h"
#include "ui/PopupManager.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundSettings.h"
#include "ui/widgets/TouchBlockers.h"

using namespace quillow;

namespace {

struct Counters : WalletPhone {
    Counters()
    {
        Wallet::Gain("coin", 600, "test");
        Wallet::Gain("heart", 3, "test");
        Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
        Node& blocker = Node::Root().AddChild("Blocker");
        blocker.Add<TouchArea>().SetEnabled(false);
        blocker.Add<UIBlocker>();
        Node& scene = Node::Root().AddChild("Scene");
        // The scene stays inactive until both overlays have their names and OverlayParent is in
        // place, so nothing in it is active half built.
        scene.SetActive(false);
        for (const char* name : {"MainSceneOverlay", "PlayPopupOverlay"})
            Resources::Instantiate(name, scene).name = name;
        scene.Add<OverlayParent>();
        scene.SetActive(true);
        OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());
        GameLoop::Step();
        // The counters are taken from the instance only after the overlay was shown and one frame
        // has run.
        coins = PlayPopupOverlay::Instance()->coinStatus;
        hearts = PlayPopupOverlay::Instance()->heartStatus;
    }
    static std::string TextOf(const OverlayStatusInfo& counter, const char* label = "Body/Count")
    {
        return counter.GetNode().FindNode(label)->Find<Label>()->text;
    }
    // What the counter shows in turn, each with the time from the start, in hundredths of a second.
    template <class Condition>
    static std::string Watch(const OverlayStatusInfo& counter, Condition isOver)
    {
        std::string seen, last;
        // At most 600 frames, which are ten seconds. The text is noted before isOver is asked, so
        // the last change is in the result; frame 66 is written as 110. A watch that runs out gets
        // dots at its end, which no expected text has.
        for (int frame = 0; frame < 600; ++frame, GameLoop::Step()) {
            const std::string text = TextOf(counter);
            if (text != last) seen += text + "@" + std::to_string(frame * 100 / 60) + " ";
            last = text;
            if (isOver()) return seen;
        }
        return seen + "...";
    }

    CoinStatus* coins;
    HeartStatus* hearts;
};

}  // namespace

TEST_CASE_FIXTURE(Counters, "coins count up as they arrive")
{
    // The wallet holds 600 all along, so the count starts at 600 less the amount. Icons land from
    // one second on, six frames apart: 100 in 5 gives steps of 20. 7 in 2 does not divide evenly,
    // so 3 come first and the last icon brings the other 4.
    const struct {
        int amount, icons;
        const char* seen;
    } cases[] = {{100, 5, "500@0 520@100 540@110 560@120 580@130 600@140 "},
                 {7, 2, "593@0 596@100 600@110 "},
                 {50, 1, "550@0 600@100 "}};
    for (const auto& [amount, icons, seen] : cases) {
        CAPTURE(amount);
        OverlayStatusInfo::ConfigParam gain;
        gain.totalAmount = amount;
        gain.divideInto = icons;
        Task<> flight = coins->MoveToStatusAsync(gain);
        flight.Start();
        CHECK(Watch(*coins, [&] { return flight.IsDone(); }) == seen);
        GameLoop::Steps(30);
    }
}

TEST_CASE_FIXTURE(Counters, "a flight of coins can be cancelled, and ends after ten seconds in any case")
{
    const HeardLog log;
    for (const bool isCancelled : {true, false}) {
        CAPTURE(isCancelled);
        std::stop_source source;
        // At a tenth of a second for each icon, as in the test before, 150 of them would need
        // about fifteen seconds, so in the second round the limit of ten comes first.
        Task<> flight = coins->MoveToStatusAsync({.totalAmount = 200, .divideInto = 150},
                                                 isCancelled ? source.get_token() : std::stop_token());
        flight.Start();
        // 90 frames end amid the flight; 598 are two short of ten seconds, and the three steps
        // below go past them.
        GameLoop::Steps(isCancelled ? 90 : 598);
        CHECK_FALSE(flight.IsDone());
        // This stops the first flight only: the second got an empty token, which belongs to no
        // source.
        source.request_stop();
        GameLoop::Steps(3);
        CHECK(flight.IsDone());
        // However the flight ended, the counter shows the whole amount at once, and half a second
        // later no late icon has changed it.
        CHECK(TextOf(*coins) == "600");
        GameLoop::Steps(30);
        CHECK(TextOf(*coins) == "600");
        CHECK(Tweens::Count() == 0);
    }
    // Once for the stop and once for the limit, which are reported alike.
    CHECK(std::ranges::count(log.lines, "You has canceled overlay value animation ::coin") == 2);
}

TEST_CASE_FIXTURE(Counters, "a reward flies into its counter, which never runs ahead")
{
    const auto show = [&](OverlayStatusInfo& counter, int count) {
        // Set before the wallet changes, so that the counter keeps the old number until the reward
        // lands.
        counter.IsDelayCountOnEnable = true;
        Wallet::Grant([&] { Wallet::Gain(counter.StatusStoreKey(), count, "test"); });
        PopupManager::Show("RewardAnimPopup", RewardAnimPopup::Params(&counter, count));
        std::string seen = Watch(counter, [] { return !PopupManager::CurrentPopup() && !PopupManager::IsChanging(); });
        // Cuts out the times, from each @ up to the next space: 600@0 603@90 becomes 600 603.
        for (size_t at; (at = seen.find('@')) != seen.npos;) seen.erase(at, seen.find(' ', at) - at);
        return seen;
    };
    CHECK(show(*coins, 30) == "600 603 606 609 612 615 618 621 624 627 630 ");
    // The overlay leaves with the reward, as the check after the hearts shows, so it has to be
    // opened again for them.
    OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());
    CHECK(show(*hearts, 2) == "3 4 5 ");
    CHECK_FALSE(OverlayManager::IsActive("PlayPopupOverlay"));
    CHECK_FALSE(UIBlocker::Instance().GetNode().Find<TouchArea>()->IsEnabled());
}

TEST_CASE_FIXTURE(Counters, "counters show a reward and a sale at once, unless something flies into them")
{
    OverlayManager::Show("MainSceneOverlay");
    GameLoop::Step();
    // A second coin counter, on the other overlay, which has to hold back just as the first does.
    const CoinStatus& ofPage = *MainSceneOverlay::Instance()->coinStatus;
    GiveRewards({{"coin", 50}}, {"test"}, {});
    CHECK(TextOf(*coins) == "650");
    SellItem({"booster_bomb", 3}, {.where = "test", .price = 150});
    CHECK(TextOf(*coins) == "500");
    // Between hiding and showing, the gain reaches the wallet but no counter: both stay at 500 for
    // more than a second, until a flight brings the 50.
    RewardFlight::HideCounters();
    GiveRewards({{"coin", 50}}, {"test"}, {});
    RewardFlight::ShowCounters();
    GameLoop::Steps(62);
    // The cast gives both pointers one type, without which the type of the list could not be
    // deduced.
    for (const CoinStatus* counter : {static_cast<const CoinStatus*>(coins), &ofPage}) CHECK(TextOf(*counter) == "500");
    // The flight adds nothing to the wallet, which has held 550 since the gain above.
    RewardFlight{}.Fly(Node::Root().AddChild("Card"), {"coin", 50});
    GameLoop::Steps(60);
    CHECK(TextOf(*coins) == "550");

    PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Ignore);
    OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());  // Above another popup nothing flies.
    GiveRewards({{"coin", 50}}, {"test"}, {});
    CHECK(TextOf(*coins) == "600");
}

TEST_CASE_FIXTURE(Counters, "a counter may follow each change of its item, until a popup shows it anew")
{
    coins->SetIsLinkedOnWalletCallbackFromNow(true);
    Wallet::Gain("coin", 5, "test");
    CHECK(TextOf(*coins) == "605");
    PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Ignore);
    // Shown anew, the counter starts from the wallet's 605 and no longer follows it, so the next 5
    // do not appear.
    OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());
    Wallet::Gain("coin", 5, "test");
    CHECK(TextOf(*coins) == "605");
}

TEST_CASE_FIXTURE(Counters, "lives that wait in the inbox fly to the button, not into the counter")
{
    Node &button = Node::Root().AddChild("Claim"), &card = Node::Root().AddChild("Card");
    button.SetPosition({3, -4, 0});
    // The button given here is the target instead of a counter. Card and button have the same
    // parent, so equal positions mean that the card has landed on it.
    RewardFlight{button, {}}.Fly(card, {"heart", 5});
    GameLoop::Steps(60);
    CHECK(card.Position() == button.Position());
}

TEST_CASE_FIXTURE(Counters, "each coin of a gift is heard, and the counter beats with the last one")
{
    const HeardLog log;
    // With this a skipped sound writes a line to the log, which the loop at the end looks for.
    SoundSettings::Instance().warnOnSkip = true;
    Wallet::Gain("coin", 30, "test");
    PopupManager::Show("RewardAnimPopup", RewardAnimPopup::Params(coins, 30));
    for (int i = 0; i < 600 && TextOf(*coins) != "630"; ++i) GameLoop::Step();
    // The counter is still there 17 frames after the last coin and gone after 21, which leaves the
    // beat time to be seen.
    GameLoop::Steps(17);
    CHECK(coins->GetNode().IsActive());
    CHECK(OverlayManager::IsActive("PlayPopupOverlay"));
    CHECK_FALSE(coins->GetNode().FindInChildren<Particles>()->IsPlaying());  // Its sparkles have faded by themselves.
    GameLoop::Steps(4);
    CHECK_FALSE(OverlayManager::IsActive("PlayPopupOverlay"));
    for (const std::string& line : log.lines) CHECK_FALSE(line.starts_with("SoundHelper"));  // Tells of one left out.
}

TEST_CASE_FIXTURE(Counters, "the lives counter shows the time to the next life, or of unlimited ones")
{
    // Asks for the part's own flag, so a hidden parent does not change the answer.
    const auto isShown = [&](const char* part) { return hearts->GetNode().FindNode(part)->IsActiveSelf(); };
    // From here the clock moves with the frames; otherwise the steps below would not bring the
    // time down.
    DeviceClock::FollowGame(DeviceClock::UniversalNow());
    CHECK(TextOf(*hearts) == "3");
    CHECK(isShown("Store/Plus"));
    HeartSystem::AddInfinityHeart(45);
    hearts->RestartToCountHeartTime();
    CHECK_FALSE(isShown("Body/Count"));
    CHECK_FALSE(isShown("Store/Plus"));
    CHECK(TextOf(*hearts, "Body/InfinityTime").size() == 5);
    CHECK(isShown("Body/InfinityHeart"));
    hearts->IsDelayCountOnEnable = true;  // A life flies here.
    // Compared as text below, which works because a clock text of fixed width sorts as its time
    // does: 44:58 comes before 45:00.
    const std::string before = TextOf(*hearts, "Body/InfinityTime");
    GameLoop::Steps(130);
    CHECK(TextOf(*hearts, "Body/InfinityTime") < before);  // The clock goes on.
    hearts->IsDelayCountOnEnable = false;
    // Takes back the same amount, so the counter returns to plain lives; 3 and 2 more make 5,
    // which is full.
    HeartSystem::AddInfinityHeart(-45);
    Wallet::Gain("heart", 2, "test");
    CHECK(TextOf(*hearts) == "5");
    CHECK(TextOf(*hearts, "Body/Time") == "MAX");
    CHECK_FALSE(isShown("Store/Plus"));
}

TEST_CASE_FIXTURE(Counters, "counters above popups close the stores of those below, and open them again")
{
    PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Keep);
    OverlayManager::Show("MainSceneOverlay");
    const MainSceneOverlay& main = *MainSceneOverlay::Instance();
    // Blocked before the popup's counters come, so their leaving does not open this store. Only
    // the coin store, which was closed by their coming, opens again.
    main.heartStatus->SetWillBlockStoreButton(true);
    OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param{.IsHeartInfoActive = false});
    CHECK_FALSE(hearts->GetNode().IsActiveSelf());
    // Off comes first, so that the counters are on again for the checks after the loop.
    for (const bool on : {false, true}) {
        PlayPopupOverlay::Instance()->SetIsAllStatusOn(on);
        CHECK(PlayPopupOverlay::Instance()->IsAllStatusOn() == on);
    }
    CHECK(main.coinStatus->WillBlockStoreButton());
    PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Keep);
    CHECK_FALSE(main.coinStatus->WillBlockStoreButton());
    CHECK(main.heartStatus->WillBlockStoreButton());
    // This time the store is open beforehand, so it has to be open at the end: the block from the
    // round before is not remembered.
    main.heartStatus->SetWillBlockStoreButton(false);
    OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());
    PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Keep);
    CHECK_FALSE(main.heartStatus->WillBlockStoreButton());
}
