#pragma once
#include <map>

#include "board/DudeDadovConstant.h"
#include "editor/inspector/RoriduRodedezuzImpl.h"
#include "editor/release/VersioningByCSharp.h"
#include "foundation/DataRoot.h"

namespace quillow {

class LevelFiles;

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
    struct UnlockLevels {
        std::optional<ItemUnlockLevel> read, edited;  // None: the file cannot be read.
    };

    // The settings that it edits, as they last were in their files.
    struct SavedTexts {
        std::string constants, dataSets, sounds;
    };

    void BeginDataSets();
    void DrawDataSets();
    void DrawUnlockLevel();
    template <class T>
    static bool SaveSettings(T& settings, std::string& savedText);
    static bool SaveUnlockLevel(const LevelFiles& files, UnlockLevels& levels);
    void DrawMake();
    void DrawVersion();
    void DrawTransfer();
    void DrawConstants();
    void DrawSounds();

    std::map<std::string, UnlockLevels> unlockLevels;  // Of each set. What is not saved outlives the panel's closing.
    std::string unlockFile;                            // The set and the text that were looked up last.
    BundleVersion version{"1.0.19", 35}, savedVersion = version;  // Without a project, as on phones.
    std::string transferDataset;
    int autoCountStartIndex = 0, autoCountEndIndex = 0;
    bool isShowingDataset = false, isShowingUnlockedLevel = false, isShowingVersion = false, isShowingConstant = false,
         isShowingSound = false, isShowingAuthorManager = false, isShowingSuperAutoStarCount = false;
    std::optional<SavedTexts> savedTexts;  // None: it was never shown.
};

}  // namespace quillow
