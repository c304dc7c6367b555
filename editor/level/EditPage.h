#pragma once
#include <filesystem>
#include <optional>

#include "editor/level/EditCtrl.h"
#include "editor/level/EditLevelConditions.h"
#include "level_data/LevelFiles.h"
#include "ui/PageHandler.h"

namespace quillow {

class Label;

enum class EditDirection { DOWN, UP, LEFT, RIGHT };  // The side at which the board grows or shrinks.

// The level editor: shows the levels of a data set one by one, saves what designers make of them, and lets them play
// it. Whatever would cost unsaved work asks first. One thing is done at a time.
class EditPage : public PageHandler {
public:
    void Describe(Fields& fields) override;
    void OnWillEnter(const ScreenValue& param) override;  // With the number of a level, or none: the one left last.
    void OnWillLeave() override;
    void OnEscape() override;

    bool IsBusy() const { return work.IsRunning(); }  // Also while it waits for an answer.
    bool IsSaved() const;                             // Nothing was made of the level since it was read or saved.
    LevelData GetLevel() const;
    EditLevelConditions& Conditions() const { return *conditions; }

    // Forgets all that this program has saved, once for each project. To be called before anything is read.
    static void DeleteStandalonePref();

    void OnClickPlay() { Do(CoPlay({})); }
    void OnClickPlayWithCallback(std::function<void(bool isSaved)> callback) { Do(CoPlay(std::move(callback))); }

private:
    void Enabled() override;
    void Disabled() override;
    void Update() override;
    void LateUpdate() override;
    void OnKeys();
    void OnArrows();
    void FitMiddle();
    void FitBoard();
    void ShowState();
    void Do(Task<> task);  // Unless something else is being done.
    Task<> CoAfterWriting(Task<> task);

    // --- Questions
    static Task<bool> CoAsk(std::string title, std::string message, std::string yes = "응 Yes",
                            std::string no = "싫어 No");
    static Task<> CoTell(std::string title, std::string message, std::vector<std::string> faults = {});
    Task<bool> CoMayDiscard();  // What is not saved.
    Task<bool> CoMayLeave();    // With what the panels edit.
    Task<> CoQuit();

    Task<> CoEnter();

    // --- The shown level: EditPageLevel.cpp
    Task<bool> CoMayMakeSet();
    Task<> CoOpenSet();
    Task<> CoLoad(int number);
    Task<> CoShow(int number);  // The last one when there are fewer.
    void ShowLevel();
    void ShowNothing();
    void AutoMission();
    void AutoStarCount();
    Task<> CoChangeMapLength(EditDirection side, int difference);
    void OnChangeMapLength(int width, int height, Point shift);

    // --- Changing files: EditPageFiles.cpp
    static std::vector<std::string> HearErrors(const std::function<void()>& work);
    Task<bool> CoWrite(std::function<bool()> change);
    Task<bool> CoCheck(LevelData data);
    Task<bool> CoSaveShown();
    Task<> CoSaveOnly();
    Task<> CoNew(int index);
    Task<> CoDelete(int index);
    Task<> CoChange(int index, int index2);
    Task<> CoSplit();
    Task<> CoMerge();
    Task<> CoPlay(std::function<void(bool isSaved)> callback);
    Task<bool> CoPrepareTrial();
    static Task<> CoTellSize(LevelData data);  // When it is too large.
    static Task<bool> CoCheckMissions(LevelData data);
    Task<> CoCheckOnly();
    using Check = std::vector<std::string>(const LevelData& level);
    Task<> CoCheckAll(std::string title, Check* check, int first, int last);
    void CountLevels();
    bool IsKnown(int index) const;  // That file holds what was shown of the open level, and nothing else.

    EditLevelConditions* conditions = nullptr;
    EditCtrl* editCtrl = nullptr;
    Node* middle = nullptr;     // What is between the palette and the level panel,
    Node* boardRoom = nullptr;  // and in it the place for the board.
    Node* boardArea = nullptr;
    Node* ui = nullptr;
    Label* levelText = nullptr;
    Label* setText = nullptr;
    Label* stateText = nullptr;
    Label* drawText = nullptr;

    std::filesystem::path setFolder;  // Of the set being edited.
    std::optional<LevelFiles> files;
    LevelData level;                      // As it was read.
    std::string shownText, savedText;     // What was shown of it, without and with the blocks that fill an empty board.
    LevelData played;                     // The play page refers to it.
    double nextArrow = 0, nextState = 0;  // In real time.
    Routine work;
    std::vector<Subscription> subscriptions;
};

}  // namespace quillow
