/*
 * Keeps the player's items in memory and stores them as one JSON text. `Open` makes an entry for
 * each consumable item and then reads the stored counts over them. After that, gaining and using
 * change the counts in memory and tell listeners and analytics, but nothing is stored until
 * `Save`. `Grant` joins changes and their saving into one step. The state decides what is allowed:
 * only a loaded wallet is written.
 */
#include "meta/Wallet.h"

#include <algorithm>
#include <cmath>

#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/AtReset.h"
#include "engine/data/JsonValue.h"
#include "engine/data/JsonWriter.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "meta/CoinwickInstance.h"
#include "meta/PlayerState.h"

namespace quillow {
namespace {

const StringPref inventory("wallet_inventory");
const IntPref balance("wallet_balance");
// One below the mark for unlimited, so that adding cannot turn a plain count into an unlimited
// one.
constexpr int highestCount = unlimitedCount - 1;

enum class State { None, Created, Loaded } state = State::None;
// Adding at the end of a deque leaves its elements where they are, which `LoadFromJson` needs for
// the pointers it collects. `Open` and `Forget` clear it, and pointers held until then are no
// longer valid.
std::deque<InventoryItem> items;  // Those who hold one keep it when others come.
const AtReset atReset([] {
    Wallet::Forget();
    Wallet::loadingDoneCallback.Clear();
});

// Both say so when there is none.
bool IsOpen()
{
    if (state == State::None) LogError("Wallet.current is null");
    return state != State::None;
}
// A wallet that is created but not loaded is logged and still answers true, so the caller goes on
// with the entries there are.
bool HasWallet()
{
    if (state == State::Created) LogError("Accessing Unloaded Wallet");
    return IsOpen();
}

InventoryItem* Find(std::string_view id)
{
    const auto found = std::ranges::find(items, id, &InventoryItem::id);
    return found != items.end() ? &*found : nullptr;
}

InventoryItem& FindOrAdd(std::string_view id)
{
    InventoryItem* item = Find(id);
    return item ? *item : items.emplace_back(std::string(id));
}

// Of a newer version, whose player has gone back to this one: there it waits for him.
InventoryItem& AddUnknown(const std::string& id)
{
    InventoryItem& item = items.emplace_back();
    item.id = id;
    return item;
}

int Add(int count, int change)
{
    // Added in 64 bits, as the sum could overflow an int. The result stays in range: 5 with a
    // change of -8 gives 0.
    return int(std::clamp<int64_t>(int64_t(count) + change, 0, highestCount));
}

// Four decimals.
float PriceOf(const InventoryItem& item)
{
    // A unit price of 0.33333 becomes 0.3333.
    return float(std::nearbyint(double(item.unitPrice) * 10000) / 10000);
}

// The worth of all coins that were ever gained, or used.
void CountCoins(const char* actionEvent, const InventoryItem& item, int count)
{
    if (item.id != ActionEventManager::coinInventoryId) return;
    if (ActionEvent* event = ActionEventManager::GetActionEvent(actionEvent))
        event->AddPrice(PriceOf(item) * float(count));
}

// A listener that throws keeps nobody from what else he gets, nor from the mark that he got it.
void TellChange(const InventoryItem& item, int change)
{
    RunSafely([&] { Wallet::itemChangedCallback.Raise(item, change); });
}

void TellGain(const InventoryItem& item, int count, std::string_view where)
{
    // The item has its new count by now. `count` is what was given, even if the item was unlimited
    // or at its limit and took less.
    TellChange(item, count);
    AnalyticsHelper::LogItemEarn(item.id, count, item.count, std::string(where), PriceOf(item));
    CountCoins("AEO_GETC", item, count);
}

int ReadCount(double count)
{
    constexpr double lowest = std::numeric_limits<int>::min();
    const double number = std::nearbyint(count);
    // The mark for unlimited is tested first, since the clamp would lower it to a plain count.
    // Negative counts are kept as stored.
    return number == unlimitedCount ? unlimitedCount : int(std::clamp<double>(number, lowest, highestCount));
}

}  // namespace

bool Wallet::Grant(const std::function<void()>& give)
{
    const bool isSaved = Preferences::SaveTogether([&] {
        give();
        Save();
    });
    // Raised even if saving failed: the counts in memory have changed, and waiting counters have
    // to show them.
    PlayerState::onGranted.Raise();
    return isSaved;
}

int Wallet::GetItemCount(std::string_view id)
{
    const InventoryItem* item = Get(id);
    return item ? item->count : 0;
}

bool Wallet::Has(std::string_view id, int count)
{
    const int owned = GetItemCount(id);
    return IsInfinite(owned) || owned >= count;
}

const InventoryItem* Wallet::Get(std::string_view id)
{
    return HasWallet() ? Find(id) : nullptr;
}

void Wallet::Gain(std::string_view id, int count, std::string_view where)
{
    if (!HasWallet()) return;
    LogInfo("wallet.Gain : " + std::string(id) + "  count:" + std::to_string(count));
    InventoryItem& item = FindOrAdd(id);
    if (!item.IsInfinite()) item.count = Add(item.count, count);
    TellGain(item, count, where);
}

void Wallet::Gain(const ShopItem& bundle, std::string_view where)
{
    if (!HasWallet()) return;
    LogInfo("wallet.Gain : " + bundle.id);
    for (const ShopItem::Package& reward : bundle.rewards) {
        InventoryItem& item = FindOrAdd(reward.itemId);
        // An unlimited package sets the mark instead of adding, as `Add` would stop one below it.
        // An item that is already unlimited stays so when a plain package comes.
        if (reward.IsInfinite())
            item.count = reward.count;
        else if (!item.IsInfinite())
            item.count = Add(item.count, reward.count);
        TellGain(item, reward.count, where);
    }
}

bool Wallet::Use(std::string_view id, int count, std::string_view where)
{
    if (!HasWallet()) return false;
    InventoryItem* item = Find(id);
    if (!item) LogError("Wallet Error : Use of non-existing item [" + std::string(id) + "]");
    // Only an empty stock is refused. With 2 owned and 5 to use, the count ends at 0 and the
    // answer is true, so callers who need the full number ask `Has` first.
    if (!item || item->count == 0) return false;
    // Nothing changes in an unlimited stock, so neither listeners nor analytics hear of it.
    if (item->IsInfinite()) return true;
    item->count = Add(item->count, -count);
    TellChange(*item, -count);
    AnalyticsHelper::LogItemUse(item->id, count, item->count, std::string(where), PriceOf(*item));
    CountCoins("AEO_USEC", *item, count);
    return true;
}

bool Wallet::Save()
{
    if (!IsOpen()) return false;
    // Before loading, the entries are only the starting ones. Writing them would replace the
    // stored counts.
    if (state == State::Created) LogError("Can't Save non initialized Wallet");
    if (state != State::Loaded) return false;
    inventory.Set(ToJson());
    return Preferences::Flush();
}

bool Wallet::IsValid()
{
    return state == State::Loaded;
}

const std::deque<InventoryItem>& Wallet::Inventory()
{
    HasWallet();
    return items;
}

void Wallet::Open()
{
    // The entries are cleared below, so changes not yet stored must be written first.
    if (IsValid()) Save();
    state = State::Created;
    items.clear();
    for (const InventoryItem& definition : CoinwickScriptable::Instance().inventoryItems)
        if (definition.consumable) items.emplace_back(definition.id);
    LoadFromJson(inventory.Get(), Changes::Raise);
}

bool Wallet::LoadFromJson(const std::string& json, Changes changes)
{
    if (!IsOpen()) return false;
    // Set before the text is read, and whatever it holds: a wallet with nothing stored counts as
    // loaded, and can be saved from then on.
    state = State::Loaded;
    bool isWhole = true;
    std::vector<const InventoryItem*> changed;
    Problems problems;
    const JsonValue stored = ReadJsonValue(json, inventory.Name(), problems);
    const bool isList = stored.kind == JsonValue::Kind::List;
    // The list is flat, with ids and counts in turn: ["a", 5, "b", 2] holds two items.
    for (size_t i = 0; isList && i < stored.parts.size(); i += 2) {
        const std::string& id = stored.parts[i].text;
        // The test for the end comes first, as the others look at the next part. A bad pair is
        // skipped and the rest is still read.
        if (i + 1 == stored.parts.size() || stored.parts[i].kind != JsonValue::Kind::Text ||
            stored.parts[i + 1].kind != JsonValue::Kind::Number) {
            isWhole = false;
            continue;
        }
        InventoryItem* item = Find(id);
        const bool isKnown = CoinwickInstance::GetInventoryItemByID(id);
        if (!isKnown) LogWarning("Wallet.Load ItemID Not Found : " + id);
        // An id without a definition gets an entry too, so `ToJson` writes it back. Listeners are
        // not told of it.
        if (!item) item = isKnown ? &items.emplace_back(id) : &AddUnknown(id);
        item->count = ReadCount(stored.parts[i + 1].number);
        if (isKnown) changed.push_back(item);
    }
    if (!isList || !isWhole) LogWarning("Error loading wallet_inventory");
    if (changes == Changes::Raise)  // Not before all are read: a listener may save.
        for (const InventoryItem* item : changed) TellChange(*item, item->count);
    loadingDoneCallback.Raise();
    // Also true if some pairs were skipped: only a text that is no list counts as failed.
    return isList;
}

std::string Wallet::ToJson()
{
    if (!HasWallet()) return {};
    std::string text;
    for (InventoryItem& item : items)
        text += (text.empty() ? "" : ", ") + WriteJson(item.id, JsonForm::Compact) + ", " + std::to_string(item.count);
    return "[" + text + "]";
}

void Wallet::Forget()
{
    // Saves nothing. Until the next `Open`, calls that need a wallet log an error.
    state = State::None;
    items.clear();
}

void Wallet::MigrationFromBalanceToInventory(const std::string& id)
{
    if (!HasWallet()) return;
    InventoryItem* item = Find(id);
    if (!item)
        return Debugger::Assert(
            false, "MigrationFromBalanceToInventory : you must prepare Inventory Item at Context _ Id : " + id);
    // The old balance only fills an empty entry and is not added to a count that is there.
    if (item->count != 0)
        return Debugger::Debug("MigrationFromBalanceToInventory : inventoryItemId Already exist _ now count is : " +
                               std::to_string(item->count));
    Debugger::Assert(item->consumable, "MigrationFromBalaceToInventory : plz set GameMoney's consumable to true ");
    // `Add` brings the old balance into range, so a negative one becomes 0. Listeners are not
    // told, and nothing is saved here.
    item->count = Add(0, balance.Get());
}

}  // namespace quillow
