#include "meta/Wallet.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/data/Preferences.h"

namespace quillow {
namespace {

using Json = nlohmann::ordered_json;

constexpr const char* key = "wallet_inventory";
constexpr const char* firstItems =
    R"(["coin", 1800, "heart", 5, "item_drill", 3, "item_row", 3, "item_col", 3, "item_shuffle", 3])";

// Ids and counts in turn.
Json Read()
{
    Json items = Json::parse(Preferences::GetText(key, firstItems), nullptr, false);
    return items.is_array() ? items : Json::parse(firstItems);
}

int CountAt(const Json& items, size_t index)
{
    return index + 1 < items.size() && items[index + 1].is_number_integer() ? items[index + 1].get<int>() : 0;
}

size_t Find(const Json& items, std::string_view id)
{
    size_t index = 0;
    while (index < items.size() && items[index] != id) index += 2;
    return index;
}

void Change(std::string_view id, int change)
{
    Json items = Read();
    const size_t index = Find(items, id);
    const int count = std::max(CountAt(items, index) + change, 0);
    if (index < items.size()) {
        items[index + 1] = count;
    } else {
        items.push_back(id);
        items.push_back(count);
    }
    Preferences::SetText(key, items.dump());
    Wallet::itemChangedCallback.Raise(id, change);
}

}  // namespace

int Wallet::GetItemCount(std::string_view id)
{
    const Json items = Read();
    return CountAt(items, Find(items, id));
}

void Wallet::Gain(std::string_view id, int count, std::string_view /*where*/)
{
    Change(id, count);
}

bool Wallet::Use(std::string_view id, int count, std::string_view /*where*/)
{
    if (GetItemCount(id) == 0) return false;
    Change(id, -count);
    return true;
}

bool Wallet::Save()
{
    return Preferences::Flush();
}

}  // namespace quillow
