#include "platform/ConfigurationTable.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

namespace quillow {
namespace {

using Json = nlohmann::ordered_json;

std::optional<ConfigurationTable> table;
const AtReset reset(ConfigurationTable::Reload);

StoreType ReadStoreType(const Json& value)
{
    static constexpr std::string_view names[] = {"None",        "AppleStore",   "GoogleStore",      "AmazonStore",
                                                 "MacAppStore", "WindowsStore", "WindowsStandAlone"};
    int64_t number = 0;
    if (value.is_number_integer()) number = value.get<int64_t>();
    if (value.is_string()) number = std::find(names, std::end(names), value.get<std::string>()) - names;
    return number >= 0 && number < std::ssize(names) ? StoreType(number) : StoreType::None;
}

ConfigurationTable Load()
{
    static const std::string name = "duzovuzavav.configuration.json";
    ConfigurationTable loaded;
    Problems problems;
    const Json json = ParseJson(Resources::Read(name), name, problems);
    for (const std::string& problem : problems) LogError("PlatformContext.ConfigurationTable::exception: " + problem);
    if (!json.is_object()) return loaded;
    const auto read = [&](const char* key, std::string& text) {
        if (json.contains(key) && json[key].is_string()) text = json[key].get<std::string>();
    };
    read("helpshift_apikey", loaded.helpshift_apikey);
    read("helpshift_domain", loaded.helpshift_domain);
    read("helpshift_appid", loaded.helpshift_appid);
    read("storekey", loaded.storekey);
    read("pubid", loaded.pubid);
    read("bundle", loaded.bundle);
    read("appsflyer_appid", loaded.appsflyer_appid);
    if (json.contains("storeType")) loaded.storeType = ReadStoreType(json["storeType"]);
    return loaded;
}

}  // namespace

const ConfigurationTable& ConfigurationTable::Get()
{
    if (!table) table = Load();
    return *table;
}

void ConfigurationTable::Reload()
{
    table.reset();
}

}  // namespace quillow
