#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

namespace quillow {

class BlockGrid;

// What the blocks stand on: a floor for each cell of the board, and a rim around all of them.
class BoardFloor : public Component {
public:
    void Build(const BlockGrid& grid);
    void Describe(Fields& fields) override { fields("window", window); }

private:
    void BuildWindow(const BlockGrid& grid);
    void Add(const char* sprite, Vector3 position);

    Node* window = nullptr;  // The shape in which blocks are seen: those to come wait unseen above their column.
};

}  // namespace quillow
