// Fields of a component by the name under which it describes them, for those who don't know its class.
#pragma once
#include <string_view>

#include "engine/data/FieldVisitor.h"
#include "engine/scene/Component.h"

namespace quillow::legacy {

template <class T>
class PropFinder : public FieldVisitor {
public:
    PropFinder(Component& target, std::string_view name) : name(name) { target.Describe(*this); }
    T* found = nullptr;  // None: it has no such field of this type.

private:
    using FieldVisitor::Value;
    void Value(const char* at, T& value) override
    {
        if (name == at) found = &value;
    }
    std::string_view name;
};

template <class T>
T GetPropValue(Component& target, std::string_view name)
{
    const T* found = PropFinder<T>(target, name).found;
    return found ? *found : T{};
}

template <class T>
void SetPropValue(Component& target, std::string_view name, T value)
{
    if (T* found = PropFinder<T>(target, name).found) *found = std::move(value);
}

}  // namespace quillow::legacy
