#pragma once
#include "engine/motion/Sequence.h"

namespace quillow {

class MissionIconHandler;
struct IconFlight;

// Sends the icon of a collected piece from where it stands to its mission's slot.
Sequence StartMissionFlight(MissionIconHandler& icon, const Node& slotIcon, const IconFlight& flight);

}  // namespace quillow
