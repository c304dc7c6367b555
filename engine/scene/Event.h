// Events: one place raises, any number of others listen.
#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace quillow {

// Keeps a listener listening; it stops when this goes or is reset.
using Subscription = std::shared_ptr<void>;

template <class... Arguments>
class Event {
public:
    using Listener = std::function<void(Arguments...)>;

    [[nodiscard]] Subscription Subscribe(Listener listener)
    {
        std::erase_if(listeners, [](const auto& weak) { return weak.expired(); });
        auto kept = std::make_shared<Listener>(std::move(listener));
        listeners.push_back(kept);
        return kept;
    }

    // Calls the listeners in the order in which they came. Those who leave or join meanwhile do so at once
    // or from the next time on.
    void Raise(Arguments... arguments) const
    {
        const auto now = listeners;
        for (const auto& weak : now)
            if (const auto listener = weak.lock()) (*listener)(arguments...);
    }

    void Clear() { listeners.clear(); }

private:
    std::vector<std::weak_ptr<Listener>> listeners;
};

}  // namespace quillow
