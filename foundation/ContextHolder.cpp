/*
 * Passes the saved texts of records to and from the functions in jsonFileSystem, and turns an
 * empty key away with a warning.
 */
#include "foundation/ContextHolder.h"

#include "engine/data/AtReset.h"

namespace quillow {

static const AtReset atReset([] { jsonFileSystem = {}; });

std::string LoadContext(const std::string& key, const char* typeName)
{
    if (!key.empty()) return jsonFileSystem.loadContext(key);
    LogWarning(std::string("ContextHolder key is null for Type : ") + typeName);
    return {};
}

// On false, ContextHolder does not raise onSaveContext.
bool SaveContext(const std::string& key, const char* typeName, const std::string& text)
{
    if (key.empty()) {
        LogWarning(std::string("Not saved without a key : ") + typeName);
        return false;
    }
    jsonFileSystem.saveContext(key, text);
    return true;
}

}  // namespace quillow
