#pragma once
#include <memory>
#include <string>

#include "engine/data/Event.h"
#include "foundation/DataRoot.h"

namespace quillow {

// The level data in use. Several sets ship side by side; a name such as "MASTER" selects one.
class Root {
public:
    // Loaded on first use. Null while it cannot be loaded, and tried again by the next call.
    static DataRoot* Data();
    static std::shared_ptr<DataRoot> Share();  // Stays for whoever holds it, also when another set is loaded.

    // Of the set that the next loading takes; the one in use stays until then.
    static void SetPostfix(const std::string& name);
    static const std::string& GetPostfix();
    static Event<const std::string&> onSetPostfix;

    // What was borrowed of the data in use ends with it.
    static void Reload();

    static std::string FileName(const std::string& setName);  // "Data.Root.MASTER.bin.bytes"
};

}  // namespace quillow
