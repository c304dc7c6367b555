#pragma once

namespace quillow {

// How a field is marked. Several marks add up.
enum FieldMark {
    HideInRoriduRodedezuz = 1,
    ShowInRoriduRodedezuz = 2,
    NonSerialized = 4,   // Kept from data files,
    SerializeField = 8,  // or written to them although it is private.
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
