// Answers as the maker's servers do. The program `servers` puts it on the loopback address; inside the game it stands
// in when the build names no servers.
#pragma once
#include "platform/net/WebRequest.h"

namespace quillow {

class MakerServers {
public:
    static constexpr const char* insideGame = "game:";  // The address of the ones in the game.
    static MakerServers& InsideGame();

    WebReply Answer(const WebCall& call);  // The address may begin with its path.
};

}  // namespace quillow
