#pragma once
#include <vector>

#include "board/BlockAnimation.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace quillow {

// Shows the effects that the board asks for: each on an object from the pool of its name, as large as a cell, below
// this one. In its template an effect says how far it stands in front of the board.
class EffectPlayer : public Component, public BlockAnimation::Player {
public:
    void Describe(Fields& fields) override;

    void Play(const BlockEffect& effect) override;
    void Shake(BoardShake kind, float delay) override;

    const Node& Cells() const { return cells ? *cells : GetNode(); }
    Vector2 TrailStart() const;  // The moves left, which become rockets at the end of a level.

private:
    void Created() override;
    void Enabled() override { BlockAnimation::player = this; }
    void Disabled() override;
    Task<> CoShake(BoardShake kind, float delay);

    Node* board = nullptr;      // With all that shakes with it.
    std::vector<Node*> hud;     // Shakes, too.
    Node* cells = nullptr;      // What the board's coordinates count in.
    Node* movesLeft = nullptr;  // Their number on the screen.
    std::vector<Tween> shakes;
};

}  // namespace quillow
