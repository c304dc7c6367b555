#include "engine/data/WireReader.h"

#include <algorithm>
#include <cstring>

namespace quillow {

WireReader::WireReader(std::string_view message)
{
    ReadMessage(message);
    BeginMessage(0);
}

bool WireReader::Fail(const char* reason)
{
    if (fault.empty()) fault = reason;
    return false;
}

bool WireReader::ReadVarint(std::string_view& in, uint64_t& value)
{
    value = 0;
    for (int shift = 0; shift < 70; shift += 7) {
        if (in.empty()) return Fail("ends in the middle of a number");
        const uint8_t byte = in[0];
        in.remove_prefix(1);
        value |= uint64_t(byte & 127) << shift;
        if (byte < 128) return true;
    }
    return Fail("has a number that is too long");
}

bool WireReader::ReadItem(std::string_view& in, Item& item)
{
    uint64_t key = 0;
    if (!ReadVarint(in, key)) return false;
    if (key >> 3 == 0 || key >> 32 != 0) return Fail("has a field without a proper number");
    item.number = int(key >> 3);
    item.kind = Kind(key & 7);
    uint64_t size = 0;
    switch (item.kind) {
        case Kind::Varint:
            item.bytes = in;
            return ReadVarint(in, item.value);
        case Kind::GroupStart:
        case Kind::GroupEnd:
            break;
        case Kind::Fixed32:
            size = 4;
            break;
        case Kind::Fixed64:
            size = 8;
            break;
        case Kind::Bytes:
            if (!ReadVarint(in, size)) return false;
            break;
        default:
            return Fail("has a field of an unknown kind");
    }
    if (size > in.size()) return Fail("ends in the middle of a field");
    item.bytes = in.substr(0, size);
    in.remove_prefix(size);
    return true;
}

void WireReader::ReadMessage(std::string_view message)
{
    int openGroups = 0;
    for (Item item; !message.empty() && ReadItem(message, item);) {
        if (openGroups == 0) items.push_back(item);
        openGroups += (item.kind == Kind::GroupStart) - (item.kind == Kind::GroupEnd);
        if (openGroups < 0) break;
    }
    if (openGroups != 0) Fail("has half a group");
}

void WireReader::BeginMessage(size_t first)
{
    const auto before = [](const Item& a, const Item& b) {
        return a.number < b.number || (a.number == b.number && a.bytes.data() < b.bytes.data());
    };
    const auto start = items.begin() + std::ptrdiff_t(first);
    if (!std::is_sorted(start, items.end(), before)) std::sort(start, items.end(), before);
    groups.push_back({.first = first, .last = items.size(), .next = 0, .itemCount = first, .isList = false});
}

std::pair<size_t, size_t> WireReader::FindAll() const
{
    const Group& group = groups.back();
    size_t first = group.first;
    while (first < group.last && items[first].number < wireNumber) ++first;
    size_t last = first;
    while (last < group.last && items[last].number == wireNumber) ++last;
    return {first, last};
}

std::pair<size_t, size_t> WireReader::Take(Kind kind)
{
    Group& group = groups.back();
    const auto [first, last] = group.isList ? std::pair(group.next, group.next + 1) : FindAll();
    group.next = last;
    for (size_t i = first; i < last; ++i)
        if (items[i].kind != kind) {
            Fail("has a field of the wrong kind");
            return {last, last};
        }
    return {first, last};
}

template <class T>
void WireReader::Number(T& value)
{
    for (auto [i, last] = Take(Kind::Varint); i < last; ++i) value = T(items[i].value);
}

void WireReader::Value(const char*, bool& value)
{
    for (auto [i, last] = Take(Kind::Varint); i < last; ++i) value = items[i].value != 0;
}

void WireReader::Value(const char*, float& value)
{
    for (auto [i, last] = Take(Kind::Fixed32); i < last; ++i) std::memcpy(&value, items[i].bytes.data(), sizeof value);
}

void WireReader::Value(const char*, double& value)
{
    for (auto [i, last] = Take(Kind::Fixed64); i < last; ++i) std::memcpy(&value, items[i].bytes.data(), sizeof value);
}

void WireReader::Value(const char*, std::string& value)
{
    for (auto [i, last] = Take(Kind::Bytes); i < last; ++i) value = items[i].bytes;
}

void WireReader::Choice(const char*, int& value, std::span<const ChoiceName> names)
{
    for (auto [i, last] = Take(Kind::Varint); i < last; ++i) {
        value = int(items[i].value);
        if (std::ranges::find(names, value, &ChoiceName::value) == names.end())
            Fail("has a choice that does not exist");
    }
}

bool WireReader::IsGiven(const char*, bool)
{
    const auto [first, last] = FindAll();
    return first != last;
}

bool WireReader::BeginGroup(const char*)
{
    const size_t start = items.size();
    const auto [first, last] = Take(Kind::Bytes);
    if (first == last) return false;
    for (size_t i = first; i < last; ++i) ReadMessage(items[i].bytes);  // Several pieces are one record.
    BeginMessage(start);
    return true;
}

bool WireReader::BeginList(const char*, size_t& count, bool ofNumbers)
{
    const size_t start = items.size();
    auto [first, last] = FindAll();
    if (first == last) return false;
    if (ofNumbers) {
        for (size_t i = first; i < last; ++i) Unpack(items[i]);
        first = start;
        last = items.size();
    }
    count = last - first;
    groups.push_back({.first = first, .last = last, .next = first, .itemCount = start, .isList = true});
    return true;
}

void WireReader::Unpack(Item numbers)
{
    if (numbers.kind != Kind::Bytes) {
        items.push_back(numbers);
        return;
    }
    Item number{.number = numbers.number};
    while (!numbers.bytes.empty() && ReadVarint(numbers.bytes, number.value)) items.push_back(number);
}

void WireReader::EndGroup()
{
    items.resize(groups.back().itemCount);
    groups.pop_back();
}

}  // namespace quillow
