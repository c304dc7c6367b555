#pragma once
#include <cstddef>
#include <stdexcept>
#include <utility>
#include <vector>

namespace quillow {

// A history: the newest items, up to a count.
template <class T>
class CircularQuene : public std::vector<T> {
public:
    explicit CircularQuene(size_t maxCount) : maxCount(maxCount) {}

    void Add(T item)
    {
        this->push_back(std::move(item));
        if (this->size() > maxCount) this->erase(this->begin());
    }
    T Pop()  // The newest.
    {
        if (this->empty()) throw std::out_of_range("CircularQuene::Pop: it is empty");
        T newest = std::move(this->back());
        this->pop_back();
        return newest;
    }

    size_t maxCount;  // After a smaller one, each `Add` still takes away one item only.
};

}  // namespace quillow
