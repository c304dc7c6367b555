// The commands that open screens.
#pragma once

namespace quillow {

class Script;

void AddScreenCommands(Script& script);

}  // namespace quillow
