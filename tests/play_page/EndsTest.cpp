// How levels end: the popups after a clear and without moves, and what they leave behind.
#include <numeric>

#include "board/BlockGrid.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "engine/data/Preferences.h"
#include "engine/scene/Node.h"
#include "meta/HeartSystem.h"
#include "meta/Wallet.h"
#include "meta/daily/DailyMission.h"
#include "meta/offers/BeginnersBundle.h"
#include "meta/offers/LuckyBundle.h"
#include "meta/offers/PiggyBank.h"
#include "meta/prompts/FreeBoosterPopup.h"
#include "play_page/ContinuePopup.h"
#include "puzzle/PuzzleCtrl.h"
#include "tests/PlayedGame.h"
#include "tests/shell/SessionFixture.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

using namespace quillow;

namespace {

struct EndsFixture : SessionFixture {
    EndsFixture()
    {
        Start("seed 5");
        Root::Data()->itemUnlockLevel = ItemUnlockLevel();
    }

    PuzzleCtrl& Puzzle() const { return *Node::Root().FindInChildren<PuzzleCtrl>(); }
    // Brings the count to exactly the given number: with 5 hearts, asking for 0 uses 5. The cast
    // to void gives both branches of the condition the same type.
    static void Own(const char* item, int count)
    {
        const int more = count - Wallet::GetItemCount(item);
        more > 0 ? Wallet::Gain(item, more, "test") : void(Wallet::Use(item, -more, "test"));
    }
    // Levels count from 1 here, while levelData counts from 0, so level 2 is levelData[1]. Waiting
    // until the board is settled keeps a test from acting on falling pieces.
    void Open(int level)
    {
        if (Page() != "PlayPage") Do("frames 60\npage PlayPage");
        Do("level " + std::to_string(level) + "\nuntil settled");
    }
    void Clear(int level)
    {
        Open(level);
        Do("fulfil\nuntil ClearPopup");
    }
    // One move is left and one is played, which brings up the offer to go on.
    void RunOut() { Do("moves 1\nauto 1\nuntil ContinuePopup"); }
    // Whatever the offer and the baker promise is given.
    void GoOn(const std::string& offer)
    {
        // Read before the tap, as the popup is gone afterwards. With a limit of 5 each text that
        // is there must contain "+5". The badge may be missing, but the offer itself must say
        // something.
        const std::string texts[] = {TextOf(offer + "/Look/Text"), TextOf("Behind/Badge/Moves")};
        Do("tap " + offer + "\nuntil gone ContinuePopup\nuntil settled");
        for (const std::string& text : texts)
            if (!text.empty()) CHECK(text.find("+" + std::to_string(Puzzle().TouchLimit())) != text.npos);
        CHECK_FALSE(texts[0].empty());
    }
    // Unlocks the levels up to and including the given one and marks those before it as cleared.
    // For 20, the records 0 to 18 are clear and 19 is open but not clear. Each is saved.
    static void ClearAllBefore(int level)
    {
        for (int i = 0; i < level; ++i) {
            LevelRecord& record = Root::Data()->levelData[size_t(i)].Record();
            record.locked = false;
            record.isClear = i + 1 < level;
            Root::Data()->levelData[size_t(i)].SaveContext();
        }
    }
};

}  // namespace

TEST_CASE_FIXTURE(EndsFixture, "going on is free once ever, then each time in a level costs more")
{
    Open(2);
    RunOut();
    Do("key back\nuntil FailPopup");  // A refusal uses it up, too.
    Open(2);
    Puzzle().Missions()[0].SetCount(999);  // The gifts don't win the level.
    const auto& prices = ContinuePopup::retryCoin;
    // The sum starts with prices[4], because the list below charges the last price twice. After
    // six offers not a coin is left.
    Own("coin", std::accumulate(std::begin(prices), std::end(prices), prices[4]));
    const auto countItems = [&] {
        int count = 0;
        for (const BlockItem item : {BlockItem::COL, BlockItem::ROW, BlockItem::BOMB, BlockItem::POP})
            count += Puzzle().Grid().GetBlockTypeCount(item);
        return count;
    };
    // Price, gifts and picture rise together up to the fifth offer; from there on they stay the
    // same.
    const struct {
        int price, items;  // They come with the moves.
        const char* shown;
    } offers[] = {{prices[0], 0, "Behind/Badge"},  {prices[1], 1, "Content/Gift1"}, {prices[2], 2, "Content/Gift2"},
                  {prices[3], 3, "Content/Gift3"}, {prices[4], 6, "Content/Gift4"}, {prices[4], 6, "Content/Gift4"}};
    for (const auto& [price, items, shown] : offers) {
        CAPTURE(price);
        RunOut();
        CHECK(TextOf("ContinuePopup/Body/Content/Continue/Look/Price") == std::to_string(price));
        CHECK((SceneView::Find("ContinuePopup/Body/Behind/Badge") != nullptr) == (price == prices[0]));
        CHECK(SceneView::Find(std::string("ContinuePopup/Body/") + shown));
        // Counted before the offer is taken, since pieces from earlier offers may still lie on the
        // board.
        const int coins = Wallet::GetItemCount("coin"), itemsBefore = countItems();
        GoOn("Continue");
        CHECK(countItems() == itemsBefore + items);
        CHECK(Wallet::GetItemCount("coin") == coins - price);
        CHECK(Puzzle().TouchLimit() == 5);
    }
    RunOut();
    Do("tap Continue\nframes 30");  // There are no coins left: nothing is taken, nothing given.
    CHECK(Puzzle().TouchLimit() == 0);
    CHECK(Popup() == "ShopPopup");
    PopupManager::Clear();
    // A new play of the level begins at the first price again.
    Open(2);
    RunOut();
    CHECK(TextOf("ContinuePopup/Body/Content/Continue/Look/Price") == std::to_string(ContinuePopup::retryCoin[0]));
}

TEST_CASE_FIXTURE(EndsFixture, "the free moves leave the first price as it was, and the music comes back")
{
    Open(2);
    Puzzle().Missions()[0].SetCount(999);
    RunOut();
    GoOn("ContinuePopup/Body/Content/Free");
    CHECK(Puzzle().TouchLimit() == 5);
    Do("frames 60");
    CHECK(SoundHelper::IsPlaying("bgm_play"));  // It had stopped.
    RunOut();
    // The free moves are not counted as a purchase, so the price has not risen.
    CHECK(TextOf("ContinuePopup/Body/Content/Continue/Look/Price") == std::to_string(ContinuePopup::retryCoin[0]));
}

TEST_CASE_FIXTURE(EndsFixture, "a video brings three moves, once in a level, and not on the day of a purchase")
{
    // Marks the free moves as used, which would otherwise be offered in place of the video.
    Preferences::SetText("firstContinue", "false");
    Do("frames 200");  // Until a video is loaded.
    Open(2);
    RunOut();
    CHECK(TextOf("ContinuePopup/Body/Content/Video/Look/Text") == "+3 moves");
    // The film takes its time, hence the larger number of frames to wait for the popup to go.
    Do("tap ContinuePopup/Body/Content/Video\nuntil AdFilm\nuntil gone ContinuePopup 3000\nuntil settled");
    CHECK(Puzzle().TouchLimit() == 3);
    Do("frames 200");
    RunOut();
    CHECK_FALSE(SceneView::Find("ContinuePopup/Body/Content/Video"));
    Own("coin", ContinuePopup::retryCoin[1]);
    GoOn("Continue");
    // In a new play the limit of one video for a level no longer applies, so it is the purchase
    // that keeps the video away.
    Open(2);
    RunOut();
    CHECK_FALSE(SceneView::Find("ContinuePopup/Body/Content/Video"));
}

TEST_CASE_FIXTURE(EndsFixture, "who refuses to go on is told first what it costs, when it costs anything")
{
    Open(2);
    RunOut();
    CHECK(TextOf("ContinuePopup/Body/Content/Missions") == std::to_string(Puzzle().Missions()[0].Count()));
    Do("tap 20 1900\ntap No\ntap now No\nframes 30");  // Neither a tap beside it nor a double tap is an answer.
    CHECK(Popup() == "ContinuePopup");
    CHECK(SceneView::Find("Penalty/Loss/Heart"));
    CHECK(Wallet::GetItemCount("heart") == 5);
    // The first No showed the loss and took nothing; this one accepts it and costs the life.
    Do("tap No\nuntil FailPopup");
    CHECK(Wallet::GetItemCount("heart") == 4);
    Open(2);
    PuzzleCtrlEventHandler::played.onPuzzleFail.Raise(GameOver::NOTOUCHBLOCK);  // That is not his fault.
    Do("until FailPopup");
    CHECK(Wallet::GetItemCount("heart") == 4);
    // With unlimited lives there is no loss to warn of, so a single No leads straight to the end
    // and the count stays at 4.
    HeartSystem::AddInfinityHeart(60);
    Open(2);
    RunOut();
    Do("tap No\nuntil FailPopup");
    CHECK(Wallet::GetItemCount("heart") == 4);
}

TEST_CASE_FIXTURE(EndsFixture, "the offer for who gives up comes between; OK leads back to going on, closing ends it")
{
    ClearAllBefore(20);
    Preferences::SetText("firstContinue", "false");
    // The first No shows the loss, the second would end the level, and there the offer steps in.
    const auto giveUp = [&] {
        Open(20);
        RunOut();
        Do("tap No\nframes 30\ntap No\nuntil DontGiveUpPopup\nframes 30");
    };
    giveUp();
    Do("tap Ok\nuntil gone DontGiveUpPopup\ntap now No\nframes 30");  // A double tap may hit it.
    CHECK(Popup() == "ContinuePopup");
    CHECK(Wallet::GetItemCount("heart") == 5);
    // The offer has been made in this play, so one No is enough now.
    Do("tap No\nuntil FailPopup");
    CHECK(Wallet::GetItemCount("heart") == 4);
    Do("later 1");
    giveUp();
    const int lives = Wallet::GetItemCount("heart");
    // Closing the offer counts as giving up and costs the life, with no way back to the popup
    // before it.
    Do("key back\nuntil FailPopup");
    CHECK(Wallet::GetItemCount("heart") == lives - 1);
}

TEST_CASE_FIXTURE(EndsFixture,
                  "who gives up is told of the life that the play costs, whatever has become of unlimited ones")
{
    for (const bool isUnlimitedFirst : {true, false}) {
        CAPTURE(isUnlimitedFirst);
        // The first call decides what holds when the level is opened, and the second turns it
        // round before the player quits. Opened with unlimited lives, the play stays free even
        // though they have run out since. Opened without, it costs a life even though they have
        // begun meanwhile. Warning and cost have to agree in both cases.
        HeartSystem::AddInfinityHeart(isUnlimitedFirst ? 10 : -100);
        Open(2);
        HeartSystem::AddInfinityHeart(isUnlimitedFirst ? -100 : 10);
        REQUIRE(HeartSystem::IsInfinityHeart() != isUnlimitedFirst);
        const int lives = HeartSystem::HeartCount();
        Do("key back\nuntil QuitPopup\nframes 30");
        const bool isWarned = SceneView::Find("QuitPopup/Body/Content/Loss/Heart");
        // Exactly one of the two is shown, the plain question or the warning.
        CHECK((TextOf("QuitPopup/Body/Content/Text") == "Do you really want to quit?") != isWarned);
        Do("tap Quit\nuntil FailPopup\nframes 30");
        CHECK(isWarned == !isUnlimitedFirst);
        CHECK(HeartSystem::HeartCount() == lives - (isWarned ? 1 : 0));
    }
}

TEST_CASE_FIXTURE(EndsFixture, "the player is told when five moves are left")
{
    Open(2);
    std::string told;
    for (const int moves : {6, 5, 4}) {
        Puzzle().SetTouchLimit(moves);
        Do("frames 2");
        told += SceneView::Find("Last5Moves") ? "+" : "-";
        // Gives the notice time to go, so that the next look doesn't find the old one.
        Do("frames 150");
    }
    CHECK(told == "-+-");
    // The limit stands at 4, so it is raised first and then comes down to 5 again, which brings up
    // the notice once more.
    for (const int moves : {6, 5}) Puzzle().SetTouchLimit(moves);
    Do("until Last5Moves");
    Start();  // He closes the game meanwhile, and a phone opens it again in the same process.
}

TEST_CASE_FIXTURE(EndsFixture, "a board on which nothing can be done any more costs no life")
{
    Open(2);
    // Raised directly instead of playing until the board is stuck. The player still has moves, and
    // no offer to go on comes before the end.
    Puzzle().events->onPuzzleFail.Raise(GameOver::NOTOUCHBLOCK);
    Do("until FailPopup");
    CHECK(Wallet::GetItemCount("heart") == 5);
}

TEST_CASE_FIXTURE(EndsFixture, "who is asked whether to quit while the last pieces fall may have won meanwhile")
{
    Open(2);
    // The missions are fulfilled while the question is open, so the tap on Quit comes too late:
    // the win is already counted, and the clear popup follows.
    Do("key back\nuntil QuitPopup\nframes 30\nfulfil\ntap Quit\nframes 60");
    CHECK(Popup() == "");
    CHECK(Root::Data()->gamedata.Record().hardStep == 1);
    Do("until ClearPopup");
}

TEST_CASE_FIXTURE(EndsFixture, "who has quit no longer wins by what still falls")
{
    Open(2);
    // Here the quitting is complete before the missions are fulfilled. The 600 frames give a late
    // win time to show itself, and none may come.
    Do("key back\nuntil QuitPopup\ntap Quit\nuntil gone QuitPopup\nfulfil\nuntil FailPopup\nframes 600");
    CHECK(Popup() == "FailPopup");
    CHECK_FALSE(Root::Data()->levelData[1].Record().isClear);
}

TEST_CASE_FIXTURE(EndsFixture, "losing makes the next boards easier, winning harder, up to a limit")
{
    GameRecord& game = Root::Data()->gamedata.Record();
    game.easyStep = 7;
    game.hardStep = 3;
    const auto play = [&](int level, bool isWon) {
        // A win has to be counted within one frame of the last piece, long before its popup.
        Open(level);
        Do(isWon ? "fulfil\nframes 1" : "key back\nuntil QuitPopup\ntap Quit\nuntil FailPopup");
        return std::pair(game.easyStep, game.hardStep);
    };
    using Steps = std::pair<int, int>;
    OptionalList<LevelData>& levels = Root::Data()->levelData;
    levels[1].cascade = 0;
    levels[2].cascade = 3;
    levels[1].Record().bestScore = 500;
    // A loss adds 1 to the easy step and sets the hard step to 0. The second loss leaves 8 as it
    // is, for that is the limit. A win takes 2 off the easy step and adds 1 to the hard one: 8 and
    // 0 become 6 and 1, then 4 and 2.
    CHECK(play(2, false) == Steps(8, 0));
    CHECK(play(2, false) == Steps(8, 0));
    // Losing leaves the best score alone.
    CHECK(levels[1].Record().bestScore == 500);
    CHECK(play(2, true) == Steps(6, 1));
    CHECK(play(2, true) == Steps(4, 2));
    // On this level, with a cascade of 3, a loss resets the hard step but does not raise the easy
    // one.
    CHECK(play(3, false) == Steps(4, 0));
}

TEST_CASE_FIXTURE(EndsFixture, "who has no life after a clear comes to the main page, not back to the finished board")
{
    Clear(2);
    // Taken after the clear, so the level itself could still be played.
    Own("heart", 0);
    Do("until Next\ntap Next\nuntil ReadyPopup\nframes 30");
    Do("key back\nuntil MainPage");
}

TEST_CASE_FIXTURE(EndsFixture, "the way on leads to the first level that is not cleared, else to the last")
{
    OptionalList<LevelData>& levels = Root::Data()->levelData;
    levels.resize(3);
    for (const bool isAllDone : {false, true}) {
        // In the first pass only the second level is open, in the other none. The player wins
        // level 1 both times and has to be led to the second level, then to the third, which is
        // the last.
        for (LevelData& level : levels) level.Record().isClear = isAllDone || &level != &levels[1];
        Clear(1);
        Do("until Next\ntap Next\nuntil ReadyPopup");
        CHECK(Root::Data()->currentLevel == &levels[isAllDone ? 2 : 1]);
        Do("key back\nuntil MainPage");
    }
}

TEST_CASE_FIXTURE(EndsFixture, "a level played again shows that it is done, and its place in the episode")
{
    ClearAllBefore(6);
    Clear(3);
    Do("until Next");
    CHECK(TextOf("ClearPopup/Body/Sign") == "Level 3");
    CHECK(SceneView::Find("ClearPopup/Body/Content/Missions/Slot0/Check"));
    CHECK(TextOf("ClearPopup/Body/Content/Episode") == "Episode 1");
    // Five levels are clear by now, yet it says 3: the place of the level that was played, not the
    // number of those done.
    CHECK(TextOf("ClearPopup/Body/Content/Progress") == "3 / 10");
}

TEST_CASE_FIXTURE(EndsFixture, "nobody leaves the clear popup before all was shown, and then everybody can")
{
    Clear(2);
    FreeBoosterPopup::SetFirstFailOnToday(true);
    // Back and taps come before Next is there, and the popup must ignore them all.
    Do("key back\ntap 950 1100\ntap 540 900\nframes 30");
    CHECK(Popup() == "ClearPopup");
    Do("until Next");
    Do("key back\nuntil MainPage");
    CHECK_FALSE(FreeBoosterPopup::FirstFailOnToday());  // Who wins needs no help.
}

TEST_CASE_FIXTURE(EndsFixture, "who clears a level while a gift waits in the bakery is led there")
{
    ClearAllBefore(22);
    // With the pig unlocked and the bundle shown beforehand, neither is news after the clear.
    PiggyBank::SetUnLock();
    BeginnersBundle::ShowPopup();
    Clear(22);
    Do("until Next\ntap Next\nuntil DailyRewardPopup");
}

TEST_CASE_FIXTURE(EndsFixture, "who has come far is asked once whether he likes the game")
{
    ClearAllBefore(41);
    PiggyBank::SetUnLock();
    BeginnersBundle::ShowPopup();
    Do("pref DAILY_MISSION_UNLOCK 1");
    Clear(41);
    Do("until HavingFunPopup\nkey back\nframes 30");
    // The second clear has to reach Next without the question coming up again.
    Clear(42);
    Do("until Next\nframes 30");
    CHECK(Popup() == "ClearPopup");
}

TEST_CASE_FIXTURE(EndsFixture, "a full pig is shown once")
{
    PiggyBank::SetUnLock();
    // Full from the start, so its popup is due at the first clear. At the second the pig is as
    // full as before, but Next has to come without it.
    PiggyBank::SetPiggyBankCount(PiggyBank::piggyFull);
    PiggyBank::ShowCanPurchasedPopup();
    Clear(2);
    Do("until PiggyBankPopup\nframes 60");
    CHECK(TextOf("PiggyBankPopup/Body/Content/Text").starts_with("Piggy Bank is full!"));
    Do("key back\nuntil Next");
    Clear(3);
    Do("until Next");
}

TEST_CASE_FIXTURE(EndsFixture, "what is due comes up one after another, and then the player can go on")
{
    ClearAllBefore(20);
    // A time long past makes the bundle due.
    Preferences::SetText("LUCKYBUNDLE_NEXT_OPEN_TIME_KEY", "01/01/2020 00:00:00");
    Clear(20);
    const char* due[] = {"PiggyBankPopup", "RewardChestPopup", "LuckyBundlePopup"};
    for (const char* popup : due) {
        CAPTURE(popup);
        Do(std::string("until ") + popup + "\nframes 60");
        CHECK(Popup() == popup);
        // Next stays away while something is due, or the player could leave before seeing it all.
        CHECK_FALSE(SceneView::Find("ClearPopup/Body/Content/Next"));
        PopupManager::Close();
    }
    Do("until Next");
    CHECK_FALSE(LuckyBundle::IsShowPopup());
    CHECK(PiggyBank::State() == PiggyBank::STATE::UNLOCK);
}

TEST_CASE_FIXTURE(EndsFixture, "a kill at any moment after the last piece neither takes anything nor gives it twice")
{
    PiggyBank::SetUnLock();
    // Written out now, so that the unlocked pig is still there after each restart below.
    Preferences::Flush();
    ClearAllBefore(10);
    int coins = 0;
    // From one frame after the last piece to long after it, so that the kill falls into different
    // stages of the end.
    for (const int frames : {1, 60, 400, 700, 900, 1100}) {
        CAPTURE(frames);
        Open(10);
        const int wins = Root::Data()->gamedata.Record().hardStep;
        Do("fulfil\nframes " + std::to_string(frames));
        // Starting anew stands for the kill: what was not saved by then is lost.
        Start("seed 5");
        CHECK(Root::Data()->levelData[9].Record().isClear);
        // One win more, however far the end had come, and no more than 4. From the fourth pass on
        // the limit can hide a missing win, so the first three matter most.
        CHECK(Root::Data()->gamedata.Record().hardStep == std::min(wins + 1, 4));
        CHECK(Wallet::GetItemCount("heart") == 5);
        // Coins may still wait to be collected or be in the bank already, depending on the moment.
        // Their sum has to be the same in each case, and the first pass sets what it is.
        const int saved = PiggyBank::PiggyBankCount() + PiggyBank::CollectCount();
        if (coins == 0) coins = saved;
        CHECK(saved == coins);
        // Without this, sums that agree because nothing was saved at all would pass.
        CHECK(coins > 200);
    }
}
