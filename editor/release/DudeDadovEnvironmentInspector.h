#pragma once
#include <map>

#include "editor/inspector/RoriduRodedezuzImpl.h"
#include "editor/level/EditLevelConditions.h"
#include "editor/release/EditedFile.h"
#include "editor/release/VersioningByCSharp.h"

namespace quillow {

// The panel of those who prepare a release: data sets, the levels' binary, the version, and the numbers that all levels
// share.
class DudeDadovEnvironmentInspector : public RoriduRodedezuzImpl<DudeDadovEnvironmentInspector, EditLevelConditions> {
public:
    const char* Title() const override { return "Environment"; }
    int GetDirection() const override { return 1; }
    bool CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const override;
    void OnShown() override;
    void OnChangedPostfix() override;
    void OnInspectorGUI() override;
    bool IsSaved() const;
    void Discard();  // What is not saved.

private:
    void DrawDataSets();
    void DrawUnlockLevel();
    void DrawMake();
    void DrawVersion();
    void DrawTransfer();
    void DrawConstants();
    void DrawSounds();

    std::map<std::string, EditedFile> files;  // By the name of their section; unlock levels by their path.
    BundleVersion version{"1.0.19", 35};      // Without a project, as on phones.
    std::string transferDataset;
    int autoCountStartIndex = 0, autoCountEndIndex = 0;
    bool isShowingDataset = false, isShowingUnlockedLevel = false, isShowingVersion = false, isShowingConstant = false,
         isShowingSound = false, isShowingAuthorManager = false, isShowingSuperAutoStarCount = false;
};

}  // namespace quillow
