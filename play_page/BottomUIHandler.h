#pragma once
#include <span>
#include <vector>

#include "board/BlockTypes.h"
#include "engine/scene/Component.h"

namespace quillow {

class CanvasGroup;

// What stands below the board: the items that can be used in a level.
class BottomUIHandler : public Component {
public:
    static constexpr UseItem items[] = {UseItem::DRILL, UseItem::ROW, UseItem::COL, UseItem::SHUFFLE};

    void Show();
    void FadeOut();                                   // The end of a level needs no tools, and wants all eyes.
    void SetSelectedItemInUseActivate(UseItem item);  // NONE: none is selected.

    Node* trBottomEndPoint = nullptr;             // The board ends above it.
    std::vector<Node*> itemsRectTransform;        // The buttons, as in `items`.
    static std::span<Node* const> ItemsRectTr();  // Those on the screen, if there are any.

    void Describe(Fields& fields) override;

private:
    void Created() override;

    static inline Handle<BottomUIHandler> shown;
    std::vector<Node*> inUse;  // The lights around them.
    CanvasGroup* panel = nullptr;
};

}  // namespace quillow
