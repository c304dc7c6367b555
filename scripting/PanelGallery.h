#pragma once

namespace quillow {

class Script;

void AddPanelGallery(Script& script);

}  // namespace quillow
