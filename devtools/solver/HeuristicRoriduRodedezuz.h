#pragma once
#include "devtools/solver/HeuristicScriptable.h"
#include "editor/inspector/RoriduRodedezuzImpl.h"

namespace quillow {

// How the solver rates its taps, changed while it plays.
class HeuristicRoriduRodedezuz : public RoriduRodedezuzImpl<HeuristicRoriduRodedezuz, HeuristicScriptable> {
public:
    static void Start();  // Called once at start: from then on its key opens it, except in the level editor.

    const char* Title() const override { return "Heuristics"; }
    bool CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const override;
    void OnInspectorGUI() override;

private:
    void DrawChoice(int number, HeuristicChoice& choice);
};

}  // namespace quillow
