#pragma once
#include <array>
#include <string>

#include "board/InteractionInfo.h"

namespace quillow {

class SpriteRenderer;

// Pictures of shapes that cover several cells: which piece a cell shows depends on its neighbours.
class CommonWidget {
public:
    // One of nine pieces, "01" to "09": corners, edges and the inside, row by row from the top left.
    // A shape of which a row or column is only one cell wide shows the inside there.
    static std::string PieceName(const InteractionInfo& info, const std::string& name);

    // A cell drawn in four quarters: upper left, upper right, lower left, lower right.
    static void SetQuarters(const InteractionInfo& info, const std::array<SpriteRenderer*, 4>& quarters, float scale,
                            const std::string& name);
};

}  // namespace quillow
