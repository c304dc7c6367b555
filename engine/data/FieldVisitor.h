// A visit to a description that passes by everything; derive from it and override what is of interest.
#pragma once
#include "engine/data/Fields.h"

namespace quillow {

class FieldVisitor : public Fields {
protected:
    void Value(const char*, bool&) override {}
    void Value(const char*, int&) override {}
    void Value(const char*, int64_t&) override {}
    void Value(const char*, float&) override {}
    void Value(const char*, double&) override {}
    void Value(const char*, std::string&) override {}
    void Value(const char*, Vector2&) override {}
    void Value(const char*, Vector3&) override {}
    void Value(const char*, Color&) override {}
    void Value(const char*, ActionName&) override {}
    Node* Reference(const char*, Node* current) override { return current; }
    bool BeginGroup(const char*) override { return false; }
    bool BeginList(const char*, size_t&, bool) override { return false; }
    void EndGroup() override {}
};

}  // namespace quillow
