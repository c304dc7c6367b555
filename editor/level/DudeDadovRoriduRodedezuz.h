#pragma once

#include "editor/inspector/RoriduRodedezuzImpl.h"
#include "editor/level/EditLevelConditions.h"

namespace quillow {

// The level panel: all of a level that is not painted, and what can be done with the levels of the set.
class DudeDadovRoriduRodedezuz : public RoriduRodedezuzImpl<DudeDadovRoriduRodedezuz, EditLevelConditions> {
public:
    const char* Title() const override { return "Level"; }
    bool CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const override;
    void OnChangedPostfix() override;
    void OnInspectorGUI() override;

    static void DrawSplitLine(const char* color = "#00FF11");  // Between the parts of designers' panels.

private:
    void DrawLevels();
    void DrawTutorial();
    void DrawStep(TutorialModel& step);
    void DrawSpawns();
    void DrawMissions();
    void DrawChecks();
    void DrawScenes();

    int changeNumber = 1;  // The level to swap with.
    bool isShowingTutorial = false;
};

}  // namespace quillow
