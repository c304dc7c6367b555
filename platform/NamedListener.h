#pragma once
#include <functional>

namespace quillow {

// A listener that the log can call by its name, such as "ControlCenter.OnCompleteInitialize".
template <class Signature>
struct NamedListener {
    const char* name;
    std::function<Signature> listener;

    template <class... Arguments>
    auto operator()(Arguments... arguments) const
    {
        return listener(std::move(arguments)...);
    }

    static const char* NameOf(const std::function<Signature>& any)  // Empty when it has none.
    {
        const auto* named = any.template target<NamedListener>();
        return named ? named->name : "";
    }
};

}  // namespace quillow
