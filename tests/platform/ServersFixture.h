// The same phone, and the maker's servers on this machine.
#pragma once
#include "foundation/Configuration.h"
#include "platform/ConfigurationTable.h"
#include "programs/LoopbackServers.h"
#include "tests/AssetFolder.h"
#include "tests/platform/PhoneFixture.h"

namespace quillow {

struct PhoneWithServers : Phone {
    PhoneWithServers()
    {
        // Members are constructed before this body runs, so loopback already has an address to put
        // in, though it is declared further down.
        assets.Write("tovmodule.configuration.json",
                     R"({"cipherKey": "0123456789abcdef", "servers": ")" + loopback.Address() + "\"}");
        assets.Write("duzovuzavav.configuration.json", R"({"storeType": 2, "bundle": "com.quillow.game"})");
        assets.Write("templates/AppsFlyerObject.json", R"({"components": [{"type": "AppsFlyerObjectScript"}]})");
        // Both reloads come after the writes, or the settings just written would be missing from
        // what the tests read.
        Configuration::Reload();
        ConfigurationTable::Reload();
    }
    ~PhoneWithServers() { GameLoop::Reset(); }  // Before the servers go.

    AssetFolder assets;
    LoopbackServers loopback;
    MakerServers& servers = loopback.servers;
};

}  // namespace quillow
