// A visit to plain records, which hold no vectors, colours or references to objects.
#pragma once
#include <cassert>

#include "engine/data/Fields.h"

namespace quillow {

class RecordFields : public Fields {
protected:
    using Fields::Value;
    void Value(const char*, Vector2&) override { Refuse(); }
    void Value(const char*, Vector3&) override { Refuse(); }
    void Value(const char*, Color&) override { Refuse(); }
    Node* Reference(const char*, Node* current) override
    {
        Refuse();
        return current;
    }

private:
    static void Refuse() { assert(!"The format knows only plain records"); }
};

}  // namespace quillow
