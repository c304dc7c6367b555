#pragma once

namespace quillow {

class Script;

// A picture of lists, fields and other widgets, also of those that no screen shows yet.
void AddWidgetGallery(Script& script);

}  // namespace quillow
