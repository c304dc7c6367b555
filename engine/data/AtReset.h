// How a service begins anew, told beside its state:
//
//   float volume = 1;
//   const AtReset atReset([] { volume = 1; });
#pragma once
#include <memory>

namespace quillow {

struct AtReset {
    enum class Turn { Any, Scene };  // The scene is emptied before all else.
    explicit AtReset(void (*act)(), Turn turn = Turn::Any);
};

// Holds on to something until then: the listeners with which a service starts.
void KeepUntilReset(std::shared_ptr<void> kept);

// Makes everything as it is when the program starts: the scene is empty, and each service begins anew, in no order to
// rely on. What the disk holds stays there. Tests begin with it.
void ResetAll();

}  // namespace quillow
