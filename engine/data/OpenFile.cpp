/*
 * Compares the file on disk with the text last known of it, so that changes by others are noticed
 * before a write.
 */
#include "engine/data/OpenFile.h"

#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"

namespace quillow {

OpenFile OpenFile::Now() const
{
    return OpenFile(path, ReadWholeFile(path));
}

bool OpenFile::Write(const std::string& text)
{
    const auto isKnown = [this] {
        if (!HasChanged()) return true;
        LogError("Not written: " + path.string() + ": others have just changed it");
        return false;
    };
    if (!ReplaceFile(path, text, isKnown)) return false;
    // Only after success, so a failed write leaves the old text to compare with.
    known = text;
    return true;
}

}  // namespace quillow
