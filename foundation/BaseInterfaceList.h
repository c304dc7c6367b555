#pragma once
#include <algorithm>
#include <vector>

namespace quillow {

// Those who care for something, in their order.
template <class T>
struct BaseInterfaceList {
    std::vector<T> list;

    template <class Action>
    void Traverse(Action action)  // Which must leave the list as it is.
    {
        std::ranges::for_each(list, action);
    }
};

}  // namespace quillow
