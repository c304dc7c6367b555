/*
 * Lets a script open levels, play them and print what the board holds. AddBoardCommands ties each
 * command's words to a helper above it, and the helpers find the page or the puzzle in the scene
 * anew on each call, throwing a ScriptError if there is none. Opening goes through OpenLevel,
 * which sets the current level before the page reads it. Taps take two ways: `cell` goes by a
 * pixel on the screen, while `auto` lets TapRatings choose and touch the board directly.
 */
#include "scripting/BoardCommands.h"

#include <array>
#include <ostream>

#include "board/BlockGrid.h"
#include "devtools/solver/HeuristicScriptable.h"
#include "engine/data/SafeFile.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"
#include "foundation/DataText.h"
#include "foundation/Root.h"
#include "play_page/LevelTutorial.h"
#include "play_page/PlayPage.h"
#include "puzzle/PuzzleCtrl.h"
#include "puzzle/TapRatings.h"
#include "scripting/ScreenCommands.h"
#include "scripting/Script.h"

namespace quillow {
namespace {

// The page is looked for first, so a failed command leaves the popups open.
PlayPage& FreePage()
{
    auto* page = Node::Root().FindInChildren<PlayPage>();
    if (!page) throw ScriptError("no page for levels is open");
    CloseAllPopups();
    return *page;
}

// The data root keeps a pointer to the level, so the caller must hand in one that outlives the
// game played on it.
void OpenLevel(LevelData& level)
{
    PlayPage& page = FreePage();
    Root::Data()->currentLevel = &level;
    page.Init(PlayPage::Greeting::None);
}

PuzzleCtrl& ReadPuzzle()
{
    if (PuzzleCtrl* puzzle = Node::Root().FindInChildren<PuzzleCtrl>()) return *puzzle;
    throw ScriptError("no level is open");
}

void OpenLevel(int number)
{
    DataRoot* data = Root::Data();
    // Numbers count from 1 and the list from 0: level 1 is entry 0, and with 50 levels 51 is
    // refused. Nothing on the page has changed by then.
    if (!data || number < 1 || number > int(data->levelData.size())) throw ScriptError("there is no such level");
    OpenLevel(data->levelData[size_t(number - 1)]);
}

void OpenLevelFile(const std::string& path)
{
    // Read before the level is touched, so a file that can't be read leaves the one in play as it
    // is.
    const auto text = ReadWholeFile(path);
    if (!text) throw ScriptError(path + " could not be read");
    static LevelData level;  // The board refers to it as long as it is played.
    level = {};
    Problems problems;
    if (!ReadData(*text, path, level, problems)) throw ScriptError(problems.front());
    OpenLevel(level);
}

void SaveAllLevels(Script& script, const std::string& folder)
{
    constexpr int framesForEach = 60;
    Script::NeedFolder(folder);
    PlayPage& page = FreePage();
    const Routine saving = page.StartRoutine(page.CoStartScreenShot(folder));
    // The limit grows with the data set: 100 levels get 6000 frames.
    script.Until(
        "the last picture", [&] { return !saving.IsRunning(); }, framesForEach * int(Root::Data()->levelData.size()));
}

void TapCell(Script& script, Point p)
{
    const BlockGrid& grid = ReadPuzzle().Grid();
    // Checked before the cell becomes a pixel, since a cell outside the board would give a place
    // on the screen as well.
    if (!grid.Contains(p)) throw ScriptError("the board has no such cell");
    script.Tap(PixelOf(grid, p));
}

bool IsSettled()
{
    const PuzzleCtrl* puzzle = Node::Root().FindInChildren<PuzzleCtrl>();
    // False without a puzzle, so a script may wait for `settled` while the level is still opening.
    // An ended level counts too, as it would never ask for another tap.
    return puzzle && (puzzle->IsWaitingForTap() || puzzle->GetOutcome() != PuzzleCtrl::Outcome::Playing);
}

void Play(Script& script, int taps)
{
    PuzzleCtrl& puzzle = ReadPuzzle();
    // The wait comes before the count is checked, so the last tap is also played out. With 2 the
    // loop taps at i = 0 and 1, then waits once more and returns; with 0 it just waits. A negative
    // number is never reached and plays to the end.
    for (int i = 0;; ++i) {
        const auto isOver = [&] {  // The page may go, and does so at once when a level was tried from the editor.
            // The order matters: `puzzle` may be asked only after the search has shown that one is
            // still there.
            return !Node::Root().FindInChildren<PuzzleCtrl>() || puzzle.GetOutcome() != PuzzleCtrl::Outcome::Playing;
        };
        script.Until("the next turn", [&] { return isOver() || IsSettled(); });
        if (i == taps || isOver()) return;
        TapRatings::TapBest(puzzle, HeuristicScriptable::Instance().ChoiceFor(puzzle.CurrentLevel().hueristicType));
        script.Step();
    }
}

std::string TextOf(const BlockGrid& grid, Point p)
{
    const LayerHandler* layer = grid.Layer(p);
    if (!layer) return "#";
    const auto join = [](std::initializer_list<int> numbers) {
        std::string text;
        for (const int number : numbers) text += (text.empty() ? "" : ".") + std::to_string(number);
        return text;
    };
    const BlockHandler* block = grid.Block(p);
    const BlockInfo info = block ? block->info : BlockInfo();
    std::string text = block ? join({int(info.blockType), info.detailType, int(info.blockColor), info.blockLife}) : ".";
    if (layer->info.layerType != LayerType::NONE)
        text += "/" + join({int(layer->info.layerType), layer->info.layerLife});
    return text;
}

const char* OutcomeOf(const PuzzleCtrl& puzzle)
{
    // In the order of Outcome's values, which serve as the index. A new value needs its name here.
    constexpr std::array names{"playing", "clear", "fail"};
    return names[size_t(puzzle.GetOutcome())];
}

void PrintState(std::ostream& out)
{
    PuzzleCtrl& puzzle = ReadPuzzle();
    const BlockGrid& grid = puzzle.Grid();
    out << "level " << puzzle.CurrentLevel().stage + 1 << "\nmoves " << puzzle.TouchLimit() << "\nscore "
        << puzzle.Score().score << "\nstars " << puzzle.Score().star << "\nmissions";
    for (const Mission& mission : puzzle.Missions()) out << ' ' << mission.Count();
    out << "\noutcome " << OutcomeOf(puzzle) << "\nboard\n";
    // The top row is printed first, although `cell` counts rows from the bottom: the last line is
    // row 0.
    for (int y = grid.height - 1; y >= 0; --y)
        for (int x = 0; x < grid.width; ++x) out << TextOf(grid, {x, y}) << (x + 1 < grid.width ? ' ' : '\n');
}

}  // namespace

void AddBoardCommands(Script& script)
{
    // Off from the start, so that no lesson gets in the way of scripted taps; the setting below
    // turns it on.
    LevelTutorial::isOn = false;
    script.AddSetting("tutorials", "makes the player one whom the levels teach; otherwise he knows how to play",
                      [](Script::Words&) { LevelTutorial::isOn = true; });
    script.Add("level N", "opens a level of the data set, counted from 1",
               [](Script::Words& words) { OpenLevel(Script::Read<int>(words, "the number")); });
    script.Add("level-file PATH", "opens a level from a text file",
               [](Script::Words& words) { OpenLevelFile(Script::ReadPath(words)); });
    script.Add("level-pictures [FOLDER]",
               "saves pictures of all levels as Level_1.png...; by itself in ScreenShot/Level beside the program",
               [&script](Script::Words& words) {
                   // Worked out when the command runs, and used if no folder is given.
                   const auto own = Resources::DefaultFolder().parent_path() / "ScreenShot/Level";
                   SaveAllLevels(script, Script::ReadPathOr(words, own.string()));
               });
    script.Add("cell X Y", "taps a cell of the board: column and row from the lower left, from 0",
               [&script](Script::Words& words) { TapCell(script, ReadCell(words)); });
    script.Add("auto N", "taps the best cell until the level ends, N times at most",
               [&script](Script::Words& words) { Play(script, Script::Read<int>(words, "the number of taps")); });
    script.Add("moves N", "sets the moves that are left",
               [](Script::Words& words) { ReadPuzzle().SetTouchLimit(Script::Read<int>(words, "the number")); });
    script.Add("fulfil", "completes the missions, so that the level is won", [](Script::Words&) {
        // Missions count down, so 0 means done. `isTouched` is set as CoTouch does at the start of
        // a turn.
        for (Mission& mission : ReadPuzzle().Missions()) mission.SetCount(0);
        ReadPuzzle().isTouched = true;
    });
    script.Add("state", "prints the level's numbers and its board as text",
               [&script](Script::Words&) { PrintState(script.Out()); });
    script.AddCondition("settled", "waits until a level takes the next tap, or has ended", IsSettled);
}

// Takes two words, column then row, and leaves the rest for the caller, so `paint` can go on
// reading its second cell. The range is not checked here.
Point ReadCell(std::istringstream& words)
{
    const int x = Script::Read<int>(words, "the column");
    return {x, Script::Read<int>(words, "the row")};
}

Vector2 PixelOf(const BlockGrid& grid, Point cell)
{
    // Goes from the cell to the grid's own space, through its node to the world, and from there
    // through the camera.
    return Camera::WorldToPixel(grid.GetNode().ToWorld(grid.PuzzleToWorld(cell)).XY());
}

}  // namespace quillow
