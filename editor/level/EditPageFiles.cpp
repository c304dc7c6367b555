// What changes the files of a data set, and the way to the play page and back.
#include <fmt/format.h>

#include "editor/level/EditPage.h"
#include "editor/level/LevelRules.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/SafeFile.h"
#include "foundation/Debugger.h"
#include "foundation/Define.h"
#include "foundation/MobileStorage.h"
#include "foundation/Root.h"
#include "play_page/PlayPage.h"
#include "ui/PageManager.h"

namespace quillow {

void EditPage::DeleteStandalonePref()
{
    const std::filesystem::path& project = MobileStorage::GetProjectRootPath();
    const std::filesystem::path isDone = project / "standalone_pref_delete.txt";
    // The tests run from left to right, and the marker file is written last. When it can't be
    // written nothing is deleted; else the settings would be lost again at the next start.
    if (!Define::isStandalone || project.empty() || std::filesystem::exists(isDone) || !ReplaceFile(isDone, "")) return;
    Preferences::DeleteAll();
    Preferences::Flush();
}

void EditPage::CountLevels()
{
    conditions->levelLength = files->Count();
    LogInfo(fmt::format("Total Level Count : {}", conditions->levelLength));
}

std::vector<std::string> EditPage::HearErrors(const std::function<void()>& work)
{
    std::vector<std::string> errors;
    // The hook listens until this returns, so work must finish its job at once and not in later
    // frames. Errors of other threads are skipped, as the list has no lock.
    const Subscription listening =
        EngineLog::AddHook([&errors](LogKind kind, const std::string& text, const std::string&) {
            if (kind >= LogKind::Error && Debugger::IsMainThread()) errors.push_back(text);
        });
    work();
    return errors;
}

// Tells what was logged when it fails.
Task<bool> EditPage::CoWrite(std::function<bool()> change)
{
    bool isDone = false;
    const auto errors = HearErrors([&] { isDone = change(); });
    // Counted after a failure, too, for a change may have been done in part.
    CountLevels();
    if (!isDone) co_await CoTell("저장 오류", "제대로 저장되지 않았습니다.\nNot saved.", errors);
    co_return isDone;
}

// What a level must be to be saved. New ones are empty, and need not be it yet.
Task<bool> EditPage::CoCheck(LevelData data)
{
    if (data.author.empty() &&
        !co_await CoAsk("저자 오류", "저자가 기록되지 않습니다. 그래도 실행하시겠습니까?\nIt has no author. Go on?"))
        co_return false;
    // The faults of both checks are gathered, so that one message tells them together.
    std::vector<std::string> faults = LevelRules::CheckVaild(data);
    const LevelCheck check(data, LevelCheck::Purpose::Edit);  // A size that was written may cut pieces in two.
    faults.insert(faults.end(), check.problems.begin(), check.problems.end());
    if (!faults.empty()) {
        co_await CoTell("레벨 오류", "레벨에 오류가 존재합니다.\nNot saved: the level has faults.", faults);
        co_return false;
    }
    // A size beyond the standard is told in there but doesn't stop the saving; faults of the
    // missions do.
    if (co_await CoCheckMissions(data)) co_return true;
    co_await CoTell("미션 오류", "미션에 오류가 존재합니다.\nNot saved: change the missions or the board.");
    co_return false;
}

bool EditPage::IsKnown(int index) const
{
    // The file is read and written out again before it is compared, so other spacing is no
    // difference. The stage is set just as CoShow sets it, or the texts could differ by that
    // alone. A missing file has nothing to lose and counts as known; one that reads with problems
    // does not.
    const auto text = ReadWholeFile(files->PathOf(index));
    LevelData now;
    Problems problems;
    if (text) ReadData(*text, "", now, problems);
    now.stage = index;
    return !text || (problems.empty() && WriteData(now) == shownText);
}

Task<bool> EditPage::CoSaveShown()
{
    // With 5 files, number 6 gives index 5, a new file behind the last, and number 9 gives 5 as
    // well.
    const int index = std::clamp(conditions->levelIndex - 1, 0, files->Count());  // Never behind a gap.
    // Taken once, before the questions, so that what is checked is also what is written.
    const LevelData data = GetLevel();
    if (!co_await CoCheck(data)) co_return false;
    if (!IsKnown(index) &&
        !co_await CoAsk("레벨 저장",
                        "그사이 파일이 바뀌었거나 여기 보이지 않는 내용이 있습니다. 바꿀까요?\nThe file has changed "
                        "since, or holds more than is seen here. Replace it?"))
        co_return false;
    if (!co_await CoWrite([&] { return files->Write(index, data) && files->MakeSet(); })) co_return false;
    // Reads the file back, which gives IsSaved and IsKnown their new texts to compare with.
    co_await CoShow(index + 1);
    co_return true;
}

Task<> EditPage::CoSaveOnly()
{
    co_await CoSaveShown();
}

// An empty level, before the one that stands there.
Task<> EditPage::CoNew(int index)
{
    if (index < 0 || !co_await CoMayDiscard()) co_return;
    // GetLevel reads from the editor, so this must be emptied first. When the write fails,
    // levelIndex still has the old number, and CoShow brings that level back.
    ShowNothing();
    const LevelData fresh = GetLevel();
    if (co_await CoWrite([&] { return files->MakeSet() && files->Insert(index, fresh); }))
        conditions->levelIndex = index + 1;
    co_await CoShow(conditions->levelIndex);
}

Task<> EditPage::CoDelete(int index)
{
    if (index < 0 || index >= conditions->levelLength) co_return;
    const char* const other = IsKnown(index) ? "" : "The file has changed since, or holds more than is seen here. ";
    // CoWrite counts anew, so after level 8 of 8 is deleted, CoShow goes to 7.
    if (co_await CoAsk("레벨 삭제", fmt::format("삭제하면 복구 안되는데 삭제할꺼야?\n{}Delete level {} for good?",
                                                other, index + 1)) &&
        co_await CoWrite([&] { return files->Delete(index); }))
        co_await CoShow(conditions->levelIndex);
}

Task<> EditPage::CoChange(int index, int index2)
{
    if (index < 0 || index2 < 0) co_return;
    if (index == index2)
        co_return co_await CoTell("레벨 체인지",
                                  "같은 레벨은 변경할 수 없습니다..\nChoose another level to swap with.");
    const std::string question =
        fmt::format("레벨을 서로 바꾸겠습니까?\nSwap levels {} and {}?", index + 1, index2 + 1);
    // A swap ends with reading a level from its file, which would wipe unsaved work; hence the
    // second question.
    if (!co_await CoAsk("레벨 체인지", question) || !co_await CoMayDiscard()) co_return;
    LogInfo("OnChangeLevel");
    if (co_await CoWrite([&] { return files->Swap(index, index2); })) co_await CoShow(index + 1);
}

Task<> EditPage::CoSplit()
{
    if (!co_await CoAsk("레벨 Split",
                        "레벨 Split을 하게 되면 현재 작업중인 데이터가 삭제됩니다?\nReplace the levels by those of the "
                        "levelData.txt beside them?") ||
        !co_await CoMayDiscard())
        co_return;
    if (co_await CoWrite([&] { return files->Split(); })) co_await CoShow(conditions->levelIndex);
}

Task<> EditPage::CoMerge()
{
    // Takes the files as they are: the open level stays on the screen, and what is unsaved in it
    // is not merged.
    co_await CoWrite([&] { return files->Merge(); });
}

Task<> EditPage::CoPlay(std::function<void(bool isSaved)> callback)
{
    const bool isSaved = co_await CoPrepareTrial();
    // Called on failure, too, and before the page changes: leaving the page stops work, in which
    // this task runs.
    if (callback) callback(isSaved);
    if (isSaved) PageManager::ChangeImmediate("PlayPage", LevelTrial{GetNode().name});
}

// Saves the level first, so that it is tried as it then stands in its file.
Task<bool> EditPage::CoPrepareTrial()
{
    // GetLevel has dropped the slots of type NONE, and all_of is true for an empty list, so a
    // level with no mission at all ends here as well.
    const auto missions = conditions->GetLevel().missionInfo;
    if (std::ranges::all_of(missions, [](const MissionInfo& mission) { return mission.type == 0; })) {
        co_await CoTell("미션버그", "아무 미션이 없으므로 Play할 수 없습니다.\nA level needs a mission.");
        co_return false;
    }
    DataRoot* data = Root::Data();
    if (!data || !co_await CoSaveShown()) co_return false;
    // CoSaveShown has read the file back into level, cells included. The copy is a member because
    // currentLevel keeps its address after this task has ended.
    played = level;
    played.key = "EditPage.played";
    // Replaces the whole record, so whatever else an earlier trial left in it returns to its
    // defaults.
    played.Record() = {.isClear = !conditions->playTutorialInEditor};  // Who has cleared a level is not taught.
    data->currentLevel = &played;
    data->gamedata.Record().carrotLevel = conditions->crownLevel;
    co_return true;
}

// --- Checks

Task<> EditPage::CoTellSize(LevelData data)
{
    if (LevelRules::IsBeyondStandard(data))
        co_await CoTell("맵버그", "맵의 기준치를 초과하는 레벨입니다.\nLarger than phones show well.");
}

Task<bool> EditPage::CoCheckMissions(LevelData data)
{
    co_await CoTellSize(data);
    const auto faults = LevelRules::LevelCheckMission(data);
    if (!faults.empty())
        co_await CoTell("미션버그", "미션버그\nThe missions ask for more than the board gives.", faults);
    co_return faults.empty();
}

Task<> EditPage::CoCheckOnly()
{
    co_await CoCheckMissions(GetLevel());
}

// Names the levels with faults; what these are stands in the log.
Task<> EditPage::CoCheckAll(std::string title, Check* check, int first, int last)
{
    std::string failed;
    // The range is cut to what exists: 1 to 9999 in a set of 12 checks 1 to 12.
    for (int number = std::max(first, 1); number <= std::min(last, conditions->levelLength); ++number) {
        LevelData data;
        const bool isRead = files->Read(number - 1, data);
        if (check == LevelRules::CheckFinished) co_await CoTellSize(data);
        const std::vector<std::string> faults = check(data);
        for (const std::string& fault : faults) LogWarning(fmt::format("level {}: {}", number, fault));
        // A file that can't be read is named even when the check finds no fault in the data.
        if (!isRead || !faults.empty()) failed += fmt::format(", {}", number);
        // One level a frame lets the window go on drawing during a long check.
        co_await NextFrame(realTime);
    }
    co_await CoTell(title, failed);
}

}  // namespace quillow
