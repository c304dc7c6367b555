// The popups around a level: ready, ribbon and fail.
#include "board/BlockGrid.h"
#include "board_view/BlockSpriteName.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "foundation/Root.h"
#include "meta/HeartSystem.h"
#include "meta/Wallet.h"
#include "meta/prompts/FreeBoosterPopup.h"
#include "play_page/BottomUIHandler.h"
#include "play_page/PlayPage.h"
#include "play_page/TopUIHandler.h"
#include "puzzle/PuzzleCtrl.h"
#include "scripting/SceneView.h"
#include "tests/PlayedGame.h"
#include "tests/shell/SessionFixture.h"
#include "ui/sound/SoundHelper.h"

using namespace quillow;

namespace {

// Preference key of a booster won by a video and not yet used. Its value is an index into
// StartBoosters::ids, so 1 is the bomb, and the tests read it with -1 as default, which then means
// that nothing is waiting.
constexpr const char* reward = "FreeBooster_Given";

// PlayedGame already stands in a running level, which is why some tests can begin with GiveUp().
// The constructor puts a default ItemUnlockLevel in place of the loaded one, so that the unlock
// levels written in the tests, such as 7 for boosters, don't move with the game's data.
struct ReadyFixture : PlayedGame {
    ReadyFixture() { Root::Data()->itemUnlockLevel = ItemUnlockLevel(); }

    PuzzleCtrl& Puzzle() const { return *Node::Root().FindInChildren<PuzzleCtrl>(); }
    static TutorialRecord& Tutorial() { return Root::Data()->tutorialdata.Record(); }
    static constexpr auto TextOf = SceneView::TextOf;
    static constexpr auto Popup = SessionFixture::Popup;

    // Takes the level as players count it, from 1, while levelData counts from 0: Ready(7) chooses
    // levelData[6]. A 0 would wrap to a huge index. The popup is only queued here, so the script
    // has to wait until it stands there, and then 60 frames more before anything is tapped.
    void Ready(int level)
    {
        Root::Data()->currentLevel = &Root::Data()->levelData[size_t(level - 1)];
        PlayPage::QueueReadyPopup();
        Do("until ReadyPopup\nframes 60");
    }
    // Needs an open ready popup from which the tap leads straight into the level. It returns when
    // the board has settled, so that boosters can be counted on it. Where another popup comes
    // between, the tests write out the steps themselves.
    void Play() { Do("tap Content/Play\nuntil gone ReadyPopup\nframes 40\nuntil settled"); }
    // Waits for a settled board before it presses back, and leaves the fail popup open, from which
    // the next try can be started.
    void GiveUp() { Do("until settled\nkey back\nuntil QuitPopup\ntap Quit\nuntil FailPopup"); }
};

}  // namespace

TEST_CASE_FIXTURE(ReadyFixture, "boosters are locked until level 7, which brings one of each, once")
{
    // One level below the unlock level, so the lock must still be there and a tap only brings the
    // message.
    Ready(6);
    CHECK_FALSE(SceneView::Find("PlayPopupOverlay"));  // There is nothing to buy yet.
    CHECK(SceneView::Find("Boosters/Bomb/Look/Lock"));
    Do("tap Boosters/Bomb\nframes 10");
    CHECK(TextOf("Messages/Message/Text") == "It will open at level 7");
    Do("key back\nuntil gone ReadyPopup");
    CHECK(Wallet::GetItemCount("booster_bomb") == 0);
    // The second pass enters the same level again. The count must be 1 both times: the gift came
    // with the first visit, and a second one would make it 2.
    for (const bool isFirst : {true, false}) {
        Ready(7);
        CHECK(Popup() == (isFirst ? "BoosterTutorialPopup" : "ReadyPopup"));
        // The tutorial stands over the ready popup and has to go first, because the last key of
        // the pass is meant for the ready popup.
        if (isFirst) Do("key back\nuntil gone BoosterTutorialPopup\nframes 5");
        CHECK(TextOf("Boosters/Rocket") == "1");
        CHECK(SceneView::Find("PlayPopupOverlay"));
        Do("key back\nuntil gone ReadyPopup");
    }
}

TEST_CASE_FIXTURE(ReadyFixture, "a chosen booster is paid for when it stands on the board, also on the next try")
{
    // With the tutorial recorded as seen, it doesn't open over the ready popup, and its gift
    // doesn't disturb the counts below.
    Tutorial().isShowedTutorial = true;
    Wallet::Gain("booster_bomb", 2, "test");
    Wallet::Gain("booster_pop", 1, "test");
    Ready(8);
    // The second tap on Pop takes the choice back, so only the bomb is chosen when the popup is
    // left. Leaving costs nothing: there are still 2 bombs.
    Do("tap Boosters/Bomb\ntap Boosters/Pop\ntap now Boosters/Pop\nkey back\nuntil gone ReadyPopup");
    CHECK(Wallet::GetItemCount("booster_bomb") == 2);
    Ready(8);
    Do("tap Boosters/Bomb\ntap Boosters/Pop\ntap now Boosters/Pop");
    CHECK(TextOf("Boosters/Bomb") == "");  // A tick stands there instead of a number.
    CHECK_FALSE(SceneView::Find("Boosters/Bomb/Look/Free"));
    Play();
    // Only the chosen bomb is paid for, 2 - 1 = 1, and the Pop that was put back stays in the
    // wallet.
    CHECK(Wallet::GetItemCount("booster_bomb") == 1);
    CHECK(Wallet::GetItemCount("booster_pop") == 1);
    CHECK(Puzzle().Grid().GetBlockTypeCount(BlockItem::BOMB) == 1);
    Device::Get().facts.hasNetwork = false;  // Else a video stands in front of the next try.
    GiveUp();
    Do("tap Boosters/Pop\ntap Content/Play\nuntil gone FailPopup\nframes 40\nuntil settled");
    // The bomb of the first try isn't chosen again by itself. Only Pop was tapped in the fail
    // popup, so bombs stay at 1 and Pop goes from 1 to 0.
    CHECK(Wallet::GetItemCount("booster_bomb") == 1);
    CHECK(Wallet::GetItemCount("booster_pop") == 0);
    CHECK(SoundHelper::IsPlaying("bgm_play"));
}

TEST_CASE_FIXTURE(ReadyFixture, "who has none of a booster buys it from there, and it is chosen")
{
    Tutorial().isShowedTutorial = true;
    Ready(8);
    // The first visit to the store ends without buying, and the next tap must open the store again
    // rather than choose a booster that isn't there.
    Do("tap Boosters/Rocket\nuntil ItemStorePopup\nkey back\nuntil gone ItemStorePopup\nframes 5");
    Do("tap Boosters/Rocket\nuntil ItemStorePopup\ntap Buy\nuntil gone ItemStorePopup\nframes 5");
    Play();
    // Nobody tapped the rocket after the purchase, yet Play() used one: 3 were bought and 2 are
    // left.
    CHECK(Wallet::GetItemCount("booster_colrow") == 2);
}

TEST_CASE_FIXTURE(ReadyFixture, "a booster won by a video waits until a level is played with it")
{
    Tutorial().isShowedTutorial = true;
    FreeBoosterPopup::SetFirstFailOnToday(true);  // Until then no other is offered.
    Preferences::SetInt(reward, 1);
    Ready(8);
    Do("tap Boosters/Bomb\nkey back\nuntil gone ReadyPopup");  // It cannot be put back.
    CHECK(Preferences::GetInt(reward, -1) == 1);
    Ready(8);
    // With a bomb already waiting, the way goes straight to the ribbon, without another offer.
    Do("tap Content/Play\nuntil ReadyRibbonPopup");
    CHECK(Preferences::GetInt(reward, -1) == 1);  // The program may still die.
    Do("until gone ReadyRibbonPopup\nframes 40\nuntil settled");
    // The reward is given up late: it is still 1 while the ribbon shows, and -1 once the board has
    // settled with the bomb on it.
    CHECK(Preferences::GetInt(reward, -1) == -1);
    CHECK(Puzzle().Grid().GetBlockTypeCount(BlockItem::BOMB) == 1);
}

TEST_CASE_FIXTURE(ReadyFixture, "after a lost level a video brings a booster for the next try")
{
    Tutorial().isShowedTutorial = true;
    GiveUp();
    CHECK(FreeBoosterPopup::FirstFailOnToday());
    CHECK_FALSE(SceneView::Find("FailPopup/Body/Content/Play"));
    // Read before the film, as a copy that outlives the popup, to be compared with what was really
    // won.
    const std::string promised = SceneView::Find("Video/Look/Item")->Find<Image>()->GetSprite()->name;
    Do("tap Content/Video\nuntil AdFilm\nframes 120\nkey back\nframes 30\ntap Leave");  // No reward yet.
    Do("until NotConnectionPopup\nframes 30\nkey back\nuntil gone NotConnectionPopup\nframes 60");
    Do("tap Content/Video\nuntil AdFilm\nuntil gone AdFilm\nframes 60");
    const int won = Preferences::GetInt(reward, -1);
    // Which booster comes isn't known beforehand. The test has to stop at -1, because the value is
    // used as an index right below.
    REQUIRE(won >= 0);
    CHECK(promised == BlockSpriteName::GetItemName(StartBoosters::ids[size_t(won)]));
    Do("key back\nuntil MainPage");  // It is kept for later.
    CHECK(Preferences::GetInt(reward, -1) == won);
    Ready(1);
    // The names follow the order of StartBoosters::ids: 0 is Rocket, 1 is Bomb, 2 is Pop. Even
    // level 1, where boosters are still locked, shows the won one as free.
    CHECK(SceneView::Find("Boosters/" + std::string(won == 0 ? "Rocket" : won == 1 ? "Bomb" : "Pop") + "/Look/Free"));
}

TEST_CASE_FIXTURE(ReadyFixture, "who failed today is offered a booster in a box on the way into the next level")
{
    Tutorial().isShowedTutorial = true;
    FreeBoosterPopup::SetFirstFailOnToday(true);
    // Only 2 frames pass after the film, so the reward must be stored at once and not when the
    // level begins.
    const std::string watch = "tap FreeBoosterPopup/Body/Content/Watch\nuntil AdFilm\nuntil gone AdFilm\nframes 2";
    const std::string close = "tap 20 1900\ntap FreeBoosterPopup/Body/Close";  // A tap beside it is no answer.
    for (const std::string& answer : {std::string("key back"), watch, close}) {
        const bool isWatched = answer == watch;
        Ready(8);
        Do("tap Content/Play\nuntil FreeBoosterPopup\nframes 40\n" + answer);
        // The count runs 1, 0, 1 over the three answers: refusing adds one, and a watched film
        // sets it back, else the last pass would find 2.
        CHECK(Preferences::GetInt("FREE_BOOSTER.CANCEL_COUNT") == int(!isWatched));
        CHECK((FreeBoosterPopup::waitingBooster.Get(-1) != -1) == isWatched);  // Whenever the program ends.
        Do("until gone ReadyPopup\nframes 40\nuntil settled");
        int items = 0;
        // The booster is drawn by chance, and a rocket may lie in a column or a row, so all four
        // kinds are added up. The sum is 1 after a film and 0 after a refusal.
        for (const BlockItem item : {BlockItem::COL, BlockItem::ROW, BlockItem::BOMB, BlockItem::POP})
            items += Puzzle().Grid().GetBlockTypeCount(item);
        CHECK(items == int(isWatched));
    }
}

TEST_CASE_FIXTURE(ReadyFixture, "whose last life ends during a film finds the booster chosen, below the store of lives")
{
    Tutorial().isShowedTutorial = true;
    FreeBoosterPopup::SetFirstFailOnToday(true);
    // Five is the full stock, so from here on only the endless lives of the next line let the
    // player in.
    Wallet::Use("heart", 5, "test");
    HeartSystem::AddInfinityHeart(10);
    Ready(8);
    Do("tap Content/Play\nuntil FreeBoosterPopup\ntap FreeBoosterPopup/Body/Content/Watch\nuntil AdFilm");
    // The negative amount ends the endless lives while the film runs. The way into the level was
    // already begun, and it must now turn to the store of lives.
    HeartSystem::AddInfinityHeart(-100);
    Do("until HeartStorePopup\nkey back\nuntil gone HeartStorePopup\nframes 5");
    CHECK(Popup() == "ReadyPopup");
    CHECK(SceneView::Find("Look/Free"));
    // One life opens the way again, and the booster from the film is used up by this try.
    Wallet::Gain("heart", 1, "test");
    Play();
    CHECK(Preferences::GetInt(reward, -1) == -1);
}

TEST_CASE_FIXTURE(ReadyFixture, "without a life the way leads to the store and back, never into a level")
{
    Wallet::Use("heart", 5, "test");
    Ready(2);
    Do("tap Content/Play\nuntil HeartStorePopup\nkey back\nuntil gone HeartStorePopup\nframes 5");
    CHECK(Popup() == "ReadyPopup");
    Wallet::Gain("heart", 1, "test");
    Play();
    // A stage counts from 0, so level 2 is stage 1.
    CHECK(Puzzle().CurrentLevel().stage == 1);
    GiveUp();
    CHECK(Wallet::GetItemCount("heart") == 0);
    // Closing the store uncovers the fail popup again, and the second key leaves that one for the
    // main page.
    Do("tap Content/Play\nuntil HeartStorePopup\nkey back\nuntil gone HeartStorePopup\nkey back");
    Do("until MainPage");
}

TEST_CASE_FIXTURE(ReadyFixture, "each try puts one life at stake, and only a lost one costs it")
{
    GiveUp();
    CHECK(TextOf("FailPopup/Body/Sign") == "Level 1");
    CHECK(SceneView::Find("FailPopup/Body/Content/Heart"));
    // The full stock is 5, and the lost try cost one.
    CHECK(Wallet::GetItemCount("heart") == 4);
    CHECK(TextOf("FailPopup/Body/Content/Missions") == std::to_string(Puzzle().Missions()[0].Count()));
    Do("tap 20 1900\ntap Content/Play\nuntil settled");  // A tap beside it doesn't lead away.
    CHECK(Wallet::GetItemCount("heart") == 4);
    // What counts is how the try began. This one started with a life at stake, so losing it still
    // takes the count from 4 to 3. The next one starts under endless lives and costs nothing.
    HeartSystem::AddInfinityHeart(60);  // Too late for this one.
    GiveUp();
    CHECK(Wallet::GetItemCount("heart") == 3);
    Do("tap Content/Play\nuntil settled");
    GiveUp();
    CHECK_FALSE(SceneView::Find("FailPopup/Body/Content/Heart"));
    CHECK(Wallet::GetItemCount("heart") == 3);
}

TEST_CASE_FIXTURE(ReadyFixture, "the ribbon goes by itself, and four times as fast after a tap")
{
    // Starts the page's entrance anew and returns how many frames the ribbon stood there while the
    // given lines ran. The time scale must be 1 again afterwards, or the rest of the game would go
    // on too fast.
    const auto framesOfRibbon = [&](const std::string& meanwhile) {
        Node::Root().FindInChildren<PlayPage>()->Init();
        Do("until ReadyRibbonPopup");
        const int start = GameLoop::FrameCount();
        Do(meanwhile + "\nuntil gone ReadyRibbonPopup");
        CHECK(GameLoop::TimeScale() == 1);
        return GameLoop::FrameCount() - start;
    };
    // 1.8 seconds at 60 frames are 108 frames. At four times the speed 27 are left, hence the
    // limit of 30 below.
    CHECK(framesOfRibbon("") == doctest::Approx(60 * 1.8).epsilon(0.05));
    CHECK(framesOfRibbon("tap 540 1700\ntap 540 1700") < 30);
    CHECK(framesOfRibbon("key back") < 30);
}

TEST_CASE_FIXTURE(ReadyFixture, "first the ribbon, then the news of a tool, then the boosters")
{
    Tutorial().isShowedTutorial = true;
    Wallet::Gain("booster_bomb", 1, "test");
    Ready(7);
    // The 200 frames give the booster ample time to appear too early. It must wait until the news
    // of the tool is closed.
    Do("tap Boosters/Bomb\ntap Content/Play\nuntil ReadyRibbonPopup\nuntil ItemUnlockPopup\nframes 200");
    CHECK_FALSE(SceneView::Find("ReadyRibbonPopup"));
    CHECK(Puzzle().Grid().GetBlockTypeCount(BlockItem::BOMB) == 0);
    Do("key back\nuntil gone ItemUnlockPopup\nframes 120");
    CHECK(Puzzle().Grid().GetBlockTypeCount(BlockItem::BOMB) == 1);
}

TEST_CASE_FIXTURE(ReadyFixture, "the board is as large as the screen allows, and hides neither bar")
{
    for (const auto& [size, isWidthShort] : {std::pair("1080 2520", true), {"1536 2048", false}}) {
        Do("size " + std::string(size) + "\nframes 2\nlevel 1\nframes 1");
        const float side = 9 * Puzzle().Grid().sizeX;  // Of a full board; this one is smaller.
        // The height between the lower end of the top bar and the upper end of the bottom bar.
        const float room = Node::Root().FindInChildren<TopUIHandler>()->trTopEndPoint->Position().y -
                           Node::Root().FindInChildren<BottomUIHandler>()->trBottomEndPoint->Position().y;
        CHECK(side < Camera::ViewSize().x);
        // On the tall screen the width sets the limit, and the board takes over nine tenths of it.
        // On the wide one the height does, and the board fills the room exactly.
        if (isWidthShort)
            CHECK(side > 0.9f * Camera::ViewSize().x);
        else
            CHECK(side == doctest::Approx(room));
        // The small factor only allows for rounding of floats.
        CHECK(side <= room * 1.0001f);
    }
}

TEST_CASE_FIXTURE(SessionFixture, "who is killed over the first boosters has them, and is not given them again")
{
    Start();
    // Start() begins the program again while the popup has just opened. The first pass shows that
    // the gift is already stored by then, the second that it isn't added again, which would give
    // 2.
    for (int start = 0; start < 2; ++start) {
        Root::Data()->currentLevel = &Root::Data()->levelData[6];
        PlayPage::QueueReadyPopup();
        Do("until ReadyPopup");
        Start();
        for (const char* id : {"booster_colrow", "booster_bomb", "booster_pop"}) CHECK(Wallet::GetItemCount(id) == 1);
    }
}

TEST_CASE_FIXTURE(SessionFixture, "what a video has brought outlives the program")
{
    Start();
    Root::Data()->tutorialdata.Record().isShowedTutorial = true;
    // Makes room below the full stock of 5, so that the life from the second film can be counted.
    Wallet::Use("heart", 2, "test");
    const std::string watch = "\nuntil AdFilm\nuntil gone AdFilm\nframes 2";
    Do("until settled\nkey back\nuntil QuitPopup\ntap Quit\nuntil Content/Video\ntap Content/Video" + watch);
    Start();
    CHECK(FreeBoosterPopup::waitingBooster.Get(-1) != -1);
    Do("frames 200\npage MainPage\npopup HeartStorePopup\ntap HeartStorePopup/Body/Content/Free" + watch);
    // Taken before the restart, so the comparison fails if the life from the film was only held in
    // memory.
    const int lives = HeartSystem::HeartCount();
    Start();
    CHECK(HeartSystem::HeartCount() == lives);
}
