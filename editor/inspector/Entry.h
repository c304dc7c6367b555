#pragma once
#include <fmt/format.h>

#include <charconv>
#include <cmath>
#include <limits>
#include <optional>
#include <string>
#include <utility>

#include "editor/inspector/MobileGUILayoutOption.h"
#include "engine/ui/InputField.h"
#include "foundation/TextExtension.h"

namespace quillow {

template <class T>
struct Range {
    T least = std::numeric_limits<T>::lowest();
    T most = std::numeric_limits<T>::max();
};
template <>
struct Range<std::string> {};

// A value and the line in which it is written. What is half typed stays as it is, while the value is still the old one.
template <class T>
class Entry {
public:
    InputField* field = nullptr;

    // What was written since the last call, or else what the caller has now.
    T Exchange(const T& now, const Range<T>& range = {}, Taken taken = Taken::WithEachKey)
    {
        if (const std::string& written = field->Text(); written != text) {
            text = written;
            read = Read(range);
        }
        if (field->IsFocused()) {
            if (!before) before = now;
        } else if (const T old = std::exchange(before, {}).value_or(now); !fault.empty()) {
            Show(old);  // What was left is no value, and half of it isn't what was meant.
            return old;
        }
        const bool waits = taken == Taken::WhenLeft || text.empty();  // An emptied line may get another text.
        if (read && !(waits && field->IsFocused())) return value = *std::exchange(read, {});
        if (now != value || !field->IsFocused()) Show(now);
        return now;
    }

    // Forgets what was written.
    void Show(const T& now)
    {
        value = now;
        read.reset();
        fault.clear();
        std::string wanted = ToText(now);
        if (field->Text() != wanted) field->SetText(wanted);
        text = std::move(wanted);
    }

    // Why what is written is no value. Empty while it may become one.
    const std::string& Fault() const { return fault; }

private:
    static std::string ToText(const T& number)
    {
        if constexpr (std::is_same_v<T, std::string>) return number;
        if constexpr (std::is_same_v<T, float>) return MakeFloatForDisplay(number);
        if constexpr (!std::is_same_v<T, std::string>) return fmt::format("{}", number);
    }

    std::optional<T> Read(const Range<T>& range)
    {
        fault.clear();
        if constexpr (std::is_same_v<T, std::string>) {
            return text;
        } else {
            T number{};
            const char* const end = text.data() + text.size();
            const auto [rest, error] = std::from_chars(text.data(), end, number);
            if (error == std::errc::invalid_argument) return {};
            if (error == std::errc() && rest == end && number >= range.least && number <= range.most) return number;
            const Range<T> any;
            fault = range.most < any.most     ? fmt::format("{} to {}", range.least, range.most)
                    : range.least > any.least ? fmt::format("{} or more", range.least)
                                              : "no such number";
            return {};
        }
    }

    std::string text;  // As it stood at the last call.
    T value{};
    std::optional<T> read;    // Written, and not yet taken.
    std::optional<T> before;  // The value when the line was begun.
    std::string fault;
};

}  // namespace quillow
