// The settings of a build that the outside services ask for, from the resource "duzovuzavav.configuration.json".
#pragma once
#include <string>

namespace quillow {

enum class StoreType { None, AppleStore, GoogleStore, AmazonStore, MacAppStore, WindowsStore, WindowsStandAlone };

struct ConfigurationTable {
    std::string helpshift_apikey, helpshift_domain, helpshift_appid;
    std::string storekey;  // The game's id in the stores of Apple and Microsoft.
    std::string pubid;     // The publisher.
    std::string bundle;    // "com.maker.game"
    StoreType storeType = StoreType::None;
    std::string appsflyer_appid;

    // Without the resource, or with a damaged one, all is empty.
    static const ConfigurationTable& Get();
    static void Reload();  // For tests.
};

}  // namespace quillow
