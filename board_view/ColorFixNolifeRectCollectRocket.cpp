#include "board/BlockGrid.h"
#include "board/BlockHandler.h"
#include "board/BoardView.h"
#include "board_view/AnimatedBlock.h"
#include "board_view/BlockSound.h"
#include "board_view/BlockSpriteName.h"
#include "board_view/CollectedBlocks.h"
#include "board_view/EffectHandler.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/NodeExtension.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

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
    CollectedBlocks collected{0.8f};
    Tween filling;
    float shownPart = 0;
    int maxLife = 0;  // The number of blocks it takes.
};

const Registered<ColorFixNolifeRectCollectRocket> registered("ColorFixNolifeRectCollectRocket");

constexpr float effectDepth = -6;
constexpr double fillSeconds = 1, shootSeconds = 3;
constexpr float iconSize = 0.75f;                        // In cells.
constexpr Vector2 gaugeSize{0.58f, 0.73f};               // Of a full bottle, in cells.
constexpr float gaugeBottom = 0.4f, leastGauge = 0.05f;  // The height of an empty one, as a part of the full one.
constexpr float degreesPerDirection = -90;               // From UP clockwise.

void ColorFixNolifeRectCollectRocket::Describe(Fields& fields)
{
    AnimatedBlock::Describe(fields);
    fields("gauge", gauge);
    fields("mark", mark);
    fields("lifeText", lifeText);
}

void ColorFixNolifeRectCollectRocket::SetData(BlockHandler& shown, Moment)
{
    block = &shown;
    Show(shown.info);
    maxLife = shown.info.blockLife;
    filling.Kill();
    SetGauge(0);
    lifeText->GetNode().SetActive(shown.Grid().IsEdit());
    lifeText->text = std::to_string(maxLife);
}

void ColorFixNolifeRectCollectRocket::Show(const BlockInfo& bottle)
{
    const std::string name = BlockSpriteName::GetBlockName(bottle);
    pictures[0]->SetSprite(name);
    const std::string color = name.substr(name.rfind('_'));
    gauge->SetSprite("rocket_lolly_filling" + color);
    mark->SetSprite("rocket_lolly_mark" + color);
    const float turn = degreesPerDirection * float(bottle.detailType);
    GetNode().SetLocalRotation({0, 0, turn});
    for (Node* upright : {&mark->GetNode(), &lifeText->GetNode()}) upright->SetLocalRotation({0, 0, -turn});
}

void ColorFixNolifeRectCollectRocket::Collect(Vector3 from, float delay)
{
    collected.Fly(block->Color(), from, gauge->GetNode(), iconSize * block->Grid().sizeX, delay, [this] { Fill(); });
}

// The first of several blocks already brings the gauge to where all of them will.
void ColorFixNolifeRectCollectRocket::Fill()
{
    BlockSound::Play(block->info);
    animator->Trigger("get");
    const int life = block->info.blockLife;
    const float part = life > 0 ? float(maxLife - life) / float(maxLife) : 1;
    filling.Kill();
    filling = TweenValue([this] { return shownPart; }, [this](float value) { SetGauge(value); }, part, fillSeconds)
                  .SetEase(Ease::OutElastic)
                  .SetOwner(*this);
}

void ColorFixNolifeRectCollectRocket::SetGauge(float part)
{
    shownPart = part;
    const float height = gaugeSize.y * std::min(part + leastGauge, 1.0f);
    gauge->SetSize({gaugeSize.x, height});
    gauge->GetNode().SetLocalPosition({0, gaugeBottom + height / 2});
}

void ColorFixNolifeRectCollectRocket::PlayEffect(const BlockEffect& effect)
{
    const BlockInfo& bottle = effect.info;
    if (effect.block) GetNode().SetPosition(effect.block->GetNode().Position());
    SetLocalPositionZ(GetNode(), effectDepth);
    Show(bottle);
    lifeText->GetNode().SetActive(false);
    SetGauge(1);
    BlockSound::Play(bottle, 2);
    animator->Trigger("on");
    StartRoutine(CoShoot());
}

Task<> ColorFixNolifeRectCollectRocket::CoShoot()
{
    co_await Seconds(shootSeconds);
    ObjectPoolManager::Instance().ReturnObject(&GetNode());
}

}  // namespace
}  // namespace quillow
