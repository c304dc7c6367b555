// Questions to lists for which the standard library has no single word. Results keep the order of the list.
#pragma once
#include <algorithm>
#include <functional>
#include <limits>
#include <map>
#include <optional>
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

// From a position on, and up to it. Positions outside the list count as its ends.
template <class T>
std::vector<T> Skip(const std::vector<T>& list, int count)
{
    return {list.begin() + std::clamp<std::ptrdiff_t>(count, 0, std::ssize(list)), list.end()};
}
template <class T>
std::vector<T> Take(const std::vector<T>& list, int count)
{
    return {list.begin(), list.begin() + std::clamp<std::ptrdiff_t>(count, 0, std::ssize(list))};
}

template <class T>
bool IsSubsetOf(const std::vector<T>& list, const std::vector<T>& whole)
{
    return ContainsRange(whole, list);
}
template <class T>
bool IsSame(const std::vector<T>& first, const std::vector<T>& second)  // As sets.
{
    return ContainsRange(first, second) && ContainsRange(second, first);
}

template <class T, class Selector = std::identity>
float Average(const std::vector<T>& list, Selector selector = {})  // 0 of nothing.
{
    float sum = 0;
    for (const T& item : list) sum += float(std::invoke(selector, item));
    return list.empty() ? 0 : sum / float(list.size());
}

// The largest and the smallest value that a function gives for an item; of equals the first, none without items.
template <class T, class Function = std::identity>
auto ChooseMaxByFunc(const std::vector<T>& list, Function function)
{
    const auto values = Select(list, function);
    const auto largest = std::ranges::max_element(values);
    return largest != values.end() ? std::optional(*largest) : std::nullopt;
}
template <class T, class Function = std::identity>
auto ChooseMinByFunc(const std::vector<T>& list, Function function)
{
    const auto values = Select(list, function);
    const auto smallest = std::ranges::min_element(values);
    return smallest != values.end() ? std::optional(*smallest) : std::nullopt;
}
template <class T>
std::optional<T> ChooseMax(const std::vector<T>& list)
{
    return ChooseMaxByFunc(list, std::identity());
}
template <class T>
std::optional<T> ChooseMin(const std::vector<T>& list)
{
    return ChooseMinByFunc(list, std::identity());
}

// The neighbour of an item, none beyond the ends. An item that is not in the list is an error.
template <class T>
const T* Neighbour(const std::vector<T>& list, const T& item, int steps)
{
    const auto found = std::ranges::find(list, item);
    if (found == list.end()) throw std::invalid_argument("포함된 아이템이 아닙니다. The item is not in the list.");
    const auto at = found - list.begin() + steps;
    return at >= 0 && at < std::ssize(list) ? &list[size_t(at)] : nullptr;
}
template <class T>
const T& NextOf(const std::vector<T>& list, const T& item)
{
    if (const T* next = Neighbour(list, item, 1)) return *next;
    throw std::invalid_argument("마지막 아이템입니다. It is the last item.");
}
template <class T>
const T& PrevOf(const std::vector<T>& list, const T& item)
{
    if (const T* previous = Neighbour(list, item, -1)) return *previous;
    throw std::invalid_argument("첫 번째 아이템입니다. It is the first item.");
}
template <class T>
T NextOrDefault(const std::vector<T>& list, const T& item)
{
    const T* next = Neighbour(list, item, 1);
    return next ? *next : T();
}
template <class T>
T PrevOrDefault(const std::vector<T>& list, const T& item)
{
    const T* previous = Neighbour(list, item, -1);
    return previous ? *previous : T();
}
template <class T>
const T& NextOrFirst(const std::vector<T>& list, const T& item)
{
    const T* next = Neighbour(list, item, 1);
    return next ? *next : list.front();
}
template <class T>
const T& PrevOrLast(const std::vector<T>& list, const T& item)
{
    const T* previous = Neighbour(list, item, -1);
    return previous ? *previous : list.back();
}

// A grid is a list of rows.
template <class T, class Action>
void ForEach2D(const std::vector<std::vector<T>>& grid, Action action)
{
    for (const auto& row : grid) std::ranges::for_each(row, action);
}
template <class T, class Test>
T Find2D(const std::vector<std::vector<T>>& grid, Test test)  // The last that fits, or its type's empty value.
{
    T found{};
    ForEach2D(grid, [&](const T& item) {
        if (test(item)) found = item;
    });
    return found;
}

// The list over and over, or nothing of an empty one. `| std::views::take_while(...)` ends it.
template <class T>
auto RepeatInfinitely(const std::vector<T>& list)
{
    return std::views::iota(size_t(0), list.empty() ? 0 : std::numeric_limits<size_t>::max()) |
           std::views::transform([&list](size_t i) -> const T& { return list[i % list.size()]; });
}

template <class T>
const T& PickRandom(const std::vector<T>& list, Random& random)
{
    if (list.empty()) throw std::invalid_argument("리스트가 null이거나 인자가 없습니다. The list is empty.");
    return list[random.Below(int(list.size()))];
}
template <class T>
T PickRandomOrDefault(const std::vector<T>& list, Random& random)
{
    return list.empty() ? T() : PickRandom(list, random);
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
