#pragma once

namespace quillow {

class Script;

// What the older scene director and its display tools show; no screen of the game does.
void AddLegacyGallery(Script& script);

}  // namespace quillow
