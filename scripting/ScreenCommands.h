// The commands that open screens.
#pragma once

namespace quillow {

class Script;

void AddScreenCommands(Script& script);
void CloseAllPopups();  // At once. The page waits for none of their answers any more.

}  // namespace quillow
