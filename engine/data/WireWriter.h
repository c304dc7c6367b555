// Writes described records in the Protocol Buffers encoding: fields by ascending number, zeros and empty texts too,
// numbers of a list one by one. Two fields with one number are refused: one of them would be lost.
#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/RecordFields.h"

namespace quillow {

class WireWriter : public RecordFields {
public:
    std::string Take() { return Join(messages.front()); }

private:
    using Message = std::map<int, std::string>;  // The bytes of each field, by its number.

    static std::string Join(const Message& message);
    static void AddVarint(std::string& out, uint64_t value);
    int Number() const { return !groups.empty() && groups.back().isList ? groups.back().number : wireNumber; }
    std::string* Begin(int kind);  // Null for a field that the binary form does not hold.
    void AddBytes(std::string_view bytes);

    using RecordFields::Value;
    void Value(const char*, bool& value) override;
    void Value(const char*, int& value) override;
    void Value(const char*, int64_t& value) override;
    void Value(const char*, float& value) override;
    void Value(const char*, double& value) override;
    void Value(const char*, std::string& value) override { AddBytes(value); }
    bool IsGiven(const char*, bool isGiven) override { return isGiven; }
    bool BeginGroup(const char*) override;
    bool BeginList(const char*, size_t&, bool) override;
    void EndGroup() override;

    struct Group {
        int number;
        bool isList;
    };
    std::vector<Message> messages{1};  // Those being written, the innermost last.
    std::vector<Group> groups;
};

template <class T>
std::string WriteWire(T& object)
{
    WireWriter writer;
    object.Describe(writer);
    return writer.Take();
}

}  // namespace quillow
