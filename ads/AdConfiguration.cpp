/*
 * Reads the advertising configuration of the current store and its interstitial zones. GetConfig
 * picks the file, LoadFromJson turns its text into a File and then into an AdConfiguration, or
 * refuses it, and UpdateZoneList fills in the zones from the stored text or from the resource
 * file. Listeners of onUpdateZones may change the zones before the caller gets the configuration.
 */
#include "ads/AdConfiguration.h"

#include <fmt/format.h>

#include "engine/data/EnumName.h"
#include "engine/data/JsonValue.h"
#include "engine/scene/Resources.h"
#include "foundation/DataText.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/TextExtension.h"
#include "platform/ApplicationUtil.h"
#include "platform/Profile.h"

namespace quillow {
namespace {

// Stored, too: a new version of the game brings new zones.
constexpr const char* zonesName = "InterstitialZone";
const StringPref storedZones(zonesName);

// Order and mediation are optional so that LoadFromJson can tell a missing field from an empty
// one; the other two fall back to their defaults.
struct File {
    std::optional<std::vector<AdConfiguration::Order>> order;
    std::optional<std::string> mediation;
    std::string mediationKey;
    AdSize bannerSize = AdSize::None;

    void Describe(Fields& fields)
    {
        fields("order", order);
        fields("mediation", mediation);
        fields("mediationKey", mediationKey);
        fields("bannerSize", bannerSize);
    }
};

void Report(const Problems& problems)
{
    for (const std::string& problem : problems) Debugger::Error("AdManager.LoadFromJson " + problem);
}

std::vector<InterstitialZone> ReadZones(const std::string& json)
{
    std::vector<InterstitialZone> zones;
    Problems problems;
    // A failed read counts as no zones at all, so a half-read list is neither used nor, in
    // UpdateZoneList, stored.
    if (!ReadData(json, zonesName, zones, problems)) zones.clear();
    Report(problems);
    Debugger::Assert(!zones.empty(), "Configuration.LoadZoneList zone is null or empty!!");
    return zones;
}

}  // namespace

std::span<const ChoiceName> NamesOf(InterstitialZone::WHEN)
{
    return ChoicesOf<InterstitialZone::WHEN>();
}

void InterstitialZone::Describe(Fields& fields)
{
    fields("Name", Name);
    fields("When", When);
    fields("Interval", Interval);
}

// An empty key counts as unused too, and case does not matter: "None" and "NONE" both answer
// false.
bool AdConfiguration::Order::IsUsed() const
{
    return !primaryKey.empty() && ToLower(primaryKey) != "none";
}

void AdConfiguration::Order::Describe(Fields& fields)
{
    fields("adNetwork", adNetwork);
    fields("adType", adType);
    fields("placementID", placementID);
    fields("primaryKey", primaryKey);
}

std::optional<AdConfiguration> AdConfiguration::GetConfig()
{
    const std::string name = std::string("adconfig.") + ApplicationUtil::StoreLabel();
    const std::string file = name + ".json";
    if (!Resources::Has(file)) Debugger::Error("adconfig not found - " + name);
    auto config = Resources::Has(file) ? LoadFromJson(Resources::Read(file), name) : std::nullopt;
    if (!config) {
        Debugger::Info("Configuration.GetConfig is null");
        return std::nullopt;
    }
    config->UpdateZoneList();
    // Listeners change this list only, not the stored text, so their changes have to be made again
    // after each read.
    onUpdateZones.Raise(config->zoneList);
    return config;
}

std::optional<AdConfiguration> AdConfiguration::LoadFromJson(const std::string& json, const std::string& name)
{
    File file;
    Problems problems;
    ReadData(json, name, file, problems);
    Report(problems);
    // With another slip the rest is used; but nothing is shown by guess.
    const auto isUnclear = [&](const char* field) {
        // Looks for the field's name in the text of the problems, so a bad adType in one of
        // several orders refuses the whole configuration.
        return std::any_of(problems.begin(), problems.end(), [&](auto& line) { return line.find(field) != line.npos; });
    };
    if (!file.order || !file.mediation || isUnclear("adType") || isUnclear("bannerSize")) return std::nullopt;
    Debugger::Assert(ReadJsonValue(json, name, problems).Find("networks"),
                     "AdManager.LoadFromJson adconfig should have 'networks' colume");
    Debugger::Verbose(
        fmt::format("Configuration.LoadFromJson Mediation:{}, Order Count:{}, ", *file.mediation, file.order->size()));
    return AdConfiguration{*file.order, *file.mediation, file.mediationKey, file.bannerSize, {}};
}

void AdConfiguration::UpdateZoneList()
{
    // The stored text wins until the version changes. Then the file is read, and it replaces the
    // stored text only if it gives at least one zone.
    if (storedZones.IsSet() && !Profile::IsVersionChanged()) {
        zoneList = ReadZones(storedZones.Get());
        return;
    }
    const std::string file = std::string(zonesName) + ".json";
    if (!Resources::Has(file)) return Debugger::Assert(false, "Configuration.LoadZoneList zonelist is null !!");
    const std::string json = Resources::Read(file);
    zoneList = ReadZones(json);
    if (!zoneList.empty()) storedZones.Set(json);
}

// The first match by exact name and direction, or null. The pointer leads into zoneList, so it
// holds only while that list is unchanged.
const InterstitialZone* AdConfiguration::GetZoneByCondition(const std::string& zone, InterstitialZone::WHEN when) const
{
    const auto found = std::find_if(zoneList.begin(), zoneList.end(), [&](const InterstitialZone& each) {
        return each.Name == zone && each.When == when;
    });
    return found != zoneList.end() ? &*found : nullptr;
}

}  // namespace quillow
