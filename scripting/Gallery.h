#pragma once

namespace quillow {

class Script;

// Pictures for whoever draws or designs: all that can stand on a board, and how it moves.
void AddGalleryCommands(Script& script);

}  // namespace quillow
