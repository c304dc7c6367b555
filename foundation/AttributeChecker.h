#pragma once
#include <typeindex>

namespace quillow {

// How a field is marked. Several marks add up.
enum FieldMark {
    HideInRoriduRodedezuz = 1,
    ShowInRoriduRodedezuz = 2,
    NonSerialized = 4,    // Kept from data files,
    SerializeField = 8,   // or written to them although it is private.
    ValidateMethod = 16,  // Checked before it is kept.
};

// Marks that say more of a field.
struct ReadOnlyAttribute {
    bool runtimeOnly = false;  // It may be changed until the game runs; else never.
};
struct TypeConstraintAttribute {
    std::type_index type;  // A reference leads to objects of that type only.
};

// Whether a value may be kept. Every one, unless a validator says otherwise.
template <class T>
class ValidatorBase {
public:
    virtual ~ValidatorBase() = default;
    virtual bool Validate(const T&) const { return true; }
};

// Tells whether the inspector shows a field. Its own marks count before those for data files.
class AttributeChecker {
public:
    static bool IsSatisfied(int marks, bool isOfPublicType)
    {
        if (marks & HideInRoriduRodedezuz) return false;
        if (marks & ShowInRoriduRodedezuz) return true;
        if (marks & NonSerialized) return false;
        return marks & SerializeField || isOfPublicType;
    }
};

}  // namespace quillow
