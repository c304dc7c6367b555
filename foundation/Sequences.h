// Questions to lists for which the standard library has no single word. Results keep the order of the list.
#pragma once
#include <algorithm>
#include <map>
#include <ranges>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/data/Random.h"

namespace quillow {

template <class T>
bool Contains(const std::vector<T>& list, const T& item)
{
    return std::ranges::find(list, item) != list.end();
}
template <class T>
bool ContainsRange(const std::vector<T>& list, const std::vector<T>& others)
{
    return std::ranges::all_of(others, [&](const T& item) { return Contains(list, item); });
}

template <class T, class Test>
std::vector<T> Where(const std::vector<T>& list, Test test)
{
    std::vector<T> found;
    std::ranges::copy_if(list, std::back_inserter(found), test);
    return found;
}
template <class T, class Selector>
auto Select(const std::vector<T>& list, Selector selector)
{
    std::vector<std::decay_t<std::invoke_result_t<Selector, const T&>>> selected;
    std::ranges::transform(list, std::back_inserter(selected), selector);
    return selected;
}
template <class T>
std::vector<T> SelectMany(const std::vector<std::vector<T>>& lists)
{
    std::vector<T> all;
    for (const auto& list : lists) all.insert(all.end(), list.begin(), list.end());
    return all;
}

template <class T>
void AddItemIfNotContains(std::vector<T>& list, const T& item)
{
    if (!Contains(list, item)) list.push_back(item);
}
template <class T>
void AddRangeIfNotContains(std::vector<T>& list, const std::vector<T>& items)
{
    for (const T& item : items) AddItemIfNotContains(list, item);
}
template <class T>
std::vector<T> Distinct(const std::vector<T>& list)
{
    std::vector<T> once;
    AddRangeIfNotContains(once, list);
    return once;
}
template <class T>
std::vector<T> Union(const std::vector<T>& first, const std::vector<T>& second)
{
    return Distinct(SelectMany<T>({first, second}));
}
template <class T>
std::vector<T> Except(const std::vector<T>& list, const std::vector<T>& others)
{
    return Where(list, [&](const T& item) { return !Contains(others, item); });
}
template <class T>
std::vector<T> Intersect(const std::vector<T>& list, const std::vector<T>& others)
{
    return Where(list, [&](const T& item) { return Contains(others, item); });
}

enum class Order { Ascending, Descending };

// Equals stay in the order of the list, both ways.
template <class T, class Key>
std::vector<T> OrderBy(std::vector<T> list, Key key, Order order = Order::Ascending)
{
    if (order == Order::Ascending)
        std::ranges::stable_sort(list, std::less(), key);
    else
        std::ranges::stable_sort(list, std::greater(), key);
    return list;
}

// The neighbour of an item, round in a circle. An item that is not in the list is an error.
template <class T>
const T& Neighbour(const std::vector<T>& list, const T& item, int steps)
{
    const auto found = std::ranges::find(list, item);
    if (found == list.end()) throw std::invalid_argument("포함된 아이템이 아닙니다.");
    const auto count = std::ssize(list);
    return list[(found - list.begin() + steps % count + count) % count];
}
template <class T>
const T& NextOrFirst(const std::vector<T>& list, const T& item)
{
    return Neighbour(list, item, 1);
}
template <class T>
const T& PrevOrLast(const std::vector<T>& list, const T& item)
{
    return Neighbour(list, item, -1);
}

// The list over and over. `| std::views::take_while(...)` ends it.
template <class T>
auto RepeatInfinitely(const std::vector<T>& list)
{
    return std::views::iota(size_t(0)) |
           std::views::transform([&list](size_t i) -> const T& { return list[i % list.size()]; });
}

template <class T>
const T& PickRandom(const std::vector<T>& list, Random& random)
{
    if (list.empty()) throw std::invalid_argument("리스트가 null이거나 인자가 없습니다.");
    return list[random.Below(int(list.size()))];
}
template <class T>
void Shuffle(std::vector<T>& list, Random& random)
{
    for (int last = int(list.size()) - 1; last > 0; --last) std::swap(list[last], list[random.Between(0, last)]);
}

// Keeps a result under a name, in the place of the one before: all who hold it see the newest.
template <class T>
std::vector<T>& KeepResult(const std::string& key, std::vector<T> result)
{
    static std::map<std::string, std::vector<T>> kept;
    return kept[key] = std::move(result);
}

}  // namespace quillow
