/*
 * Drives the level editor from a script by opening it at a level and drawing with its palette.
 * `edit` sets the project folder, changes the page and waits until IsReady holds; `paint` needs
 * that page open and then works through Input, as real presses do. Cells and their pixels come
 * from the helpers of the board commands.
 */
#include "scripting/EditorCommands.h"

#include <filesystem>
#include <ostream>

#include "editor/inspector/RoriduRodedezuzBridge.h"
#include "editor/level/DudeDadovRoriduRodedezuz.h"
#include "editor/level/EditPage.h"
#include "editor/level/EditPalette.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "foundation/MobileStorage.h"
#include "play_page/LevelTutorial.h"
#include "scripting/BoardCommands.h"
#include "scripting/ScreenCommands.h"
#include "scripting/Script.h"
#include "ui/PageManager.h"

namespace quillow {
namespace {

// Never returns without an object, so callers can use the result at once.
template <class T>
T& Find()
{
    if (T* found = Node::Root().FindInChildren<T>()) return *found;
    throw ScriptError("the level editor is not open");
}

bool IsReady()
{
    const auto* page = Node::Root().FindInChildren<EditPage>();
    if (!page || page->IsBusy() || PageManager::IsChanging()) return false;
    const auto& panel = DudeDadovRoriduRodedezuz::Instance();
    // A panel that is showing must also have come to rest at the zero position; while it slides, a
    // tap could miss what it aims at.
    return !panel.IsShowing() || panel.Bridge().rtfmPivot->Rect()->AnchoredPosition() == Vector2();
}

// With the finger, as a designer does.
void Paint(Script& script, Script::Words& words)
{
    const auto name = Script::Read<std::string>(words, "what to paint");
    if (!Find<EditPalette>().Choose(name)) throw ScriptError("the palette has no " + name);
    const Point from = ReadCell(words);
    // Each missing word falls back to the start: "2 3" paints one cell, "2 3 5" a line from (2, 3)
    // to (5, 3).
    const int x = Script::ReadOr(words, from.x);
    const Point to{x, Script::ReadOr(words, from.y)};
    const BlockGrid& grid = Find<EditCtrl>().Grid();
    Input::Press(PixelOf(grid, from));
    // A frame passes after press, move and release, so that the editor sees each of them by
    // itself.
    script.Step();
    Input::Move(PixelOf(grid, to));
    script.Step();
    Input::Release(PixelOf(grid, to));
    script.Step();
}

}  // namespace

void AddEditorCommands(Script& script)
{
    script.Add("edit N [FOLDER]", "opens the level editor at a level; its sets of levels stand below `levels` there",
               [&script](Script::Words& words) {
                   const int number = Script::Read<int>(words, "the number");
                   const std::string project = MobileStorage::GetProjectRootPath();
                   const std::filesystem::path folder = Script::ReadPathOr(words, project.empty() ? "." : project);
                   // Checked before anything changes, so a wrong folder leaves the project root
                   // and the open page alone.
                   if (!is_directory(folder / "levels"))
                       throw ScriptError("there is no folder `levels` in " + folder.string());
                   MobileStorage::SetProjectRootPath(folder);
                   CloseAllPopups();
                   LevelTutorial::isOn = true;  // The editor has a switch of its own for levels that are tried.
                   PageManager::ChangeImmediate("EditPage", number);
                   // A question from the device also ends the wait, since the editor may not
                   // become ready until the script has answered it.
                   script.Until("the level editor", [] { return IsReady() || Device::Get().PendingQuestion(); });
                   script.Step();
               });
    script.Add("paint NAME X Y [X2 Y2]", "chooses something in the editor's palette and draws a line with it",
               [&script](Script::Words& words) { Paint(script, words); });
    script.AddCondition("edited", "waits until the level editor takes the next tap", IsReady);
}

}  // namespace quillow
