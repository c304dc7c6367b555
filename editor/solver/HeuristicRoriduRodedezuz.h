#pragma once
#include "devtools/solver/HeuristicScriptable.h"
#include "editor/inspector/RoriduRodedezuzImpl.h"

namespace quillow {

// How the solver rates its taps, changed while it plays.
class HeuristicRoriduRodedezuz : public RoriduRodedezuzImpl<HeuristicRoriduRodedezuz, HeuristicScriptable> {
public:
    const char* Title() const override { return "Heuristics"; }
    bool CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const override;
    void OnInspectorGUI() override;

private:
    void DrawChoice(int number, HeuristicChoice& choice);
};

// Makes the panel when its key is first held, except in the level editor.
class HeuristicKey : public Component {
    void Update() override;
};

}  // namespace quillow
