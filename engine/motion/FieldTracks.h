// The tracks of an animation state that move fields of the same object, rectangle or component.
// Fields are looked up by name once; then each is known by its number in the description.
#pragma once
#include <vector>

#include "engine/data/Handle.h"
#include "engine/motion/Animation.h"

namespace quillow {

class Component;
class Node;

class FieldTracks {
public:
    // All that the state moves below an object. A track that finds no field is reported and left out.
    static std::vector<FieldTracks> Bind(const AnimationState& state, Node& root);

    void Apply(float time) const;

private:
    class Finder;
    class Writer;
    enum class Owner { Object, Rect, Component };
    struct Bound {
        const AnimationTrack* track;
        int field;
        int part;  // Of a vector or colour; -1: all.
    };

    static FieldTracks OwnerOf(std::string_view& field, Node& node);
    void Describe(Fields& fields) const;

    Handle<Node> node;
    Owner owner = Owner::Object;
    Handle<Component> component;
    std::vector<Bound> tracks;  // In order of their fields.
};

}  // namespace quillow
