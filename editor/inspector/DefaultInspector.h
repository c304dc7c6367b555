#pragma once
#include <set>
#include <string>

#include "engine/data/Fields.h"

namespace quillow {

// Draws a row for each field that an object describes, and takes over what is written there.
class DefaultInspector : public Fields {
public:
    explicit DefaultInspector(std::set<std::string>& turned) : turned(turned) {}

private:
    void Value(const char* name, bool& value) override;
    void Value(const char* name, int& value) override;
    void Value(const char* name, int64_t& value) override;
    void Value(const char* name, float& value) override;
    void Value(const char* name, double& value) override;
    void Value(const char* name, std::string& value) override;
    void Value(const char* name, Vector2& value) override;
    void Value(const char* name, Vector3& value) override;
    void Value(const char* name, Color& value) override;
    void Choice(const char* name, int& value, std::span<const ChoiceName> names) override;
    Node* Reference(const char* name, Node* current) override;
    bool BeginGroup(const char* name) override;
    bool BeginList(const char* name, size_t& count, bool ofNumbers) override;
    void EndGroup() override;

    std::set<std::string>& turned;  // Paths of groups that were unfolded, or folded where all are unfolded at first.
    std::string path;               // Of the group that is being drawn: "rate.".
};

}  // namespace quillow
