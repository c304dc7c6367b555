#pragma once
#include <functional>
#include <vector>

#include "engine/scene/Node.h"

namespace quillow::legacy {

// One page of a list: a grid of items, centred on the page, row by row from the top.
class PackagePage : public Component {
public:
    struct Grid {
        int packageWidth = 1, packageHeight = 1;  // Columns and rows.
        Vector2 packageMargin, levelSize, packageOffset;
        std::function<Node&(Node& page)> makeItem;
    };

    void Reset(const Grid& grid)  // Makes what is missing. Items beyond the grid stay where they are.
    {
        const int columns = grid.packageWidth, rows = grid.packageHeight;
        while (int(levels.size()) < columns * rows) levels.push_back(&grid.makeItem(GetNode()));
        const Vector2 step = grid.packageMargin + grid.levelSize;
        const Vector2 first{-step.x * float(columns - 1) / 2, step.y * float(rows - 1) / 2};
        for (int i = 0; i < columns * rows; ++i) {
            const Vector2 cell{float(i % columns), -float(i / columns)};
            const Vector2 place = first + step * cell + grid.packageOffset;
            levels[size_t(i)]->SetLocalPosition({place.x, place.y, -1});
        }
    }
    Node* operator[](size_t index) const { return index < levels.size() ? levels[index] : nullptr; }

private:
    std::vector<Node*> levels;
};

}  // namespace quillow::legacy
