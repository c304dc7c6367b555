#include "engine/data/WireWriter.h"

#include <fmt/format.h>

#include <stdexcept>

namespace quillow {

std::string WireWriter::Join(const Message& message)
{
    std::string all;
    for (const auto& [number, bytes] : message) all += bytes;
    return all;
}

void WireWriter::AddVarint(std::string& out, uint64_t value)
{
    for (; value > 127; value >>= 7) out += char(value | 128);
    out += char(value);
}

std::string* WireWriter::Begin(int kind)
{
    const int number = Number();
    if (number == 0) return nullptr;
    const bool isInList = !groups.empty() && groups.back().isList;
    std::string& out = messages.back()[number];
    if (!isInList && !out.empty()) throw std::logic_error(fmt::format("Two fields have the number {}", number));
    AddVarint(out, uint64_t(number) << 3 | uint64_t(kind));
    return &out;
}

void WireWriter::AddBytes(std::string_view bytes)
{
    std::string* out = Begin(2);
    if (!out) return;
    AddVarint(*out, bytes.size());
    *out += bytes;
}

void WireWriter::Value(const char*, bool& value)
{
    if (std::string* out = Begin(0)) AddVarint(*out, value);
}

void WireWriter::Value(const char*, int& value)
{
    if (std::string* out = Begin(0)) AddVarint(*out, uint64_t(int64_t(value)));
}

void WireWriter::Value(const char*, int64_t& value)
{
    if (std::string* out = Begin(0)) AddVarint(*out, uint64_t(value));
}

void WireWriter::Value(const char*, float& value)
{
    if (std::string* out = Begin(5)) out->append(reinterpret_cast<const char*>(&value), sizeof value);
}

void WireWriter::Value(const char*, double& value)
{
    if (std::string* out = Begin(1)) out->append(reinterpret_cast<const char*>(&value), sizeof value);
}

bool WireWriter::BeginGroup(const char*)
{
    if (Number() == 0) return false;
    groups.push_back({Number(), false});
    messages.emplace_back();
    return true;
}

bool WireWriter::BeginList(const char*, size_t&, bool)
{
    if (wireNumber == 0) return false;
    groups.push_back({wireNumber, true});
    return true;
}

void WireWriter::EndGroup()
{
    const Group ended = groups.back();
    groups.pop_back();
    if (ended.isList) return;
    const std::string bytes = Join(messages.back());
    messages.pop_back();
    wireNumber = ended.number;
    AddBytes(bytes);
}

}  // namespace quillow
