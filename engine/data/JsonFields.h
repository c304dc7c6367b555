// Fills described fields from JSON and names every fault, so that a slip in a data file is seen at once.
//
// Vectors are lists of numbers, colours are "#rrggbb", "#rrggbbaa" or a list of parts, choices stand by name,
// references are paths from the first object of the file.
#pragma once
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

namespace quillow {

// Each is one line that starts with the place.
using Problems = std::vector<std::string>;

// Both from 1.
struct TextPosition {
    size_t line, column;
};
TextPosition PositionOf(const std::string& text, size_t byte);

// Fields that the text leaves out keep their values. False: the text as a whole could not be read.
bool ReadJson(const std::string& text, const std::string& place, const std::function<void(Fields&)>& describe,
              Problems& problems);

// A broken text gives null, and so does one that is nested more than 100 deep.
nlohmann::ordered_json ParseJson(const std::string& text, const std::function<void(size_t byte)>& onBroken);
// The same, with a problem that names line and column.
nlohmann::ordered_json ParseJson(const std::string& text, const std::string& place, Problems& problems);

enum class JsonOrigin {
    OurFiles,   // An unknown member is a slip.
    Exchanged,  // Other tools and versions write it, too: unknown members and null count as left out.
};

class JsonReader : public Fields {
public:
    using Json = nlohmann::ordered_json;
    using FindNode = std::function<Node*(const std::string& path)>;  // What a path refers to.

    JsonReader(const Json& json, std::string place, Problems& problems, FindNode findNode = {},
               JsonOrigin origin = JsonOrigin::OurFiles);
    ~JsonReader() override;  // Names the members that nobody asked for.

    const Json* Take(const char* name);  // Null when it is left out.
    bool HasDeadReference() const { return hasDeadReference; }
    void Report(const std::string& name, const std::string& fault);

protected:
    virtual void AddProblem(const std::string& path, const std::string& fault);

    std::string place;
    Problems& problems;

private:
    struct Group {
        const Json* json;
        std::string path;
        std::vector<std::string> used;
    };

    template <class T>
    void Number(const char* name, T& value);
    void Numbers(const char* name, std::initializer_list<float*> parts, size_t atLeast);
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
    void Mismatch(const char* name) override;
    void Missing(const char* name) override;
    bool BeginGroup(const char* name) override;
    bool BeginList(const char* name, size_t& count, bool ofNumbers) override;
    void EndGroup() override;
    bool IsGiven(const char* name, bool isGiven) override;
    void ReportUnused();

    FindNode findNode;
    JsonOrigin origin;
    std::vector<Group> groups;
    bool hasDeadReference = false;
};

}  // namespace quillow
