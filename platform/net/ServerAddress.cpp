/*
 * Looks for the server's own setting, then "servers", then the address inside the game, and
 * appends the path.
 */
#include "platform/net/ServerAddress.h"

#include "foundation/Configuration.h"
#include "platform/servers/MakerServers.h"

namespace quillow {

std::string ServerAddress::Of(const std::string& setting, const std::string& path)
{
    const std::string all = Configuration::Get<std::string>("servers", MakerServers::insideGame);
    return Configuration::Get(setting, all) + path;
}

}  // namespace quillow
