#pragma once
#include "board_view/AnimatedBlock.h"
#include "board_view/CollectedBlocks.h"
#include "board_view/EffectHandler.h"
#include "engine/motion/Tween.h"

namespace quillow {

class Label;

// A bottle, which looks like an ice lolly: crushed blocks of its colour fly in and fill it. One more from its pool
// shows how it takes off.
class ColorFixNolifeRectCollectRocket : public AnimatedBlock, public EffectHandler {
public:
    void Describe(Fields& fields) override;
    void SetData(BlockHandler& shown, Moment moment) override;
    void Collect(Vector3 from, float delay) override;
    void PlayEffect(const BlockEffect& effect) override;

private:
    void Disabled() override { collected.Return(); }
    void Show(const BlockInfo& bottle);
    void Fill();
    void SetGauge(float part);
    Task<> CoShoot();

    SpriteRenderer* gauge = nullptr;  // Its size shows how full the bottle is.
    SpriteRenderer* mark = nullptr;   // The symbol of its colour.
    Label* lifeText = nullptr;        // In the editor.
    CollectedBlocks collected;
    Tween filling;
    float shownPart = 0;
    int maxLife = 0;  // The number of blocks it takes.
};

}  // namespace quillow
