#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

namespace quillow {

class BlockGrid;
class Mask;
class MeshRenderer;

// What the blocks of the board above it stand on: a floor for each cell, a ground below them, and a rim around it and
// around its holes. Blocks on their way are seen only within the rim.
class BoardGround : public Component {
public:
    void Describe(Fields& fields) override;

private:
    void Created() override;
    void LateUpdate() override;  // When new blocks have been made.
    void Build();

    MeshRenderer* ground = nullptr;     // Where no floor hides it.
    MeshRenderer* window = nullptr;     // The shape of the mask around all blocks.
    std::vector<MeshRenderer*> edges;   // Along the rim, as wide as their pictures.
    std::vector<MeshRenderer*> floors;  // Of the cells, in turn.
    BlockGrid* grid = nullptr;
    Mask* mask = nullptr;
    Subscription onBuilt;
};

}  // namespace quillow
