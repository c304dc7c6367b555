#pragma once
#include <map>

#include "board/DudeDadovConstant.h"
#include "editor/inspector/RoriduRodedezuzImpl.h"
#include "editor/release/EditedSettings.h"
#include "editor/release/VersioningByCSharp.h"
#include "foundation/DataRoot.h"

namespace quillow {

// The panel of those who prepare a release: data sets, the levels' binary, the version, and the numbers that all levels
// share.
class DudeDadovEnvironmentInspector : public RoriduRodedezuzImpl<DudeDadovEnvironmentInspector, DudeDadovConstant> {
public:
    static void Activate() { RoriduRodedezuzImpl::Activate(DudeDadovConstant::Instance()); }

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

    std::map<std::string, EditedSettings> edited;         // By their sections, and the unlock levels by their files.
    std::map<std::string, ItemUnlockLevel> unlockLevels;  // Of each set.
    BundleVersion version;
    std::string transferDataset;
    int autoCountStartIndex = 0, autoCountEndIndex = 0;
    bool isShowingDataset = false, isShowingUnlockedLevel = false, isShowingVersion = false, isShowingConstant = false,
         isShowingSound = false, isShowingAuthorManager = false, isShowingSuperAutoStarCount = false;
};

}  // namespace quillow
