/*
 * Loads animations by name, puts their data in order and computes what a track shows at a given
 * time. Get keeps each loaded animation and passes it through Settle before handing it out. Settle
 * drops tracks with missing or unsorted times or with counts that don't match, and the computing
 * methods rely on that: they index without checks and need at least one key.
 */
#include "engine/motion/Animation.h"

#include <map>

#include "engine/data/EnumName.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

namespace quillow {
namespace {

// What is wrong with a track; empty when it can be played.
std::string FaultOf(const AnimationTrack& track)
{
    if (track.times.empty() || !std::is_sorted(track.times.begin(), track.times.end())) return "needs times in order";
    const size_t count = track.times.size();
    if (!track.texts.empty()) return track.texts.size() == count ? "" : "needs one text for each time";
    // Three times with six values make two parts for each key; seven values are a fault. Texts,
    // when present, are checked in place of values.
    return !track.values.empty() && track.values.size() % count == 0 ? "" : "needs as many values for each time";
}

}  // namespace

std::span<const ChoiceName> NamesOf(Between)
{
    return ChoicesOf<Between>();
}

// The last key at or before a time, or the first.
size_t AnimationTrack::KeyBefore(float time) const
{
    // The search begins at the second key, so a time before the first still gives key 0. With keys
    // at 0, 0.5 and 1, a time of 0.7 gives key 1. The small addition counts a key as reached when
    // rounding leaves the time just short of it.
    const auto next = std::upper_bound(times.begin() + 1, times.end(), time + 1e-5f);
    return size_t(next - times.begin()) - 1;
}

float AnimationTrack::Slope(size_t key, size_t part) const
{
    // The curve starts and ends flat. In between, the slope is that of the line through both
    // neighbours: values 0, 5, 4 at seconds 0, 1, 2 give (4 - 0) / 2 = 2 at the middle key.
    if (key == 0 || key + 1 == times.size()) return 0;
    const size_t width = PartCount();
    return (values[(key + 1) * width + part] - values[(key - 1) * width + part]) / (times[key + 1] - times[key - 1]);
}

float AnimationTrack::ValueAt(float time, size_t part, bool holds) const
{
    const size_t width = PartCount(), key = KeyBefore(time);
    // The parts of a key lie side by side: with three parts, part 1 of key 2 is values[7].
    const float a = values[key * width + part];
    // The last test catches times before the first key, which show its value. Past the last key
    // there is no next one to blend with.
    if (holds || between == Between::Step || key + 1 == times.size() || time <= times[key]) return a;
    const float b = values[(key + 1) * width + part];
    // The pieces on both sides of a key take the same slope there, so the curve has no kink.
    if (between == Between::Smooth)
        return Curve::Between({times[key], a, 0, Slope(key, part)}, {times[key + 1], b, Slope(key + 1, part), 0}, time);
    const float length = times[key + 1] - times[key];
    // The easing gets the share of the way: 0.6 between keys at 0.5 and 1 is 0.2.
    return Lerp(a, b, Easing{ease}.At((time - times[key]) / length, length));
}

const std::string& AnimationTrack::TextAt(float time) const
{
    return texts[KeyBefore(time)];
}

void AnimationTrack::Describe(Fields& fields)
{
    fields("path", path);
    fields("field", field);
    fields("times", times);
    fields("values", values);
    fields("texts", texts);
    fields("between", between);
    fields("ease", ease);
}

void AnimationEvent::Describe(Fields& fields)
{
    fields("time", time);
    fields("call", call);
}

void AnimationState::Describe(Fields& fields)
{
    fields("name", name);
    fields("length", length);
    fields("loops", loops);
    fields("next", next);
    fields("tracks", tracks);
    fields("events", events);
}

void AnimationTrigger::Describe(Fields& fields)
{
    fields("name", name);
    fields("from", from);
    fields("to", to);
}

void Animation::Describe(Fields& fields)
{
    fields("states", states);
    fields("triggers", triggers);
    fields("rest", rest);
}

void Animation::AddRest(AnimationState& state) const
{
    // Counted before anything is added, so that rest tracks are compared with the state's own
    // tracks and not with each other.
    const size_t own = state.tracks.size();
    for (const AnimationTrack& still : rest) {
        const auto moves = [&](const AnimationTrack& track) {  // The field, or a part of it.
            // A state that moves "scale.x" thus goes without the rest track for "scale".
            return track.path == still.path && track.field.starts_with(still.field);
        };
        if (std::none_of(state.tracks.begin(), state.tracks.begin() + long(own), moves)) state.tracks.push_back(still);
    }
}

std::shared_ptr<const Animation> Animation::Get(const std::string& name)
{
    static std::map<std::string, std::shared_ptr<const Animation>> all;
    // A new entry is null and is filled only after Settle, so if loading throws, the next call
    // tries again.
    auto& found = all[name];
    if (found) return found;
    const std::string file = "animations/" + name + ".json";
    auto loaded = std::make_shared<Animation>();
    Resources::Load(file, *loaded);
    loaded->Settle(file);
    return found = loaded;
}

void Animation::Settle(const std::string& place)
{
    const auto checkState = [&](std::string& name, const std::string& user) {
        // An empty name is allowed and means none. An unknown one is reported and emptied, so a
        // state with such a next stays in its last pose.
        if (name.empty() || Find(name)) return;
        LogError(place + ": " + user + " leads to an unknown state: " + name);
        name.clear();
    };
    for (AnimationState& state : states) {
        checkState(state.next, state.name);
        // Rest tracks are added before the faults are looked for, so they are checked along with
        // the others.
        AddRest(state);
        std::erase_if(state.tracks, [&](const AnimationTrack& track) {
            const std::string fault = FaultOf(track);
            if (!fault.empty()) LogError(place + ": " + state.name + ": " + track.field + " " + fault);
            return !fault.empty();
        });
        std::sort(state.events.begin(), state.events.end(),
                  [](const AnimationEvent& a, const AnimationEvent& b) { return a.time < b.time; });
        // A length given in the data stays, even if keys or events lie beyond it. Otherwise the
        // latest key or event counts: keys up to 0.6 and an event at 0.8 give 0.8. The faulty
        // tracks are gone by now, so times.back() exists, and the sorting puts the latest event
        // last.
        if (state.length > 0) continue;
        for (const AnimationTrack& track : state.tracks) state.length = std::max(state.length, track.times.back());
        if (!state.events.empty()) state.length = std::max(state.length, state.events.back().time);
    }
    for (AnimationTrigger& trigger : triggers) {
        checkState(trigger.from, trigger.name);
        checkState(trigger.to, trigger.name);
    }
}

// Of several states with the same name the first is found. The pointer leads into the states
// vector, so it holds only as long as the animation lives and its states aren't added to or
// removed.
const AnimationState* Animation::Find(std::string_view name) const
{
    const auto found = std::find_if(states.begin(), states.end(), [&](auto& state) { return state.name == name; });
    return found != states.end() ? &*found : nullptr;
}

}  // namespace quillow
