#pragma once
#include <vector>

#include "ads/update/VersionSuggestion.h"
#include "engine/scene/Routine.h"

namespace quillow {

// Where versions of the game are told. What was answered is asked once; after a failure the next question tries again.
class VersionSources {
public:
    static TovVersion Local();          // The installed one, by name and code.
    static Task<TovVersion> InStore();  // By its code; the installed one, by its name, when the store does not answer.
    static Task<std::vector<VersionSuggestion>> Suggestions();

    static void Forget();  // For tests.
};

}  // namespace quillow
