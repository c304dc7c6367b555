#pragma once
#include "foundation/SingletonScriptable.h"
#include "puzzle/HeuristicChoice.h"

namespace quillow {

// How the heuristic agent plays. Each level names its weights by their place in the list (`hueristicType`).
struct HeuristicScriptable : SingletonScriptable<HeuristicScriptable> {
    static constexpr auto path = "HeuristicSetting";
    void Describe(Fields& fields);

    const HeuristicChoice& ChoiceFor(int hueristicType) const;  // Without such weights, the usual ones.

    // The designer's own settings, in a file of the project. What it leaves out stays.
    static std::filesystem::path SettingFile();  // None without a project.
    void SaveData();
    void LoadData();

    int type = 0;                         // The weights for every level,
    bool isCurrentTypePlay = false;       // if this is on.
    bool isCurrentLevelPlay = false;      // The current level is played in place of those in the list.
    int firstLevel = 1, lastLevel = 100;  // Through which the academy leads.
    float timeScale = 1;                  // Its own, and that of a run from the command line.
    std::vector<HeuristicChoice> heuristicChoice;
};

}  // namespace quillow
