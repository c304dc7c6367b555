// Plays the states of an animation on its object and those below.
#pragma once
#include <map>
#include <string_view>

#include "engine/motion/Animation.h"
#include "engine/motion/FieldTracks.h"
#include "engine/scene/Component.h"

namespace quillow {

// An object that appears begins with the first state, unless another was played before. While the animator is switched
// off, and once a state has reached its end, nothing is moved and others may move the same fields. A state that loops
// ends its round while nobody looks, so that no hop stops in the air, and then stands still. One that takes longer than
// five seconds drifts, and stops anywhere.
class Animator : public Component {
public:
    void SetAnimation(std::shared_ptr<const Animation> value);
    const Animation* GetAnimation() const { return animation.get(); }

    // At once, with its first pose, from a part (0 to 1) of its length on.
    void Play(std::string_view state, float from = 0);
    // Plays the state to which the trigger leads from here; nothing when it leads nowhere.
    void Trigger(std::string_view name);

    std::string_view StateName() const { return state ? state->name : std::string_view(); }
    float Length() const { return state ? state->length : 0; }  // Seconds, at speed 1, of the current state.
    float NormalisedTime() const;                               // 1 at the end; goes on in a loop: 2 after two rounds.

    void Describe(Fields& fields) override;

    float speed = 1;
    float posesPerSecond = 0;  // 0: all there are. Slow motions look the same with few, and each costs a new picture.

private:
    void Enabled() override;
    void Update() override;
    void Disabled() override;
    void Pose();
    bool RaiseEvents();  // False: one of them played another state.

    std::string animationName;
    std::shared_ptr<const Animation> animation;
    const AnimationState* state = nullptr;
    double time = 0;  // Seconds since the round began.
    int round = 0;
    size_t nextEvent = 0;
    int playCount = 0;
    bool hasEnded = false;
    std::map<const AnimationState*, std::vector<FieldTracks>> bound;  // Those that were played.
};

}  // namespace quillow
