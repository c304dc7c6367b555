/*
 * Starts the game again and again and checks what a player meets: the first gift, the loading bar,
 * the page he lands on, and what becomes of his progress and his set of levels. A second Start
 * without RemoveSaved goes on from what was stored before, so the order of starts, changes and
 * Preferences::Flush matters in these cases. Trouble is added from outside: a full disk, a missing
 * template, no network, or a store with a newer version.
 */
#include "ads/update/AppUpdateHelper.h"
#include "engine/data/Preferences.h"
#include "engine/scene/GameLoop.h"
#include "engine/ui/Slider.h"
#include "foundation/DataSetDistribution.h"
#include "foundation/Define.h"
#include "meta/HeartSystem.h"
#include "meta/rewards/RewardFlight.h"
#include "platform/servers/MakerServers.h"
#include "play_page/PlayPage.h"
#include "shell/DataSetLoader.h"
#include "shell/Director.h"
#include "shell/LoadingHandler.h"
#include "shell/LoadingInitializer.h"
#include "tests/AssetFolder.h"
#include "tests/FullDisk.h"
#include "tests/shell/SessionFixture.h"
#include "ui/EngineSceneManager.h"
#include "ui/PopupManager.h"

using namespace quillow;

namespace {

// Gives -1 when there is no loading handler, which the loop over the bar takes as the end of
// loading.
float Bar()
{
    const auto* handler = Node::Root().FindInChildren<LoadingHandler>();
    return handler ? handler->GetNode().FindInChildren<Slider>()->Value() : -1;
}

// Has a newer version, which the servers suggest.
struct StoreWithUpdate : AppUpdateService {
    // The servers' answer stands as long as this service lives; the destructor takes it away so
    // that later cases don't hear of version 999.
    StoreWithUpdate()
    {
        MakerServers::InsideGame().Set("/api/storeupdate/game", {.answer = R"([{"versionCode": 999, "priority": 3}])"});
    }
    ~StoreWithUpdate() override { MakerServers::InsideGame().Set("/api/storeupdate/game", {}); }
    void RequestInfo(std::function<void(int, int)> answer) override { answer(0, 999); }
    void StartUpdate(Flow, std::function<void(int)>) override {}
};

}  // namespace

TEST_CASE_FIXTURE(SessionFixture, "a new player begins in level 1 with coins and lives, later he finds the main page")
{
    Start();
    CHECK(Page() == "PlayPage");
    CHECK(Root::Data()->currentLevel == &Root::Data()->levelData[0]);
    CHECK(Wallet::GetItemCount("coin") == 1800);
    CHECK(Wallet::GetItemCount("heart") == 5);

    Start();
    CHECK(Page() == "MainPage");
    CHECK(TextOf("Home/Play") == "Level 1");
    CHECK(Wallet::GetItemCount("coin") == 1800);
}

TEST_CASE_FIXTURE(SessionFixture, "the phone calls who has left the game, never who plays it")
{
    const auto willCall = [] { return !Preferences::KeysFrom("ALARM_").empty(); };
    Start();
    for (const bool isAway : {true, false}) {
        GameLoop::RaisePause(isAway);
        CHECK(willCall() == isAway);
    }
    // Quitting plans the calls just as leaving does, and the next start takes them back.
    Do("quit");
    CHECK(willCall());
    Start();
    CHECK_FALSE(willCall());
}

TEST_CASE_FIXTURE(SessionFixture, "the session and the lives outlast their scene, and the new one has its pages")
{
    // The page is asked for once the change is complete, when the new scene has to know it.
    struct : IChangeScene {
        void OnChangeSceneUpdate(float) override {}
        void OnChangeSceneComplete() override { PageManager::Change("MainPage"); }
    } listener;
    Start();
    const Handle<Director> director = Node::Root().FindInChildren<Director>();
    const Handle<HeartSystem> hearts = Node::Root().FindInChildren<HeartSystem>();
    RewardFlight::HideCounters();  // They go amid a flight.
    Routines routines;
    routines.Start(EngineSceneManager::Change("Play", &listener));
    Do("until MainPage\nframes 60");
    CHECK(TextOf("Top/Coins/Body/Count") == "1800");
    // Comparing with a list of one catches both a director that was replaced and a second one
    // beside it.
    CHECK(Node::Root().FindAllInChildren<Director>() == std::vector{director.Get()});
    CHECK(Node::Root().FindAllInChildren<HeartSystem>() == std::vector{hearts.Get()});
    CHECK(Wallet::GetItemCount("coin") == 1800);
    Do("tap Home/Play\nuntil ReadyPopup\ntap ReadyPopup/Body/Content/Play\nuntil PlayPage\nuntil settled");
}

TEST_CASE_FIXTURE(SessionFixture, "the first gift comes again only to who never got it")
{
    // The gift returns only if there are no coins and level 1 is not cleared. A single coin left,
    // or a cleared level, shows that it was received, and the balance stays as it was.
    const struct {
        int coins;
        bool isFirstCleared;
        int coinsAfter;
    } cases[]{{0, false, 1800}, {1, false, 1}, {0, true, 0}};
    for (const auto& [coins, isFirstCleared, coinsAfter] : cases) {
        RemoveSaved();
        Start();
        // Leaves exactly as many as coins says: for 1 it spends 1799.
        Wallet::Use("coin", 1800 - coins, "test");
        Wallet::Save();
        Root::Data()->levelData[0].Record().isClear = isFirstCleared;
        Root::Data()->levelData[0].SaveContext();
        // The next start reads the stored state, so the changes must be written first.
        Preferences::Flush();
        Start();
        CHECK(Wallet::GetItemCount("coin") == coinsAfter);
        CHECK(Wallet::GetItemCount("heart") <= HeartSystem::MaxHeartCount);
        CHECK_FALSE(Root::Data()->levelData[size_t(Root::Data()->LastLevel())].Record().locked);
    }
}

TEST_CASE_FIXTURE(SessionFixture, "who can't save is told once, and plays on")
{
    Start();
    Do("until settled");
    CHECK(Popup() != "QuestionBox");
    // The disk stays full to the end of the case, so the second gain below can't be saved either,
    // and still no second box may come.
    const FullDisk disk;
    Wallet::Grant([] { Wallet::Gain("coin", 10, "test"); });
    Do("until QuestionBox\nframes 20");
    CHECK(TextOf("QuestionBox/Body/Sign") == "Nothing is being saved");
    Do("key back\nuntil gone QuestionBox");
    Wallet::Grant([] { Wallet::Gain("coin", 10, "test"); });
    Do("frames 60\nuntil settled");
    CHECK(Popup() != "QuestionBox");
    CHECK(Wallet::GetItemCount("coin") == 1820);
}

TEST_CASE_FIXTURE(SessionFixture, "a template that is missing costs no more than its picture")
{
    const struct {
        const char *name, *shown;
    } cases[]{{"LayerUpper", "level 45"}, {"ShopShelves", "cleared 1\npage MainPage"}};
    for (const auto& [name, shown] : cases) {
        const AssetFolder assets;
        const std::string file = "templates/" + std::string(name) + ".json";
        std::filesystem::copy(Resources::DefaultFolder(), assets.folder, std::filesystem::copy_options::recursive);
        // Fails if the file was never there, for then the case would test nothing.
        CHECK(std::filesystem::remove(assets.folder / file));
        const HeardLog log;
        Start();
        Do(std::string(shown) + "\nframes 5");
        CHECK(std::ranges::count(log.lines, "The template is missing: " + file) > 0);
    }
}

TEST_CASE_FIXTURE(SessionFixture, "the bar only grows, comes to its end, and analytics hears of it once")
{
    Start("loading\nevents");
    float last = Bar();
    int frames = 0;
    // Ends when the handler is gone or a page has come. last is taken before the step, so
    // afterwards it holds the final value that was seen.
    for (; Bar() >= 0 && Page().empty(); ++frames) {
        CHECK(Bar() >= last);
        last = Bar();
        script->Step();
    }
    CHECK(last == 100);
    CHECK(frames < 150);
    // Keeps just the names, up to the bracket, so what an event carries doesn't matter to the
    // comparison.
    std::string events;
    std::istringstream lines(out.str());
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with("loading_") || line.starts_with("LoadComplete"))
            events += line.substr(0, line.find('(')) + " ";
    CHECK(events == "LoadCompleteTime loading_start loading_end LoadCompleteTime ");
}

TEST_CASE_FIXTURE(SessionFixture, "the game also starts without a network")
{
    Start("network off");
    CHECK(Page() == "PlayPage");
}

TEST_CASE_FIXTURE(SessionFixture, "who has an old version is told on the main page, not in a level")
{
    Start("network off");  // The check begins when there is a network.
    AppUpdateService::Use<StoreWithUpdate>();
    Do("network on\nframes 600");
    CHECK(Page() == "PlayPage");
    CHECK_FALSE(PopupManager::CurrentPopup());
    PageManager::Change("MainPage");
    while (Page() != "MainPage") script->Step();
    // Goes straight on into a level before the notice comes; it must then still come at the next
    // visit to the main page.
    PlayPage::QueueReadyPopup();
    Do("until ReadyPopup\nframes 60\ntap Content/Play\nuntil gone ReadyPopup\nuntil settled");
    CHECK(Page() == "PlayPage");
    Do("page MainPage\nuntil StoreUpdatePopup\ntap StoreUpdatePopup/Body/Close\nuntil gone "
       "StoreUpdatePopup");
}

TEST_CASE_FIXTURE(SessionFixture, "the chosen set of levels stays, unless it no longer ships")
{
    Start();
    const auto stored = [] { return Preferences::GetText("Dataset_22.03.17"); };
    CHECK(stored() == "MASTER");
    // A stored name that no longer ships is not only answered with MASTER, it is replaced in the
    // store as well.
    Preferences::SetText("Dataset_22.03.17", "GONE");
    CHECK(DataSetLoader::GetTargetSetName(DataSetLoader::Session::GoesOn) == "MASTER");
    CHECK(stored() == "MASTER");
    brokenPromises.reset();
    // A set that can't be loaded leaves both the stored choice and the one in use as they were.
    CHECK_FALSE(DataSetLoader::SetPrefixAndReload("GONE"));
    CHECK(stored() == "MASTER");
    CHECK(Root::GetPostfix() == "MASTER");
    CHECK(Preferences::GetInt("AB_TEST_COUNT") == 9);
    DataSetLoader::Toggle({});
    Start();
    CHECK(Root::GetPostfix() == "TEST");
    // The set drawn for the player has a key of its own, and an unknown name there also leads back
    // to MASTER at the next start.
    Preferences::SetText("AB_TEST_DATA_SET", "GONE");
    Preferences::Flush();
    Start();
    CHECK(Root::GetPostfix() == "MASTER");
}

TEST_CASE_FIXTURE(SessionFixture, "players keep their set of levels until all are drawn again, whatever its chance")
{
    Start();
    auto& sets = DataSetDistribution::Instance().probList;
    // Each draw starts from a player who has TEST, stored with the count at which he was drawn.
    // With 9, the count that a start leaves behind, he keeps it; with 3 he is drawn again.
    const auto draw = [](int drawnCount) {
        Preferences::SetText("AB_TEST_DATA_SET", "TEST");
        Preferences::SetInt("AB_TEST_COUNT", drawnCount);
        LoadingInitializer::SetABTest();
        return Root::GetPostfix();
    };
    sets = {{"TEST", 100}, {"MASTER", 0}};
    CHECK(draw(9) == "TEST");
    CHECK(draw(3) == "MASTER");
    sets = {{"MASTER", 100}};  // TEST is withdrawn.
    CHECK(draw(9) == "MASTER");
}

TEST_CASE_FIXTURE(SessionFixture, "a set that is loaded already lends its levels to the one in use")
{
    Start();
    const size_t count = Root::Data()->levelData.size();
    // Two levels are enough: the second lends its touchLimit to the set in use, which keeps its
    // own number of levels.
    auto other = std::make_shared<DataRoot>();
    other->levelData.resize(2);
    other->levelData[1].touchLimit = 77;
    other->itemUnlockLevel = ItemUnlockLevel{.drill = 3};
    for (const char* stored : {"OTHER", "OTHER_streaming"}) {
        CAPTURE(stored);
        DataSetLoader::allLoadedDataSet = {{stored, other}};
        if (stored != std::string("OTHER")) DataSetLoader::allLoadedDataSet["MASTER_streaming"] = other;
        // Put back to 0, or the second round would pass with the 77 of the first.
        Root::Data()->levelData[1].touchLimit = 0;
        REQUIRE(DataSetLoader::SetPrefixAndReload("OTHER"));
        CHECK(Root::Data()->levelData[1].touchLimit == 77);
        CHECK(Root::Data()->levelData.size() == count);
        CHECK(Root::Data()->itemUnlockLevel->drill == 3);
        CHECK(Preferences::GetText("Dataset_22.03.17") == "OTHER");
    }
    // A longer set, however, lengthens the one it is merged into.
    other->levelData.resize(count + 5);
    DataSetLoader::MergeLevels(*other, *Root::Data());
    CHECK(Root::Data()->levelData.size() == count + 5);
}

TEST_CASE_FIXTURE(SessionFixture, "the log of a player's game tells only what went wrong")
{
    for (const bool isDeploy : {false, true}) {
        Define::SetDeploy(isDeploy);
        Start();
        const HeardLog log;
        LogWarning("odd");
        LogError("wrong");
        CHECK(log.lines.size() == (isDeploy ? 1 : 2));
    }
    // The setting outlasts the case and would reach those that follow.
    Define::SetDeploy(false);
}
