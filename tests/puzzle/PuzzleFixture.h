// Levels as pictures, played turn by turn; what happens is written down.
#pragma once
#include <vector>

#include "board/BlockGrid.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "tests/board/BoardFixture.h"

namespace quillow {

// Plays a level drawn as text and gathers what the board reports in one string. The constructor
// listens to the shared handler of the played board, and an event it listens to adds a piece to
// story. A test first changes level and signs, then calls Begin to load the picture and reach the
// first turn, and Play for a tap with all that follows from it. Then it compares story, Gained or
// the board with what it expects. LeavingTimes taps and steps the game by itself, so it takes the
// place of Play.
struct PuzzleFixture : BoardFixture {
    PuzzleFixture()
    {
        auto& events = PuzzleCtrlEventHandler::played;
        puzzle->events = &events;
        level.isNotRunFirstShuffle = true;
        level.stage = 2;
        // The lambdas hold this, while the handler is static and outlives the fixture, so the
        // subscriptions are kept as a member.
        subscriptions = {
            events.onPuzzleStart.Subscribe([this] { Tell("start"); }),
            events.onMissionSuccess.Subscribe([this](auto&) { Tell("success"); }),
            events.onPuzzlePrevClear.Subscribe([this](auto&, int added, int used, int left) {
                Tell("before clear " + std::to_string(added) + " " + std::to_string(used) + " " + std::to_string(left));
            }),
            events.onPuzzleClear.Subscribe([this](auto&, int) { Tell("clear"); }),
            events.onPuzzlePrevFail.Subscribe([this] { Tell("before fail"); }),
            events.onPuzzleFail.Subscribe([this](GameOver reason) { Tell("fail " + std::to_string(int(reason))); }),
            events.onRemainCount.Subscribe([this](int count, bool) { Tell("moves " + std::to_string(count)); }),
            events.onUseItem.Subscribe([this](UseItem item) { Tell("tool " + std::to_string(int(item))); }),
            events.onTouchCount.Subscribe([this](int count) { Tell("touch " + std::to_string(count)); }),
            events.onToggleIsSkippable.Subscribe([this](bool isOn) { Tell(isOn ? "skippable" : "not skippable"); }),
            events.onCollectBlockEvent.Subscribe([this](BlockColor color) { Tell("BRPYGO"[int(color) - 1]); }),
            events.onPlaceBooster.Subscribe([this](const PlacedBooster& placed) {
                const bool isPaid = placed.payment == PlacedBooster::Payment::Wallet;
                Tell(std::string(placed.id) + (isPaid ? " paid" : " free"));
            }),
            events.onMatch.Subscribe([this](int count) { Tell("match " + std::to_string(count)); }),
            events.onRemainedMove.Subscribe([this](int count) { Tell("left " + std::to_string(count)); }),
        };
    }

    // Opens the level and waits for the player's turn.
    void Begin(const std::string& picture, const StartBoosters& boosters = {})
    {
        Load(picture);
        puzzle->LoadLevel(level, {.boosters = boosters});
        WaitForTap();
        // Loading tells events too, such as the start. They are dropped here, after the wait, so
        // that story begins with the first tap.
        story.clear();
        scoreBefore = puzzle->Score().score;
    }
    void Play(Point p)
    {
        Tap(p);
        WaitForTap();
    }
    int Gained() const { return puzzle->Score().score - scoreBefore; }

    // Seconds from a tap until the block of each cell has left the board; -1 for those that stay.
    std::vector<double> LeavingTimes(Point tapped, const Points& cells) const
    {
        constexpr double longest = 4;
        std::vector<Handle<BlockHandler>> blocks;
        // Handles are taken before the tap because other blocks may fall into these cells later.
        for (const Point p : cells) blocks.push_back(Grid().Block(p));
        std::vector<double> times(cells.size(), -1);
        Tap(tapped);
        const double start = gameTime.Now();
        // The check comes before the step, so a block that the tap takes at once gets 0.
        for (; gameTime.Now() < start + longest; GameLoop::Step())
            for (size_t i = 0; i < cells.size(); ++i)
                if (times[i] < 0 && (!blocks[i] || !Grid().IsOnBoard(*blocks[i].Get())))
                    times[i] = gameTime.Now() - start;
        return times;
    }

    void Tell(const std::string& text) { story += (story.empty() ? "" : ", ") + text; }
    // A sign joins the text before it without a comma: six blues after "match 6" give "match
    // 6BBBBBB".
    void Tell(char sign) { story += sign; }

    std::string story;
    int scoreBefore = 0;
    // Declared after story, so it is destroyed before the string that its handlers write to.
    std::vector<Subscription> subscriptions;
};

}  // namespace quillow
