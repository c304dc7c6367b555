// What changes the files of a data set, and the way to the play page and back.
#include <fcntl.h>
#include <fmt/ranges.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "editor/level/EditPage.h"
#include "editor/level/LevelMerge.h"
#include "editor/level/LevelRules.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/SafeFile.h"
#include "foundation/DateTime.h"
#include "foundation/Debugger.h"
#include "foundation/Define.h"
#include "foundation/MobileStorage.h"
#include "foundation/Root.h"
#include "meta/MessageSystem.h"
#include "play_page/PlayPage.h"
#include "ui/PageManager.h"

namespace quillow {
namespace {

constexpr double frameSeconds = 0.05;  // That a check of many levels may take at once.

// Its name and where it lies, which fits into a message.
std::string PlaceOf(const std::filesystem::path& file)
{
    const auto sets = MobileStorage::GetBasePath().parent_path();
    return file.filename().string() + " in " +
           file.parent_path().lexically_relative(sets.parent_path()).generic_string();
}

// So that a designer tells one level from another.
std::string Summary(const LevelData& level)
{
    std::string missions;
    for (const MissionInfo& mission : level.missionInfo)
        if (mission.missionType != MissionType::NONE)
            missions += fmt::format(", {} {}", mission.missionCount, LevelCheck::NameOf(mission));
    return fmt::format("{}, {} x {}, {} moves{}", level.author.empty() ? "no author" : level.author, level.width,
                       level.height, level.touchLimit, missions);
}

// Git leaves files that it doesn't know out of a stash or a commit of all changes, and after "Add" the last level is in
// one. So it learns of each new file and what is saved there, and forgets it when it goes before a commit. Where there
// is no git, nothing happens.
void TellGit(const LevelFiles& files, int before, int now)
{
    std::vector<std::string> words{"git", "-C", files.PathOf(0).parent_path().string()};
    if (now == before)
        words.insert(words.end(), {"update-index", "--again", "."});
    else
        words.insert(words.end(), {now > before ? "add" : "reset", "--"});
    for (int i = std::min(before, now); i < std::max(before, now); ++i) words.push_back(files.PathOf(i).string());
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    posix_spawn_file_actions_t silent;
    posix_spawn_file_actions_init(&silent);
    for (const int output : {STDOUT_FILENO, STDERR_FILENO})
        posix_spawn_file_actions_addopen(&silent, output, "/dev/null", O_WRONLY, 0);
    pid_t git = 0;
    if (posix_spawnp(&git, "git", &silent, nullptr, arguments.data(), environ) == 0) waitpid(git, nullptr, 0);
    posix_spawn_file_actions_destroy(&silent);
}

}  // namespace

void EditPage::DeleteStandalonePref()
{
    const std::filesystem::path& project = MobileStorage::GetProjectRootPath();
    const std::filesystem::path isDone = project / "standalone_pref_delete.txt";
    if (!Define::isStandalone || project.empty() || std::filesystem::exists(isDone) || !ReplaceFile(isDone, "")) return;
    Preferences::DeleteAll();
    Preferences::Flush();
}

void EditPage::CountLevels()
{
    conditions->levelLength = files->Count();
    LogInfo(fmt::format("Total Level Count : {}", conditions->levelLength));
}

Task<> EditPage::CoTellLeft()
{
    const std::string leftOut = files->LeftByGit();
    if (std::exchange(toldLeft, leftOut) != leftOut && !leftOut.empty())
        co_await CoTellWhile([=, this] { return files->LeftByGit() == leftOut; }, CoTell("레벨 폴더", leftOut));
}

OpenFile EditPage::FileOf(int index) const
{
    if (index == shown) return file;
    return OpenFile(files->PathOf(index)).Now();
}

std::vector<std::string> EditPage::HearErrors(const std::function<void()>& work)
{
    std::vector<std::string> errors;
    const Subscription listening = Debugger::OnLocalLog([&errors](LogLevel level, const std::string& text) {
        if (level >= LogLevel::Error && Debugger::IsMainThread()) errors.push_back(text);
    });
    work();
    return errors;
}

// Tells what was logged when it fails.
Task<bool> EditPage::CoWrite(std::function<bool()> change)
{
    bool isDone = false;
    const int before = files->Count();
    const auto errors = HearErrors([&] { isDone = change(); });
    TellGit(*files, before, files->Count());
    CountLevels();
    if (!isDone) co_await CoTell("저장 오류", "제대로 저장되지 않았습니다.\nNot saved.", errors);
    co_return isDone;
}

// Moves, deletes or replaces levels as long as those that it touches are what the designer knows.
Task<> EditPage::CoRearrange(std::vector<OpenFile> touched, std::function<bool(const LevelFiles::Check& check)> change)
{
    bool isKnown = true;
    const auto check = [&] { return isKnown = std::ranges::none_of(touched, &OpenFile::HasChanged); };
    if (!co_await CoWrite([&] { return change(check) || !isKnown; })) co_return;
    if (!isKnown) {
        co_await CoTell("레벨 변경됨", nothingDone);
        if (!co_await CoMayDiscard()) co_return;
    }
    co_await CoShowAnew();
}

// What a level must be to be saved. New ones are empty, and need not be it yet.
Task<bool> EditPage::CoCheck(LevelData data)
{
    if (data.author.empty() && !needsNoAuthor) {
        needsNoAuthor =
            co_await CoAsk("저자 오류", "저자가 기록되지 않습니다. 그래도 실행하시겠습니까?\nIt has no author. Go on?");
        if (!needsNoAuthor) co_return false;
    }
    std::vector<std::string> faults;
    if (const LevelData& asked = conditions->level; data.width != asked.width || data.height != asked.height)
        faults.push_back(
            fmt::format("{} x {} cells: a side has 1 to {}", asked.width, asked.height, LevelCheck::maxSide));
    const LevelCheck check(data, LevelCheck::Purpose::Edit);  // A size that was written may cut pieces in two.
    faults.insert(faults.end(), check.problems.begin(), check.problems.end());
    const auto invalid = LevelRules::CheckVaild(data);
    faults.insert(faults.end(), invalid.begin(), invalid.end());
    if (!faults.empty()) {
        co_await CoTellFaults(faults, "Not saved: the level has faults.");
        co_return false;
    }
    if (co_await CoCheckMissions(data)) co_return true;
    co_await CoTell("미션 오류", "미션에 오류가 존재합니다.\nNot saved: change the missions or the board.");
    co_return false;
}

// Where the level that is open now stands. A merge may have made two versions of it: then its own.
std::vector<int> EditPage::FindOpen() const
{
    const std::vector<int> version = files->Find(LevelFiles::IdOfVersion(file.Known().value_or("")));
    return version.empty() ? files->Find(LevelFiles::IdOf(fromFile)) : version;
}

void EditPage::TakePlace(int index, OpenFile::Text known)
{
    shown = index;
    conditions->levelIndex = index + 1;
    file = OpenFile(files->PathOf(index), std::move(known));
}

// Others have moved, changed or deleted the level since it was read.
Task<bool> EditPage::CoAskForPlace()
{
    const std::string id = LevelFiles::IdOf(fromFile);
    const std::vector<int> places = FindOpen();
    // Of several copies it is the one that was read, or else the nearest.
    const auto isOther = [this, known = LevelFiles::WithoutPlace(file.Known())](int index) {
        const OpenFile copy = OpenFile(files->PathOf(index)).Now();
        return std::pair(LevelFiles::WithoutPlace(copy.Known()) != known, std::abs(index - shown));
    };
    std::optional<int> place;
    if (!places.empty()) place = *std::ranges::min_element(places, {}, isOther);
    const bool isBroken = !LevelFiles::WithoutPlace(OpenFile(files->PathOf(shown)).Now().Known());
    if (!place && shown < files->Count() && (id.empty() || isBroken)) place = shown;
    if (place) {
        if (co_await CoMayMerge(*place)) co_return true;
        if (!co_await CoAsk("새 레벨", "새 레벨로 저장할까요?\nSave yours as a new level, behind the last one?"))
            co_return false;
        LevelFiles::GiveNewId(conditions->level);
    }
    TakePlace(files->Count());  // Others may have changed it before the answer.
    co_return true;
}

// Asks before something of others is lost.
Task<bool> EditPage::CoMayMerge(int place)
{
    const OpenFile now = OpenFile(files->PathOf(place)).Now();
    LevelData theirs;
    Problems problems;
    if (!ReadData(now.Known().value_or(""), now.Path().filename().string(), theirs, problems)) {
        co_await CoTellFaults(
            problems, fmt::format("Others have changed level {}: it cannot be read, and stays as it is.", place + 1));
        co_return false;
    }
    if (LevelFiles::WithoutPlace(now.Known()) == LevelFiles::WithoutPlace(file.Known())) {
        TakePlace(place, now.Known());
        co_return true;
    }
    LevelMerge merge(fromFile, GetLevel(), theirs);
    if (merge.replaced.empty() && !merge.kept.empty())
        MessageSystem::ShowMessage(
            fmt::format("Others have changed this level, too. Kept: {}.", fmt::join(merge.kept, ", ")));
    if (!merge.replaced.empty() &&
        !co_await CoAsk("레벨 변경됨",
                        fmt::format("그사이 {0}번 레벨이 바뀌었습니다. 그래도 저장할까요?\nLevel {0} was changed by "
                                    "others:\n{1}\nReplace their {2} by yours?\n{3}",
                                    place + 1, Summary(theirs), fmt::join(merge.replaced, ", "), Summary(GetLevel()))))
        co_return false;
    if (now.HasChanged()) co_return true;  // The answer was for what is there no more.
    co_await CoShow(place, now);
    merge.level.stage = place;
    ShowLevel(merge.level);
    co_return co_await CoCheck(GetLevel());
}

// False: the shown level is not to be saved now.
Task<bool> EditPage::CoFindPlace()
{
    if (shown < 0) TakePlace(0);
    if (shown > files->Count() && !file.HasChanged()) {
        std::optional<int> place;
        if (!co_await CoWrite([&] { return (place = files->CloseGaps(shown)).has_value(); })) co_return false;
        TakePlace(*place, file.Known());
    }
    while (file.HasChanged())
        if (!co_await CoAskForPlace()) co_return false;
    if (!isWholeShown && file.Known())
        isWholeShown =
            co_await CoAsk("레벨 저장",
                           "파일에 여기 보이지 않는 내용이 있습니다. 저장하면 사라집니다. 저장할까요?\nThe file "
                           "holds more than is seen here, which will be lost. Save?");
    co_return isWholeShown || !file.Known();
}

// Of a set without levels the first one is shown before it has a file. A damaged file is left alone.
Task<bool> EditPage::CoSaveShown()
{
    if (IsSaved() && file.HasChanged()) {
        co_await CoFollowFile();  // Nobody wants to save what he has not seen.
        co_return false;
    }
    if (IsDamaged()) {
        co_await CoTellFaults({"Not saved: this file cannot be read, and stays as it is.",
                               files->PathOf(conditions->levelIndex - 1).string()});
        co_return false;
    }
    const int before = shown;
    LevelData data;
    bool isKnown = false, isMoved = false;
    const auto check = [&] { return isKnown = !file.HasChanged(); };
    if (!co_await CoCheck(GetLevel())) co_return false;
    while (!isKnown) {
        if (!co_await CoFindPlace()) co_return false;
        data = GetLevel();
        isMoved = shown != before || !file.Known();
        if (files->NameCopy(shown)) LevelFiles::GiveNewId(data);
        if (!co_await CoWrite([&] { return (files->Write(shown, data, check) && files->MakeSet()) || !isKnown; }))
            co_return false;
    }
    const int index = shown;
    fromFile = data;  // The same level is shown again, with what a smaller board has lost.
    fromFile.stage = index;
    co_await CoShow(index);
    if (isMoved)
        MessageSystem::ShowMessage(fmt::format("Saved as level {}{}.", index + 1,
                                               index + 1 == conditions->levelLength ? ", the last one" : ""));
    co_return shown == index;
}

Task<> EditPage::CoSaveOnly()
{
    co_await CoSaveShown();
}

// As a new one begins. What is open stays.
LevelData EditPage::MakeFresh()
{
    const LevelData open = GetLevel();
    conditions->Init();
    editCtrl->Init(conditions->level.width, conditions->level.height);
    LevelData fresh = GetLevel();
    if (shown >= 0)
        ShowLevel(open);
    else
        ShowNothing();
    return fresh;
}

Task<> EditPage::CoNew(std::optional<int> index)
{
    if (index.value_or(0) < 0) co_return;
    std::vector<OpenFile> next;
    if (index) next.push_back(FileOf(*index));
    if (!co_await CoMayDiscard()) co_return;
    co_await CoRearrange(next, [=, this, fresh = MakeFresh()](const auto& check) {
        if (!files->MakeSet() || (index && !files->Insert(*index, fresh, check))) return false;
        const std::optional<int> place = index ? index : files->Add(fresh);
        if (place) conditions->levelIndex = *place + 1;
        return place.has_value();
    });
}

Task<> EditPage::CoDelete(int index)
{
    const OpenFile level = FileOf(index);
    if (!level.Known()) co_return MessageSystem::ShowMessage("There is no level to delete.");
    const std::string question =
        fmt::format("삭제하면 복구 안되는데 삭제할꺼야?\nDelete level {} for good?", index + 1);
    if (!co_await CoAsk("레벨 삭제", question)) co_return;
    co_await CoRearrange({level}, [=, this](const auto& check) { return files->Delete(index, check); });
}

Task<> EditPage::CoChange(int index, int index2)
{
    if (index < 0 || index2 < 0) co_return;
    if (index == index2)
        co_return co_await CoTell("레벨 체인지",
                                  "같은 레벨은 변경할 수 없습니다..\nChoose another level to swap with.");
    const std::vector touched{FileOf(index), FileOf(index2)};
    const std::string question =
        fmt::format("레벨을 서로 바꾸겠습니까?\nSwap levels {} and {}?", index + 1, index2 + 1);
    if (!co_await CoAsk("레벨 체인지", question) || !co_await CoMayDiscard()) co_return;
    LogInfo("OnChangeLevel");
    co_await CoRearrange(touched, [=, this](const auto& check) { return files->Swap(index, index2, check); });
}

Task<> EditPage::CoSplit()
{
    std::vector<OpenFile> all;
    for (int i = 0; i <= conditions->levelLength; ++i) all.push_back(FileOf(i));  // With the place behind the last.
    const std::string question = fmt::format(
        "레벨 Split을 하게 되면 현재 작업중인 데이터가 삭제됩니다?\nReplace the levels by those of {}?\nWhat they "
        "hold now will be lost. Levels behind its last one stay.",
        PlaceOf(files->SplitPath()));
    if (!co_await CoAsk("레벨 Split", question) || !co_await CoMayDiscard()) co_return;
    co_await CoRearrange(all, [this](const auto& check) { return files->Split(check); });
}

Task<> EditPage::CoMerge()
{
    if (co_await CoWrite([&] { return files->Merge(); }))
        MessageSystem::ShowMessage("All saved levels are merged: " + PlaceOf(files->MergedPath()) + ".");
    toldLeft.clear();  // What it has left out is told again.
}

Task<> EditPage::CoPlay(std::function<void(bool isSaved)> callback)
{
    const bool isSaved = co_await CoPrepareTrial();
    if (callback) callback(isSaved);
    if (isSaved) PageManager::ChangeImmediate("PlayPage", LevelTrial{GetNode().name});
}

// Saves the level first, so that it is tried as it then stands in its file.
Task<bool> EditPage::CoPrepareTrial()
{
    const auto missions = conditions->GetLevel().missionInfo;
    if (std::ranges::all_of(missions, [](const MissionInfo& mission) { return mission.type == 0; })) {
        co_await CoTell("미션버그", "아무 미션이 없으므로 Play할 수 없습니다.\nA level needs a mission.");
        co_return false;
    }
    DataRoot* data = Root::Data();
    if (!data || !co_await CoSaveShown()) co_return false;
    if (const auto faults = LevelRules::FindFaults(fromFile); !faults.empty())
        co_await CoTellFaults(faults, "It is saved and played, but has faults.");
    played = fromFile;
    played.key = "EditPage.played";
    played.Record() = {.isClear = !conditions->playTutorialInEditor};  // Who has cleared a level is not taught.
    data->currentLevel = &played;
    data->gamedata.Record().carrotLevel = conditions->crownLevel;
    co_return true;
}

Task<bool> EditPage::CoCheckMissions(LevelData data)
{
    co_await CoTellSize(data);
    const auto faults = LevelRules::LevelCheckMission(data);
    if (!faults.empty())
        co_await CoTell("미션버그", "미션버그\nThe missions ask for more than the board gives.", faults);
    co_return faults.empty();
}

Task<> EditPage::CoTellSize(LevelData data)
{
    if (LevelRules::IsBeyondStandard(data))
        co_await CoTell("맵버그", "맵의 기준치를 초과하는 레벨입니다.\nLarger than phones show well.");
}

Task<> EditPage::CoCheckOnly()
{
    const LevelData data = GetLevel();
    co_await CoTellSize(data);
    const auto faults = LevelRules::FindFaults(data);
    co_await CoTell("미션버그", faults.empty() ? "오류가 없습니다.\nNo fault." : "미션버그\nThe level has faults.",
                    faults);
}

// Names the levels with faults; what these are stands in the log.
Task<> EditPage::CoCheckAll(std::string title, int first, int last)
{
    std::string failed;
    double begun = DeviceClock::SinceStart();
    first = std::max(first, 1);
    last = std::min(last, conditions->levelLength);
    for (int number = first; number <= last; ++number) {
        LevelData data;
        std::vector<std::string> faults;
        const bool isRead = files->Read(number - 1, data);
        data.stage = number - 1;
        if (isRead)
            faults = LevelRules::FindFaults(data);
        else
            faults.push_back(fmt::format("level {}: not read", number));
        for (const std::string& fault : faults) LogWarning(fault);
        if (!faults.empty()) failed += fmt::format(", {}", number);
        if (DeviceClock::SinceStart() < begun + frameSeconds) continue;
        co_await NextFrame(realTime);
        begun = DeviceClock::SinceStart();
    }
    const std::string sound = first > last ? "No level was checked: see \"Start Level\" and \"End Level\"."
                                           : fmt::format("The saved levels {} to {} have no fault.", first, last);
    co_await CoTell(title, failed, {failed.empty() ? sound : "These levels have faults: the log tells which."});
}

}  // namespace quillow
