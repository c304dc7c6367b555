#include "board_view/BurstHandler.h"

#include <array>

#include "board/BlockAnimation.h"
#include "board_view/EffectKinds.h"
#include "engine/Animator.h"
#include "engine/Node.h"
#include "engine/Particles.h"
#include "ui/ObjectPoolManager.h"

namespace quillow {
namespace {

const Registered<BurstHandler> registered("BurstHandler");

Color ColorOf(BlockColor color)
{
    constexpr std::array<uint32_t, int(BlockColor::COUNT)> values{0xffffff, 0x2f9bff, 0xff4a54, 0xb457f5,
                                                                  0xffcf26, 0x55cf3a, 0xff8a2b};
    const uint32_t value = values.at(size_t(color));
    return {float(value >> 16) / 255, float(value >> 8 & 255) / 255, float(value & 255) / 255};
}

}  // namespace

void BurstHandler::Describe(Fields& fields)
{
    fields("particles", particles);
    fields("animator", animator);
}

void BurstHandler::PlayEffect(const BlockEffect& effect)
{
    if (particles) {
        particles->tint = ColorOf(BlockColor(effect.info.blockColor));
        particles->variant = effect.info.blockColor - 1;
    }
    StartRoutine(CoPlay(EffectKinds::Get(effect)));
}

Task<> BurstHandler::CoPlay(const EffectRow& row)
{
    for (const EffectStep& step : row.steps) {
        if (step.after > 0) co_await Seconds(step.after);
        if (step.state && animator) animator->Play(step.state);
        if (step.particles && particles) {
            particles->SetEffect(step.particles);
            particles->Play();
        }
    }
    co_await Seconds(row.rest);
    ObjectPoolManager::Instance().ReturnObject(&GetNode());
}

}  // namespace quillow
