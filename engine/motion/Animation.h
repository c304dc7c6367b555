// Animations as data: named states that move fields over time and call operations.
//
//  { "states": [
//      { "name": "idle", "loops": true,
//        "tracks": [ { "path": "Body", "field": "scale", "times": [0, 0.5, 1], "values": [1, 1.05, 1] } ] },
//      { "name": "open", "length": 0.6, "next": "idle",
//        "tracks": [ { "field": "Image.sprite", "times": [0, 0.2], "texts": ["chest_lid", "chest_lid_open"] },
//                    { "field": "Image.color.a", "times": [0, 0.6], "values": [1, 0], "between": "Smooth" } ],
//        "events": [ { "time": 0.2, "call": "ShowReward" } ] } ],
//    "triggers": [ { "name": "on", "from": "idle", "to": "open" } ],
//    "rest": [ { "path": "Body", "field": "scale", "times": [0], "values": [1] } ] }
//
// "rest" tracks hold in every state that doesn't move the same field, so that none begins with the rest of another.
// A field is one of the object ("position", "rotation", "scale", "active"), of its rectangle ("rect.size.x") or of one
// of its components, as screen files know them. One number for a vector counts for all its parts.
#pragma once
#include <array>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/motion/Ease.h"

namespace quillow {

enum class Between {
    Ease,    // From key to key.
    Smooth,  // One soft curve through all keys.
    Step,    // Each key holds until the next.
};
std::span<const ChoiceName> NamesOf(Between);

// One field over time.
struct AnimationTrack {
    std::string path;  // Of the object, seen from the animator's.
    std::string field;
    std::vector<float> times;        // Seconds, in order.
    std::vector<float> values;       // As many for each time as the field has parts, or one.
    std::vector<std::string> texts;  // In place of `values`.
    Between between = Between::Ease;
    Ease ease = Ease::Linear;

    size_t PartCount() const { return times.empty() ? 0 : values.size() / times.size(); }
    float ValueAt(float time, size_t part, bool holds) const;  // Held: that of the last key.
    const std::string& TextAt(float time) const;
    void Describe(Fields& fields);

private:
    size_t KeyBefore(float time) const;
    float Slope(size_t key, size_t part) const;
};

struct AnimationEvent {
    float time = 0;
    ActionName call;  // On the animator's object or the nearest above it that knows the operation.
    void Describe(Fields& fields);
};

struct AnimationState {
    std::string name;
    float length = 0;  // Seconds. When left out, that of the last key or event.
    bool loops = false;  // Gestures take five seconds at most: see Animator.h.
    std::string next;  // The state that follows at the end. None: it stays in its last pose.
    std::vector<AnimationTrack> tracks;
    std::vector<AnimationEvent> events;  // In order of time.
    void Describe(Fields& fields);
};

struct AnimationTrigger {
    std::string name, from, to;  // Without `from` it works in every state.
    void Describe(Fields& fields);
};

// All states of one kind of object. The first is played when the object appears.
class Animation {
public:
    // From "animations/NAME.json", read once.
    static std::shared_ptr<const Animation> Get(const std::string& name);

    // Completes what the data leaves out, and drops and reports what cannot be played.
    void Settle(const std::string& place);

    const AnimationState* Find(std::string_view state) const;  // Null when there is none.
    void Describe(Fields& fields);

    std::vector<AnimationState> states;
    std::vector<AnimationTrigger> triggers;
    std::vector<AnimationTrack> rest;

private:
    void AddRest(AnimationState& state) const;
};

}  // namespace quillow
