/*
 * Checks that showing a board changes nothing about how it plays, and that loading a level over a
 * running one clears away what was under way. Both tests load small boards from text, tap them and
 * step the game loop by hand.
 */
#include <doctest/doctest.h>

#include "board/BlockGrid.h"
#include "tests/board/BoardFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(BoardFixture, "a board plays the same with and without its pictures")
{
    const auto play = [this] {
        gameRandom.Seed(7);
        signs['?'] = {MakeBlock(BlockType::NORMAL), {}};
        level.rate = {3, 3, 3, 0, 0, 0};
        level.cascade = 10;
        Load("?????? ?cc??? ???b?? ##???? S????? ??????");
        WaitForTap();
        std::string story;
        for (int tap = 0; tap < 15; ++tap) {
            // The taps go round six cells, (0,0), (5,1), (4,2) and so on, one in each row and
            // column.
            Tap({tap * 5 % 6, tap * 7 % 6});
            const int start = GameLoop::FrameCount();
            WaitForTap();
            story += Picture() + " after " + std::to_string(GameLoop::FrameCount() - start) + " frames\n";
        }
        // One last draw shows whether both plays used up the same random numbers.
        return story + std::to_string(gameRandom.Below(1 << 30));
    };
    const std::string unseen = play();
    ShowPictures();
    CHECK(play() == unseen);
    // Equal stories would prove little if hardly a tap had counted.
    CHECK(puzzle->Score().touchCount > 5);
}

TEST_CASE_FIXTURE(BoardFixture, "a level that is left early leaves nothing behind")
{
    ShowPictures();
    Load("|RBB RRBB RRBB rRBB");
    const size_t count = Grid().GetNode().Children().size();
    // The level is left at nine moments, from 0 to 56 frames after the throw.
    for (int frames = 0; frames < 60; frames += 7) {
        WaitForTap();
        Tap({0, 3});
        puzzle->ThrowChocoball({0, 1}, {3, 1});
        GameLoop::Steps(frames);
        puzzle->LoadLevel(level);
        for (const Point p : Grid().AllCells()) {
            CHECK_FALSE(Grid().Layer(p)->isReserved);
            CHECK(Grid().Layer(p)->status == LayerStatus::NONE);
        }
        CHECK(Grid().GetNode().Children().size() == count);
        CHECK(puzzle->IsSettled());
    }
}
