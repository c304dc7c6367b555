#pragma once
#include <utility>
#include <vector>

namespace quillow {

// A list that data may lack. Code sees an empty one; texts tell "left out" from "empty", and keep to it.
template <class T>
class OptionalList : public std::vector<T> {
public:
    using std::vector<T>::vector;

    bool IsGiven() const { return isGiven || !this->empty(); }

    bool isGiven = false;
};

}  // namespace quillow
