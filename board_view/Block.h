#pragma once
#include "board/InteractionInfo.h"
#include "engine/data/Vector.h"
#include "engine/scene/Component.h"

namespace quillow {

class BlockHandler;

// The look of a block kind that needs more than one picture. It reads the block and shows what it is told; what a rule
// must know is kept in the block. A pool named like the class holds its objects.
class Block : public Component {
public:
    enum class Moment { Attached, Changed };
    enum class Landing { OnBlock, OnFloor };

    virtual void SetData(BlockHandler& block, Moment moment) = 0;  // After every change of the block's record.

    virtual void Play() {}                             // It was hit, or makes something.
    virtual void Stop() {}                             // A spawner has nothing left to make.
    virtual bool PlayWrongTouch() { return false; }    // False: the whole block wobbles.
    virtual void Land(Landing) {}                      // Sinkers bounce in their own way.
    virtual void SetJoined(const InteractionInfo&) {}  // Which neighbours belong to the same shape.
    // A crushed block leaves `from` after that many seconds.
    virtual void Collect(Vector3 /*from*/, float /*delay*/) {}

    // Of a part that a hit takes: a cookie or bottle by its number, else the part that goes at that life.
    virtual Vector3 PartPosition(int part) const;
};

}  // namespace quillow
