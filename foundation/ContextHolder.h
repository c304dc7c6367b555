#pragma once
#include <optional>
#include <string>

#include "engine/data/Log.h"
#include "foundation/DataText.h"

namespace quillow {

// The saved text of a record. Empty, with a log line where something is wrong, when there is none.
std::string LoadContext(const std::string& key, const char* typeName);
void SaveContext(const std::string& key, const char* typeName, const std::string& text);

// Something in the level data with a record of the player's progress, which is saved as JSON under the data's key.
template <class T>
class ContextHolder {
public:
    std::string key;

    // Read on first use. Change it in place, then save.
    T& Record()
    {
        if (!record) LoadRecord();
        return *record;
    }

    // Does nothing while the record was not read: then nothing can have changed.
    void SaveContext()
    {
        if (record) quillow::SaveContext(key, T::typeName, WriteJson(*record, JsonForm::Compact));
    }

    void Describe(Fields& fields) { fields(100, "key", key); }

private:
    // Of a damaged text stays what can be read. It is overwritten by the next saving only.
    void LoadRecord()
    {
        record.emplace();
        const std::string text = LoadContext(key, T::typeName);
        Problems problems;
        if (!text.empty()) ReadData(text, key, *record, problems);
        for (const std::string& problem : problems) LogError(problem);
    }

    std::optional<T> record;
};

}  // namespace quillow
