/*
 * Moves fields that are known by name, by way of the descriptions their owners give. Bind sends a
 * Finder through a description to turn the name in a track into the number of a field; Apply later
 * sends a Writer through the same description and fills in values where the numbers match. Both
 * count alike, so a description must visit the same fields in the same order each time, and the
 * tracks must stay sorted by number.
 */
#include "engine/motion/FieldTracks.h"

#include "engine/data/FieldVisitor.h"
#include "engine/data/Log.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

using Numbers = std::initializer_list<float*>;

// Visits every field as numbers or as a text, and counts them.
class FieldCounter : public FieldVisitor {
protected:
    virtual void Visit(const char* name, Numbers numbers) = 0;
    virtual void Visit(const char* name, std::string& text) = 0;
    // Counted up before a visit, so the first field is 0.
    int field = -1;         // The one being visited.
    bool isSwitch = false;  // It knows only on and off.

private:
    template <class T>
    void VisitNumber(const char* name, T& value)
    {
        ++field;
        const auto before = float(value);
        float number = before;
        Visit(name, {&number});
        // Written back only after a change, since a float cannot hold all integers: 16777217 would
        // come back as 16777216. Rounding turns 2.6 into 3, and 0.4 into off for a switch.
        if (number != before) value = T(std::lround(number));
    }
    void VisitNumbers(const char* name, Numbers numbers)
    {
        ++field;
        Visit(name, numbers);
    }
    void Value(const char* name, bool& value) override
    {
        // Raised just for this visit, so that the Writer can ask the track for a value that suits
        // a switch.
        isSwitch = true;
        VisitNumber(name, value);
        isSwitch = false;
    }
    void Value(const char* name, int& value) override { VisitNumber(name, value); }
    void Value(const char* name, float& value) override { VisitNumbers(name, {&value}); }
    void Value(const char* name, Vector2& value) override { VisitNumbers(name, {&value.x, &value.y}); }
    void Value(const char* name, Vector3& value) override { VisitNumbers(name, {&value.x, &value.y, &value.z}); }
    void Value(const char* name, Color& v) override { VisitNumbers(name, {&v.r, &v.g, &v.b, &v.a}); }
    void Value(const char* name, std::string& value) override
    {
        ++field;
        Visit(name, value);
    }
};

int PartOf(std::string_view letter)
{
    constexpr std::string_view letters[] = {"xr", "yg", "zb", "a"};
    // The place in the list is the part: y and g both give 1. The length is checked because find
    // would also accept an empty text or a whole pair such as "xr".
    for (int i = 0; i < 4; ++i)
        if (letter.size() == 1 && letters[i].find(letter) != letter.npos) return i;
    return -1;
}

void DescribeObject(Node& node, Fields& fields)
{
    // The fields are copies, because the node is changed through its setters. A Finder passes
    // through here too and leaves the copies as they were.
    const Vector3 place = node.LocalPosition();
    Vector3 position = place, rotation = node.LocalRotation(), scale = node.LocalScale();
    bool isActive = node.IsActiveSelf();
    fields("position", position);
    fields("rotation", rotation);
    fields("scale", scale);
    fields("active", isActive);
    if (position != place) node.SetLocalPosition(position);
    node.SetLocalRotation(rotation);
    node.SetLocalScale(scale);
    // Comes last, so that an object shown by this appears with its new place, rotation and scale.
    node.SetActive(isActive);
}

}  // namespace

// Finds a field by a name such as "color" or "color.a".
class FieldTracks::Finder : public FieldCounter {
public:
    Finder(const AnimationTrack& track, std::string_view wanted) : bound{&track, -1, -1}, wanted(wanted) {}
    Bound bound;

private:
    void Visit(const char* name, Numbers numbers) override
    {
        const size_t width = bound.track->PartCount();
        if (wanted == name) {
            // A track with one part may move a whole vector, all its numbers alike; otherwise the
            // widths must agree.
            if (width == 1 || width == numbers.size()) bound.field = field;
        } else if (wanted.starts_with(name) && wanted[std::string_view(name).size()] == '.' && width == 1) {
            // The wanted name is longer than this one here, as equal names were dealt with above,
            // so looking at the character after it stays inside. For "color.a" the rest is "a",
            // part 3, which a field of three numbers refuses.
            bound.part = PartOf(wanted.substr(std::string_view(name).size() + 1));
            if (bound.part >= 0 && bound.part < int(numbers.size())) bound.field = field;
        }
    }
    void Visit(const char* name, std::string&) override
    {
        // A track without texts is not bound to a text field.
        if (wanted == name && !bound.track->texts.empty()) bound.field = field;
    }
    std::string_view wanted;
};

// Sets the fields to where they are at a time.
class FieldTracks::Writer : public FieldCounter {
public:
    Writer(const std::vector<Bound>& tracks, float time) : next(tracks.data()), end(next + tracks.size()), time(time) {}

private:
    void Visit(const char*, Numbers numbers) override
    {
        // Several tracks can share a field, as color.r and color.a do. The walk never goes back,
        // which is why the order of the tracks matters.
        for (; next != end && next->field == field; ++next) {
            const AnimationTrack& track = *next->track;
            for (int i = 0; i < int(numbers.size()); ++i)
                if (next->part < 0 || next->part == i)
                    *numbers.begin()[i] = track.ValueAt(time, track.PartCount() == 1 ? 0 : i, isSwitch);
        }
    }
    void Visit(const char*, std::string& text) override
    {
        for (; next != end && next->field == field; ++next) text = next->track->TextAt(time);
    }
    const Bound* next;
    const Bound* end;
    float time;
};

std::vector<FieldTracks> FieldTracks::Bind(const AnimationState& state, Node& root)
{
    std::vector<FieldTracks> all;
    for (const AnimationTrack& track : state.tracks) {
        std::string_view field = track.field;
        Node* node = root.FindNode(track.path);
        // OwnerOf shortens the name, so it has to run before the Finder is made: "Animator.speed"
        // becomes "speed" if the object has such a component.
        FieldTracks made = node ? OwnerOf(field, *node) : FieldTracks();
        Finder finder(track, field);
        made.Describe(finder);
        // A path that leads to no object ends here too, for nothing is described and the field
        // stays -1.
        if (finder.bound.field < 0) {
            LogError(root.name + ": the animation state " + state.name + " cannot move " + track.path + " " +
                     track.field);
            continue;
        }
        const auto isSame = [&](const FieldTracks& other) {
            return other.node == made.node && other.owner == made.owner && other.component == made.component;
        };
        // Tracks with the same target are gathered in one entry, so a pose runs its description
        // once and not per track.
        auto place = std::find_if(all.begin(), all.end(), isSame);
        if (place == all.end()) place = all.insert(place, std::move(made));
        const auto isLater = [&](const Bound& other) { return other.field > finder.bound.field; };
        // Goes in before the first higher number. Tracks of the same field keep the order of the
        // state, and the later one is written last.
        place->tracks.insert(std::find_if(place->tracks.begin(), place->tracks.end(), isLater), finder.bound);
    }
    return all;
}

// Takes the owner's name off the field's.
FieldTracks FieldTracks::OwnerOf(std::string_view& field, Node& node)
{
    FieldTracks made;
    made.node = node;
    const size_t dot = field.find('.');
    const std::string_view name = field.substr(0, dot);
    for (const auto& component : node.Components())
        if (!made.component && ClassName(*component) == name) made.component = *component;
    // A component goes before the rectangle. A name such as "position.x" matches neither and is
    // returned whole, with the object itself as owner.
    if (made.component)
        made.owner = Owner::Component;
    else if (name == "rect" && node.Rect())
        made.owner = Owner::Rect;
    else
        return made;
    field = dot == field.npos ? std::string_view() : field.substr(dot + 1);
    return made;
}

void FieldTracks::Apply(float time) const
{
    // Made anew for each pose, as the count of fields and the place in the tracks must begin at
    // the start.
    Writer writer(tracks, time);
    Describe(writer);
}

void FieldTracks::Describe(Fields& fields) const
{
    Node* object = node.GetRenewed();  // The tracks stay bound while their objects go through a pool.
    if (!object) return;
    if (owner == Owner::Object)
        DescribeObject(*object, fields);
    else if (owner == Owner::Rect)
        object->Rect()->Describe(fields);
    else if (Component* described = component.GetRenewed())
        described->Describe(fields);
}

}  // namespace quillow
