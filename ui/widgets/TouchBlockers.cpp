#include "ui/widgets/TouchBlockers.h"

namespace quillow {

static const Registered<CanvasTouchBlocker> canvasTouchBlocker("CanvasTouchBlocker");
static const Registered<UIBlocker> uiBlocker("UIBlocker");

}  // namespace quillow
