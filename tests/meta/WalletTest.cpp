/*
 * Checks the wallet from its stored text through gains and uses to the analytics records and the
 * saved state after a crash. The fixture gives each test that uses it a folder of its own, and
 * Restart reads the wallet anew from there, which shows what was really saved. Two tests look only
 * at the catalogue, the shop and the texts. The last one kills the program in the middle of grants
 * and compares the results.
 */
#include <doctest/doctest.h>
#include <fmt/format.h>

#include <random>

#include "analytics/AnalyticsHelper.h"
#include "analytics/logs/CoinwickLogger.h"
#include "board_view/BlockSpriteName.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Resources.h"
#include "meta/HeartSystem.h"
#include "meta/ItemLog.h"
#include "meta/Tool.h"
#include "meta/rewards/GiveRewards.h"
#include "platform/services/ControlCenter.h"
#include "scripting/TemporaryFolder.h"
#include "tests/QuietLog.h"
#include "tests/RunAndKill.h"
#include "tests/meta/WalletFixture.h"
#include "ui/localization/LocalizationHelper.h"

using namespace quillow;
namespace fs = std::filesystem;

namespace {

// Collects what the wallet and analytics tell from the moment it is open. "Coinwick_" has 9
// characters, and a length of find(')') - 8 keeps the bracket: "Coinwick_Use(a)" has it at 14,
// which leaves the 6 characters "Use(a)".
struct WalletCase : WalletPhone {
    WalletCase()
    {
        listening = {
            Wallet::itemChangedCallback.Subscribe([this](const InventoryItem& item, int change) {
                told += item.id + " " + std::to_string(change) + "; ";
            }),
            AnalyticsHelper::onTold.Subscribe([this](const std::string& line) {
                if (line.starts_with("Coinwick_")) reported += line.substr(9, line.find(')') - 8) + "; ";
            }),
        };
    }
    std::string Told() { return std::exchange(told, {}); }

    std::string told, reported;
    // Declared after the strings, so destroyed before them: the callbacks write into both.
    std::vector<Subscription> listening;
};

}  // namespace

TEST_CASE_FIXTURE(WalletCase, "a wallet is written in the order of its items and read back")
{
    CoinwickScriptable& catalogue = CoinwickScriptable::Instance();
    catalogue.inventoryItems.resize(4);
    const char* ids[] = {"coin", "heart", "item_drill", "booster_pop"};
    for (size_t i = 0; i < 4; ++i) catalogue.inventoryItems[i].id = ids[i];
    // Consumable items are saved even at 0, as coin and heart are below; the other two appear only
    // when the player has some.
    catalogue.inventoryItems[2].consumable = catalogue.inventoryItems[3].consumable = false;
    const struct {
        const char *stored, *told, *saved;
    } cases[] = {
        {"", "", R"(["coin", 0, "heart", 0])"},
        {R"(["coin", 250, "item_drill", 3])", "coin 250; item_drill 3; ",
         R"(["coin", 250, "heart", 0, "item_drill", 3])"},
        {R"(["crown", 5, "coin", 1.5, "heart", -1, 7, 7, "item_drill", "x", "booster_pop", 1e30, "coin"])",
         "coin 2; heart -1; booster_pop 2147483646; ",  // The crown waits for the version that knows it.
         R"(["coin", 2, "heart", -1, "crown", 5, "booster_pop", 2147483646])"},
        {R"({"coin": 5})", "", R"(["coin", 0, "heart", 0])"},
        {R"(["coin", 5)", "", R"(["coin", 0, "heart", 0])"},
    };
    // The third row shows the repairs: 1.5 is rounded to 2, 1e30 is cut to 2147483646, and pairs
    // with a wrong key or value and the last name without a count are dropped. Text that is no
    // list, or a broken one, gives an empty but valid wallet.
    for (const auto& [stored, changes, saved] : cases) {
        CAPTURE(stored);
        // Forget comes first, so that nothing of the row before is mixed into what Open reads.
        Wallet::Forget();
        Preferences::SetText("wallet_inventory", stored);
        Wallet::Open();
        CHECK(Wallet::IsValid());
        CHECK(Told() == changes);
        CHECK(Wallet::Save());
        CHECK(Preferences::GetText("wallet_inventory") == saved);
    }
}

TEST_CASE_FIXTURE(WalletCase, "gains and uses count, saturate, and leave unlimited items alone")
{
    Wallet::Gain("coin", 300, "test");
    // A use of more than there is succeeds as long as something is left: 300 - 500 ends at 0,
    // while listeners hear the full -500. At 0 it fails and nobody is told.
    CHECK(Wallet::Use("coin", 500, "test"));
    CHECK(Wallet::GetItemCount("coin") == 0);
    CHECK_FALSE(Wallet::Use("coin", 1, "test"));
    CHECK(Told() == "coin 300; coin -500; ");
    CHECK(reported == fmt::format("Earn(coin, 300, 300, initial, test, {0}); Use(coin, 500, 0, initial, test, {0}); ",
                                  Wallet::Get("coin")->unitPrice));

    // The sum of 4000000000 does not fit an int, so the count stops at 2147483646, which still
    // counts as a finite number.
    for (int i = 0; i < 2; ++i) Wallet::Gain("coin", 2000000000, "test");
    CHECK(Wallet::GetItemCount("coin") == 2147483646);
    CHECK_FALSE(Wallet::Get("coin")->IsInfinite());

    ShopItem bundle;
    // A count of -1 makes the item unlimited. From then on uses succeed without being told, and
    // gains are told but leave the count at -1.
    bundle.rewards = {{"heart", 2}, {"booster_bomb", -1}};
    Wallet::Gain(bundle, "test");
    // Empties the record of the gains, so that the check below hears only the use.
    Told();
    CHECK(Wallet::GetItemCount("heart") == 2);
    CHECK(Wallet::Get("booster_bomb")->IsInfinite());
    CHECK(Wallet::Use("booster_bomb", 1, "test"));
    CHECK(Told() == "");
    bundle.rewards = {{"booster_bomb", 3}};
    Wallet::Gain(bundle, "test");
    CHECK(Told() == "booster_bomb 3; ");
    CHECK(Wallet::GetItemCount("booster_bomb") == -1);
    Wallet::Gain("booster_bomb", 1, "test");
    CHECK(Told() == "booster_bomb 1; ");
    CHECK(Wallet::GetItemCount("booster_bomb") == -1);
}

TEST_CASE_FIXTURE(WalletCase, "analytics gets the totals of each item, over all starts, and both sides of an exchange")
{
    std::string states;
    const auto hearing = AnalyticsHelper::onTold.Subscribe([&](const std::string& line) {
        if (line.starts_with("ItemState(coin")) states += line.substr(9, line.find(')') - 8) + "; ";
    });
    for (int i = 0; i < 5; ++i) Wallet::Gain("coin", 10, "test");
    for (int i = 0; i < 2; ++i) Wallet::Use("coin", 3, "test");
    Wallet::Save();
    Restart();
    states.clear();
    GiveRewards({{"coin", 4}}, {.where = "test", .isChest = true}, {});
    CHECK(states == "");
    Wallet::Gain("coin", 1, "test");
    // The balance is 5 * 10 - 2 * 3 + 4 + 1 = 49. The total gained is 50 + 1 = 51, without the 4
    // from the chest, and the total used is 6.
    CHECK(states.starts_with("(coin, 49, 51, 6, "));

    std::string records;
    const auto reading = AnalyticsHelper::onTold.Subscribe([&](const std::string& line) {
        if (line.starts_with("Coinwick("))
            records += line.substr(line.find(','), line.find(')') - line.find(',')) + "\n";
    });
    // Fixed worths make the money column predictable: 100 coins are 100 * 0.002 = 0.20 and 15 of
    // infinity_heart are 15 * 0.012 = 0.18.
    for (const auto& [item, worth] : {std::pair("coin", 0.002f), {"heart", 0.36f}, {"infinity_heart", 0.012f}})
        CoinwickLogger::SetValue(item, worth);
    // This only writes the two records; the balance stays at 49.
    AdExchangeLog(WHERE::LIFE, "coin", 100, "heart", 1);
    CHECK(records == ", Use, life, , coin, 100, 0.20, 49, 0\n, Earn_ad, life, , heart, 1, 0.36, 0, 0\n");
    records.clear();
    // The price is taken and the coins are given before the records are written, so both coin
    // lines show 49 - 10 + 5 = 44.
    GiveRewards({{"infinity_heart", 15}, {"coin", 5}}, {.where = WHERE::DAILY_SPIN, .price = 10}, {});
    CHECK(records ==
          ", Use, daily_spin, , coin, 10, 0.02, 44, 0\n, Earn, daily_spin, , infinity_heart, 15, 0.18, 0, 0\n"
          ", Earn, daily_spin, , coin, 5, 0.01, 44, 0\n");
}

TEST_CASE_FIXTURE(WalletPhone, "leaving the game saves the wallet")
{
    Wallet::Gain("coin", 5, "test");
    GameLoop::RaisePause(true);
    // This coin comes after the pause and is lost, which shows that the pause did the saving and
    // not the gain or the restart.
    Wallet::Gain("coin", 1, "test");
    Restart();
    CHECK(Wallet::GetItemCount("coin") == 5);
}

TEST_CASE("the bundles of the catalogue give items that are in it")
{
    // Bundles name their items by id alone, so a misspelt one is found only by looking it up.
    for (const ShopItem& bundle : CoinwickScriptable::Instance().shopItems) {
        CHECK_FALSE(bundle.rewards.empty());
        for (const ShopItem::Package& reward : bundle.rewards)
            CHECK(CoinwickInstance::GetInventoryItemByID(reward.itemId));
    }
}

TEST_CASE("each tool has its place in the catalogue and the shop, its picture and its texts")
{
    // Has to listen before the pictures are fetched: the result of Sprites::Get is dropped, and a
    // problem shows only as a line in this log.
    HeardLog log;
    const std::string shelves = Resources::Read("templates/ShopShelves.json");
    for (const Tool& tool : Tool::All()) {
        CAPTURE(tool.id);
        CHECK(CoinwickInstance::GetInventoryItemByID(tool.id));
        CHECK(shelves.find(fmt::format("\"item\": \"{}\"", tool.id)) != shelves.npos);
        (void)Sprites::Get(BlockSpriteName::GetItemName(tool.id));
        for (const char* screen : {"Item", "ItemStorePopup", "ItemUnlockPopup", "PlayPage"}) {
            // These two screens need a text only for tools that have a level; the other two need
            // one for each tool.
            const bool isOfBar =
                std::string_view(screen) == "PlayPage" || std::string_view(screen) == "ItemUnlockPopup";
            const std::string key = fmt::format("{}.{}", screen, tool.name);
            if (tool.level || !isOfBar) CHECK_MESSAGE(LocalizationHelper::Manager().Find(key), key);
        }
    }
    for (const std::string& problem : log.lines) FAIL_CHECK(problem);
}

// Grants of all kinds, in any order. Each is killed at every moment and given again after a restart, as features do
// that find no mark: in the end the player has it exactly once.
TEST_CASE_FIXTURE(WalletPhone, "whenever the program dies, a grant is neither lost nor doubled")
{
    // The worst of listeners: they save whatever there is in the middle of a change.
    const Subscription saving = Wallet::itemChangedCallback.Subscribe([](const InventoryItem&, int) {
        Preferences::Flush();
        Wallet::Save();
    });
    Node::Root().AddChild("Lives").Add<HeartSystem>();
    // Unlimited hearts are kept as an end time, which would differ from round to round if the
    // clock ran.
    DeviceClock::Stop(ReadDate("01/05/2024 13:00:00"));
    std::minstd_rand random(7);
    const auto draw = [&](int count) { return int(random() % unsigned(count)); };
    const TemporaryFolder before{QuickFolder()};
    int kills = 0;
    for (int i = 0; i < 12; ++i) {
        const std::string mark = "mark" + std::to_string(i);
        const auto& items = CoinwickScriptable::Instance().inventoryItems;
        const std::string id = items[size_t(draw(int(items.size())))].id;
        const int count = 1 + draw(100), kind = draw(4);
        CAPTURE(kind);
        CAPTURE(id);
        const auto grant = [&] {
            // A message carries its mark as idx, and UseMessage itself has to recognise it the
            // second time. The other kinds look for the mark here.
            if (kind == 0) return ControlCenter::UseMessage({.idx = mark, .item = id, .amount = std::to_string(count)});
            if (Preferences::Has(mark)) return;
            // The mark and the items have to reach the disk together. Kind 1 sets the mark before
            // the gain, which would lose the item if the two were saved apart; kinds 2 and 3
            // change the coins as well.
            Wallet::Grant([&] {
                if (kind == 1) Preferences::SetInt(mark, 1);
                if (kind == 2) Wallet::Use("coin", 10, "test");
                Wallet::Gain(id, count, "test");
                if (kind == 3) Wallet::Gain("coin", count, "test");
                Preferences::SetInt(mark, 1);
            });
        };
        const auto state = [] { return Wallet::ToJson() + Preferences::GetText("END_INFINITY_HEARTTIME"); };
        // The copy is taken after the last write has landed. It is the starting point of all the
        // kills of this grant.
        Preferences::WaitForDisk();
        fs::remove_all(before);
        fs::create_directories(folder);
        fs::copy(folder, before);
        const std::string old = state();
        std::string whole;
        bool wasKilled = true;
        for (int stops = 0; wasKilled; stops += 2) {  // Each call stops twice.
            REQUIRE(stops < 1000);
            // Writes of the round before must be finished, or they could land in the folder after
            // it was put back.
            Preferences::WaitForDisk();
            fs::remove_all(folder);
            fs::copy(before, folder);
            Restart();
            // A larger number of stops lets the grant get further. The first run that is not
            // killed ends the loop, after its result was checked like the others.
            wasKilled = RunAndKill(stops, grant);
            kills += wasKilled;
            Restart();
            grant();
            Restart();
            // The first round gives the result the later ones must match. The comparison with the
            // old state keeps a grant that never arrives from passing.
            if (whole.empty()) whole = state();
            REQUIRE(state() == whole);
            REQUIRE(state() != old);
        }
    }
    // More than ten kills for each grant on average, so the test cannot pass because hardly
    // anything was interrupted.
    CHECK(kills > 12 * 10);
}
