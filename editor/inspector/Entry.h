#pragma once
#include <fmt/format.h>

#include <charconv>
#include <optional>
#include <string>
#include <utility>

#include "engine/ui/InputField.h"
#include "foundation/TextExtension.h"

namespace quillow {

// When what is written in a line counts.
enum class Taken {
    WithEachKey,
    WhenLeft,  // Also with Enter. A list of 12 would have one entry on its way there.
};

// A value and the line in which it is written. What is half typed stays as it is, while the value is still the old one.
template <class T>
class Entry {
public:
    InputField* field = nullptr;

    // What was written since the last call, or else what the caller has now.
    T Exchange(const T& now, Taken taken = Taken::WithEachKey)
    {
        if (const std::string& written = field->Text(); written != text) {
            text = written;
            read = Read();
        }
        if (read && (taken == Taken::WithEachKey || !field->IsFocused())) return value = *std::exchange(read, {});
        if (now != value || !field->IsFocused()) Show(now);
        return now;
    }

    // Forgets what was written.
    void Show(const T& now)
    {
        value = now;
        read.reset();
        std::string wanted = ToText(now);
        if (field->Text() != wanted) field->SetText(wanted);
        text = std::move(wanted);
    }

private:
    static std::string ToText(const T& number)
    {
        if constexpr (std::is_same_v<T, std::string>) return number;
        if constexpr (std::is_same_v<T, float>) return MakeFloatForDisplay(number);
        if constexpr (!std::is_same_v<T, std::string>) return fmt::format("{}", number);
    }

    std::optional<T> Read() const
    {
        if constexpr (std::is_same_v<T, std::string>) {
            return text.empty() ? std::nullopt : std::optional(text);  // An emptied line is no text.
        } else {
            T number{};
            const char* const end = text.data() + text.size();
            const auto [rest, error] = std::from_chars(text.data(), end, number);
            return error == std::errc() && rest == end ? std::optional(number) : std::nullopt;
        }
    }

    std::string text;  // As it stood at the last call.
    T value{};
    std::optional<T> read;  // Written, and not yet taken.
};

}  // namespace quillow
