#pragma once

namespace quillow {

class Script;

// Opens the level editor and paints.
void AddEditorCommands(Script& script);

}  // namespace quillow
