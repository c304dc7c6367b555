/*
 * Checks how ad configurations are read from JSON, how long stored interstitial zones stay in
 * force, and that the stores' own files keep their keys apart. The first test feeds texts straight
 * to the parser, the second plays several program starts on a pretended phone, and the third reads
 * the configuration files by store name.
 */
#include <doctest/doctest.h>

#include "ads/AdConfiguration.h"
#include "engine/data/EnumName.h"
#include "platform/ConfigurationTable.h"
#include "tests/AssetFolder.h"
#include "tests/platform/PhoneFixture.h"

using namespace quillow;

TEST_CASE("an ad configuration with small slips is used and names them; an unclear one is not")
{
    // Types may be names, numbers or numbers in quotes: 3 and "3" both give VIDEO. An unknown
    // type, an unknown banner size or a missing order or mediation refuses the whole text. An
    // order without a key, or with the key "NoNe" in any such spelling, is kept but not used.
    const struct {
        const char *json, *orders;  // "none" without a configuration.
    } cases[] = {
        {R"({"order": [{"adNetwork": "a", "adType": "VIDEO", "placementID": ["x"], "primaryKey": "k"},
             {"adType": 1, "primaryKey": "NoNe"}, {"adType": 2}], "networks": {}, "mediation": "m", "bannerSize": 6})",
         "VIDEO:used INTERSTITIAL: BANNER: "},
        {R"({"order": [{"adType": 3, "placementID": 7, "primaryKey": "k"}], "mediation": 1})", "VIDEO:used "},
        {R"({"order": [{"adType": "3", "primaryKey": "k"}], "mediation": "", "bannerSize": "6"})", "VIDEO:used "},
        {R"({"order": [{"adType": "FILM", "primaryKey": "k"}], "mediation": ""})", "none"},
        {R"({"order": [], "mediation": "", "bannerSize": "huge"})", "none"},
        {R"({"order": []})", "none"},
        {R"({"mediation": ""})", "none"},
        {"{", "none"},
        {"", "none"},
    };
    for (const auto& [json, expected] : cases) {
        CAPTURE(json);
        const HeardLog log;
        const auto config = AdConfiguration::LoadFromJson(json, "adconfig");
        const auto isOfNetworks = [](const std::string& line) { return line.find("'networks'") != line.npos; };
        // A line about 'networks' must appear exactly when a configuration was made from a text
        // without them. A refused text must not cause one.
        CHECK(std::ranges::any_of(log.lines, isOfNetworks) ==
              (config && std::string_view(json).find("networks") == std::string_view::npos));
        std::string orders = config ? "" : "none";
        if (config)
            for (const auto& order : config->order)
                orders += EnumName(order.adType) + (order.IsUsed() ? ":used " : ": ");
        CHECK(orders == expected);
    }
}

TEST_CASE("zones stay as they were stored until the game has a new version")
{
    const Phone phone;
    const AssetFolder assets;
    assets.Write("duzovuzavav.configuration.json", R"({"storeType": 2})");
    ConfigurationTable::Reload();
    assets.Write("adconfig.android.json", R"({"order": [], "mediation": ""})");
    // Writes the zones file, loads the profile and gives the interval of the zone found, or -1
    // without one.
    const auto intervalOf = [&](const char* zones) {
        assets.Write("InterstitialZone.json", zones);
        Phone::Finish(Profile::Init([](float) {}));
        const auto config = AdConfiguration::GetConfig();
        const InterstitialZone* zone = config->GetZoneByCondition("resume", InterstitialZone::WHEN::IN);
        return zone ? zone->Interval : -1;
    };
    // The first text also holds a zone of the same name for OUT, which the search for IN must pass
    // over. The number 1 stands for IN.
    constexpr const char *first =
                             R"([ {"Name": "resume", "When": "OUT"}, {"Name": "resume", "When": 1, "Interval": 5} ])",
                         *second = R"([ {"Name": "resume", "When": "IN", "Interval": 9} ])";
    CHECK(intervalOf(first) == 5);
    CHECK(Preferences::GetText("InterstitialZone") == first);
    // Forgetting the profile makes the next Init load it again. The file now says 9, but the
    // stored 5 still counts.
    Profile::Forget();
    CHECK(intervalOf(second) == 5);
    // Only the new version lets the file's 9 replace the stored zones.
    phone.device.facts.appVersion = "1.0.1";
    Profile::Forget();
    CHECK(intervalOf(second) == 9);
    // A subscriber may change the zones after they are read: 9 becomes 18. The stored text stays
    // as the file had it, without the doubling.
    const auto updating = AdConfiguration::onUpdateZones.Subscribe([](auto& zones) { zones.front().Interval *= 2; });
    CHECK(intervalOf(second) == 18);
    CHECK(Preferences::GetText("InterstitialZone") == second);
}

TEST_CASE("each store has its own keys, one of them for rewarded videos")
{
    std::set<std::string> keys;
    for (const char* store : {"ios", "android", "amazon", "macosx", "windows", "windowsstandalone"}) {
        CAPTURE(store);
        const auto config =
            AdConfiguration::LoadFromJson(Resources::Read("adconfig." + std::string(store) + ".json"), store);
        REQUIRE(config);
        CHECK(std::ranges::count(config->order, AdType::VIDEO, &AdConfiguration::Order::adType) == 1);
        // The set lives across all stores, and insert reports false for a key seen before. So a
        // key shared by two stores, or by two orders of one store, fails.
        for (const auto& order : config->order) CHECK(keys.insert(order.primaryKey).second);
    }
}
