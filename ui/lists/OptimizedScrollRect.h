// A vertical list of any length of which only the cells near its window exist.
//
// The content needs a vertical LineLayout or a GridLayout, a ContentFitter for its height, and its pivot at the top, or
// at the bottom when the list is reversed. An owner sets the callbacks and the count, then calls `RefillCells`.
#pragma once
#include <functional>

#include "engine/ui/ScrollView.h"

namespace quillow {

class OptimizedScrollRect : public ScrollView {
public:
    std::function<Node*(int index)> onInstantiate;  // Makes a cell, or takes one that was given back.
    std::function<void(Node& cell, int index)> onUpdateItemInfo;
    std::function<void(Node& cell)> onRelease;  // Takes the cell out of the content.
    int totalCount = 0;                         // Below 0: without end.
    bool reverseDirection = false;              // It grows upwards.

    void ClearCells();                          // Also sets the count to 0.
    void RefillCells(int offset = 0);           // From this cell on, at the top.
    void RefillCellsFromEnd(int offset = 0);    // Up to the cell that many before the end, at the bottom.
    void RefreshCells();                        // Shows present data in the cells that exist.
    void UpdateBounds();                        // To be called when cells changed their size.
    void ScrollToCell(int index, float speed);  // Units a second. Ends with the cell at the top of the window.

    int ItemTypeStart() const { return itemTypeStart; }  // Of the cells that exist.
    int ItemTypeEnd() const { return itemTypeEnd; }      // One past the last.
    float Threshold() const { return threshold; }

    void Describe(Fields& fields) override;

protected:
    bool FollowContent() override;
    std::optional<Rectangle> WholeContent() const override;

private:
    using LineStep = float (OptimizedScrollRect::*)();  // Gives the height of the line that came or went, else 0.
    float NewItemAtEnd();
    float NewItemAtStart();
    float DeleteItemAtEnd();
    float DeleteItemAtStart();
    float ReleaseCell(size_t child);

    bool Follow(float room, LineStep add, LineStep remove);
    bool SkipFarCells();
    void Refill(int first, LineStep add, bool isFromEnd);
    void ReleaseAll();
    Node* InstantiateNextItem(int index);
    float SizeOf(const Node& cell) const;  // With the gap behind it.
    int CellsInLine() const;
    bool IsMoving() const { return IsDragging() || velocity != Vector2(); }
    Task<> CoScrollToCell(int index, float speed);
    std::optional<float> DistanceTo(int index) const;  // None: it cannot come any nearer.
    Rectangle BoundsOfCell(int index) const;

    int itemTypeStart = 0, itemTypeEnd = 0;
    float threshold = 0;  // How far a line must have left the window before it goes. Grows with the lines.
};

}  // namespace quillow
