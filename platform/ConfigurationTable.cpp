/*
 * Reads the build's settings at the first Get and keeps them for later calls. Describe ties the
 * keys of the resource to the fields, and Reload drops the table so that the next Get reads again.
 */
#include "platform/ConfigurationTable.h"

#include <optional>

#include "engine/data/AtReset.h"
#include "engine/data/EnumName.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "foundation/DataText.h"

namespace quillow {
namespace {

std::optional<ConfigurationTable> table;
const AtReset atReset(ConfigurationTable::Reload);

}  // namespace

std::span<const ChoiceName> NamesOf(StoreType)
{
    return ChoicesOf<StoreType>();
}

void ConfigurationTable::Describe(Fields& fields)
{
    fields("helpshift_apikey", helpshift_apikey);
    fields("helpshift_domain", helpshift_domain);
    fields("helpshift_appid", helpshift_appid);
    fields("storekey", storekey);
    fields("pubid", pubid);
    fields("bundle", bundle);
    fields("storeType", storeType);
    fields("appsflyer_appid", appsflyer_appid);
}

const ConfigurationTable& ConfigurationTable::Get()
{
    if (table) return *table;
    static const std::string name = "duzovuzavav.configuration.json";
    Problems problems;
    // The table is made before it is read, so it stays even when there are problems: they are
    // logged once, not at each call.
    ReadData(Resources::Read(name), name, table.emplace(), problems);
    for (const std::string& problem : problems) LogError("PlatformContext.ConfigurationTable::exception: " + problem);
    return *table;
}

void ConfigurationTable::Reload()
{
    // A reference from an earlier Get dangles after this.
    table.reset();
}

}  // namespace quillow
