/*
 * Collects reset acts and runs them: the scene's first, then kept objects are released, both
 * random generators get their fixed seeds, and the other acts follow.
 */
#include "engine/data/AtReset.h"

#include <vector>

#include "engine/data/Random.h"

namespace quillow {
namespace {

std::vector<void (*)()>& Acts()
{
    // Made on first use, since an `AtReset` elsewhere may be constructed before this file's own
    // globals.
    static std::vector<void (*)()> acts;
    return acts;
}

void (*emptyScene)() = nullptr;
std::vector<std::shared_ptr<void>> keptUntilReset;

}  // namespace

void KeepUntilReset(std::shared_ptr<void> kept)
{
    keptUntilReset.push_back(std::move(kept));
}

AtReset::AtReset(void (*act)(), Turn turn)
{
    if (turn == Turn::Scene)
        emptyScene = act;
    else
        Acts().push_back(act);
}

void ResetAll()
{
    if (emptyScene) emptyScene();
    keptUntilReset.clear();
    gameRandom = Random(1);
    looksRandom = Random(2);
    for (size_t i = 0; i < Acts().size(); ++i) Acts()[i]();  // One may make a service known that was never used.
}

}  // namespace quillow
