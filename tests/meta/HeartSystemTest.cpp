/*
 * Checks how lives are lost, come back with time and become unlimited for a while. The fixture
 * sets the saved inventory and the saved start of the refill period, then starts the game anew at
 * a chosen minute after noon. After that a test moves the clock, plays or leaves levels and
 * compares the lives, the shown time and the saved start. Many tests start the game a second time,
 * since a change that was not saved, or is applied twice, shows only then.
 */
#include <doctest/doctest.h>

#include "foundation/Root.h"
#include "meta/HeartSystem.h"
#include "tests/meta/WalletFixture.h"

using namespace quillow;

namespace {

struct Lives : WalletPhone {
    Lives()
    {
        Root::SetPostfix("MASTER");
        Finish(Platform::InitAsync());
        Begin(2);
    }

    // As the game starts, at noon, after it was away.
    void Begin(int hearts, double minutesAway = 0, const std::string& refillStart = "NONE")
    {
        // The inventory is a flat list in which each item name is followed by its count. It has to
        // be stored before StartAgain, which reads it back.
        Preferences::SetText("wallet_inventory", "[\"heart\", " + std::to_string(hearts) + "]");
        Preferences::SetText("SAVE_HEARTTIME", refillStart);
        Preferences::Flush();
        StartAgain(minutesAway);
    }
    // Takes minutes since noon, not since the last start: StartAgain(10) twice is the same moment
    // twice. The saved state is loaded and the clock set before HeartSystem is added, so that it
    // finds the time away already passed.
    void StartAgain(double minutesLater)
    {
        GameLoop::Reset();
        Root::Reload();
        Restart();
        now = minutesLater;
        SetClock();
        Node::Root().AddChild("Lives").Add<HeartSystem>();
        DeviceClock::StopUptime(uptime += 20);  // There is no time server to wait for.
        Pass(0);
    }
    // Counts from the present moment, unlike StartAgain, and lets the game run on so that it can
    // notice the new time.
    void Pass(double minutes)
    {
        now += minutes;
        SetClock();
        GameLoop::Steps(62);
    }
    void SetClock() const { DeviceClock::Stop(*ReadDate("01/05/2024 12:00:00") + SpanOfSeconds(now * 60)); }
    static std::string Start() { return Preferences::GetText("SAVE_HEARTTIME"); }

    double now = 0;
    // Shared by all tests of this fixture, so that the uptime goes on growing when a new fixture
    // is made.
    static inline double uptime = 0;
};

}  // namespace

TEST_CASE_FIXTURE(Lives, "lives come back by the clock, also those of the time away")
{
    // A life takes 30 minutes. In the first case 70 minutes bring two lives, use up 60 of them and
    // leave ten, so the period now starts at 13:00 and 20:00 remain. With the clock ten minutes
    // before the start, the start is kept and the wait is 40:00; an hour before it, the period
    // begins anew. Seven lives, more than the maximum, are left as they are.
    const struct {
        int hearts;
        double minutes;  // Since noon, when the period began.
        int after;
        const char *time, *start;
    } cases[] = {
        {2, 70, 4, "20:00", "01/05/2024 13:00:00"},
        {4, 31, 5, "MAX", "NONE"},
        {1, 150, 5, "MAX", "NONE"},
        {0, 29.5, 0, "00:30", "01/05/2024 12:00:00"},
        {0, -10, 0, "40:00", "01/05/2024 12:00:00"},
        {0, -60, 0, "30:00", "01/05/2024 11:00:00"},  // The clock was an hour ahead.
        {7, 90, 7, "MAX", "NONE"},
    };
    for (const auto& [hearts, minutes, after, time, start] : cases) {
        CAPTURE(hearts);
        Begin(hearts, minutes, "01/05/2024 12:00:00");
        CHECK(HeartSystem::HeartCount() == after);
        CHECK(HeartSystem::GetHeartTime() == time);
        CHECK(Start() == start);
        // The same moment again: were the lives stored without the new start of the period, they
        // would be given a second time here.
        StartAgain(minutes);  // All of it was saved.
        CHECK(HeartSystem::HeartCount() == after);
    }
    Begin(3, 0, "yesterday");  // Whatever it means, the period begins anew.
    CHECK(HeartSystem::GetHeartTime() == "30:00");
    Pass(30);
    CHECK(HeartSystem::HeartCount() == 4);
    // Four lives at 12:30, so the fifth and last is due 30 minutes later.
    CHECK(HeartSystem::GetHeartFullTime() == *ReadDate("01/05/2024 13:00:00"));
}

TEST_CASE_FIXTURE(Lives, "closing the game in a level costs the life that was at stake, once")
{
    // With full lives the wait begins at noon, when the level was started. With three the saved
    // start was NONE, and it becomes 12:10, the time of the restart. With none there is nothing to
    // take.
    const struct {
        int hearts, after;
        const char* start;
    } cases[] = {{5, 4, "01/05/2024 12:00:00"}, {3, 2, "01/05/2024 12:10:00"}, {0, 0, "01/05/2024 12:10:00"}};
    for (const auto& [hearts, after, start] : cases) {
        CAPTURE(hearts);
        Begin(hearts, 10);
        Preferences::SetText("SAVE_HEARTTIME", "NONE");
        now = 0;
        SetClock();
        HeartSystem::StartLevel(*Root::Data());
        // The second start must find the stake already paid and leave the count alone.
        for (int i = 0; i < 2; ++i) {
            StartAgain(10);
            CHECK(HeartSystem::HeartCount() == after);
            CHECK(Start() == start);
            // The mark of a running level is cleared with the life that pays for it, so it stays
            // set for a player who had none.
            CHECK(Root::Data()->gamedata.Record().isPlaying == (hearts == 0));
        }
    }
}

TEST_CASE_FIXTURE(Lives, "a lost level costs a life, a won one and unlimited lives none")
{
    using End = HeartSystem::LevelEnd;
    DataRoot& data = *Root::Data();
    HeartSystem::StartLevel(data);
    CHECK_FALSE(HeartSystem::FinishLevel(data, End::KeepsLife));
    HeartSystem::StartLevel(data);
    CHECK(HeartSystem::FinishLevel(data, End::CostsLife));
    CHECK(HeartSystem::HeartCount() == 1);
    Wallet::Gain("infinity_heart", 5, "test");
    // Unlimited lives don't stay in the wallet as an item; they are turned into time at once.
    CHECK(Wallet::GetItemCount("infinity_heart") == 0);
    HeartSystem::StartLevel(data);
    // The five minutes run out during the level. What counts is that they were running when it
    // began, so losing it is free.
    Pass(6);
    CHECK_FALSE(HeartSystem::IsInfinityHeart());
    CHECK_FALSE(HeartSystem::FinishLevel(data, End::CostsLife));
    StartAgain(6);
    CHECK(HeartSystem::HeartCount() == 1);
    Wallet::Gain("infinity_heart", 5, "test");
    HeartSystem::StartLevel(*Root::Data());
    StartAgain(7);  // The program died in the level.
    CHECK(HeartSystem::HeartCount() == 1);
}

TEST_CASE_FIXTURE(Lives, "the wait for the next life begins as the first is lost, also when the game ends there")
{
    Begin(HeartSystem::MaxHeartCount);
    CHECK(HeartSystem::GetHeartTime() == "MAX");
    HeartSystem::StartLevel(*Root::Data());
    HeartSystem::FinishLevel(*Root::Data(), HeartSystem::LevelEnd::CostsLife);
    // Full lives had no period running, so the first loss starts one of a full 30 minutes.
    CHECK(HeartSystem::GetHeartTime() == "30:00");
    StartAgain(10);
    CHECK(HeartSystem::GetHeartTime() == "20:00");
    HeartSystem::StartLevel(*Root::Data());
    HeartSystem::FinishLevel(*Root::Data(), HeartSystem::LevelEnd::CostsLife);
    CHECK(HeartSystem::GetHeartTime() == "20:00");  // Another lost life doesn't make it longer.
}

TEST_CASE_FIXTURE(Lives, "minutes that came before the game's scene are not lost")
{
    Preferences::SetText("wallet_inventory", R"(["infinity_heart", 30, "heart", 2, "coin", 7])");
    Preferences::Flush();
    StartAgain(0);
    CHECK(HeartSystem::GetHeartTime() == "30:00");
    // A minute later 29:00 are left. Had the item stayed in the stored wallet, its 30 minutes
    // would be added again.
    StartAgain(1);
    CHECK(HeartSystem::GetHeartTime() == "29:00");
    CHECK(Wallet::GetItemCount("infinity_heart") == 0);

    // Taken while the wallet is read, they are saved with all that is in it.
    Wallet::Forget();
    Preferences::SetText("wallet_inventory", R"(["infinity_heart", 10, "heart", 2, "coin", 7])");
    std::string saved;
    // Keeps the wallet as it is at the moment the minutes are taken out. The coins stand last in
    // the list, so they would be missing if this happened before the whole list was read.
    const Subscription listening = Wallet::itemChangedCallback.Subscribe([&](const InventoryItem&, int change) {
        if (change < 0) saved = Wallet::ToJson();
    });
    Wallet::Open();
    // The ten new minutes are added to the 29 still running.
    CHECK(HeartSystem::GetHeartTime() == "39:00");
    CHECK(saved.find("\"coin\", 7") != std::string::npos);
}

TEST_CASE_FIXTURE(Lives, "unlimited lives are added up and show their time")
{
    CHECK(HeartSystem::GetHeartCount() == "2");
    HeartSystem::AddInfinityHeart(10);
    HeartSystem::AddInfinityHeart(15);
    CHECK(HeartSystem::GetHeartCount() == "--");
    CHECK(HeartSystem::GetHeartTime() == "25:00");
    // An hour later the 25 minutes are long over, so the next 60 count from now and not from the
    // old end.
    now = 60;
    SetClock();
    HeartSystem::AddInfinityHeart(60);
    now += 1.0 / 60;
    SetClock();
    CHECK(HeartSystem::GetHeartTime() == "59:59");
    // 1445 minutes more make 1505. One minute of them has passed after the next step, and 1504
    // minutes are shown as 25 hours and 4 minutes.
    HeartSystem::AddInfinityHeart(24 * 60 + 5);
    now += 59.0 / 60;
    SetClock();
    CHECK(HeartSystem::GetHeartTime() == "25:04:00");
}
