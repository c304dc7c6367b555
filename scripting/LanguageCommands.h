#pragma once

namespace quillow {

class Script;

// Shows any screen in the languages of the game.
void AddLanguageCommands(Script& script);

}  // namespace quillow
