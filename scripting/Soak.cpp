/*
 * Plays seeded levels on a PuzzleCtrl, counts how they end and collects what looks wrong on the
 * board. Play starts a level and then takes turns with StepToNextTurn, which runs frames until the
 * board wants a tap or the level is over; between turns it taps, picks tools or checks the board.
 * The puzzle's events call OnEnd in the midst of those frames, and it may start the same level
 * afresh. Both random sources are seeded before the start, so an added, dropped or moved draw
 * changes the later play of that seed.
 */
#include "scripting/Soak.h"

#include <fmt/format.h>

#include "board/BlockGrid.h"
#include "board/LevelCheck.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "puzzle/PuzzleCtrl.h"
#include "puzzle/TapRatings.h"
#include "scripting/RandomLevel.h"
#include "scripting/Winner.h"

namespace quillow {
namespace {

constexpr int longestWait = 120 * 60;  // Frames. The longest show takes less.
constexpr int mostRetries = 6;
constexpr int bounceFrames = 40;  // Blocks that have landed still move a little.
constexpr int noEnd = 1 << 30;

}  // namespace

// The handlers hold `this`, so the object must stay at its address while the events can still
// reach them.
Soak::Soak(PuzzleCtrl& puzzle) : puzzle(puzzle)
{
    auto& events = PuzzleCtrlEventHandler::played;
    puzzle.events = &events;
    subscriptions = {events.onPuzzleClear.Subscribe([this](auto&&...) { OnEnd(); }),
                     events.onPuzzleFail.Subscribe([this](auto&&...) { OnEnd(); })};
}

const LevelData& Soak::MakeLevel(uint64_t levelSeed)
{
    static LevelData drawn;  // The board refers to the last one as long as it stands.
    seed = levelSeed;
    Random levelChance(seed);
    return drawn = MakeRandomLevel(levelChance);
}

void Soak::PlayRandom(uint64_t levelSeed)
{
    Play(MakeLevel(levelSeed), levelSeed);
}

void Soak::Win(uint64_t levelSeed)
{
    // OnEnd does nothing without a level, so no restart breaks into the winning moves.
    level = nullptr;  // Nobody tries again.
    const LevelData& drawn = MakeLevel(levelSeed);
    if (!LevelCheck(drawn).FindTraps().empty()) return;
    gameRandom.Seed(seed);
    const std::string left = Winner::Play(puzzle, drawn);
    left.empty() ? void(++wins) : Report("cannot be won, with" + left);
}

void Soak::Play(const LevelData& played, uint64_t levelSeed)
{
    seed = levelSeed;
    chance.Seed(seed + 1);
    gameRandom.Seed(seed);
    // One player in four leaves after at most 1999 frames; the rest get about a billion, which
    // stands for staying.
    framesToStay = chance.Below(4) == 0 ? chance.Below(2000) : noEnd;
    Start(played);
    for (int retries = 0; StepToNextTurn();) {
        if (puzzle.GetOutcome() == PuzzleCtrl::Outcome::Clear) break;
        if (puzzle.GetOutcome() == PuzzleCtrl::Outcome::Fail) {
            // A fail with touches left did not come from running out of them, so it ends the
            // level. Otherwise every second player goes on, at most six times in one call.
            if (puzzle.TouchLimit() > 0 || retries == mostRetries || chance.Below(2) == 0) break;
            puzzle.AddMove(++retries, 5);
            continue;
        }
        if (chance.Below(5) == 0 && !CheckBoard()) break;
        if (chance.Below(10) == 0) ChooseTool();
        if (chance.Below(4) == 0)
            TapAnywhere();
        else
            TapRatings::TapBest(puzzle);
    }
    ++levels;
    clears += puzzle.GetOutcome() == PuzzleCtrl::Outcome::Clear;
    fails += puzzle.GetOutcome() == PuzzleCtrl::Outcome::Fail;
    // The order of the parts counts, as each round multiplies what stood before. The number drawn
    // from gameRandom tells how far the game's own source has come, so runs with equal score and
    // touches can still differ here.
    for (const int part : {puzzle.Score().score, puzzle.TouchLimit(), gameRandom.Below(noEnd)})
        result = result * 1000003 + uint64_t(part);
}

void Soak::Start(const LevelData& started)
{
    level = &started;
    StartBoosters boosters;
    for (BoosterType& booster : boosters.chosen) booster = BoosterType(chance.Below(3));
    boosters.free = chance.Between(-1, 2);
    puzzle.LoadLevel(started, {.steps = {.easy = chance.Below(9), .hard = chance.Below(5)}, .boosters = boosters});
    // Each layer and each block should be one child of the grid's node: 3 cells with a layer, 2 of
    // them with a block, make 5 children. Any other number is reported.
    size_t pieces = 0;
    for (const Point p : puzzle.Grid().AllCells())
        pieces += size_t(puzzle.Grid().Layer(p) != nullptr) + (puzzle.Grid().Block(p) != nullptr);
    if (puzzle.Grid().GetNode().Children().size() != pieces) Report("the last level has left something on the board");
}

bool Soak::StepToNextTurn()
{
    for (int waited = 0; waited < longestWait; ++waited) {
        GameLoop::Step();
        ++frames;
        // Checked before the turn, so that a player can leave in the middle of a show. With 0
        // left, one more frame is run and then it ends.
        if (--framesToStay < 0) return false;
        if (puzzle.IsWaitingForTap() || puzzle.GetOutcome() != PuzzleCtrl::Outcome::Playing) return true;
        if (chance.Below(20) == 0) TapAnywhere();
        if (puzzle.IsSkipable() && chance.Below(100) == 0) SkipShow();
    }
    Report("waits without end");
    return false;
}

void Soak::TapAnywhere()
{
    PointerEvent event;
    // Braces evaluate from left to right, so x is drawn before y with each compiler and the seed
    // stays good.
    const Point p{chance.Below(puzzle.Grid().width), chance.Below(puzzle.Grid().height)};
    if (BlockHandler* block = puzzle.Grid().Block(p)) block->OnTap(event);
}

void Soak::ChooseTool()
{
    constexpr std::array tools{&PuzzleCtrl::UseItemDrill, &PuzzleCtrl::UseItemRow, &PuzzleCtrl::UseItemCol,
                               &PuzzleCtrl::UseItemShuffle};
    (puzzle.*tools[size_t(chance.Below(int(tools.size())))])();
}

void Soak::SkipShow()
{
    Input::Press(Vector2{1, 1});
    Input::Release(Vector2{1, 1});
}

// What is seen is what the board says.
bool Soak::CheckBoard()
{
    const size_t known = faults.size();
    GameLoop::Steps(bounceFrames);
    const BlockGrid& grid = puzzle.Grid();
    for (const Point p : puzzle.Grid().AllCells()) {
        const LayerHandler* layer = grid.Layer(p);
        const BlockHandler* block = grid.Block(p);
        const auto report = [&](const char* what) {
            Report(fmt::format("{} {}: {}.{} in layer {}", what, p.ToString(), block ? int(block->info.blockType) : 0,
                               block ? block->info.detailType : 0, layer ? int(layer->info.layerType) : -1));
        };
        if (block && !layer) report("a block in a hole");
        if (!block || !layer) continue;
        if (layer->status != LayerStatus::NONE) report("a cage still marked");
        if (block->isHeld) report("a block still held");
        if (block->GetNode().LocalPosition() != puzzle.Grid().PositionByOrder(p)) report("a block shown elsewhere");
        // Both sides must agree: a block is disabled just when its layer is a food cover, and
        // either one alone is reported.
        if ((block->Status() == BlockStatus::DISABLE) != (layer->Type() == LayerType::FOODCOVER))
            report("a block hidden or shown wrongly");
    }
    if (std::ranges::max(TapRatings(puzzle, {}).GetRecommendRates()) < 10) Report("no tap does anything");
    return faults.size() == known;
}

// Some players are quick to try again.
void Soak::OnEnd()
{
    if (!level || chance.Below(10) > 0) return;
    framesToStay = chance.Below(200);
    Start(*level);
}

void Soak::Report(const std::string& text)
{
    faults.push_back(fmt::format("seed {}: {}", seed, text));
}

}  // namespace quillow
