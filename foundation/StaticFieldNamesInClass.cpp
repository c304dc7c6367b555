#include "foundation/StaticFieldNamesInClass.h"

#include "engine/data/JsonValue.h"
#include "engine/data/JsonWriter.h"

namespace quillow {

StaticFieldNamesInClass::StaticFieldNamesInClass(void (*describeStatics)(Fields& fields))
{
    struct Statics {
        void (*describe)(Fields&);
        void Describe(Fields& fields) { describe(fields); }
    } statics{describeStatics};
    Problems problems;
    for (const JsonValue& field : ReadJsonValue(WriteJson(statics, JsonForm::Compact), "", problems).parts)
        fieldNames.push_back(field.name);
}

}  // namespace quillow
