#include "foundation/ContextHolder.h"

#include "engine/data/Preferences.h"

namespace quillow {

std::string LoadContext(const std::string& key, const char* typeName)
{
    if (!key.empty()) return Preferences::GetText(key);
    LogWarning(std::string("ContextHolder key is null for Type : ") + typeName);
    return {};
}

bool SaveContext(const std::string& key, const char* typeName, const std::string& text)
{
    if (key.empty()) {
        LogWarning(std::string("Not saved without a key : ") + typeName);
        return false;
    }
    Preferences::SetText(key, text);
    return true;
}

}  // namespace quillow
