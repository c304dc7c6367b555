#include "platform/servers/MakerServers.h"

#include "foundation/DateTime.h"

namespace quillow {

MakerServers& MakerServers::InsideGame()
{
    static MakerServers servers;
    return servers;
}

WebReply MakerServers::Answer(const WebCall& call)
{
    const std::string path = call.address.substr(call.address.find('/'));
    if (path == "/api/time.php") return {.status = 200, .body = ToText(DeviceClock::UniversalNow(), "yyyyMMddHHmmss")};
    return {.isHttpError = true, .errorText = "HTTP status 404", .status = 404};
}

}  // namespace quillow
