#pragma once
#include "board/BlockHandler.h"
#include "board_view/Block.h"
#include "engine/motion/Tween.h"

namespace quillow {

class BoxCollider;
class SpriteRenderer;
struct EffectPull;

// A block as it is seen: a picture or the look of its kind, the glow of an item that would combine, and small motions
// that change nothing in play.
class BlockPicture : public Component, public BlockLook {
public:
    void Describe(Fields& fields) override;

    void SetData(BlockHandler& block) override;
    void Leave(BlockHandler& block) override;
    void ShowHint(const BlockHandler& block) override;
    void SetHidden(bool isHidden) override;
    void StartFall() override;
    void Land(const BlockHandler& block, size_t fallenCells) override;
    void Play(BlockMotion motion) override;
    void FlyTo(const BlockHandler& target, double seconds, float overshoot) override;
    void PlayHit() override;
    void Close() override;
    void WrongTouch() override;
    void SetJoined(const InteractionInfo& sides) override;
    void Collect(Vector3 from, float delay) override;
    Vector3 PartPosition(const BlockHandler& block, int part) const override;

    // As a level begins: all blocks fall into their places, the lowest first. It changes nothing in play.
    static void DropIn(BlockGrid& board);

    static void Pull(const Node& cells, Vector3 centre, const EffectPull& pull);

    static Block* ViewOf(const BlockHandler& block);  // None when it is a plain picture, or nobody sees it.

private:
    Vector2 CellScale(float factor) const;
    void SetSize(const BlockHandler& block);
    void ReturnView();
    void ReturnGlow();
    void Squash(float part);
    void Lean(Vector2 way, double seconds) const;
    void Bounce(float height);
    void Hop();
    void Appear();
    void PlacedByBooster();
    void TurnedIntoItem();

    Node* pivot = nullptr;  // Squeezed when the block falls and lands; the view hangs below it.
    Node* body = nullptr;   // Gives way when a plain picture lands.
    Node* root = nullptr;   // Carries the picture.
    SpriteRenderer* icon = nullptr;
    BoxCollider* touchArea = nullptr;

    Block* view = nullptr;
    const char* viewName = nullptr;
    Node* glow = nullptr;
    Tween motion;  // The latest. A new one lets it jump to its end.
};

}  // namespace quillow
