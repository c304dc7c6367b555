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
        pools[typeid(T)].make = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
        return std::static_pointer_cast<T>(GetObject(typeid(T)));
    }
    // The same for a type that is known only at run time. Null when none waits and the code never asked for one.
    static std::shared_ptr<void> GetObject(std::type_index type)
    {
        Pool& pool = pools[type];
        if (pool.idle.empty()) return pool.make ? pool.make() : nullptr;
        auto object = std::move(pool.idle.front());
        pool.idle.pop_front();
        return object;
    }
    template <class T>
    static void ReturnObject(std::shared_ptr<T> object)
    {
        pools[typeid(T)].idle.push_back(std::move(object));
    }
    static void Clear()  // The types stay known.
    {
        for (auto& [type, pool] : pools) pool.idle.clear();
    }

private:
    struct Pool {
        std::deque<std::shared_ptr<void>> idle;
        std::shared_ptr<void> (*make)() = nullptr;
    };
    static inline std::map<std::type_index, Pool> pools;
};

}  // namespace quillow
