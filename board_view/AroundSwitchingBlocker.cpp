/*
 * Registers the look by its name; the header holds its code.
 */
#include "board_view/AroundSwitchingBlocker.h"

namespace quillow {
namespace {

const Registered<AroundSwitchingBlocker> registered("AroundSwitchingBlocker");

}  // namespace
}  // namespace quillow
