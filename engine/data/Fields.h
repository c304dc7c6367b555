// Named fields: a class lists its fields and operations once; loading, saving, inspecting and tests all use that list.
//
//  void ClearPopup::Describe(Fields& fields)
//  {
//      fields("starCount", starCount);
//      fields("closeButton", closeButton);                  // A component elsewhere in the screen, by its path.
//      fields.Optional("stars", stars);                     // The same, but a screen may leave it out.
//      fields.Action("OnClickOk", [this] { OnClickOk(); });  // What buttons and clips may call by name.
//  }
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/data/OptionalList.h"
#include "engine/data/Vector.h"

namespace quillow {

class Node;
template <class T>
T* FindIn(Node* node);  // The node's component of that type, or the node itself.

// A named value of an enumeration. `std::span<const ChoiceName> NamesOf(Ease)` beside an enumeration makes its fields
// readable by name; without it they are numbers.
struct ChoiceName {
    std::string_view name;
    int value;
};
template <class T>
concept NamedChoice = std::is_enum_v<T> && requires(T value)
{
    std::span<const ChoiceName>(NamesOf(value));
};

// Names an operation that a component describes, for buttons and clips to call: `Node::CallInParents`.
struct ActionName {
    std::string name;
    bool operator==(const ActionName&) const = default;
};

// What is done with each field. The loader, the inspector and the writers each derive from it.
class Fields {
public:
    virtual ~Fields() = default;

    template <class T>
    void operator()(const char* name, T& value)
    {
        if constexpr (std::is_pointer_v<T>) {
            Optional(name, value);
            if (!value) Missing(name);
        } else if constexpr (std::is_enum_v<T>) {
            int number = static_cast<int>(value);
            if constexpr (NamedChoice<T>)
                Choice(name, number, NamesOf(value));
            else
                Value(name, number);
            value = static_cast<T>(number);
        } else if constexpr (requires { value.Describe(*this); }) {
            if (BeginGroup(name)) {
                value.Describe(*this);
                EndGroup();
            }
        } else {
            Value(name, value);
        }
    }

    // A reference that may lead nowhere.
    template <class T>
    void Optional(const char* name, T*& value)
    {
        Node* node = Reference(name, value ? &value->GetNode() : nullptr);
        value = FindIn<T>(node);
        if (node && !value) Mismatch(name);
    }

    // Another component of the same object that this one cannot do without.
    template <class T>
    void Beside(const char* name, Node& own)
    {
        if (!FindIn<T>(&own)) Missing(name);
    }

    template <class T>
    void operator()(const char* name, std::vector<T>& items)
    {
        size_t count = items.size();
        if (!BeginList(name, count, std::is_arithmetic_v<T> || std::is_enum_v<T>)) return;
        items.resize(count);
        for (size_t i = 0; i < count; ++i) (*this)(std::to_string(i).c_str(), items[i]);
        EndGroup();
    }

    template <class T>
    void operator()(const char* name, std::optional<T>& value)
    {
        if (!IsGiven(name, value.has_value())) return;
        if (!value) value.emplace();
        (*this)(name, *value);
    }

    template <class T>
    void operator()(const char* name, OptionalList<T>& items)
    {
        if (!IsGiven(name, items.IsGiven())) return;
        items.isGiven = true;
        (*this)(name, static_cast<std::vector<T>&>(items));
    }

    // A field of a data-set record: the binary format knows it by its number, and passes by those without one.
    template <class T>
    void operator()(int number, const char* name, T& value)
    {
        wireNumber = number;
        (*this)(name, value);
        wireNumber = 0;
    }

    // The same, but in a text the field stands in a file of its own, and the record only names that file: "stage_$id$"
    // after the field "id", which comes before it.
    template <class T>
    void Linked(int number, const char* name, const char* file, T& value)
    {
        Link(name, file, [&](Fields& fields, const char* itsName) { fields(number, itsName, value); });
    }

    // An operation that data may call by name.
    virtual void Action(const char*, const std::function<void()>&) {}

protected:
    int wireNumber = 0;  // Of the field being visited, in data-set records.

    // Whether there is an optional value: readers answer for the data, the others for the object.
    virtual bool IsGiven(const char* name, bool isGiven)
    {
        Value(name, isGiven);
        return isGiven;
    }
    virtual void Link(const char* name, const char*, const std::function<void(Fields&, const char* name)>& visit)
    {
        visit(*this, name);
    }

    virtual void Value(const char* name, bool& value) = 0;
    virtual void Value(const char* name, int& value) = 0;
    virtual void Value(const char* name, int64_t& value) = 0;
    virtual void Value(const char* name, float& value) = 0;
    virtual void Value(const char* name, double& value) = 0;
    virtual void Value(const char* name, std::string& value) = 0;
    virtual void Value(const char* name, Vector2& value) = 0;
    virtual void Value(const char* name, Vector3& value) = 0;
    virtual void Value(const char* name, Color& value) = 0;
    virtual void Value(const char* name, ActionName& value) { Value(name, value.name); }
    virtual void Choice(const char* name, int& value, std::span<const ChoiceName>) { Value(name, value); }
    virtual Node* Reference(const char* name, Node* current) = 0;  // Returns the node to refer to.
    virtual void Mismatch(const char*) {}                          // The node referred to lacks the component.
    virtual void Missing(const char*) {}                           // There is nothing where something is needed.
    virtual bool BeginGroup(const char* name) = 0;                 // False: leave the group out.
    virtual bool BeginList(const char* name, size_t& count, bool ofNumbers) = 0;  // May change the count.
    virtual void EndGroup() = 0;
};

}  // namespace quillow
