/*
 * Taps through the main page and its popups: tabs, shop, messages, settings, play buttons and the
 * way from a chosen level into the game. The fixture starts each case as a new player, who begins
 * in a level, and takes him to the main page. The cases drive it by script through Do, let frames
 * pass until things have settled, and read the result from names and texts in the scene. Where a
 * precise frame counts, they press and step directly.
 */
#include "board/DudeDadovConstant.h"
#include "engine/data/Preferences.h"
#include "engine/device/RecordingDevice.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "foundation/Define.h"
#include "meta/AutomaticPopups.h"
#include "meta/HeartSystem.h"
#include "meta/MessageSystem.h"
#include "meta/PlayerState.h"
#include "meta/PopupPlayButtonHandler.h"
#include "meta/Tool.h"
#include "meta/counters/HeartStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/prompts/HavingFunPopup.h"
#include "play_page/PlayPage.h"
#include "shell/LoadingIndicator.h"
#include "shell/MainPage.h"
#include "tests/shell/SessionFixture.h"
#include "ui/PopupHandler.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/sound/SoundHelper.h"

using namespace quillow;

namespace {

struct MainPageFixture : SessionFixture {
    MainPageFixture()
    {
        Start();
        Do("page MainPage\nframes 2");
    }
    // Closes what stands open, one after another, and names it.
    std::string CloseAll()
    {
        std::string names;
        // Frames run before the first look and after every close, so a popup that waits behind
        // another has time to come. The names keep their order, each followed by a blank.
        for (Do("frames 20"); !Popup().empty(); Do("frames 20")) {
            names += Popup() + " ";
            PopupManager::Close(true);
        }
        return names;
    }
};

}  // namespace

TEST_CASE_FIXTURE(MainPageFixture, "tabs open by their buttons and by the coins' plus")
{
    // The text of a tab's button is found just while that tab is open, so it tells which one is
    // shown.
    const auto isShown = [](const char* text) {
        return SceneView::Find("Bar/Buttons/" + std::string(text)) != nullptr;
    };
    CHECK(isShown("Home/Text"));
    Do("tap Buttons/Shop\nframes 20");
    CHECK(isShown("Shop/Text"));
    CHECK_FALSE(isShown("Home/Text"));
    Do("tap Buttons/Home\nframes 20\ntap Coins/Store\nframes 20");
    CHECK(isShown("Shop/Text"));
    Do("tap ShopCard\nframes 20");
    CHECK(TextOf("Messages/Message/Text") == "It will open at level 7");
}

TEST_CASE_FIXTURE(MainPageFixture, "tabs are swiped wherever the finger begins, and who stops the shop presses nothing")
{
    // Finger 1 goes the way in five steps with a frame after each, so a way of 400 is 80 a step,
    // and it lets go where the last step ended.
    const auto swipe = [](const char* start, Vector2 way) {
        const Vector2 from = SceneView::Bounds(*SceneView::Find(start))->Center();
        Input::Press(from, 1);
        for (int i = 1; i <= 5; ++i) {
            Input::Move(from + way * (float(i) / 5), 1);
            GameLoop::Step();
        }
        Input::Release(from + way, 1);
    };
    Do("size 1080 1440\ncleared 5\nframes 20\npress 40 700");  // A thumb rests there.
    // The rows build on one another: each swipe starts in the tab where the one before ended, so
    // they can't be reordered. The slant of 60 must not keep a swipe from counting.
    for (const auto& [start, way, tab] : {std::tuple("Play/Look", 400, "Shop"),
                                          {"ShopCard", -400, "Home"},
                                          {"Play/Look", -400, "Package"},
                                          {"Head/Row/Gauge", 400, "Home"},
                                          {"Play/Look", 400, "Shop"}}) {
        CAPTURE(start);
        swipe(start, {float(way), 60});
        Do("frames 20");
        CHECK(SceneView::Find("Bar/Buttons/" + std::string(tab) + "/Text"));
        // A swipe that starts on a button must not press it.
        CHECK(Popup() == "");
    }
    // The shop still glides two frames later, and "tap now" merely stops it. Once it rests, a tap
    // on the same card brings the message.
    swipe("ShopCard", {0, -300});
    Do("frames 2\ntap now ShopCard\nframes 20");
    CHECK_FALSE(SceneView::Find("Messages/Message"));
    Do("tap ShopCard\nframes 20");
    CHECK(SceneView::Find("Messages/Message"));
}

TEST_CASE_FIXTURE(MainPageFixture, "a booster in the shop shows its price, and only who buys it sees it come")
{
    // For a new player the card merely tells when it will open; these two lines come first so that
    // it sells.
    Root::Data()->tutorialdata.Record().isShowedTutorial = true;
    PlayerState::onUnlocked.Raise();
    Do("tap Buttons/Shop\nframes 20");
    CHECK(TextOf("ShopCard/Look/Offer") == std::to_string(Tool::Of(UseItem::BOOSTER_COLROW).price));
    Do("tap ShopCard\nuntil ItemStorePopup\nkey back\nuntil gone ItemStorePopup\nframes 5");
    CHECK(Popup() == "");
    Do("tap ShopCard\nuntil ItemStorePopup\ntap Buy\nuntil RewardAnimPopup\nframes 5");
    CHECK(TextOf("RewardAnimPopup") == "3");
}

TEST_CASE_FIXTURE(MainPageFixture, "a message can be read, also after the one before has faded")
{
    for (const char* text : {"first", "second"}) {
        MessageSystem::ShowMessage(text);
        Do("frames 60");
        CHECK(TextOf("Messages/Message/Text") == text);
        // The first message has faded before the second comes, so the second round fails if the
        // faded alpha is kept.
        CHECK(SceneView::Find("Messages/Message")->Find<CanvasGroup>()->alpha == 1);
        Do("until gone Messages/Message");
    }
}

TEST_CASE_FIXTURE(MainPageFixture, "tabs and their buttons fill a screen that turns")
{
    for (const char* size : {"1920 1080", "1080 1920"}) {
        Do("size " + std::string(size));  // In the first picture already.
        const float width = SceneView::Find("MainPage/Canvas")->Rect()->Size().x;
        CHECK(SceneView::Find("Strip/Home")->Rect()->Size().x == doctest::Approx(width));
        CHECK(SceneView::Find("Buttons/Home")->Rect()->Size().x == doctest::Approx(width / 3));
    }
}

TEST_CASE_FIXTURE(MainPageFixture, "the main page sets back the game's speed, unless the solver has set it")
{
    for (const bool isSolving : {false, true}) {
        // The main page asks this function whether to leave the speed alone. With false the 3 goes
        // back to 1, with true it stays.
        MainPage::keepsTimeScale = [=] { return isSolving; };
        GameLoop::SetTimeScale(3);
        Do("page PlayPage\nframes 60\npage MainPage\nframes 60");
        CHECK(GameLoop::TimeScale() == (isSolving ? 3 : 1));
    }
}

TEST_CASE_FIXTURE(MainPageFixture, "the back key asks before the game ends, in every tab")
{
    for (const char* tab : {"Shop", "Package", "Home"})
        Do("tap Buttons/" + std::string(tab) + "\nkey back\nuntil ExitPopup\ntap Stay\nuntil gone ExitPopup");
    CHECK_FALSE(GameLoop::IsQuitRequested());
    Do("key back\nuntil ExitPopup\ntap ExitPopup/Body/Content/Ok\nframes 20");
    CHECK(GameLoop::IsQuitRequested());
}

TEST_CASE_FIXTURE(MainPageFixture, "popups come by themselves in their order, at every return to the home tab")
{
    bool isSpinDue = true;
    const auto always = [] { return true; };
    std::string closed;
    // Popups that there are already stand in for those of the features.
    for (const char* name : {"DailyMissionPopup", "BeginnersBundlePopup", "LuckyBundlePopup", "DailyRewardPopup"})
        AutomaticPopups::Add(name, {.isDue = always});
    // Due until it is closed once, so it comes at the first return and is missing at the second.
    AutomaticPopups::Add("DailySpinUnlockPopup", {.isDue = [&] { return isSpinDue; },
                                                  .onClose = [&](auto&) { isSpinDue = false; },
                                                  .endsPlay = [&] { return isSpinDue; }});
    struct Stand : PopupHandler {};
    for (const char* name : {"DailyRewardPopup", "DailySpinUnlockPopup", "LuckyBundlePopup", "BeginnersBundlePopup",
                             "DailyMissionPopup"}) {
        Node& node = Node::Root().AddChild(name);
        PopupManager::Add(name, node.Add<Stand>());
        node.SetActive(false);
    }
    CHECK(AutomaticPopups::IsAnyEndingPlay());
    Do("tap Buttons/Shop\ntap Buttons/Home");
    // The order isn't the one in which they were added to AutomaticPopups. BeginnersBundlePopup is
    // due too, but stays away at a return that brings LuckyBundlePopup.
    CHECK(CloseAll() == "DailyRewardPopup DailySpinUnlockPopup LuckyBundlePopup DailyMissionPopup ");
    CHECK_FALSE(AutomaticPopups::IsAnyEndingPlay());
    Do("tap Buttons/Shop\ntap Buttons/Home");
    CHECK(CloseAll() == "DailyRewardPopup LuckyBundlePopup DailyMissionPopup ");
}

TEST_CASE_FIXTURE(MainPageFixture, "the counters above popups go with the last one, and stand still between two")
{
    for (const char* name : {"InboxPopup", "HeartStorePopup"}) PopupManager::Queue(name);
    Do("frames 30");
    for (const bool isLast : {false, true}) {
        PopupManager::Close();
        int litFrames = 0;
        // Looks before it steps, so counters that go at once are still seen one time: 1 after the
        // last popup, but 60 of 60 while another one follows.
        for (int i = 0; i < 60; ++i, GameLoop::Step()) litFrames += bool(SceneView::Find("PlayPopupOverlay"));
        CHECK(litFrames == (isLast ? 1 : 60));
        CHECK(bool(PlayPopupOverlay::Instance()) != isLast);
    }
}

TEST_CASE_FIXTURE(MainPageFixture, "a level that was chosen is the one that begins, whatever tab opens meanwhile")
{
    Do("cleared 6");
    for (const int frame : {0, 1, 3, 5}) {  // The strip slides home for twelve.
        CAPTURE(frame);
        Do("tap Buttons/Package\ntap Buttons/Home\nframes " + std::to_string(frame));
        // The place is taken in this very frame of the slide, and the press follows without a step
        // between, so it meets the strip while it may still be moving.
        const Vector2 level = SceneView::Bounds(*SceneView::Find("LevelWidget"))->Center();
        Input::Press(level);
        Input::Release(level);
        Do("frames 30");
        CHECK(Popup() != "ReadyPopup");
        CloseAll();
    }
    Root::Data()->currentLevel = &Root::Data()->levelData[0];
    PlayPage::QueueReadyPopup();
    Do("frames 30");
    // The current level changes behind the open popup. The one it was opened for, stage 0, must
    // begin, not stage 6.
    Root::Data()->currentLevel = &Root::Data()->levelData[6];
    Do("tap ReadyPopup/Body/Content/Play\nuntil PlayPage\nframes 60");
    CHECK(Root::Data()->currentLevel->stage == 0);
}

TEST_CASE_FIXTURE(MainPageFixture, "what waits behind the ready popup doesn't follow the player into the level")
{
    Do("tap Play/Look\nuntil ReadyPopup\nframes 30");
    // Queued behind the ready popup, this one would come next; going into the level has to drop
    // it.
    PopupManager::Queue("StoreUpdatePopup");
    Do("tap ReadyPopup/Body/Content/Play\nuntil PlayPage\nuntil settled");
    CHECK(Popup() == "");
}

TEST_CASE_FIXTURE(MainPageFixture, "who has cleared all levels is told that new ones will come")
{
    for (const int last : {int(Root::Data()->levelData.size()), 40}) {
        CAPTURE(last);
        // The end is once that of the data, once a limit of 40. In both rounds the button shows
        // the last level, not one beyond it.
        DudeDadovConstant::Instance().lastLevelNumber = last;
        Do("cleared " + std::to_string(last) + "\npage MainPage\nframes 30");
        CloseAll();
        Do("tap Play/Look\nframes 30");
        CHECK(TextOf("Messages/Message/Text") == "New levels will be updated soon");
        CHECK(TextOf("Play/Look/Text") == "Level " + std::to_string(last));
        CHECK(Page() + Popup() == "MainPage");
    }
}

TEST_CASE_FIXTURE(MainPageFixture, "who likes the game is led to the store, who does not can write a mail")
{
    auto& device = Device::Use<RecordingDevice>();
    using enum HavingFunPopup::RateType;
    for (const auto& [answer, button, link] :
         {std::tuple(LOVE, "RatePopup/Body/Content/Rate", "market://details?id=com.quillow.game"),
          {NOTREALLY, "FeedbackPopup/Body/Content/Send", "mailto:support@quillow.example"}}) {
        // The task stays in scope while Do runs the frames in which its popup is answered.
        Task<> asking = HavingFunPopup::ShowNextPopupAsType(answer);
        asking.Start();
        Do("until " + std::string(button) + "\ntap " + button + "\nframes 30");
        // Taking back() of an empty list is undefined, so the case stops here if no link was
        // opened.
        REQUIRE_FALSE(device.openedLinks.empty());
        CHECK(device.openedLinks.back().starts_with(link));
    }
}

TEST_CASE_FIXTURE(MainPageFixture, "the settings keep what players choose")
{
    auto& device = Device::Use<RecordingDevice>();
    Do("tap MainSceneOverlay/Safe/Top/Settings\nuntil SettingPopup\ntap Sounds\ntap Support\ntap CopyId");
    CHECK(SceneView::Find("Sounds/Look/Icon")->Find<Image>()->GetSprite()->name == "icon_sfx_off");
    CHECK(device.openedLinks.back() == "mailto:support@quillow.example?subject=%5Bgame%2F1.0.0%2FLinux%5D");
    CHECK(device.Clipboard().size() == 32);
    // A new start reads the options from storage: the tap on Sounds has turned sfx off and left
    // the others on.
    Start();
    CHECK(Preferences::GetText("options") == R"({"currentVersion":"1.0.0","bgm":true,"sfx":false,"notice":true})");
    CHECK_FALSE(SoundHelper::EnableSFX());
    for (const auto& [country, isOffered] : {std::pair("US", false), {"DE", true}, {"KR", true}}) {
        CAPTURE(country);
        Do("country " + std::string(country) + "\npopup SettingPopup\nframes 20");
        CHECK((SceneView::Find("Privacy") != nullptr) == isOffered);
        Do("key back\nframes 20");
    }
}

TEST_CASE_FIXTURE(MainPageFixture, "only developers find gifts below the settings")
{
    Do("popup SettingPopup\nframes 20");
    CHECK(SceneView::Find("Cheats") == nullptr);
    // SceneView::Find passes over what isn't active, while FindNode reaches it. The panel is shown
    // by hand to prove that its button gives nothing as long as cheats are off.
    Node& panel = *SceneView::Find("SettingPopup")->FindNode("Body/Content/Cheats");
    panel.SetActive(true);
    Do("tap Cheats/Coins\nframes 20");
    CHECK(Wallet::GetItemCount("coin") == 1800);
    Define::SetEnableCheat(true);
    Do("tap Cheats/Coins\nframes 120");
    CHECK(Wallet::GetItemCount("coin") == 2800);
}

TEST_CASE_FIXTURE(MainPageFixture, "the play button inside popups shows the next level, or that there is none")
{
    OptionalList<LevelData>& levels = Root::Data()->levelData;
    Node& node = Resources::Instantiate("PopupPlayButton", Node::Root());
    auto& button = *node.Find<PopupPlayButtonHandler>();
    // Joins the texts of the looks that are active, so two at once would show up as a longer text.
    const auto shown = [&] {
        button.SwitchPlayButton(true);
        std::string text;
        for (const auto& look : node.FindNode("Buttons")->Children())
            if (look->IsActive()) text += look->name + " " + look->FindInChildren<Label>()->text;
        return text;
    };
    CHECK(shown() == "Normal 1");
    // Twelve cleared levels are indices 0 to 11, so the next is index 12 with the number 13, which
    // the following line makes a hard one.
    for (size_t i = 0; i < 12; ++i) levels[i].Record().isClear = true;
    levels[12].isHardLevel = true;
    CHECK(shown() == "Hard 13");
    for (LevelData& level : levels) level.Record().isClear = true;
    // With nothing left to play, the number is one past the last level.
    CHECK(shown() == "Disabled " + std::to_string(levels.size() + 1));
    Do("frames 1");
    // No check follows: the animation merely has to run through.
    button.PlayRewardAnim();
    Do("frames 90");
}

TEST_CASE_FIXTURE(MainPageFixture, "the busy sign stays until as many have let it go as asked for it")
{
    const auto isShown = [] { return SceneView::Find("LoadingIndicator") != nullptr; };
    Node& place = *SceneView::Find("Home/Play");
    // Asked for and let go before a frame has run, the sign must not turn up afterwards.
    LoadingIndicator::ShowIndicator(place);
    LoadingIndicator::HideIndicator();
    Do("frames 2");
    CHECK_FALSE(isShown());
    LoadingIndicator::ShowIndicator(place);
    LoadingIndicator::ShowIndicator(place);
    Do("frames 2");
    // One of two requests is still open, so the sign stays.
    LoadingIndicator::HideIndicator();
    CHECK(isShown());
    LoadingIndicator::HideIndicator();
    // One call more than was asked for; the sign is hidden all the same.
    LoadingIndicator::HideIndicator();
    CHECK_FALSE(isShown());
}
