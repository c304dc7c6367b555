#include "editor/level/EditPage.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <ranges>

#include "board/BlockTypes.h"
#include "editor/inspector/LogConsole.h"
#include "editor/inspector/RoriduRodedezuzBridge.h"
#include "editor/level/DudeDadovRoriduRodedezuz.h"
#include "editor/level/LevelRules.h"
#include "editor/release/DudeDadovEnvironmentInspector.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/window/Window.h"
#include "foundation/Define.h"
#include "foundation/MobileStorage.h"
#include "foundation/NativeInterface.h"
#include "foundation/Root.h"
#include "foundation/TaskManager.h"
#include "meta/MessageSystem.h"
#include "play_page/LevelProgress.h"
#include "shell/DataSetLoader.h"
#include "ui/PageManager.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

const Registered<EditPage> registered("EditPage");

constexpr double holdSeconds = 0.4, repeatSeconds = 0.1;  // Until a key that is held acts again, and from then on.
constexpr double stateSeconds = 0.2;
constexpr double pullSeconds = 5;  // For which git may leave a file out, on a slow disk.
constexpr Color calm{1, 1, 1}, notice{0.93f, 0.83f, 0.42f};
constexpr float rim = 0.6f;  // Around the board, both sides together, in cells.

// Phones and upright screens have no room for both: there the level panel covers the page.
bool IsPanelBesidePage()
{
    return Define::isStandalone && Screen::size.x > Screen::size.y;
}

std::string TextOf(LevelData level)
{
    return WriteData(level);
}

}  // namespace

void EditPage::Describe(Fields& fields)
{
    fields("conditions", conditions);
    fields("editCtrl", editCtrl);
    fields("middle", middle);
    fields("boardRoom", boardRoom);
    fields("boardArea", boardArea);
    fields("ui", ui);
    fields("levelText", levelText);
    fields("setText", setText);
    fields("stateText", stateText);
    fields("drawText", drawText);
    fields.Action("OnClickPlay", [this] { OnClickPlay(); });
    fields.Action("OnClickSave", [this] { OnClickSave(); });
    fields.Action("OnClickDraw", [this] { editCtrl->isDraw = !editCtrl->isDraw; });
    fields.Action("OnClickPoints", [this] { editCtrl->ShowPoint(); });
}

void EditPage::Enabled()
{
    Window::mayClose = [page = Handle(this)] { return !page || page->MayClose(); };
    EditLevelConditions& asked = *conditions;
    subscriptions = {
        asked.onLevelLoad.Subscribe([this](int number) { Do(CoLoad(number)); }),
        asked.onNew.Subscribe([this] { Do(CoNew({})); }),
        asked.onAdd.Subscribe([this](int number) { Do(CoNew(number - 1)); }),
        asked.onSaveLevel.Subscribe([this] { OnClickSave(); }),
        asked.onDeleteLevel.Subscribe([this](int number) { Do(CoDelete(number - 1)); }),
        asked.onDeleteTutorial.Subscribe([this](int number) { Do(CoDeleteTutorial(number - 1)); }),
        asked.onChangeLevel.Subscribe([this](int a, int b) { Do(CoChange(a - 1, b - 1)); }),
        asked.onSplit.Subscribe([this] { Do(CoSplit()); }),
        asked.onMerge.Subscribe([this] { Do(CoMerge()); }),
        asked.onAutoMission.Subscribe([this] { Do(CoAutoMission()); }),
        asked.onAutoStarCount.Subscribe([this] { Do(CoAutoStarCount()); }),
        asked.onLevelCheckMission.Subscribe([this] { Do(CoCheckOnly()); }),
        asked.onAllLevelCheckMission.Subscribe(
            [this](int first, int last) { Do(CoCheckAll("미션버그", first, last)); }),
        asked.onCheckVaild.Subscribe([this] { Do(CoCheckAll("레벨 오류", 1, conditions->levelLength)); }),
        asked.onChangedPostfix.Subscribe([this] { Do(CoOpenSet()); }),
    };
}

void EditPage::Disabled()
{
    subscriptions.clear();
}

// Also while a level is tried: the panel "Environment" keeps what was not saved.
bool EditPage::MayClose()
{
    if (!Input::Writer() && IsAllSaved()) return true;
    Input::StopTyping();
    if (IsRunning())
        Do(CoQuit());
    else if (!quitting.IsRunning())
        quitting = TaskManager::StartRoutine(CoQuit());
    return false;
}

Task<> EditPage::CoQuit()
{
    co_await NextFrame(realTime);  // The panels have yet to take what was written.
    if (co_await CoMayLeave()) GameLoop::RequestQuit();
}

void EditPage::OnWillEnter(const ScreenValue& param)
{
    conditions->levelIndex = param.Or(conditions->levelIndex);
    setName.clear();
    DudeDadovEnvironmentInspector::Activate();
    DudeDadovRoriduRodedezuz::Activate(*conditions);
    if (IsPanelBesidePage()) DudeDadovRoriduRodedezuz::Instance().Open();
    ShowNothing();
    LevelProgress::GoOn();  // The level that was tried is none of the game's.
    Do(CoEnter());
}

Task<> EditPage::CoEnter()
{
    if (files) FollowLevel();  // While it was tried.
    const int wanted = conditions->levelIndex;
    co_await CoOpenSet();
    TellIfMissing(wanted);
}

void EditPage::TellIfMissing(int number) const
{
    if (number > conditions->levelLength) MessageSystem::ShowMessage(fmt::format("There is no level {}.", number));
}

void EditPage::OnWillLeave()
{
    work.Stop();
    DudeDadovRoriduRodedezuz::Instance().Close();
    DudeDadovRoriduRodedezuz::Deactive();
    DudeDadovEnvironmentInspector::Instance().Close();
    DudeDadovEnvironmentInspector::Deactive();
    editCtrl->Init(editCtrl->Grid().width, editCtrl->Grid().height);
    MarkSaved();
}

void EditPage::OnEscape()
{
    if (Dropdown::CloseAny()) return;
    const auto leave = [](EditPage* page) -> Task<> {
        if (co_await page->CoMayLeave()) PageManager::Change("MainPage");
    };
    Do(leave(this));
}

void EditPage::Do(Task<> task)
{
    if (!IsBusy())
        work = StartRoutine(CoAfterWriting(std::move(task)));
    else if (!IsSettled())
        MessageSystem::ShowMessage("The level files are changing. Ask again when they are ready.");
}

// A click may end a line and ask for something at once: the panel then has yet to take what was written. Whoever writes
// on after that is in another line.
Task<> EditPage::CoAfterWriting(Task<> task)
{
    if (Input::Writer()) {
        co_await NextFrame(endOfFrame);
        co_await NextFrame(realTime);
    }
    co_await CoSettle();
    co_await task;
    co_await CoOpenSet();  // Its name may have been written meanwhile.
}

// Git writes file after file: what is missing or broken counts only once it stays so.
bool EditPage::IsSettled()
{
    if (!files) return true;
    std::string now = files->LeftByGit();
    if (file.HasChanged() && !LevelFiles::WithoutPlace(file.Now().Known())) now += file.Path().string();
    if (std::exchange(trouble, now) != now) troubleSince = realTime.Now();
    return now.empty() || realTime.Now() >= troubleSince + pullSeconds;
}

Task<> EditPage::CoSettle()
{
    while (!IsSettled()) co_await Seconds(stateSeconds, realTime);
}

Task<bool> EditPage::CoAsk(std::string title, std::string message, std::string yes, std::string no)
{
    while (Device::Get().PendingQuestion()) co_await NextFrame(realTime);  // It would be dropped.
    const Answer<bool> answer;
    NativeInterface::ShowAlert(title, message, yes, no, [answer](bool isYes) { answer.Give(isYes); });
    co_return co_await answer.Wait();
}

Task<> EditPage::CoTell(std::string title, std::string message, std::vector<std::string> faults)
{
    LogConsole::told = faults;
    if (!message.empty() && !faults.empty()) message += "\n";
    message += LogConsole::FirstOf(faults);
    for (const std::string& fault : faults | std::views::drop(LogConsole::mostLines)) LogWarning(fault);
    co_await CoAsk(std::move(title), std::move(message), "닫기 Close", "");
}

Task<> EditPage::CoTellFaults(std::vector<std::string> faults, const std::string& message)
{
    return CoTell("레벨 오류", "레벨에 오류가 존재합니다.\n" + message, std::move(faults));
}

// What is true no more goes by itself.
Task<> EditPage::CoTellWhile(std::function<bool()> isTrue, Task<> telling)
{
    while (Device::Get().PendingQuestion()) co_await NextFrame(realTime);  // Of others, which stays.
    const Routine told = StartRoutine(std::move(telling));
    while (told.IsRunning()) {
        if (!isTrue()) PopupManager::CloseByName("QuestionBox", true);
        co_await Seconds(stateSeconds, realTime);
    }
}

Task<bool> EditPage::CoAskToDiscard()
{
    return CoAsk("저장되지 않은 레벨",
                 "저장하지 않은 내용이 사라집니다. 계속할까요?\nWhat is not saved will be lost. Go on?");
}

Task<bool> EditPage::CoMayDiscard()
{
    co_return IsSaved() || co_await CoAskToDiscard();
}

Task<bool> EditPage::CoMayLeave()
{
    if (!co_await CoMayDiscard()) co_return false;
    if (DudeDadovEnvironmentInspector::Instance().IsSaved()) co_return true;
    const bool isLost = co_await CoAsk(
        "저장되지 않은 설정",
        "저장하지 않은 설정이 사라집니다. 계속할까요?\nWhat is not saved in the panel \"Environment\" will "
        "be lost. Go on?");
    if (isLost) DudeDadovEnvironmentInspector::Instance().Discard();
    co_return isLost;
}

LevelData EditPage::GetLevel() const
{
    LevelData data = conditions->GetLevel();
    data.width = std::clamp(data.width, 0, LevelCheck::maxSide);
    data.height = std::clamp(data.height, 0, LevelCheck::maxSide);
    editCtrl->GetCells(data);
    return data;
}

bool EditPage::IsSaved() const
{
    return TextOf(GetLevel()) == savedText;
}

bool EditPage::IsAllSaved() const
{
    return IsSaved() && DudeDadovEnvironmentInspector::Instance().IsSaved();
}

// Much is written in a step, and nothing brings it back alone.
Task<> EditPage::CoDeleteTutorial(int index)
{
    const std::string question =
        fmt::format("{}번째 튜토리얼을 삭제할까요?\nDelete step {} of the tutorial?", index + 1, index + 1);
    auto& steps = conditions->level.tutorial;
    if (co_await CoAsk("튜토리얼 삭제", question) && index < int(steps.size())) steps.erase(steps.begin() + index);
}

Task<> EditPage::CoAutoMission()
{
    const std::vector<MissionInfo> wanted = LevelRules::AutoMission(GetLevel());
    if (!conditions->GetLevel().missionInfo.empty() &&
        !co_await CoAsk("자동 미션", "미션을 바꿀까요?\nReplace the missions by what stands on the board?"))
        co_return;
    auto& missions = conditions->level.missionInfo;
    missions.assign(wanted.begin(), wanted.end());
    missions.resize(EditLevelConditions::missionCount);
    if (wanted.size() <= missions.size()) co_return;
    std::vector<std::string> others;
    for (const MissionInfo& mission : wanted | std::views::drop(missions.size()))
        others.push_back(LevelCheck::NameOf(mission));
    co_await CoTell("자동 미션",
                    fmt::format("미션은 {0}개까지입니다.\nA level has {0} missions at most. Left out: {1}.",
                                missions.size(), fmt::join(others, ", ")));
}

Task<> EditPage::CoAutoStarCount()
{
    const std::vector<int> stars = LevelRules::AutoStarCount(GetLevel());
    if (stars.front() < 1)
        co_return co_await CoTell("미션버그",
                                  "별은 미션 점수로 정합니다.\nStars count what missions bring: the level "
                                  "needs a mission first.");
    std::ranges::copy(stars, conditions->level.starCondition.begin());
}

// --- Showing levels

// A name without a folder may be a slip.
Task<bool> EditPage::CoMayMakeSet()
{
    const std::string name = MobileStorage::GetPostfix();
    if (name == DataSetLoader::MASTER_NAME || LevelFiles(MobileStorage::GetBasePath()).IsSet()) co_return true;
    co_return co_await CoAsk("데이터 세트",
                             fmt::format("{} 세트가 없습니다. 만들까요?\nThere is no set {}. Make it?", name, name));
}

// That of the tools' name for it. The old one stays when its level is not saved and shall not be lost.
Task<> EditPage::CoOpenSet()
{
    if (setName == MobileStorage::GetPostfix()) co_return;
    if (!co_await CoMayDiscard() || !co_await CoMayMakeSet())
        DudeDadovRoriduRodedezuz::Instance().SetPostfix(setName.empty() ? DataSetLoader::MASTER_NAME : setName);
    if (setName == MobileStorage::GetPostfix()) co_return;
    setName = MobileStorage::GetPostfix();
    setText->text = setName;
    const auto errors = HearErrors([this] { files.emplace(MobileStorage::GetBasePath()); });
    co_await CoSettle();
    CountLevels();
    if (conditions->levelLength > 0) files->ReadOrMakeUnlockLevel();  // The data build needs it.
    co_await CoShowAnew();
    if (!errors.empty()) co_await CoTell("레벨 폴더", "", errors);
    toldLeft.clear();
    co_await CoTellLeft();
    if (files->Count() == 0) co_await CoNew({});
}

Task<> EditPage::CoShowAnew()
{
    ShowNothing();
    file = OpenFile(files->PathOf(0));  // Others may bring it.
    if (conditions->levelLength > 0)
        co_await CoShow(std::clamp(conditions->levelIndex, 1, conditions->levelLength) - 1);
}

Task<> EditPage::CoFollowFile()
{
    if (!IsSaved() || !file.HasChanged()) co_return;
    CountLevels();
    FollowLevel();
    co_await CoShowAnew();
}

// Others may have moved the one that was shown.
void EditPage::FollowLevel()
{
    const int place = conditions->levelIndex - 1;
    const std::string id = LevelFiles::IdOf(fromFile);
    if (id.empty() || fromFile.stage != place) return;
    const std::vector<int> places = FindOpen();
    const OpenFile now = OpenFile(files->PathOf(place)).Now();
    const bool isBroken = now.Known() && !LevelFiles::WithoutPlace(now.Known());
    if (std::ranges::count(places, place) || (places.empty() && isBroken)) return;
    if (!places.empty()) conditions->levelIndex = places.front() + 1;
    MessageSystem::ShowMessage(places.empty()
                                   ? "The level that was open is gone. This is another one."
                                   : fmt::format("Level {} is level {} now.", place + 1, conditions->levelIndex));
}

// One that is shown already keeps what was made of it.
Task<> EditPage::CoLoad(int number)
{
    const bool isThere = number >= 1 && number <= conditions->levelLength && number - 1 != shown;
    if (isThere && co_await CoMayDiscard()) {
        CountLevels();  // Others may have deleted it before the answer.
        TellIfMissing(number);
        conditions->levelIndex = number;
        co_return co_await CoShowAnew();
    }
    if (shown >= 0) conditions->levelIndex = shown + 1;
}

Task<> EditPage::CoShow(int index)
{
    return CoShow(index, OpenFile(files->PathOf(index)).Now());
}

Task<> EditPage::CoShow(int index, OpenFile read)
{
    conditions->levelIndex = index + 1;
    file = std::move(read);
    const auto& text = file.Known();
    Problems problems;
    LevelData data;
    const std::string name = file.Path().filename().string();
    if (!text) problems.push_back("There is no file " + name);
    if (!text || !ReadData(*text, name, data, problems)) {
        ShowNothing();  // So that nothing replaces what is left of it.
        co_return co_await CoTellWhile([this] { return !file.HasChanged(); }, CoTellFaults(problems));
    }
    data.stage = index;
    if (index != fromFile.stage || TextOf(data) != TextOf(fromFile)) editCtrl->KeepLost({});  // Of another level.
    fromFile = data;
    shown = index;
    ShowLevel(data);
    MarkSaved();
    std::vector<std::string> faults = LevelCheck(data, LevelCheck::Purpose::Edit).problems;
    const size_t missions = GetLevel().missionInfo.size();
    if (std::ranges::any_of(data.missionInfo | std::views::drop(missions),
                            [](const MissionInfo& mission) { return mission.missionType != MissionType::NONE; }))
        faults.push_back(fmt::format("missionInfo: only the first {} count", missions));
    const auto cells = size_t(editCtrl->Grid().width * editCtrl->Grid().height);
    for (const auto& [name, all, room] :
         {std::tuple("rate", data.rate.size(), conditions->level.rate.size()),
          {"starCondition", data.starCondition.size(), conditions->level.starCondition.size()},
          {"layerInfo", data.layerInfo.size(), cells},
          {"blockInfo", data.blockInfo.size(), cells}})
        if (all > room) faults.push_back(fmt::format("{}: only the first {} count", name, room));
    isWholeShown = faults.empty();
    if (!isWholeShown) co_await CoTellFaults(faults);
}

void EditPage::ShowLevel(const LevelData& data)
{
    const LevelCheck check(data, LevelCheck::Purpose::Edit);
    conditions->Show(data);
    conditions->level.width = check.width;
    conditions->level.height = check.height;
    editCtrl->LevelLoad(check);
    if (editCtrl->IsNewLevel()) editCtrl->InitFull();
}

void EditPage::ShowNothing()
{
    shown = -1;
    isWholeShown = true;
    conditions->Init();
    editCtrl->Init(conditions->level.width, conditions->level.height);
    MarkSaved();
}

void EditPage::MarkSaved()
{
    savedText = TextOf(GetLevel());
}

// --- Every frame

void EditPage::Update()
{
    if (IsBusy() || Input::Writer() || Dropdown::IsAnyOpen() || LogConsole::IsShowing() ||
        !DudeDadovRoriduRodedezuz::IsEnableUpdate() || !DudeDadovEnvironmentInspector::IsEnableUpdate())
        return;
    FollowSize();
    OnKeys();
    OnArrows();
}

void EditPage::OnKeys()
{
    const auto isUsed = [](Key key) { return Input::StateOf(key).isHeld || Input::StateOf(key).wentUp; };
    if (isUsed(Key::LeftControl) || isUsed(Key::RightControl)) return;  // Other programs save with it, and undo.
    const auto wentDown = [](Key key) { return Input::StateOf(key).wentDown; };
    if (wentDown(Key::A)) return OnClickPlay();
    if (wentDown(Key::Z)) return Do(CoLoad(conditions->levelIndex - 1));
    if (wentDown(Key::X)) return Do(CoLoad(conditions->levelIndex + 1));
    if (wentDown(Key::H)) editCtrl->InitChangeDepth();
    if (wentDown(Key::P)) editCtrl->ShowPoint();
    if (wentDown(Key::S)) ui->SetActive(!ui->IsActiveSelf());
}

// With a shift key held they resize the board: the left one adds to that side, the right one takes away. Without, they
// move it.
void EditPage::OnArrows()
{
    struct Arrow {
        Key key;
        EditDirection side;
        Vector2 way;  // The board goes the other way, so that what lies there comes into view.
    };
    constexpr Arrow arrows[] = {{Key::Down, EditDirection::DOWN, {0, 1}},
                                {Key::Up, EditDirection::UP, {0, -1}},
                                {Key::Left, EditDirection::LEFT, {1, 0}},
                                {Key::Right, EditDirection::RIGHT, {-1, 0}}};
    const auto arrow = std::ranges::find_if(arrows, [](const Arrow& a) { return Input::StateOf(a.key).isHeld; });
    if (arrow == std::end(arrows)) return;
    const bool isNew = Input::StateOf(arrow->key).wentDown;
    if (!isNew && realTime.Now() < nextArrow) return;
    nextArrow = realTime.Now() + (isNew ? holdSeconds : repeatSeconds);
    const bool adds = Input::StateOf(Key::LeftShift).isHeld, takes = Input::StateOf(Key::RightShift).isHeld;
    if (adds == takes) return editCtrl->Move(arrow->way);
    Do(CoChangeMapLength(arrow->side, adds ? 1 : -1));
}

void EditPage::LateUpdate()
{
    FitMiddle();
    FitBoard();
    ShowState();
}

// Up to where the level panel stands, or soon will; else above the button that opens it.
void EditPage::FitMiddle()
{
    const Node& canvas = *middle->Parent();
    const auto sizeOf = [&](const Node& node) {
        return node.Rect()->Size() * (node.World().right.x / canvas.World().right.x);
    };
    const auto& panel = DudeDadovRoriduRodedezuz::Instance();
    const bool isBeside = panel.IsShowing() && IsPanelBesidePage();
    const float taken = isBeside ? sizeOf(*panel.Bridge().rtfmDirection).x : 0;
    const float below = isBeside ? 0 : sizeOf(*panel.Bridge().btnShow).y;
    RectTransform& rect = *middle->Rect();
    const float left = rect.AnchoredPosition().x;
    rect.SetSizeDelta({canvas.Rect()->Size().x - left - taken, -below});
    rect.SetAnchoredPosition({left, below / 2});
}

// All of it, in the room that is left for it.
void EditPage::FitBoard()
{
    const BlockGrid& grid = editCtrl->Grid();
    const Vector2 size = boardRoom->Rect()->Size();
    const float unit = boardRoom->World().right.x;
    const float scale = std::min(size.x / (float(grid.width) + rim), size.y / (float(grid.height) + rim)) * unit;
    boardArea->SetLocalScale({scale, scale, 1});
    boardArea->SetPosition({boardRoom->Position().XY(), boardArea->Position().z});
}

void EditPage::ShowState()
{
    if (realTime.Now() < nextState) return;
    nextState = realTime.Now() + stateSeconds;
    const bool isSettled = IsSettled();
    if (shown >= 0 && isSettled) conditions->levelLength = files->Count();  // Others may add some.
    levelText->text = shown < 0 ? "-" : fmt::format("{} / {}", shown + 1, conditions->levelLength);
    const bool isSaved = IsSaved();
    const bool isDamaged = IsDamaged();
    stateText->text = !isSettled ? "Waiting..." : isDamaged ? "Damaged" : isSaved ? "Saved" : "Not saved";
    stateText->color = isSettled && isSaved && !isDamaged ? calm : notice;
    if (files && isSettled && !Input::Writer()) {
        if (isSaved && file.HasChanged()) Do(CoFollowFile());
        if (files->LeftByGit() != toldLeft) Do(CoTellLeft());
    }
    drawText->text = editCtrl->isDraw ? "Draw" : "Erase";
    drawText->color = editCtrl->isDraw ? calm : notice;
}

}  // namespace quillow
