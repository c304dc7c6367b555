/*
 * Checks that gifts are given exactly once: chests, posts in the inbox and the present for a
 * returning player. Some tests call the game's functions on a simulated phone, others drive a
 * played game with text commands and look at the scene. Where the program dies, the preferences
 * are closed and everything is read again, so that what was stored decides which gifts the player
 * has.
 */
#include <doctest/doctest.h>

#include <map>

#include "engine/data/Random.h"
#include "foundation/Root.h"
#include "meta/HeartSystem.h"
#include "meta/PlannerBuild.h"
#include "meta/gifts/PostSystem.h"
#include "meta/gifts/WelcomeBack.h"
#include "meta/prompts/HotTimePopupHandler.h"
#include "meta/rewards/RewardChestPopup.h"
#include "scripting/SceneView.h"
#include "tests/PlayedGame.h"
#include "tests/RunAndKill.h"
#include "tests/meta/WalletFixture.h"
#include "ui/PopupManager.h"

using namespace quillow;

namespace {

struct Player : WalletPhone {
    Player() { Root::SetPostfix("MASTER"); }
};

// Each name is followed by a space, so that a check for the end such as " coin heart " matches
// whole names and their order.
std::string Names(const std::vector<Item>& items)
{
    std::string names;
    for (const Item& item : items) names += item.itemName + " ";
    return names;
}

}  // namespace

TEST_CASE_FIXTURE(Player, "what is in a chest depends on how many there were, on the lives and on the known tools")
{
    // The number counts levels from zero: 9 is the chest after the tenth level. As no chest was
    // opened yet, this one holds a booster, coins and lives.
    const std::vector<Item> first = RewardChestPopup::ChooseRewardItems(9);
    CHECK(Names(first).starts_with("booster_"));
    REQUIRE(Names(first).ends_with(" coin heart "));
    RewardChestPopup::Give(first, 9);
    CHECK(PlannerBuild::GetPackageRewardState(9) == 1);
    CHECK(Wallet::GetItemCount("coin") == first[1].itemCount);
    // The lives of a chest don't go to the wallet. Each becomes a post of its own, so five lives
    // make five posts.
    CHECK(int(PostSystem::Posts().size()) == first[2].itemCount);

    TutorialRecord& known = Root::Data()->tutorialdata.Record();
    for (int i = 0; i < 300; ++i) {
        // The first 150 draws are made without the hammer and the other 150 with it. An item_drill
        // is accepted in the second half alone, next to the boosters.
        known.isUnlockHammer = i >= 150;
        const std::vector<Item> items = RewardChestPopup::ChooseRewardItems(139);
        REQUIRE(items.size() == 3);
        CHECK(items[0].itemName != items[1].itemName);
        CHECK(items[2].itemName == "coin");
        CHECK(items[2].itemCount > first[1].itemCount);
        for (size_t tool = 0; tool < 2; ++tool)
            CHECK((items[tool].itemName.starts_with("booster_") || (i >= 150 && items[tool].itemName == "item_drill")));
    }
    // Counts how often each amount is drawn. There have to be five different ones, and 20 coins
    // must come more often than 100.
    std::map<int, int> coins;
    for (int i = 0; i < 10000; ++i) ++coins[RewardChestPopup::GetCoinAmount()];
    CHECK(coins.size() == 5);
    CHECK(coins[20] > coins[100]);

    while (PostSystem::Posts().size() > 3) PostSystem::RemovePost(PostSystem::Posts().front());
    // Both draws below find the same inbox. What differs is the wallet: without a life the chest
    // adds unlimited lives, with a single one it doesn't.
    Wallet::Use("heart", Wallet::GetItemCount("heart"), "test");
    CHECK(Names(RewardChestPopup::ChooseRewardItems(19)).ends_with(" coin infinity_heart "));
    Wallet::Gain("heart", 1, "test");
    CHECK(Names(RewardChestPopup::ChooseRewardItems(19)).ends_with(" coin "));
}

TEST_CASE_FIXTURE(Player, "a gift is taken once, also when who hears of it fails")
{
    const ProvokedErrors provoked;
    PostSystem::AddPost("coin", 1, "Gift");
    // This listener throws at every change in the wallet. The error must neither keep the coin
    // from being stored nor leave the post in the inbox.
    const auto failing = Wallet::itemChangedCallback.Subscribe([](auto&&...) { throw std::runtime_error(""); });
    PostSystem::RemovePost(PostSystem::Posts().front());
    Preferences::Close();  // The program dies.
    Restart();
    Root::Reload();
    // Both halves are checked after the restart: a post that is gone without its coin would be a
    // lost gift, a post that is still there beside the coin would be given twice.
    CHECK(PostSystem::Posts().empty());
    CHECK(Wallet::GetItemCount("coin") == 1);
}

TEST_CASE_FIXTURE(Player, "what only a newer version knows waits in the inbox for that one")
{
    const std::string unknown = R"({"message":"Gift","itemId":"crown","itemCount":1})";
    Preferences::SetText("gamedata", R"({"postSystem":[)" + unknown + "]}");
    Root::Reload();
    CHECK(PostSystem::Posts().empty());
    PostSystem::AddPost("heart", 20, "Gift");
    // Twenty lives are cut to what the inbox holds, and the unknown post, which isn't shown, takes
    // none of these places.
    CHECK(PostSystem::Posts().size() == PostSystem::maxPosts);
    while (!PostSystem::Posts().empty()) PostSystem::RemovePost(PostSystem::Posts().front());
    // With the brackets around it the text also proves that the unknown post is the sole one left
    // in the list, unchanged to the letter.
    CHECK(Preferences::GetText("gamedata").find("[" + unknown + "]") != std::string::npos);
}

TEST_CASE_FIXTURE(Player, "a chest is opened once, whatever moment the program dies")
{
    const int coins = Wallet::GetItemCount("coin");
    bool wasKilled = true;
    // Every round allows one stop more before the program is killed. The loop ends once the chest
    // counts as taken after a restart, or when the work ran through without being killed.
    for (int stops = 0; wasKilled; ++stops) {
        CAPTURE(stops);
        wasKilled = RunAndKill(stops, [] { RewardChestPopup::Give({{"coin", 200}, {"heart", 5}}, 9); });
        Preferences::Close();
        Restart();
        Root::Reload();
        const bool isTaken = PlannerBuild::GetPackageRewardState(9) == 1;
        // Coins and posts have to agree with the mark of the opened chest: either 200 coins and
        // five posts, or none of them.
        CHECK(Wallet::GetItemCount("coin") == coins + (isTaken ? 200 : 0));
        CHECK(PostSystem::Posts().size() == (isTaken ? 5 : 0));
        if (isTaken) break;
    }
    // Guards against a loop that ends without the chest ever having been opened.
    CHECK(PlannerBuild::GetPackageRewardState(9) == 1);
}

TEST_CASE_FIXTURE(PlayedGame, "a chest gives its rewards when it is opened, and closes when they are claimed")
{
    // The test relies on the popup coming to the same number of coins for this chest as this call
    // does.
    const int coins = Wallet::GetItemCount("coin"), gift = RewardChestPopup::ChooseRewardItems(9)[1].itemCount;
    bool wasOpened = false;
    PopupManager::Show("RewardChestPopup", RewardChestPopup::Param{9},
                       [&](const ScreenValue& answer) { wasOpened = answer.Or(false); });
    // The back key comes first and must not close the unopened chest. The coins are in the wallet
    // one frame after the tap on Open, long before the cards are looked for.
    Do("key back\nframes 20\ntap Open\nframes 1");
    CHECK(Wallet::GetItemCount("coin") == coins + gift);
    CHECK(PlannerBuild::GetPackageRewardState(9) == 1);
    Do("frames 100");
    CHECK(SceneView::TextOf("Cards/1") == std::to_string(gift));
    CHECK(SceneView::Find("Cards/2"));
    CHECK(SceneView::Find("RewardChestPopup/Body/Root/Inbox"));  // The lives wait there.
    Do("tap Claim\ntap now Claim\nuntil gone RewardChestPopup 400");
    CHECK(wasOpened);
    // Two taps on Claim add nothing, as opening the chest has already paid.
    CHECK(Wallet::GetItemCount("coin") == coins + gift);
}

TEST_CASE_FIXTURE(PlayedGame, "the older director's notice leads out of the popup in front")
{
    PopupManager::Show("BugFixPopup");
    Do("frames 40");
    CHECK(PopupManager::GetPopupStackCount() == 1);
    // The handler stands on a node of its own, outside the popup stack, yet its OnEscape has to
    // close the popup that is open.
    Node::Root().AddChild("HotTime").Add<HotTimePopupHandler>().OnEscape();
    Do("frames 40");
    CHECK(PopupManager::GetPopupStackCount() == 0);
}

TEST_CASE_FIXTURE(PlayedGame, "the gift for who comes back is given once, however often the player taps")
{
    auto& levels = Root::Data()->levelData;
    // With six levels won the present holds a booster as its second item, which the next line
    // reads by index.
    for (size_t i = 0; i < 6; ++i) levels[i].Record().isClear = true;
    const std::string booster = WelcomeBack::GetRewardItems()[1].itemName;
    const int owned = Wallet::GetItemCount(booster);
    PopupManager::Show("WelcomeBackPopup");
    Do("frames 60");
    CHECK(SceneView::TextOf("WelcomeBackPopup/Body/Content/Text") == "And 5 extra moves until your next win!");
    Do("key back\ntap Claim\nkey back\nuntil gone WelcomeBackPopup 400");
    CHECK(Wallet::GetItemCount(booster) == owned + 1);
    CHECK(HeartSystem::GetHeartTime() <= "60:00");
    CHECK(HeartSystem::IsInfinityHeart());
    // Level 6 is levels[5], the first one not yet won. Its move counter must show the usual limit
    // plus the five extra moves.
    Do("level 6\nuntil settled\nframes 40");
    CHECK(SceneView::TextOf("Moves/Count") == std::to_string(levels[5].touchLimit + 5));
    Do("key back\nuntil QuitPopup\ntap Quit\nuntil FailPopup");
    CHECK(WelcomeBack::ExtraMoves() == 5);  // Until he wins.
}
