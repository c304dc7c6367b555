#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/data/AtReset.h"
#include "foundation/DataRoot.h"

namespace quillow {

// Decides which of the sets of levels this player gets, and remembers it.
class DataSetLoader {
public:
    static constexpr const char* MASTER_NAME = "MASTER";  // The set that is always there.

    enum class Session { Starts, GoesOn };                    // Only a start puts the set to use.
    static std::string GetTargetSetName(Session session);     // The one chosen last, if it still ships.
    static std::string SetCustomTargetSetName();              // Chooses "MASTER".
    static bool SetPrefixAndReload(const std::string& name);  // False: it cannot be loaded, and all stays as it was.
    static void Toggle(const std::function<void()>& done);    // For developers: the next set of the list.

    // Sets that stand ready beside the one in use: a switch takes over their levels, and reads a file for all others.
    // The game itself adds none.
    static inline std::map<std::string, std::shared_ptr<DataRoot>> allLoadedDataSet;
    static DataRoot* GetDataSetOf(const std::string& name);  // Null when it isn't loaded.
    // The first levels and the unlock levels become the target's; further levels stay.
    static void MergeLevels(const DataRoot& target, DataRoot& current);

    static bool IsRootLoaded() { return isRootLoaded; }  // From then on the levels may be read.
    static void SetRootLoaded(bool isLoaded) { isRootLoaded = isLoaded; }

    static std::string GetAssetBundleVersion() { return "0"; }  // All sets come with the game.
    // Where one would be found that doesn't: "dataset/master", and beside the shipped one "MASTER_streaming".
    static std::string GetDatasetBundleName(const std::string& name);
    static std::string GetStreamingSetName(const std::string& name) { return name + "_streaming"; }

private:
    static inline bool isRootLoaded = false;
    static inline const AtReset reset{[] { isRootLoaded = false; }};
};

}  // namespace quillow
