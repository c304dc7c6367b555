// How a level comes onto the screen, and what is made of it there.
#include <fmt/format.h>

#include <algorithm>

#include "editor/level/DudeDadovRoriduRodedezuz.h"
#include "editor/level/EditPage.h"
#include "editor/level/LevelRules.h"
#include "engine/ui/Label.h"
#include "foundation/MobileStorage.h"
#include "shell/DataSetLoader.h"

namespace quillow {
namespace {

constexpr int warnedWidth = 12, warnedHeight = 10;  // Phones show less well what is larger.

// Levels are compared as the text they would be written as, so a difference that WriteData leaves
// out is no change.
std::string TextOf(LevelData level)
{
    return WriteData(level);
}

}  // namespace

// A name without a folder may be a slip.
Task<bool> EditPage::CoMayMakeSet()
{
    const std::string name = MobileStorage::GetPostfix();
    // With an error code, exists doesn't throw: a folder that can't be looked at counts as missing
    // and leads to the question.
    std::error_code error;
    if (name == DataSetLoader::MASTER_NAME || std::filesystem::exists(MobileStorage::GetBasePath(), error))
        co_return true;
    co_return co_await CoAsk("데이터 세트",
                             fmt::format("{} 세트가 없습니다. 만들까요?\nThere is no set {}. Make it?", name, name));
}

// That of the tools' name for it. The old one stays when its level is not saved and shall not be lost.
Task<> EditPage::CoOpenSet()
{
    const std::filesystem::path folder = MobileStorage::GetBasePath();
    if (folder == setFolder) co_return;
    if (!co_await CoMayMakeSet() || !co_await CoMayDiscard()) {
        // The name goes back to the set that is open, so the call below finds the same folder and
        // returns. Before a set was open it goes to MASTER_NAME, which CoMayMakeSet passes without
        // a question.
        DudeDadovRoriduRodedezuz::Instance().SetPostfix(setFolder.empty() ? DataSetLoader::MASTER_NAME
                                                                          : setFolder.filename().string());
        co_return co_await CoOpenSet();
    }
    // The first set keeps the number that OnWillEnter was given; a later one starts at 1.
    if (!setFolder.empty()) conditions->levelIndex = 1;
    setFolder = folder;
    setText->text = folder.filename().string();
    const auto errors = HearErrors([&] {
        files.emplace(folder);
        files->TellLeftOut();
    });
    CountLevels();
    co_await CoShow(conditions->levelIndex);
    if (!errors.empty()) co_await CoTell("레벨 폴더", "", errors);
    // A set without levels gets its first one here. CoShow has left an empty editor that counts as
    // saved, so CoNew has nothing to ask.
    if (conditions->levelLength > 0)
        files->ReadOrMakeUnlockLevel();  // The data build needs it.
    else
        co_await CoNew(0);
}

Task<> EditPage::CoLoad(int number)
{
    const bool isThere = number >= 1 && number <= conditions->levelLength;
    if (isThere && co_await CoMayDiscard()) co_await CoShow(number);
}

Task<> EditPage::CoShow(int number)
{
    // Number 9 in a set of 7 gives 7. For an empty set the inner max keeps the bounds in order,
    // and the number is 1.
    conditions->levelIndex = std::clamp(number, 1, std::max(conditions->levelLength, 1));
    if (conditions->levelLength == 0) co_return ShowNothing();
    const int index = conditions->levelIndex - 1;
    const auto errors = HearErrors([&] { files->Read(index, level); });
    level.stage = index;
    ShowLevel();
    // The order counts: this text is taken before InitFull fills a new board, the other after it.
    // IsKnown compares the file with the first and IsSaved the editor with the second, so the
    // filling alone is neither a changed file nor unsaved work.
    shownText = TextOf(GetLevel());
    if (editCtrl->IsNewLevel()) editCtrl->InitFull();
    savedText = TextOf(GetLevel());
    if (!errors.empty()) co_await CoTell("레벨 오류", "", errors);
}

void EditPage::ShowLevel()
{
    const LevelCheck check(level, LevelCheck::Purpose::Edit);
    conditions->Show(level);
    // The check may give another size than the file, and the panel must agree with the board.
    conditions->level.width = check.width;
    conditions->level.height = check.height;
    editCtrl->LevelLoad(check);
}

void EditPage::ShowNothing()
{
    conditions->Init();
    editCtrl->Init(conditions->level.width, conditions->level.height);
    shownText = savedText = TextOf(GetLevel());
}

LevelData EditPage::GetLevel() const
{
    LevelData data = conditions->GetLevel();
    // Designers may type any number here, so the size is bounded before GetCells uses it.
    data.width = std::clamp(data.width, 0, LevelCheck::maxSide);
    data.height = std::clamp(data.height, 0, LevelCheck::maxSide);
    editCtrl->GetCells(data);
    return data;
}

bool EditPage::IsSaved() const
{
    return TextOf(GetLevel()) == savedText;
}

void EditPage::AutoMission()
{
    const std::vector<MissionInfo> found = LevelRules::AutoMission(GetLevel());
    auto& missions = conditions->level.missionInfo;
    missions.assign(found.begin(), found.end());
    // Back to four slots: two missions found are followed by two empty ones.
    missions.resize(EditLevelConditions::missionCount);
}

void EditPage::AutoStarCount()
{
    // Show has made room for three, and copy doesn't let the list grow.
    std::ranges::copy(LevelRules::AutoStarCount(GetLevel()), conditions->level.starCondition.begin());
}

// --- The size of the board

Task<> EditPage::CoChangeMapLength(EditDirection side, int difference)
{
    const bool isWidth = side == EditDirection::LEFT || side == EditDirection::RIGHT;
    const int width = editCtrl->Grid().width + (isWidth ? difference : 0);
    const int height = editCtrl->Grid().height + (isWidth ? 0 : difference);
    if (std::min(width, height) < 1 || std::max(width, height) > LevelCheck::maxSide) co_return;
    // With the cells put in as they were read, just the other fields are compared. Edited cells
    // survive the resizing, but these fields go back to what was read, hence the question.
    LevelData edited = conditions->GetLevel();
    edited.layerInfo = level.layerInfo;
    edited.blockInfo = level.blockInfo;
    if (TextOf(edited) != TextOf(level) && !co_await CoMayDiscard()) co_return;
    if ((width == warnedWidth || height == warnedHeight) &&
        !co_await CoAsk(
            "맵오류",
            "맵의 크기가 기준치를 초과합니다. 그래도 실행하시겠습니까?\nLarger than phones show well. Go on?"))
        co_return;
    // Only these two sides move the cells.
    OnChangeMapLength(width, height,
                      {side == EditDirection::LEFT ? difference : 0, side == EditDirection::DOWN ? difference : 0});
}

// All but the cells is then again as it was read.
void EditPage::OnChangeMapLength(int width, int height, Point shift)
{
    level.width = width;
    level.height = height;
    // The cells come from the board and not from the file. A column more at the left gives a shift
    // of 1, so column 0 becomes column 1; a column less gives -1, and column 0 falls off.
    editCtrl->GetCells(level, shift);
    // Leaves shownText and savedText alone, so the new size counts as not saved.
    ShowLevel();
}

}  // namespace quillow
