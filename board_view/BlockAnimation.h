#pragma once
#include <vector>

#include "board/BoardView.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace quillow {

class BlockGrid;
class Coordinate;

// Shows a board: its blocks get pictures, and its effects are played. An effect that is more than a burst has a pool of
// its name. Each is as large as a cell and hangs below this object; its template says how far it stands in front.
class BlockAnimation : public Component, public BoardView {
public:
    void Describe(Fields& fields) override;

    void Show(BlockGrid& grid);  // From its next level on.

    Node& AddObject(const char* kind, Node& parent) override;
    void Play(const BlockEffect& effect) override;
    void Shake(BoardShake kind, float delay = 0) override;
    void Clear() override;

    const Node& Cells() const { return cells ? *cells : GetNode(); }
    const Coordinate& Board() const;  // Nine cells wide, each 1 in size, when there is none.
    Vector2 TrailStart() const;       // The moves left, which become rockets at the end of a level.

private:
    void Created() override;
    void Started() override;
    void Destroyed() override;
    Task<> CoShake(BoardShake kind, float delay);

    Node* board = nullptr;      // With all that shakes with it.
    std::vector<Node*> hud;     // Shakes, too.
    Node* cells = nullptr;      // The grid that is shown.
    Node* movesLeft = nullptr;  // Their number on the screen.
    std::vector<Tween> shakes;
    Handle<BlockGrid> shown;
};

}  // namespace quillow
