#pragma once
#include "board/BlockHandler.h"
#include "engine/motion/Tween.h"

namespace quillow {

class BoxCollider;
class SpriteRenderer;

// How a block looks: a picture or the view of its kind, the glow of an item that would combine, and small motions that
// change nothing in play.
class BlockLook : public Component {
public:
    void Describe(Fields& fields) override;

    void Initialize();                  // For a block from the pool.
    void ReturnChildObjects();          // Before the block goes back there.
    void SetData(BlockHandler& block);  // After a change of its record.
    void ShowHint(const BlockHandler& block);
    void SetHidden(bool isHidden);

    void StartFall();
    void Land(const BlockHandler& block, size_t fallenCells);
    void Play(BlockMotion motion);
    Block* View() const { return view; }

private:
    void SetSize(const BlockHandler& block);
    void ReturnView();
    void ReturnGlow();
    void Bounce(float height);
    void Hop();
    void Appear();
    void Wobble();
    void PlacedByBooster();
    void TurnedIntoItem();

    Node* pivot = nullptr;  // Squeezed when the block falls and lands; the view hangs below it.
    Node* root = nullptr;   // Carries the picture.
    SpriteRenderer* icon = nullptr;
    BoxCollider* touchArea = nullptr;

    Block* view = nullptr;
    const char* viewName = nullptr;
    Node* glow = nullptr;
    Tween motion;  // The latest. A new one lets it jump to its end.
};

}  // namespace quillow
