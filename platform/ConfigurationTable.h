// The settings of a build that the outside services ask for, from the resource "duzovuzavav.configuration.json".
#pragma once
#include <span>
#include <string>

#include "engine/data/Fields.h"

namespace quillow {

enum class StoreType { None, AppleStore, GoogleStore, AmazonStore, MacAppStore, WindowsStore, WindowsStandAlone };
std::span<const ChoiceName> NamesOf(StoreType);

struct ConfigurationTable {
    std::string helpshift_apikey, helpshift_domain, helpshift_appid;
    std::string storekey;  // The game's id in the stores of Apple and Microsoft.
    std::string pubid;     // The publisher.
    std::string bundle;    // "com.maker.game"
    StoreType storeType = StoreType::None;
    std::string appsflyer_appid;

    void Describe(Fields& fields);

    // What the resource leaves out, and all when there is none, is empty.
    static const ConfigurationTable& Get();
    static void Reload();  // For tests.
};

}  // namespace quillow
