#pragma once
#include <any>
#include <concepts>
#include <string>

namespace quillow {

// What a screen is opened with, and what it answers: a value of any type that both ends know, or none.
class ScreenValue {
public:
    ScreenValue() = default;
    ScreenValue(const char* text) : value(std::string(text)) {}
    template <class T>
    requires(!std::same_as<T, ScreenValue> && !std::is_invocable_v<T, const ScreenValue&>)  // A callback is none.
        ScreenValue(T value)
        : value(std::move(value))
    {
    }

    bool IsEmpty() const { return !value.has_value(); }
    template <class T>
    const T* As() const  // Null when there is none, or one of another type.
    {
        return std::any_cast<T>(&value);
    }
    template <class T>
    T Or(T other) const  // Another type gives a log line, too.
    {
        const T* own = As<T>();
        if (!own && !IsEmpty()) TellWrongType(typeid(T));
        return own ? *own : other;
    }

private:
    void TellWrongType(const std::type_info& expected) const;

    std::any value;
};

}  // namespace quillow
