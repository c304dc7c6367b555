#pragma once
#include <vector>

#include "board/BlockTypes.h"
#include "engine/scene/Component.h"

namespace quillow {

// What stands below the board: the items that can be used in a level.
class BottomUIHandler : public Component {
public:
    static constexpr UseItem items[] = {UseItem::DRILL, UseItem::ROW, UseItem::COL, UseItem::SHUFFLE};

    void SetSelectedItemInUseActivate(UseItem item);  // NONE: none is selected.

    Node* trBottomEndPoint = nullptr;       // The board ends above it.
    std::vector<Node*> itemsRectTransform;  // The buttons, as in `items`.

    void Describe(Fields& fields) override;

private:
    std::vector<Node*> inUse;  // The lights around them.
};

}  // namespace quillow
