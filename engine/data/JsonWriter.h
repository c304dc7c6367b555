// Writes described records as JSON.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/RecordFields.h"

namespace quillow {

enum class JsonForm {
    Pretty,       // A line for each value, indented with tabs. Absent values are left out.
    Lean,         // The same, and empty texts are left out, too: as other tools write level data.
    Compact,      // Without any space. Absent values are null.
    CompactUtf8,  // The same with all letters as they are. The other forms escape those beyond ASCII.
};

class JsonWriter : public RecordFields {
public:
    explicit JsonWriter(JsonForm form)
        : isPretty(form == JsonForm::Pretty || form == JsonForm::Lean),
          isLean(form == JsonForm::Lean),
          isUtf8(form == JsonForm::CompactUtf8)
    {
    }
    std::string Take() { return std::move(text); }

private:
    struct Group {
        bool isList;
        size_t start;  // In the text.
        bool isEmpty = true;
    };

    void Begin(const char* name);  // All that stands before a value.
    void BreakLine();
    void Open(const char* name, bool isList);
    void AddText(std::string_view value);
    std::string LinkName(std::string file) const;

    using RecordFields::Value;
    void Value(const char* name, bool& value) override;
    void Value(const char* name, int& value) override;
    void Value(const char* name, int64_t& value) override;
    void Value(const char* name, float& value) override;
    void Value(const char* name, double& value) override;
    void Value(const char* name, std::string& value) override;
    void Choice(const char* name, int& value, std::span<const ChoiceName> names) override;
    bool IsGiven(const char* name, bool isGiven) override;
    void Link(const char* name, const char* file, const std::function<void(Fields&, const char*)>&) override;
    bool BeginGroup(const char* name) override;
    bool BeginList(const char* name, size_t&, bool) override;
    void EndGroup() override;

    bool isPretty, isLean, isUtf8;
    std::string text;
    std::vector<Group> groups;
};

// The value is a record, a list, a text or a number.
template <class T>
std::string WriteJson(T& value, JsonForm form)
{
    JsonWriter writer(form);
    Fields& fields = writer;
    fields("", value);
    return writer.Take();
}

}  // namespace quillow
