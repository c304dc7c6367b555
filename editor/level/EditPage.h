#pragma once
#include <optional>

#include "editor/level/EditCtrl.h"
#include "editor/level/EditLevelConditions.h"
#include "engine/data/OpenFile.h"
#include "level_data/LevelFiles.h"
#include "ui/PageHandler.h"

namespace quillow {

class Label;

enum class EditDirection { DOWN, UP, LEFT, RIGHT };  // The side at which the board grows or shrinks.

// The level editor: shows the levels of a data set one by one, saves what designers make of them, and lets them play
// it. What stands in a file is only ever replaced by a whole level that the designer wants there; whatever would cost
// unsaved work asks first. One thing is done at a time.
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

    // Told when levels are no longer what the designer knows, and therefore stay.
    static constexpr const char* nothingDone =
        "그사이 파일이 바뀌어 아무것도 하지 않았습니다.\nNothing was done: the files have changed meanwhile. See what "
        "they hold now.";

    // Forgets all that this program has saved, once for each project. To be called before anything is read.
    static void DeleteStandalonePref();

    void OnClickPlay() { Do(CoPlay({})); }
    void OnClickPlayWithCallback(std::function<void(bool isSaved)> callback) { Do(CoPlay(std::move(callback))); }
    void OnClickSave() { Do(CoSaveOnly()); }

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
    bool IsSettled();
    Task<> CoSettle();

    // --- Questions
    static Task<bool> CoAsk(std::string title, std::string message, std::string yes = "응 Yes",
                            std::string no = "싫어 No");
    static Task<> CoTell(std::string title, std::string message, std::vector<std::string> faults = {});
    static Task<> CoTellFaults(std::vector<std::string> faults,  // Of a level.
                               const std::string& message = "The level has faults.");
    Task<> CoTellWhile(std::function<bool()> isTrue, Task<> telling);
    static Task<bool> CoAskToDiscard();
    Task<bool> CoMayDiscard();  // What is not saved.
    Task<bool> CoMayLeave();    // With what the panels edit.
    bool IsAllSaved() const;
    bool MayClose();
    Task<> CoQuit();
    Task<> CoDeleteTutorial(int index);
    Task<> CoAutoMission();
    Task<> CoAutoStarCount();

    // --- Showing levels
    Task<> CoEnter();
    Task<bool> CoMayMakeSet();
    Task<> CoOpenSet();
    void TellIfMissing(int number) const;
    Task<> CoLoad(int number);
    Task<> CoShowAnew();    // The level with the number that is wanted, or the last one.
    Task<> CoFollowFile();  // Shows what others wrote, unless something was made of the level since.
    void FollowLevel();
    Task<> CoShow(int index);
    Task<> CoShow(int index, OpenFile read);
    void ShowLevel(const LevelData& data);
    void ShowNothing();
    void MarkSaved();
    bool IsDamaged() const { return shown < 0 && conditions->levelLength > 0; }  // Its file was not read.

    // --- Changing files: EditPageFiles.cpp
    static std::vector<std::string> HearErrors(const std::function<void()>& work);
    Task<bool> CoWrite(std::function<bool()> change);
    OpenFile FileOf(int index) const;  // As the designer knows it.
    Task<> CoRearrange(std::vector<OpenFile> touched, std::function<bool(const LevelFiles::Check& check)> change);
    Task<bool> CoCheck(LevelData data);
    std::vector<int> FindOpen() const;
    void TakePlace(int index, OpenFile::Text known = {});
    Task<bool> CoFindPlace();  // Of the shown level.
    Task<bool> CoAskForPlace();
    Task<bool> CoMayMerge(int place);  // With the level that stands there now.
    Task<bool> CoSaveShown();
    Task<> CoSaveOnly();
    LevelData MakeFresh();
    Task<> CoNew(std::optional<int> index);  // Before that level, or behind the last.
    Task<> CoDelete(int index);
    Task<> CoChange(int index, int index2);
    Task<> CoSplit();
    Task<> CoMerge();
    Task<> CoPlay(std::function<void(bool isSaved)> callback);
    Task<bool> CoPrepareTrial();
    static Task<bool> CoCheckMissions(LevelData data);
    static Task<> CoTellSize(LevelData data);
    Task<> CoCheckOnly();
    Task<> CoCheckAll(std::string title, int first, int last);
    void CountLevels();
    Task<> CoTellLeft();  // Once, of what git has left: a gap, or a level twice.

    // --- The size of the board: EditPageSize.cpp
    void FollowSize();
    Task<> CoChangeMapLength(EditDirection side, int difference);
    void Resize(int width, int height, Point shift);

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

    std::optional<LevelFiles> files;  // Of the set being edited.
    std::string setName;
    int shown = -1;                       // The file whose level is shown. -1: none.
    LevelData fromFile;                   // As it was read.
    OpenFile file;                        // The same; also one that could not be read.
    std::string toldLeft;                 // The last one.
    std::string trouble;                  // What is missing or cannot be read,
    double troubleSince = 0;              // in real time.
    bool isWholeShown = true;             // Nothing that stands there had to be left out.
    std::string savedText;                // What was shown then.
    bool needsNoAuthor = false;           // The designer has said so, and is not asked at each save.
    LevelData played;                     // The play page refers to it.
    double nextArrow = 0, nextState = 0;  // In real time.
    Routine work, quitting;
    std::vector<Subscription> subscriptions;
};

}  // namespace quillow
