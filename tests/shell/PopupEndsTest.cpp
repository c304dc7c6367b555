// Popups that close themselves, while the device asks something just then.
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "meta/HeartStorePopup.h"
#include "meta/HeartSystem.h"
#include "meta/PlannerBuild.h"
#include "meta/rewards/RewardAnimPopup.h"
#include "play_page/ContinuePopup.h"
#include "tests/shell/SessionFixture.h"

using namespace quillow;

namespace {

// Opens a popup up to the point where it ends without the player, has the device ask a question at
// a chosen frame, and sees whether all of it still comes to an end.
struct PopupEnds : SessionFixture {
    struct Case {
        const char* popup;
        ScreenValue param;
        const char* way;  // What leads to its end.
    };

    PopupEnds()
    {
        Start("seed 5\nclock 2026-01-05 10:00:00");
        Do("page MainPage\nframes 2\ncleared 35\npref firstContinue 0\nframes 200");  // Until a video is loaded.
        // No level is being played on the main page, so the current one is set by hand.
        Root::Data()->currentLevel = &Root::Data()->levelData[0];
    }

    // Up to its last step that needs the player.
    void Open(const Case& opened)
    {
        // The same popup is opened many times in one test. What an earlier opening has saved is
        // deleted first, so that each try starts alike and takes the same number of frames.
        Preferences::Delete("dailyRewardDate");
        Preferences::Delete("DAILY_REWARD_INDEX");
        Preferences::Delete("WELCOME_BACK_MOVE");
        PlannerBuild::SetPackageRewardState(0, 0);
        // There are coins for a full set of hearts, and then no hearts, so a purchase is both
        // possible and of use.
        Wallet::Gain("coin", HeartSystem::MaxHeartCount * HeartStorePopup::HEART_PRICE, "test");
        Wallet::Use("heart", Wallet::GetItemCount("heart"), "test");
        // An old answer would hide that this opening never gave one.
        answer.reset();
        PopupManager::Show(opened.popup, opened.param, [this](const ScreenValue& given) { answer = given; });
        Do(opened.way);
    }
    static void Ask() { Device::Get().Ask({"News", "The bakery has a message.", "Yes", "", {}}); }
    // Answers only the device.
    bool Ends()
    {
        for (int frame = 0; frame < 900; ++frame) {
            // All three must hold at once: a question may still be waiting while no popup is in
            // front.
            if (Popup().empty() && !PopupManager::IsChanging() && !Device::Get().PendingQuestion()) return true;
            // Back is pressed only when the question box is in front and standing still. Pressed
            // at another time it could close the popup under test, which has to end by itself.
            if (Popup() == "QuestionBox" && !PopupManager::IsChanging()) {
                Input::Press(Key::Back);
                Input::Release(Key::Back);
            }
            GameLoop::Step();
        }
        return false;
    }

    std::optional<ScreenValue> answer;
};

}  // namespace

TEST_CASE_FIXTURE(PopupEnds, "a popup that closes itself does so whenever the device asks something")
{
    constexpr int before = 19;  // Frames; the box takes less to open.
    const Case cases[] = {
        {"HeartStorePopup", {}, "frames 75\ntap HeartStorePopup/Body/Content/Buy"},
        {"DailyRewardPopup", {}, "frames 250\ntap Claim"},
        {"WelcomeBackPopup", {}, "frames 30\ntap Claim"},
        {"RewardChestPopup", {}, "frames 40\ntap Open\nframes 110\ntap Claim"},
        {"RewardAnimPopup", RewardAnimPopup::Params(nullptr, 1, "booster_bomb"), "frames 1"},
        {"ReadyRibbonPopup", {}, "frames 1"},
    };
    for (const Case& tried : cases) {
        CAPTURE(tried.popup);
        Open(tried);
        // Each popup that leaves overwrites this, so after the first, undisturbed run it holds the
        // frame of the last one, counted from the end of Open.
        int end = 0;  // Where the last one begins to leave.
        const int start = GameLoop::FrameCount();
        auto leaving = PopupEvent::onWillLeave.Subscribe([&] { end = GameLoop::FrameCount() - start; });
        REQUIRE(Ends());
        // The tries below make popups leave too and must not move the end that was measured.
        leaving.reset();
        // For an end at frame 60 the question comes at each frame from 41 to 60, for one at frame
        // 10 from 0 to 10. Each try needs its own Open.
        for (int frame = std::max(0, end - before); frame <= end; ++frame) {
            CAPTURE(frame);
            Open(tried);
            GameLoop::Steps(frame);
            Ask();
            REQUIRE(Ends());
            REQUIRE(answer.has_value());
        }
    }
}

TEST_CASE_FIXTURE(PopupEnds, "a video that was watched to its end is paid whenever the device asks something")
{
    const Case cases[] = {
        {"ContinuePopup", ContinuePopup::Param{}, "tap ContinuePopup/Body/Content/Video"},
        {"FreeBoosterPopup", {}, "tap FreeBoosterPopup/Body/Content/Watch"},
        {"HeartStorePopup", {}, "tap HeartStorePopup/Body/Content/Free"},
    };
    for (const Case& tried : cases)
        for (const int frame : {0, 700, 710, 715}) {  // It ends soon.
            CAPTURE(tried.popup);
            CAPTURE(frame);
            Open(tried);
            // The frames count from the film's appearance, so 0 asks right at its start.
            Do("until AdFilm\nframes " + std::to_string(frame));
            Ask();
            REQUIRE(Ends());
            REQUIRE(answer.has_value());
            // Only an answer that holds a ContinueType is compared. For the other popups it is
            // enough that they answered.
            if (const auto* way = answer->As<ContinueType>()) CHECK(*way == ContinueType::Video);
            Do("frames 200");
        }
}

TEST_CASE_FIXTURE(PopupEnds, "who leaves a video learns that it brings nothing, whenever the device asks something")
{
    for (const int frame : {2, 15}) {
        CAPTURE(frame);
        Open({"HeartStorePopup", {}, "tap HeartStorePopup/Body/Content/Free\nuntil AdFilm\nframes 30"});
        Ask();
        GameLoop::Steps(frame);
        // The method is called directly, since the question box may lie over the film and catch a
        // tap. Nothing answers the question in this test, so the notice has to come in spite of
        // it.
        SceneView::Find("AdFilm")->Call("OnClickLeave");
        Do("until NotConnectionPopup 90");
        CHECK(SceneView::TextOf("NotConnectionPopup/Body/Sign") == "No gift yet");
        CHECK(SceneView::TextOf("NotConnectionPopup/Body/Content/Text") == "Please try again later.");
        PopupManager::Clear();
        Do("frames 200");  // Until the next video is loaded.
    }
}
