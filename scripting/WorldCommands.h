// The commands that change what is around the game: ads, network, country and time.
#pragma once

namespace quillow {

class Script;

void AddWorldCommands(Script& script);

}  // namespace quillow
