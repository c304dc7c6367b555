// Fills described records from the Protocol Buffers encoding, in one pass over the bytes.
//
// Missing fields keep their values, unknown ones are passed by. Of a repeated single value the last one counts; lists
// may come in several runs, and numbers in them packed or one by one.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/RecordFields.h"

namespace quillow {

// What is wrong with the bytes; empty when all is well. The object is only usable then.
template <class T>
std::string ReadWire(std::string_view bytes, T& object);

class WireReader : public RecordFields {
public:
    explicit WireReader(std::string_view message);
    const std::string& Fault() const { return fault; }

private:
    enum class Kind : uint8_t {
        Varint = 0,
        Fixed64 = 1,
        Bytes = 2,
        GroupStart = 3,  // An old kind of record: all up to its end is passed by.
        GroupEnd = 4,
        Fixed32 = 5,
    };

    // One field as it stands in a message.
    struct Item {
        int number = 0;
        Kind kind = Kind::Varint;
        uint64_t value = 0;           // Of a varint.
        std::string_view bytes = {};  // Of all others. Starts where the value stands in the message.
    };

    // A message or a list being visited: some of the items.
    struct Group {
        size_t first, last;  // In a message sorted by number, in a list in their order.
        size_t next;         // Of a list.
        size_t itemCount;    // When the group began.
        bool isList;
    };

    bool ReadVarint(std::string_view& in, uint64_t& value);
    bool ReadItem(std::string_view& in, Item& item);
    void ReadMessage(std::string_view message);
    void BeginMessage(size_t first);
    void Unpack(Item numbers);
    bool Fail(const char* reason);

    std::pair<size_t, size_t> FindAll() const;  // The items with the current number.
    std::pair<size_t, size_t> Take(Kind kind);  // The same, or the next of a list. None when one is of another kind.

    using RecordFields::Value;
    template <class T>
    void Number(T& value);
    void Value(const char*, bool& value) override;
    void Value(const char*, int& value) override { Number(value); }
    void Value(const char*, int64_t& value) override { Number(value); }
    void Value(const char*, float& value) override;
    void Value(const char*, double& value) override;
    void Value(const char*, std::string& value) override;
    void Choice(const char*, int& value, std::span<const ChoiceName> names) override;
    bool IsGiven(const char*, bool isGiven) override;
    bool BeginGroup(const char*) override;
    bool BeginList(const char*, size_t& count, bool ofNumbers) override;
    void EndGroup() override;

    std::vector<Item> items;  // Of all messages being visited, the innermost last.
    std::vector<Group> groups;
    std::string fault;
};

template <class T>
std::string ReadWire(std::string_view bytes, T& object)
{
    WireReader reader(bytes);
    object.Describe(reader);
    return reader.Fault();
}

}  // namespace quillow
