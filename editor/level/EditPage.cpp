/*
 * Runs the page of the level editor: turns clicks, keys and the events of the shared
 * EditLevelConditions into tasks, and fits the board to the screen. Do starts a task when none is
 * running, and work holds it through its questions, so two tasks don't mix. Enabled and Disabled
 * set who decides on closing the window and whether the events are heard. Update reads the keys;
 * LateUpdate then lays out the page and shows the state.
 */
#include "editor/level/EditPage.h"

#include <fmt/format.h>

#include <algorithm>
#include <ranges>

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
#include "play_page/LevelProgress.h"
#include "ui/PageManager.h"

namespace quillow {
namespace {

const Registered<EditPage> registered("EditPage");

constexpr double arrowSeconds = 0.1;  // After which an arrow that is held acts again.
constexpr double stateSeconds = 0.2;
constexpr Color calm{1, 1, 1}, notice{0.93f, 0.83f, 0.42f};
constexpr float rim = 0.6f;  // Around the board, both sides together, in cells.
constexpr const char* settingsTitle = "저장되지 않은 설정";
constexpr const char* settingsQuestion =
    "저장하지 않은 설정이 사라집니다. 계속할까요?\nWhat is not saved in the panel \"Environment\" will be lost. Go on?";

// Phones and upright screens have no room for both: there the level panel covers the page.
bool IsPanelBesidePage()
{
    return Define::isStandalone && Screen::size.x > Screen::size.y;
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
    fields.Action("OnClickSave", [this] { Do(CoSaveOnly()); });
    fields.Action("OnClickDraw", [this] { editCtrl->isDraw = !editCtrl->isDraw; });
    fields.Action("OnClickPoints", [this] { editCtrl->ShowPoint(); });
}

void EditPage::Enabled()
{
    // Returning false keeps the window open, and CoQuit asks in its own time. A line that is still
    // being typed leads there even when nothing else is unsaved, for its text has yet to be
    // compared. While another task runs, Do drops CoQuit and the window just stays.
    Window::mayClose = [this] {
        if (!Input::Writer() && IsSaved() && DudeDadovEnvironmentInspector::Instance().IsSaved()) return true;
        Input::StopTyping();
        Do(CoQuit());
        return false;
    };
    // Designers count from 1 and the tasks that change files from 0, hence the - 1: number 5 is
    // index 4. For CoNew, levelLength is the index behind the last. CoLoad and CoCheckAll take
    // numbers as they are. The two Auto calls go past Do, as they ask nothing and write no file.
    EditLevelConditions& asked = *conditions;
    subscriptions = {
        asked.onLevelLoad.Subscribe([this](int number) { Do(CoLoad(number)); }),
        asked.onNew.Subscribe([this] { Do(CoNew(conditions->levelLength)); }),
        asked.onAdd.Subscribe([this](int number) { Do(CoNew(number - 1)); }),
        asked.onSaveLevel.Subscribe([this] { Do(CoSaveOnly()); }),
        asked.onDeleteLevel.Subscribe([this](int number) { Do(CoDelete(number - 1)); }),
        asked.onChangeLevel.Subscribe([this](int a, int b) { Do(CoChange(a - 1, b - 1)); }),
        asked.onSplit.Subscribe([this] { Do(CoSplit()); }),
        asked.onMerge.Subscribe([this] { Do(CoMerge()); }),
        asked.onAutoMission.Subscribe([this] { AutoMission(); }),
        asked.onAutoStarCount.Subscribe([this] { AutoStarCount(); }),
        asked.onLevelCheckMission.Subscribe([this] { Do(CoCheckOnly()); }),
        asked.onAllLevelCheckMission.Subscribe(
            [this](int first, int last) { Do(CoCheckAll("미션버그", LevelRules::CheckFinished, first, last)); }),
        asked.onCheckVaild.Subscribe(
            [this] { Do(CoCheckAll("레벨 오류", LevelRules::CheckVaild, 1, conditions->levelLength)); }),
        asked.onChangedPostfix.Subscribe([this] { Do(CoOpenSet()); }),
    };
}

void EditPage::Disabled()
{
    // The panel "Environment" keeps what is not saved while a level is tried.
    Window::mayClose = [] {
        if (DudeDadovEnvironmentInspector::Instance().IsSaved()) return true;
        NativeInterface::ShowAlert(settingsTitle, settingsQuestion, "응 Yes", "싫어 No", [](bool isYes) {
            if (isYes) GameLoop::RequestQuit();
        });
        return false;
    };
    // Otherwise the shared conditions would go on calling a page that is not shown.
    subscriptions.clear();
}

Task<> EditPage::CoQuit()
{
    co_await NextFrame(realTime);  // The panels have yet to take what was written.
    if (co_await CoMayLeave()) GameLoop::RequestQuit();
}

void EditPage::OnWillEnter(const ScreenValue& param)
{
    conditions->levelIndex = param.Or(conditions->levelIndex);
    DudeDadovEnvironmentInspector::Activate(*conditions);
    DudeDadovRoriduRodedezuz::Activate(*conditions);
    if (IsPanelBesidePage()) DudeDadovRoriduRodedezuz::Instance().Open();
    // An empty level counts as saved, so CoOpenSet finds no level to ask about when CoEnter opens
    // a set.
    ShowNothing();
    LevelProgress::GoOn();  // The level that was tried is none of the game's.
    Do(CoEnter());
}

Task<> EditPage::CoEnter()
{
    const std::filesystem::path last = setFolder;
    co_await CoOpenSet();
    if (setFolder != last) co_return;  // Its level is shown.
    // The set is the same as before. Its files are counted anew, and CoShow brings back a number
    // past the end.
    CountLevels();
    co_await CoShow(conditions->levelIndex);
}

void EditPage::OnWillLeave()
{
    // Comes first: a task still waiting would go on without its panels, and while it ran, Do would
    // drop the CoEnter of the next visit.
    work.Stop();
    DudeDadovRoriduRodedezuz::Instance().Close();
    DudeDadovRoriduRodedezuz::Deactive();
    DudeDadovEnvironmentInspector::Instance().Close();
    DudeDadovEnvironmentInspector::Deactive();
    editCtrl->Init(editCtrl->Grid().width, editCtrl->Grid().height);
}

void EditPage::OnEscape()
{
    if (Dropdown::CloseAny()) return;
    // The page is a parameter and not a capture: a coroutine doesn't keep the captures of its
    // lambda alive, and this lambda is gone when OnEscape returns.
    const auto leave = [](EditPage* page) -> Task<> {
        if (co_await page->CoMayLeave()) PageManager::Change("MainPage");
    };
    Do(leave(this));
}

void EditPage::Do(Task<> task)
{
    // A task that comes while another runs is dropped, not queued.
    if (!IsBusy()) work = StartRoutine(CoAfterWriting(std::move(task)));
}

// A click may end a line and ask for something at once: the panel then has yet to take what was written. Whoever writes
// on after that is in another line. A set that is named meanwhile is opened next.
Task<> EditPage::CoAfterWriting(Task<> task)
{
    if (Input::Writer()) {
        co_await NextFrame(endOfFrame);
        co_await NextFrame(realTime);
    }
    co_await task;
    // onChangedPostfix goes through Do, so a set named during the task was dropped there. When the
    // folder is unchanged this returns at once.
    co_await CoOpenSet();
}

Task<bool> EditPage::CoAsk(std::string title, std::string message, std::string yes, std::string no)
{
    while (Device::Get().PendingQuestion()) co_await NextFrame(realTime);  // It would be dropped.
    // The callback keeps a copy of it, for the answer may come many frames later.
    const Answer<bool> answer;
    NativeInterface::ShowAlert(title, message, yes, no, [answer](bool isYes) { answer.Give(isYes); });
    co_return co_await answer.Wait();
}

Task<> EditPage::CoTell(std::string title, std::string message, std::vector<std::string> faults)
{
    LogConsole::told = faults;
    if (!message.empty() && !faults.empty()) message += "\n";
    message += LogConsole::FirstOf(faults);
    // Faults beyond the first mostLines are written to the log; three more than that give three
    // warnings.
    for (const std::string& fault : faults | std::views::drop(LogConsole::mostLines)) LogWarning(fault);
    co_await CoAsk(std::move(title), std::move(message), "닫기 Close", "");
}

Task<bool> EditPage::CoMayDiscard()
{
    co_return IsSaved() ||
        co_await CoAsk("저장되지 않은 레벨",
                       "저장하지 않은 내용이 사라집니다. 계속할까요?\nWhat is not saved will be lost. Go on?");
}

Task<bool> EditPage::CoMayLeave()
{
    if (!co_await CoMayDiscard()) co_return false;
    if (DudeDadovEnvironmentInspector::Instance().IsSaved()) co_return true;
    // Asked after the level, so a no to the first question leaves the settings as they are. They
    // are discarded on a yes to this one.
    const bool isLost = co_await CoAsk(settingsTitle, settingsQuestion);
    if (isLost) DudeDadovEnvironmentInspector::Instance().Discard();
    co_return isLost;
}

// --- Every frame

void EditPage::Update()
{
    // While a line is being typed, A and Z are letters and not commands; while a question waits,
    // Do would drop what a key starts.
    if (IsBusy() || Input::Writer() || Dropdown::IsAnyOpen() || LogConsole::IsShowing() ||
        !DudeDadovRoriduRodedezuz::IsEnableUpdate() || !DudeDadovEnvironmentInspector::IsEnableUpdate())
        return;
    OnKeys();
    OnArrows();
}

void EditPage::OnKeys()
{
    const auto wentDown = [](Key key) { return Input::StateOf(key).wentDown; };
    // A, Z and X start a task and end the keys of this frame, while H, P and S may act together. Z
    // on level 1 asks for number 0, which CoLoad ignores.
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
    // When several are held, the first in the table wins: Down before Up, Left and Right.
    const auto arrow = std::ranges::find_if(arrows, [](const Arrow& a) { return Input::StateOf(a.key).isHeld; });
    if (arrow == std::end(arrows) || realTime.Now() < nextArrow) return;
    // A held arrow acts at most ten times a second. Letting go doesn't reset this, so quick taps
    // are no faster.
    nextArrow = realTime.Now() + arrowSeconds;
    const bool adds = Input::StateOf(Key::LeftShift).isHeld, takes = Input::StateOf(Key::RightShift).isHeld;
    // Equal when neither shift key is held, or both are.
    if (adds == takes) return editCtrl->Move(arrow->way);
    Do(CoChangeMapLength(arrow->side, adds ? 1 : -1));
}

void EditPage::LateUpdate()
{
    // The room for the board lies in middle, so middle gets its size before FitBoard measures.
    FitMiddle();
    FitBoard();
    ShowState();
}

// Up to where the level panel stands, or soon will; else above the button that opens it.
void EditPage::FitMiddle()
{
    const Node& canvas = *middle->Parent();
    const auto sizeOf = [&](const Node& node) {
        // The ratio of the world scales turns the node's own units into those of the canvas: 300
        // wide at twice the canvas's scale takes 600.
        return node.Rect()->Size() * (node.World().right.x / canvas.World().right.x);
    };
    const auto& panel = DudeDadovRoriduRodedezuz::Instance();
    const bool isBeside = panel.IsShowing() && IsPanelBesidePage();
    // The panel takes width or its button takes height, not both.
    const float taken = isBeside ? sizeOf(*panel.Bridge().rtfmDirection).x : 0;
    const float below = isBeside ? 0 : sizeOf(*panel.Bridge().btnShow).y;
    RectTransform& rect = *middle->Rect();
    const float left = rect.AnchoredPosition().x;
    // A canvas 1000 wide, with left at 200 and a panel of 300, leaves 500. The height is a
    // difference to the span of the anchors: with below at 80 the rect is 80 shorter, and lifting
    // a centred rect by 40 keeps its upper edge in place and frees the 80 underneath.
    rect.SetSizeDelta({canvas.Rect()->Size().x - left - taken, -below});
    rect.SetAnchoredPosition({left, below / 2});
}

// All of it, in the room that is left for it.
void EditPage::FitBoard()
{
    const BlockGrid& grid = editCtrl->Grid();
    const Vector2 size = boardRoom->Rect()->Size();
    const float unit = boardRoom->World().right.x;
    // The tighter direction decides. A room of 960 by 960 and a grid of 9 by 11 give 960 / 9.6 =
    // 100 and 960 / 11.6 = about 82.8, so a cell gets 82.8 units of the room, times unit for the
    // world.
    const float scale = std::min(size.x / (float(grid.width) + rim), size.y / (float(grid.height) + rim)) * unit;
    boardArea->SetLocalScale({scale, scale, 1});
    boardArea->SetPosition({boardRoom->Position().XY(), boardArea->Position().z});
}

void EditPage::ShowState()
{
    // IsSaved writes the whole level out as text to compare it, which is much for each frame, so
    // this runs about five times a second.
    if (realTime.Now() < nextState) return;
    nextState = realTime.Now() + stateSeconds;
    levelText->text = fmt::format("{} / {}", conditions->levelIndex, conditions->levelLength);
    const bool isSaved = IsSaved();
    stateText->text = isSaved ? "Saved" : "Not saved";
    stateText->color = isSaved ? calm : notice;
    drawText->text = editCtrl->isDraw ? "Draw" : "Erase";
    drawText->color = editCtrl->isDraw ? calm : notice;
}

}  // namespace quillow
