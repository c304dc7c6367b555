// Small motions that never end, for whatever a template wants to look alive. Each begins when its object appears, stops
// when it disappears, and takes the object's place and size in the template as those at rest.
#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Path.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

// Two objects that swell and shrink one after the other, now and then.
class IdleTween : public Component {
    void Describe(Fields& fields) override
    {
        fields.Optional("target1", target1);
        fields.Optional("target2", target2);
        fields("interval", interval);
    }
    // target1 falls back to the component's own object and target2 to target1, in that order, so
    // that neither stays null. The sizes are read once here, before any pulse, and each pulse
    // returns to them.
    void Created() override
    {
        if (!target1) target1 = &GetNode();
        if (!target2) target2 = target1;
        target1Scale = target1->LocalScale().XY();
        target2Scale = target2->LocalScale().XY();
    }
    void Enabled() override { StartRoutine(CoPulse()); }
    Task<> CoPulse()
    {
        while (true) {
            // The wait comes first, so nothing moves until one interval has passed. The sequence
            // is started but not awaited: it lasts 0.95 seconds, and a shorter interval would let
            // two pulses overlap.
            co_await Seconds(interval);
            Sequence()
                .Insert(0, ScaleTo(*target1, target1Scale * 1.15f, 0.4).SetEase(Ease::InSine))
                .Insert(0.4, ScaleTo(*target1, target1Scale, 0.4).SetEase(Ease::OutBack, 2))
                .Insert(0.55, ScaleTo(*target2, target2Scale * 0.9f, 0.2).SetEase(Ease::OutSine))
                .Insert(0.75, ScaleTo(*target2, target2Scale, 0.2).SetEase(Ease::OutSine));
        }
    }

    Node *target1 = nullptr, *target2 = nullptr;
    float interval = 2;  // Seconds.
    Vector2 target1Scale, target2Scale;
};
const Registered<IdleTween> idleTween("IdleTween");

// Trembles like a pudding.
class PuddingAnimation2 : public Component {
    void Describe(Fields& fields) override
    {
        fields.Optional("target", target);
        fields("scaleFactor", scaleFactor);
        fields("duration", duration);
    }
    void Created() override
    {
        if (!target) target = &GetNode();
        originScale = target->LocalScale();
    }
    void Enabled() override
    {
        // Tweens left on the target would pull at the same scale, so they go before the endless
        // one starts.
        Tweens::Kill(*target);
        // scaleFactor is the size to reach and is not multiplied by originScale. The yoyo takes
        // duration seconds there and as many back, 2 in all by default.
        ScaleTo(*target, scaleFactor, duration).SetEase(Ease::InOutCubic).SetLoops(-1, Loop::Yoyo);
    }
    void Disabled() override
    {
        // Killed first, or the endless tween would write over the size that is put back.
        Tweens::Kill(*target);
        target->SetLocalScale(originScale);
    }

    Node* target = nullptr;  // Its own object when left out.
    Vector2 scaleFactor{1.02f, 0.97f};
    float duration = 1;
    Vector3 originScale;
};
const Registered<PuddingAnimation2> puddingAnimation("PuddingAnimation2");

class AnimateBreathing : public Component {
    void Describe(Fields& fields) override
    {
        fields("dur", dur);
        fields("scale", scale);
    }
    void Enabled() override
    {
        // Disabled leaves the object at whatever size the breath had reached, so each start goes
        // back to 1, the size at rest here whatever the template says.
        GetNode().SetLocalScale({1, 1, 1});
        Sequence breath;
        // By default half a second up to 1.1 and half a second down to 1. It ends where it began,
        // so the loop shows no jump.
        breath.Append(ScaleTo(GetNode(), scale, dur / 2).SetEase(Ease::OutSine))
            .Append(ScaleTo(GetNode(), 1, dur / 2).SetEase(Ease::OutSine))
            .SetLoops(-1);
        sequence = breath;
    }
    void Disabled() override { sequence.Kill(); }

    float dur = 1;  // Seconds of a breath.
    float scale = 1.1f;
    Tween sequence;
};
const Registered<AnimateBreathing> animateBreathing("AnimateBreathing");

class AnimateUpDown : public Component {
    void Describe(Fields& fields) override
    {
        fields("offset", offset);
        fields("duration", duration);
    }
    // Taken once, not at each Enabled, so that the place at rest stays the same however often the
    // object is hidden in mid-move.
    void Created() override { orgPosition = GetNode().LocalPosition(); }
    void Enabled() override { move = LocalMoveTo(GetNode(), orgPosition + offset, duration).SetLoops(-1, Loop::Yoyo); }
    void Disabled() override
    {
        move.Kill();
        GetNode().SetLocalPosition(orgPosition);
    }

    Vector3 offset{0, 0.15f, 0};
    float duration = 1;  // Seconds up, and again down.
    Vector3 orgPosition;
    Tween move;
};
const Registered<AnimateUpDown> animateUpDown("AnimateUpDown");

// Hops every two seconds.
class AnimateTongTong : public Component {
    void Describe(Fields& fields) override { fields("offset", offset); }
    void Enabled() override { StartRoutine(CoHop()); }
    Task<> CoHop()
    {
        while (true) {
            // In the steady loop the last hop ended a second ago; this is for one still running
            // when the routine starts anew.
            Tweens::Complete(GetNode());
            LocalMoveTo(GetNode(), Path::Lines({{}, {0, offset}, {}}), 1).SetEase(Ease::OutBounce);
            co_await Seconds(2);
        }
    }

    float offset = 0;  // Its height.
};
const Registered<AnimateTongTong> animateTongTong("AnimateTongTong");

// Turns like the rays behind a prize.
class AnimateShine : public Component {
    void Describe(Fields& fields) override { fields("animateSec", animateSec); }
    void Enabled() override
    {
        // Each loop adds another 90 degrees to where the last ended, so the turn does not spring
        // back, and the linear ease hides the joins. At 8 seconds a quarter, a full turn takes 32.
        turn = RotateTo(GetNode(), 90, animateSec).Relative().SetEase(Ease::Linear).SetLoops(-1, Loop::Incremental);
    }
    void Disabled() override { turn.Kill(); }

    float animateSec = 8;  // For a quarter.
    Tween turn;
};
const Registered<AnimateShine> animateShine("AnimateShine");

class ShineRotate : public Component {
    void Describe(Fields& fields) override
    {
        fields("xSpeed", speed.x);
        fields("ySpeed", speed.y);
        fields("zSpeed", speed.z);
    }
    // Scaled by the frame's time, so that the speed does not depend on the frame rate.
    void Update() override { GetNode().SetLocalRotation(GetNode().LocalRotation() + speed * GameLoop::DeltaTime()); }

    Vector3 speed;  // Degrees a second.
};
const Registered<ShineRotate> shineRotate("ShineRotate");

// Spins like a coin.
class Rotate : public Component {
    void Update() override
    {
        // 100 degrees a second about the y axis, a full turn in 3.6 seconds.
        GetNode().SetLocalRotation(GetNode().LocalRotation() + Vector3{0, 100, 0} * GameLoop::DeltaTime());
    }
};
const Registered<Rotate> rotate("Rotate");

// Several that cry side by side are not in step.
class BunnyCrying : public Component {
    void Describe(Fields& fields) override { fields.Optional("bunny", bunny); }
    void Created() override
    {
        if (!bunny) bunny = GetNode().Find<Animator>();
    }
    void Enabled() override
    {
        // Still null when the template names no animator and Find met none; then nothing plays.
        if (bunny) bunny->Play("crying", looksRandom.Between(0.0f, 1.0f));
    }

    Animator* bunny = nullptr;
};
const Registered<BunnyCrying> bunnyCrying("BunnyCrying");

}  // namespace
}  // namespace quillow
