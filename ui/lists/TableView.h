// A table of cells of different sizes, packed into rows, or columns when it scrolls sideways. Only what is in the
// window exists. An owner sets the callbacks and calls `RefreshAll`.
#pragma once
#include <functional>

#include "engine/motion/Tween.h"
#include "engine/ui/ScrollView.h"

namespace quillow {

enum class ItemAlign { LeftOrTop, RightOrBottom };  // The side from which the table grows.
std::span<const ChoiceName> NamesOf(ItemAlign);

class TableView : public ScrollView {
public:
    std::function<int()> onGetTotalCellItemCount;
    std::function<Vector2(int index)> onGetCellItemSize;
    std::function<Node*(int index)> onGetCellItem;
    std::function<void(Node& cell)> onReleaseCellItem;
    std::function<void(Vector2 position)> onScrolling;

    ItemAlign itemAlign = ItemAlign::LeftOrTop;
    Vector2 spacing;

    // Asks for all sizes anew. Without `focusIdx` the content stays where it is.
    void RefreshAll(std::optional<int> focusIdx = {}, float focusPosRate = 0, float focusDuration = 0);
    // Brings the row of a cell into view: at its beginning for 0, at its end for 1.
    void FocusItem(int index, float posRate, float duration);
    void ClearAllCells();
    void FillGroup(int groupIdx);     // Asks for the cells of a row, again when it has some.
    void ReleaseGroup(int groupIdx);  // Until it is scrolled into view.

    Node* GetListItem(int index) const;       // None while it is out of view.
    Rectangle GetGroupRect(int index) const;  // Of its row, seen from the content's edge where the table begins.

    void Describe(Fields& fields) override;
    void OnPotentialDrag(PointerEvent& event) override;
    bool WantsDrag(const PointerEvent& event) const override;

private:
    // A row or a column. Lengths count along the way the table scrolls, from where it begins.
    struct CellGroup {
        float start, length, breadth;
        int startIdx, endIdx;
        std::vector<Node*> items;  // Empty while it is not shown.
    };

    void Created() override;
    bool CheckInitialize();
    void Pack();
    void OnScroll();
    void ShowWindow();
    const CellGroup* FindGroup(int index) const;
    bool IsInWindow(const CellGroup& group) const;

    Axis Along() const { return vertical ? Axis::Vertical : Axis::Horizontal; }
    Axis Across() const { return vertical ? Axis::Horizontal : Axis::Vertical; }
    // 1 when a coordinate grows with the way into the table: to the right, but not downwards.
    float Sign() const { return vertical == (itemAlign == ItemAlign::LeftOrTop) ? -1.0f : 1.0f; }

    std::vector<CellGroup> groups;
    Subscription scrolled;
    Tween focusing;
};

}  // namespace quillow
