#pragma once
#include <deque>
#include <map>
#include <memory>
#include <typeindex>

namespace quillow {

// Plain objects kept for reuse, by the type under which they come back.
class SimplePool {
public:
    // The one that waits longest, as it was returned; a new one when none waits.
    template <class T>
    static std::shared_ptr<T> GetObject()
    {
        auto& idle = pools[typeid(T)];
        if (idle.empty()) return std::make_shared<T>();
        auto object = std::static_pointer_cast<T>(std::move(idle.front()));
        idle.pop_front();
        return object;
    }
    template <class T>
    static void ReturnObject(std::shared_ptr<T> object)
    {
        pools[typeid(T)].push_back(std::move(object));
    }
    static void Clear() { pools.clear(); }

private:
    static inline std::map<std::type_index, std::deque<std::shared_ptr<void>>> pools;
};

}  // namespace quillow
