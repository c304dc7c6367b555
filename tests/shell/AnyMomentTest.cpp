// Something happens in the middle of a reward's way: the player keeps what is his, and some tap leads on.
#include <fmt/format.h>
#include <sys/wait.h>

#include <fstream>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/scene/GameLoop.h"
#include "engine/ui/Button.h"
#include "meta/HeartSystem.h"
#include "meta/gifts/PostSystem.h"
#include "platform/services/GiftWallet.h"
#include "tests/FullDisk.h"
#include "tests/RunAndKill.h"
#include "tests/shell/SessionFixture.h"

using namespace quillow;

namespace {

constexpr int giftCoins = 7;
constexpr int troubleFrames = 70;  // Until there is a network or room again.

// One way to a reward: prepare is run before the main page is opened, then the taps are tried in
// order while Play counts its rounds up to frames.
struct Flow {
    const char* name;
    int lives;
    std::string prepare;
    std::vector<std::string> taps;  // Each as soon as it counts.
    int frames;
};
const Flow flows[] = {
    {"a mission is paid",
     5,
     "pref DAILY_MISSION_Step 1\npref DAILY_MISSION_2 0\npref DAILY_MISSION_COUNT 999",
     {"Events/DailyMission", "Rows/1/Open/Claim", "DailyMissionPopup/Body/Close"},
     420},
    {"the wheel turns",
     5,
     "",
     {"Events/DailySpin", "DailySpinPopup/Body/Spin", "DailySpinPopup/Body/Claim", "DailySpinPopup/Body/Close"},
     720},
    {"lives are bought", 3, "", {"Hearts/Store", "HeartStorePopup/Body/Content/Buy"}, 300},
};

// Plain numbers without pointers, so Try can send them through a pipe as bytes.
struct Goods {
    int coins = 0, lives = 0, others = 0;
    bool operator==(const Goods&) const = default;
};

// Begin brings the game to the start of a flow once. Try then forks a copy for each trial, in
// which Play taps its way through and Happen interferes in one round.
struct AnyMoment : SessionFixture {
    void Begin(const Flow& flow)
    {
        RemoveSaved();
        Start("clock 2026-01-05 10:00:00\nseed 4");
        Do("page MainPage\nframes 2\ncleared 35\npref DAILY_MISSION_UNLOCK 1\npref DAILY_SPIN_IS_UNLOCK 1");
        Do("pref DAILY_REWARD_INDEX 7\nframes 30");  // Midnight brings no other gift.
        Root::Data()->tutorialdata.Record().isShowedTutorial = true;
        LeavePopups();
        Do(flow.prepare + "\npage MainPage\nframes 60");
        LeavePopups();
        // Spends down to the lives that the flow wants: with 5 hearts and a flow of 3, two are
        // used; with a flow of 5, none.
        Wallet::Use("heart", HeartSystem::HeartCount() - flow.lives, "test");
        Wallet::Save();
    }
    void LeavePopups()
    {
        // At most 20 rounds, so a popup that refuses to close can't hang the test; Play checks
        // afterwards whether one is left.
        for (int i = 0; i < 20 && !Popup().empty(); ++i) {
            if (SceneView::Find("Claim")) Do("tap Claim\nframes 200");
            Do("key back\nframes 60");
        }
    }
    static Goods Owned()
    {
        // A post counts as a life, so the sum is the same whether a life waits in the post or is
        // already among the hearts.
        Goods goods{Wallet::GetItemCount("coin"), HeartSystem::HeartCount() + int(PostSystem::Posts().size())};
        for (const InventoryItem& item : Wallet::Inventory())
            if (item.id != "coin" && item.id != "heart") goods.others += item.count;
        return goods;
    }

    enum class Happening { Nothing, Midnight, NoNetwork, Gift, Pause, FullDisk };
    void Happen(Happening what)
    {
        // Play counts this down in the same round already: trouble that begins in round 0 stands
        // at 69 after it and ends in round 69.
        trouble = troubleFrames;
        // Begin sets the clock to 10:00, so 14.5 hours later it is past midnight.
        if (what == Happening::Midnight) Do("later 14.5");
        if (what == Happening::NoNetwork) Device::Get().facts.hasNetwork = false;
        if (what == Happening::Gift) GiftWallet::Get().Grant([] { GiftWallet::Get().Gain("coin", giftCoins, "test"); });
        if (what == Happening::FullDisk) disk.emplace();
        if (what != Happening::Pause) return;
        GameLoop::RaisePause(true);
        Do("later 2");
        GameLoop::RaisePause(false);
    }
    void Recover()
    {
        Device::Get().facts.hasNetwork = true;
        disk.reset();
    }

    static bool TakesTaps(const std::string& name)
    {
        const Node* node = SceneView::Find(name);
        // A name that isn't there or has no button counts as not ready, so Play just goes on
        // stepping.
        const Button* button = node ? node->Find<Button>() : nullptr;
        return button && button->isInteractable;
    }

    // What is owned at its end. Empty: the way was lost.
    std::optional<Goods> Play(const Flow& flow, Happening what, int at)
    {
        size_t next = 0;
        for (int frame = 0; frame < flow.frames; ++frame) {
            if (frame == at) Happen(what);
            if (trouble > 0 && --trouble == 0) Recover();
            // The order matters: a popup in motion is left to finish, a question is dismissed
            // before the next tap, and next moves on only when a tap is sent.
            if (PopupManager::IsChanging())
                script->Step();
            else if (Popup() == "QuestionBox")
                Do("key back");
            else if (next < flow.taps.size() && TakesTaps(flow.taps[next]))
                Do("tap now " + flow.taps[next++]);
            else
                script->Step();
        }
        // Trouble that starts late hasn't run out yet: from round 298 of 300 just two rounds are
        // left. The disk has to take data again for the check below.
        Recover();
        LeavePopups();
        if (!Popup().empty() || !SceneView::Find("Home/Play")) return std::nullopt;
        Do("tap Home/Play\nframes 90");
        if (Popup().empty()) return std::nullopt;
        Preferences::SetInt("moment", at);
        Preferences::Flush();
        std::ifstream file(folder / "preferences");
        const std::string saved(std::istreambuf_iterator<char>(file), {});
        // The wallet in memory must stand in the saved file word for word; otherwise the way
        // counts as lost.
        return saved.find(Wallet::ToJson()) != saved.npos ? std::optional(Owned()) : std::nullopt;
    }
    // The same, in a process of its own: the next one starts from here, too.
    std::optional<Goods> Try(const Flow& flow, Happening what, int at)
    {
        int ends[2];
        REQUIRE(pipe(ends) == 0);
        const pid_t child = Fork();
        if (child == 0) {
            const auto goods = Play(flow, what, at);
            if (goods) (void)!write(ends[1], &*goods, sizeof *goods);
            // Leaves without running destructors, so the fixture is taken down in the parent
            // alone.
            _exit(0);
        }
        // If the parent kept its own writing end open, read would wait forever for a child that
        // ended without an answer.
        close(ends[1]);
        Goods goods;
        const bool isWhole = read(ends[0], &goods, sizeof goods) == sizeof goods;
        close(ends[0]);
        waitpid(child, nullptr, 0);
        return isWhole ? std::optional(goods) : std::nullopt;
    }

    int trouble = 0;
    std::optional<FullDisk> disk;
};

}  // namespace

TEST_CASE_FIXTURE(AnyMoment, "whatever happens while a reward is on its way, it is kept, and the game goes on")
{
    constexpr int stride = 149;  // Frames between two tries. All of them take an hour.
    for (const Flow& flow : flows) {
        CAPTURE(flow.name);
        Begin(flow);
        const Goods before = Owned();
        // The undisturbed run is the measure for the others. It must change something, or
        // comparing with it would prove nothing.
        const auto usual = Try(flow, Happening::Nothing, 0);
        REQUIRE(usual);
        CHECK(*usual != before);
        for (const Happening what :
             {Happening::Midnight, Happening::NoNetwork, Happening::Gift, Happening::Pause, Happening::FullDisk}) {
            // A flow of 420 frames is disturbed at 0, 149 and 298.
            for (int at = 0; at < flow.frames; at += stride) {
                CAPTURE(int(what));
                CAPTURE(at);
                const auto goods = Try(flow, what, at);
                REQUIRE(goods);
                Goods expected = *usual;
                if (what == Happening::Gift) expected.coins += giftCoins;
                // A mission's reward that was not taken goes with its day, and waits while there is no network.
                const bool isUntaken =
                    (what == Happening::Midnight || what == Happening::NoNetwork) && *goods == before;
                CHECK((*goods == expected || isUntaken));
            }
        }
    }
}
