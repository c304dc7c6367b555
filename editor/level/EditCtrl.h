#pragma once
#include "board/BlockGrid.h"
#include "board/LevelCheck.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

namespace quillow {

class MeshRenderer;

enum class EditType { LAYER, BLOCK };  // What the pointer paints: what covers cells, or blocks.

// The pencil and the rubber of the level editor. It works on a board as the game plays on, so a level looks the same
// while it is made. Pieces of several cells come and go as a whole.
class EditCtrl : public Component, public PressHandler, public DragHandler, public WheelHandler {
public:
    // --- The board
    void LevelLoad(const LevelCheck& level);
    void Init(int width, int height);                         // Nothing but holes.
    void InitFull();                                          // Fills the holes with blocks of any colour.
    bool IsNewLevel() const;                                  // No block stands on it.
    void GetCells(LevelData& level, Point shift = {}) const;  // For its size; moved by so many cells.
    BlockGrid& Grid() const { return *grid; }

    // --- What is painted
    void SetLayer(const LayerInfo& layerInfo);
    void SetBlock(const BlockInfo& blockInfo);
    bool isDraw = true;  // The pointer paints. Else, as with the right mouse button, it erases.

    void Paint(Point p);
    void Erase(Point p);
    void ChangeLife(Point p, int difference);  // Of a bottle or a whole food cover.

    // --- How it is seen
    void InitChangeDepth();       // Brings the blocks before what covers them, or back.
    void ShowPoint();             // The address of each cell, or none.
    void Move(Vector2 distance);  // In cells.
    void Zoom(float notches);

    void Describe(Fields& fields) override;
    void OnPress(PointerEvent& event) override;
    void OnRelease(PointerEvent&) override {}
    void OnPotentialDrag(PointerEvent& event) override { event.hasDragThreshold = false; }
    void OnDrag(PointerEvent& event) override;
    void OnWheel(PointerEvent& event) override;

private:
    void LateUpdate() override;
    Point PointAt(Vector2 pixel) const;
    void Use(const PointerEvent& event, Point p);
    void Place(Point p, const BlockInfo& info);
    void PlaceLayer(Point p, const LayerInfo& info);
    void JoinCloth(Point p);
    void PlacePiece(Point root);
    Points PieceAt(Point p) const;  // All cells of the piece, its root first. None: the cell is empty.
    void Remove(Point p);           // With its whole piece.
    void CreateEditLine();
    void ReturnPoints();

    BlockGrid* grid = nullptr;
    MeshRenderer* lines = nullptr;
    Node* labels = nullptr;  // Of the cells, while they are shown.

    BlockInfo currentBlockInfo;  // Of the type NONE until something is chosen: nothing is painted.
    LayerInfo currentLayerInfo;
    EditType editType = EditType::BLOCK;
    Point lastPoint;  // That the pointer has reached.
    bool isForwardBlock = false;
    bool areLayersStale = false;  // What lies together has to be found anew.
};

}  // namespace quillow
