#include "foundation/ContextHolder.h"

#include "engine/data/Preferences.h"

namespace quillow {

std::string LoadContext(const std::string& key, const char* typeName)
{
    if (!key.empty()) return Preferences::GetText(key);
    LogWarning(std::string("ContextHolder key is null for Type : ") + typeName);
    return {};
}

void SaveContext(const std::string& key, const char* typeName, const std::string& text)
{
    if (key.empty()) return LogWarning(std::string("Not saved without a key : ") + typeName);
    Preferences::SetText(key, text);
}

}  // namespace quillow
