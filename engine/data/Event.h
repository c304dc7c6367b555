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

// Who listens, in the order in which they came.
template <class Signature>
class Listeners {
public:
    using Listener = std::function<Signature>;

    [[nodiscard]] Subscription Subscribe(Listener listener)
    {
        std::erase_if(listeners, [](const auto& weak) { return weak.expired(); });
        auto kept = std::make_shared<Listener>(std::move(listener));
        listeners.push_back(kept);
        return kept;
    }

    // Kept alive, for those who call them one by one over several frames.
    std::vector<std::shared_ptr<Listener>> All() const
    {
        std::vector<std::shared_ptr<Listener>> all;
        for (const auto& weak : listeners)
            if (auto listener = weak.lock()) all.push_back(std::move(listener));
        return all;
    }

    void Clear() { listeners.clear(); }

protected:
    std::vector<std::weak_ptr<Listener>> listeners;
};

template <class... Arguments>
class Event : public Listeners<void(Arguments...)> {
public:
    // Those who leave or join meanwhile do so at once or from the next time on.
    void Raise(Arguments... arguments) const
    {
        const auto now = this->listeners;
        for (const auto& weak : now)
            if (const auto listener = weak.lock()) (*listener)(arguments...);
    }
};

}  // namespace quillow
